// Lets the hero stand and step with his back to a wall, and aim round its corner.
#pragma once

#include "guest/guest.h"
#include "title/hero/animations.h"
#include "title/records.h"

namespace title {

/// Scratch area of HeroState::at_wall, in which the hero moves with his back to a wall. More may follow.
struct HeroWallState {
    enum Phase : u8 {
        stepping_to_wall = 0,
        standing = 1,
        turning_away = 2,
        leaving = 3,
        looking_along = 4,  // for a place to step to, or the end of the wall
        stepping = 5,
        going_to_end = 6,  // of the wall, round which he then peeks
        leaning_out = 7,
        watching = 8,
        drawing_back = 9,
        straightening = 10,
        starting_spell = 11,
        casting = 12,
        ending_spell = 13,
    };

    /// To which he leans out: against his first axis, and along it. The camera moves in front of him then.
    enum PeekSide : u8 { no_side = 0, first_side = 1, second_side = 255 };

    Phase phase;
    u8 unknown_1[15];
    Mat4 placement;           // his place at the wall
    Vec3 normal;              // of the wall, horizontal
    Vec3 move_direction;      // in which he goes
    HeroModel playing_model;  // steps along the wall move the camera to one side
    u8 unknown_108[4];
    Mat4 step_start;  // the hero's place before a step; the placement is where it leads
    u8 unknown_176[193];
    PeekSide peek_side;
    u8 unknown_370[6];
    f32 phase_time;
    u8 unknown_380[68];
    b8 uses_second_controls;  // a trigger keeps him peeking, not the stick
    u8 unknown_449[3];
};
static_assert(offsetof(HeroWallState, uses_second_controls) == 448);

/// Starts HeroState::at_wall from the stored wall placement, with an animation in mode 0 only.
void hero_back_to_wall_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Keeps the hero in contact with the world and runs the current sub-state of HeroState::at_wall.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_back_to_wall_update{
    0x00091C70};

}  // namespace title
