// Finds out what stands between the camera and the hero, and moves a blocked camera to where it sees him.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Pulls the end of a line back to the first collider it meets and tells whether it did.
bool camera_sight_shorten(const Vec3& from, Vec3& to);

/// Tells whether a collider stands between two points, trying the last occluder first.
bool camera_sight_is_blocked(const Vec3& from, const Vec3& to);

/// Pulls the end of a line back to the first model it meets, leaving sphere colliders out.
bool camera_sight_shorten_by_models(const Vec3& from, Vec3& to, Vec3& hit, Vec3* normal);

/// Returns how far along a line from a to b a viewer still sees, from 0.0 to 1.0.
f64 camera_sight_recovery_search(const Vec3& from, const Vec3& a, const Vec3& b);

/// Nudges the camera sideways and up or down to the side from which it sees the trail better.
void camera_sight_recovery_step(const Vec3& position, const Vec3& tail_point);

inline constexpr Ptr<b8> sphere_blocks_sight{0x31FB28};
inline constexpr Ptr<b8> negative_swing_is_blocked{0x32038C};
inline constexpr Ptr<b8> positive_swing_is_blocked{0x32038D};

/// A wall that is nearer beside the camera blocks its swing.
inline constexpr f32 camera_swing_reach = 140;

}  // namespace title
