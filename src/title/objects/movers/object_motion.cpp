// Keeps what scripts have set in motion, and what follows something else.
#include "title/objects/movers/object_motion.h"

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/hero/controller.h"
#include "title/hero/walking/animated_moves.h"
#include "title/maths/angles.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/scalar_math.h"
#include "title/objects/named_objects.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/object_sound.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/list_records.h"
#include "title/system/released.h"

namespace title {

namespace {

/// A motion ends when its frame has gone.
const Holder motions{[] {
    for (LevelSlot& slot : level_slots.first(*level_slot_count)) {
        for (const Ptr<ObjectMotion> motion : records<ObjectMotion>(slot.motions)) {
            forget_released(*motion);
            if (!motion->frame && !motion->item) {
                list_node_unlink(motion->node);
                heap_free(motion);
            }
        }
    }
}};

Ptr<ObjectMotion> find_motion(Ptr<RoomInstance> item, Ptr<SceneFrame> frame) {
    for (const Ptr<ObjectMotion> motion : records<ObjectMotion>((*current_level_slot)->motions)) {
        if (item ? motion->item == item : motion->frame == frame) {
            return motion;
        }
    }
    return nullptr;
}

Ptr<ObjectMotion> make_motion(Ptr<RoomInstance> item, Ptr<SceneFrame> frame) {
    const ObjectMemory memory;
    const auto motion = heap_new<ObjectMotion>();
    if (motion) {
        motion->item = item;
        motion->frame = frame;
        if (frame) {
            scene_frame_get_local_matrix(frame, &motion->start);
        }
    }
    return motion;
}

/// Finds or makes a motion and puts it first in the list; null when there is no memory.
Ptr<ObjectMotion> take_motion(Ptr<RoomInstance> item, Ptr<SceneFrame> frame) {
    Ptr<ObjectMotion> motion = find_motion(item, frame);
    if (!motion && !(motion = make_motion(item, frame))) {
        return nullptr;
    }
    ListNode& node = motion->node;
    list_node_unlink(node);
    list_node_insert((*current_level_slot)->motions, node, motion);
    return motion;
}

void keep_place(RoomInstance& item, const Mat4& world) {
    for (int row = 0; row < 4; ++row) {
        item.placement[row] = world.axis(row);
    }
}

void place(RoomInstance& item, const Mat4& world) {
    if (item.frame) {
        scene_frame_place(item.frame, world);
    } else {
        keep_place(item, world);
    }
}

/// The entry that an item has already, as scripts attach the same one again and again, or a free one; null: none.
template <class Attachment, u32 length, class Target>
Ptr<Attachment> find_entry(Array<Attachment, length> table, Ptr<RoomInstance> item, Ptr<Target> Attachment::*target) {
    auto entry = std::ranges::find(table, item, &Attachment::item);
    if (entry == table.end()) {
        entry = std::ranges::find(table, nullptr, target);
    }
    return entry != table.end() ? Ptr<Attachment>::of(*entry) : nullptr;
}

}  // namespace

// Motions

GUEST_FUNCTION(sub_0014F180, object_motion_set_move);
void object_motion_set_move(Ptr<RoomInstance> item, Ptr<SceneFrame> frame, const Vec3& goal, f32 value) {
    if (const Ptr<ObjectMotion> motion = take_motion(item, frame)) {
        motion->move_goal = goal;
        motion->move_value = value;
    }
}

GUEST_FUNCTION(sub_0014F230, object_motion_set_turn);
void object_motion_set_turn(Ptr<RoomInstance> item, Ptr<SceneFrame> frame, const Vec3& goal, f32 value) {
    if (const Ptr<ObjectMotion> motion = take_motion(item, frame)) {
        motion->turn_goal = goal;
        motion->turn_value = value;
    }
}

GUEST_FUNCTION(sub_0014F2F0, object_motion_remove);
void object_motion_remove(Ptr<RoomInstance> item, Ptr<SceneFrame> frame) {
    Ptr<ObjectMotion> motion = find_motion(item, frame);
    if (!motion && item) {  // the game's own code gives the frame of what the hero lifts in the item's place
        motion = find_motion(nullptr, item.as<SceneFrame>());
        item = nullptr;
    }
    if (!motion) {
        return;
    }
    if (item && item->frame) {
        keep_place(*item, scene_frame_world(item->frame));
    }
    list_node_unlink(motion->node);
    heap_free(motion);
}

GUEST_FUNCTION(sub_0014E120, object_motion_list_reset);
Ptr<LevelSlot> object_motion_list_reset(Ptr<LevelSlot> slot) {
    slot->motions = {};
    return slot;
}

GUEST_FUNCTION(sub_0014E130, object_motion_list_release);
void object_motion_list_release(Ptr<LevelSlot> slot) {
    while (const Ptr<ListNode> node = slot->motions.first) {
        list_node_unlink(*node);
        heap_free(node);
    }
}

GUEST_FUNCTION(sub_0014E160, object_motion_place);
void object_motion_place(Ptr<RoomInstance> item, Ptr<SceneFrame> frame, f32 x, f32 y, f32 z, f32 angle_x, f32 angle_y,
                         f32 angle_z) {
    const auto radians = [](f32 degrees) { return static_cast<f32>(degrees * radians_per_degree); };
    Mat4 world = identity;
    mat4_set_euler_angles(world, radians(angle_x), radians(angle_y), radians(angle_z));
    world.translation() = {x, y, z};
    if (item && (item->frame || !frame)) {
        place(*item, world);
    } else {
        scene_frame_place(frame, world);
    }
}

// Attachments

GUEST_FUNCTION(sub_0014E200, object_motion_bind);
void object_motion_bind(Ptr<RoomInstance> item, Ptr<NamedObject> object) {
    if (const auto entry = find_entry(instance_bindings, item, &InstanceBinding::object)) {
        entry->item = item;
        entry->object = object;
        entry->relative = room_instance_world(*item) * rigid_inverse(scene_frame_world(object->frame));
    }
}

GUEST_FUNCTION(sub_0014E340, object_motion_pair);
void object_motion_pair(Ptr<RoomInstance> item, Ptr<RoomInstance> target) {
    if (const auto entry = find_entry(instance_pairs, item, &InstancePair::target)) {
        entry->item = item;
        entry->target = target;
        entry->relative = room_instance_world(*item) * rigid_inverse(room_instance_world(*target));
        entry->change = identity;
    }
}

constexpr Ptr<b8> motion_state_flag{0x3578B0};   // cleared at the start of each update; its use is not settled
constexpr Ptr<u32> motion_state_word{0x357860};  // cleared at level set-up; its use is not settled

GUEST_FUNCTION(sub_0014E0E0, object_motion_reset);
u32 object_motion_reset() {
    std::ranges::fill(instance_pairs, InstancePair{});
    std::ranges::fill(instance_bindings, InstanceBinding{});
    *follow_camera_is_frozen = false;
    *motion_state_flag = false;
    *motion_state_word = 0;
    return 0;
}

GUEST_FUNCTION(sub_0014F3B0, object_sound_list_clear);
u32 object_sound_list_clear() {
    std::ranges::fill(items(playing_object_sounds, 2), ListHead{});
    return 0;
}

// The update of a title that lacks the game's own: values are speeds, in units or radians a second.

static void place_attached(Ptr<Ptr<RoomInstance>> attachment, const Mat4& relative, const Mat4& target) {
    place(**attachment, relative * target);
}
GUEST_SUBSTITUTE(sub_0014E560, place_attached);

/// Takes a vector one frame nearer to its goal, or there at once without a speed. Returns whether it has arrived.
static bool approach(Vec3& now, const Vec3& goal, f32 speed) {
    const f64 step = speed * *frame_duration, left = distance(now, goal);
    const bool arrives = speed <= 0 || left <= step;
    now = arrives ? goal : now + (goal - now) * static_cast<f32>(step / left);
    return arrives;
}

/// Moves and turns by one frame; returns whether the motion is at its end.
static bool take_step(ObjectMotion& motion) {
    const bool has_moved = approach(motion.position, motion.move_goal, motion.move_value);
    const bool has_turned = approach(motion.angles, motion.turn_goal, motion.turn_value);
    const Ptr<SceneFrame> frame = motion.item ? motion.item->frame : motion.frame;
    if (frame) {
        Mat4 turn = identity;
        mat4_set_euler_angles(turn, motion.angles.x, motion.angles.y, motion.angles.z);
        Mat4 place = turn * (motion.item ? room_instance_placement(*motion.item) : motion.start);
        place.translation() += motion.position;
        if (motion.item) {
            scene_frame_place(frame, place);
        } else {
            scene_frame_set_local_matrix(frame, place);
        }
    }
    return has_moved && has_turned;
}

/// The hero stays where he hangs from what has moved, or where he holds on to it.
static void carry_hero() {
    const Ptr<SceneFrame> support = *hero_support;
    const Ptr<Mat4> placement = *hero_support_placement;
    if (*hero_actor && support && placement) {
        const Mat4& world = scene_frame_world(support);
        if (support->stamp == *frame_stamp) {
            scene_frame_move((*hero_actor)->frame, *placement * world);
        }
    }
}

static void update() {
    *follow_camera_is_frozen = false;
    *motion_state_flag = false;
    for (const Ptr<ObjectMotion> motion : records<ObjectMotion>((*current_level_slot)->motions)) {
        // Items go back to where they were when their room is loaded, so their motions stay.
        if (take_step(*motion) && !motion->item && motion->frame != *hero_support) {
            list_node_unlink(motion->node);
            heap_free(motion);
        }
    }
    for (InstancePair& pair : instance_pairs) {
        if (pair.target) {
            object_motion_apply_attachment(pair.item, pair.relative * pair.change, room_instance_world(*pair.target));
        }
    }
    for (InstanceBinding& binding : instance_bindings) {
        if (binding.object) {
            object_motion_apply_attachment(binding.item, binding.relative, scene_frame_world(binding.object->frame));
        }
    }
    carry_hero();
}
GUEST_SUBSTITUTE(sub_0014E640, update);

}  // namespace title
