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
    b8 is_enabled;
    u8 unknown_93[3];
};
static_assert(sizeof(EntityVolume) == 96);

/// Returns the first volume of that name in any room, or null.
Ptr<EntityVolume> entity_volume_find(Ptr<char> name);

/// Switches all volumes of a name on or off.
void entity_volume_set_enabled(Ptr<char> name, bool enabled);

/// Adds an enabled volume made from a definition, which has to outlive it, to a room and returns it.
Ptr<EntityVolume> entity_volume_create(Ptr<VolumeDef> definition, Ptr<RoomRecord> room);

/// Frees all volumes of a room.
void entity_volume_release_all(Ptr<RoomRecord> room);

}  // namespace title
