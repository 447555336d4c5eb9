// Carries the hero through a quick move to one side.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// True when one of the four placed moves leads to free ground over a free way; fills the record with the target.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<HeroController> controller, PlacedMoveRecord& move, s8 entry)>
    hero_placed_move_test{0x00086C70};

/// Starts hero state 24 from the stored placed-move record; without a move it only plays an animation.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_placed_move_enter{
    0x00087090};

/// Runs hero state 24: carries him from start to target along the animation, then sets state 21.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_placed_move_update{
    0x000871B0};

}  // namespace title
