// Moves the hero while he jumps or falls, until he lands, hangs on a ledge or collapses.
#pragma once

#include "guest/guest.h"
#include "title/hero/animations.h"
#include "title/obstacles/colliders.h"
#include "title/records.h"

namespace title {

/// Jump or throw that starts HeroState::airborne; third argument of hero_airborne_enter.
struct AirborneRequest {
    enum Kind : u8 { running_jump = 1, throw_off = 2 };  // an object throws him off

    Kind kind;
    u8 launch;       // of a throw: 1 or 2, as in the EffectTimer
    f32 strength;    // -1 for a jump
    Vec3 direction;  // of a throw
};
static_assert(sizeof(AirborneRequest) == 20);

/// Scratch area of the hero's jump and fall. More may follow.
struct HeroAirborneState {
    enum Phase : u8 {
        jumping_off = 0,
        in_air = 1,
        rolling = 2,  // after a hard landing
    };

    /// What a frame has come to.
    enum Result : u8 {
        goes_on = 0,
        has_ended = 1,
        hangs = 2,      // from a ledge
        collapses = 3,  // no health is left
    };

    enum Kind : u8 {
        jump_at_edge = 0,
        first_launch = 1,  // an object throws him, as in the EffectTimer
        second_launch = 2,
    };

    Phase phase;
    Vec3 velocity;
    GatherBuffer colliders;  // copy of the controller's, made in each frame
    Vec3 position;           // where the hero's frame is put
    Vec3 start_root;         // place of node 0 of his model at the start
    u8 unknown_9056[4];
    Vec3 landing_root;      // copy of start_root made when the roll begins
    Vec3 second_hand_grip;  // copy of the controller's
    Vec3 first_hand_grip;   // copy of the controller's
    s32 hand_nodes[2];      // copies of the controller's
    Mat4 hang_matrix;       // his place in the world at the ledge that was found
    Vec3 hanging_root;      // copy of the controller's
    u8 unknown_9180[4];
    u8 contact;         // 1: pressed against something; 0 when the roll begins
    Vec3 displacement;  // way from the start
    u8 unknown_9200[4];
    f32 body_scale;  // half depth of his body divided by body_depth_unit
    b8 has_landed;
    f32 roll_distance;  // value of the landing curve in the last frame
    u8 unknown_9216[4];
    HeroModel start_model;   // jumping_off or second_jumping_off
    HeroModel flight_model;  // in_air or second_in_air
    f32 time;                // seconds since the start
    Kind kind;
    Vec3 direction;              // of the jump; he can only turn near it
    Ptr<SceneFrame> hang_frame;  // what the ledge belongs to that he takes hold of
    u8 unknown_9252[12];
    Mat4 place_on_support;  // his matrix relative to hero_support
};
static_assert(offsetof(HeroAirborneState, place_on_support) == 9264);

/// Writes the normal of a triangle, of length 1; (0, 0, 1) for one that has no area.
void triangle_normal(const CollisionHit& triangle, Vec3& out);

/// Starts HeroState::airborne from its request: chooses the animation pair and sets direction, distance and mode.
inline constexpr Original<void(Ptr<ActorRecord> hero, HeroAirborneState& body, AirborneRequest& request)>
    hero_airborne_enter{0x00098090};

/// Moves the body for one frame; 0 goes on, 1 back to the ground state, 2 hang on a ledge, 3 collapse.
inline constexpr Original<u8(Ptr<ActorRecord> hero, HeroAirborneState& body)> hero_airborne_step{0x000987F0};

/// Change of health for each unit of speed above safe_fall.
inline constexpr Ptr<f32> landing_damage_factor{0x33E0C0};

/// Half depth of the hero's body when he stands; divides the present one in jump and flight.
inline constexpr Ptr<f32> body_depth_unit{0x33E188};

}  // namespace title
