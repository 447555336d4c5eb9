// Where points of the world come to lie on the screen.
#include "title/drawing/render_transform.h"

#include "support/drawing_test.h"
#include "title/scene/camera_node.h"
#include "title/scene/node_type.h"

using namespace title;

namespace {

// World points are sent through the view and projection matrices and the current viewport, and the
// resulting pixels are compared with places worked out by hand. The set-up starts the node types,
// then registers the camera type, then creates a camera; a test must still hand it to
// render_set_view before it has an effect. The viewport functions recompute the projection, so the
// tests read both matrices after the last call. The window test instead follows a rectangle to the
// scissors of the device.
class RenderTransformTest : public DrawingTest {
  protected:
    void SetUp() override {
        DrawingTest::SetUp();
        node_type_start_module();
        camera_node_register_type();
        camera = camera_node_create(GuestText("eye"));
        ASSERT_TRUE(camera);
    }

    /// The pixel of the target that a point of the world lies on, and its depth from 0 to 1.
    static Vec3 pixel(const Vec3& point) {
        const Mat4 matrix = *view_transform * *projection_transform;
        // Points are row vectors, so the matrix rows are weighted by the coordinates and the last
        // row, the translation, is added once.
        const Vec4 clip =
            matrix.rows[0] * point.x + matrix.rows[1] * point.y + matrix.rows[2] * point.z + matrix.rows[3];
        const hle::GraphicsViewport& viewport = *current_viewport;
        // Dividing by w gives -1 to 1 across the viewport. The y axis is turned round, because 1
        // is the top in clip space while pixel rows count downwards.
        return {viewport.x + (clip.x / clip.w + 1) / 2 * viewport.width,
                viewport.y + (1 - clip.y / clip.w) / 2 * viewport.height, clip.z / clip.w};
    }

    static void expect_near(const Vec3& a, const Vec3& b) {
        EXPECT_NEAR(a.x, b.x, 0.01f);
        EXPECT_NEAR(a.y, b.y, 0.01f);
        EXPECT_NEAR(a.z, b.z, 0.0001f);
    }

