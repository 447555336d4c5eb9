// What lets the picture behind it waver, and the copies of the picture that this needs.
#include "title/effects/screen/screen_distortion.h"

#include "app/settings.h"
#include "support/drawing_test.h"
#include "title/drawing/material_block.h"
#include "title/drawing/render_state.h"
#include "title/drawing/screen_box.h"
#include "title/effects/screen/distorted_parts.h"
#include "title/effects/screen/screen_grab.h"
#include "title/objects/named_objects.h"
#include "title/scene/camera_node.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/scene_traversal.h"

using namespace title;

namespace {

// Queues a white square as something that distorts, and checks the queues, the picture and the
// flags of the parts involved. The square reaches 10 to each side of its centre and stands 50 in
// front of the camera. The first test counts what is queued, drawn and freed, the second reads
// real pixels, and the third goes through the table of distorted parts, which hide their frames
// from normal drawing and queue them for distortion instead.
constexpr f32 size = 10, far = 50;

void draw_square(Ptr<SceneFrame>, const Mat4& place, bool) {
    material_block_apply({.source_blend = 1, .culling = MaterialBlock::cull_nothing});
    render_set_world(place);
    const PrimitiveRun run(PrimitiveKind::triangles);
    // Corners from -1 to 1 become -10 to 10 in the square's own plane. The world matrix then moves
    // them away from the camera.
    const auto corner = [](f32 x, f32 y) { return BatchVertex{{x * size, y * size, 0}, 0xFFFFFFFF}; };
    run.add_quad(corner(-1, -1), corner(1, -1), corner(1, 1), corner(-1, 1));
}
GUEST_FUNCTION(sub_001EF230, draw_square);

class ScreenDistortionTest : public DrawingTest {
  protected:
    void SetUp() override {
        DrawingTest::SetUp();
        start_resource_cache();
        node_type_start_module();
        camera_node_register_type();
        *scene_camera = camera_node_create(GuestText("view"));
        *scene_camera_world = identity;
        // The capital letter is used by the last test, which looks this frame up as "square" and
        // "SQUARE".
        square = scene_frame_create(GuestText("Square"), node_type_register({.draw = draw_square}), sizeof(SceneFrame));
        Mat4 place = identity;
        place.translation().z = far;
        scene_frame_place(square, place);
        ++*frame_stamp;  // it does not glide there
    }

