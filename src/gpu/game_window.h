// The game's window: one for the whole program, with a thread of its own, which also serves the windows beside it. All
// functions may be called at any time and from any thread.
#pragma once

#include "gpu/window_overlay.h"
#include "platform/window.h"

struct SDL_Window;
union SDL_Event;

namespace gpu {

/// Opens the window if RECOMP_FB_WINDOW is set; false when there will be none. Only the first call has work to do.
bool open_game_window();

/// Null until the window is open.
SDL_Window* game_window();

/// 0 windowed, 1 borderless, 2 fullscreen, where a size of 0 is the desktop's own; windowed three quarters of it. Takes
/// effect once the window is open.
void game_window_set_display(s32 mode, s32 width, s32 height);

/// The text in the title bar, of which `limit` characters are shown at most.
void game_window_set_title(const char16_t* text, s32 limit);

/// Counts a frame of the title, which took so many draws.
void game_window_count_frame(s32 draws);

/// Whether nobody sees the pictures, and no display holds them back.
bool game_window_is_minimised();

/// See platform::window_refresh_rate.
platform::RefreshRate game_window_refresh_rate();

/// Whether a key (platform::key) is held down in the window.
bool game_window_key_is_down(u32 key);

/// Sees each event on the window's thread; true: the window ignores it. The game's keyboard has seen it already, and a
/// menu keeps the game from it through app::menu_is_open. Null for none.
void game_window_set_event_hook(bool (*hook)(const SDL_Event& event));

/// Lets a renderer draw into the window on the window's thread, which calls it every 2 ms.
void game_window_set_presenter(int (*presenter)(SDL_Window* window, const PresentInfo* info));

/// Shows the window above all others and gives it the keyboard, as far as the desktop allows that.
void bring_game_window_to_front();

/// Gives the window to a renderer that draws into it on a thread of its own: opens it if need be, and from now on shows
/// nothing else there. Null when there is none.
SDL_Window* take_game_window();

/// Whether a renderer has the window.
bool game_window_is_taken();

/// Opens one more window, from which the game hears nothing; null when the game has none. `closed` is called when the
/// player wants to close it: on the windows' thread, which must not wait for others.
SDL_Window* open_side_window(const platform::WindowOptions& options, void (*closed)());

/// Returns at once. Nobody may draw into the window any more.
void close_side_window(SDL_Window* window);

}  // namespace gpu
