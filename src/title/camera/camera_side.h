// Sets the camera down at one of four sides of the hero, further off when he is hidden.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<bool> camera_side_is_second{0x320393};  // at the second distance, since the hero was hidden

/// Gives the hero's body centre in the world, which the camera aims at.
inline constexpr Original<void(Vec3& out)> camera_side_get_hero_point{0x000151B0};

/// Tells whether nothing stands between the camera position and the hero.
inline constexpr Original<bool()> camera_side_sees_hero{0x000152B0};

/// Puts the camera at the chosen side of its anchor, and at the second distance once the hero was hidden.
inline constexpr Original<bool()> camera_side_place{0x00015600};

/// Places the camera in front of the hero while his pose names a side, else at the scripted side.
inline constexpr Original<void()> camera_side_update{0x00016F10};

}  // namespace title
