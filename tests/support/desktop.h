// Looks at windows as their user does. To be included last: the headers of X define names such as None.
#pragma once

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <string>
#include <thread>

#include "guest/types.h"

// After the others
#include <SDL.h>
#include <SDL_syswm.h>
#include <X11/Xutil.h>

/// An event whose other members are 0. Initialised with its type alone, such a union may keep what lay there before.
inline SDL_Event event_of(u32 type) {
    SDL_Event event{};
    event.type = type;
    return event;
}

/// Ends the process when this never comes true.
template <class Condition>
void await(const char* what, Condition condition) {
    for (u32 i = 0; i < 12'000; ++i) {  // a busy computer needs long
        if (condition()) {
            return;
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    std::fprintf(stderr, "never: %s\n", what);
    std::_Exit(2);
}

/// What the display shows of a window.
class Desktop {
  public:
    explicit Desktop(SDL_Window* window) {
        SDL_SysWMinfo info;
        SDL_VERSION(&info.version);
        SDL_GetWindowWMInfo(window, &info);
        window_ = info.info.x11.window;
    }
    ~Desktop() { XCloseDisplay(display_); }
    Desktop(const Desktop&) = delete;
    Desktop& operator=(const Desktop&) = delete;

    /// 0xRRGGBB, or nothing like it while the window is not shown there: X ends the process of those who ask then.
    u32 pixel(int x, int y) {
        XWindowAttributes window;
        if (!XGetWindowAttributes(display_, window_, &window) || window.map_state != IsViewable || x >= window.width ||
            y >= window.height) {
            return ~0u;
        }
        XImage* const image = XGetImage(display_, window_, x, y, 1, 1, AllPlanes, ZPixmap);
        const u32 colour = image ? static_cast<u32>(XGetPixel(image, 0, 0)) & 0xFF'FFFF : ~0u;
        if (image) {
            XDestroyImage(image);
        }
        return colour;
    }
    std::string title() {
        char* name = nullptr;
        XFetchName(display_, window_, &name);
        const std::string title = name ? name : "";
        XFree(name);
        return title;
    }

  private:
    Display* display_ = XOpenDisplay(nullptr);
    Window window_;
};
