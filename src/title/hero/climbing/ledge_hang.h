// Lets the hero hang from a ledge, also a moving one, climb up, shift to a wall or drop.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Scratch area of HeroState::hanging, in which the hero hangs from a ledge.
struct HeroHangState {
    enum Phase : u8 {
        hanging = 0,
        climbing = 1,
        dropping = 3,
        touching_down = 4,
        grabbing = 5,
        shifting_to_wall = 6,
    };

    u8 kind;  // as in the LedgeHang
    Phase phase;
    u8 unknown_2[14];
    Mat4 frame_inverse;  // inverse of the ledge frame when the hang or climb began
    Mat4 climb_target;
    Mat4 climb_start;  // also of a shift to the wall
    Vec3 climb_shift;
    u8 unknown_220[4];
    Mat4 landing;
    Mat4 drop_start;
    Vec3 drop_shift;
    Ptr<SceneFrame> frame;  // that the ledge belongs to
    Mat4 placement;         // the hero's, relative to the frame
    b8 can_shift_to_wall;
    u8 unknown_433[3];
};
static_assert(sizeof(HeroHangState) == 436);

/// Starts the state: takes over the ledge that was found, places the hero below it and lets him grab it.
void hero_ledge_hang_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Runs the state: the hero hangs from the ledge, climbs up, shifts to a wall or drops.
void hero_ledge_hang_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

}  // namespace title
