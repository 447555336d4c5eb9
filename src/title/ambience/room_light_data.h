// Reads the light sources of a room from the level's light file.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Load handler: reads a room's light sources from the level's light file, hangs them on the room and returns their
/// array, or a marker when there are none.
inline constexpr Original<Ptr<void>(Ptr<char> name)> room_light_data_load{0x000EBF10};

/// Release handler: destroys the light sources that hang on the room; the data pointer is not freed.
inline constexpr Original<void(Ptr<char> name, Ptr<void> data)> room_light_data_unload{0x000EC310};

/// Requests the light sources of a room and keeps the resource in its record.
inline constexpr Original<void(Ptr<RoomRecord> room)> room_light_data_acquire{0x000EC3F0};

/// Gives the light sources of a room back; does nothing when it has none.
inline constexpr Original<void(Ptr<RoomRecord> room)> room_light_data_release{0x000EC470};

/// Requests the light sources of the only room of a level; does nothing in levels with more rooms.
inline constexpr Original<void()> room_light_data_acquire_single{0x000EC4A0};

/// Gives the light sources of all rooms back.
inline constexpr Original<void()> room_light_data_release_all{0x000ECDA0};

}  // namespace title
