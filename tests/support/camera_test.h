// A hero in a room with walls, and the camera that follows him.
#pragma once

#include "support/heap_test.h"
#include "title/actors/actor_record.h"
#include "title/camera/camera_manager.h"
#include "title/camera/follow_camera.h"
#include "title/camera/follow_camera_placement.h"
#include "title/collision/collision_tree_build.h"
#include "title/files/resource_cache.h"
#include "title/hero/controller.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/level_files/level_object_loader.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/frame_clock.h"

// Builds by hand the little world that the follow camera needs: an active room, a hero with a
// controller, a pad with its controls, and a view camera. A test adds blocks, calls start_camera,
// and then moves the hero with step, which also runs the camera manager, before it reads the
// result from eye. Room, pad and clocks are the title's own globals, so the camera code finds them
// as in play.
class CameraTest : public HeapTest {
  protected:
    void SetUp() override {
        using namespace title;
        HeapTest::SetUp();
        start_resource_cache();
        *frame_stamp = 1;
        // Node types are registered before the first node is made from them; add_block relies on
        // the model type as well.
        node_type_start_module();
        camera_node_register_type();
        *model_node_type = node_type_register({});

        room = heap_new<RoomRecord>();
        room->frame = scene_frame_create(GuestText("hall"), 0, sizeof(SceneFrame));
        // Each block takes the next of these entries, so a test may add at most eight.
        room->instances = heap_new<RoomInstance>(8);
        // The hall is its own only neighbour, so code that goes through the neighbours meets its
        // blocks.
        room->neighbours[0] = {room, 0};
        room->neighbour_count = 1;
        room->is_active = true;
        level_rooms[0] = *current_room = room;
        *room_count = 1;

        *root_object = heap_new<NamedObject>();
        *active_pad = heap_new<InputDevice>();
        (*active_pad)->controls = heap_new<InputControl>(PadControl::count);
        *move_vertical_control = PadControl::left_stick_y;
        *camera_swing_control = PadControl::right_stick_x;
        *camera_zoom_control = PadControl::right_stick_y;
        *camera_centre_control = PadControl::right_stick;
        *look_start_control = *look_hold_control = PadControl::left_trigger;

        hero = heap_new<ActorRecord>();
        hero->half_extents = hero->volume.half_extents = {30, 60, 30};
        // With the centre 60 up and a half height of 60, the volume reaches from 0 to 120 above
        // the frame, whose origin is thus at the hero's feet.
        hero->volume.centre = {0, 60, 0};
        hero->frame = scene_frame_create(GuestText("hero"), 0, sizeof(SceneFrame));
        hero->controller = heap_new<HeroController>();
        controller().state = HeroState::on_foot;
        scene_frame_attach(room->frame, hero->frame, SceneLink::is_visitor);
        *hero_actor = hero;
        *view_camera = camera_node_create(GuestText("view"));
    }

    title::HeroController& controller() const { return *hero->controller.as<title::HeroController>(); }
    // Takes the title's variable that names a control, so it follows the assignments made in
    // SetUp. The result is a reference: assigning to it moves the stick.
    f32& stick(Ptr<title::PadControl> control) const { return title::pad_control(control).value; }

    /// A block of stone between two corners.
    void add_block(const Vec3& low, const Vec3& high) {
        using namespace title;
        const auto vertices = heap_new<CollisionSourceVertex>(8);
        for (u32 i = 0; i < 8; ++i) {
            // The bits of the index choose the corner: 1 for high x, 2 for high y, 4 for high z.
            // Corner 5 is therefore high x, low y, high z.
            vertices[i].position = {i & 1 ? high.x : low.x, i & 2 ? high.y : low.y, i & 4 ? high.z : low.z};
        }
        // Low and high side of x, then of y, then of z. The corners go round each side so that the
        // cross product of the first two edges points out of the block; another order would turn a
        // face inwards.
        constexpr u16 sides[6][4] = {{0, 4, 6, 2}, {1, 3, 7, 5}, {0, 1, 5, 4},
                                     {2, 6, 7, 3}, {0, 2, 3, 1}, {4, 5, 7, 6}};
        const auto triangles = heap_new<CollisionTriangle>(12);
        for (u32 i = 0; i < 6; ++i) {
            // Cuts each side along the diagonal from its first to its third corner: 0, 4, 6, 2
            // becomes 0, 4, 6 and 0, 6, 2.
            triangles[2 * i] = {{sides[i][0], sides[i][1], sides[i][2]}, 0};
            triangles[2 * i + 1] = {{sides[i][0], sides[i][2], sides[i][3]}, 0};
        }
        const auto model = heap_new<ModelResource>();
        model->collision = collision_tree_build(12, triangles, 8, vertices);
        const auto block =
            scene_frame_create(GuestText("block"), *model_node_type, sizeof(ModelInstance)).as<ModelInstance>();
        block->file = heap_new<ResourceRecord>();
        // Marked as loaded with its data in place, so the model needs no file.
        block->file->state = ResourceRecord::loaded;
        block->file->data = model;
        scene_frame_attach(room->frame, block, 0);
        RoomInstance& instance = room->instances[room->instance_count++];
        instance.frame = block;
        // The sphere around the block has half its diagonal as radius. Corners (0, 0, 0) and (20,
        // 20, 10) are 30 apart, which gives the centre (10, 10, 5) and the radius 15.
        instance.world_centre = (low + high) * 0.5f;
        instance.radius = static_cast<f32>(distance(low, high) / 2);
    }

    /// One step of the game, in which the hero goes to a place and looks along his way.
    void step(const Vec3& place) {
        using namespace title;
        ++*frame_stamp;
        *game_clock += 1.0f / 60;
        Mat4 matrix = scene_frame_world(hero->frame);
        // Measured from where the hero still stands, so it must come before the matrix is
        // replaced.
        const Vec3 way = place - matrix.translation();
        stick(move_vertical_control) = length(way) > 0.01 ? 1 : 0;
        // For a way of 0.01 or less the hero keeps his old matrix, and with it both his place and
        // the direction he faces.
        if (length(way) > 0.01) {
            const Vec3 ahead = normalised(Vec3{way.x, 0, way.z});
            // The third row looks ahead and the first lies level at a right angle to it. A way
            // along x gives the rows (0, 0, -1), (0, 1, 0) and (1, 0, 0).
            matrix = {
                {{ahead.z, 0, -ahead.x, 0}, {0, 1, 0, 0}, {ahead.x, 0, ahead.z, 0}, {place.x, place.y, place.z, 1}}};
        }
        // The hero moves before the camera manager runs, so that the camera answers to this step's
        // place.
        scene_frame_move(hero->frame, matrix);
        camera_manager_update();
    }

    // Starts the manager, places the camera and runs one update, without advancing the frame stamp
    // or the clock as step does. Blocks that should count for the first view must be added before.
    void start_camera() {
        using namespace title;
        camera_manager_start();
        follow_camera_place();
        camera_manager_update();
    }

    static Vec3 eye() { return title::scene_frame_world(*title::view_camera).translation(); }

    Ptr<title::RoomRecord> room;
    Ptr<title::ActorRecord> hero;
};
