// Translates SDL's keyboard and mouse events.
#include "platform/input_event.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

namespace platform {

namespace {

// Turns SDL's key, mouse and focus events into the game's own InputEvent and answers questions
// about the player's keyboard layout. For a key event, read_input_event goes by the sign that SDL
// reports if it is a Latin letter, otherwise by the key's place, first through ranges of
// neighbouring scancodes and then through this table. Code 0 means an unknown key or button
// throughout, and such events are turned down. The code given at a press is kept in a static array
// for the repeats and the release that follow, so key events must be read in order and from one
// thread.
constexpr struct {
    SDL_Scancode place;
    u8 code;
} keys[] = {
    {SDL_SCANCODE_0, '0'},
    {SDL_SCANCODE_BACKSPACE, key::Backspace},
    {SDL_SCANCODE_TAB, key::Tab},
    {SDL_SCANCODE_RETURN, key::Enter},
    {SDL_SCANCODE_KP_ENTER, key::Enter},
    {SDL_SCANCODE_LSHIFT, key::Shift},
    {SDL_SCANCODE_RSHIFT, key::Shift},
    {SDL_SCANCODE_LCTRL, key::Ctrl},
    {SDL_SCANCODE_RCTRL, key::Ctrl},
    {SDL_SCANCODE_LALT, key::Alt},
    {SDL_SCANCODE_RALT, key::Alt},
    {SDL_SCANCODE_PAUSE, key::Pause},
    {SDL_SCANCODE_CAPSLOCK, key::CapsLock},
    {SDL_SCANCODE_ESCAPE, key::Escape},
    {SDL_SCANCODE_SPACE, key::Space},
    {SDL_SCANCODE_PAGEUP, key::PageUp},
    {SDL_SCANCODE_PAGEDOWN, key::PageDown},
    {SDL_SCANCODE_END, key::End},
    {SDL_SCANCODE_HOME, key::Home},
    {SDL_SCANCODE_LEFT, key::Left},
    {SDL_SCANCODE_UP, key::Up},
    {SDL_SCANCODE_RIGHT, key::Right},
    {SDL_SCANCODE_DOWN, key::Down},
    {SDL_SCANCODE_PRINTSCREEN, key::PrintScreen},
    {SDL_SCANCODE_INSERT, key::Insert},
    {SDL_SCANCODE_DELETE, key::Delete},
    {SDL_SCANCODE_LGUI, key::LeftSystem},
    {SDL_SCANCODE_RGUI, key::RightSystem},
    {SDL_SCANCODE_APPLICATION, key::ContextMenu},
    {SDL_SCANCODE_KP_0, key::Num0},
    {SDL_SCANCODE_KP_MULTIPLY, key::NumMultiply},
    {SDL_SCANCODE_KP_PLUS, key::NumPlus},
    {SDL_SCANCODE_KP_MINUS, key::NumMinus},
    {SDL_SCANCODE_KP_PERIOD, key::NumDecimal},
    {SDL_SCANCODE_KP_DIVIDE, key::NumDivide},
    {SDL_SCANCODE_NUMLOCKCLEAR, key::NumLock},
    {SDL_SCANCODE_SCROLLLOCK, key::ScrollLock},
    {SDL_SCANCODE_SEMICOLON, key::Semicolon},
    {SDL_SCANCODE_EQUALS, key::Equals},
    {SDL_SCANCODE_COMMA, key::Comma},
    {SDL_SCANCODE_MINUS, key::Minus},
    {SDL_SCANCODE_PERIOD, key::Period},
    {SDL_SCANCODE_SLASH, key::Slash},
    {SDL_SCANCODE_GRAVE, key::Backquote},
    {SDL_SCANCODE_LEFTBRACKET, key::LeftBracket},
    {SDL_SCANCODE_BACKSLASH, key::Backslash},
    {SDL_SCANCODE_RIGHTBRACKET, key::RightBracket},
    {SDL_SCANCODE_APOSTROPHE, key::Quote},
    {SDL_SCANCODE_NONUSBACKSLASH, key::Angle},
};

/// The code of a key by its place on the keyboard; letters are not here.
u8 key_at(SDL_Scancode place) {
    // SDL counts 0 after 9, on the top row as on the number pad, so both zeros are in the table
    // and not in these ranges.
    if (place >= SDL_SCANCODE_1 && place <= SDL_SCANCODE_9) {
        return static_cast<u8>('1' + (place - SDL_SCANCODE_1));
    }
    if (place >= SDL_SCANCODE_KP_1 && place <= SDL_SCANCODE_KP_9) {
        return static_cast<u8>(key::Num0 + 1 + (place - SDL_SCANCODE_KP_1));
    }
    if (place >= SDL_SCANCODE_F1 && place <= SDL_SCANCODE_F12) {
        return static_cast<u8>(key::F1 + (place - SDL_SCANCODE_F1));
    }
    // F13 to F24 do not follow F12 in SDL's scancodes and need a range of their own: F13 gives 112
    // + 12 = 124.
    if (place >= SDL_SCANCODE_F13 && place <= SDL_SCANCODE_F24) {
        return static_cast<u8>(key::F1 + 12 + (place - SDL_SCANCODE_F13));
    }
    const auto known = std::find_if(std::begin(keys), std::end(keys), [&](const auto& k) { return k.place == place; });
    return known == std::end(keys) ? u8{key::None} : known->code;
}

// The printed letter has to come first: the key right of L on a French keyboard prints m and
// becomes 'M', where its place alone would make it Semicolon.
u8 key_code(const SDL_Keysym& pressed) {
    // Letters go by what is printed on the key. Keyboards without Latin letters fall back to the key's place.
    if (pressed.sym >= 'a' && pressed.sym <= 'z') {
        return static_cast<u8>('A' + pressed.sym - 'a');
    }
    if (const u8 code = key_at(pressed.scancode)) {
        return code;
    }
    // Reached only when key_at gave None, which is 0. A Russian keyboard's Ф, at the place of A,
    // becomes 'A' here.
    const bool is_letter = pressed.scancode >= SDL_SCANCODE_A && pressed.scancode <= SDL_SCANCODE_Z;
    return is_letter ? static_cast<u8>('A' + (pressed.scancode - SDL_SCANCODE_A)) : u8{key::None};
}

/// A key is released as what it was pressed as, though the player may have changed the keyboard's layout meanwhile.
u8 key_code_of_event(const SDL_KeyboardEvent& event) {
    static u8 pressed_codes[SDL_NUM_SCANCODES];
    u8& pressed_code = pressed_codes[event.keysym.scancode % SDL_NUM_SCANCODES];
    // Only a fresh press replaces the stored code. A stored 0 means that no known code was found
    // yet, so even a release is then translated by itself.
    if ((event.type == SDL_KEYDOWN && !event.repeat) || !pressed_code) {
        pressed_code = key_code(event.keysym);
    }
    return pressed_code;
}

// SDL counts the middle button before the right one, our codes the other way round: SDL's 2 gives
// Mouse3 and its 3 gives Mouse2. Buttons past the table give None.
u8 mouse_button_code(u8 button) {
    constexpr u8 codes[] = {key::None, key::Mouse1, key::Mouse3, key::Mouse2, key::Mouse4, key::Mouse5};
    static_assert(SDL_BUTTON_LEFT == 1 && SDL_BUTTON_MIDDLE == 2 && SDL_BUTTON_RIGHT == 3 && SDL_BUTTON_X2 == 5);
    return button < std::size(codes) ? codes[button] : u8{key::None};
}

/// In pixels, of which a desktop may have several where the mouse counts one.
void place_cursor(const SDL_MouseMotionEvent& motion, InputEvent& input) {
    input.cursor_x = motion.x;
    input.cursor_y = motion.y;
    if (SDL_Window* const window = SDL_GetWindowFromID(motion.windowID)) {
        s32 width = 0, height = 0, pixels_across = 0, pixels_down = 0;
        SDL_GetWindowSize(window, &width, &height);
        SDL_GetWindowSizeInPixels(window, &pixels_across, &pixels_down);
        // A size of 0 would divide by zero below or put every position at 0; the window's own
        // coordinates stay then.
        if (width > 0 && height > 0 && pixels_across > 0 && pixels_down > 0) {
            // Multiplied before dividing, as whole numbers would lose the fraction of the scale:
            // 401 in a window 1000 wide with 1500 pixels gives 601, while 1500 / 1000 first would
            // leave it at 401.
            input.cursor_x = motion.x * pixels_across / width;
            input.cursor_y = motion.y * pixels_down / height;
        }
    }
}

}  // namespace

// Builds the keysym that a press at that place would bring and sends it through key_code, so the
// answer matches what read_input_event reports for an unmodified press. Where the place prints no
// Latin letter and is a letter's place, the code comes back unchanged.
u8 key_in_place_of(u8 code) {
    if (code < 'A' || code > 'Z') {
        return code;
    }
    SDL_Keysym pressed{};
    pressed.scancode = static_cast<SDL_Scancode>(SDL_SCANCODE_A + (code - 'A'));
    pressed.sym = SDL_GetKeyFromScancode(pressed.scancode);
    return key_code(pressed);
}

std::string sign_on_key(u8 code) {
    constexpr SDL_Keycode last_shown = 0xFF;  // letters beyond Western Europe's are in no font of the menus
    const auto* const known = std::ranges::find(keys, code, [](const auto& key) { return key.code; });
    // Codes below Semicolon are letters, digits and named keys, whose sign is not looked up even
    // if the table has them.
    if (code < key::Semicolon || known == std::end(keys)) {
        return "";
    }
    const SDL_Keycode sign = SDL_GetKeyFromScancode(known->place);
    // The lower bound drops unknown keys, which are 0, and control characters; the upper one also
    // drops keys without a character, whose keycodes SDL builds from the scancode with a high bit
    // set.
    return sign > SDLK_SPACE && sign <= last_shown ? SDL_GetKeyName(sign) : "";
}

bool read_input_event(const SDL_Event& event, InputEvent& input) {
    using Type = InputEvent::Type;
    // Cleared before anything is known, so the caller's old contents are gone even when the result
    // is false.
    input = {};
    switch (event.type) {
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            input.type = event.type == SDL_KEYDOWN ? Type::key_down : Type::key_up;
            input.key = key_code_of_event(event.key);
            // Repeats are dropped only after the lookup, which leaves the stored code alone for
            // them.
            return input.key && !event.key.repeat;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            input.type = event.type == SDL_MOUSEBUTTONDOWN ? Type::key_down : Type::key_up;
            input.key = mouse_button_code(event.button.button);
            return input.key;
        case SDL_MOUSEMOTION:
            input.type = Type::mouse_moved;
            input.x = event.motion.xrel;
            input.y = event.motion.yrel;
            place_cursor(event.motion, input);
            return true;
        case SDL_MOUSEWHEEL:
            input.type = Type::wheel_turned;
            // Wheels that turn in finer steps report parts of a notch: 0.25 becomes 30.
            input.y = static_cast<s32>(std::lround(event.wheel.preciseY * InputEvent::wheel_notch));
            return true;
        case SDL_WINDOWEVENT: {
            const bool is_gained = event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED;
            input.type = is_gained ? Type::focus_gained : Type::focus_lost;
            // Other window events have also set focus_lost by now; only the result tells the
            // caller to ignore it.
            return is_gained || event.window.event == SDL_WINDOWEVENT_FOCUS_LOST;
        }
        default:
            return false;
    }
}

}  // namespace platform
