// Makes windows of a virtual display full-screen when they ask for it, as each desktop does. To be included last.
#pragma once

#include <chrono>
#include <thread>

#include <X11/Xatom.h>
#include <X11/Xlib.h>

class WindowManager {
  private:
    /// What a window asked for, as EWMH has it: its states belong to the window manager.
    static void change_state(Display* display, const XClientMessageEvent& message) {
        const Atom state = XInternAtom(display, "_NET_WM_STATE", false);
        const Atom fullscreen = XInternAtom(display, "_NET_WM_STATE_FULLSCREEN", false);
        if (message.message_type != state || static_cast<Atom>(message.data.l[1]) != fullscreen) {
            return;
        }
        const bool is_asked = message.data.l[0] == 1;
        XChangeProperty(display, message.window, state, XA_ATOM, 32, PropModeReplace,
                        reinterpret_cast<const unsigned char*>(&fullscreen), is_asked);
        if (is_asked) {
            XWindowAttributes screen;
            XGetWindowAttributes(display, DefaultRootWindow(display), &screen);
            XMoveResizeWindow(display, message.window, 0, 0, static_cast<unsigned>(screen.width),
                              static_cast<unsigned>(screen.height));
        } else {
            XMoveResizeWindow(display, message.window, 10, 10, 300, 200);  // its tile
        }
    }

    std::jthread thread_{[](const std::stop_token& end) {
        Display* const display = XOpenDisplay(nullptr);
        XSelectInput(display, DefaultRootWindow(display), SubstructureNotifyMask);
        while (!end.stop_requested()) {
            if (XPending(display) == 0) {
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
                continue;
            }
            XEvent event;
            XNextEvent(display, &event);
            if (event.type == ClientMessage) {
                change_state(display, event.xclient);
            }
        }
        XCloseDisplay(display);
    }};
};
