// Shows pictures in a window and looks at what the display has of them.
#include "platform/graphics/canvas.h"
#include "platform/graphics/vulkan.h"
#include "platform/sdl.h"
#include "support/virtual_display.h"

// After the others: its headers define names such as None.
#include <SDL.h>
#include <SDL_syswm.h>
#include <X11/Xutil.h>

#include <chrono>
#include <thread>

using namespace graphics;
using namespace std::chrono_literals;
using Clock = std::chrono::steady_clock;

namespace {

// Presents pictures in a real X11 window and reads single pixels back through Xlib, so the tests
// judge what the X server holds and not what the renderer says. The fixture adds an SDL window and
// a screen to the device, commands and target it uses from Canvas. A test clears the target,
// presents it and polls until the expected colour arrives. Some tests put slow functions into the
// global Vulkan pointers; those are shared by the whole process, so each test puts the driver's
// functions back itself.
constexpr u32 window_size = 64;

class ScreenTest : public Canvas {
  protected:
    void SetUp() override {
        Canvas::SetUp();
        started = platform::sdl_start(SDL_INIT_VIDEO);
        // The driver's name is asked for only after a successful start: without video it is null,
        // and no string_view can be made of that.
        if (!started || std::string_view(SDL_GetCurrentVideoDriver()) != "x11") {
            GTEST_SKIP() << "no X display";
        }
        window = SDL_CreateWindow("test", 0, 0, window_size, window_size, SDL_WINDOW_VULKAN | SDL_WINDOW_RESIZABLE);
        ASSERT_TRUE(window) << SDL_GetError();
        screen = screen_create(device(), window);
        ASSERT_TRUE(screen) << last_error().text;
    }

    void TearDown() override {
        // The screen goes before the window it was made for, and both go before Canvas takes down
        // the rest. This also runs after a skip or a failed assertion in SetUp, hence the checks
        // of what exists.
        screen.reset();
        if (window) {
            SDL_DestroyWindow(window);
        }
        if (started) {
            platform::sdl_stop(SDL_INIT_VIDEO);
        }
        Canvas::TearDown();
    }

    auto system_window() {
        SDL_SysWMinfo info;
        // SDL fills the structure only if it finds its version in there first.
        SDL_VERSION(&info.version);
        SDL_GetWindowWMInfo(window, &info);
        return info.info.x11;
    }

    /// A pixel of the window as the display shows it: 0xRRGGBB.
    u32 shown(int x, int y) {
        const auto [x11, x11_window] = system_window();
        XImage* image = XGetImage(x11, x11_window, x, y, 1, 1, AllPlanes, ZPixmap);
        // A failed read gives ~0u, whose upper eight bits are set. No masked colour has those, so
        // it can't pass for an expected one.
        u32 pixel = image ? u32(XGetPixel(image, 0, 0)) & 0xFFFFFF : ~0u;
        if (image) {
            XDestroyImage(image);
        }
        return pixel;
    }

    /// Shows the picture until the display has it; a present returns before that.
    u32 present_until(u32 expected, int x, int y, const PresentOptions& options) {
        constexpr u32 patience = 300;  // frames
        // Differs from the expected value in every bit, so at least one frame is presented.
        u32 pixel = ~expected;
        for (u32 frame = 0; frame < patience && pixel != expected; frame++) {
            SDL_PumpEvents();
            // The fence tells that the card is done with the frame, not that the display shows it.
            // Hence the look at the pixel and, if need be, another frame.
            fence_wait(device(), present(*commands, *screen, *target, options));
            pixel = shown(x, y);
        }
        return pixel;
    }

