// Moves a character through the world for one frame: he slides along what he touches and learns what it was.
#pragma once

#include "guest/guest.h"
#include "title/collision/collision_query.h"
#include "title/records.h"

namespace title {

/// Request and result of moving a character for one frame.
struct CharacterMoveRecord {
    enum Result : u32 {
        on_firm_ground = 0x2,
        touched_something = 0x20,
        blocked_by_wall = 0x40,
        on_passable_ground = 0x100,  // with the flag passable_surface
        stands_on_ground = on_firm_ground | on_passable_ground,
        touched_surface = 0x200,  // whose triangle is known
    };

    u32 request_flags;  // bit 3: moves by `move`; the hero uses 57
    Vec3 move;          // of this frame
    f32 step_share;     // part of the body's height that a step may have
    f32 half_width;
    f32 half_depth;
    u8 unknown_28[36];
    u32 result_flags;
    u8 unknown_68[88];
    Vec3 wall_normal;              // with result 0x40; y is not used
    Mat4 ground_world;             // place of what he stands on
    Ptr<SceneFrame> ground_frame;  // null for plain ground
    Ptr<NamedObject> ground_object;
    CollisionHit ground_triangle;  // triangle of the surface that was hit
    u8 unknown_304[16];
    f32 steepest_ground;  // radians
    u8 unknown_324[8];
    Callback<bool(Ptr<ContactNotice> notice)> on_contact;
    Ptr<GatherBuffer> colliders;  // gathered by the caller; null: the move gathers by itself
    s32 pass_limit;               // 0: 5
    Ptr<ListNode> volumes;        // of the room, EntityVolume records
    u8 unknown_348[4];
};
static_assert(sizeof(CharacterMoveRecord) == 352);

/// One pass of moving a character and sliding along what he meets. More may follow.
struct MovementPass {
    Ptr<Mat4> placement;  // of the mover; moved by the pass
    Vec3 move;            // of this pass
    Ptr<VolumeDef> body;  // of the mover
    Vec3 half_extents;
    Vec3 centre;  // of the body, in the mover's space
    u8 unknown_44[4];
    f32 step_share;  // from the CharacterMoveRecord
    s32 pass_limit;
    b8 has_contact;  // sets 0x20 in the result
    u8 unknown_57[7];
    b8 has_second_contact;  // sets 0x200 in the result: a surface was hit, and its triangle is known
    u8 unknown_65[3];
};
static_assert(offsetof(MovementPass, has_second_contact) == 64);

/// Moves a body by one piece of its way and lets it slide along what it touches.
inline constexpr Original<void(CharacterMoveRecord& record, MovementPass& pass)> movement_slide_run{0x000DB080};

/// Moves a character by one frame's way through the world and reports what he touched.
inline constexpr Original<void(Ptr<ActorRecord> mover, Mat4& matrix, CharacterMoveRecord& record)> movement_step_run{
    0x000DBE40};

}  // namespace title
