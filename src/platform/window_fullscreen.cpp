// Windows that cover their display, also in another mode than its own.
#include <SDL.h>
#include <X11/Xlib.h>

#include <utility>

#include "platform/sdl.h"
#include "platform/window_parts.h"

namespace platform {

namespace {

/// Whether the display has another mode than its own for the window.
bool has_mode(SDL_Window* window) {
    return (SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN_DESKTOP) == SDL_WINDOW_FULLSCREEN;
}

/// SDL makes an X11 desktop as small as the new mode where it can. Beside another display this one would not find its
/// place again, and stay dark.
bool finds_its_place_again(SDL_Window* window, const WindowSize& mode) {
    const auto [display, handle] = x11_window(window);
    if (!display || SDL_GetNumVideoDisplays() == 1) {
        return true;
    }
    const int index = SDL_GetWindowDisplayIndex(window);
    SDL_Rect place;
    SDL_DisplayMode own;  // when the program began; the player may have changed it since
    XWindowAttributes desktop;
    return SDL_GetDisplayBounds(index, &place) == 0 && place.x == 0 && place.y == 0 &&
           SDL_GetDesktopDisplayMode(index, &own) == 0 && mode.width <= own.w && mode.height <= own.h &&
           XGetWindowAttributes(display, DefaultRootWindow(display), &desktop) && own.w <= desktop.width &&
           own.h <= desktop.height;
}

/// Covers the display in its own mode. To be done before each change between a frame and another mode: desktops push a
/// window with a frame into a display that becomes smaller, and leave it so.
void cover_display(SDL_Window* window) {
    SDL_SetWindowFullscreen(window, SDL_WINDOW_FULLSCREEN_DESKTOP);
}

/// How far the window's own corner is from that of its frame.
SDL_Point corner_in_frame(SDL_Window* window) {
    SDL_Point corner{};
    SDL_GetWindowBordersSize(window, &corner.y, &corner.x, nullptr, nullptr);
    return corner;
}

// The window, before it covered the display
bool was_maximised = false;
SDL_Point frame_place{};

/// A maximised window gets its usual place back first: GNOME would move that into the corner of a smaller mode. Some
/// desktops forget in full screen that it was maximised, and SDL does while it is minimised.
void leave_frame(SDL_Window* window) {
    was_maximised = SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED;
    if (was_maximised) {
        SDL_RestoreWindow(window);
    }
    const SDL_Point corner = corner_in_frame(window);
    SDL_GetWindowPosition(window, &frame_place.x, &frame_place.y);
    frame_place = {frame_place.x - corner.x, frame_place.y - corner.y};
    cover_display(window);
}

/// The last versions of SDL 2 give a window its place back as if it got no frame: it would sink by its title bar each
/// time.
void keep_place(SDL_Window* window) {
    if (!is_built_upon_sdl3()) {
        const SDL_Point corner = corner_in_frame(window);
        SDL_SetWindowPosition(window, frame_place.x + corner.x, frame_place.y + corner.y);
    }
}

/// Gives the display its own mode back. Desktops tell a moment later how much room windows have there, and one that got
/// another size at once would have to fit into the smaller mode.
void leave_mode(SDL_Window* window) {
    constexpr u32 patience = 1000, interval = 5;  // ms
    const bool had_mode = has_mode(window);
    const auto is_larger = [mode = window_size(window)](const SDL_Rect& area) {
        return area.w > mode.width || area.h > mode.height;
    };
    cover_display(window);
    const int display = SDL_GetWindowDisplayIndex(window);
    SDL_Rect own{}, room{};
    if (had_mode && SDL_GetDisplayBounds(display, &own) == 0 && is_larger(own)) {
        for (u32 time = 0; time < patience && SDL_GetDisplayUsableBounds(display, &room) == 0 && !is_larger(room);
             time += interval) {
            SDL_Delay(interval);
        }
    }
}

/// A window that covers its display in that mode stays there when another one comes in front, such as a message of the
/// desktop. Who has only a pad could not bring it back.
bool is_own_mode(SDL_Window* window, const WindowSize& mode) {
    SDL_DisplayMode own;
    return SDL_GetDesktopDisplayMode(SDL_GetWindowDisplayIndex(window), &own) == 0 && mode == WindowSize{own.w, own.h};
}

/// GNOME learns by these how it has to enlarge an X11 window in another mode, and never tells when it has.
void wait_for_some_pictures() {
    constexpr u32 time = 100;  // ms
    SDL_Delay(time);
}

/// Where Wayland shows X11 windows, it enlarges those in another mode. GNOME would go on as in the mode before, with a
/// wrong size and no clicks near the edges, unless it gets some pictures without a mode in between.
void forget_enlarged_mode(SDL_Window* window) {
    const auto [display, handle] = x11_window(window);
    int unused = 0;
    if (display && has_mode(window) && XQueryExtension(display, "XWAYLAND", &unused, &unused, &unused)) {
        cover_display(window);
        wait_for_some_pictures();
    }
}

/// Changes the mode of the display that the window covers; false when that cannot be.
bool change_mode(SDL_Window* window, const WindowSize& mode) {
    SDL_DisplayMode asked{}, found{};
    asked.w = mode.width;
    asked.h = mode.height;
    return SDL_GetClosestDisplayMode(SDL_GetWindowDisplayIndex(window), &asked, &found) && found.w == mode.width &&
           found.h == mode.height && finds_its_place_again(window, mode) &&
           SDL_SetWindowDisplayMode(window, &found) == 0 && SDL_SetWindowFullscreen(window, SDL_WINDOW_FULLSCREEN) == 0;
}

/// Where Wayland shows an X11 window in another mode, it enlarges one that has the mode's size. Some desktops give it
/// that only when the window asks for a size once more, and the picture would stay in a corner. Without a window
/// manager, nobody else brings the window there.
void fit_into_mode(SDL_Window* window) {
    const auto [display, handle] = x11_window(window);
    if (display) {
        if (has_mode(window)) {
            wait_for_some_pictures();
        }
        const WindowSize size = window_size(window);
        int x = 0, y = 0;
        SDL_GetWindowPosition(window, &x, &y);
        XMoveResizeWindow(display, handle, x, y, static_cast<u32>(size.width), static_cast<u32>(size.height));
    }
}

SDL_Window* left_window = nullptr;  // changes the mode again when the player comes back to it

}  // namespace

bool has_frame(SDL_Window* window) {
    return !(SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN);
}

void change_mode_with_focus(const SDL_WindowEvent& event) {
    SDL_Window* const window = SDL_GetWindowFromID(event.windowID);
    const u32 flags = SDL_GetWindowFlags(window);
    const bool is_in_front = flags & SDL_WINDOW_INPUT_FOCUS && !(flags & SDL_WINDOW_MINIMIZED);
    // SDL would minimise the window before the display has its own mode back, and change that before the window covers
    // it again.
    if (event.event == SDL_WINDOWEVENT_FOCUS_LOST && has_mode(window) && x11_window(window).display) {
        cover_display(window);
        SDL_MinimizeWindow(window);
        left_window = window;
    } else if (window && window == left_window && is_in_front) {
        SDL_SetWindowFullscreen(window, SDL_WINDOW_FULLSCREEN);
        fit_into_mode(window);
        tell_real_size(window);
        left_window = nullptr;
    }
}

void window_leave_fullscreen(SDL_Window* window) {
    left_window = nullptr;
    if (!has_frame(window)) {
        leave_mode(window);
        keep_place(window);
    }
    SDL_SetWindowFullscreen(window, 0);
    if (std::exchange(was_maximised, false)) {
        SDL_MaximizeWindow(window);
    }
}

bool window_set_fullscreen(SDL_Window* window, const WindowSize& mode) {
    left_window = nullptr;
    if (has_frame(window)) {
        leave_frame(window);
    }
    forget_enlarged_mode(window);
    const bool keeps_mode = mode.width <= 0 || mode.height <= 0 || is_own_mode(window, mode);
    const bool is_changed = !keeps_mode && change_mode(window, mode);
    if (!is_changed) {
        cover_display(window);
    }
    fit_into_mode(window);
    tell_real_size(window);  // SDL takes it for that of the desktop when the program began
    return keeps_mode || is_changed;
}

}  // namespace platform
