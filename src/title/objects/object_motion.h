// Moves, turns and attaches objects over several frames as scripts ask.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/linked_list.h"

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

inline constexpr Ptr<bool> follow_camera_is_frozen{0x356588};       // cleared at the start of each update
inline constexpr Ptr<InstancePair> instance_pairs{0x356FA0};        // 10 entries
inline constexpr Ptr<InstanceBinding> instance_bindings{0x357540};  // 10 entries
inline constexpr Ptr<u32> motion_state_word{0x357860};              // cleared at level set-up; its use is not settled

/// Cleared at the start of each update; its use is not settled.
inline constexpr Ptr<bool> motion_state_flag{0x3578B0};

/// Empties the two attachment tables and the module's flags at level set-up.
inline constexpr Original<u32()> object_motion_reset{0x0014E0E0};

/// Empties a level slot's list of motion records and returns the slot.
inline constexpr Original<Ptr<LevelSlot>(Ptr<LevelSlot> slot)> object_motion_list_reset{0x0014E120};

/// Frees every motion record of a level slot.
inline constexpr Original<void(Ptr<LevelSlot> slot)> object_motion_list_release{0x0014E130};

/// Places an instance's frame, or else the given frame, at a position with a rotation.
inline constexpr Original<void(Ptr<RoomInstance> instance, Ptr<SceneFrame> frame, f32 x, f32 y, f32 z, f32 angle_x,
                               f32 angle_y, f32 angle_z)>
    object_motion_place{0x0014E160};

/// Lets an instance follow an object from now on, keeping its present placement to it.
inline constexpr Original<void(Ptr<RoomInstance> instance, Ptr<NamedObject> target)> object_motion_bind{0x0014E200};

/// Lets one instance follow another from now on, keeping their present placement.
inline constexpr Original<void(Ptr<RoomInstance> instance, Ptr<RoomInstance> target)> object_motion_pair{0x0014E340};

/// Sets an attached frame's matrix from its relative matrix and the target's world matrix.
inline constexpr Original<void(Ptr<void> entry, const Mat4& relative, const Mat4& target)>
    object_motion_apply_attachment{0x0014E560};

/// Moves, turns and attaches all objects that have motion records, once per frame.
inline constexpr Original<void()> object_motion_update{0x0014E640};

/// Makes or changes the move of an instance or frame toward a position.
inline constexpr Original<void(Ptr<RoomInstance> instance, Ptr<SceneFrame> frame, const Vec3& position, f32 value)>
    object_motion_set_move{0x0014F180};

/// Makes or changes the second kind of move of an instance or frame; callers pass radians.
inline constexpr Original<void(Ptr<RoomInstance> instance, Ptr<SceneFrame> frame, const Vec3& angles, f32 value)>
    object_motion_set_turn{0x0014F230};

/// Ends the scripted motion of an instance or frame and keeps the place it reached.
inline constexpr Original<void(Ptr<RoomInstance> instance, Ptr<SceneFrame> frame)> object_motion_remove{0x0014F2F0};

/// Empties the list of object sounds.
inline constexpr Original<u32()> object_sound_list_clear{0x0014F3B0};

}  // namespace title
