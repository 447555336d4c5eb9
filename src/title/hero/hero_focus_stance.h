// Lets the hero keep his eyes on a target while the spell control is held, step around it and cast.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts hero state 22: plays the stance animation, clears its fields and offers context action 31.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_focus_stance_enter{
    0x00087340};

/// Turns a placement about the vertical towards a point or along a direction, by at most the limit.
inline constexpr Original<void(Ptr<ActorRecord> hero, Mat4& matrix, const Vec3* point, const Vec3* direction,
                               f32 limit)>
    hero_focus_stance_turn_toward{0x000873B0};

/// Runs hero state 22: the hero faces the focus object, steps around it in four directions and may cast or start a
/// placed move.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_focus_stance_update{
    0x00087630};

}  // namespace title
