// Starts the animation with which the hero releases a charged spell.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Posts an event to every watched object that waits for this class of spell with this mark.
inline constexpr Original<void(u32 cast_class, u32 mark)> spell_release_post_events{0x000C23D0};

/// Starts the release animation of the current spell, or ends the release when there is no animation for it.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> spell_release_start{0x000C3590};

/// Follows the release animation: starts its sound, launches the spell once, and at the end returns the hero to his
/// normal state.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> spell_release_update{0x000C36D0};

}  // namespace title
