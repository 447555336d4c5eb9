// Plays the reaction to a hit: thrown back, shocked or merely shaken.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Scratch area of the state in which the hero reacts to a hit. More may follow.
struct HeroHitState {
    enum Kind : u8 {
        thrown_back = 0,
        waiting = 1,  // on moving ground, for the end of his animation
        shocked = 2,
        pushed_by_shock = 3,
        plain = 10,
    };

    Mat4 start_pose;
    Vec3 throw_direction;    // unit vector
    f32 throw_acceleration;  // along the direction
    f32 throw_time;          // 0 to 1; -1: no place to land was found
    u8 unknown_84[4];
    f32 throw_speed;  // at the start
    f32 start_height;
    f32 landing_height;
    Vec3 turn_axis;
    f32 turn_angle;
    u8 phase;  // 0 at the start
    Kind kind;
    f32 curve_height;     // last value of shock_heights
    f32 playback_factor;  // 0.25 to 1
    Vec3 hit_direction;   // of a shock
    u8 unknown_140[4];
    Mat4 pose_on_ground;           // his place in the space of ground_frame
    Ptr<SceneFrame> ground_frame;  // that he will land on and that may move; null: none
    u8 unknown_212[12];
    Mat4 ground_start;  // its place at the start
};
static_assert(offsetof(HeroHitState, ground_start) == 224);

/// Returns the height of the shock curve at the current frame of the hero's animation.
f64 hero_hit_reaction_sample_height(Ptr<ActorRecord> hero);

/// Plays the reaction to a hit and ends it in HeroState::start_on_foot, or in the collapse when no health is left.
void hero_hit_reaction_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

}  // namespace title
