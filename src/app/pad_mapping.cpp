// Applies the player's settings to a pad.
#include "app/pad_mapping.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <optional>
#include <utility>

#include "app/input_clock.h"
#include "app/keyboard_mouse.h"
#include "app/menu_state.h"

namespace app {

namespace {

using namespace std::chrono_literals;

std::atomic<bool> is_sneaking = false;
bool mouse_leads = false;
PadStick eyes{};  // of the hero, as the mouse has led them
bool stick_leads_eyes = false;

/// There is nobody who could sneak: a slow stick would lead to no other row, and the sneak button does what it says.
bool is_in_game_menu() {
    return game_menu_back != PadNone;
}

/// A worn stick that nobody holds stays a bit beside its middle. The game does not see that either.
bool is_pushed(const PadStick& stick) {
    constexpr f32 most_at_rest = 0.19f * 32767;
    return std::hypot(stick.x, stick.y) > most_at_rest;
}

bool push_began_in_play = false;  // of the stick that leads; it lasts until that is let go

/// A push with which the hero came leads to no other row when it becomes a whole one.
bool stick_chooses_rows() {
    return is_in_game_menu() && !push_began_in_play;
}

bool stick_has_pace() {
    return hero_walks && !stick_chooses_rows();
}

/// Centres a stick within its dead zone and stretches the rest; both in %.
void shape(PadStick& stick, u32 dead_zone, u32 response) {
    const f32 dead = static_cast<f32>(std::min(dead_zone, 90u)) / 100;
    const f32 x = static_cast<f32>(stick.x) / 32767, y = static_cast<f32>(stick.y) / 32767;
    const f32 tilt = std::hypot(x, y);
    if (tilt <= dead) {
        stick = {};
        return;
    }
    const f32 shaped = std::min((tilt - dead) / (1 - dead) * static_cast<f32>(response) / 100, 1.0f);
    stick = stick_at(x * shaped / tilt, y * shaped / tilt);
}

/// Scales a stick for a slower pace; `pace` is in %.
void slow_down(PadStick& stick, u32 pace) {
    const f32 scale = std::clamp(static_cast<f32>(pace) / 100, 0.05f, 1.0f);
    stick = {static_cast<s16>(static_cast<f32>(stick.x) * scale), static_cast<s16>(static_cast<f32>(stick.y) * scale)};
}

/// What players press in menus, whatever the key is bound to.
class MenuKeys {
  public:
    /// Presses the inputs that lead through a menu of the game.
    void press(const Settings& settings, PadInputs& inputs) {
        const u32 back = game_menu_back, confirm = game_menu_confirm;
        for (Key& key : keys) {
            if (!game_sees_key(key.code)) {
                key.pressed = nothing;
            } else if (key.pressed == nothing) {
                const bool has_menu_meaning = back != PadNone && !is_asked_for(settings, key.code);
                const u32 input = key.input == leads_back ? back : key.input == confirms ? confirm : key.input;
                key.pressed = has_menu_meaning ? input : u32{PadNone};
            }
            if (key.pressed < PadInputCount) {
                inputs[key.pressed] = 255;
            }
        }
    }

    bool takes(u32 code) const {
        const auto key = std::ranges::find(keys, code, &Key::code);
        return key != std::end(keys) && key->pressed < PadInputCount;
    }

  private:
    static constexpr u32 nothing = PadNone + 1, confirms = PadNone + 2, leads_back = PadNone + 3;

    static bool is_asked_for(const Settings& settings, u32 code) {
        u32 bound = 0;
        for (u32 i = 0; i < PadInputCount; ++i) {
            bound |= u32{settings.keys[i] == code} << i;
        }
        return bound & game_menu_extras;
    }

