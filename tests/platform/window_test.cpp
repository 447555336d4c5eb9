// How the program's window gets on with the desktop.
#include "platform/window.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>
#include <thread>

#include "platform/sdl.h"
#include "support/virtual_display.h"

// After the others: its headers define names such as None.
#include "support/desktop.h"
#include "support/window_manager.h"

#include <X11/Xatom.h>
#include <X11/Xlibint.h>
#include <X11/extensions/xtestconst.h>
#include <X11/extensions/xtestproto.h>

namespace {

// Opens the program's window on an X display and plays the desktop's part over a second
// connection: it sets properties, grabs the mouse or keyboard, and listens for requests. Each
// scenario runs in the child process of a death test and ends with std::_Exit, so its exit code is
// the verdict and its SDL state reaches no other test. The connections know nothing of each
// other's progress, so XSync pushes requests through and await polls until a condition holds.
// Where a test has to be the window manager itself, it is skipped on a display that may already
// have one.
TEST(WindowTest, LostDisplayEndsTheProgramInGoodOrder) {
    const auto lose_display = [] {
        // Ends the child by a signal if the loss is never noticed. The exit code is then not 3,
        // and the test fails instead of hanging.
        alarm(60);
        const VirtualDisplay display;
        platform::when_display_is_lost([] {
            std::fputs("all is saved\n", stderr);
            std::_Exit(3);
        });
        Display* const connection = XOpenDisplay(nullptr);
        XMapWindow(connection, 1);  // there is no such window, which ends nothing
        // Waits for the server's answer, so the error for that window has arrived before the real
        // loss.
        XSync(connection, False);
        // Code 4 tells a failed preparation from the orderly end with 3.
        if (!platform::window_open({.title = "short-lived", .size = {320, 240}}) || !display.crash()) {
            std::_Exit(4);
        }
        // The loss shows while the program deals with its display, so it goes on taking events
        // until the callback ends the process.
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
        // The exit code is the state itself: 0 if text input is off.
        std::_Exit(SDL_IsTextInputActive());
    };
    EXPECT_EXIT(open(), testing::ExitedWithCode(0), "");
}

/// The window manager tells of the frame in a property of the window, and does not have to move it.
void give_frame(SDL_Window* window, long title_bar) {
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    SDL_GetWindowWMInfo(window, &info);
    const auto [desktop, handle] = std::pair(info.info.x11.display, info.info.x11.window);
    // Xlib takes values of format 32 as an array of long, even where a long has 64 bits.
    const long frame[]{0, 0, title_bar, 0};  // left, right, top, bottom
    XChangeProperty(desktop, handle, XInternAtom(desktop, "_NET_FRAME_EXTENTS", False), XA_CARDINAL, 32,
                    PropModeReplace, reinterpret_cast<const unsigned char*>(frame), 4);
}

TEST(WindowTest, LeavesRoomForItsFrame) {
    const VirtualDisplay display;
    const auto get_frame = [] {
        SDL_Window* const window = platform::window_open({.title = "large", .size = {1920, 1440}});
        give_frame(window, 48);
        await("the window is smaller", [window] {
            // The changed property alone need not lead to an event that window_take_events acts
            // on, so each round brings one of this window.
            SDL_Event event = event_of(SDL_WINDOWEVENT);
            event.window.windowID = SDL_GetWindowID(window);
            event.window.event = SDL_WINDOWEVENT_EXPOSED;
            SDL_PushEvent(&event);
            platform::window_take_events(std::chrono::milliseconds(0), [](const SDL_Event&) {});
            const auto [width, height] = platform::window_size(window);
            // The screen has 640 x 480. The title bar leaves 480 - 48 = 432 rows, and 432 * 1920 /
            // 1440 = 576 columns keep the shape that was asked for.
            return width == 576 && height == 432;
        });
        std::_Exit(0);
    };
    EXPECT_EXIT(get_frame(), testing::ExitedWithCode(0), "");
}

/// As beside another display, where bars of the desktop can leave it the room of that one only.
TEST(WindowTest, GetsItsSizeWhereTheDesktopTellsOfRoomElsewhere) {
    const VirtualDisplay display;
    const auto open = [] {
        Display* const desktop = XOpenDisplay(nullptr);
        // Left, top, width and height: the room begins at column 640, just where this screen of
        // 640 columns ends. Fitting the window into it would leave nothing of its size.
        constexpr long room[]{640, 0, 640, 480};
        XChangeProperty(desktop, DefaultRootWindow(desktop), XInternAtom(desktop, "_NET_WORKAREA", False), XA_CARDINAL,
                        32, PropModeReplace, reinterpret_cast<const unsigned char*>(room), 4);
        XSync(desktop, False);
        SDL_Window* const window = platform::window_open({.title = "beside", .size = {320, 240}});
        std::_Exit(platform::window_size(window) == platform::WindowSize{320, 240} ? 0 : 1);
    };
    EXPECT_EXIT(open(), testing::ExitedWithCode(0), "");
}

TEST(WindowTest, AsksForItsSizeWhenAFullScreenChangesItsMode) {
    const VirtualDisplay display;
    if (!std::getenv("VIRTUAL_DISPLAY")) {
        GTEST_SKIP() << "a display has one window manager";
    }
    const auto change = [] {
        SDL_Window* const window = platform::window_open({.title = "full", .size = {320, 240}});
        platform::window_set_fullscreen(window);
        Display* const manager = XOpenDisplay(nullptr);
        // From here on the server hands requests of windows to this connection instead of carrying
        // them out. Only one client at a time may ask for that, hence the skip above.
        XSelectInput(manager, DefaultRootWindow(manager), SubstructureRedirectMask);
        XSync(manager, False);
        // The window covers the screen already, so this is the change within full screen that the
        // test is about.
        platform::window_set_fullscreen(window);
        await("the window asks", [manager] {
            XEvent event;
            // Returns at once if there is no such event, so await can go on polling.
            return XCheckTypedEvent(manager, ConfigureRequest, &event);
        });
        std::_Exit(0);
    };
    EXPECT_EXIT(change(), testing::ExitedWithCode(0), "");
}

TEST(WindowTest, CoversTheScreenAlsoWithoutAWindowManager) {
    const VirtualDisplay display;
    if (!std::getenv("VIRTUAL_DISPLAY") || platform::is_built_upon_sdl3()) {
        GTEST_SKIP() << "a desktop has one, and SDL3 covers no screen without it";
    }
    const auto cover = [] {
        SDL_Window* const window = platform::window_open({.title = "alone", .size = {320, 240}});
        platform::window_set_fullscreen(window);
        SDL_SysWMinfo info;
        SDL_VERSION(&info.version);
        SDL_GetWindowWMInfo(window, &info);
        XWindowAttributes real;
        // Asks the server for the real place and size; SDL's own idea of them could be wrong
        // without a window manager.
        XGetWindowAttributes(info.info.x11.display, info.info.x11.window, &real);
        std::_Exit(real.x == 0 && real.y == 0 && real.width == 640 && real.height == 480 ? 0 : 1);
    };
    EXPECT_EXIT(cover(), testing::ExitedWithCode(0), "");
}

TEST(WindowTest, StaysBehindAMessageWhereTheScreenKeepsItsMode) {
    const VirtualDisplay display;
    const auto cover = [] {
        SDL_Window* const window = platform::window_open({.title = "own", .size = {320, 240}});
        // With the size that the desktop has already, there is no need for another mode.
        platform::window_set_fullscreen(window, platform::display_sizes().desktop);
        // SDL_WINDOW_FULLSCREEN_DESKTOP contains the bit of SDL_WINDOW_FULLSCREEN and one more. If
        // only the plain bit is left, the window took the screen with a mode of its own.
        const u32 covers = SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN_DESKTOP;
        std::_Exit(covers != SDL_WINDOW_FULLSCREEN ? 0 : 1);  // else it is minimised; SDL3 may not tell at all
    };
    EXPECT_EXIT(cover(), testing::ExitedWithCode(0), "");
}

/// The last versions of SDL 2 ask for its place, the others leave that to the desktop.
TEST(WindowTest, DoesNotSinkByItsTitleBarAfterAFullScreen) {
    const VirtualDisplay display;
    if (!std::getenv("VIRTUAL_DISPLAY")) {
        GTEST_SKIP() << "a display has one window manager";
    }
    const auto cover_and_leave = [] {
        SDL_Window* const window = platform::window_open({.title = "framed", .size = {320, 240}});
        // Sets the frame and waits until SDL reports the same title bar, because the place asked
        // for later is worked out from what SDL knows.
        const auto change_frame = [window](int title_bar) {
            give_frame(window, title_bar);
            await("the window knows its frame", [&] {
                platform::window_take_events(std::chrono::milliseconds(0), [](const SDL_Event&) {});
                int top = 0;
                SDL_GetWindowBordersSize(window, &top, nullptr, nullptr, nullptr);
                return top == title_bar;
            });
        };
        change_frame(48);
        int x = 0, y = 0;
        SDL_GetWindowPosition(window, &x, &y);
        platform::window_set_fullscreen(window);
        // A window that covers the screen has no title bar, so SDL has to forget the 48 until the
        // window is back.
        change_frame(0);
        Display* const manager = XOpenDisplay(nullptr);
        XSelectInput(manager, DefaultRootWindow(manager), SubstructureRedirectMask);
        XSync(manager, False);
        platform::window_leave_fullscreen(window);
        XSync(manager, False);
        for (XEvent event; XCheckTypedEvent(manager, ConfigureRequest, &event);) {
            // A window manager puts the frame at the place asked for, and the contents 48 below.
            // With contents at y = 100, asking for 52 brings them back to 100, while asking for
            // 100 would sink them to 148. Requests that name no y leave the place to the desktop
            // and are fine.
            if (event.xconfigurerequest.value_mask & CWY && event.xconfigurerequest.y != y - 48) {
                std::_Exit(1);
            }
        }
        std::_Exit(0);
    };
    EXPECT_EXIT(cover_and_leave(), testing::ExitedWithCode(0), "");
}

/// Some desktops forget that in full screen.
TEST(WindowTest, IsMaximisedAgainAfterAFullScreen) {
    const VirtualDisplay display;
    if (!std::getenv("VIRTUAL_DISPLAY")) {
        GTEST_SKIP() << "a display has one window manager";
    }
    const WindowManager manager;
    const auto cover_and_leave = [] {
        SDL_Window* const window = platform::window_open({.title = "maximised", .size = {320, 240}});
        // SDL learns of the state through events, so they are taken until its flag has the wanted
        // value.
        const auto wait_for = [window](const char* what, bool is_maximised) {
            await(what, [&] {
                platform::window_take_events(std::chrono::milliseconds(0), [](const SDL_Event&) {});
                return static_cast<bool>(SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED) == is_maximised;
            });
        };
        SDL_SysWMinfo info;
        SDL_VERSION(&info.version);
        SDL_GetWindowWMInfo(window, &info);
        Display* const desktop = XOpenDisplay(nullptr);
        const Atom state = XInternAtom(desktop, "_NET_WM_STATE", False);
        const Atom maximised[]{XInternAtom(desktop, "_NET_WM_STATE_MAXIMIZED_VERT", False),
                               XInternAtom(desktop, "_NET_WM_STATE_MAXIMIZED_HORZ", False)};
        // Writes the state straight into the property, as a window manager does after the player's
        // click, instead of asking for it.
        XChangeProperty(desktop, info.info.x11.window, state, XA_ATOM, 32, PropModeReplace,
                        reinterpret_cast<const unsigned char*>(maximised), 2);
        // Requests to the window manager are messages sent to the root window, and this mask lets
        // a second client read along.
        XSelectInput(desktop, DefaultRootWindow(desktop), SubstructureNotifyMask);
        XSync(desktop, False);
        wait_for("the player has maximised it", true);
        platform::window_set_fullscreen(window);
        wait_for("the desktop forgets that", false);
        platform::window_leave_fullscreen(window);
        XSync(desktop, False);
        bool is_asked = false;
        for (XEvent event; XCheckTypedEvent(desktop, ClientMessage, &event);) {
            // Such a message has the action first, where 1 means to add, and then the state it is
            // about. If there are several, the last one decides.
            if (static_cast<Atom>(event.xclient.data.l[1]) == maximised[0]) {
                is_asked = event.xclient.data.l[0] == 1;
            }
        }
        std::_Exit(is_asked ? 0 : 1);
    };
    // A plain fork would copy only the calling thread. This style runs the test anew in a fresh
    // process, which has a window manager of its own.
    GTEST_FLAG_SET(death_test_style, "threadsafe");  // the window manager is a thread
    EXPECT_EXIT(cover_and_leave(), testing::ExitedWithCode(0), "");
}

TEST(WindowTest, KnowsItsSizeWhereTheDesktopRefusesAnotherOrGrantsItLate) {
    const VirtualDisplay display;
    if (!std::getenv("VIRTUAL_DISPLAY")) {
        GTEST_SKIP() << "a display has one window manager";
    }
    const auto resize = [](bool is_granted) {
        SDL_Window* const window = platform::window_open({.title = "in a tile", .size = {320, 240}});
        Display* const manager = XOpenDisplay(nullptr);
        // Without the thread below nobody answers the requests, which is how a desktop refuses:
        // the window stays at 320 x 240.
        XSelectInput(manager, DefaultRootWindow(manager), SubstructureRedirectMask);
        XSync(manager, False);
        const auto grant_late = [manager] {
            for (;;) {
                XEvent event;
                XNextEvent(manager, &event);
                const XConfigureRequestEvent& asked = event.xconfigurerequest;
                // Other events and requests without a width are passed over.
                if (event.type == ConfigureRequest && asked.value_mask & CWWidth) {
                    std::this_thread::sleep_for(std::chrono::milliseconds(400));
                    // The client that receives the requests is exempt from that itself, so this
                    // one takes effect.
                    XResizeWindow(manager, asked.window, static_cast<u32>(asked.width), static_cast<u32>(asked.height));
                    XSync(manager, False);
                }
            }
        };
        if (is_granted) {
            // The loop has no end, so the thread is never joined; std::_Exit ends it. From here on
            // it alone uses the manager connection.
            std::thread(grant_late).detach();
        }
        platform::window_resize(window, {200, 150});
        const auto take_events = [] {
            platform::window_take_events(std::chrono::milliseconds(10), [](const SDL_Event&) {});
        };
        // These rounds can last about a second, well past the 400 ms of the late grant, so a size
        // that is only known for a moment does not pass.
        for (int i = 0; i < 100; ++i) {  // some versions of SDL learn it only now
            take_events();
        }
        const platform::WindowSize expected =
            is_granted ? platform::WindowSize{200, 150} : platform::WindowSize{320, 240};
        // Takes events before each look, since the window's size may follow from them.
        await("its size is known", [&] { return take_events(), platform::window_size(window) == expected; });
        std::_Exit(0);
    };
    EXPECT_EXIT(resize(false), testing::ExitedWithCode(0), "");
    EXPECT_EXIT(resize(true), testing::ExitedWithCode(0), "");
}

/// Or most desktops would leave it where it is.
TEST(WindowTest, ComesToTheFrontInThePlayersName) {
    const VirtualDisplay display;
    const auto ask = [] {
        SDL_Window* const window = platform::window_open({.title = "started again", .size = {320, 240}});
        Display* const desktop = XOpenDisplay(nullptr);
        XSelectInput(desktop, DefaultRootWindow(desktop), SubstructureNotifyMask);
        XSync(desktop, False);
        platform::window_to_front(window);
        await("the desktop hears of the player", [desktop] {
            XEvent event;
            // The first value says who asks: 1 is a program of its own accord, 2 stands for the
            // user. Only a message with 2 that is about the active window counts.
            return XCheckTypedEvent(desktop, ClientMessage, &event) && event.xclient.data.l[0] == 2 &&
                   event.xclient.message_type == XInternAtom(desktop, "_NET_ACTIVE_WINDOW", False);
        });
        std::_Exit(0);
    };
    EXPECT_EXIT(ask(), testing::ExitedWithCode(0), "");
}

/// A window in which the player looks round by mouse, and a desktop that wants something else.
struct LookingWindow {
    SDL_Window* const window;
    // A client of its own, since grabs belong to a client: what this one grabs, SDL's connection
    // can't have. It is never closed, as the process ends by std::_Exit.
    Display* const desktop = XOpenDisplay(nullptr);

