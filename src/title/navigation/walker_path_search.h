// Finds paths over the walk grid to a point, near it, away from it or at random.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace PathResults {
/// What the searches return.
enum PathResult : u32 {
    found = 0,
    outside = 1,  // the point that decides lies outside the grid or the walker's window
    no_way = 2,
    not_placed = 3,  // the walker stands on no open cell
};
}  // namespace PathResults
using PathResults::PathResult;

/// Stores a path to the reachable cell farthest from a threat; 0 on success, else a reason code.
u32 walker_path_flee(Ptr<WalkerRecord> walker, const Vec3& threat);

/// Stores a path to the cell of a point; 0 on success, else a reason code.
u32 walker_path_to_point(Ptr<WalkerRecord> walker, const Vec3& goal);

/// Stores a path to a point or to the nearest reachable cell within a radius of it; 0 on success.
u32 walker_path_near_point(Ptr<WalkerRecord> walker, const Vec3& goal, f32 radius);

/// As the search near a point, but the path must end outside a circle given as x, y, z and radius; 0 on success.
u32 walker_path_around_circle(Ptr<WalkerRecord> walker, const Vec3& goal, f32 radius, const Vec4& avoid);

/// Stores a path to a random reachable cell that lies far enough from a point; 0 on success.
u32 walker_path_random_away(Ptr<WalkerRecord> walker, const Vec3& centre);

/// Stores a path to the reachable cell closest to a random distance from a point; 0 on success.
u32 walker_path_random_distance(Ptr<WalkerRecord> walker, const Vec3& centre);

/// Stores a path to the reachable cell nearest the goal that keeps a clearance from a point; 0 on success.
u32 walker_path_clear_of_point(Ptr<WalkerRecord> walker, const Vec3& away, const Vec3& goal, f32 clearance);

/// Probes a fan of points beyond a point and stores a path to the first reachable one; 0 on success.
u32 walker_path_beyond_point(Ptr<WalkerRecord> walker, const Vec3& from, const Vec3& to);

}  // namespace title
