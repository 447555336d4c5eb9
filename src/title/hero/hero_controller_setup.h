// Creates the hero's private record for a level and measures how far his animations carry him.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Loads three animations for the hero's model and fills three 8-byte entries (play record, first frame, last frame).
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<void> entries)> hero_controller_create_animations{0x0008A290};

/// Creates the hero's controller, loads his models, measures his animations and links him to the level's objects.
inline constexpr Original<void(Ptr<ActorRecord> hero)> hero_controller_create{0x0008A410};

}  // namespace title
