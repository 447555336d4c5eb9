// Windows of SDL.
#include "platform/window.h"

#include <SDL.h>
#include <SDL_syswm.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <string_view>

#include "platform/sdl.h"
#include "platform/window_parts.h"

namespace platform {

namespace {

/// Some Wayland desktops leave the frame to the program. SDL 2.26 hides the new window to draw one, and forgets to show
/// it again.
void show_forgotten_window(SDL_Window* window) {
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    if (SDL_GetWindowWMInfo(window, &info) && info.subsystem == SDL_SYSWM_WAYLAND && !info.info.wl.xdg_surface) {
        SDL_HideWindow(window);
        SDL_ShowWindow(window);
    }
}

/// Leaves out those of pads, which platform/pads.cpp has seen already. Where SDL2 is built upon SDL3, who takes one of
/// them writes the list of pads anew, and another thread may be reading that.
bool take_next_event(SDL_Event& event) {
    constexpr u32 first_of_pads = SDL_JOYAXISMOTION, first_behind = SDL_FINGERDOWN;
    SDL_FlushEvents(first_of_pads, first_behind - 1);
    return SDL_PeepEvents(&event, 1, SDL_GETEVENT, SDL_FIRSTEVENT, first_of_pads - 1) > 0 ||
           SDL_PeepEvents(&event, 1, SDL_GETEVENT, first_behind, SDL_LASTEVENT) > 0;
}

}  // namespace

X11Window x11_window(SDL_Window* window) {
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(window, &info) || info.subsystem != SDL_SYSWM_X11) {
        return {};
    }
    return {info.info.x11.display, info.info.x11.window};
}

bool is_wayland() {
    return std::string_view(SDL_GetCurrentVideoDriver()) == "wayland";
}

SDL_Window* window_open(const WindowOptions& options) {
    if (!sdl_start(SDL_INIT_VIDEO)) {
        return nullptr;
    }
    sdl_set_hint(SDL_HINT_VIDEO_MINIMIZE_ON_FOCUS_LOSS, false);
    sdl_set_hint(SDL_HINT_WINDOW_NO_ACTIVATION_WHEN_SHOWN, options.in_background);
    const WindowSize size = size_of_new_window(options.size);
    SDL_Window* const window =
        SDL_CreateWindow(options.title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.width, size.height,
                         SDL_WINDOW_VULKAN | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    SDL_StopTextInput();  // or an input method, such as one for Chinese, keeps the letters that move the hero
    if (!window) {
        sdl_stop(SDL_INIT_VIDEO);
        return nullptr;
    }
    show_forgotten_window(window);
    return window;
}

static std::atomic<bool> is_lost = false;  // the display

void when_display_is_lost(void (*function)()) {
    // Otherwise the library calls exit, which takes away what other threads still use.
    static std::atomic<void (*)()> handler;
    handler = function;
    XSetIOErrorHandler([](Display*) {
        is_lost = true;
        handler.load()();
        return 0;
    });
    // One request that fails, such as a driver's, would end the program, too.
    XSetErrorHandler([](Display* display, XErrorEvent* error) {
        static std::atomic<int> lines_left = 10;
        if (lines_left-- > 0) {
            char text[128];
            XGetErrorText(display, error->error_code, text, sizeof(text));
            std::fprintf(stderr, "  [FBWIN] X11 refuses request %d: %s\n", error->request_code, text);
        }
        return 0;
    });
}

void window_close(SDL_Window* window) {
    SDL_DestroyWindow(window);
    sdl_stop(SDL_INIT_VIDEO);
}

const char* last_window_error() {
    return SDL_GetError();
}

void window_take_events(std::chrono::milliseconds longest_wait,
                        const std::function<void(const SDL_Event& event)>& take) {
    // For note_taken_keyboard. Where SDL2 is built upon SDL3, it forgets this when the sound starts.
    SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
    SDL_WaitEventTimeout(nullptr, static_cast<int>(longest_wait.count()));
    for (SDL_Event event; take_next_event(event);) {
        if (event.type == SDL_SYSWMEVENT) {
            if (event.syswm.msg->subsystem == SDL_SYSWM_X11) {
                note_taken_keyboard(event.syswm.msg->msg.x11.event);
            }
            continue;
        }
        if (event.type == SDL_WINDOWEVENT) {  // none of them tells of the frame itself
            fit_into_frame(SDL_GetWindowFromID(event.window.windowID));
            change_mode_with_focus(event.window);
        }
        if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_SHOWN) {
            tell_real_size(SDL_GetWindowFromID(event.window.windowID));  // as in window_set_fullscreen
        }
        if (event.type == SDL_MOUSEMOTION && !SDL_GetRelativeMouseMode()) {
            take_motion_from_resting_mouse(event.motion);
        }
        if (!brings_window_to_front(event)) {
            make_up_for_lost_press(event, take);
            take(event);
        }
    }
}

bool window_is_closed_by(const SDL_Event& event) {
    return event.type == SDL_QUIT || (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_CLOSE);
}

SDL_Window* window_of_event(const SDL_Event& event) {
    switch (event.type) {
        case SDL_WINDOWEVENT:
        case SDL_KEYDOWN:
        case SDL_KEYUP:
        case SDL_TEXTEDITING:
        case SDL_TEXTINPUT:
        case SDL_MOUSEMOTION:
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
        case SDL_MOUSEWHEEL:
            return SDL_GetWindowFromID(event.window.windowID);  // at the same place in all of them
        default:
            return nullptr;
    }
}

void window_set_title(SDL_Window* window, const char* title) {
    SDL_SetWindowTitle(window, title);
}

bool window_is_minimised(SDL_Window* window) {
    constexpr u32 hidden = SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN;  // a maximised window has only the second
    return SDL_GetWindowFlags(window) & hidden;
}

RefreshRate window_refresh_rate(SDL_Window* window) {
    const auto rate_of = [](int display) {
        SDL_DisplayMode mode{};
        SDL_GetCurrentDisplayMode(display, &mode);
        return static_cast<u32>(mode.refresh_rate);
    };
    if (!is_wayland()) {
        return {rate_of(SDL_GetWindowDisplayIndex(window)), true};
    }
    u32 fastest = 0;
    for (int i = 0; i < SDL_GetNumVideoDisplays(); ++i) {
        fastest = std::max(fastest, rate_of(i));
    }
    return {fastest, false};
}

void window_to_front(SDL_Window* window) {
    if (window_is_minimised(window)) {
        SDL_RestoreWindow(window);
    }
    SDL_RaiseWindow(window);
    // Most desktops only let a program's name blink when it asks for that by itself.
    if (const auto [display, handle] = x11_window(window); display) {
        constexpr long asked_by_player = 2;
        XEvent event{.xclient = {.type = ClientMessage, .window = handle, .format = 32}};
        event.xclient.message_type = XInternAtom(display, "_NET_ACTIVE_WINDOW", False);
        event.xclient.data.l[0] = asked_by_player;
        XSendEvent(display, DefaultRootWindow(display), False, SubstructureNotifyMask | SubstructureRedirectMask,
                   &event);
        XFlush(display);
    }
}

const char* window_display_name(SDL_Window* window) {
    const char* const name = SDL_GetDisplayName(SDL_GetWindowDisplayIndex(window));
    return name ? name : "this display";
}

void window_restore_display(SDL_Window* window) {
    if (!is_lost) {
        SDL_SetWindowFullscreen(window, 0);
    }
}

}  // namespace platform
