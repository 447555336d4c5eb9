// Draws, targets, copies and the pace of frames.
#include <chrono>
#include <cmath>

#include "app/cutscene_fast_forward.h"
#include "app/settings.h"
#include "kernel/kernel.h"
#include "kernel/timers.h"
#include "nv2a/texture_formats.h"
#include "support/direct3d_test.h"

using namespace hle;

// Drives the graphics calls that the title makes and checks what arrives at the backend: draws,
// targets, clears, copies and presented frames. Most tests go through the recording renderer of
// the fixture, which keeps each call in a list, so that a test issues guest calls and then reads
// the lists. The tests of pace run the kernel's timers instead and count vertical blanks or
// measure time, and some put a renderer of their own into the device. Settings, environment
// variables and the fast-forward scale are shared by the whole process, so a test that changes
// them has to put them back.
class DrawingTest : public Direct3DTest {};

TEST_F(DrawingTest, DrawsCarryVerticesAndIndices) {
    const Ptr<GraphicsResource> buffer = d3d_vertex_buffer_create(4 * 16);
    d3d_set_stream_source(0, buffer, 16);
    d3d_draw_vertices(8, 4, 12);
    const GuestLocal<std::array<u16, 3>> indices({2, 1, 0});
    d3d_draw_indexed_vertices(5, 3, indices.ptr().as<u16>());
    ASSERT_EQ(renderer->draws.size(), 2u);
    const auto& [state, quads] = renderer->draws[0];
    EXPECT_EQ(quads.primitive, nv2a::Primitive::quads);
    EXPECT_EQ(quads.first, 4u);
    EXPECT_EQ(quads.count, 12u);
    EXPECT_EQ(state.vertices->data, buffer->data);
    EXPECT_EQ(state.vertices->stride, 16u);
    // The call carries the host address of the guest's own indices, so the recorded pointer is
    // good only while this guest local lives.
    EXPECT_EQ(renderer->draws[1].call.indices, indices->data());

    // None of these may reach the renderer: no vertices, an unknown primitive, and vertices at an
    // address without guest memory.
    d3d_draw_vertices(8, 0, 0);
    d3d_draw_vertices(77, 0, 3);
    d3d_draw_vertices_from_memory(5, 3, Ptr<void>{0xC000'0000u}, 16);
    // Two bytes for each index make 0x1'0000'0002 bytes, which is 2 in 32 bits. A check of the
    // range has to survive that overflow, or this draw would look tiny and valid.
    d3d_draw_indexed_vertices(5, 0x8000'0001, indices.ptr().as<u16>());
    // Without a buffer in the stream the next draw has no vertices to read, although its primitive
    // and count are good.
    d3d_set_stream_source(0, nullptr, 16);
    d3d_draw_vertices(5, 0, 3);
    EXPECT_EQ(renderer->draws.size(), 2u) << "draws of nothing and from nowhere are left out";
    d3d_resource_release(buffer);
}

TEST_F(DrawingTest, TargetsAreReplacedAndComeBack) {
    const Ptr<TextureHeader> texture = d3d_texture_create(256, 128, 1, 1, 0, nv2a::format_a8r8g8b8, 3);
    const Ptr<SurfaceHeader> colour = d3d_get_render_target(), depth = d3d_get_depth_surface();
    const Ptr<SurfaceHeader> level = d3d_texture_get_surface(texture, 0);
    // The device holds its targets itself, so the test can give back its own reference to the
    // level at once and still draw into it.
    d3d_set_render_target(level, nullptr);
    d3d_resource_release(level);
    const gpu::State off_screen = draw();
    EXPECT_EQ(off_screen.targets->colour.data, texture->data);
    // A null depth surface means drawing without depth; the old one is not kept.
    EXPECT_EQ(off_screen.targets->depth.header, 0u);
    // Setting a target also resets the viewport to the size of that target, here 256 wide, without
    // a call to set it.
    EXPECT_EQ(off_screen.targets->viewport.width, 256);

    d3d_set_render_target(colour, depth);
    d3d_resource_release(colour);
    d3d_resource_release(depth);
    EXPECT_EQ(draw().targets->viewport.width, width);
    // Zero shows that nothing holds the texture any more: replacing the target dropped the level,
    // and the level dropped its texture.
    EXPECT_EQ(d3d_resource_release(texture), 0u);
    // Asking for the back buffer adds a reference too, which the next line gives back.
    EXPECT_EQ(d3d_get_back_buffer(0).address, colour.address);
    d3d_resource_release(colour);
    d3d_present(0);
    EXPECT_EQ(renderer->frames.back().header, colour.address);
}

TEST_F(DrawingTest, FastForwardShowsSomeFramesOnly) {
    app::fast_forward_scale = 16;
    // This frame comes before the counts are taken, so that the loop is measured with the new
    // scale already in force.
    d3d_present(0);
    const std::size_t draws = renderer->draws.size(), frames = renderer->frames.size();
    const Ptr<SurfaceHeader> screen = d3d_get_render_target();
    const Ptr<SurfaceHeader> texture = d3d_surface_create(64, 64, nv2a::format_a8r8g8b8);
    constexpr u32 count = 16;
    for (u32 i = 0; i < count; ++i) {
        d3d_set_render_target(texture, nullptr);
        draw();  // it may be needed later
        d3d_set_render_target(screen, nullptr);
        draw();
        d3d_present(0);
    }
    // One frame in eight is shown, so 16 frames give 2.
    EXPECT_EQ(renderer->frames.size() - frames, count / 8);
    // Draws into the texture all go through, as a later frame may use their result, while those to
    // the screen go through in shown frames only: 16 + 2 = 18.
    EXPECT_EQ(renderer->draws.size() - draws, count + count / 8);
    d3d_resource_release(texture);
    d3d_resource_release(screen);
    app::fast_forward_scale = 1;
    d3d_present(0);
}

TEST_F(DrawingTest, TransformedVerticesFollowTheTargetNotTheViewport) {
    constexpr u32 transformed = 0x104;
    d3d_set_vertex_shader(transformed);
    d3d_set_viewport({100, 50, 200, 100, 0, 1});
    // The constants turn pixels into clip coordinates: x and y scale, z and w shift. Pixel 0 goes
    // to -1 and pixel `width` to 1, so x is 2 / width and z is -1. For y the sign is turned, as
    // rows count downwards. The smaller viewport set above must have no part in this.
    const Vec4 screen = draw().vertex_constants->screen;
    EXPECT_FLOAT_EQ(0 * screen.x + screen.z, -1);
    EXPECT_FLOAT_EQ(width * screen.x + screen.z, 1);
    EXPECT_FLOAT_EQ(0 * screen.y + screen.w, 1);
    EXPECT_FLOAT_EQ(height * screen.y + screen.w, -1);

    constexpr u32 side = 64;
    d3d_set_viewport({0, 0, side, side, 0, 1});
    // This draw lets the constants be worked out for the big target with a viewport of 64 by 64.
    // The small target then brings the same viewport, so constants renewed only when the viewport
    // changes would keep 2 / width instead of 2 / 64.
    draw();
    const Ptr<SurfaceHeader> small = d3d_surface_create(side, side, nv2a::format_a8r8g8b8);
    d3d_set_render_target(small, nullptr);  // the viewport stays the same
    EXPECT_FLOAT_EQ(draw().vertex_constants->screen.x, 2.0f / side);
    d3d_resource_release(small);
}

TEST_F(DrawingTest, ClearingStaysWithinTheViewport) {
    d3d_clear(0, nullptr, 0xF3, 0xFF102030, 1, 7);
    // An empty list stands for the whole target, which is why a full viewport yields no rectangle.
    EXPECT_TRUE(renderer->clears.back().rects.empty()) << "all of it";
    EXPECT_EQ(renderer->clears.back().values.colour, 0xFF102030);
    EXPECT_EQ(renderer->clears.back().values.stencil, 7);

    d3d_set_viewport({100, 50, 200, 100, 0, 1});
    d3d_clear(0, nullptr, 1, 0, 0.5f, 0);
    // The viewport is given as place and size, the rectangle as edges: 100 + 200 = 300 and 50 +
    // 100 = 150.
    EXPECT_EQ(renderer->clears.back().rects, (std::vector<gpu::Rect>{{100, 50, 300, 150}}));
    const GuestLocal<std::array<GraphicsRectangle, 2>> rects({{{0, 0, 110, 60}, {500, 0, 600, 100}}});
    d3d_clear(2, rects.ptr().as<GraphicsRectangle>(), 0xF0, 0, 1, 0);
    // The first rectangle is cut to its overlap with the viewport. The second begins at x = 500,
    // right of the viewport's edge at 300, and is dropped.
    EXPECT_EQ(renderer->clears.back().rects, (std::vector<gpu::Rect>{{100, 50, 110, 60}}));
}

TEST_F(DrawingTest, CopiesLeaveOutWhatHasNoPlace) {
    const Ptr<SurfaceHeader> back = d3d_get_back_buffer(0);
    const Ptr<SurfaceHeader> grab = d3d_surface_create(256, 256, nv2a::format_a8r8g8b8);
    // A square of 256 texels that sticks out of the picture by 10 on the left and by 76 at the
    // bottom.
    const GuestLocal<GraphicsRectangle> part({-10, 300, 246, 556});
    const GuestLocal<GraphicsPoint> place({0, 0});
    d3d_copy_rects(back, part, 1, grab, place);
    ASSERT_EQ(renderer->copies.size(), 1u);
    EXPECT_EQ(renderer->copies[0].rects, (std::vector<gpu::Rect>{{0, 300, 246, 480}}));
    // What is cut off at the left moves the destination by the same 10, so that the remaining
    // texels land where they would have been: 10 + 246 = 256, the right edge of the surface.
    EXPECT_EQ(renderer->copies[0].points[0].x, 10);
    EXPECT_EQ(renderer->copies[0].points[0].y, 0);
    d3d_copy_rects(grab, nullptr, 0, back, nullptr);
    // Without rectangles the whole source is copied, and without points it goes to the top left
    // corner.
    EXPECT_EQ(renderer->copies[1].rects, (std::vector<gpu::Rect>{{0, 0, 256, 256}}));
    d3d_resource_release(back);
    d3d_resource_release(grab);
}

TEST_F(DrawingTest, RectanglesMayBeMany) {
    constexpr u32 count = 5000;
    const Ptr<SurfaceHeader> back = d3d_get_back_buffer(0);
    const GuestLocal<std::array<GraphicsRectangle, count>> rects;
    rects->fill({1, 2, 3, 4});
    d3d_clear(count, rects.ptr().as<GraphicsRectangle>(), 0xF0, 0, 1, 0);
    EXPECT_EQ(renderer->clears.back().rects.size(), count);
    d3d_copy_rects(back, rects.ptr().as<GraphicsRectangle>(), count, back, nullptr);
    EXPECT_EQ(renderer->copies.back().rects.size(), count);

    const Ptr<GraphicsRectangle> last{guest::ram_size - sizeof(GraphicsRectangle)};  // more would be no memory
    *last = {1, 2, 3, 4};
    // The count is far beyond what memory can hold, and its size in bytes does not fit into 32
    // bits. The list ends where guest memory ends, which leaves the one rectangle.
    d3d_clear(~0u, last, 0xF0, 0, 1, 0);
    EXPECT_EQ(renderer->clears.back().rects.size(), 1u);
    d3d_resource_release(back);
}

/// Whether it comes true in one of many attempts: a busy computer spoils some.
template <class Attempt>
static bool succeeds(const Attempt& attempt) {
    constexpr int most = 200;
    // Counts failures only. Success in the last attempt leaves 199 and is still true; 200 failures
    // end the loop without another attempt.
    int made = 0;
    while (made < most && !attempt()) {
        ++made;
    }
    return made < most;
}

TEST_F(DrawingTest, FramesKeepTheirPace) {
    using Clock = std::chrono::steady_clock;
    constexpr u32 frames = 2;  // a busy computer rarely lets more of them come in time
    const auto show_frames = [] {
        for (u32 i = 0; i < frames; ++i) {
            d3d_present(0);
        }
    };
    // Set before the kernel starts, so that its timers run with blanks from the beginning.
    setenv("RECOMP_VBLANK", "1", 1);
    kernel::start();
    // The slower of limit and interval decides. At 30 frames a second and an interval of 1 each
    // frame takes 2 blanks, so the two frames must take 4.
    const struct {
        u32 limit, interval, blanks;  // for each frame
    } cases[] = {{app::fps_of_the_game, 1, 1}, {app::fps_of_the_game, 2, 2}, {30, 1, 2}};
    for (const auto& [limit, interval, blanks] : cases) {
        app::settings().fps_limit = limit;
        Ptr<void> device;
        // The interval is a parameter of the device, so each case creates the device again.
        d3d_create_device(0, 1, 0, 0,
                          {.width = 64, .height = 64, .format = nv2a::format_a8r8g8b8, .interval = interval}, device);
        EXPECT_TRUE(succeeds([&] {
            // The first frame lines the measurement up with the pace; without it the count would
            // begin at a chance moment between two blanks.
            d3d_present(0);
            const u32 begin = kernel::vertical_blank_count();
            show_frames();
            return kernel::vertical_blank_count() - begin == frames * blanks;
        })) << limit;
    }

    app::settings().fps_limit = 144;
    EXPECT_TRUE(succeeds([&] {
        d3d_present(0);
        const Clock::time_point begin = Clock::now();
        show_frames();
        // Time in units of 1/144 s: two frames should give 2, and the check below allows a tenth,
        // about 12.5 to 15.3 ms for both.
        const f64 frame_times = std::chrono::duration<f64>(Clock::now() - begin).count() * 144;
        return std::abs(frame_times / frames - 1) < 0.1;
    }));

    for (const u32 limit : {30u, app::fps_unlocked}) {
        app::settings().fps_limit = limit;
        EXPECT_TRUE(succeeds([] {
            d3d_present(0);
            const u32 begin = kernel::vertical_blank_count();
            // The title waits for the blank itself, so the present that follows must not wait
            // again. One blank passes in all, even at a limit of 30, where a frame otherwise takes
            // two.
            d3d_vblank_wait();
            d3d_present(0);
            return kernel::vertical_blank_count() - begin == 1;
        })) << "a movie catches up with its sound, whatever the limit";
    }
    app::settings().fps_limit = app::fps_of_the_game;
    kernel::stop();
    unsetenv("RECOMP_VBLANK");
}

TEST(FramePaceTest, DrawsNoPicturesThatNobodySees) {
    constexpr u32 on_wayland = 144;
    // Only the unlocked rate is changed: to twice the refresh rate (144 gives 288) but not below
    // 60 (24 would give 48), and to 60 when minimised. A refresh rate of 0 leaves it unlocked.
    // Chosen limits pass through as they are.
    const struct {
        u32 wanted;
        bool is_minimised;
        u32 refresh_rate, expected;
    } cases[] = {
        {app::fps_unlocked, false, 0, app::fps_unlocked},
        {app::fps_unlocked, true, 0, 60},
        {app::fps_unlocked, false, on_wayland, 288},
        {app::fps_unlocked, false, 24, 60},
        {240, false, on_wayland, 240},
        {app::fps_of_the_game, false, on_wayland, app::fps_of_the_game},
        {30, false, on_wayland, 30},
    };
    for (const auto& [wanted, is_minimised, refresh_rate, expected] : cases) {
        EXPECT_EQ(d3d::useful_frame_rate(wanted, is_minimised, refresh_rate), expected) << wanted << refresh_rate;
    }
}

TEST_F(DrawingTest, TitlesThatLookAtEachBlankNeedNone) {
    // A fence stays pending until somebody waits for it. The answer to a query thus tells whether
    // the query returned at once or first waited for the card.
    struct BusyRenderer : RecordingRenderer {
        bool is_busy = true;
        bool fence_is_pending(u32) override { return is_busy; }
        void wait_for_fence(u32) override { is_busy = false; }
    };
    const auto looks_again = [](const char* has_blanks, u32 fps_limit, bool is_movie = false) {
        // A new renderer for each case, as the flag stays cleared once a fence was waited for.
        d3d::g_device.backend = std::make_unique<BusyRenderer>();
        app::settings().fps_limit = fps_limit;
        setenv("RECOMP_VBLANK", has_blanks, 1);
        kernel::start();
        if (is_movie) {
            // Waiting for a blank before the present is what marks the frame as one of a movie.
            d3d_vblank_wait();
        }
        d3d_present(0);
        const bool is_pending = d3d_fence_is_pending(d3d_fence_insert());
        kernel::stop();
        return is_pending;
    };
    EXPECT_FALSE(looks_again("1", app::fps_of_the_game, true)) << "a movie could not catch up with its sound";
    EXPECT_TRUE(looks_again("1", app::fps_of_the_game));
    EXPECT_TRUE(looks_again("1", 30));
    EXPECT_FALSE(looks_again("1", 240)) << "the next blank is four pictures away";
    EXPECT_FALSE(looks_again("0", app::fps_of_the_game));
    app::settings().fps_limit = app::fps_of_the_game;
    unsetenv("RECOMP_VBLANK");
}

TEST_F(DrawingTest, MoviesLeaveOutPicturesWhereTheDisplayIsSlow) {
    struct SlowRenderer : RecordingRenderer {
        bool is_slow = false;
        bool is_presenting() override { return is_slow; }
    };
    auto slow_renderer = std::make_unique<SlowRenderer>();
    // The device takes ownership below, so this reference is what the test still reaches the
    // renderer by.
    SlowRenderer& display = *slow_renderer;
    d3d::g_device.backend = std::move(slow_renderer);
    for (const bool is_slow : {false, true, true, false}) {
        display.is_slow = is_slow;
        d3d_vblank_wait();
        d3d_present(0);
    }
    // After a wait for the blank, a frame is left out while the display is still presenting, so
    // the two slow rounds add nothing.
    EXPECT_EQ(display.frames.size(), 2u);
    display.is_slow = true;
    d3d_present(0);
    EXPECT_EQ(display.frames.size(), 3u) << "play shows them all";
}

TEST_F(DrawingTest, OriginalCodeDrawsToo) {
    // push 3; push 0; push 5; call d3d_draw_vertices; ret
    constexpr u32 code = 0x1E'C000;
    // A call counts its distance from the instruction after it: three pushes of 2 bytes and a call
    // of 5 make 11. The target lies below the code, so the subtraction wraps to a negative
    // distance, stored with its lowest byte first.
    constexpr u32 distance = 0x193EA0 - (code + 11);
    put_code(code, {0x6A, 3, 0x6A, 0, 0x6A, 5, 0xE8, distance & 0xFF, distance >> 8 & 0xFF, distance >> 16 & 0xFF,
                    distance >> 24 & 0xFF, 0xC3});
    const Ptr<GraphicsResource> buffer = d3d_vertex_buffer_create(64);
    d3d_set_stream_source(0, buffer, 16);
    const u32 stack = g_esp;
    Original<void()>{code}();
    // The called function removes its three arguments itself. Otherwise the plain `ret` would take
    // one of them for its return address.
    EXPECT_EQ(g_esp, stack);
    ASSERT_EQ(renderer->draws.size(), 1u);
    EXPECT_EQ(renderer->draws[0].call.count, 3u);
    d3d_resource_release(buffer);
}
