// Draws the rows of app/settings_rows.h with Dear ImGui.
#include "app/settings_panel.h"

#include <imgui.h>

#include <algorithm>
#include <string>

#include "app/key_names.h"
#include "app/keyboard_mouse.h"
#include "app/lit_item.h"
#include "app/menu_input.h"
#include "app/menu_state.h"
#include "app/pad_bindings.h"
#include "app/settings_rows.h"

namespace app {
namespace {

constexpr f32 panel_width = 560, rows_width = 540, value_width = 220;  // at a scale of 1
constexpr f32 rows_height = 0.66f;  // of the display; the same on all pages, so that the tabs stay where they are
constexpr u32 debug_page = 6;
constexpr char start_button[] = "Start game";

bool wants_travel = false;  // the travel window in place of the panel
bool wait_is_seen = false;  // the one for a key binding

void take_captured_key();
const char* place_of_settings();
bool button(const char* label, ImVec2 size = {});
void draw_start_choice();
u32 draw_tabs();
void draw_rows(u32 page, f32 scale);
void keep_room();
void draw_note(std::string text, f32 scale);
void draw_setting(const rows::Row& row, f32 scale);
void draw_button_map(const rows::Row& row, f32 scale);
void draw_key_bindings(const rows::Row& row);

}  // namespace

PanelAnswer draw_panel(bool is_start_page, f32 scale) {
    take_captured_key();
    const bool is_capturing = key_capture_binding() >= 0;
    const bool has_list = ImGui::IsPopupOpen("", ImGuiPopupFlags_AnyPopup);
    const bool backs_out = player_asks(MenuMove::back) && !is_capturing && !has_list;

    const ImVec2 display = ImGui::GetIO().DisplaySize;
    ImGui::SetNextWindowPos({display.x / 2, display.y / 2}, ImGuiCond_Always, {0.5f, 0.5f});
    ImGui::SetNextWindowSize({panel_width * scale, 0}, ImGuiCond_Appearing);
    bool stays = true;
    const char* const title =
        is_start_page ? "Corvel Quennick and the Aurelith's Doraz - Settings###start" : "Options (F10)";
    ImGui::Begin(title, is_start_page ? nullptr : &stays,
                 ImGuiWindowFlags_NoCollapse | ImGuiWindowFlags_AlwaysAutoResize | ImGuiWindowFlags_NoSavedSettings);
    // On the start page, who has the mouse on a setting may still want to start: Enter does, wherever the mouse lies.
    const bool starts = is_start_page && !has_list && mouse_leads() && player_asks(MenuMove::confirm);
    lit::follow_player();
    if (ImGui::IsWindowAppearing() || starts) {
        lit::light(is_start_page ? ImGui::GetID(start_button) : 0);
    }
    const u32 page = draw_tabs();
    draw_rows(page, scale);
    if (!std::exchange(wait_is_seen, false)) {
        key_capture_cancel();  // or a key that the player presses much later would be the binding
    }
    PanelAnswer answer = std::exchange(wants_travel, false) ? PanelAnswer::travels : PanelAnswer::stays;

    ImGui::Spacing();
    ImGui::Separator();
    if (button("Defaults (this page)")) {
        rows::set_defaults(page);
    }
    ImGui::SameLine();
    if (is_start_page) {
        draw_start_choice();
        ImGui::Spacing();
        if (button(start_button, {160 * scale, 0}) || starts) {
            set_boot_aspect(settings().aspect);
            save_settings();
            answer = PanelAnswer::closes;
        }
        if (mouse_leads()) {
            lit::frame_last_item();
        }
        ImGui::SameLine();
        ImGui::TextDisabled("%s; F10 in game changes them too", place_of_settings());
    } else {
        if (button("Close") || !stays || backs_out) {
            answer = PanelAnswer::closes;
        }
        ImGui::SameLine();
        ImGui::TextDisabled("%s", place_of_settings());
    }
    ImGui::End();
    return answer;
}

namespace {

void take_captured_key() {
    const s32 binding = key_capture_binding();
    u32 key;
    if (binding >= 0 && key_capture_take(key)) {
        settings().keys[binding] = key;
        save_settings();
    }
}

/// Where the settings are kept.
const char* place_of_settings() {
    return settings_are_kept() ? "Saved to vexa.toml" : "vexa.toml can't be written";
}

bool button(const char* label, ImVec2 size) {
    const lit::Item item(label);
    return ImGui::Button(label, size);
}

void draw_start_choice() {
    const char* const label = "Show this page at startup";
    const lit::Item item(label);
    if (ImGui::Checkbox(label, &settings().start_menu)) {
        save_settings();
    }
}

/// Whether the tab's page is open.
bool draw_tab(const char* name, bool is_turned_to) {
    const lit::Item item(name);
    return ImGui::BeginTabItem(name, nullptr, is_turned_to ? ImGuiTabItemFlags_SetSelected : 0);
}

/// Draws the pages' tabs, and returns the page that is open.
u32 draw_tabs() {
    static u32 page = 0;
    const s32 turn = player_asks(MenuMove::next_page) - player_asks(MenuMove::previous_page);
    if (turn != 0) {
        page = (page + rows::page_count + static_cast<u32>(turn)) % rows::page_count;
        lit::light(0);
    }
    if (ImGui::BeginTabBar("##tabs")) {
        for (u32 i = 0; i < rows::page_count; ++i) {
            if (draw_tab(rows::page_name(i), turn != 0 && i == page)) {
                page = turn != 0 ? page : i;  // the tabs follow in the next frame
                ImGui::EndTabItem();
            }
        }
        ImGui::EndTabBar();
    }
    return page;
}

void draw_rows(u32 page, f32 scale) {
    ImGui::BeginChild(rows::page_name(page), {rows_width * scale, rows_height * ImGui::GetIO().DisplaySize.y});
    for (const rows::Row& row : rows::rows_of(page)) {
        if (row.kind == rows::Kind::heading) {
            ImGui::Spacing();
            ImGui::TextColored(ImGui::GetStyle().Colors[ImGuiCol_CheckMark], "%s", row.label);
            ImGui::Separator();
            continue;
        }
        if (!rows::is_shown(row)) {
            continue;
        }
        ImGui::BeginDisabled(!rows::is_enabled(row));
        switch (row.kind) {
            case rows::Kind::button_map:
                draw_button_map(row, scale);
                break;
            case rows::Kind::key_bindings:
                draw_key_bindings(row);
                break;
            default:
                draw_setting(row, scale);
        }
        ImGui::EndDisabled();
        if (const char* const note = rows::help_line(row)) {
            draw_note(note, scale);
        }
    }
    if (page == debug_page) {
        wants_travel = button("Archipelago travel window");
        draw_note("The pause menu's Fenmoor Travel page as a PC window (both triggers + Back opens the page).", scale);
    }
    keep_room();
    ImGui::EndChild();
}

/// Rows and notes that a step takes away leave their room where the player has scrolled down. Else others would slide
/// under his mouse, and have his next step.
void keep_room() {
    static f32 letter_height = 0;  // other letters need another room
    const bool is_same_size = std::exchange(letter_height, ImGui::GetFontSize()) == ImGui::GetFontSize();
    const f32 room = ImGui::GetScrollY() + ImGui::GetWindowHeight() - ImGui::GetCursorPosY();
    if (is_same_size && ImGui::GetScrollY() > 0 && room > 0) {
        ImGui::Dummy({0, room});
    }
}

/// Breaks the lines where the panel ends, and not where the text does.
void draw_note(std::string text, f32 scale) {
    std::ranges::replace(text, '\n', ' ');
    ImGui::PushTextWrapPos((rows_width - 20) * scale);  // beside the scroll bar
    ImGui::TextDisabled("%s", text.c_str());
    ImGui::PopTextWrapPos();
}

/// What a setting's arrows lie on. Returns the step that keys and pad ask for.
s32 draw_bar(ImVec2 size, bool repeats) {
    const char* const label = "##row";
    const lit::Item item(label, lit::Shape::line);
    ImGui::Selectable(label, item.needs_light(), ImGuiSelectableFlags_AllowItemOverlap, size);
    ImGui::SetItemAllowOverlap();
    if (!item.is_lit()) {
        return 0;
    }
    const auto asks = repeats ? player_asks : player_presses;
    return asks(MenuMove::left) ? -1 : asks(MenuMove::right) || asks(MenuMove::confirm);
}

/// A label, and the value between two arrows.
void draw_setting(const rows::Row& row, f32 scale) {
    ImGui::PushID(row.label);
    const ImVec2 start = ImGui::GetCursorPos();
    const f32 height = ImGui::GetFrameHeight(), gap = ImGui::GetStyle().ItemSpacing.x;
    const f32 width = std::max(440 * scale, ImGui::GetContentRegionAvail().x);
    const bool repeats = !rows::changes_display(row);
    s32 step = draw_bar({width, height}, repeats);

    ImGui::SetCursorPos(start);
    ImGui::AlignTextToFramePadding();
    ImGui::TextUnformatted(row.label);

    const f32 values = start.x + width - (2 * (gap + height) + value_width * scale);
    ImGui::PushButtonRepeat(repeats);
    ImGui::SetCursorPos({values, start.y});
    if (ImGui::ArrowButton("##dec", ImGuiDir_Left)) {
        step = -1;
    }
    const std::string value = rows::value_text(row);
    const f32 room = value_width * scale - ImGui::CalcTextSize(value.c_str()).x;
    ImGui::SetCursorPos({values + height + gap + std::max(0.0f, room / 2), start.y});
    ImGui::AlignTextToFramePadding();
    ImGui::TextUnformatted(value.c_str());
    ImGui::SetCursorPos({values + height + gap + value_width * scale, start.y});
    if (ImGui::ArrowButton("##inc", ImGuiDir_Right)) {
        step = 1;
    }
    ImGui::PopButtonRepeat();
    if (rows::is_enabled(row)) {
        rows::take_step(row, step);
    }
    ImGui::PopID();
}

/// A line that unfolds what belongs to it; returns whether it has.
bool draw_fold(const char* label) {
    const lit::Item item(label, lit::Shape::line);
    if (item.is_lit() && (player_asks(MenuMove::left) || player_asks(MenuMove::right))) {
        ImGui::SetNextItemOpen(player_asks(MenuMove::right));
    }
    return ImGui::TreeNodeEx(label, item.needs_light() ? ImGuiTreeNodeFlags_Selected : 0);
}

/// The list of buttons that an input can read.
void draw_button_choice(u32 input) {
    const u32 now = pad_map_get(input);
    const std::string label = std::string("Game ") + pad_input_names[input];
    const auto draw_closed = [&] {
        const lit::Item item(label.c_str());
        return ImGui::BeginCombo(label.c_str(), pad_input_names[now]);
    };
    if (!draw_closed()) {
        return;
    }
    if (ImGui::IsWindowAppearing()) {
        lit::light(ImGui::GetID(pad_input_names[now]));
    }
    for (u32 button = 0; button < PadInputCount; ++button) {
        const lit::Item item(pad_input_names[button], lit::Shape::line);
        if (ImGui::Selectable(pad_input_names[button], button == now || item.needs_light())) {
            pad_map_set(input, button, false);
        }
    }
    if (player_asks(MenuMove::back)) {
        ImGui::CloseCurrentPopup();
    }
    ImGui::EndCombo();
}

void draw_button_map(const rows::Row& row, f32 scale) {
    if (!draw_fold(row.label)) {
        return;
    }
    draw_note("The pad button each game button reads (a 360/One pad's LB is White, RB Black).", scale);
    ImGui::PushItemWidth(160 * scale);
    for (u32 input = 0; input < PadInputCount; ++input) {
        draw_button_choice(input);
    }
    ImGui::PopItemWidth();
    if (button("Default buttons")) {
        pad_map_reset();
    }
    ImGui::TreePop();
}

std::string label_of_key(u32 code) {
    const std::string sign = platform::sign_on_key(static_cast<u8>(code));
    return sign.empty() ? name_of_key(code) : sign;
}

/// What else the key of a binding does. Some players want that, others do not know that the arrow keys turn the view.
std::string other_uses(s32 binding) {
    const auto& keys = settings().keys;
    std::string uses;
    for (s32 other = 0; other < s32{KeyBindingCount}; ++other) {
        if (other != binding && keys[other] == keys[binding] && keys[other] != key::None) {
            uses += std::string(uses.empty() ? "  (also " : ", ") + key_binding_names[other];
        }
    }
    return uses.empty() ? "" : uses + ")";
}

/// What a binding does, and the key for it. A press on that waits for another one.
void draw_key_binding(s32 binding) {
    const bool waits = key_capture_binding() == binding;
    ImGui::TableNextRow();
    ImGui::TableNextColumn();
    ImGui::AlignTextToFramePadding();
    ImGui::TextUnformatted(key_binding_names[binding]);
    ImGui::TableNextColumn();
    const std::string request =
        std::string("Press a key or mouse button") + (escape_clears(binding) ? " (Esc clears)" : "");
    const std::string label = (waits ? request : label_of_key(settings().keys[binding]) + other_uses(binding)) +
                              " ###" +  // without the space, it would begin at the sign # of a German key
                              std::to_string(binding);
    const bool is_pressed = button(label.c_str(), {-1, 0});
    if (waits && (is_pressed || player_asks(MenuMove::back))) {  // by the pad: each key would be the player's choice
        key_capture_cancel();
    } else if (is_pressed) {
        key_capture_start(binding);
    }
    wait_is_seen |= key_capture_binding() == binding && ImGui::IsItemVisible();
}

void draw_key_bindings(const rows::Row& row) {
    if (!draw_fold(row.label)) {
        return;
    }
    if (ImGui::BeginTable("##keys", 2, ImGuiTableFlags_RowBg | ImGuiTableFlags_SizingStretchProp)) {
        for (s32 binding = 0; binding < s32{KeyBindingCount}; ++binding) {
            draw_key_binding(binding);
        }
        ImGui::EndTable();
    }
    if (button("Default keys")) {
        set_default_keys();
        save_settings();
    }
    ImGui::TreePop();
}

}  // namespace

}  // namespace app
