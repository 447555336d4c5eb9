// Changes the music while a patrol searches for the hero or chases.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

inline constexpr u32 watched_character_limit = 10;

/// Puts a patrolling character on the list of ten that the music follows.
void patrol_music_add(Ptr<ActorRecord> character);

/// Chooses the searching or the chasing music, or neither, from the states of the listed patrols.
void patrol_music_update();

/// Null for a free slot.
inline constexpr Ptr<Ptr<ActorRecord>> watched_characters{held<0x33E2EC, watched_character_limit>};

inline constexpr Ptr<b8> is_music_world{0x33E3F8};  // the level has music of its own for chases
inline constexpr Ptr<Ptr<RoomRecord>> last_music_room{held<0x33E6A0>};

}  // namespace title
