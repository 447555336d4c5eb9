// Segments against triangles.
#include "title/collision/collision_segment.h"

namespace title {

/// Rounds at every step, as this one function of the title does.
static f32 rounded_dot(const Vec3& a, const Vec3& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}

GUEST_REGISTERS(sub_0001AA20, collision_segment_hits_triangle, EDI, ESI, EBX)
bool collision_segment_hits_triangle(const Vec3& start, const Vec3& a, const Vec3& b, const Vec3& end, const Vec3& c,
                                     Vec3* hit_point, Vec3* normal) {
    const Vec3 plane = cross(a - b, b - c);
    const Vec3 way = end - start;
    const f32 to_plane = rounded_dot(plane, a - start);
    const f32 whole = rounded_dot(plane, way);
    // Where the plane lies behind the end or before the start, it is not met.
    if (whole == 0 || (to_plane > 0 && !(to_plane <= whole)) || (to_plane < 0 && !(whole <= to_plane))) {
        return false;
    }
    const Vec3 hit = way * (to_plane / whole) + start;
    const auto is_outside = [&](const Vec3& from, const Vec3& to) {
        const Vec3 outward = cross(from - to, plane);
        return rounded_dot(outward, from) > rounded_dot(outward, hit);
    };
    if (is_outside(a, b) || is_outside(b, c) || is_outside(c, a)) {
        return false;
    }
    if (hit_point) {
        *hit_point = hit;
    }
    if (normal) {
        *normal = plane;
    }
    return true;
}

}  // namespace title
