// Follows the game window's keyboard and mouse events.
#include "app/keyboard_mouse.h"

#include <algorithm>
#include <array>
#include <cstdio>

#include "app/input_clock.h"
#include "app/menu_state.h"
#include "app/settings.h"
#include "app/shown_press.h"

namespace app {

using platform::InputEvent;

namespace {

using namespace std::chrono_literals;
using Time = std::chrono::nanoseconds;

constexpr s32 nothing = -1;

// What was pressed while the game did not look, as when it loads, is over.
constexpr auto longest_wait = 500ms;

constexpr u32 key_count = 256;
std::atomic<bool> keys_down[key_count];
std::atomic<Time> press_times[key_count];
std::atomic<bool> is_unread[key_count];  // by the game
std::atomic<bool> game_keys[key_count];
std::atomic<bool> has_released_keys = false;  // since the game looked
std::atomic<bool> window_has_focus = false;
std::atomic<s32> mouse_x = 0, mouse_y = 0;
std::atomic<Time> mouse_reported{};
std::atomic<s32> menu_notches = 0;  // of the wheel, upwards, that have not led to another row yet
std::atomic<bool> pad_0_present = true;
std::atomic<s32> capturing = nothing;  // the binding that waits for a key
std::atomic<s32> captured = nothing;   // the key

void release_keys() {
    std::fill(std::begin(keys_down), std::end(keys_down), false);
    std::fill(std::begin(press_times), std::end(press_times), Time{});
    std::fill(std::begin(is_unread), std::end(is_unread), false);
    has_released_keys = true;
}

/// A press that may be over before anybody looks.
void tap(u8 code) {
    press_times[code] = input_time();
    is_unread[code] = true;
}

/// Whether a key does something to the program or the desktop, and can be no binding.
bool is_reserved(u8 code) {
    return code == key::F10 || code == key::LeftSystem || code == key::RightSystem;
}

void press(u8 pressed) {
    if (pressed > key::Mouse5) {
        meet_keyboard();
    }
    pad_was_used_last = false;
    key_was_pressed = true;
    if (pressed == key::Enter && keys_down[key::Alt]) {
        captured = nothing;
        return;  // changes the window, and nothing else
    }
    if (capturing != nothing && !is_reserved(pressed)) {
        captured = pressed;
    }
    tap(pressed);
    keys_down[pressed] = true;
}

/// The wheel steps the pace of the movement keys, and from row to row in the game's menus.
void turn_wheel(s32 way) {
    static s32 rest = 0;  // part of a notch
    Settings& settings = app::settings();
    if (!keyboard_mouse_is_on() || menu_is_open) {
        return;
    }
    rest += way;
    const s32 notches = rest / InputEvent::wheel_notch;
    rest %= InputEvent::wheel_notch;
    if (notches == 0) {
        return;
    }
    if (game_menu_back != PadNone) {
        constexpr s32 most = 5;  // or rows would go on moving long after the wheel
        menu_notches = std::clamp(menu_notches + notches, -most, most);
        return;
    }
    const auto mode =
        static_cast<MoveMode>(std::clamp<s32>(static_cast<s32>(settings.move_mode) + notches, MoveSneak, MoveRun));
    std::fprintf(stderr, "[WHEEL] %d notch(es): movement keys %s\n", notches, move_mode_names[mode]);
    g_pace_note = static_cast<u64>(std::chrono::duration_cast<std::chrono::milliseconds>(input_time()).count());
    if (mode != settings.move_mode) {
        const std::scoped_lock guard(ui_lock());
        settings.move_mode = mode;
        save_settings();
    }
}

/// Each notch of the wheel is a press of its own: it waits until a step of the game has seen the last one end.
void press_by_wheel(Time now) {
    constexpr auto pace = shortest_press + shortest_pause;
    static Time last{};
    const u8 back = game_menu_lies_across ? key::Left : key::Up, on = game_menu_lies_across ? key::Right : key::Down;
    const bool has_ended = now - last >= pace && !game_keys[back] && !game_keys[on];
    if (game_menu_back == PadNone) {
        menu_notches = 0;
    } else if (menu_notches != 0 && has_ended) {
        const s32 way = menu_notches > 0 ? 1 : -1;
        menu_notches -= way;
        tap(way > 0 ? back : on);
        last = now;
    }
}

}  // namespace

void take_input_event(const InputEvent& event) {
    switch (event.type) {
        case InputEvent::Type::key_down:
            press(event.key);
            break;
        case InputEvent::Type::key_up:
            keys_down[event.key] = false;
            break;
        case InputEvent::Type::mouse_moved:
            mouse_x += event.x;
            mouse_y += event.y;
            mouse_reported = input_time();
            break;
        case InputEvent::Type::wheel_turned:
            turn_wheel(event.y);
            break;
        case InputEvent::Type::focus_gained:
            window_has_focus = true;
            break;
        case InputEvent::Type::focus_lost:
            window_has_focus = false;
            release_keys();
            take_mouse_motion();
            key_capture_cancel();  // or the click that leads back to the window would be the player's choice
            break;
    }
}

bool key_is_down(u32 code) {
    return code != key::None && code < key_count &&
           (keys_down[code] || input_time() - press_times[code].load() < shortest_press);
}

void read_keys() {
    static std::array<ShownPress, key_count> shown;
    if (has_released_keys.exchange(false)) {
        shown = {};
    }
    const Time now = input_time();
    press_by_wheel(now);
    for (u32 code = 0; code < key_count; ++code) {
        const bool was_pressed = is_unread[code].exchange(false);  // before its time is read: another may come
        const bool is_new = was_pressed && now - press_times[code].load() < longest_wait;
        game_keys[code] = shown[code].read(keys_down[code], is_new, now);
    }
}

bool game_sees_key(u32 code) {
    return code < key_count && game_keys[code];
}

bool has_focus() {
    return window_has_focus;
}

bool keys_play() {
    return keyboard_mouse_is_on() && has_focus() && !menu_is_open;
}

MouseMotion take_mouse_motion() {
    return {mouse_x.exchange(0), mouse_y.exchange(0), mouse_reported};
}

void key_capture_start(s32 binding) {
    captured = nothing;
    capturing = binding;
}

s32 key_capture_binding() {
    return capturing;
}

bool escape_clears(s32 binding) {
    return binding != s32{PadStart};
}

bool key_capture_take(u32& code) {
    if (captured == key::Alt && keys_down[key::Alt]) {
        return false;  // Tab may follow, which leads to another window
    }
    const s32 taken = captured.exchange(nothing);
    if (taken == nothing) {
        return false;
    }
    const bool is_cleared = taken == key::Escape && escape_clears(capturing);
    capturing = nothing;
    code = is_cleared ? u32{key::None} : static_cast<u32>(taken);
    return true;
}

void key_capture_cancel() {
    capturing = nothing;
    captured = nothing;
}

bool keyboard_mouse_is_on() {
    return settings().keyboard_mouse || !settings().controller || !pad_0_present;
}

void note_first_pad(bool is_present) {
    pad_0_present = is_present;
}

bool keyboard_steps_in() {
    return keyboard_mouse_is_on() && !pad_was_used_last;
}

}  // namespace app
