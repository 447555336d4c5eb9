// An object that throws the hero through the air.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Frees the record of a hero launcher.
inline constexpr Original<void(Ptr<ActorRecord> object)> hero_launcher_release{0x000C5C60};

/// Makes the record of an object that throws the hero through the air.
inline constexpr Original<void(Ptr<ActorRecord> object)> hero_launcher_create{0x000C5C80};

/// Runs a hero launcher for one frame: plays its animations and sounds and throws the hero.
inline constexpr Original<void(Ptr<ActorRecord> object)> hero_launcher_update{0x000C5F30};

}  // namespace title
