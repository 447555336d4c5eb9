// The mouse in a window, which the desktop and other programs need as well.
#include <SDL.h>
#include <X11/Xlib.h>

#include <algorithm>
#include <chrono>
#include <optional>
#include <utility>

#include "platform/window_parts.h"

namespace platform {

namespace {

using Clock = std::chrono::steady_clock;

/// While the player drags a window by its frame, or has a menu of the desktop open, the mouse belongs to that. SDL
/// would wait for it, and after five seconds never hold the cursor again.
bool mouse_is_free(SDL_Window* window) {
    const auto [display, handle] = x11_window(window);
    if (!display) {
        return true;
    }
    const bool is_free =
        XGrabPointer(display, handle, True, 0, GrabModeAsync, GrabModeAsync, 0, 0, CurrentTime) == GrabSuccess;
    if (is_free) {
        XUngrabPointer(display, CurrentTime);
    }
    return is_free;
}

std::optional<Clock::time_point> keyboard_taken;  // by another program, though the window is still in front
Clock::time_point keyboard_returned;              // by that program

/// Who locks the screen takes the keyboard, then the mouse, and gives up when the game holds that. At Alt+Tab, SDL
/// would take a held mouse anew when the desktop's list of windows closes (see desktop_may_change_window). Other
/// hotkeys take the keyboard, too, for as long as they are held: who makes the sound louder goes on looking round.
bool desktop_wants_mouse(SDL_Window* window) {
    constexpr std::chrono::milliseconds longest_hotkey{400};
    const auto [display, handle] = x11_window(window);
    char keys[32]{};
    if (!display || !keyboard_taken) {
        return false;
    }
    if (SDL_GetModState() & KMOD_ALT) {
        return true;
    }
    XQueryKeymap(display, keys);
    if (std::ranges::any_of(keys, [](char held) { return held != 0; })) {
        keyboard_taken = Clock::now();
    }
    return Clock::now() - *keyboard_taken > longest_hotkey;
}

/// To take the mouse brings the window to the front. At the end of Alt+Tab, Xfce returns the keyboard a moment before
/// it changes to the chosen window: a game that takes the mouse until then is in front again.
bool desktop_may_change_window() {
    constexpr std::chrono::milliseconds longest_change{200};
    return keyboard_taken || Clock::now() - keyboard_returned < longest_change;
}

}  // namespace

void note_taken_keyboard(const XEvent& event) {
    if (event.type == FocusOut && event.xfocus.mode == NotifyGrab) {
        keyboard_taken = Clock::now();
    } else if (event.type == FocusIn) {
        keyboard_taken = std::nullopt;
        if (event.xfocus.mode == NotifyUngrab) {
            keyboard_returned = Clock::now();
        }
    }
}

bool brings_window_to_front(const SDL_Event& event) {
    static bool is_left = false;
    if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
        is_left = true;
    } else if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) {
        is_left = false;
    }
    return event.type == SDL_MOUSEBUTTONDOWN && is_left;
}

void make_up_for_lost_press(const SDL_Event& event, const std::function<void(const SDL_Event& event)>& take) {
    static u32 forgotten_buttons = 0;
    if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) {
        forgotten_buttons = SDL_GetMouseState(nullptr, nullptr) & ~SDL_GetGlobalMouseState(nullptr, nullptr);
    }
    if (event.type == SDL_MOUSEBUTTONUP && forgotten_buttons & SDL_BUTTON(event.button.button)) {
        forgotten_buttons &= ~SDL_BUTTON(event.button.button);
        SDL_Event press = event;
        press.type = SDL_MOUSEBUTTONDOWN;
        press.button.state = SDL_PRESSED;
        take(press);
    }
}

void take_motion_from_resting_mouse(SDL_MouseMotionEvent& motion) {
    constexpr u32 rest_after_resize = 500;  // ms
    static u32 resize_time = 0;
    static WindowSize last_size{};
    static int last_x = -1, last_y = -1;  // on the desktop
    SDL_Window* const window = SDL_GetWindowFromID(motion.windowID);
    if (const WindowSize size = window_size(window); std::exchange(last_size, size) != size) {
        resize_time = SDL_GetTicks();
    }
    const auto [display, handle] = x11_window(window);
    Window root, child;
    int x, y, window_x, window_y;
    unsigned buttons;
    if (!display || !XQueryPointer(display, handle, &root, &child, &x, &y, &window_x, &window_y, &buttons)) {
        return;
    }
    if ((x == last_x && y == last_y) || SDL_GetTicks() - resize_time < rest_after_resize) {
        motion.xrel = motion.yrel = 0;
    }
    last_x = x;
    last_y = y;
}

void window_hold_cursor(SDL_Window* window, bool hold) {
    hold = hold && !desktop_wants_mouse(window);
    if (SDL_GetRelativeMouseMode() != static_cast<SDL_bool>(hold) &&
        (!hold || (!desktop_may_change_window() && mouse_is_free(window)))) {
        SDL_SetRelativeMouseMode(static_cast<SDL_bool>(hold));
    }
}

void window_show_cursor(bool show) {
    if (SDL_ShowCursor(SDL_QUERY) != static_cast<int>(show)) {
        SDL_ShowCursor(show);
    }
}

}  // namespace platform
