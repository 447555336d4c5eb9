// How large a window is, and what of that its frame, the display and the desktop leave to it.
#include <SDL.h>
#include <X11/Xlib.h>

#include <algorithm>
#include <mutex>

#include "platform/window_parts.h"

namespace platform {

namespace {

std::mutex sizes_mutex;
DisplaySizes& sizes = *new DisplaySizes{};  // of the main display

/// SDL tells of displays only on the thread that has the window.
void read_display_sizes() {
    DisplaySizes read{};
    SDL_DisplayMode mode;
    if (SDL_GetDesktopDisplayMode(0, &mode) == 0) {
        read.desktop = {mode.w, mode.h};
    }
    for (int i = 0; i < SDL_GetNumDisplayModes(0); ++i) {
        if (SDL_GetDisplayMode(0, i, &mode) == 0) {
            read.modes.push_back({mode.w, mode.h});
        }
    }
    const std::scoped_lock lock(sizes_mutex);
    sizes = std::move(read);
}

/// How far the desktop's frame reaches beyond a window.
struct WindowFrame {
    int top, left, bottom, right;
} frame{};

/// Where a window in its frame hides nothing of itself, nor of the desktop's bars.
SDL_Rect room_for_window(int display) {
    SDL_Rect room{};
    // X11 has one area for all displays together, which the main one's bars narrow: the others may be outside.
    if (display > 0 || SDL_GetDisplayUsableBounds(display, &room) != 0 || SDL_RectEmpty(&room)) {
        SDL_GetDisplayBounds(std::max(display, 0), &room);
    }
    return {room.x + frame.left, room.y + frame.top, room.w - frame.left - frame.right,
            room.h - frame.top - frame.bottom};
}

/// What a window with a frame gets when it asks for a size: one that is too large keeps its shape.
WindowSize framed_size(WindowSize asked, const SDL_Rect& room) {
    constexpr WindowSize least{160, 120};
    if (asked.width <= 0 || asked.height <= 0) {
        const WindowSize desktop = display_sizes().desktop;
        asked = {desktop.width * 3 / 4, desktop.height * 3 / 4};
    }
    const f64 scale = std::min({1.0, f64{room.w} / asked.width, f64{room.h} / asked.height});
    return {std::max(static_cast<s32>(asked.width * scale), least.width),
            std::max(static_cast<s32>(asked.height * scale), least.height)};
}

/// A new window gets its frame a moment later.
bool has_known_frame(SDL_Window* window) {
    if (frame.top == 0) {
        SDL_GetWindowBordersSize(window, &frame.top, &frame.left, &frame.bottom, &frame.right);
    }
    return frame.top != 0;
}

/// Puts a window with a frame into the middle of its display.
void place_window(SDL_Window* window, const WindowSize& asked) {
    has_known_frame(window);  // or the window would be fitted into it later, while this size is still on its way
    const SDL_Rect room = room_for_window(SDL_GetWindowDisplayIndex(window));
    const WindowSize size = framed_size(asked, room);
    SDL_SetWindowSize(window, size.width, size.height);
    SDL_SetWindowPosition(window, room.x + (room.w - size.width) / 2, room.y + (room.h - size.height) / 2);
    tell_real_size(window);
}

}  // namespace

DisplaySizes display_sizes() {
    const std::scoped_lock lock(sizes_mutex);
    return sizes;
}

WindowSize window_size(SDL_Window* window) {
    WindowSize size{};
    SDL_GetWindowSize(window, &size.width, &size.height);
    return size;
}

WindowSize size_of_new_window(const WindowSize& asked) {
    if (is_wayland()) {
        constexpr int usual_title_bar = 40;
        frame.top = usual_title_bar;  // such desktops never tell
    }
    read_display_sizes();
    return framed_size(asked, room_for_window(0));
}

void tell_real_size(SDL_Window* window) {
    const auto [display, handle] = x11_window(window);
    XWindowAttributes real;
    WindowSize told = window_size(window);
    // Again when the size has changed meanwhile: the word of that may have come first.
    while (display && XGetWindowAttributes(display, handle, &real) && told != WindowSize{real.width, real.height}) {
        told = {real.width, real.height};
        XEvent event{.xconfigure = {.type = ConfigureNotify, .event = handle, .window = handle, .height = real.height}};
        Window child;
        XTranslateCoordinates(display, handle, real.root, 0, 0, &event.xconfigure.x, &event.xconfigure.y, &child);
        for (const int width : {real.width + 1, real.width}) {  // it only listens to changes
            event.xconfigure.width = width;
            XSendEvent(display, handle, False, NoEventMask, &event);  // to nobody else
        }
    }
}

void fit_into_frame(SDL_Window* window) {
    if (window && frame.top == 0 && has_frame(window) && has_known_frame(window)) {
        place_window(window, window_size(window));
    }
}

void window_resize(SDL_Window* window, const WindowSize& asked) {
    if (SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED) {
        SDL_RestoreWindow(window);  // or desktops keep it as large as it is
    }
    place_window(window, asked);
}

}  // namespace platform