    Ptr<SceneFrame> square;
};

TEST_F(ScreenDistortionTest, DrawsOnlyWhenSomethingDistorts) {
    // Noted before init, so that the buffers and the screen copy both have to be gone after
    // shutdown.
    const s32 blocks = heap()->block_count;
    screen_distortion_init();
    screen_distortion_draw();
    EXPECT_TRUE(renderer->vertices.empty());
    // Each queue holds 32 entries, so the last 8 of the 40 rounds must be dropped without harm.
    for (int i = 0; i < 40; ++i) {
        screen_distortion_queue_frame(square);
        screen_distortion_queue_batch(identity, nullptr, nullptr, 0, 0);
        screen_distortion_update();
    }
    EXPECT_EQ(*distorting_frame_count, 32u);
    EXPECT_EQ(*distorting_batch_count, 32u);
    // 8 is what remains of 40 after 32, while the second phase ends elsewhere, at 24.
    EXPECT_EQ(*wave_phase, 8);
    EXPECT_EQ(*second_wave_phase, 24);
    *distorting_batch_count = 0;
    // The queued batches hold null pointers, so their count was set to 0 and only the frames are
    // drawn. Drawing empties the frame queue.
    screen_distortion_draw();
    EXPECT_FALSE(renderer->vertices.empty());
    EXPECT_EQ(*distorting_frame_count, 0u);
    screen_distortion_shutdown();
    EXPECT_EQ(heap()->block_count, blocks);
    EXPECT_FALSE(screen_grab_get_first_texture());
    // Shutdown has already given the screen copy back, so one more release must not take the count
    // of users below 0.
    screen_grab_release_first();
    EXPECT_EQ(*first_screen_grab_users, 0);
}

// With real pixels: a picture of red and green halves wavers inside the square, and nowhere else.
TEST_F(ScreenDistortionTest, TheSquareWavers) {
    *frame_target_width = screen_width;
    *frame_target_height = screen_height;
    app::settings() = {};
    app::settings().async_shaders = false;
    std::unique_ptr<gpu::Backend> card = gpu::create_backend();
    ASSERT_TRUE(card->init(screen_width, screen_height));
    d3d::g_device.backend = std::move(card);
    render_state_initialise();
    screen_distortion_init();
    // With all offsets equal, each point inside the square is moved by the same amount, which
    // gives a result that can be foretold.
    for (f32& offset : wave_offsets) {
        offset = 0.1f;  // no wave at all, but a step to the left
    }

    render_use_whole_viewport();
    hle::d3d_clear(0, nullptr, 0xF3, 0, 1, 0);
    // Red fills the left half up to x = 320 and green the right half. Both have to be there before
    // the distortion, which works on the picture drawn so far.
    screen_colour_draw(0, 0, 320, 480, {1, 0, 0, 1});
    screen_colour_draw(320, 0, 640, 480, {0, 1, 0, 1});
    screen_distortion_queue_frame(square);
    screen_distortion_draw();
    const auto pixel = [&](u32 x, u32 y) {
        const gpu::Surface surface = d3d::surface_of(d3d::g_device.bound.back_buffer.as<hle::TextureHeader>());
        d3d::g_device.backend->sync(surface.data);
        return *guest::host<u32>(surface.data + y * gpu::surface_layout(surface).pitch + x * 4) & 0xFFFFFF;
    };
    // This point is 30 pixels left of the border but shows green, taken from the right half. The
    // point at height 40 is in the same column above the square and stays red.
    EXPECT_EQ(pixel(290, 240), 0x00FF00u);
    EXPECT_EQ(pixel(290, 40), 0xFF0000u);
    EXPECT_EQ(pixel(350, 240), 0x00FF00u);
    app::settings() = {};
}

TEST_F(ScreenDistortionTest, DistortedPartsGetTheirFlagsBack) {
    const Ptr<NamedObject> owner = heap_new<NamedObject>();
    owner->frame = scene_frame_create(GuestText("body"), *plain_node_type, sizeof(SceneFrame));
    scene_frame_attach(owner->frame, square, 0);
    // Set so that there is a flag for the update to take away and for the restore to give back.
    square->set(SceneFrame::casts_shadow, true);
    const u16 flags = square->flags;
    const GuestText name("square");
    distorted_part_add(owner, name);
    // The same part again must not make a second entry: further down it is queued just once, and
    // one removal is enough.
    distorted_part_add(owner, name);
    // A name of 32 letters that fits no frame must not disturb the entry made before.
    distorted_part_add(owner, GuestText(std::string(32, 's')));
    // Two rounds show that each update saves the flags as they really were, not as the last one
    // left them.
    for (int frame = 0; frame < 2; ++frame) {
        distorted_part_update();
        EXPECT_TRUE(square->is(SceneFrame::not_listed));
        EXPECT_FALSE(square->is(SceneFrame::casts_shadow));
        distorted_part_restore();
        EXPECT_EQ(square->flags, flags);
    }
    distorted_part_queue();
    EXPECT_EQ(*distorting_frame_count, 1u);
    // Only the owner's root is hidden, not the square, and still nothing more is queued: the count
    // stays at 1.
    owner->frame->set(SceneFrame::hidden, true);
    distorted_part_queue();
    EXPECT_EQ(*distorting_frame_count, 1u);
    // Capital letters again find the entry added as "square".
    distorted_part_remove(owner, GuestText("SQUARE"));
    EXPECT_FALSE(distorted_parts[0].is_used);
}

}  // namespace
