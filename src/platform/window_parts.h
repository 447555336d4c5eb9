// What the files of the window share: window.cpp, window_size.cpp, window_fullscreen.cpp and window_cursor.cpp.
#pragma once

#include <SDL_events.h>
#include <X11/Xlib.h>

#include "platform/window.h"

namespace platform {

/// A window as X11 knows it; without a display when another system shows it.
struct X11Window {
    Display* display;
    Window handle;
};
X11Window x11_window(SDL_Window* window);

/// Whether another system than X11 shows all windows.
bool is_wayland();

// Sizes (window_size.cpp)

/// What a window gets that asks for a size before it is open. Learns what display_sizes tells.
WindowSize size_of_new_window(const WindowSize& asked);

/// With its frame a window may need a smaller size, or its title bar is out of reach.
void fit_into_frame(SDL_Window* window);

/// A desktop of tiles keeps a window's size when it asks for another one, and a busy one grants it late. SDL believes
/// that the window has it at once, and the picture would fill a corner: so SDL hears of the real size, as from X11.
void tell_real_size(SDL_Window* window);

// Full screen (window_fullscreen.cpp)

/// Otherwise the window covers its display.
bool has_frame(SDL_Window* window);

/// A display has another mode only while the window is in front.
void change_mode_with_focus(const SDL_WindowEvent& event);

// The cursor (window_cursor.cpp)

/// Learns whether another program has taken the keyboard, though the window is still in front.
void note_taken_keyboard(const XEvent& event);

/// Whether the player clicks to bring the window back to the front, and means nothing in it. SDL keeps such clicks to
/// itself, but where SDL2 is built upon SDL3, it hears of them before the window is in front.
bool brings_window_to_front(const SDL_Event& event);

/// What the player let go of while the window was minimised is still held for SDL, which keeps the next press to
/// itself.
void make_up_for_lost_press(const SDL_Event& event, const std::function<void(const SDL_Event& event)>& take);

/// A window that gets another size or place below the cursor reports motion, though nobody has touched the mouse. KDE
/// even moves the cursor when the display changes its mode.
void take_motion_from_resting_mouse(SDL_MouseMotionEvent& motion);

}  // namespace platform
