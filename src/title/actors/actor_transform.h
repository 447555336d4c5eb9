// Builds an actor's place and turn in the world from its position and heading.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Turns a matrix about an axis, and about a pivot point when one is given.
void actor_transform_rotate_about(Mat4& matrix, const Vec4& axis_angle, const Vec3* pivot);

/// Turns a planar direction into a heading angle from 0 to one turn.
f64 actor_heading_from_direction(f32 x, f32 z);

/// The heading of who looks along a direction; on the ground, that is x and z.
inline f32 heading_of(const Vec3& direction) {
    return static_cast<f32>(actor_heading_from_direction(direction.x, direction.z));
}
inline f32 heading_of(const Vec2& direction) {
    return static_cast<f32>(actor_heading_from_direction(direction.x, direction.y));
}

/// The direction on the ground, as x and z, that a heading means.
Vec2 actor_direction_from_heading(f32 heading);

/// Builds an actor's world matrix from its position, heading and optional up vector.
void actor_transform_build(Mat4& matrix, const Vec3& offset, const Vec3& position, f32 heading, const Vec3* up);

}  // namespace title
