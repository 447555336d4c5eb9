// Moves, turns and attaches objects over several frames as scripts ask.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/linked_list.h"
#include "title/system/released.h"

namespace title {

/// Room item that follows an object.
struct InstanceBinding {
    Ptr<RoomInstance> item;
    Ptr<NamedObject> object;  // that the item follows; null for a free entry
    u8 unknown_8[8];
    Mat4 relative;  // the item's place below the object when they were joined
};
static_assert(sizeof(InstanceBinding) == 80);

/// Room item that follows another one.
struct InstancePair {
    Ptr<RoomInstance> item;
    Ptr<RoomInstance> target;  // that the item follows; null for a free entry
    u8 unknown_8[8];
    Mat4 relative;  // the item's place below the target when they were joined
    Mat4 change;    // the identity when they are joined
};
static_assert(sizeof(InstancePair) == 144);

/// Motion that a script gives to a frame or a room item.
struct ObjectMotion {
    ListNode node;           // in the motions of a LevelSlot
    Ptr<SceneFrame> frame;   // null for the motion of a room item
    Ptr<RoomInstance> item;  // null for the motion of a frame
    u8 unknown_20[12];
    Mat4 start;     // the frame's place below its parent when the motion was made
    Vec3 position;  // present place
    Vec3 move_goal;
    f32 move_value;  // speed or length of the move
    Vec3 angles;     // present rotation in radians
    Vec3 turn_goal;  // radians
    f32 turn_value;  // given with the goal, radians
    u8 unknown_152[8];
};
static_assert(sizeof(ObjectMotion) == 160);

/// Moves, turns and attaches all that has motion records, once per frame. How fast, only the game's own code knows.
inline constexpr Original<void()> object_motion_update{0x0014E640};

/// Step of that: places the item with which an InstancePair or InstanceBinding begins.
inline constexpr Original<void(Ptr<RoomInstance>& attachment, const Mat4& relative, const Mat4& target)>
    object_motion_apply_attachment{0x0014E560};

// A motion belongs to an item of a room or, without one, to a frame. A second call changes the motion that there is.

void object_motion_set_move(Ptr<RoomInstance> item, Ptr<SceneFrame> frame, const Vec3& goal, f32 value);
/// Takes angles in radians.
void object_motion_set_turn(Ptr<RoomInstance> item, Ptr<SceneFrame> frame, const Vec3& goal, f32 value);

/// Ends a motion. What moved stays where it is.
void object_motion_remove(Ptr<RoomInstance> item, Ptr<SceneFrame> frame);

/// Places the item's frame, or else the given one; the angles are degrees.
void object_motion_place(Ptr<RoomInstance> item, Ptr<SceneFrame> frame, f32 x, f32 y, f32 z, f32 angle_x, f32 angle_y,
                         f32 angle_z);

/// Let an item follow an object, or another item, from now on, as it stands to it. Ten can do so of each kind.
void object_motion_bind(Ptr<RoomInstance> item, Ptr<NamedObject> object);
void object_motion_pair(Ptr<RoomInstance> item, Ptr<RoomInstance> target);

/// Ends all attachments, at the start of a level.
u32 object_motion_reset();

/// A level has no motions at first.
Ptr<LevelSlot> object_motion_list_reset(Ptr<LevelSlot> slot);

/// Ends the motions of a level.
void object_motion_list_release(Ptr<LevelSlot> slot);

/// No object plays a sound at first.
u32 object_sound_list_clear();

inline constexpr Ptr<b8> follow_camera_is_frozen{0x356588};  // cleared at the start of each update
inline constexpr Array<InstancePair, 10> instance_pairs{held<0x356FA0>};
inline constexpr Array<InstanceBinding, 10> instance_bindings{held<0x357540>};

}  // namespace title
