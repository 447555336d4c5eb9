// Takes a spell of the hero from aiming over charging to its release.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Posts an event to every watched object within reach of the hero while his light spell shines.
inline constexpr Original<void()> spell_cast_light_nearby{0x000C28E0};

/// Runs the spell of the hero for one frame through start, aim, charge, release and recovery, with its effects and
/// rumble.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> spell_cast_update{0x000C2A50};

}  // namespace title
