// Lets pickups burst out of a struck object, with a stand-in that plays its end.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Finds the level's twenty spillable pickups and three stand-in objects and hides the pickups.
inline constexpr Original<void()> creature_part_set_build{0x00065D60};

/// Hides each stand-in object again when its animation has ended.
inline constexpr Original<void()> creature_part_set_update{0x00065EF0};

/// Lets up to that many hidden pickups burst out at a place.
inline constexpr Original<void(Ptr<SceneFrame> room, const Mat4& place, u32 count, bool throw_out)>
    creature_part_set_spill{0x00065F30};

/// Hides a struck object and plays a free stand-in object in its place.
inline constexpr Original<void(Ptr<ActorRecord> object, u8 tag)> creature_part_set_launch{0x00065FF0};

}  // namespace title