    Ptr<CameraNode> camera;
};

TEST_F(RenderTransformTest, CameraShowsTheWorldAsItsScalesSay) {
    EXPECT_FLOAT_EQ(static_cast<f32>(camera_node_get_scale(camera, 'y')), camera->x_scale * 4 / 3);
    camera_node_set_scale_unhooked(camera, 2.5f, 4);
    camera->near_plane = 10;
    camera->far_plane = 1000;
    // The camera's z axis is world x, and its right side is world -z. That is why the right edge
    // is tested at 7 minus something.
    const Mat4 place{{{0, 0, -1, 0}, {0, 1, 0, 0}, {1, 0, 0, 0}, {5, 6, 7, 1}}};  // looks along x
    render_set_view(camera, place);
    for (const f32 part : {1.0f, 0.5f}) {  // a smaller viewport shows a part, and moves nothing
        render_set_viewport(-1, 1, -part, part);
        // The point is 100 ahead, so its depth is 1000 / 990 * (100 - 10) / 100 = 90 / 99.
        expect_near(pixel({105, 6, 7}), {320, 240, 90 / 99.0f * 10 / 10});
        expect_near(pixel({5 + 10, 6, 7}), {320, 240, 0});
        // At distance 1000 the edges are 1000 / 2.5 = 400 to the right and 1000 / 4 = 250 up. They
        // land on the edge of the 640 by 480 target, not on that of the viewport, which begins
        // lower.
        expect_near(pixel({5 + 1000, 6 + 1000 / 4.0f, 7 - 1000 / 2.5f}), {640, 0, 1});
    }
    EXPECT_LT(current_viewport->height, 240u);
}

TEST_F(RenderTransformTest, TheLogTellsOfAPerspectiveThatTheGameHasForItself) {
    constexpr u32 function = 0x15A800;
    put_code(function, {0xC7, 0x05, 0x30, 0xA4, 0x35, 0, 0, 0, 0x10, 0x41, 0xC3});  // the projection begins with 9
    render_set_view(camera, identity);
    testing::internal::CaptureStderr();
    render_use_whole_viewport();
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
    // The same call was silent before this change; with it, the planted function's 9 has to show
    // up in the log.
    camera->fade_amount = 0.15f;
    // Kept to prove that the comparison leaves our projection in force and not the planted 9.
    const Mat4 ours = *projection_transform;
    testing::internal::CaptureStderr();
    render_use_whole_viewport();
    const std::string log = testing::internal::GetCapturedStderr();
    EXPECT_NE(log.find("the game's perspective: 640 x 461 pixels at 0, 9; (9 "), std::string::npos) << log;
    EXPECT_EQ(projection_transform->rows[0].x, ours.rows[0].x);
    // The planted code would otherwise stay in place for later tests.
    put_code(function, {guest::missing_function});
}

TEST_F(RenderTransformTest, ParallelCameraShowsThingsAsLargeAsAtItsDistance) {
    camera->view_flags = CameraLens::is_parallel;
    camera->x_scale = camera->y_scale = 2;
    camera->near_plane = 0;
    camera->far_plane = 100;
    // At distance 50 a scale of 2 shows 50 / 2 = 25 to either side. A parallel view keeps that
    // extent, so (25, 25) is the corner at distance 0 as well as at 100.
    camera->parallel_distance = 50;
    render_set_view(camera, identity);
    render_set_viewport(-1, 1, -1.045f, 1.045f);
    for (const f32 distance : {0.0f, 100.0f}) {
        expect_near(pixel({25, 25, distance}), {640, 0, distance / 100});
    }
}

TEST_F(RenderTransformTest, ViewportLiesInTheTarget) {
    const auto viewport = [](f32 left, f32 right, f32 top, f32 bottom) {
        render_set_viewport(left, right, top, bottom);
        const hle::GraphicsViewport& area = *current_viewport;
        return std::array{area.x, area.y, area.width, area.height};
    };
    using Area = std::array<u32, 4>;
    EXPECT_EQ(viewport(-1, 1, -1, 1), (Area{0, 9, 640, 461}));
    EXPECT_EQ(viewport(1, -1, 1, -1), (Area{0, 9, 640, 461})) << "corners in any order";
    EXPECT_EQ(viewport(-1, 1, -1.045f, 1.045f), (Area{0, 0, 640, 480}));
    // An area beyond the right edge is moved to the last column, 639, and an empty one still gets
    // a pixel in both directions.
    EXPECT_EQ(viewport(2, 3, 0, 0), (Area{639, 240, 1, 1}));
    EXPECT_EQ(projection_transform->rows[0].x, 1) << "there is no camera";

    s16 x, y;
    // Both values exceed the limit and come back as 15 and -15. The viewport then starts at 23 and
    // is cut to 617 wide, since 23 + 617 = 640; its bottom edge rises from 470 to 456.
    render_set_picture_offset(20, -40);
    render_get_picture_offset(x, y);
    EXPECT_EQ(std::pair(x, y), std::pair(s16{15}, s16{-15}));
    EXPECT_EQ(viewport(-1, 1, -1, 1), (Area{23, 0, 617, 456}));
}

TEST_F(RenderTransformTest, WindowLiesOnTheScreen) {
    // The scissors squeeze rows 0 to 480 into 12 to 468, that is y * 0.95 + 12, and leave columns
    // alone. Row 50 gives 59.5, which is cut to 59, and row 60 gives 69.
    const struct {
        u32 wanted[4], window[4];
        gpu::Rect pixels;
    } cases[] = {
        {{0, 0, 640, 480}, {0, 0, 640, 480}, {0, 12, 640, 468}},
        {{600, 0, 100, 480}, {600, 0, 40, 480}, {600, 12, 640, 468}},
        {{0, 500, 10, 10}, {0, 480, 10, 0}, {0, 468, 10, 468}},
        {{0, 50, 10, 10}, {0, 50, 10, 10}, {0, 59, 10, 69}},  // from 59.5 on
        {{320, 240, 0xFFFFFFFF, 0xFFFFFFFF}, {320, 240, 320, 240}, {320, 240, 640, 468}},
    };
    for (const auto& [wanted, window, pixels] : cases) {
        u32 got[4];
        // A window is first cut to the screen: 100 columns from 600 on become 40, and a start at
        // row 500 becomes 480 with no height. For the huge sizes a plain 32-bit sum would wrap,
        // 320 + 0xFFFFFFFF being 319, yet the rest of the screen is expected.
        render_set_window(wanted[0], wanted[1], wanted[2], wanted[3]);
        render_get_window(got[0], got[1], got[2], got[3]);
        EXPECT_TRUE(std::ranges::equal(got, window)) << wanted[0] << ' ' << wanted[1];
        const gpu::Rect& scissor = d3d::g_device.state.targets->scissors[0];
        EXPECT_EQ(scissor, pixels) << scissor.top << ' ' << scissor.bottom;
    }
    hle::d3d_set_scissors(0, false, nullptr);  // the device outlives this test
}

}  // namespace
