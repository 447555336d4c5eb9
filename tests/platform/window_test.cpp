// What becomes of the program's window when the desktop ends.
#include "platform/window.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>

#include "support/virtual_display.h"

#include <X11/Xlib.h>  // its macros are in the way of others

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

}  // namespace
