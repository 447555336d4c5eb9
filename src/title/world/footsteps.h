// Plays step sounds that fit the ground.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Loads up to six step sounds for each ground surface.
inline constexpr Original<void()> footstep_load_sounds{0x000DD8B0};

/// Stops all steps and releases their sounds at level end.
inline constexpr Original<void()> footstep_release_sounds{0x000DD9C0};

/// Releases the voices of finished steps once per frame.
inline constexpr Original<void()> footstep_release_finished{0x000DDA30};

/// Plays a random step sound of the hero's ground surface at the walker.
inline constexpr Original<void(Ptr<NamedObject> walker)> footstep_play{0x000DDA80};

}  // namespace title
