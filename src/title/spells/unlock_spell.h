// Hero states 59 and 60, in which he casts spell 12.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> unlock_spell_suffix{0x205F04};  // behind the name of the hero

/// Ends any other spell, aims the effect of spell 12 and starts its animation (state 59).
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_unlock_spell_enter{
    0x00090590};

/// Launches spell 12 at its moment in the animation and returns the hero to state 1 (state 60).
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_unlock_spell_update{
    0x000906A0};

}  // namespace title
