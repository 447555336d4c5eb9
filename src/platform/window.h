// A window of the host, with what the player does in it.
//
// SDL wants one thread to open the window, to take its events and to change it; any thread may draw into it.
#pragma once

#include <chrono>
#include <functional>
#include <vector>

#include "guest/types.h"

struct SDL_Window;
union SDL_Event;

namespace platform {

struct WindowSize {
    s32 width, height;
    bool operator==(const WindowSize&) const = default;
};

struct DisplaySizes {
    WindowSize desktop;             // as it is
    std::vector<WindowSize> modes;  // that the display can change to
};
/// Of the main display; empty before the first window is open. May be called by any thread.
DisplaySizes display_sizes();

struct WindowOptions {
    const char* title;
    WindowSize size;             // 0: three quarters of the display; never larger than that
    bool in_background = false;  // does not take the keyboard from the window that has it
};

/// Opens a resizable window that a graphics device can draw into; null when there is no display. Then last_window_error
/// says why.
SDL_Window* window_open(const WindowOptions& options);
void window_close(SDL_Window* window);
const char* last_window_error();

/// Has a function called, on any thread, when the display server has ended. It must end the program.
void when_display_is_lost(void (*function)());

/// Hands on all that has happened since the last call; if that is nothing, waits for something to happen.
void window_take_events(std::chrono::milliseconds longest_wait,
                        const std::function<void(const SDL_Event& event)>& take);

/// Whether the player wants to close the window. input_event.h reads all other events.
bool window_is_closed_by(const SDL_Event& event);

/// The window in which an event happened; null for those of controllers and of the whole program.
SDL_Window* window_of_event(const SDL_Event& event);

/// Of the area that pictures fill, in the units in which it was asked for. May be called by any thread.
WindowSize window_size(SDL_Window* window);

void window_set_title(SDL_Window* window, const char* title);

bool window_is_minimised(SDL_Window* window);

/// How many pictures a second a display shows.
struct RefreshRate {
    u32 hertz = 0;           // 0: it does not tell
    bool holds_back = true;  // a renderer that waits for the display; nothing does on Wayland
};

/// Of the display that has the window. Wayland does not tell which that is: there the fastest one counts.
RefreshRate window_refresh_rate(SDL_Window* window);

/// Also when it was minimised.
void window_to_front(SDL_Window* window);

/// Hides the cursor and keeps it in the window that has the keyboard; then it only reports how far it moves. To be
/// asked again and again: nothing happens while the desktop needs the mouse.
void window_hold_cursor(SDL_Window* window, bool hold);

/// Shows the cursor over the window, or hides it there.
void window_show_cursor(bool show);

/// The name of the display that shows most of the window.
const char* window_display_name(SDL_Window* window);

/// Gives the window its frame back. The desktop knows where it was: in a tile, maximised, or where the player put it.
void window_leave_fullscreen(SDL_Window* window);
/// Puts a window with a frame into the middle of its display; sizes as in WindowOptions.
void window_resize(SDL_Window* window, const WindowSize& size);
/// Covers the display. With a size, the display changes to that mode while the window is in front; false when it has
/// no such mode and stays as it is.
bool window_set_fullscreen(SDL_Window* window, const WindowSize& mode = {});
/// Gives the display its own mode back, which outlives the program otherwise.
void window_restore_display(SDL_Window* window);

}  // namespace platform
