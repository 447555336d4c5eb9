// Surfaces that move what is seen through them, with real pixels.
#include "title/effects/screen/surface_effect.h"

#include "app/settings.h"
#include "support/drawing_test.h"
#include "title/drawing/render_state.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texcoord_layer.h"
#include "title/effects/screen/part_surface.h"
#include "title/effects/screen/screen_grab.h"
#include "title/scene/camera_node.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_traversal.h"

using namespace title;

namespace {

// Draws a half red, half green picture on a real backend, lays a distorting surface over the
// border and reads back pixels to see whether the border has moved. The fixture initialises the
// backend before handing it to the device, then sets up cache, node types, camera and render
// state, which the drawing relies on. The test goes through one frame in order: picture, update,
// mesh, draw.
class SurfaceEffectTest : public DrawingTest {
  protected:
    void SetUp() override {
        DrawingTest::SetUp();
        *frame_target_width = screen_width;
        *frame_target_height = screen_height;
        app::settings() = {};
        // A shader still being built in the background could leave the surface out of the one
        // frame that is read.
        app::settings().async_shaders = false;
        std::unique_ptr<gpu::Backend> card = gpu::create_backend();
        ASSERT_TRUE(card->init(screen_width, screen_height));
        d3d::g_device.backend = std::move(card);
        start_resource_cache();
        node_type_start_module();
        camera_node_register_type();
        *scene_camera = camera_node_create(GuestText("view"));
        *scene_camera_world = identity;
        render_state_initialise();
        render_use_whole_viewport();
    }

    void TearDown() override {
        app::settings() = {};
        DrawingTest::TearDown();
    }

    static u32 pixel(u32 x, u32 y) {
        const gpu::Surface surface = d3d::surface_of(d3d::g_device.bound.back_buffer.as<hle::TextureHeader>());
        // Synchronised before the read, so that guest memory holds what the backend has drawn.
        d3d::g_device.backend->sync(surface.data);
        return *guest::host<u32>(surface.data + y * gpu::surface_layout(surface).pitch + x * 4);
    }
    // Strictly greater, so black or grey does not count as green.
    static bool is_green(u32 x, u32 y) { return (pixel(x, y) >> 8 & 0xFF) > (pixel(x, y) >> 16 & 0xFF); }
};

// Left of the middle the picture is red, right of it green. The surface lies over the middle of both.
TEST_F(SurfaceEffectTest, ThePatternMovesWhatIsBehindTheSurface) {
    constexpr u32 furthest_left = 127, unmoved = 64, pattern_size = 256 * 256;
    surface_effect_reset();
    surface_effect_create();
    ASSERT_TRUE(*surface_composed_texture);
    // Fills the pattern with one value, 64 << 8 | 127 = 0x407F, so the shift is the same across
    // the surface.
    std::fill_n(Ptr<u32>{(*surface_pattern)->data}.get(), pattern_size, unmoved << 8 | furthest_left);

    const Ptr<PartTriangleList> mesh = heap_new<PartTriangleList>();
    mesh->count = 1;
    mesh->triangles = heap_new<Vec3[3]>(1);
    const Vec3 corners[] = {{-20, -10, 50}, {0, 20, 50}, {20, -10, 50}};
    std::ranges::copy(corners, mesh->triangles[0]);
    hle::d3d_clear(0, nullptr, 0xF3, 0, 1, 0);
    screen_colour_draw(0, 0, 320, 480, {1, 0, 0, 1});
    screen_colour_draw(320, 0, 640, 480, {0, 1, 0, 1});
    surface_effect_update();
    surface_effect_add_mesh(scene_frame_create(GuestText("Water"), *plain_node_type, sizeof(SceneFrame)), mesh);
    surface_effect_draw();

    // The border is at 320. Green at 316 means a shift of at least about 4 pixels, red at 300 one
    // of less than about 20.
    EXPECT_TRUE(is_green(316, 240));
    EXPECT_FALSE(is_green(300, 240));
    EXPECT_FALSE(is_green(316, 20)) << "above the surface";
    EXPECT_EQ(*surface_mesh_count, 0u);
    EXPECT_FALSE(*transforms_in_force);
    surface_effect_release();
    // A second release has to be harmless.
    surface_effect_release();
    EXPECT_FALSE(*surface_composed_texture);
    screen_grab_release_first();
}

}  // namespace