    struct Key {
        u32 code;
        u32 input;              // or confirms, or leads_back
        u32 pressed = nothing;  // stays the same until the key is released, though the menu may close
    };
    Key keys[8] = {
        {key::Up, PadUp},       {key::Down, PadDown},    {key::Left, PadLeft},      {key::Right, PadRight},
        {key::Enter, confirms}, {key::Mouse1, confirms}, {key::Escape, leads_back}, {key::Mouse2, leads_back},
    };
} menu_keys;

/// Whether a key that has a binding plays.
bool plays(u32 code) {
    return game_sees_key(code) && !menu_keys.takes(code);
}

/// 1, 0 or -1 for the keys of two bindings.
f32 key_axis(const Settings& settings, KeyBinding forward, KeyBinding back) {
    return static_cast<f32>(plays(settings.keys[forward]) - plays(settings.keys[back]));
}

void press_keys(const Settings& settings, PadInputs& inputs) {
    menu_keys.press(settings, inputs);
    for (u32 i = 0; i < PadInputCount; ++i) {
        if (plays(settings.keys[i])) {
            inputs[i] = 255;
        }
    }
}

void move_by_keys(const Settings& settings, PadStick& stick) {
    const f32 x = key_axis(settings, KeyMoveRight, KeyMoveLeft);
    const f32 y = key_axis(settings, KeyMoveForward, KeyMoveBack);
    if (x == 0 && y == 0) {
        return;
    }
    const f32 length = std::hypot(x, y);
    stick = stick_at(x / length, y / length);
    if (!is_sneaking && settings.move_mode < MoveRun && stick_has_pace()) {
        slow_down(stick, settings.move_mode == MoveSneak ? settings.pace_sneak : settings.pace_walk);
    }
}

/// The speed of the mouse as the tilt of a stick, smoothed. While the mouse goes on, its way counts from report to
/// report: many make 125 a second, so that one picture sees one of them and the next one two.
struct MouseStick {
    using Time = std::chrono::nanoseconds;
    static constexpr Time shortest_step = 8ms;  // between two measurements
    static constexpr Time first_step = 16ms;
    static constexpr Time longest_pause = 12ms;  // between two reports of a mouse that goes on
    static constexpr f32 full_speed = 2000;      // pixels a second, at a sensitivity of 50
    static constexpr f32 newest_share = 0.65f;
    static constexpr f32 least = 0.001f;         // below it a movement has faded
    static constexpr s32 most_trembling = 2;     // pixels, of a hand that rests on the mouse
    static constexpr Time longest_rest = 250ms;  // between two reports of a hand that moves the mouse slowly

    f32 x = 0, y = 0;
    bool is_moved = false;           // on purpose
    s32 astray_x = 0, astray_y = 0;  // pixels from where it came to rest
    std::optional<Time> measured;
    std::optional<Time> way_end;  // of the last measurement, when the mouse moved

    void measure(u32 sensitivity) {
        const Time now = input_time();
        Time step = measured ? now - *measured : first_step;
        if (step < shortest_step) {
            return;
        }
        const MouseMotion motion = take_meant_motion(now);
        const bool has_moved = motion.x != 0 || motion.y != 0;
        const bool goes_on = now - motion.reported < longest_pause;
        if (!has_moved && goes_on) {
            return;  // the next report is on its way
        }
        const Time end = goes_on ? motion.reported : now;
        if (way_end) {
            step = std::max(end - *way_end, shortest_step);
        }
        measured = now;
        way_end = has_moved ? std::optional(end) : std::nullopt;
        const f32 seconds = std::chrono::duration<f32>(step).count();
        const f32 scale = newest_share * static_cast<f32>(sensitivity) / 50 / full_speed / seconds;
        const auto smooth = [&](f32& axis, s32 pixels) {
            axis = static_cast<f32>(pixels) * scale + (1 - newest_share) * axis;
            if (std::abs(axis) < least) {
                axis = 0;
            }
        };
        smooth(x, motion.x);
        smooth(y, -motion.y);
    }

    /// Leaves out how a resting hand trembles: the game would take it for a player who turns the view, and stop that on
    /// its way back behind the hero.
    MouseMotion take_meant_motion(Time now) {
        const MouseMotion motion = take_mouse_motion();
        is_moved = is_moved && now - motion.reported < longest_rest;
        if (is_moved) {
            return motion;
        }
        astray_x += motion.x;
        astray_y += motion.y;
        is_moved = std::max(std::abs(astray_x), std::abs(astray_y)) > most_trembling;
        if (!is_moved) {
            return {};
        }
        return {std::exchange(astray_x, 0), std::exchange(astray_y, 0), motion.reported};
    }

