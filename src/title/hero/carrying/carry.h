// Lets the hero carry an object and put it into a socket, set it down or throw it.
#pragma once

#include "guest/guest.h"
#include "title/hero/animations.h"
#include "title/records.h"

namespace title {

/// Scratch area of the state in which the hero carries an object. More may follow.
struct HeroCarryState {
    enum Phase : u8 {
        standing = 0,
        walking = 1,
        put_into_socket_start = 2,
        putting_into_socket = 3,
        taking_up = 10,
        throw_start = 20,
        throwing = 21,
        set_down_start = 30,
        setting_down = 31,
    };
    /// A living object goes into a socket, and frees itself when he holds it for too long.
    enum Kind : u8 { living = 0, plain = 1 };

    Ptr<ActorRecord> object;  // that he carries; its controller is a PropStateRecord
    u8 unknown_4[12];
    Mat4 hero_pose;  // where he stood when the object was found
    Phase phase;
    u8 unknown_81[15];
    Mat4 object_start;
    Mat4 object_end;  // at the end of the take-up
    Vec3 turn_axis;   // from the object's direction to the wanted one
    f32 turn_angle;
    Vec3 slide;     // way of the object to him during the take-up
    f32 speed;      // units in a second
    u32 gait;       // 0 to 3
    u32 next_gait;  // taken when it was wanted in two frames
    HeroModel gait_model;
    u32 unknown_268;  // 0 when he begins to walk
    b8 walks_slowly;  // limits the speed and leaves only gaits 0 and 2
    u8 pause;         // frames before he moves
    u8 unknown_274[14];
    Mat4 end_pose;  // of a placement or set-down
    Mat4 start_pose;
    Mat4 pose_difference;  // end_pose minus start_pose, element by element
    Ptr<NamedObject> socket;
    u8 unknown_484;  // 0 when he begins to put the object down
    Kind kind;
    f32 hold_time;  // seconds; above 0 he may throw it; below 0 the object frees itself
    u8 unknown_492[4];
    s32 grip_node;   // of the object's model
    u8 escape_step;  // 0 to 3
    f32 escape_delay;
};
static_assert(offsetof(HeroCarryState, escape_delay) == 504);

/// Binds the object to the hero and starts the animation that takes it up.
void hero_carry_enter(Ptr<ActorRecord>, Ptr<HeroController> controller);

/// Runs the carrying of an object by phases: take up, walk, put into a socket, throw or set down.
void hero_carry_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Lets the object fall that he still holds when somebody catches him or knocks him down.
void hero_carry_drop(const HeroCarryState& carry);

inline constexpr Text plain_object_type{0x205754, "crate"};  // type of carried objects that fit into no socket

}  // namespace title
