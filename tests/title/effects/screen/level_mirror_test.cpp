// Mirrors of levels: their planes, their cameras, and what is drawn through them.
#include "title/effects/screen/level_mirror.h"

#include "app/settings.h"
#include "support/drawing_test.h"
#include "title/drawing/material_block.h"
#include "title/drawing/render_state.h"
#include "title/files/resource_cache.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/scene_traversal.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Draws two rooms through the mirror code, first with a draw function that only logs names, then
// with real pixels. SetUp makes the room with the surface level_rooms[0] and the mirrored room
// level_rooms[1], and the tests rely on these indices. look_from moves the camera, empties the log
// and draws the mirror, so the log holds just that one pass. The pixel test swaps the draw
// function of the same node type and gives both instances a model.
std::string drawn;  // names of frames, with | for those in the mirror
void note_drawing(Ptr<SceneFrame> frame, const Mat4&, bool) {
    drawn += frame->name.get() + std::string(*scene_is_mirrored ? "| " : " ");
}
GUEST_FUNCTION(sub_001EF210, note_drawing);

class LevelMirrorTest : public DrawingTest {
  protected:
    void SetUp() override {
        DrawingTest::SetUp();
        drawn.clear();
        *frame_stamp = 1;
        node_type_start_module();
        camera_node_register_type();
        type = node_type_register({.draw = note_drawing});
        *view_camera = camera_node_create(GuestText("view"));
        *current_level = Level::day_1;

        // The order matters: the room with the surface has to come first, as the tests reach both
        // rooms by index.
        add_room(second_mirror_surface_room_name, second_mirror_part_name);
        add_room(second_mirrored_room_name, GuestText("copy"));
    }

    void add_room(Ptr<char> name, Ptr<char> part) {
        const auto room = heap_new<RoomRecord>();
        room->frame = scene_frame_create(name, *plain_node_type, sizeof(SceneFrame));
        room->frame->set(SceneFrame::placement_root, true);
        room->instance_count = 1;
        room->instances = heap_new<RoomInstance>();
        // The pixel test uses this frame as a ModelInstance and sets its file, so the block must
        // be larger than a bare SceneFrame.
        const auto instance = scene_frame_create(part, type, 320);
        room->instances->name = instance->name;
        room->instances->frame = instance;
        scene_frame_attach(room->frame, instance, 0);
        level_rooms[(*room_count)++] = room;
    }

    void look_from(f32 height) {
        Mat4 place = identity;
        // The rest of the matrix stays identity, so the height alone decides on which side of the
        // plane the camera is.
        place.translation().y = height;
        scene_frame_place(*view_camera, place);
        ++*frame_stamp;  // it does not glide there
        drawn.clear();
        point_mirror_draw();
    }

    u32 type = 0;
};

TEST_F(LevelMirrorTest, ShowsTheMirroredRoomBehindItsSurface) {
    point_mirror_create();
    ASSERT_TRUE(*second_mirror_camera);
    point_mirror_load();
    EXPECT_EQ(second_mirror_normal->y, -1);
    EXPECT_EQ(*second_mirror_distance, 0);
    EXPECT_EQ(*second_mirror_lowered_distance, 2000);
    // The mirrored room is hidden, yet its part has to appear in the log. Drawing the mirror must
    // therefore show the room for a moment and hide it again, which the flags are checked for
    // below.
    scene_frame_set_visible(level_rooms[1]->frame, false);

    look_from(50);
    // The mirrored room comes first, marked with |, and then the surface itself, outside the
    // mirror.
    EXPECT_EQ(drawn, "copy| surface ");
    // The camera keeps its height over the plane: 50 above 0 becomes 50 above -2000, which is
    // -1950.
    EXPECT_EQ(scene_frame_world(*second_mirror_camera).translation().y, -1950);
    EXPECT_TRUE(level_rooms[1]->frame->is(SceneFrame::hidden));
    EXPECT_FALSE(level_rooms[0]->frame->is(SceneFrame::hidden));
    // The mirror's own camera must not stay the scene's camera after the pass.
    EXPECT_EQ(*scene_camera, *view_camera);
    // Two triangles of three corners make one rectangle. note_drawing adds no vertices, so these
    // six come from the mirror code itself.
    ASSERT_EQ(renderer->vertices.size(), 6u);  // the far end of the whole picture
    EXPECT_GT(renderer->vertices[0].position.z, (*view_camera)->far_plane * 0.9f);

    // On the plane and behind it there is nothing to see.
    look_from(0);
    EXPECT_EQ(drawn, "");

    // What the last level left does not count.
    level_rooms[0]->instance_count = 0;
    // Loading again finds no surface part and has to forget the one found before, or the look from
    // 50 would draw the same as the first time.
    point_mirror_load();
    look_from(50);
    EXPECT_EQ(drawn, "");
    point_mirror_release();
    EXPECT_FALSE(*second_mirror_camera);
}

TEST_F(LevelMirrorTest, OtherLevelsHaveNone) {
    *current_level = Level::bounce_lesson;
    object_mirror_create();
    point_mirror_create();
    EXPECT_FALSE(*first_mirror_camera);
    EXPECT_FALSE(*second_mirror_camera);
    *current_level = Level::beam_duel;
    object_mirror_create();
    object_mirror_load();  // without the objects that tell its plane
    object_mirror_draw();
    EXPECT_TRUE(*first_mirror_camera);
    // A camera without a plane is not enough to draw: nothing may be logged.
    EXPECT_EQ(drawn, "");
    object_mirror_release();
    EXPECT_FALSE(*first_mirror_camera);
}

