// Small strips, bent up at both ends, that tumble through the air.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Turns a strip on by a frame: on its circle, and about all its own axes.
void tumble(f32& angle, Vec3& turns, f32 turn_speed);

/// Draws a strip with the current material. It extends along z, and its ends are as high as said.
void bent_strip_draw(const Vec3& place, const Vec3& turns, const Vec3& size, u32 colour);

}  // namespace title
