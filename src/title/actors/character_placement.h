// Lets level scripts put a character on a chosen point of its path.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Puts the character on a numbered point of its path with its present heading and lets it join the path from there.
void character_placement_on_stroll_path(Ptr<ActorRecord> character, f32 point);

/// Puts a script-driven walker on a numbered point of its path, facing the hero, and lets it join the path from there.
void character_placement_on_walk_path(Ptr<ActorRecord> character, f32 point);

}  // namespace title
