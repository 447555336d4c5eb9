// A test with a keyboard, a mouse and a clock of its own, and the settings as they are at first.
#pragma once

#include <gtest/gtest.h>

#include <algorithm>

#include "app/input_clock.h"
#include "app/keyboard_mouse.h"
#include "app/menu_state.h"
#include "app/pad_mapping.h"
#include "app/settings.h"

/// What a test of input needs besides its guest memory, or without any.
class InputDesk {
  public:
    using Type = platform::InputEvent::Type;

    InputDesk() {
        now = std::max(now, real_time_()) + std::chrono::hours(1);  // never back: the program remembers times
        app::input_time = [] { return now; };
        app::settings() = {};
        app::game_menu_back = app::PadNone;
        app::game_menu_confirm = app::PadA;
        app::game_menu_extras = 0;
        app::game_menu_lies_across = false;
        app::hero_walks = true;
        app::hero_looks_round = false;
        press(platform::key::Shift);  // the keyboard plays where there is no pad
        app::take_input_event({Type::focus_lost});
        app::take_input_event({Type::focus_gained});
    }

    ~InputDesk() {
        app::key_capture_cancel();
        app::take_input_event({Type::focus_lost});
        app::read_keys();  // or the game still sees one in the next test
        app::input_time = real_time_;
        app::settings() = {};
        app::menu_is_open = false;
    }

    static void press(u8 key) { app::take_input_event({Type::key_down, key}); }
    static void release(u8 key) { app::take_input_event({Type::key_up, key}); }
    static void move_mouse(s32 x, s32 y) { app::take_input_event({Type::mouse_moved, 0, x, y}); }
    static void turn_wheel(s32 way) { app::take_input_event({Type::wheel_turned, 0, 0, way}); }

    static inline std::chrono::nanoseconds now;

  private:
    decltype(app::input_time) real_time_ = app::input_time;
};
