// Finds paths over the walk grid to a point, near it, away from it or at random.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Stores a path to the reachable cell farthest from a threat; 0 on success, else a reason code.
inline constexpr Original<u32(Ptr<WalkerRecord> walker, const Vec3& threat)> walker_path_flee{0x000A0940};

/// Stores a path to the cell of a point; 0 on success, else a reason code.
inline constexpr Original<u32(Ptr<WalkerRecord> walker, const Vec3& goal)> walker_path_to_point{0x000A0BB0};

/// Stores a path to a point or to the nearest reachable cell within a radius of it; 0 on success.
inline constexpr Original<u32(Ptr<WalkerRecord> walker, const Vec3& goal, f32 radius)> walker_path_near_point{
    0x000A0C70};

/// As the search near a point, but the path must end outside a circle given as x, y, z and radius; 0 on success.
inline constexpr Original<u32(Ptr<WalkerRecord> walker, const Vec3& goal, f32 radius, const Vec4& avoid)>
    walker_path_around_circle{0x000A1020};

/// Stores a path to a random reachable cell that lies far enough from a point; 0 on success.
inline constexpr Original<u32(Ptr<WalkerRecord> walker, const Vec3& centre)> walker_path_random_away{0x000A1450};

/// Stores a path to the reachable cell closest to a random distance from a point; 0 on success.
inline constexpr Original<u32(Ptr<WalkerRecord> walker, const Vec3& centre)> walker_path_random_distance{0x000A15E0};

/// Stores a path to the reachable cell nearest the goal that keeps a clearance from a point; 0 on success.
inline constexpr Original<u32(Ptr<WalkerRecord> walker, const Vec3& away, const Vec3& goal, f32 clearance)>
    walker_path_clear_of_point{0x000A17D0};

/// Probes a fan of points beyond a point and stores a path to the first reachable one; 0 on success.
inline constexpr Original<u32(Ptr<WalkerRecord> walker, const Vec3& from, const Vec3& to)> walker_path_beyond_point{
    0x000A1B00};

}  // namespace title
