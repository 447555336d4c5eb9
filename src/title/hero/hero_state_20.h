// Runs action state 20, in which the hero keeps contact with the world and steps through fourteen sub-states under
// stick and spell control.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts hero state 20 from the stored wall placement, with an animation in mode 0 only.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_state_20_enter{0x00081700};

/// Keeps the hero in contact with the world and runs the current sub-state of action state 20.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_state_20_update{0x00091C70};

}  // namespace title
