// Draws flickering sprites at fixed places of a level.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Empties the list of placed points and lets level content add to it.
inline constexpr Original<void()> placed_point_open_list{0x000E7B90};

/// Frees the list of placed points, its drawing buffer and its texture.
inline constexpr Original<void()> placed_point_release{0x000E7BB0};

/// Adds a coloured sprite at a place in the world while the list is open and returns the new count.
inline constexpr Original<u32(const Vec3& position, const Vec2& half_size, const Vec4& colour)> placed_point_add{
    0x000E7BF0};

/// Makes the drawing buffer and loads the texture, and closes the list.
inline constexpr Original<void()> placed_point_close_list{0x000E7D40};

/// Draws all placed points as sprites that face the camera.
inline constexpr Original<void()> placed_point_draw_all{0x000E7E00};

/// Turns each sprite on by a step at random, so that it flickers.
inline constexpr Original<void()> placed_point_update_all{0x000E7E90};

}  // namespace title
