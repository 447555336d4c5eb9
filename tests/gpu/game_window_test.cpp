// The game window on a virtual screen, without a renderer: it shows the title's frame from guest memory.
#include "gpu/game_window.h"

#include <filesystem>

#include "app/settings.h"
#include "gpu/plain_frame.h"
#include "gpu/renderer.h"
#include "kernel/kernel.h"
#include "platform/sdl.h"
#include "platform/window.h"
#include "runtime/crash.h"
#include "support/guest_test.h"
#include "support/virtual_display.h"

// After the others: its headers define names such as None.
#include "support/desktop.h"
#include "support/window_manager.h"

#include <X11/extensions/Xrandr.h>

namespace {

// Drives the game window on a virtual X display and reads the results back from the desktop.
// Because closing the window ends the process, the tests that open one do so in a child through
// EXPECT_EXIT, which judges it by its exit code and its text on stderr. In the child, events and
// calls are awaited step by step, and a condition that stays false keeps it alive until something
// else ends it. The last test needs no window and checks the arithmetic of frame_area.
void push_key(u32 type, SDL_Keycode key, SDL_Scancode code) {
    SDL_Event event = event_of(type);
    event.key.keysym.sym = key;
    event.key.keysym.scancode = code;
    SDL_PushEvent(&event);
}

/// Ends the process by closing the window.
void use_the_window() {
    setenv("RECOMP_FB_WINDOW", "1", 1);
    app::settings().width = 400;
    app::settings().height = 240;
    // A row is 640 pixels of two bytes, hence the pitch of 1280. The fill value 0x001F sets the
    // five blue bits of a 5-6-5 pixel, which the desktop shows as 0x0000FF.
    constexpr u32 frame = 0x8010'0000, narrow_pitch = 1280;
    std::fill_n(guest::host<u16>(frame), 640 * 480, u16{0x001F});
    gpu::plain_frame_set_place(frame, narrow_pitch);
    // The length counts UTF-16 units, so 5 keeps "Tïtle", although that takes six bytes in UTF-8.
    gpu::game_window_set_title(u"Tïtle, too long", 5);
    gpu::game_window_count_frame(7);
    await("the window opens", [] { return gpu::open_game_window() && gpu::game_window(); });
    SDL_Window* const window = gpu::game_window();
    Desktop desktop(window);
    await("the frame is shown", [&] { return desktop.pixel(200, 120) == 0x0000FF; });
    // A 4:3 picture 240 high is 320 wide, which leaves (400 - 320) / 2 = 40 black columns at each
    // side.
    await("in its own shape", [&] { return desktop.pixel(39, 120) == 0 && desktop.pixel(41, 120) == 0x0000FF; });
    await("the title is shown", [&] { return desktop.title() == "Tïtle | FPS: 0.0 | draws: 7"; });

    const u32 red = 0xFF0000;
    gpu::overlay_show(&red, 1, 1, 0, 0, 320, 480);
    await("the overlay is shown", [&] { return desktop.pixel(100, 120) == red && desktop.pixel(300, 120) == 0xFF; });
    gpu::overlay_hide();
    gpu::overlay_end_frame();
    await("the overlay goes", [&] { return desktop.pixel(100, 120) == 0x0000FF; });

    push_key(SDL_KEYDOWN, SDLK_SPACE, SDL_SCANCODE_SPACE);
    await("the key is held", [] { return gpu::game_window_key_is_down(' '); });
    // No release event follows the key press, so losing the focus has to let go of the key by
    // itself.
    SDL_Event focus = event_of(SDL_WINDOWEVENT);
    focus.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    SDL_PushEvent(&focus);
    await("no key is held", [] { return !gpu::game_window_key_is_down(' '); });
    gpu::game_window_set_event_hook([](const SDL_Event& event) { return event.type == SDL_QUIT; });
    SDL_Event quit = event_of(SDL_QUIT);
    SDL_PushEvent(&quit);  // the hook keeps it to itself

    const auto has_size = [window](s32 width, s32 height) {
        const platform::WindowSize size = platform::window_size(window);
        return size.width == width && size.height == height;
    };
    gpu::game_window_set_display(1, 0, 0);
    await("the window covers the screen", [&] { return has_size(640, 480) && desktop.pixel(5, 5) == 0x0000FF; });
    const app::Settings& settings = app::settings();
    gpu::game_window_set_display(0, static_cast<s32>(settings.width), static_cast<s32>(settings.height));
    await("the window is back in its tile", [&] { return has_size(300, 200); });
    gpu::game_window_set_display(0, 320, 240);
    await("the window is small", [&] { return has_size(320, 240) && desktop.pixel(319, 239) == 0x0000FF; });

    const std::string dump = testing::TempDir() + "velkin-frame.bmp";
    // 640 * 480 pixels of three bytes plus 54 bytes of BMP headers make 921,654: the file holds
    // the frame at its own size, not at the window's 320 x 240.
    await("the frame is saved",
          [&] { return gpu::frame_save(dump.c_str()) == 0 && std::filesystem::file_size(dump) == 921'654; });
    std::filesystem::remove(dump);

    // The parent looks for this line, so a child that ended before it got through the steps above
    // does not match.
    std::fputs("All is as it should be\n", stderr);
    gpu::game_window_set_event_hook(nullptr);
    SDL_PushEvent(&quit);
    await("the program ends", [] { return false; });
}

class GameWindow : public GuestTest {};

TEST_F(GameWindow, ShowsTheTitlesFrameUntilItIsClosed) {
    const VirtualDisplay display;
    if (!std::getenv("DISPLAY")) {
        GTEST_SKIP() << "no X display";
    }
    const WindowManager manager;
    GTEST_FLAG_SET(death_test_style, "threadsafe");  // the window's thread never ends
    EXPECT_EXIT(use_the_window(), testing::ExitedWithCode(0), "should be\n.*window closed");
}

/// A virtual display that can leave its usual mode for one of 800 x 600.
class ModeDisplay : public VirtualDisplay {
  public:
    ModeDisplay() : VirtualDisplay("1280x1024x24") {
        char name[] = "800x600";
        XRRModeInfo mode{.width = 800, .height = 600, .name = name, .nameLength = sizeof(name) - 1};
        XRRScreenResources* const resources = XRRGetScreenResources(display_, root_);
        // In the threadsafe style a child runs the test from its beginning, this constructor
        // included. More than one mode in the list shows that 800 x 600 has been added already.
        if (resources->nmode == 1) {  // no child has to add it again
            XRRAddOutputMode(display_, resources->outputs[0], XRRCreateMode(display_, root_, &mode));
            XSync(display_, false);
        }
        XRRFreeScreenResources(resources);
    }
    u32 width() const {
        XWindowAttributes screen;
        XGetWindowAttributes(display_, root_, &screen);
        return static_cast<u32>(screen.width);
    }

  private:
    // XOpenDisplay(nullptr) reads DISPLAY, so it relies on the base class being constructed first;
    // root_ in turn has to be declared after display_.
    Display* const display_ = XOpenDisplay(nullptr);
    const Window root_ = DefaultRootWindow(display_);
};

TEST_F(GameWindow, GivesTheDisplayItsModeBackAtTheEnd) {
    const ModeDisplay display;
    const WindowManager manager;
    // The mode belongs to the X server and outlives the process that set it, so the parent checks
    // the width after each child. The wait for 800 is needed: a child that ended before changing
    // anything would make the check for 1280 prove nothing.
    const auto end_in_fullscreen = [&](void (*end)()) {
        setenv("RECOMP_FB_WINDOW", "1", 1);
        gpu::open_game_window();
        gpu::game_window_set_display(app::DisplayFullscreen, 800, 600);
        await("the display changes", [&] { return display.width() == 800; });
        end();
        await("the program ends", [] { return false; });
    };
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto close_window = [] {
        SDL_Event quit = event_of(SDL_QUIT);
        SDL_PushEvent(&quit);
    };
    EXPECT_EXIT(end_in_fullscreen(close_window), testing::ExitedWithCode(0), "");
    EXPECT_EQ(display.width(), 1280u);
    EXPECT_EXIT(end_in_fullscreen([] { kernel::end_program(3); }), testing::ExitedWithCode(3), "");
    EXPECT_EQ(display.width(), 1280u);
    const auto crash = [] {
        runtime::watch_for_crashes();
        std::abort();
    };
    // The child must still die of the signal, so watching for crashes may not turn the abort into
    // an ordinary exit.
    EXPECT_EXIT(end_in_fullscreen(crash), testing::KilledBySignal(SIGABRT), "");
    EXPECT_EQ(display.width(), 1280u);
}

/// Or desktops push the window with its frame into the smaller display, and leave it so.
TEST_F(GameWindow, CoversTheDisplayBeforeAndAfterEachChangeOfItsMode) {
    const ModeDisplay display;
    const WindowManager manager;
    const auto change = [](void (*leave)(SDL_Window*)) {
        SDL_Window* const window = platform::window_open({.title = "in another mode", .size = {320, 240}});
        Display* const desktop = XOpenDisplay(nullptr);
        // This second connection watches the root window: StructureNotifyMask reports its new
        // sizes, SubstructureNotifyMask the requests sent there for the window manager. It has to
        // ask before the mode changes, as earlier events are not delivered later.
        XSelectInput(desktop, DefaultRootWindow(desktop), StructureNotifyMask | SubstructureNotifyMask);
        XSync(desktop, false);
        platform::window_set_fullscreen(window, {800, 600});
        leave(window);
        XSync(desktop, false);
        const Atom fullscreen = XInternAtom(desktop, "_NET_WM_STATE_FULLSCREEN", false);
        int width = 1280;
        std::string steps;
        while (XPending(desktop) > 0) {
            XEvent event;
            XNextEvent(desktop, &event);
            if (event.type == ConfigureNotify && event.xconfigure.window == DefaultRootWindow(desktop) &&
                event.xconfigure.width != width) {
                width = event.xconfigure.width;
                steps += std::to_string(width) + " ";
            } else if (event.type == ClientMessage && static_cast<Atom>(event.xclient.data.l[1]) == fullscreen) {
                // In a _NET_WM_STATE message, l[0] is 1 to add a state and 0 to remove it, and
                // l[1] names the state. The same request repeated with nothing in between counts
                // as one step.
                const char* const step = event.xclient.data.l[0] == 1 ? "cover " : "frame ";
                steps += steps.ends_with(step) ? "" : step;
            }
        }
        std::fputs(steps.c_str(), stderr);
        std::_Exit(0);
    };
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    // The window asks to cover the screen, the width becomes 800 and it asks again; it asks once
    // more after the return to 1280, and only then gives up fullscreen.
    const char* const order = "cover 800 cover 1280 cover frame";
    EXPECT_EXIT(change(platform::window_leave_fullscreen), testing::ExitedWithCode(0), order);
    if (platform::is_built_upon_sdl3()) {
        return;  // it would see that the window has not lost the focus
    }
    const auto turn_to_another_window = [](SDL_Window* window) {
        SDL_Event event = event_of(SDL_WINDOWEVENT);
        event.window.windowID = SDL_GetWindowID(window);
        event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
        SDL_PushEvent(&event);
        // Pushing the event only queues it; the window acts on it when events are taken, here
        // without waiting.
        platform::window_take_events(std::chrono::milliseconds(0), [](const SDL_Event&) {});
    };
    EXPECT_EXIT(change(turn_to_another_window), testing::ExitedWithCode(0), order);
}

/// Or the window would be fitted into the smaller mode that it has just left.
TEST_F(GameWindow, WaitsForTheRoomThatWindowsHaveAfterAnotherMode) {
    const ModeDisplay display;
    const WindowManager manager;
    const auto change = [] {
        SDL_Window* const window = platform::window_open({.title = "in another mode", .size = {320, 240}});
        Display* const desktop = XOpenDisplay(nullptr);
        const auto leave_room = [desktop](long width, long height) {
            // Left, top, width and height. Xlib reads data of format 32 as an array of long, even
            // where a long has 64 bits.
            const long room[]{0, 0, width, height};
            XChangeProperty(desktop, DefaultRootWindow(desktop), XInternAtom(desktop, "_NET_WORKAREA", False),
                            XA_CARDINAL, 32, PropModeReplace, reinterpret_cast<const unsigned char*>(room), 4);
            XSync(desktop, False);
        };
        platform::window_set_fullscreen(window, {800, 600});
        leave_room(800, 560);
        // Plays a desktop that updates its room 400 ms late. window_leave_fullscreen has to wait
        // for that: if it returned at once, the bounds read below would still be 800 wide and the
        // child would exit with 1.
        std::thread([leave_room] {
            std::this_thread::sleep_for(std::chrono::milliseconds(400));
            leave_room(1280, 984);
        }).detach();
        platform::window_leave_fullscreen(window);
        SDL_Rect room{};
        SDL_GetDisplayUsableBounds(0, &room);
        std::_Exit(room.w == 1280 ? 0 : 1);
    };
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT(change(), testing::ExitedWithCode(0), "");
}

TEST_F(GameWindow, TellsThatTheCardHasNoDriverWhereThatKeepsItClosed) {
    const auto start = [] {
        setenv("RECOMP_FB_WINDOW", "1", 1);
        // The Vulkan loader looks for drivers where these variables point, so a path that does not
        // exist leaves it with none. They are set in the child before the renderer is created, and
        // other tests keep their environment.
        setenv("VK_DRIVER_FILES", "/nowhere", 1);
        setenv("VK_ICD_FILENAMES", "/nowhere", 1);  // its older name
        std::_Exit(gpu::create_renderer({})->init(640, 480));
    };
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT(start(), testing::ExitedWithCode(0), "no graphics driver with Vulkan is installed");
}

TEST(GameWindowArea, KeepsTheShapeOfThePicture) {
    using gpu::Aspect;
    // At 4:3, a 1000 x 600 window gets 600 * 4 / 3 = 800 columns, with (1000 - 800) / 2 = 100 at
    // each side. Stretch fills that window, which is wider than 4:3, but 1280 x 1024 is narrower:
    // there the height is held to 1280 * 3 / 4 = 960, with 32 rows above and below. A window
    // without size gives an empty area.
    constexpr struct {
        Aspect aspect;
        u32 width, height;
        graphics::Rect area;
    } cases[] = {
        {Aspect::four_to_three, 1000, 600, {100, 0, 800, 600}},
        {Aspect::four_to_three, 600, 1000, {0, 275, 600, 450}},
        {Aspect::sixteen_to_nine, 1920, 1200, {0, 60, 1920, 1080}},
        {Aspect::stretch, 1000, 600, {0, 0, 1000, 600}},
        {Aspect::stretch, 1280, 1024, {0, 32, 1280, 960}},
        {Aspect::four_to_three, 0, 0, {}},
    };
    for (const auto& [aspect, width, height, area] : cases) {
        EXPECT_EQ(gpu::frame_area(aspect, width, height), area) << width << " x " << height;
    }
}

}  // namespace
