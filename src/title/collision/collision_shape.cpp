// Simple shapes against one another. All numbers are rounded as the title does: what just touches depends on it.
#include "title/collision/collision_shape.h"

#include <algorithm>
#include <cmath>

namespace title {

namespace {

// Overlaps of this size or less count as none. With 0.001, the intervals 0 to 1 and 0.9995 to 2 do
// not meet, because 0.9995 is not below 1 - 0.001.
constexpr Number margin{0x204C64, 0.001};

/// Rounded once, when it is complete.
f32 rounded_dot(const Vec3& a, const Vec3& b) {
    return static_cast<f32>(dot(a, b));
}

/// Whether a sphere around the origin overlaps the triangle as both are seen along an axis.
bool overlap_along(const Vec3& axis, const Vec3 (&corners)[3], f32 radius) {
    // The list form of `minmax` returns copies, so both values outlive the temporaries they are
    // chosen from.
    const auto [low, high] =
        std::minmax({rounded_dot(corners[0], axis), rounded_dot(corners[1], axis), rounded_dot(corners[2], axis)});
    f32 depth;
    // The sphere covers -radius to radius on the axis only when the axis has length 1, so callers
    // normalise it first. The depth is not used here.
    return collision_shape_intervals_overlap(low, high, -radius, radius, depth);
}

}  // namespace

GUEST_FUNCTION(sub_00172C80, collision_shape_segment_hits_sphere);
bool collision_shape_segment_hits_sphere(const Vec3& start, const Vec3& end, const Vec3& centre, f32 radius,
                                         Vec3* entry) {
    const Vec3 from_centre = start - centre, way = end - start;
    // A start inside the sphere or on its surface is no entry. Past this point the start lies
    // outside, so the smaller root is where the segment goes in.
    if (length(from_centre) <= radius) {
        return false;
    }
    // Where on the way the distance is the radius: a t^2 + b t + c = 0.
    const f32 a = rounded_dot(way, way), b = 2 * rounded_dot(way, from_centre);
    const f32 c = rounded_dot(from_centre, from_centre) - radius * radius;
    const f32 discriminant = b * b - 4 * a * c;
    // A line that just grazes the sphere is a miss. A segment without length has a = b = 0 and
    // also ends here, before the division by 2a.
    if (discriminant <= 0) {
        return false;
    }
    // The smaller root is the entry, the larger one the exit. From x = -3 to x = 1 through a unit
    // sphere at the origin, a = 16, b = -24 and c = 8, so the discriminant is 64 and t = (24 - 8)
    // / 32 = 0.5, which is x = -1.
    const f32 t = (-b - std::sqrt(discriminant)) / (2 * a);
    // A negative t means that the sphere lies behind the start. Reaching the surface exactly at
    // the end, with t = 1, is not a hit.
    if (!(t > 0 && t < 1)) {
        return false;
    }
    if (entry) {
        *entry = way * t + start;
    }
    return true;
}

// Works in the box's own space, with its faces along the axes. Only faces that the start lies
// beyond can be entered, so at most three are tried.
GUEST_REGISTERS(sub_00174B90, collision_shape_segment_hits_box, ESI, EAX, EDI);
bool collision_shape_segment_hits_box(const Vec3& start, const Vec3& end, const Vec3& half_extents, Vec3* entry) {
    const f32 *const a = &start.x, *const b = &end.x, *const half = &half_extents.x;
    const auto is_within = [&](int axis) { return -half[axis] < a[axis] && a[axis] < half[axis]; };
    if (is_within(0) && is_within(1) && is_within(2)) {
        if (entry) {
            *entry = start;
        }
        return true;
    }
    for (int i = 0; i < 3; ++i) {
        // Both ends beyond the same face rule out a hit. This also keeps the later division sound:
        // a start beyond a face now has an end that is not, so the way along that axis is not 0.
        if ((a[i] < -half[i] && b[i] < -half[i]) || (a[i] > half[i] && b[i] > half[i])) {
            return false;
        }
    }
    const Vec3 way = end - start;
    const f32* const d = &way.x;
    // Starting at 1 leaves out a face that is reached only at the very end of the segment.
    f32 nearest = 1;
    for (int i = 0; i < 3; ++i) {
        const bool is_above = a[i] > half[i], is_below = a[i] < -half[i];
        if (!is_above && !is_below) {
            continue;
        }
        const f32 face = is_above ? half[i] : -half[i];
        // From 5 to -5 with a half extent of 2, this is (2 - 5) / -10 = 0.3 of the way.
        const f32 t = (face - a[i]) / d[i];
        if (!(t < nearest)) {
            continue;
        }
        // The crossing must also lie within the face along the other two axes; its edges count as
        // part of it.
        const int j = (i + 1) % 3, k = (i + 2) % 3;
        const f32 across = t * d[j] + a[j], down = t * d[k] + a[k];
        if (!(-half[j] <= across && across <= half[j] && -half[k] <= down && down <= half[k])) {
            continue;
        }
        // Without a wanted entry point any crossing settles the answer, so the nearest need not be
        // found.
        if (!entry) {
            return true;
        }
        // The entry takes the face's own coordinate below instead of a computed one, so rounding
        // cannot move it off the face.
        nearest = t;
        (&entry->x)[i] = face;
        (&entry->x)[j] = across;
        (&entry->x)[k] = down;
    }
    return nearest < 1;
}

// Compares squares, which needs no root. Spheres that just touch do not overlap: radii 1 and 2
// with centres 3 apart give 9 > 9, which is false.
GUEST_FUNCTION(sub_00172DB0, collision_shape_spheres_overlap);
bool collision_shape_spheres_overlap(const Vec3& centre_a, f32 radius_a, const Vec3& centre_b, f32 radius_b) {
    const f32 reach = radius_a + radius_b;
    return f64{reach} * reach > distance_squared(centre_a, centre_b);
}

// The depth runs from the low end of b to the high end of a, so the order of the intervals
// matters: 0 to 2 against 1.5 to 5 gives 0.5, and the reverse gives 5. It is left unwritten when
// there is no overlap.
GUEST_FUNCTION(sub_00172DF0, collision_shape_intervals_overlap);
bool collision_shape_intervals_overlap(f32 low_a, f32 high_a, f32 low_b, f32 high_b, f32& depth) {
    if (!(low_b < high_a - margin && low_a < high_b - margin)) {
        return false;
    }
    depth = high_a <= low_b ? high_b - low_a : high_a - low_b;
    return true;
}

// Looks for an axis along which sphere and triangle are apart: the triangle's normal, then one
// from each edge's line and one from each corner towards the centre. One such axis is enough for a
// miss. Corners are taken relative to the centre, which puts the sphere at the origin.
GUEST_FUNCTION(sub_00172E50, collision_shape_sphere_hits_triangle);
bool collision_shape_sphere_hits_triangle(const Vec3& centre, f32 radius, const Vec3& a, const Vec3& b, const Vec3& c) {
    const Vec3 corners[] = {a - centre, b - centre, c - centre};
    const Vec3 edges[] = {corners[1] - corners[0], corners[2] - corners[1], corners[0] - corners[2]};
    const f32 to_plane = rounded_dot(normalised(cross(edges[0], edges[1])), corners[0]);
    f32 depth;
    // Seen along its normal the triangle is flat, so its interval has no width.
    if (!collision_shape_intervals_overlap(to_plane, to_plane, -radius, radius, depth)) {
        return false;
    }
    for (int i = 0; i < 3; ++i) {
        const Vec3 along = normalised(edges[i]);
        // The point of the edge's line nearest to the centre: the corner less its part along the
        // edge. Corner (2, 3, 0) on an edge along x gives (0, 3, 0).
        const Vec3 to_line = along * -rounded_dot(along, corners[i]) + corners[i];
        if (!overlap_along(-normalised(to_line), corners, radius)) {
            return false;
        }
    }
    return std::ranges::all_of(corners,
                               [&](const Vec3& corner) { return overlap_along(-normalised(corner), corners, radius); });
}

}  // namespace title
