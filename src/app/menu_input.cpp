// Translates keys and pad buttons for Dear ImGui.
#include "app/menu_input.h"

#include <imgui.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <cfloat>
#include <cmath>
#include <cstdlib>
#include <utility>

#include "app/host_pads.h"
#include "app/input_clock.h"
#include "app/keyboard_mouse.h"
#include "app/shown_press.h"

namespace app {
namespace {

/// What the player presses for each MenuMove. All of it reaches Dear ImGui as one key.
constexpr struct {
    u8 keys[2];
    PadInput button;
    ImGuiKey key;
} moves[] = {
    {{key::Left}, PadLeft, ImGuiKey_LeftArrow},
    {{key::Right}, PadRight, ImGuiKey_RightArrow},
    {{key::Up}, PadUp, ImGuiKey_UpArrow},
    {{key::Down}, PadDown, ImGuiKey_DownArrow},
    {{key::PageUp}, PadWhite, ImGuiKey_PageUp},  // the shoulders
    {{key::PageDown}, PadBlack, ImGuiKey_PageDown},
    {{key::Enter, key::Space}, PadA, ImGuiKey_Space},
    {{key::Escape, key::Backspace}, PadB, ImGuiKey_Backspace},
};
constexpr u8 mouse_buttons[] = {key::Mouse1, key::Mouse2};

std::atomic<s32> cursor_x = 0, cursor_y = 0, wheel = 0;
std::atomic<bool> taps[256];           // keys pressed since the last frame
std::atomic<bool> uses_mouse = false;  // since then
bool is_led_by_mouse = false;
const ImVec2 nowhere{-FLT_MAX, -FLT_MAX};

/// What a tool presses in the game.
PadInputs read_tools() {
    PadState pad{};
    read_game_pad(pad.buttons, pad.analog[PadA], pad.analog[PadB]);
    return get_inputs(pad);
}

/// The input of a directional pad that a stick stands for. It stays the same until the stick is let go or clearly
/// points elsewhere, or a hand that is not quite still would lead to several rows.
PadInput direction_of(const PadStick& stick, PadInput before) {
    constexpr s32 half_tilt = 16384;
    PadInput direction = PadNone;
    s32 greatest = half_tilt;
    const auto consider = [&](PadInput input, s32 tilt) {
        tilt = input == before ? tilt * 4 / 3 : tilt;
        if (tilt > greatest) {
            greatest = tilt;
            direction = input;
        }
    };
    consider(PadUp, stick.y);
    consider(PadDown, -stick.y);
    consider(PadLeft, -stick.x);
    consider(PadRight, stick.x);
    return direction;
}

/// All pads together, with the left stick as a directional pad.
PadInputs read_pads(PadInputs pressed = {}) {
    static PadInput directions[] = {PadNone, PadNone, PadNone, PadNone};
    for (u32 port = 0; port < 4; ++port) {
        PadState pad;
        if (read_pad(port, pad) != PadSuccess || (!settings().background_input && !has_focus())) {
            continue;
        }
        PadInputs inputs = get_inputs(pad);
        if (const PadInput direction = directions[port] = direction_of(pad.left, directions[port]);
            direction != PadNone) {
            inputs[direction] = 255;
        }
        std::ranges::transform(pressed, inputs, pressed.begin(), [](u8 a, u8 b) { return std::max(a, b); });
    }
    return pressed;
}

/// Shows each press of a key, however quickly it follows the last one and however few pictures there are.
bool is_held(u8 code, bool has_opened) {
    static std::array<ShownPress, std::size(taps)> presses;
    ShownPress& press = presses[code];
    if (has_opened) {
        press = {};
    }
    return press.read(key_is_down(code), taps[code].exchange(false), input_time());
}

/// Something that can be held down, and may have to be released first.
struct Hold {
    bool waits = false;
    bool is_down(bool is_held, bool must_be_released) {
        waits = is_held && (waits || must_be_released);
        return is_held && !waits;
    }
};

void give_key(ImGuiKey key, bool is_down) {
    ImGuiIO& io = ImGui::GetIO();
#if IMGUI_VERSION_NUM < 18700  // as Debian 12 has it
    io.KeysDown[key] = is_down;
#else
    io.AddKeyEvent(key, is_down);
#endif
}

}  // namespace

void note_menu_event(const platform::InputEvent& event) {
    using Type = platform::InputEvent::Type;
    if (event.type == Type::key_down) {
        taps[event.key] = true;
    } else if (event.type == Type::mouse_moved) {
        cursor_x = event.cursor_x;
        cursor_y = event.cursor_y;
    } else if (event.type == Type::wheel_turned) {
        wheel += event.y;
    }
    const bool has_moved = event.x != 0 || event.y != 0;  // else only the window has, below the cursor
    if (has_moved || event.key == key::Mouse1 || event.key == key::Mouse2) {
        uses_mouse = true;
    }
}

void feed_menus(bool has_opened, bool obeys_tools) {
    static std::array<Hold, std::size(moves)> keys, buttons;
    static std::array<Hold, std::size(mouse_buttons)> mouse;
    static std::array<bool, std::size(mouse_buttons)> was_pressed{}, is_late{};
    static bool was_capturing = false;  // the key that ended the wait may still be down
    const bool captures = key_capture_binding() >= 0;
    const bool is_capturing = std::exchange(was_capturing, captures) || captures;  // the pad still works then
    const PadInputs pads = read_pads(obeys_tools ? read_tools() : PadInputs{});

    std::array<bool, std::size(moves)> is_down;
    for (u32 i = 0; i < std::size(moves); ++i) {
        const bool has_key = is_held(moves[i].keys[0], has_opened) | is_held(moves[i].keys[1], has_opened);
        const bool by_key = keys[i].is_down(has_key, has_opened || is_capturing);
        const bool by_pad = buttons[i].is_down(pads[moves[i].button] > pad_press_threshold, has_opened);
        is_down[i] = by_key || by_pad;
    }
    for (u32 i = 0; i < std::size(moves); ++i) {
        give_key(moves[i].key, is_down[i]);
    }

    ImGuiIO& io = ImGui::GetIO();
    const ImVec2 cursor(static_cast<f32>(cursor_x), static_cast<f32>(cursor_y));
    const bool has_jumped = std::hypot(cursor.x - io.MousePos.x, cursor.y - io.MousePos.y) > io.MouseDragThreshold;
    for (u32 i = 0; i < std::size(mouse_buttons); ++i) {
        const bool by_mouse = mouse[i].is_down(is_held(mouse_buttons[i], has_opened), has_opened || is_capturing);
        const bool before = std::exchange(was_pressed[i], by_mouse);
        // A finger on a screen presses where the mouse has not been yet. Tabs see that only in the next picture.
        if (by_mouse && !before && !io.MouseDown[i]) {
            is_late[i] = has_jumped;
        }
        io.MouseDown[i] = (is_late[i] ? before : by_mouse) && !has_opened;
    }
    is_led_by_mouse = (uses_mouse.exchange(false) || is_led_by_mouse) && !has_opened;
    is_led_by_mouse |= ImGui::IsAnyMouseDown();
    io.MousePos = is_led_by_mouse ? cursor : nowhere;
    const s32 turned = wheel.exchange(0);
    io.MouseWheel = has_opened ? 0 : static_cast<f32>(turned) / platform::InputEvent::wheel_notch;
}

u32 held_closing_inputs(bool with_pads) {
    const PadInputs pads = with_pads ? read_pads() : PadInputs{};
    // The game sees a short press for longer than it lasts.
    const auto is_key_held = [](u8 code) { return key_is_down(code) || game_sees_key(code); };
    u32 held = is_key_held(key::Mouse1);
    for (const MenuMove closing : {MenuMove::confirm, MenuMove::back}) {
        const auto& move = moves[static_cast<u32>(closing)];
        for (const bool is_down :
             {is_key_held(move.keys[0]), is_key_held(move.keys[1]), pads[move.button] > pad_press_threshold}) {
            held = held << 1 | is_down;
        }
    }
    return held;
}

bool mouse_leads() {
    return is_led_by_mouse;
}

void leave_mouse() {
    is_led_by_mouse = false;
    ImGui::GetIO().MousePos = nowhere;
}

bool player_asks(MenuMove move) {
    return ImGui::IsKeyPressed(moves[static_cast<u32>(move)].key, move <= MenuMove::down);
}

bool player_presses(MenuMove move) {
    return ImGui::IsKeyPressed(moves[static_cast<u32>(move)].key, false);
}

}  // namespace app
