// Cuts what lies out of view off the openings between sectors, so that only visible sectors are drawn.
//
// The points of the outline that is cut lie in the clip list, with their distances from the current plane. Points with
// a distance above 0 are out of view.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr u32 clip_point_limit = 64;
inline constexpr Ptr<Vec4> clip_points{0x373D10};
inline constexpr Ptr<u32> clip_point_count{0x374110};

/// Cuts an outline against groups of planes, each a normal and an offset in the outline's space, and returns how many
/// points are left in the clip list. An outline of more points than fit there counts as out of view.
u32 portal_clip_outline(Ptr<PortalOutline> outline, u32 group_count, Ptr<u32> plane_counts, Ptr<Vec4> planes);

// The steps of that.

/// Cuts off a point that is out of view.
void portal_clip_cut_point(u32 position);

/// Sets a point of the clip list to the place between a, which is out of view, and b where the plane is.
void portal_clip_set_crossing(u32 out, u32 a, u32 b);

/// Makes room for another point at the position, unless the list is full.
void portal_clip_insert_gap(u32 position);
void portal_clip_remove_point(u32 position);

}  // namespace title
