// Translates SDL's keyboard and mouse events.
#include "platform/input_event.h"

#include <SDL.h>

#include <cmath>

namespace platform {

namespace {

using Type = InputEvent::Type;

/// The code of a key by its place on the keyboard; letters are not here.
u8 key_at(SDL_Scancode place) {
    if (place >= SDL_SCANCODE_1 && place <= SDL_SCANCODE_9) {
        return static_cast<u8>('1' + (place - SDL_SCANCODE_1));
    }
    if (place >= SDL_SCANCODE_KP_1 && place <= SDL_SCANCODE_KP_9) {
        return static_cast<u8>(key::Num0 + 1 + (place - SDL_SCANCODE_KP_1));
    }
    if (place >= SDL_SCANCODE_F1 && place <= SDL_SCANCODE_F12) {
        return static_cast<u8>(key::F1 + (place - SDL_SCANCODE_F1));
    }
    if (place >= SDL_SCANCODE_F13 && place <= SDL_SCANCODE_F24) {
        return static_cast<u8>(key::F1 + 12 + (place - SDL_SCANCODE_F13));
    }
    switch (place) {
        case SDL_SCANCODE_0:
            return '0';
        case SDL_SCANCODE_BACKSPACE:
            return key::Backspace;
        case SDL_SCANCODE_TAB:
            return key::Tab;
        case SDL_SCANCODE_RETURN:
        case SDL_SCANCODE_KP_ENTER:
            return key::Enter;
        case SDL_SCANCODE_LSHIFT:
        case SDL_SCANCODE_RSHIFT:
            return key::Shift;
        case SDL_SCANCODE_LCTRL:
        case SDL_SCANCODE_RCTRL:
            return key::Ctrl;
        case SDL_SCANCODE_LALT:
        case SDL_SCANCODE_RALT:
            return key::Alt;
        case SDL_SCANCODE_PAUSE:
            return key::Pause;
        case SDL_SCANCODE_CAPSLOCK:
            return key::CapsLock;
        case SDL_SCANCODE_ESCAPE:
            return key::Escape;
        case SDL_SCANCODE_SPACE:
            return key::Space;
        case SDL_SCANCODE_PAGEUP:
            return key::PageUp;
        case SDL_SCANCODE_PAGEDOWN:
            return key::PageDown;
        case SDL_SCANCODE_END:
            return key::End;
        case SDL_SCANCODE_HOME:
            return key::Home;
        case SDL_SCANCODE_LEFT:
            return key::Left;
        case SDL_SCANCODE_UP:
            return key::Up;
        case SDL_SCANCODE_RIGHT:
            return key::Right;
        case SDL_SCANCODE_DOWN:
            return key::Down;
        case SDL_SCANCODE_PRINTSCREEN:
            return key::PrintScreen;
        case SDL_SCANCODE_INSERT:
            return key::Insert;
        case SDL_SCANCODE_DELETE:
            return key::Delete;
        case SDL_SCANCODE_LGUI:
            return key::LeftSystem;
        case SDL_SCANCODE_RGUI:
            return key::RightSystem;
        case SDL_SCANCODE_APPLICATION:
            return key::ContextMenu;
        case SDL_SCANCODE_KP_0:
            return key::Num0;
        case SDL_SCANCODE_KP_MULTIPLY:
            return key::NumMultiply;
        case SDL_SCANCODE_KP_PLUS:
            return key::NumPlus;
        case SDL_SCANCODE_KP_MINUS:
            return key::NumMinus;
        case SDL_SCANCODE_KP_PERIOD:
            return key::NumDecimal;
        case SDL_SCANCODE_KP_DIVIDE:
            return key::NumDivide;
        case SDL_SCANCODE_NUMLOCKCLEAR:
            return key::NumLock;
        case SDL_SCANCODE_SCROLLLOCK:
            return key::ScrollLock;
        case SDL_SCANCODE_SEMICOLON:
            return key::Semicolon;
        case SDL_SCANCODE_EQUALS:
            return key::Equals;
        case SDL_SCANCODE_COMMA:
            return key::Comma;
        case SDL_SCANCODE_MINUS:
            return key::Minus;
        case SDL_SCANCODE_PERIOD:
            return key::Period;
        case SDL_SCANCODE_SLASH:
            return key::Slash;
        case SDL_SCANCODE_GRAVE:
            return key::Backquote;
        case SDL_SCANCODE_LEFTBRACKET:
            return key::LeftBracket;
        case SDL_SCANCODE_BACKSLASH:
            return key::Backslash;
        case SDL_SCANCODE_RIGHTBRACKET:
            return key::RightBracket;
        case SDL_SCANCODE_APOSTROPHE:
            return key::Quote;
        case SDL_SCANCODE_NONUSBACKSLASH:
            return key::Angle;
        default:
            return key::None;
    }
}

u8 key_code(const SDL_Keysym& pressed) {
    // Letters go by what is printed on the key. Keyboards without Latin letters fall back to the key's place.
    if (pressed.sym >= 'a' && pressed.sym <= 'z') {
        return static_cast<u8>('A' + pressed.sym - 'a');
    }
    if (const u8 code = key_at(pressed.scancode)) {
        return code;
    }
    const bool is_letter = pressed.scancode >= SDL_SCANCODE_A && pressed.scancode <= SDL_SCANCODE_Z;
    return is_letter ? static_cast<u8>('A' + (pressed.scancode - SDL_SCANCODE_A)) : u8{key::None};
}

u8 mouse_button_code(u8 button) {
    switch (button) {
        case SDL_BUTTON_LEFT:
            return key::Mouse1;
        case SDL_BUTTON_RIGHT:
            return key::Mouse2;
        case SDL_BUTTON_MIDDLE:
            return key::Mouse3;
        case SDL_BUTTON_X1:
            return key::Mouse4;
        case SDL_BUTTON_X2:
            return key::Mouse5;
        default:
            return key::None;
    }
}

}  // namespace

bool read_input_event(const SDL_Event& event, InputEvent& input) {
    switch (event.type) {
        case SDL_KEYDOWN:
            input = {Type::key_down, key_code(event.key.keysym)};
            return input.key && !event.key.repeat;
        case SDL_KEYUP:
            input = {Type::key_up, key_code(event.key.keysym)};
            return input.key;
        case SDL_MOUSEBUTTONDOWN:
            input = {Type::key_down, mouse_button_code(event.button.button)};
            return input.key;
        case SDL_MOUSEBUTTONUP:
            input = {Type::key_up, mouse_button_code(event.button.button)};
            return input.key;
        case SDL_MOUSEMOTION:
            input = {Type::mouse_moved, key::None, event.motion.xrel, event.motion.yrel};
            return true;
        case SDL_MOUSEWHEEL:
            input = {Type::wheel_turned, key::None, 0,
                     static_cast<s32>(std::lround(event.wheel.preciseY * InputEvent::wheel_notch))};
            return true;
        case SDL_WINDOWEVENT:
            input = {event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED ? Type::focus_gained : Type::focus_lost};
            return event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED ||
                   event.window.event == SDL_WINDOWEVENT_FOCUS_LOST;
        default:
            return false;
    }
}

}  // namespace platform
