// How the program's window gets on with the desktop.
#include "platform/window.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>

#include "support/virtual_display.h"

// After the others: its headers define names such as None.
#include "support/desktop.h"

#include <X11/Xatom.h>

namespace {

TEST(WindowTest, LostDisplayEndsTheProgramInGoodOrder) {
    const auto lose_display = [] {
        alarm(60);
        const VirtualDisplay display;
        platform::when_display_is_lost([] {
            std::fputs("all is saved\n", stderr);
            std::_Exit(3);
        });
        Display* const connection = XOpenDisplay(nullptr);
        XMapWindow(connection, 1);  // there is no such window, which ends nothing
        XSync(connection, False);
        if (!platform::window_open({.title = "short-lived", .size = {320, 240}}) || !display.crash()) {
            std::_Exit(4);
        }
        for (;;) {
            platform::window_take_events(std::chrono::milliseconds(10), [](const SDL_Event&) {});
        }
    };
    EXPECT_EXIT(lose_display(), testing::ExitedWithCode(3), "all is saved");
}

TEST(WindowTest, LeavesNoKeyToInputMethods) {
    const VirtualDisplay display;
    const auto open = [] {
        platform::window_open({.title = "no text", .size = {320, 240}});
        std::_Exit(SDL_IsTextInputActive());
    };
    EXPECT_EXIT(open(), testing::ExitedWithCode(0), "");
}

/// The window manager tells of the frame in a property of the window, and does not have to move it.
TEST(WindowTest, LeavesRoomForItsFrame) {
    const VirtualDisplay display;
    const auto get_frame = [] {
        SDL_Window* const window = platform::window_open({.title = "large", .size = {1920, 1440}});
        SDL_SysWMinfo info;
        SDL_VERSION(&info.version);
        SDL_GetWindowWMInfo(window, &info);
        const auto [desktop, handle] = std::pair(info.info.x11.display, info.info.x11.window);
        constexpr long frame[]{0, 0, 48, 0};  // left, right, top, bottom
        XChangeProperty(desktop, handle, XInternAtom(desktop, "_NET_FRAME_EXTENTS", False), XA_CARDINAL, 32,
                        PropModeReplace, reinterpret_cast<const unsigned char*>(frame), 4);
        await("the window is smaller", [window] {
            SDL_Event event = event_of(SDL_WINDOWEVENT);
            event.window.windowID = SDL_GetWindowID(window);
            event.window.event = SDL_WINDOWEVENT_EXPOSED;
            SDL_PushEvent(&event);
            platform::window_take_events(std::chrono::milliseconds(0), [](const SDL_Event&) {});
            const auto [width, height] = platform::window_size(window);
            return width == 576 && height == 432;
        });
        std::_Exit(0);
    };
    EXPECT_EXIT(get_frame(), testing::ExitedWithCode(0), "");
}

}  // namespace