    explicit LookingWindow(const char* title) : window(platform::window_open({.title = title, .size = {320, 240}})) {}

    /// Whether it holds the cursor after another moment of play.
    bool play() const {
        // Events come first, so that the decision about the cursor rests on the latest state of
        // focus and keys.
        platform::window_take_events(std::chrono::milliseconds(0), [](const SDL_Event&) {});
        platform::window_hold_cursor(window, true);
        return SDL_GetRelativeMouseMode();
    }
    void begin_to_play() const {
        // Without a window manager nobody gives the window the focus, so it has to take it.
        SDL_SetWindowInputFocus(window);
        await("the cursor is held", [&] { return play(); });
    }
};

/// As while the player moves the window by its title bar.
TEST(WindowTest, HoldsTheCursorAsSoonAsTheDesktopLetsGoOfTheMouse) {
    const VirtualDisplay display;
    const auto hold = [] {
        const LookingWindow game("moved");
        // While another client has the mouse, SDL can't get it, and the window must not believe
        // that it holds the cursor.
        XGrabPointer(game.desktop, DefaultRootWindow(game.desktop), True, 0, GrabModeAsync, GrabModeAsync, None, None,
                     CurrentTime);
        if (game.play()) {
            std::_Exit(1);
        }
        XUngrabPointer(game.desktop, CurrentTime);
        // Sends the release at once; it could otherwise stay in Xlib's buffer while the game polls
        // in vain.
        XSync(game.desktop, False);
        await("the cursor is held", [&] { return game.play(); });
        std::_Exit(0);
    };
    EXPECT_EXIT(hold(), testing::ExitedWithCode(0), "");
}

/// Presses or releases a key or a button of the mouse, as a hand would.
void move_finger(Display* dpy, int movement, int key = Button1) {  // the macro wants this name
    int code, event, error;
    // The server gives each extension its number when it starts, so the request can't have a fixed
    // one.
    XQueryExtension(dpy, XTestExtensionName, &code, &event, &error);
    xXTestFakeInputReq* req;
    // Reserves the request in the connection's buffer and points req to it. Building it by hand
    // needs the headers of XTest, but not its library.
    GetReq(XTestFakeInput, req);
    req->reqType = static_cast<CARD8>(code);
    req->xtReqType = X_XTestFakeInput;
    // The kind of movement is one of the X events KeyPress, KeyRelease, ButtonPress or
    // ButtonRelease, and the detail is then a key code or the number of a button.
    req->type = static_cast<BYTE>(movement);
    req->detail = static_cast<BYTE>(key);
    req->time = 0;
    XSync(dpy, False);
}

TEST(WindowTest, LetsTheDesktopLockTheScreen) {
    const VirtualDisplay display;
    const auto lock = [] {
        const LookingWindow game("locked");
        game.begin_to_play();
        Display* const desktop = game.desktop;
        const Window root = DefaultRootWindow(desktop);
        // Lets the game run for a moment and then tries to grab the mouse, as a lock screen would.
        // If that succeeds, this connection keeps the mouse until it is released below.
        const auto mouse_is_free = [&] {
            game.play();
            return XGrabPointer(desktop, root, False, 0, GrabModeAsync, GrabModeAsync, None, None, CurrentTime) ==
                   GrabSuccess;
        };
        constexpr int louder = 123;
        move_finger(desktop, KeyPress, louder);
        // The keyboard is taken while a key is down, as when the desktop handles that key itself.
        // This alone is no reason to let go of the mouse.
        XGrabKeyboard(desktop, root, False, GrabModeAsync, GrabModeAsync, CurrentTime);
        const auto begin = std::chrono::steady_clock::now();
        while (std::chrono::steady_clock::now() - begin < std::chrono::milliseconds(600)) {
            if (mouse_is_free()) {
                std::_Exit(1);  // the player would look round no longer
            }
        }
        // The grab now outlasts the key, so it must be something like a lock screen, and the game
        // has to give the mouse away.
        move_finger(desktop, KeyRelease, louder);
        await("the mouse is free", mouse_is_free);
        // Both grabs have to go, the mouse's being the one that mouse_is_free got, or the game
        // could not hold the cursor again.
        XUngrabKeyboard(desktop, CurrentTime);
        XUngrabPointer(desktop, CurrentTime);
        XSync(desktop, False);
        await("the cursor is held again", [&] { return game.play(); });
        std::_Exit(0);
    };
    EXPECT_EXIT(lock(), testing::ExitedWithCode(0), "");
}

/// Or the menu's row under the cursor would get the next key.
TEST(WindowTest, TellsTheDesktopFromAHandWhereItMovesTheCursorInAnotherMode) {
    const VirtualDisplay display;
    const auto change = [] {
        SDL_Window* const window = platform::window_open({.title = "other mode", .size = {320, 240}});
        SDL_SysWMinfo info;
        SDL_VERSION(&info.version);
        SDL_GetWindowWMInfo(window, &info);
        Display* const desktop = XOpenDisplay(nullptr);
        const auto is_hand_at = [&](int x) {
            // Moves the cursor by the server and not by SDL, so that the window learns of it as of
            // any movement.
            XWarpPointer(desktop, None, info.info.x11.window, 0, 0, 0, 0, x, 50);
            XSync(desktop, False);
            bool is_there = false, has_moved = false;
            await("the cursor is there", [&] {
                platform::window_take_events(std::chrono::milliseconds(0), [&](const SDL_Event& event) {
                    if (event.type == SDL_MOUSEMOTION) {
                        is_there = event.motion.x == x;
                        // Remembers a movement from any of the rounds, while is_there goes by the
                        // latest event only.
                        has_moved |= event.motion.xrel != 0;
                    }
                });
                return is_there;
            });
            return has_moved;
        };
        // The first movement may count as the desktop's, or the cursor may be there already. The
        // step from 50 to 60 then is a sure movement of ten pixels.
        const auto move_by_hand = [&] { return is_hand_at(50) || is_hand_at(60); };
        await("the hand is seen", move_by_hand);
        SDL_SetWindowSize(window, 300, 200);
        // The window has another size now, so the first jump of the cursor must come without a
        // distance. Column 100 differs from both places of the hand, so there is an event in any
        // case.
        const bool is_mistaken = is_hand_at(100);
        // Only that one jump is excused; after it, movements count again.
        await("the hand is seen again", move_by_hand);
        std::_Exit(is_mistaken);
    };
    EXPECT_EXIT(change(), testing::ExitedWithCode(0), "");
}

TEST(WindowTest, LetsTheDesktopHaveTheMouseAtAltTab) {
    const VirtualDisplay display;
    const auto leave = [] {
        const LookingWindow game("left");
        game.begin_to_play();
        Display* const desktop = game.desktop;
        move_finger(desktop, KeyPress, XKeysymToKeycode(desktop, XK_Alt_L));
        // SDL has to know of the key before the keyboard is taken, as the mouse is let go at once
        // only because Alt is down.
        await("Alt is down", [&] { return game.play(), SDL_GetModState() & KMOD_ALT; });
        XGrabKeyboard(desktop, DefaultRootWindow(desktop), False, GrabModeAsync, GrabModeAsync, CurrentTime);
        XSync(desktop, False);
        await("the mouse is free", [&] { return !game.play(); });

        const Window root = DefaultRootWindow(desktop);
        // Stands for the desktop's list of windows. It covers the whole screen while Alt goes up,
        // so the game is not under the cursor then.
        const Window choice = XCreateSimpleWindow(desktop, root, 0, 0, 4096, 4096, 0, 0, 0);
        XMapWindow(desktop, choice);
        move_finger(desktop, KeyRelease, XKeysymToKeycode(desktop, XK_Alt_L));
        XUnmapWindow(desktop, choice);
        XSync(desktop, False);
        await("Alt is up", [&] { return game.play(), !(SDL_GetModState() & KMOD_ALT); });
        // The desktop still has the keyboard here, so Alt being up is not enough to take the mouse
        // back.
        const bool is_taken_too_early = game.play();

        // Read before the grab ends, so the measured time can't come out too short.
        const auto end = std::chrono::steady_clock::now();
        XUngrabKeyboard(desktop, CurrentTime);
        XSync(desktop, False);
        await("the mouse is held again", [&] { return game.play(); });
        // Right after its grab, the desktop may still be changing to the chosen window. A game
        // that took the mouse within 100 ms would get in its way.
        const bool leaves_time_to_change = std::chrono::steady_clock::now() - end > std::chrono::milliseconds(100);
        std::_Exit(!is_taken_too_early && leaves_time_to_change ? 0 : 1);
    };
    EXPECT_EXIT(leave(), testing::ExitedWithCode(0), "");
}

TEST(WindowTest, SeesTheFirstClickAfterAButtonWasReleasedElsewhere) {
    const VirtualDisplay display;
    const auto click = [] {
        SDL_Window* const window = platform::window_open({.title = "away and back", .size = {320, 240}});
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // clicks may come at once
        Display* const desktop = XOpenDisplay(nullptr);
        int presses = 0, releases = 0;
        // Each poll also counts the buttons, so no press is lost while the test waits for
        // something else.
        const auto wait_for = [&](const char* what, const auto& condition) {
            await(what, [&] {
                platform::window_take_events(std::chrono::milliseconds(0), [&](const SDL_Event& event) {
                    presses += event.type == SDL_MOUSEBUTTONDOWN;
                    releases += event.type == SDL_MOUSEBUTTONUP;
                });
                return condition();
            });
        };
        // The window needs both: a click goes to where the mouse is, and without the keyboard's
        // focus it could count as the one that brings the window to the front.
        const auto has_focus = [&] { return SDL_GetKeyboardFocus() == window && SDL_GetMouseFocus() == window; };
        wait_for("the window is there", has_focus);
        move_finger(desktop, ButtonPress);
        wait_for("the first press", [&] { return presses == 1; });
        SDL_HideWindow(window);
        // The window is hidden, so it gets no event of this release.
        move_finger(desktop, ButtonRelease);
        SDL_ShowWindow(window);
        wait_for("it is there again", has_focus);
        move_finger(desktop, ButtonPress);
        move_finger(desktop, ButtonRelease);
        wait_for("the click", [&] { return releases == 1; });
        // If the button still counted as held, the second press would be no change and the count
        // would stay at 1.
        std::_Exit(presses == 2 ? 0 : 1);
    };
    EXPECT_EXIT(click(), testing::ExitedWithCode(0), "");
}

TEST(WindowTest, LeavesTheClickThatBringsItToTheFrontToTheDesktop) {
    const VirtualDisplay display;
    const auto click = [] {
        SDL_Window* const window = platform::window_open({.title = "clicked", .size = {320, 240}});
        int presses = 0;
        // Counts the presses that get through and returns whether the window has the keyboard, so
        // it serves both as a condition and as a plain step.
        const auto take = [&] {
            platform::window_take_events(std::chrono::milliseconds(0),
                                         [&](const SDL_Event& event) { presses += event.type == SDL_MOUSEBUTTONDOWN; });
            return SDL_GetKeyboardFocus() == window;
        };
        await("the window is in front", take);
        // Puts an event into SDL's queue without the server, which fixes the order that the test
        // needs.
        const auto happens = [&](u32 type, u8 what) {
            SDL_Event event = event_of(type);
            event.window.event = what;
            SDL_PushEvent(&event);
        };
        happens(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_LOST);
        happens(SDL_MOUSEBUTTONDOWN, 0);  // SDL3 tells of it first
        happens(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_GAINED);
        // All three events are taken in one go: a press between losing and gaining the focus
        // belongs to the desktop and must not be passed on.
        take();
        const int early_presses = presses;
        // The focus has been there since the last round, so this press is the player's and has to
        // count.
        happens(SDL_MOUSEBUTTONDOWN, 0);
        take();
        std::_Exit(early_presses == 0 && presses == 1 ? 0 : 1);
    };
    EXPECT_EXIT(click(), testing::ExitedWithCode(0), "");
}

}  // namespace
