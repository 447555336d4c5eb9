// Sets the camera down at one of four sides of the hero, further off when he is hidden.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Puts the camera at the scripted side, some distance from its anchor.
void camera_side_set(f32 away);

/// Gives the hero's body centre in the world, which the camera aims at.
void camera_side_get_hero_point(Vec3& out);

/// Tells whether nothing stands between the camera position and the hero.
bool camera_side_sees_hero();

/// Puts the camera at the chosen side of its anchor, and at the second distance once the hero was hidden.
bool camera_side_place();

/// Places the camera in front of the hero while his pose names a side, else at the scripted side.
void camera_side_update();

inline constexpr Ptr<b8> camera_side_is_second{0x320393};  // at the second distance, since the hero was hidden

}  // namespace title
