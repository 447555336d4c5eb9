// Lets the hero keep his eyes on a target while the spell control is held, step around it and cast.
#pragma once

#include "guest/guest.h"
#include "title/hero/animations.h"
#include "title/hero/walking/footing.h"
#include "title/records.h"

namespace title {

/// Scratch area of HeroState::aiming, in which the hero faces a target.
struct HeroFocusState {
    /// The four ways in which he steps, as he sees them.
    enum Direction : u8 { none = 0, forward = 1, back = 2, first_side = 3, second_side = 4 };  // to +x, to -x

    u8 unknown_0;
    Direction wanted_direction;  // that of the frame before
    Direction playing_direction;
    HeroModel playing_model;
    u8 unknown_8[4];
    u8 release_frames;  // frames since the cast control was released; 255: long enough to leave the stance
    u8 unknown_13[7];
    HeroFooting footing;
};
static_assert(sizeof(HeroFocusState) == 88);

/// Starts HeroState::aiming: plays the stance animation, clears its fields and offers to aim.
void hero_focus_stance_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Lets the hero aim at the next object before him, unless he has nothing to cast with.
void hero_focus_stance_choose_target(const HeroController& controller);

/// Turns a placement about the vertical towards a point or along a direction, by at most the limit.
void hero_focus_stance_turn_toward(Ptr<ActorRecord> hero, Mat4& matrix, const Vec3* point, const Vec3* direction,
                                   f32 limit);

/// Runs HeroState::aiming: the hero faces the focus object, steps around it in four directions and may cast or start a
/// dodge.
void hero_focus_stance_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

}  // namespace title
