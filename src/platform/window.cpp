// Windows of SDL.
#include "platform/window.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <X11/Xlib.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdio>
#include <mutex>
#include <optional>
#include <string_view>

#include "platform/sdl.h"

namespace platform {

namespace {

using Clock = std::chrono::steady_clock;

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

/// A window as X11 knows it; without a display when another system shows it.
struct X11Window {
    Display* display;
    Window handle;
};

X11Window x11_window(SDL_Window* window) {
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(window, &info) || info.subsystem != SDL_SYSWM_X11) {
        return {};
    }
    return {info.info.x11.display, info.info.x11.window};
}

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

/// A desktop of tiles keeps a window's size when it asks for another one, and a busy one grants it late. SDL believes
/// that the window has it at once, and the picture would fill a corner: so SDL hears of the real size, as from X11.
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

bool has_frame(SDL_Window* window) {
    return !(SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN);
}

/// Whether the display has another mode than its own for the window.
bool has_mode(SDL_Window* window) {
    return (SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN_DESKTOP) == SDL_WINDOW_FULLSCREEN;
}

/// With its frame a window may need a smaller size, or its title bar is out of reach.
void fit_into_frame(SDL_Window* window) {
    if (window && frame.top == 0 && has_frame(window) && has_known_frame(window)) {
        place_window(window, window_size(window));
    }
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

bool was_maximised = false;  // the window, before it covered the display

/// A maximised window gets its usual place back first: GNOME would move that into the corner of a smaller mode. Some
/// desktops forget in full screen that it was maximised, and SDL does while it is minimised.
void leave_frame(SDL_Window* window) {
    was_maximised = SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED;
    if (was_maximised) {
        SDL_RestoreWindow(window);
    }
    cover_display(window);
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
        const WindowSize size = window_size(window);
        int x = 0, y = 0;
        SDL_GetWindowPosition(window, &x, &y);
        XMoveResizeWindow(display, handle, x, y, static_cast<u32>(size.width), static_cast<u32>(size.height));
    }
}

SDL_Window* left_window = nullptr;  // changes the mode again when the player comes back to it

/// A display has another mode only while the window is in front. SDL would minimise the window before the display has
/// its own mode back, and change that before the window covers it again.
void change_mode_with_focus(const SDL_WindowEvent& event) {
    SDL_Window* const window = SDL_GetWindowFromID(event.windowID);
    const u32 flags = SDL_GetWindowFlags(window);
    const bool is_in_front = flags & SDL_WINDOW_INPUT_FOCUS && !(flags & SDL_WINDOW_MINIMIZED);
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

/// Leaves out those of pads, which platform/pads.cpp has seen already. Where SDL2 is built upon SDL3, who takes one of
/// them writes the list of pads anew, and another thread may be reading that.
bool take_next_event(SDL_Event& event) {
    constexpr u32 first_of_pads = SDL_JOYAXISMOTION, first_behind = SDL_FINGERDOWN;
    SDL_FlushEvents(first_of_pads, first_behind - 1);
    return SDL_PeepEvents(&event, 1, SDL_GETEVENT, SDL_FIRSTEVENT, first_of_pads - 1) > 0 ||
           SDL_PeepEvents(&event, 1, SDL_GETEVENT, first_behind, SDL_LASTEVENT) > 0;
}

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

void note_taken_keyboard(const XEvent& event) {
    if (event.type == FocusOut && event.xfocus.mode == NotifyGrab) {
        keyboard_taken = Clock::now();
    } else if (event.type == FocusIn) {
        keyboard_taken = std::nullopt;
    }
}

/// Who locks the screen takes the keyboard, then the mouse, and gives up when the game holds that. So does Xfce at
/// Alt+Tab, which would lead back to the game. Other hotkeys take the keyboard, too, for as long as they are held: who
/// makes the sound louder goes on looking round.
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

/// What the player let go of while the window was minimised is still held for SDL, which keeps the next press to
/// itself.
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

/// A window that gets another size or place below the cursor reports motion, though nobody has touched the mouse. KDE
/// even moves the cursor when the display changes its mode.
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

}  // namespace

DisplaySizes display_sizes() {
    const std::scoped_lock lock(sizes_mutex);
    return sizes;
}

SDL_Window* window_open(const WindowOptions& options) {
    if (!sdl_start(SDL_INIT_VIDEO)) {
        return nullptr;
    }
    sdl_set_hint(SDL_HINT_VIDEO_MINIMIZE_ON_FOCUS_LOSS, false);
    sdl_set_hint(SDL_HINT_WINDOW_NO_ACTIVATION_WHEN_SHOWN, options.in_background);
    if (std::string_view(SDL_GetCurrentVideoDriver()) == "wayland") {
        constexpr int usual_title_bar = 40;
        frame.top = usual_title_bar;  // such desktops never tell
    }
    read_display_sizes();
    const WindowSize size = framed_size(options.size, room_for_window(0));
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
        make_up_for_lost_press(event, take);
        take(event);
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

WindowSize window_size(SDL_Window* window) {
    WindowSize size{};
    SDL_GetWindowSize(window, &size.width, &size.height);
    return size;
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
    if (std::string_view(SDL_GetCurrentVideoDriver()) != "wayland") {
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

void window_hold_cursor(SDL_Window* window, bool hold) {
    hold = hold && !desktop_wants_mouse(window);
    if (SDL_GetRelativeMouseMode() != static_cast<SDL_bool>(hold) && (!hold || mouse_is_free(window))) {
        SDL_SetRelativeMouseMode(static_cast<SDL_bool>(hold));
    }
}

void window_show_cursor(bool show) {
    if (SDL_ShowCursor(SDL_QUERY) != static_cast<int>(show)) {
        SDL_ShowCursor(show);
    }
}

const char* window_display_name(SDL_Window* window) {
    const char* const name = SDL_GetDisplayName(SDL_GetWindowDisplayIndex(window));
    return name ? name : "this display";
}

void window_leave_fullscreen(SDL_Window* window) {
    left_window = nullptr;
    if (!has_frame(window)) {
        leave_mode(window);
    }
    SDL_SetWindowFullscreen(window, 0);
    if (std::exchange(was_maximised, false)) {
        SDL_MaximizeWindow(window);
    }
}

void window_resize(SDL_Window* window, const WindowSize& asked) {
    if (SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED) {
        SDL_RestoreWindow(window);  // or desktops keep it as large as it is
    }
    place_window(window, asked);
}

bool window_set_fullscreen(SDL_Window* window, const WindowSize& mode) {
    left_window = nullptr;
    if (has_frame(window)) {
        leave_frame(window);
    }
    const bool keeps_mode = mode.width <= 0 || mode.height <= 0;
    const bool is_changed = !keeps_mode && change_mode(window, mode);
    if (!is_changed) {
        cover_display(window);
    }
    fit_into_mode(window);
    tell_real_size(window);  // SDL takes it for that of the desktop when the program began
    return keeps_mode || is_changed;
}

void window_restore_display(SDL_Window* window) {
    if (!is_lost) {
        SDL_SetWindowFullscreen(window, 0);
    }
}

}  // namespace platform
