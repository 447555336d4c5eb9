// Decides what of the menus is open, and draws it in the order start page, settings, travel window.
#include "app/settings_overlay.h"

#include <imgui.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <mutex>
#include <optional>
#include <string>

#include "app/input_clock.h"
#include "app/keyboard_mouse.h"
#include "app/menu_input.h"
#include "app/menu_state.h"
#include "app/pad_mapping.h"
#include "app/settings_panel.h"
#include "app/travel_window.h"

namespace app {

namespace {

using namespace std::chrono_literals;
using Time = std::chrono::nanoseconds;

std::atomic<bool> can_draw = false;
std::atomic<bool> panel_is_open = false, travel_is_open = false;

struct Notice {
    std::mutex mutex;  // for all below
    std::string text;
    std::optional<Time> begin;  // when the player saw it first
} notice;

bool is_any_open();
void hand_back_input(bool is_open);
bool has_labels();
bool set_scale(f32 scale);
void draw_menu(f32 scale);
void draw_labels(f32 frame_rate);
f32 count_frame();

}  // namespace

void init_ui() {
    const std::scoped_lock guard(ui_lock());
    if (can_draw) {
        return;
    }
    IMGUI_CHECKVERSION();
    ImGui::CreateContext();
    ImGuiIO& io = ImGui::GetIO();
    io.IniFilename = nullptr;
    io.BackendFlags = ImGuiBackendFlags_RendererHasVtxOffset;
    can_draw = true;
    std::fputs("[KDLX] options: F10 opens the panel, Alt+Enter flips windowed / borderless\n", stderr);
}

ImDrawData* draw_ui(u32 width, u32 height) {
    const f32 frame_rate = count_frame();
    if (!can_draw || width == 0 || height == 0) {
        return nullptr;
    }
    const bool is_open = is_any_open();
    hand_back_input(is_open);
    static bool was_open = false;
    const bool has_changed = std::exchange(was_open, is_open) != is_open;
    // Low windows leave the menus their plain size, as rows scroll; narrow ones do not, or the values would be cut off.
    constexpr f32 plain_width = 640, plain_height = 720, least_scale = 0.5f;
    const f32 scale = std::max(least_scale, std::min(static_cast<f32>(width) / plain_width,
                                                     std::max(1.0f, static_cast<f32>(height) / plain_height)));
    // Letters take longer than a picture may. They are made, and drawn with nothing to read, before anybody needs them.
    const bool has_new_letters = set_scale(scale);
    // Dear ImGui knows that a menu has closed by a frame without it: only then it opens on its first row again.
    if (!is_open && !has_changed && !has_labels() && !has_new_letters) {
        return nullptr;
    }

    static Time last_frame{};
    const Time now = input_time();
    constexpr f32 shortest = 0.001f, longest = 0.1f;  // seconds
    ImGuiIO& io = ImGui::GetIO();
    io.DisplaySize = {static_cast<f32>(width), static_cast<f32>(height)};
    io.DeltaTime =
        std::clamp(std::chrono::duration<f32>(now - std::exchange(last_frame, now)).count(), shortest, longest);
    if (is_open) {
        feed_menus(has_changed, travel_is_open && !panel_is_open && !start_page_is_open);
    }
    ImGui::NewFrame();
    draw_menu(scale);
    draw_labels(frame_rate);
    ImGui::Render();
    return ImGui::GetDrawData();
}

bool ui_takes_event(const platform::InputEvent& event) {
    using Type = platform::InputEvent::Type;
    if (!can_draw) {
        return false;
    }
    const bool is_pressed = event.type == Type::key_down;
    if (is_pressed && event.key == key::F10) {
        if (!start_page_is_open) {
            toggle_menu();
        }
        return true;
    }
    if (is_pressed && event.key == key::Enter && key_is_down(key::Alt)) {
        const std::scoped_lock guard(ui_lock());
        Settings& settings = app::settings();
        settings.display_mode = settings.display_mode == DisplayWindowed ? DisplayBorderless : DisplayWindowed;
        save_settings();
        apply_display();
        return true;
    }
    note_menu_event(event);
    return (is_pressed || event.type == Type::wheel_turned) && (panel_is_open || start_page_is_open);
}

bool ui_shows_cursor() {
    return !can_draw || panel_is_open || start_page_is_open;
}

void toggle_menu() {
    if (can_draw) {
        panel_is_open = !panel_is_open;
        menu_is_open = true;
    }
}

void toggle_travel() {
    if (can_draw) {
        travel_is_open = !travel_is_open;
        menu_is_open = true;
    }
}

void show_notice(std::string text) {
    const std::scoped_lock lock(notice.mutex);
    const bool is_unread = !notice.text.empty() && !notice.begin;
    notice.text = is_unread && !text.empty() ? notice.text + '\n' + text : std::move(text);
    notice.begin.reset();
}

void open_start_page() {
    if (can_draw) {
        start_page_is_open = menu_is_open = true;
    }
}

namespace {

bool is_any_open() {
    return panel_is_open || start_page_is_open || travel_is_open;
}

/// The game gets its input again when the key or button that closed the menu is released. The player may already hold
/// others, to go on at once.
void hand_back_input(bool is_open) {
    constexpr Time patience = 1s;  // with a pad, whose button may be stuck
    constexpr u32 all = ~0u;
    static Time last_open{};
    static u32 closing_inputs = all;  // that have been held down since the menu closed
    const Time now = input_time();
    if (is_open) {
        menu_is_open = true;
        last_open = now;
        closing_inputs = all;
    } else if (menu_is_open) {
        closing_inputs &= held_closing_inputs(now - last_open <= patience);
        menu_is_open = closing_inputs != 0;
    }
    if (!panel_is_open && !start_page_is_open && key_capture_binding() >= 0) {
        key_capture_cancel();
    }
}

void draw_menu(f32 scale) {
    if (start_page_is_open) {
        const PanelAnswer answer = draw_panel(true, scale);
        start_page_is_open = answer != PanelAnswer::closes;
        travel_is_open = travel_is_open || answer == PanelAnswer::travels;  // as soon as the game has begun
    } else if (panel_is_open) {
        const PanelAnswer answer = draw_panel(false, scale);
        if (answer != PanelAnswer::stays) {
            panel_is_open = false;
        }
        travel_is_open = travel_is_open || answer == PanelAnswer::travels;
    } else if (travel_is_open) {
        travel_is_open = draw_travel();
    }
}

/// Makes letters and distances anew, so that they are sharp in every size; false when they have that size already.
bool set_scale(f32 scale) {
    static f32 present_scale = 0;
    constexpr f32 steps = 8;  // a scale, so that a window that is being resized does not need new letters all the time
    scale = std::round(scale * steps) / steps;
    if (std::exchange(present_scale, scale) == scale) {
        return false;
    }
    constexpr f32 letter_height = 14;
    const char* const font = "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf";
    ImFontAtlas& fonts = *ImGui::GetIO().Fonts;
    fonts.Clear();
    ImGui::GetIO().BackendRendererUserData = nullptr;  // who draws the menus has the old ones
    std::error_code error;
    if (!std::filesystem::exists(font, error) || !fonts.AddFontFromFileTTF(font, std::round(letter_height * scale))) {
        ImFontConfig plain;
        plain.SizePixels = std::round(13 * scale);
        fonts.AddFontDefault(&plain);
    }
    fonts.Build();
    ImGuiStyle& style = ImGui::GetStyle() = ImGuiStyle();
    ImGui::StyleColorsDark();
    style.Colors[ImGuiCol_WindowBg].w = style.Colors[ImGuiCol_PopupBg].w = 1;  // texts would shine through
    style.WindowRounding = 4;
    style.ScaleAllSizes(scale);
    return true;
}

/// Frames a second, newly measured every half second.
f32 count_frame() {
    constexpr Time interval = 500ms;
    static f32 rate = 0;
    static u32 frames = 0;
    static Time since{};
    ++frames;
    const Time now = input_time(), elapsed = now - since;
    if (elapsed >= interval) {
        rate = static_cast<f32>(frames) / std::chrono::duration<f32>(elapsed).count();
        frames = 0;
        since = now;
    }
    return rate;
}

bool shows_pace() {
    constexpr u64 duration = 2000;  // ms
    const auto now = std::chrono::duration_cast<std::chrono::milliseconds>(input_time());
    return g_pace_note != 0 && static_cast<u64>(now.count()) - g_pace_note < duration;
}

/// The sentence that the player is to read now; empty when there is none.
std::string present_notice() {
    constexpr Time duration = 12s;
    const std::scoped_lock lock(notice.mutex);
    const Time now = input_time();
    notice.begin = notice.begin.value_or(now);
    return now - *notice.begin < duration ? notice.text : "";
}

bool has_labels() {
    return settings().fps_counter || sneak_is_on() || shows_pace() || !present_notice().empty();
}

void draw_labels(f32 frame_rate) {
    constexpr ImU32 shadow = IM_COL32(0, 0, 0, 200), yellow = IM_COL32(255, 255, 80, 255);
    constexpr ImU32 white = IM_COL32(255, 255, 255, 255), blue = IM_COL32(170, 200, 255, 255);
    const f32 size = 1.25f * ImGui::GetFontSize();
    f32 y = 8;
    const auto draw = [&](const std::string& text, ImU32 colour) {
        ImDrawList& list = *ImGui::GetForegroundDrawList();
        const f32 width = ImGui::GetIO().DisplaySize.x - 24;  // longer texts go on in the next line
        list.AddText(ImGui::GetFont(), size, {13, y + 1}, shadow, text.c_str(), nullptr, width);
        list.AddText(ImGui::GetFont(), size, {12, y}, colour, text.c_str(), nullptr, width);
        y += 1.3f * size;
    };
    const Settings& settings = app::settings();
    if (settings.fps_counter) {
        draw(std::to_string(std::lround(frame_rate)) + " FPS", yellow);
    }
    if (sneak_is_on()) {
        draw("Sneaking", blue);
    } else if (shows_pace()) {
        draw(std::string("Keys: ") + move_mode_names[std::min<u32>(settings.move_mode, MoveRun)], white);
    }
    draw(present_notice(), white);
}

}  // namespace

}  // namespace app
