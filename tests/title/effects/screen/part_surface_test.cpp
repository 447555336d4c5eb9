// The surface of a level's water, which the level shows in place of the model.
#include "title/effects/screen/part_surface.h"

#include <algorithm>
#include <chrono>

#include "support/drawing_test.h"
#include "title/collision/collision_tree_build.h"
#include "title/drawing/texture_creation.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_loader.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/scene_traversal.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Takes a water surface through two visits to its room, with the real resource cache, room table
// and collision tree. The loaders here stand behind the "tga" and "mod" types, so the file names
// in the test need no files. The surface is registered by room and part name, appears when the
// room is activated and goes when it is deactivated. What it draws is compared with the corners of
// the collision triangle, moved to the place of the pool.
Ptr<void> load_picture(Ptr<char>) {
    return texture_record_create_blank(8, 8, 32);
}
GUEST_FUNCTION(sub_001EF9A0, load_picture);

Ptr<void> load_pool(Ptr<char>) {
    // Only the collision is filled in. The corners that the test looks for can therefore come from
    // nowhere else in the model.
    const auto model = heap_new<ModelResource>();
    const auto corners = heap_new<CollisionSourceVertex>(3);
    corners[0].position = {0, 0, 0};
    corners[1].position = {0, 0, 10};
    corners[2].position = {10, 0, 0};
    const auto triangle = heap_new<CollisionTriangle>();
    *triangle = {{0, 1, 2}, 0};
    model->collision = collision_tree_build(1, triangle, 3, corners);
    return model;
}
GUEST_FUNCTION(sub_001EF9C0, load_pool);

// Frees nothing, which is enough here as no block counts are compared.
void release(Ptr<char>, Ptr<void>) {}
GUEST_FUNCTION(sub_001EF9B0, release);

using PartSurfaceTest = DrawingTestOn<HeapTest>;

TEST_F(PartSurfaceTest, WaterShimmersInPlaceOfItsModelWhileItsRoomIsAwake) {
    start_resource_cache();
    resource_type_register(GuestText("tga"), load_picture, release);
    resource_type_register(GuestText("mod"), load_pool, release);
    node_type_start_module();
    camera_node_register_type();
    *scene_camera = camera_node_create(GuestText("view"));
    *scene_camera_world = identity;
    *model_node_type = node_type_register({.is_used = 1, .destroy = model_instance_destroy});
    room_table_create();
    const auto level = scene_frame_create(GuestText("level"), *plain_node_type, sizeof(SceneFrame));
    const auto yard = model_instance_create(GuestText("yard"), GuestText("wall.mod"), ModelLoading::now);
    yard->set(SceneFrame::placement_root, true);
    // The rooms are built from what hangs below the level, so the yard becomes a room and the pool
    // a part of it.
    scene_frame_attach(level, yard, 0);
    const auto pool = model_instance_create(GuestText("Water"), GuestText("pool.mod"), ModelLoading::now);
    scene_frame_attach(yard, pool, 0);
    // A quarter turn, so that a mixed-up axis shows. The corner (0, 0, 10) goes along -x to (90,
    // 5, 200), and (10, 0, 0) goes along z to (100, 5, 210).
    scene_frame_place(pool, Mat4{{{0, 0, 1, 0}, {0, 1, 0, 0}, {-1, 0, 0, 0}, {100, 5, 200, 1}}});
    // Without this the pool could still be gliding to its place when the corners are compared.
    scene_frame_skip_blend(pool);
    part_surface_init();
    room_table_build(level);
    // Written in small letters while the frame is called "Water": the names must match regardless
    // of case. The entry has to exist before the room wakes.
    part_surface_register(GuestText("yard"), GuestText("water"));

    const Ptr<RoomRecord> room = room_find_by_name(GuestText("yard"));
    const auto shows = [&](const Vec3& corner) {
        // The order of the vertices and how often a corner occurs do not matter, only that one
        // lies within 0.01.
        return std::ranges::any_of(renderer->vertices,
                                   [&](const BatchVertex& vertex) { return distance(vertex.position, corner) < 0.01; });
    };
    // The second visit shows that putting the room to sleep leaves the entry ready to be used
    // again.
    for (int visit = 0; visit < 2; ++visit) {
        room_activate(room);
        // A picture that never arrives ends the wait after ten seconds, and the checks below fail
        // instead of the test hanging.
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        while (renderer->vertices.empty() && std::chrono::steady_clock::now() < end) {
            part_surface_draw();  // its picture loads meanwhile
        }
        for (const Vec3& corner : {Vec3{100, 5, 200}, {90, 5, 200}, {100, 5, 210}}) {
            EXPECT_TRUE(shows(corner)) << corner.x << " " << corner.z;
        }
        // The model is kept out of the normal drawing while the surface stands in for it.
        EXPECT_TRUE(part_surfaces[0].part->is(SceneFrame::not_listed));
        room_deactivate(room);
        // Emptied first, so that anything found afterwards was drawn by a sleeping room. The next
        // visit's wait also depends on an empty list.
        renderer->vertices.clear();
        part_surface_draw();
        EXPECT_TRUE(renderer->vertices.empty());
    }
    part_surface_shutdown();
}

}  // namespace
