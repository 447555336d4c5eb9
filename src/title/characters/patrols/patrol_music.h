// Changes the music while a patrol searches for the hero or chases.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

inline constexpr u32 watched_character_limit = 10;

/// Null for a free slot.
inline constexpr Ptr<Ptr<ActorRecord>> watched_characters{held<0x33E2EC, watched_character_limit>};

inline constexpr Ptr<b8> is_music_world{0x33E3F8};  // the level has music of its own for chases
inline constexpr Ptr<Ptr<RoomRecord>> last_music_room{held<0x33E6A0>};

inline constexpr Ptr<char> chase_track_name{0x2067EC};   // music while a patrol chases the hero
inline constexpr Ptr<char> search_track_name{0x20680C};  // music while a patrol goes to look
inline constexpr Ptr<char> music_room_name_3{0x20682C};  // room in which patrols change the music
inline constexpr Ptr<char> music_room_name_2{0x206840};  // room in which patrols change the music

/// Puts a patrolling character on the list of ten that the music follows.
void patrol_music_add(Ptr<ActorRecord> character);

/// Chooses the searching or the chasing music, or neither, from the states of the listed patrols.
void patrol_music_update();

}  // namespace title
