// Changes the music while a patrol searches for the hero or chases.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Puts a patrolling character on the list of ten that the music follows.
inline constexpr Original<void(Ptr<ActorRecord> character)> patrol_music_add{0x000A5E10};

/// Chooses the searching or the chasing music, or neither, from the states of the listed patrols.
inline constexpr Original<void()> patrol_music_update{0x000A5E40};

}  // namespace title
