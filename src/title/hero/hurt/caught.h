// The hero while somebody has caught him.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts the effect that holds the hero and puts him into HeroState::caught.
inline constexpr Original<void()> hero_caught_start{0x0008BE40};

/// Plays the caught animation to its end.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_caught_update{0x0008BEF0};

/// Ends that effect, frees the hero from the caught state and puts him back on his feet.
inline constexpr Original<void()> hero_caught_end{0x0008BF40};

}  // namespace title
