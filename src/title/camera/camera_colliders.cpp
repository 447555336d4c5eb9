// The list of what could stand between the camera and the hero, made anew in each frame.
#include "title/camera/camera_colliders.h"

#include <algorithm>

#include "title/actors/actor_record.h"
#include "title/camera/camera_manager.h"
#include "title/camera/camera_push_out.h"
#include "title/camera/follow_camera.h"
#include "title/camera/follow_camera_placement.h"
#include "title/level_files/level_object_loader.h"
#include "title/objects/named_objects.h"
#include "title/objects/shown_as.h"
#include "title/rooms/room_table.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/list_records.h"
#include "title/system/text_compare.h"

namespace title {

// Collects models and spheres near the camera's line into a list of pointers with a parallel array
// of kinds. Gathering lays a sphere around the stretch from anchor to camera, walks the nearby
// rooms and tests bounding spheres against it. What passes is appended at the shared count, so a
// fresh list needs a release first. A sphere entry holds a NamedObject cast to a frame pointer, so
// its kind must be read before the pointer is used.
static void add(Ptr<SceneFrame> collider, CameraColliderKind kind) {
    constexpr u32 limit = 1000, chunk = 32;
    u32& count = *camera_collider_count;
    // A full list silently drops further entries, which also keeps the index inside
    // camera_collider_kinds.
    if (count == limit) {
        return;
    }
    // Memory grows at counts of 0, 32, 64 and so on: the 33rd entry finds a count of 32 and makes
    // room for 64. This works only while the count rises by one at a time.
    if (count % chunk == 0) {
        const TemporaryMemory upper_region;
        const auto grown = heap_resize_uncleared(*camera_colliders, (count + chunk) * sizeof(collider));
        // The old list and count stay as they were, so this entry is lost but the next one tries
        // to grow again.
        if (!grown) {
            return;
        }
        *camera_colliders = grown.as<Ptr<SceneFrame>>();
    }
    (*camera_colliders)[count] = collider;
    camera_collider_kinds[count] = kind;
    ++count;
}

bool camera_collider_is_stairs_wall(Ptr<char> name) {
    return name && std::ranges::any_of(std::initializer_list<Ptr<char>>{stairs_wall_1_name, stairs_wall_2_name,
                                                                        Text{0x1FAB5C, "stairs wall 3"},
                                                                        Text{0x1FAB40, "stairs wall 4"}},
                                       [name](Ptr<char> wall) { return text_equals(name, wall); });
}

/// In the tall staircase only its walls count.
static void add_model(Ptr<SceneFrame> model) {
    if (!*camera_is_in_stairs || camera_collider_is_stairs_wall(model->name)) {
        add(model, CameraColliderKind::model);
    }
}

// Compares squares to spare a root. Spheres that only touch do not overlap: radii of 3 and 4 at a
// distance of 7 give 49 < 49.
static bool overlap(const Vec3& centre_a, f32 radius_a, const Vec3& centre_b, f32 radius_b) {
    const f32 reach = radius_a + radius_b;
    return distance_squared(centre_a, centre_b) < reach * reach;
}

GUEST_FUNCTION(sub_00012290, camera_colliders_gather_instances);
void camera_colliders_gather_instances(Ptr<RoomRecord> room, const Vec3& centre, f32 radius) {
    for (const RoomInstance& instance : items(room->instances, room->instance_count)) {
        if (instance.frame && !instance.frame->is(SceneFrame::hidden) &&
            overlap(instance.world_centre, instance.radius, centre, radius)) {
            add_model(instance.frame);
        }
    }
}

/// Whether the camera goes around an object. What its class stands for, only the level files tell.
static bool blocks_camera(const NamedObject& object) {
    constexpr Number largest_sphere_collider{0x1FAB3C, 400};  // objects with a larger radius do not block the camera
    const u8 number = object.class_number;
    return (number == 1 || number == 2 || number == 25 || number == 99) &&
           !(object.flags & (NamedObject::switched_off | NamedObject::frozen)) &&
           object.half_extents.y <= largest_sphere_collider;
}

// Walks the table of named objects whatever the room, skipping empty slots. An object's origin is
// the centre of its sphere and half_extents.y the radius.
GUEST_FUNCTION(sub_00012170, camera_colliders_gather_objects);
void camera_colliders_gather_objects(Ptr<RoomRecord> /* any */, const Vec3& centre, f32 radius) {
    if (*current_level == Level::winglock_flight) {
        return;
    }
    for (const Ptr<NamedObject> object : named_objects.first(*named_object_count)) {
        if (object && object->frame && blocks_camera(*object) &&
            overlap(scene_frame_world(object->frame).translation(), object->half_extents.y, centre, radius)) {
            add(object.as<SceneFrame>(), CameraColliderKind::sphere);
        }
    }
}

// Children are tested even if their parent is no model or lies out of reach. The centre is stored
// relative to the frame, so it is brought into world space before the test.
GUEST_FUNCTION(sub_000123D0, camera_colliders_gather_frames);
void camera_colliders_gather_frames(Ptr<SceneFrame> frame, const Vec3& centre, f32 radius) {
    if (frame->type == *model_node_type &&
        overlap(transform(frame->centre.xyz(), scene_frame_world(frame)), frame->radius, centre, radius)) {
        add_model(frame);
    }
    scene_frame_for_each_child(frame, 0,
                               [&](Ptr<SceneFrame> child) { camera_colliders_gather_frames(child, centre, radius); });
}

/// The models of objects that are shown, but not the hero's own.
static void gather_shown_objects(const ListHead& objects, const Vec3& centre, f32 radius) {
    for (const Ptr<NamedObject> object : records<NamedObject>(objects)) {
        if (object->shown == ShownAs::shape && object->class_number != ObjectClass::camera_passes &&
            object != *camera_target && object->frame) {
            camera_colliders_gather_frames(object->frame, centre, radius);
        }
    }
}

GUEST_FUNCTION(sub_00012530, camera_colliders_gather);
void camera_colliders_gather() {
    constexpr Number margin{0x1FABA8, 200};
    constexpr u32 greatest_depth = 2;
    if (!*camera_room) {
        return;
    }
    const Vec3 &anchor = camera_anchor->xyz(), &position = camera_position->xyz();
    // With anchor and camera 600 apart the radius is 500, so the sphere reaches 200 beyond both
    // ends.
    const f32 radius = static_cast<f32>(distance(anchor, position) * 0.5 + margin);
    const Vec3 centre = (anchor + position) * 0.5f;
    for (const RoomNeighbour& neighbour : std::span((*camera_room)->neighbours, (*camera_room)->neighbour_count)) {
        const Ptr<RoomRecord> room = neighbour.room;
        if (neighbour.depth > greatest_depth) {
            continue;
        }
        // Static models count only in active rooms, while shown objects are taken from inactive
        // ones too.
        if (room->is_active) {
            camera_colliders_gather_instances(room, centre, radius);
        }
        gather_shown_objects(room->updated_objects, centre, radius);
        gather_shown_objects(room->idle_objects, centre, radius);
    }
    camera_colliders_gather_objects(*camera_room, centre, radius);  // of all rooms; once for each would repeat them
}

// Pointer and count must be cleared together: with a count of 5 left over, the next add would not
// allocate and would write through a null list.
GUEST_FUNCTION(sub_00012640, camera_colliders_release);
void camera_colliders_release() {
    heap_free(*camera_colliders);
    *camera_colliders = nullptr;
    *camera_collider_count = 0;
}

}  // namespace title
