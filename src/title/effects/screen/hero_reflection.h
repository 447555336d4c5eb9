// Draws the hero's mirror image in two rooms.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

void hero_reflection_reset();

/// Draws a tree with a matrix behind the places of all its frames.
void hero_reflection_draw_tree(Ptr<SceneFrame> frame, const Mat4& matrix);

/// Draws the hero's frame a second time through the reflection matrix.
inline constexpr Original<void()> hero_reflection_draw_hero{0x0013B160};

/// Draws the extra named object through the reflection matrix when the level has it.
inline constexpr Original<void()> hero_reflection_draw_extra{0x0013B1F0};

/// Draws the hero and the extra object mirrored while the hero is in one of two named rooms.
inline constexpr Original<void()> hero_reflection_draw{0x0013B2B0};

inline constexpr Text second_mirror_room_name{0x20C930, "mirror b"};  // room in which the hero is mirrored

}  // namespace title
