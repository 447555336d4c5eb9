// Changes the music while a patrol searches for the hero or chases.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Forgets the patrols, at the start of a level.
void patrol_music_reset();

/// Lets the music follow a patrol, too: up to ten of them.
void patrol_music_add(Ptr<ActorRecord> character);

/// Chooses the searching or the chasing music, or neither, from the states of the listed patrols.
void patrol_music_update();

/// Null for a free slot.
inline constexpr Array<Ptr<ActorRecord>, 10> watched_characters{held<0x33E2EC>};

}  // namespace title
