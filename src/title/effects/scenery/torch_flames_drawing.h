// Draws the flames upright towards the camera, each picture fading into the next.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Whether a sprite with these flags shows in the level.
bool torch_flames_shows(u16 flags);

/// Draw callback: queues the effect, or when called back draws each visible sprite with two pictures that fade into
/// each other.
void torch_flames_draw(Ptr<TorchFlames> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<f32> flame_speed{0x3521D0};  // factor on the animation of sprite effects; each draw sets it to 2

}  // namespace title
