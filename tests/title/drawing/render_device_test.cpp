// How the title makes its device, and how its frames begin and end.
#include "title/drawing/render_device.h"

#include "app/cutscene_fast_forward.h"
#include "support/drawing_test.h"
#include "title/drawing/texture_creation.h"
#include "title/drawing/texture_record.h"

using namespace title;

namespace {

// Creates the title's device from engine_config and follows frames from render_frame_begin to
// render_frame_end, on the screen and in textures. The renderer records clears, shown frames and
// vertices, and the tests read these lists. SetUp empties the frames and clears after creating the
// device, so that a test sees only its own. Each render_frame_begin is paired with a
// render_frame_end, which shows the frame or gives the back buffer its place again.
class RenderDeviceTest : public DrawingTest {
  protected:
    void SetUp() override {
        DrawingTest::SetUp();
        engine_config->presentation = 0;
        ASSERT_TRUE(render_device_create(engine_config));
        renderer->frames.clear();
        renderer->clears.clear();
    }
};

TEST_F(RenderDeviceTest, FollowsTheSettings) {
    EXPECT_TRUE(*device_is_ready);
    // The first three columns are settings, the others what they become. A depth of 0 leads to the
    // same formats as 32. Presentation 0 does not wait for the vertical blank, while 3 waits for
    // one and 2 for two.
    const struct {
        u32 depth, samples, presentation;
        u32 format, depth_format, multisample_type, interval;
    } cases[] = {
        {16, 2, 0, 5, 0x2C, 0x1121, 0x80000000},
        {32, 9, 2, 6, 0x2A, 0x2233, 2},
        {0, 3, 3, 6, 0x2A, 0x11, 1},
    };
    for (const auto& wanted : cases) {
        engine_config->colour_depth = wanted.depth;
        engine_config->multisample_count = wanted.samples;
        engine_config->presentation = wanted.presentation;
        render_device_fill_parameters(engine_config);
        const hle::PresentationParameters& parameters = *presentation_parameters;
        EXPECT_EQ(render_device_get_format(), wanted.format);
        EXPECT_EQ(parameters.depth_format, wanted.depth_format);
        EXPECT_EQ(parameters.multisample_type, wanted.multisample_type);
        EXPECT_EQ(parameters.interval, wanted.interval);
    }
}

TEST_F(RenderDeviceTest, FramesAreClearedAndShown) {
    const Vec4 colour{1, 0.5f, 0, 0.2f};
    render_frame_begin(&colour, nullptr);
    EXPECT_TRUE(*is_in_frame);
    // The bits 0xF0 clear the colour and 3 clears depth and stencil.
    EXPECT_EQ(renderer->clears.back().values.flags, 0xF3u);
    // Alpha is in the top byte: 0.2 * 255 = 51 = 0x33, and 0.5 is rounded to 0x80.
    EXPECT_EQ(renderer->clears.back().values.colour, 0x33FF8000u);
    EXPECT_TRUE(renderer->clears.back().rects.empty()) << "all of the screen";
    render_frame_end();
    EXPECT_FALSE(*is_in_frame || *frame_thread || *transform_camera);
    EXPECT_EQ(renderer->frames.size(), 1u);

    render_frame_begin(nullptr, nullptr);
    // Without a colour the picture is kept, but depth and stencil are still cleared.
    EXPECT_EQ(renderer->clears.back().values.flags, 3u);
    render_frame_end();
    EXPECT_EQ(renderer->frames.size(), 2u);
}

TEST_F(RenderDeviceTest, FramesInATextureAreNotShown) {
    for (const bool has_depth : {false, true}) {
        const Ptr<TextureRecord> target = texture_record_create_blank(64, 32, 16, has_depth);
        ASSERT_TRUE(target);
        const Vec4 colour{};
        render_frame_begin(&colour, target);
        // A texture without a depth buffer must not be asked to clear one.
        EXPECT_EQ(renderer->clears.back().values.flags, has_depth ? 0xF1u : 0xF0u);
        EXPECT_EQ(*frame_target_width, 64u);
        EXPECT_EQ(d3d::g_device.bound.colour->data, target->colours.data);
        EXPECT_EQ(static_cast<bool>(d3d::g_device.bound.depth), has_depth);
        // The scissors of the screen are off while the texture is the target, and render_frame_end
        // brings them back.
        EXPECT_EQ(d3d::g_device.state.targets->scissor_count, 0u);
        render_frame_end();
        EXPECT_EQ(d3d::g_device.bound.colour, *back_buffer);
        EXPECT_EQ(d3d::g_device.state.targets->scissors[0].right, 640);
        // The frame has given up its own references to the texture, so the release below lets go
        // of the last one.
        EXPECT_EQ(target->colours.common & hle::GraphicsResource::reference_mask, 1u);
        texture_record_release(target);
    }
    EXPECT_TRUE(renderer->frames.empty());
}

u32 blanks;
void count_blank() {
    ++blanks;
}
GUEST_FUNCTION(sub_001ECA40, count_blank);

TEST_F(RenderDeviceTest, AFastForwardDrawsIntoTexturesWhatTheTitleAskedFor) {
    // The old backend moves into the threaded one, and the renderer still gets what is drawn.
    d3d::g_device.backend = gpu::create_threaded_backend(std::move(d3d::g_device.backend));
    app::fast_forward_scale = 16;
    const Ptr<TextureRecord> texture = texture_record_create_blank(64, 64, 32);
    constexpr int frames = 16;
    for (int i = 1; i <= frames; ++i) {
        render_frame_begin(nullptr, texture);
        {
            const PrimitiveRun run(PrimitiveKind::screen_triangles);
            for (int corner = 0; corner < 3; ++corner) {
                // All three corners carry the number of the frame as x, so a frame that was left
                // out can be named below.
                run.add({{static_cast<f32>(i), 0, 0}});
            }
        }
        render_frame_end();
        // A frame on the screen follows each texture, as a fast forward may leave out screens but
        // never what later pictures take from textures.
        render_frame_begin(nullptr, nullptr);
        render_frame_end();
    }
    app::fast_forward_scale = 1;
    render_frame_begin(nullptr, nullptr);
    render_frame_end();  // or the next test's first frame would be left out
    // The drawing happens on another thread, so it has to be finished before the vertices are
    // counted.
    render_device_finish();
    for (int i = 1; i <= frames; ++i) {
        EXPECT_EQ(
            std::ranges::count(renderer->vertices, i, [](const BatchVertex& vertex) { return vertex.position.x; }), 3)
            << i;
    }
    texture_record_release(texture);
}

TEST_F(RenderDeviceTest, TenFunctionsFollowTheVerticalBlank) {
    for (u32 place = 1; place <= 10; ++place) {  // the device has taken the first one
        EXPECT_EQ(render_add_vblank_callback(count_blank), place);
    }
    // The result is the index of the new function, and 10 means that no place was left. The tenth
    // call above was already refused.
    EXPECT_EQ(render_add_vblank_callback(count_blank), 10u);
    blanks = 0;
    render_run_vblank_callbacks();
    // Of ten places the device holds one, so only nine calls reach the counter.
    EXPECT_EQ(blanks, 9u);
}

}  // namespace
