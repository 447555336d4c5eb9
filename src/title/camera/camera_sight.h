// Shortens a line at the first thing it meets and tells whether two points see each other.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Pulls the end of a line back to the first collider it meets and tells whether it did.
inline constexpr Original<bool(const Vec4& from, Vec4& to)> camera_sight_shorten{0x000138E0};

/// Tells whether a collider stands between two points, trying the last occluder first.
inline constexpr Original<bool(const Vec4& from, const Vec4& to)> camera_sight_is_blocked{0x00013AF0};

/// Pulls the end of a line back to the first model it meets, leaving sphere colliders out.
inline constexpr Original<bool(const Vec4& from, Vec4& to, Vec3& hit, Vec3* normal)> camera_sight_shorten_by_models{
    0x00013D60};

}  // namespace title