// The same with real pixels: a hole in a green floor shows the red ceiling of the mirrored room.

void draw_square(f32 size, f32 height, u32 colour, const MaterialBlock& material) {
    material_block_apply(material);
    // The corners are given in world space, so no place of the frame is applied. In the mirror
    // pass the mirror matrix alone turns them over.
    render_set_world(*scene_is_mirrored ? *mirror_matrix : identity);
    const PrimitiveRun run(PrimitiveKind::triangles);
    run.add_quad({{-size, height, -size}, colour}, {{size, height, -size}, colour}, {{size, height, size}, colour},
                 {{-size, height, size}, colour});
}
void draw_part(Ptr<SceneFrame> frame, const Mat4&, bool) {
    const Ptr<ModelPart> parts = frame.as<ModelInstance>()->file->data.as<ModelResource>()->parts;
    // The first letter tells the surface part from the one named "copy".
    if (*frame->name == 's') {
        // The small blue square at height 0 is the surface and uses the material of part 3. The
        // wide green floor lies 10 below it and uses part 0. No blue is expected in the picture,
        // because the mirror has to show there.
        draw_square(10, 0, 0xFF0000FF, parts[3].materials->block);
        draw_square(500, -10, 0xFF00FF00, parts[0].materials->block);
    } else {
        // The ceiling is 100 above the plane that lies 2000 lower, so at -1900.
        draw_square(500, 100 - 2000, 0xFFFF0000, parts[0].materials->block);
    }
}
GUEST_FUNCTION(sub_001EF220, draw_part);

Ptr<ResourceRecord> make_model() {
    const auto model = heap_new<ModelResource>();
    // draw_part reaches up to parts[3], so four parts are the least that will do.
    model->part_count = 4;
    model->parts = heap_new<ModelPart>(model->part_count);
    for (ModelPart& part : items(model->parts, model->part_count)) {
        part.materials = heap_new<ModelMaterial>();
        // Depth is written so that the floor at -10, drawn after the square at 0, stays behind it.
        // Nothing is culled, because mirroring reverses the winding of the corners.
        part.materials->block = {
            .source_blend = MaterialBlock::in_full, .writes_depth = 1, .culling = MaterialBlock::cull_nothing};
    }
    const auto file = heap_new<ResourceRecord>();
    // Marked as loaded, since the model is built here and no file stands behind it.
    file->state = ResourceRecord::loaded;
    file->data = model;
    return file;
}

TEST_F(LevelMirrorTest, TheMirrorCoversOnlyItsSurface) {
    // The frames from SetUp keep their type, so changing the entry in the table is enough to have
    // them drawn with draw_part.
    node_types[type].draw = draw_part;
    for (const Ptr<RoomRecord> room : level_rooms.first(*room_count)) {
        room->instances->frame.as<ModelInstance>()->file = make_model();
    }
    *frame_target_width = screen_width;
    *frame_target_height = screen_height;
    app::settings() = {};
    // The test draws a single frame and reads it at once, so it cannot wait for shaders that are
    // built on the side.
    app::settings().async_shaders = false;
    std::unique_ptr<gpu::Backend> card = gpu::create_backend();
    ASSERT_TRUE(card->init(screen_width, screen_height));
    // The device takes over the card only after init has succeeded, and the render state is set up
    // after that, when there is a backend to receive it.
    d3d::g_device.backend = std::move(card);
    render_state_initialise();
    point_mirror_create();
    point_mirror_load();
    scene_frame_set_visible(level_rooms[1]->frame, false);
    // The traversal at the end is given only the camera, so this link is what ties it to the room
    // with the surface.
    scene_frame_attach(level_rooms[0]->frame, *view_camera, SceneLink::is_visitor);

    Mat4 place = identity;  // looks down
    // Up becomes +z and forward becomes -y. With x unchanged this is still a pure rotation, as x
    // cross up gives (0, -1, 0).
    place.axis(1) = {0, 0, 1};
    place.axis(2) = {0, -1, 0};
    place.translation().y = 50;
    scene_frame_place(*view_camera, place);
    ++*frame_stamp;

    // Colour 0 is neither of the expected colours, so a pixel that nothing covers fails the test.
    hle::d3d_clear(0, nullptr, 0xF3, 0, 1, 0);
    // The mirror goes before the scene: the green floor then has to cover all of the mirrored
    // picture except the part behind the surface.
    point_mirror_draw();
    scene_traversal_draw(*view_camera);
    const auto pixel = [&](u32 x, u32 y) {
        const gpu::Surface surface = d3d::surface_of(d3d::g_device.bound.back_buffer.as<hle::TextureHeader>());
        // The picture has to be brought from the backend into guest memory before it is read
        // there.
        d3d::g_device.backend->sync(surface.data);
        // Rows are pitch bytes apart and pixels 4 bytes. The mask drops the alpha, so 0xFFFF0000
        // reads as 0xFF0000.
        return *guest::host<u32>(surface.data + y * gpu::surface_layout(surface).pitch + x * 4) & 0xFFFFFF;
    };
    // The middle of the screen is straight below the camera, inside the small square. The pixel
    // near the left edge is well outside it, on the floor.
    EXPECT_EQ(pixel(320, 240), 0xFF0000u);
    EXPECT_EQ(pixel(20, 240), 0x00FF00u);
    // The settings are global, so the tests that follow get the defaults back.
    app::settings() = {};
}

}  // namespace
