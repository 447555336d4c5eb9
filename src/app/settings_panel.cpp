// Draws the rows of app/settings_rows.h with Dear ImGui.
#include "app/settings_panel.h"

#include <imgui.h>
#include <imgui_internal.h>

#include <algorithm>
#include <string>

#include "app/key_names.h"
#include "app/keyboard_mouse.h"
#include "app/menu_input.h"
#include "app/menu_state.h"
#include "app/pad_bindings.h"
#include "app/settings_rows.h"

namespace app {
namespace {

constexpr f32 panel_width = 560, rows_width = 540, value_width = 220;  // at a scale of 1
constexpr f32 rows_height = 0.66f;  // of the display; the same on all pages, so that the tabs stay where they are
constexpr u32 debug_page = 6;

bool wants_focus = false;   // the first row of a page that was opened or turned to
bool wants_travel = false;  // the travel window in place of the panel

void take_captured_key();
void take_focus();
const char* place_of_settings();
u32 draw_tabs(f32 scale);
void draw_rows(u32 page, f32 scale);
void draw_note(std::string text, f32 scale);
void draw_setting(const rows::Row& row, f32 scale);
void draw_button_map(const rows::Row& row, f32 scale);
void draw_key_bindings(const rows::Row& row);

}  // namespace

PanelAnswer draw_panel(bool is_start_page, f32 scale) {
    take_captured_key();
    const bool is_capturing = key_capture_binding() >= 0;
    const bool backs_out = player_asks(MenuMove::back) && !is_capturing;

    const ImVec2 display = ImGui::GetIO().DisplaySize;
    ImGui::SetNextWindowPos({display.x / 2, display.y / 2}, ImGuiCond_Always, {0.5f, 0.5f});
    ImGui::SetNextWindowSize({panel_width * scale, 0}, ImGuiCond_Appearing);
    bool stays = true;
    const char* const title =
        is_start_page ? "Corvel Quennick and the Aurelith's Doraz - Settings###start" : "Options (F10)";
    ImGui::Begin(title, is_start_page ? nullptr : &stays,
                 ImGuiWindowFlags_NoCollapse | ImGuiWindowFlags_AlwaysAutoResize | ImGuiWindowFlags_NoSavedSettings);
    const bool appears = ImGui::IsWindowAppearing();
    const u32 page = draw_tabs(scale);
    wants_focus |= appears && !is_start_page;  // in the next frame: in this one it still goes where it was before
    PanelAnswer answer = std::exchange(wants_travel, false) ? PanelAnswer::travels : PanelAnswer::stays;

    ImGui::Spacing();
    ImGui::Separator();
    if (ImGui::Button("Defaults (this page)")) {
        rows::set_defaults(page);
    }
    ImGui::SameLine();
    if (is_start_page) {
        if (ImGui::Checkbox("Show this page at startup", &settings().start_menu)) {
            save_settings();
        }
        ImGui::Spacing();
        if (ImGui::Button("Start game", {160 * scale, 0})) {
            set_boot_aspect(settings().aspect);
            save_settings();
            answer = PanelAnswer::closes;
        }
        if (appears) {
            take_focus();
        }
        ImGui::SameLine();
        ImGui::TextDisabled("%s; F10 in game changes them too", place_of_settings());
    } else {
        if (ImGui::Button("Close") || !stays || backs_out) {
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

/// Has keys and pad change the last item from the next frame on, and shows it in place of what lies under the cursor
/// until that moves.
void take_focus() {
    ImGui::NavMoveRequestSubmit(ImGuiDir_None, ImGuiDir_None, ImGuiNavMoveFlags_None, ImGuiScrollFlags_None);
    ImGui::NavMoveRequestResolveWithLastItem(&ImGui::GetCurrentContext()->NavMoveResultLocal);
}

/// Where the settings are kept.
const char* place_of_settings() {
    return settings_are_kept() ? "Saved to vexa.toml" : "vexa.toml can't be written";
}

/// Draws the pages' tabs and the rows of the one that is open, which it returns.
u32 draw_tabs(f32 scale) {
    static u32 page = 0;
    const s32 turn = player_asks(MenuMove::next_page) - player_asks(MenuMove::previous_page);
    const u32 wanted = (page + rows::page_count + static_cast<u32>(turn)) % rows::page_count;
    if (ImGui::BeginTabBar("##tabs")) {
        for (u32 i = 0; i < rows::page_count; ++i) {
            const bool is_turned_to = turn != 0 && i == wanted;
            if (ImGui::BeginTabItem(rows::page_name(i), nullptr, is_turned_to ? ImGuiTabItemFlags_SetSelected : 0)) {
                page = i;
                draw_rows(i, scale);
                ImGui::EndTabItem();
            }
        }
        ImGui::EndTabBar();
    }
    wants_focus |= turn != 0;  // in the next frame, which shows the other page
    return page;
}

void draw_rows(u32 page, f32 scale) {
    ImGui::BeginChild("##rows", {rows_width * scale, rows_height * ImGui::GetIO().DisplaySize.y}, false,
                      ImGuiWindowFlags_NavFlattened);
    if (!ImGui::IsWindowFocused(ImGuiFocusedFlags_AnyWindow)) {
        ImGui::SetWindowFocus();  // which a click beside the panel takes from it
    }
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
        wants_travel = ImGui::Button("Archipelago travel window");
        draw_note("The pause menu's Fenmoor Travel page as a PC window (both triggers + Back opens the page).", scale);
    }
    ImGui::EndChild();
}

/// Breaks the lines where the panel ends, and not where the text does.
void draw_note(std::string text, f32 scale) {
    std::ranges::replace(text, '\n', ' ');
    ImGui::PushTextWrapPos((rows_width - 20) * scale);  // beside the scroll bar
    ImGui::TextDisabled("%s", text.c_str());
    ImGui::PopTextWrapPos();
}

/// Has keys and pad change the last item while the mouse is on it, also on an arrow that lies there. What they lead to
/// in this frame goes first, or a menu would open on the row under the mouse.
void focus_under_mouse() {
    const bool is_under_mouse = ImGui::IsWindowHovered() && ImGui::IsItemHovered(ImGuiHoveredFlags_AllowWhenOverlapped);
    const bool starts_game = start_page_is_open;  // Enter does, wherever the mouse lies
    if (is_under_mouse && !starts_game && !ImGui::IsItemFocused() && !ImGui::GetCurrentContext()->NavMoveSubmitted) {
        ImGui::SetFocusID(ImGui::GetItemID(), ImGui::GetCurrentWindow());
    }
}

/// A label, and the value between two arrows. The whole row takes the focus of keyboard and pad.
void draw_setting(const rows::Row& row, f32 scale) {
    ImGui::PushID(row.label);
    const ImVec2 start = ImGui::GetCursorPos();
    const f32 height = ImGui::GetFrameHeight(), gap = ImGui::GetStyle().ItemSpacing.x;
    const f32 width = std::max(440 * scale, ImGui::GetContentRegionAvail().x);
    ImGui::Selectable("##row", false, ImGuiSelectableFlags_AllowItemOverlap, {width, height});
    ImGui::SetItemAllowOverlap();
    focus_under_mouse();
    if (std::exchange(wants_focus, false)) {
        take_focus();
    }
    s32 step = 0;
    if (ImGui::IsItemFocused() && (player_asks(MenuMove::left) || player_asks(MenuMove::right))) {
        step = player_asks(MenuMove::right) ? 1 : -1;
        ImGui::NavMoveRequestCancel();  // the focus stays here
    }
    if (ImGui::IsItemFocused() && player_asks(MenuMove::confirm)) {
        step = 1;
    }

    ImGui::SetCursorPos(start);
    ImGui::AlignTextToFramePadding();
    ImGui::TextUnformatted(row.label);

    const f32 values = start.x + width - (2 * (gap + height) + value_width * scale);
    ImGui::PushItemFlag(ImGuiItemFlags_NoNav, true);
    ImGui::PushButtonRepeat(true);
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
    ImGui::PopItemFlag();
    if (rows::is_enabled(row)) {
        rows::take_step(row, step);
    }
    ImGui::PopID();
}

void draw_button_map(const rows::Row& row, f32 scale) {
    if (!ImGui::TreeNode(row.label)) {
        return;
    }
    draw_note("The pad button each game button reads (a 360/One pad's LB is White, RB Black).", scale);
    ImGui::PushItemWidth(160 * scale);
    for (u32 input = 0; input < PadInputCount; ++input) {
        int button = static_cast<int>(pad_map_get(input));
        const std::string label = std::string("Game ") + pad_input_names[input];
        if (ImGui::Combo(label.c_str(), &button, pad_input_names, PadInputCount)) {
            pad_map_set(input, static_cast<u32>(button), false);
        }
    }
    ImGui::PopItemWidth();
    if (ImGui::Button("Default buttons")) {
        pad_map_reset();
    }
    ImGui::TreePop();
}

void draw_key_bindings(const rows::Row& row) {
    if (!ImGui::TreeNode(row.label)) {
        return;
    }
    if (ImGui::BeginTable("##keys", 2, ImGuiTableFlags_RowBg | ImGuiTableFlags_SizingStretchProp)) {
        for (s32 binding = 0; binding < s32{KeyBindingCount}; ++binding) {
            const bool waits = key_capture_binding() == binding;
            ImGui::TableNextRow();
            ImGui::TableNextColumn();
            ImGui::AlignTextToFramePadding();
            ImGui::TextUnformatted(key_binding_names[binding]);
            ImGui::TableNextColumn();
            const std::string label =
                (waits ? "Press a key or mouse button (Esc clears)" : name_of_key(settings().keys[binding])) +
                std::string("###") + std::to_string(binding);
            if (ImGui::Button(label.c_str(), {-1, 0})) {
                if (waits) {
                    key_capture_cancel();
                } else {
                    key_capture_start(binding);
                }
            }
        }
        ImGui::EndTable();
    }
    if (ImGui::Button("Default keys")) {
        std::ranges::copy(Settings().keys, settings().keys);
        save_settings();
    }
    ImGui::TreePop();
}

}  // namespace

}  // namespace app
