// A creature that turns to the hero and throws things at him.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the first of the two ring effects that is not running, or 0.
inline constexpr Original<Ptr<EffectObject>(Ptr<Kind47Controller> controller)> thrower_find_idle_ring{0x000CAB80};

/// Builds the thrower's record when its behaviour state begins.
inline constexpr Original<void(Ptr<ActorRecord> thrower)> thrower_create{0x000CABC0};

/// Decides from the hero's direction whether the thrower turns in this frame.
inline constexpr Original<void(Ptr<ActorRecord> thrower)> thrower_turn_to_hero{0x000CB0B0};

/// Runs the thrower's behaviour, its hits on the hero and its throws for one frame.
inline constexpr Original<void(Ptr<ActorRecord> thrower)> thrower_update{0x000CB350};

}  // namespace title
