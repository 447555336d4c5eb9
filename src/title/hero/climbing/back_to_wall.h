// Lets the hero stand and step with his back to a wall, and aim round its corner.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Scratch area of HeroState::at_wall, in which the hero moves with his back to a wall. More may follow.
struct HeroWallState {
    /// The others only lead to these.
    enum Phase : u8 {
        stepping_to_wall = 0,
        standing = 1,
        stepping = 2,
        aiming_round_corner = 8,
    };

    Phase phase;
    u8 unknown_1[15];
    Mat4 placement;       // his place at the wall
    Vec3 normal;          // of the wall, horizontal
    Vec3 move_direction;  // along the wall
    u32 playing_slot;     // 27 and 28: steps along the wall; moves the camera to one side
    u8 unknown_108[261];
    u8 peek_side;  // 0: none, 1: one side, 255: the other; moves the camera in front of him
    u8 unknown_370[6];
    f32 phase_time;
    u8 unknown_380[68];
    b8 uses_second_controls;  // he also aims with the second pair of controls
    u8 unknown_449[3];
};
static_assert(offsetof(HeroWallState, uses_second_controls) == 448);

/// Turns between 0x1FB5EC and this are left out when the hero steps to a wall.
inline constexpr Ptr<const f32> wall_turn_limit{0x2060A4};

/// Starts HeroState::at_wall from the stored wall placement, with an animation in mode 0 only.
void hero_back_to_wall_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Keeps the hero in contact with the world and runs the current sub-state of HeroState::at_wall.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_back_to_wall_update{
    0x00091C70};

}  // namespace title
