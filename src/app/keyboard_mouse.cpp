// Follows the game window's keyboard and mouse events.
#include "app/keyboard_mouse.h"

#include <algorithm>
#include <cstdio>

#include "app/input_clock.h"
#include "app/menu_state.h"
#include "app/settings.h"

namespace app {

using platform::InputEvent;
namespace key = platform::key;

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
std::atomic<bool> has_focus = false;
std::atomic<s32> mouse_x = 0, mouse_y = 0;
std::atomic<bool> pad_0_present = true;
std::atomic<bool> pad_0_was_used_last = false;  // and no key since
std::atomic<s32> capturing = nothing;           // the binding that waits for a key
std::atomic<s32> captured = nothing;            // the key

void release_keys() {
    std::fill(std::begin(keys_down), std::end(keys_down), false);
    std::fill(std::begin(press_times), std::end(press_times), Time{});
    std::fill(std::begin(is_unread), std::end(is_unread), false);
}

/// A press that may be over before anybody looks.
void tap(u8 code) {
    press_times[code] = input_time();
    is_unread[code] = true;
}

void press(u8 pressed) {
    pad_0_was_used_last = false;
    if (capturing != nothing && pressed != key::F10) {  // which opens and closes the settings
        captured = pressed;
    }
    if (pressed == key::Enter && keys_down[key::Alt]) {
        return;  // changes the window, and nothing else
    }
    tap(pressed);
    keys_down[pressed] = true;
}

/// The wheel steps the pace of the movement keys, and from row to row in the game's menus.
void turn_wheel(s32 way) {
    static s32 rest = 0;  // part of a notch
    Settings& settings = Get();
    if (!settings.keyboard_mouse || MenuOpen()) {
        return;
    }
    rest += way;
    const s32 notches = rest / InputEvent::wheel_notch;
    rest %= InputEvent::wheel_notch;
    if (notches == 0) {
        return;
    }
    if (game_menu_back != PadNone) {
        tap(notches > 0 ? key::Up : key::Down);
        return;
    }
    const auto mode =
        static_cast<MoveMode>(std::clamp<s32>(static_cast<s32>(settings.move_mode) + notches, MoveSneak, MoveRun));
    std::fprintf(stderr, "[WHEEL] %d notch(es): movement keys %s\n", notches, kMoveModeNames[mode]);
    g_pace_note = static_cast<u64>(std::chrono::duration_cast<std::chrono::milliseconds>(input_time()).count());
    if (mode != settings.move_mode) {
        const std::scoped_lock guard(UiLock());
        settings.move_mode = mode;
        Save();
    }
}

}  // namespace

void InputMessage(const InputEvent& event) {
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
            break;
        case InputEvent::Type::wheel_turned:
            turn_wheel(event.y);
            break;
        case InputEvent::Type::focus_gained:
            has_focus = true;
            break;
        case InputEvent::Type::focus_lost:
            has_focus = false;
            release_keys();
            TakeMouseMotion();
            break;
    }
}

bool KeyDown(u32 code) {
    return code != key::None && code < key_count &&
           (keys_down[code] || input_time() - press_times[code].load() < shortest_press);
}

void ReadKeys() {
    const Time now = input_time();
    for (u32 code = 0; code < key_count; ++code) {
        const bool is_new = is_unread[code].exchange(false) && now - press_times[code].load() < longest_wait;
        game_keys[code] = is_new || KeyDown(code);
    }
}

bool GameSeesKey(u32 code) {
    return code < key_count && game_keys[code];
}

bool HasFocus() {
    return has_focus;
}

void NotePadUse() {
    pad_0_was_used_last = true;
}

bool KeysPlay() {
    return app_KbmOn() && HasFocus() && !MenuOpen();
}

MouseMotion TakeMouseMotion() {
    return {mouse_x.exchange(0), mouse_y.exchange(0)};
}

void StartKeyCapture(s32 binding) {
    captured = nothing;
    capturing = binding;
}

s32 KeyCaptureBinding() {
    return capturing;
}

bool TakeCapturedKey(u32& code) {
    const s32 taken = captured.exchange(nothing);
    if (taken == nothing) {
        return false;
    }
    capturing = nothing;
    code = taken == key::Escape ? u32{key::None} : static_cast<u32>(taken);
    return true;
}

void CancelKeyCapture() {
    capturing = nothing;
    captured = nothing;
}

}  // namespace app

int app_KbmOn() {
    return app::Get().keyboard_mouse || !app::pad_0_present;
}

void app_InputPad0Present(bool is_present) {
    app::pad_0_present = is_present;
}

bool app_KbmStepsIn() {
    return app_KbmOn() && !app::pad_0_was_used_last;
}
