// Lets the hero keep his eyes on a target while the spell control is held, step around it and cast.
#pragma once

#include "guest/guest.h"
#include "title/hero/walking/footing.h"
#include "title/records.h"

namespace title {

/// Scratch area of HeroState::aiming, in which the hero faces a target.
struct HeroFocusState {
    u8 unknown_0;
    u8 wanted_direction;   // that of the frame before; 0: none; 1: forward; 2: back; 3 and 4: sideways (+x, -x)
    u8 playing_direction;  // as wanted_direction
    u32 playing_model;     // index in hero_models
    u8 unknown_8[4];
    u8 release_frames;  // frames since the cast control was released; 255: long enough to leave the stance
    u8 unknown_13[7];
    HeroFooting footing;
};
static_assert(sizeof(HeroFocusState) == 88);

/// Starts HeroState::aiming: plays the stance animation, clears its fields and offers to aim.
void hero_focus_stance_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Turns a placement about the vertical towards a point or along a direction, by at most the limit.
void hero_focus_stance_turn_toward(Ptr<ActorRecord> hero, Mat4& matrix, const Vec3* point, const Vec3* direction,
                                   f32 limit);

/// Runs HeroState::aiming: the hero faces the focus object, steps around it in four directions and may cast or start a
/// dodge.
void hero_focus_stance_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

}  // namespace title
