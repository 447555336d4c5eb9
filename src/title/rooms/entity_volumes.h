// Keeps named boxes in the rooms that scripts can switch on and off.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Named box of a room that scripts switch on and off.
struct EntityVolume {
    Ptr<VolumeDef> definition;  // has its name
    u8 unknown_4[12];
    Mat4 placement;  // in the world
    Vec3 half_extents;
    bool is_enabled;
    u8 unknown_93[3];
};
static_assert(sizeof(EntityVolume) == 96);

/// Returns the first volume of that name in any room, or 0.
inline constexpr Original<Ptr<EntityVolume>(Ptr<char> name)> entity_volume_find{0x000D94A0};

/// Switches all volumes of a name on or off.
inline constexpr Original<void(Ptr<char> name, bool enabled)> entity_volume_set_enabled{0x000D9510};

/// Adds an enabled volume made from a definition to a room and returns it.
inline constexpr Original<Ptr<EntityVolume>(Ptr<VolumeDef> definition, Ptr<RoomRecord> room)> entity_volume_create{
    0x000D9580};

/// Frees all volumes of a room.
inline constexpr Original<void(Ptr<RoomRecord> room)> entity_volume_release_all{0x000D9640};

}  // namespace title