    /// What the mouse does while it does not play is over when it does.
    void rest() {
        take_mouse_motion();
        *this = {.measured = input_time()};
    }
} mouse;

/// The mouse takes the place of the stick, but not when it only trembles while the player pushes that.
void look_by_mouse_and_keys(const Settings& settings, PadStick& stick) {
    constexpr f32 most_trembling = 0.1f;
    mouse.measure(settings.mouse_sensitivity);
    const f32 x = mouse.x + key_axis(settings, KeyCameraRight, KeyCameraLeft);
    const f32 y = (settings.mouse_invert_y ? -mouse.y : mouse.y) + key_axis(settings, KeyCameraUp, KeyCameraDown);
    const f32 tilt = std::hypot(x, y);
    mouse_leads = tilt > (is_pushed(stick) ? most_trembling : 0);
    if (mouse_leads) {
        const f32 length = std::max(tilt, 1.0f);
        stick = stick_at(x / length, y / length);
    }
}

/// Unlike the view behind the hero, his eyes stay where the mouse has led them, until he looks no longer.
void lead_eyes(const Settings& settings) {
    constexpr f32 longest_way = 350;  // pixels from straight ahead to the side, at a sensitivity of 50
    if (!hero_looks_round || is_in_game_menu()) {
        eyes = {};
        return;
    }
    const MouseMotion motion = take_mouse_motion();
    const f32 scale = static_cast<f32>(settings.mouse_sensitivity) / 50 / longest_way;
    const s32 up = settings.mouse_invert_y ? motion.y : -motion.y;
    eyes = stick_at(static_cast<f32>(eyes.x) / 32767 + static_cast<f32>(motion.x) * scale,
                    static_cast<f32>(eyes.y) / 32767 + static_cast<f32>(up) * scale);
}

/// Sneaking ends when the player chooses another button or key for it: he may be left with none to end it by.
void end_sneaking_without_toggle(const Settings& settings) {
    static std::pair<u32, u32> toggles;
    const std::pair<u32, u32> now{settings.pad_sneak, keyboard_mouse_is_on() ? settings.keys[KeySneak] : 0};
    if (std::exchange(toggles, now) != now) {
        is_sneaking = false;
    }
}

/// A press of the sneak button or key switches sneaking on or off; one that comes while the other is held does nothing.
void toggle_sneaking(bool is_down) {
    static bool was_down = false;
    if (!std::exchange(was_down, is_down) && is_down && !is_in_game_menu()) {
        is_sneaking = !is_sneaking;
    }
}

s16 negative(s16 axis) {
    return static_cast<s16>(std::min(-axis, 32767));
}

}  // namespace

bool sneak_is_on() {
    return is_sneaking;
}

bool mouse_leads_right_stick() {
    return mouse_leads;
}

PadStick eyes_led_by_mouse() {
    return stick_leads_eyes ? PadStick{} : eyes;
}

void map_pad(bool leads, PadState& pad) {
    const Settings& settings = app::settings();
    if (!settings.controller || (!settings.background_input && !has_focus())) {
        pad = {};
    }
    if (leads) {
        read_keys();
    }
    const bool has_keys = leads && keys_play();
    const u32 sneak_input = leads ? settings.pad_sneak : PadNone;

    const PadInputs host = get_inputs(pad);
    PadInputs inputs;
    for (u32 i = 0; i < PadInputCount; ++i) {
        const u32 source = std::min<u32>(settings.pad_map[i], PadRightThumb);
        inputs[i] = source == sneak_input && !is_in_game_menu() ? 0 : host[source];
    }
    shape(pad.left, settings.deadzone_left, stick_chooses_rows() ? 100 : settings.sensitivity_left);
    shape(pad.right, settings.deadzone_right, settings.sensitivity_right);
    if (has_keys) {
        press_keys(settings, inputs);
        move_by_keys(settings, pad.left);
        lead_eyes(settings);
        stick_leads_eyes = is_pushed(pad.left);
        look_by_mouse_and_keys(settings, pad.right);
    } else if (leads) {
        mouse.rest();
        mouse_leads = false;
        eyes = {};
    }
    if (settings.invert_camera_x) {
        pad.right.x = negative(pad.right.x);
    }
    if (settings.invert_camera_y) {
        pad.right.y = negative(pad.right.y);
    }
    if (leads) {
        end_sneaking_without_toggle(settings);
        const bool has_button = sneak_input < PadInputCount && host[sneak_input] > pad_press_threshold;
        toggle_sneaking(has_button || (has_keys && game_sees_key(settings.keys[KeySneak])));
        if (is_sneaking && stick_has_pace()) {
            slow_down(pad.left, settings.pace_sneak);
        }
        push_began_in_play = is_pushed(pad.left) && !stick_chooses_rows();
    }
    set_inputs(pad, inputs);
}

void scale_rumble(u16& left, u16& right) {
    const Settings& settings = app::settings();
    const bool is_felt = settings.vibration && settings.controller && pad_was_used_last;
    const u32 strength = is_felt ? std::min(settings.vibration_strength, 100u) : 0;
    left = static_cast<u16>(left * strength / 100);
    right = static_cast<u16>(right * strength / 100);
}

}  // namespace app
