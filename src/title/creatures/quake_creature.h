// Sets up the large creature whose stamping shakes the ground, with its models, helpers and level-13 arrangement.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Releases the quake creature's body model, two attached models and walker and frees its record.
inline constexpr Original<void(Ptr<ActorRecord> creature)> quake_creature_release{0x000B9F20};

/// Builds the creature's record when its behaviour state begins, with the special arrangement of level 13.
inline constexpr Original<void(Ptr<ActorRecord> creature)> quake_creature_create{0x000BA890};

}  // namespace title
