// Builds the outlines of the openings between sectors and clips them against the view, so that only visible sectors are
// drawn.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<Vec4> clip_points{0x373D10};  // 64 entries; of the outline that is cut
inline constexpr Ptr<u32> clip_point_count{0x374110};
inline constexpr Ptr<f32> clip_distances{0x374128};  // 64 entries; of the points from the current plane

/// Least difference of two distances to a plane at which the edge between them is cut.
inline constexpr Ptr<const f32> least_crossing{0x20FE78};

/// Sets one point of the clip list to the place where the edge between two others crosses the current plane.
inline constexpr Original<void(u32 out, u32 a, u32 b)> portal_clip_set_crossing{0x001822F0};

/// Moves the points of the clip list from a position on up by one and raises the count; at 64 points it refuses.
inline constexpr Original<void(u32 position)> portal_clip_insert_gap{0x00182560};

/// Removes one point and its distance from the clip list.
inline constexpr Original<void(u32 position)> portal_clip_remove_point{0x001825C0};

/// Cuts one point of the clip list against the current plane by crossing, insertion and removal.
inline constexpr Original<void(u32 position)> portal_clip_cut_point{0x001826E0};

/// Clips a portal outline against the current planes and returns the number of points that remain in the clip list.
inline constexpr Original<u32(Ptr<PortalOutline> outline, u32 group_count, Ptr<u32> plane_counts, Ptr<Vec4> planes)>
    portal_clip_outline{0x00182790};

}  // namespace title
