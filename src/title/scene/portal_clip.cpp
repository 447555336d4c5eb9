// Cuts the corners of flat, convex outlines.
#include "title/scene/portal_clip.h"

#include <algorithm>

#include "title/scene/portal_node.h"

namespace title {

// Takes a working copy of an outline past one plane after another and cuts away what lies beyond
// each. For every plane the distances of all points are worked out first; then each point beyond
// it is replaced by a crossing, doubled into two, or removed. Points and distances are global
// lists that share their indices and one count, so a step that shifts one must shift the other,
// and only one outline can be cut at a time.
constexpr Ptr<f32> clip_distances{0x374128};

static void clip_against(const Vec4& plane) {
    for (u32 i = 0; i < *clip_point_count; ++i) {
        clip_distances[i] = dot(clip_points[i].xyz(), plane.xyz()) + plane.w;
    }
    u32 position = 0;
    while (position < *clip_point_count) {
        const u32 count = *clip_point_count;
        if (clip_distances[position] > 0) {
            portal_clip_cut_point(position);
        }
        // The step is 2 after an insertion, 1 after a replacement and 0 after a removal: 5 points
        // cut to 4 give 1 + 4 - 5 = 0.
        position += 1 + *clip_point_count - count;  // behind what has come, or on what has moved here
    }
}

GUEST_FUNCTION(sub_00182790, portal_clip_outline);
u32 portal_clip_outline(Ptr<PortalOutline> outline, u32 group_count, Ptr<u32> plane_counts, Ptr<Vec4> planes) {
    *clip_point_count = outline->point_count <= clip_point_limit ? outline->point_count : 0;
    std::ranges::copy(items(outline->points, *clip_point_count), clip_points.get());
    for (const u32 plane_count : items(plane_counts, group_count)) {
        for (const Vec4& plane : items(planes, plane_count)) {
            clip_against(plane);
        }
        // The groups lie one behind another in a single array.
        planes += plane_count;
    }
    return *clip_point_count;
}

GUEST_FUNCTION(sub_001826E0, portal_clip_cut_point);
void portal_clip_cut_point(u32 position) {
    const u32 count = *clip_point_count;
    const u32 previous = (position + count - 1) % count, next = (position + 1) % count;
    // A neighbour exactly on the plane does not count as seen, so a crossing set just before, with
    // distance 0, attracts no second cut. Distances of -1, 1, 1, 1, -1 lead to a crossing, a
    // removal and another crossing.
    const bool previous_is_seen = clip_distances[previous] < 0, next_is_seen = clip_distances[next] < 0;
    if (previous_is_seen && next_is_seen) {
        if (count == clip_point_limit) {
            return;  // an opening may be too large, but never too small
        }
        portal_clip_insert_gap(position);  // the point lies on both sides of it now
        // The list now has count + 1 points, so the one before position 0 is at index count.
        portal_clip_set_crossing(position, position, (position + count) % (count + 1));
        portal_clip_set_crossing(position + 1, position + 1, (position + 2) % (count + 1));
    } else if (previous_is_seen || next_is_seen) {
        portal_clip_set_crossing(position, position, previous_is_seen ? previous : next);
    } else {
        portal_clip_remove_point(position);
    }
}

GUEST_FUNCTION(sub_001822F0, portal_clip_set_crossing);
void portal_clip_set_crossing(u32 out, u32 a, u32 b) {
    // Least difference of two distances to a plane at which the edge between them is cut.
    constexpr Number least_crossing{0x20FE78, 0.0001};
    const f32 difference = clip_distances[a] - clip_distances[b];
    // Distances of 1 and -3 give 1 / 4, a quarter of the way from a to b. Below the least
    // difference the point stays at a, which avoids dividing by almost nothing.
    const f32 weight = difference >= least_crossing ? std::clamp(clip_distances[a] / difference, 0.0f, 1.0f) : 0.0f;
    clip_points[out].xyz() = interpolate(clip_points[a].xyz(), clip_points[b].xyz(), weight);
    clip_distances[out] = 0;
}

GUEST_FUNCTION(sub_00182560, portal_clip_insert_gap);
void portal_clip_insert_gap(u32 position) {
    const u32 count = *clip_point_count;
    if (count >= clip_point_limit) {
        return;
    }
    // Runs from the end down, so that each entry is copied before it is overwritten.
    for (u32 i = count; i > position; --i) {
        clip_points[i] = clip_points[i - 1];
        clip_distances[i] = clip_distances[i - 1];
    }
    ++*clip_point_count;
}

GUEST_FUNCTION(sub_001825C0, portal_clip_remove_point);
void portal_clip_remove_point(u32 position) {
    --*clip_point_count;
    for (u32 i = position; i < *clip_point_count; ++i) {
        clip_points[i] = clip_points[i + 1];
        clip_distances[i] = clip_distances[i + 1];
    }
}

}  // namespace title
