// Throws the hero along a fixed arc until he lands.
#pragma once

#include "guest/guest.h"
#include "title/obstacles/colliders.h"
#include "title/records.h"

namespace title {

/// Scratch area of the hero's flight along an arc. More may follow.
struct LaunchFlightState {
    enum Phase : u8 {
        taking_off = 0,
        flying = 1,
        landing = 2,
    };

    Phase phase;
    Vec3 velocity;           // 600 a second at the start
    GatherBuffer colliders;  // copy of the controller's, made in each frame
    Vec3 start_position;     // of the hero's frame
    Vec3 start_root;         // place of node 0 of his model at the take-off
    u8 unknown_9056[4];
    Vec3 landing_offset;
    u8 unknown_9072[112];
    u8 contact;         // 0 to 2; 2 lasts for one frame
    Vec3 displacement;  // way flown so far
    f32 start_height;
    f32 body_scale;  // half depth of his body divided by body_depth_unit
    b8 has_landed;
    u8 unknown_9209[3];
};
static_assert(offsetof(LaunchFlightState, has_landed) == 9208);

/// Places the hero's frame so that his root node stands at the take-off point.
void hero_launched_flight_place_root(Ptr<ActorRecord> hero, Ptr<LaunchFlightState> flight);

/// Starts the launched flight with its fixed direction and speed and keeps the take-off point.
void hero_launched_flight_enter(Ptr<ActorRecord> hero, LaunchFlightState& flight);

/// Flies the hero for one frame; 1 when the landing has finished, else 0.
inline constexpr Original<u8(Ptr<ActorRecord> hero, LaunchFlightState& flight)> hero_launched_flight_step{0x0009BB40};

inline constexpr Number launched_flight_fall_limit{0x206294, -1500};  // vertical speed that the fall does not pass

}  // namespace title
