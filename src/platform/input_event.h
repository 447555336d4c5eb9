// What the player does with the keyboard and the mouse in the game window.
//
//   platform::InputEvent input;
//   if (platform::read_input_event(event, input)) {  // for each SDL_Event of the window
//       app::take_input_event(input);
//   }
#pragma once

#include <string>

#include "guest/types.h"

union SDL_Event;

namespace platform {

/// Keys and mouse buttons by the codes that the settings file stores: letters and digits are their own (capital)
/// characters, the others stand here.
namespace key {
enum : u8 {
    None = 0,
    Mouse1 = 1,  // left
    Mouse2 = 2,  // right
    Mouse3 = 4,  // the wheel
    Mouse4 = 5,
    Mouse5 = 6,
    Backspace = 8,
    Tab = 9,
    Enter = 13,
    Shift = 16,
    Ctrl = 17,
    Alt = 18,
    Pause = 19,
    CapsLock = 20,
    Escape = 27,
    Space = 32,
    PageUp = 33,
    PageDown = 34,
    End = 35,
    Home = 36,
    Left = 37,
    Up = 38,
    Right = 39,
    Down = 40,
    PrintScreen = 44,
    Insert = 45,
    Delete = 46,
    LeftSystem = 91,
    RightSystem = 92,
    ContextMenu = 93,
    Num0 = 96,  // Num1 to Num9 follow
    NumMultiply = 106,
    NumPlus = 107,
    NumMinus = 109,
    NumDecimal = 110,
    NumDivide = 111,
    F1 = 112,  // F2 to F24 follow
    F10 = 121,
    NumLock = 144,
    ScrollLock = 145,
    Semicolon = 186,
    Equals = 187,
    Comma = 188,
    Minus = 189,
    Period = 190,
    Slash = 191,
    Backquote = 192,
    LeftBracket = 219,
    Backslash = 220,
    RightBracket = 221,
    Quote = 222,
    Angle = 226,  // between Shift and Z on European keyboards
};
}

struct InputEvent {
    enum class Type : u8 { key_down, key_up, mouse_moved, wheel_turned, focus_gained, focus_lost };

    static constexpr s32 wheel_notch = 120;

    Type type = Type::key_up;
    u8 key = key::None;  // key_down, key_up
    s32 x = 0, y = 0;  // mouse_moved: right and down; wheel_turned: y away from the player, wheel_notch for each notch
    s32 cursor_x = 0, cursor_y = 0;  // mouse_moved: its place in the window, which may be new though x and y are 0
};

/// The key that lies where an English keyboard has this letter: Z for W on a French one. Others are their own.
/// Before the first press, some desktops have not told the keyboard's layout.
u8 key_in_place_of(u8 code);

/// The sign that the player's keyboard has on a key whose code follows from its place: ö on a German one for Semicolon.
/// Empty for other keys, and where it has none.
std::string sign_on_key(u8 code);

/// Translates an event of SDL; false when it is none of these. A key that is held down comes only once.
bool read_input_event(const SDL_Event& event, InputEvent& input);

}  // namespace platform