    // Made with the fixture, so it is there before SetUp starts SDL's video, and it lasts until
    // TearDown has stopped that.
    VirtualDisplay display;
    bool started = false;
    SDL_Window* window = nullptr;
    Owned<graphics::Screen> screen;
};

TEST_F(ScreenTest, ShowsPicturesWhileTheWindowChanges) {
    set_targets(*commands, {target.get()});
    // 0.2 * 255 = 51 = 0x33, so the display should have 0xFF3300.
    clear(*commands, {.colour = {{1, 0.2f, 0, 1}}});
    EXPECT_EQ(present_until(0xFF3300, 10, 10, {}), 0xFF3300u);

    // One table for each of red, green and blue: FF becomes 12, 33 becomes 34 and 00 becomes 56,
    // which makes 0x123456 of the same picture.
    u8 gamma[3][256] = {};
    gamma[0][0xFF] = 0x12;
    gamma[1][0x33] = 0x34;
    gamma[2][0] = 0x56;
    const PresentOptions part{.area = {8, 0, 48, 64}, .gamma = gamma, .wait_for_display = false};
    EXPECT_EQ(present_until(0x123456, 10, 10, part), 0x123456u);
    // The area begins at column 8, so column 7 lies outside it and has to be black.
    EXPECT_EQ(shown(7, 10), 0u);

    SDL_SetWindowSize(window, 100, 80);
    // The point (95, 75) lies beyond the former 64 x 64, so it has the colour only once the
    // picture fills the new size.
    EXPECT_EQ(present_until(0xFF3300, 95, 75, {}), 0xFF3300u);
    EXPECT_EQ(screen_size(*screen).width, 100u);
    SDL_HideWindow(window);
    present(*commands, *screen, *target);
    SDL_ShowWindow(window);
    EXPECT_EQ(present_until(0xFF3300, 95, 75, {}), 0xFF3300u);
}

TEST_F(ScreenTest, TheCardKeepsUpWhileTheWindowIsHidden) {
    constexpr u32 large = 2048, most_behind = 3;
    const Owned<Texture> picture =
        texture_create(device(), {.format = Format::rgba8, .width = large, .height = large, .target = true});
    const auto [x11, x11_window] = system_window();
    XUnmapWindow(x11, x11_window);  // as desktops do when they minimise it
    // The server has to have unmapped the window before SDL is asked to look for the event of it.
    XSync(x11, False);
    SDL_PumpEvents();
    ASSERT_EQ(screen_size(*screen).width, 0u);
    std::vector<Fence> frames;
    for (u32 frame = 0; frame < 8; frame++) {
        set_targets(*commands, {picture.get()});
        clear(*commands, {.colour = {{1, 0, 0, 1}}});
        frames.push_back(present(*commands, *screen, *picture));
    }
    // With 8 frames this is number 8 - 1 - 3 = 4: when the last present has returned, at most the
    // three frames after that one may be unfinished.
    EXPECT_TRUE(fence_done(device(), frames[frames.size() - 1 - most_behind]));
}

// The driver's own function while a test has put another in its place; the replacements pass their
// calls on to it.
PFN_vkAcquireNextImageKHR driver_acquire;

/// Does as desktops do with a window that others cover: it gets one image a second.
VkResult acquire_covered(VkDevice device, VkSwapchainKHR swapchain, uint64_t patience, VkSemaphore acquired,
                         VkFence fence, uint32_t* image) {
    static Clock::time_point next_image;
    const Clock::time_point end = Clock::now() + std::chrono::nanoseconds(patience);
    // Sleeps until the next image is due or the patience ends, whichever comes first. With 100 ms
    // of patience and an image due in 700 ms, it returns VK_TIMEOUT after 100 ms.
    std::this_thread::sleep_until(std::min(next_image, end));
    if (end < next_image) {
        return VK_TIMEOUT;
    }
    next_image = Clock::now() + 1s;
    return driver_acquire(device, swapchain, patience, acquired, fence, image);
}

TEST_F(ScreenTest, NobodyWaitsForACoveredWindow) {
    set_targets(*commands, {target.get()});
    clear(*commands, {.colour = {{1, 0.2f, 0, 1}}});
    driver_acquire = std::exchange(vkAcquireNextImageKHR, acquire_covered);
    const Clock::time_point begin = Clock::now();
    for (u32 frame = 0; frame < 30; frame++) {
        present(*commands, *screen, *target);
    }
    // If each frame waited for its image, 30 of them would take about 29 seconds.
    EXPECT_LT(Clock::now() - begin, 10s);
    vkAcquireNextImageKHR = driver_acquire;
    EXPECT_EQ(present_until(0xFF3300, 10, 10, {}), 0xFF3300u);
}

constexpr std::chrono::milliseconds long_time{300};

VkResult acquire_late(VkDevice device, VkSwapchainKHR swapchain, uint64_t patience, VkSemaphore acquired, VkFence fence,
                      uint32_t* image) {
    std::this_thread::sleep_for(long_time);
    return driver_acquire(device, swapchain, patience, acquired, fence, image);
}

PFN_vkQueuePresentKHR driver_present;

VkResult present_late(VkQueue queue, const VkPresentInfoKHR* info) {
    std::this_thread::sleep_for(long_time);
    return driver_present(queue, info);
}

TEST_F(ScreenTest, TellsAWaitForTheDisplayFromSlowDrawing) {
    present(*commands, *screen, *target);
    // The time goes into drawing here, so it must not count as a wait for the display.
    present(*commands, *screen, *target, {.draw_over = [](Texture&) { std::this_thread::sleep_for(long_time); }});
    EXPECT_LT(display_wait(*screen), long_time) << "the game would slow down where menus take long to draw";
    driver_acquire = std::exchange(vkAcquireNextImageKHR, acquire_late);
    present(*commands, *screen, *target);
    vkAcquireNextImageKHR = driver_acquire;
    EXPECT_GE(display_wait(*screen), long_time);
    driver_present = std::exchange(vkQueuePresentKHR, present_late);
    present(*commands, *screen, *target);
    vkQueuePresentKHR = driver_present;
    // Both sides are truths: a slow present counts as a wait for the display, except where the
    // device is a processor.
    EXPECT_EQ(display_wait(*screen) < long_time, limits(device()).is_processor);
}

}  // namespace
