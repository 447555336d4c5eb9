// The box around points that are added one after the other.
#pragma once

#include "guest/guest.h"

namespace title {

struct BoundingBox {
    // Without points the box is inside out, by two constants of the title that lie beyond every coordinate.
    Vec3 low = corner(Number{0x203D4C, 1e10});
    Vec3 high = corner(Number{0x203D54, -1e10});

    void add(const Vec3& point) { add({point, point}); }
    void add(const BoundingBox& other) {
        const Vec3 &a = other.low, &b = other.high;
        low = {least(low.x, a.x), least(low.y, a.y), least(low.z, a.z)};
        high = {greatest(high.x, b.x), greatest(high.y, b.y), greatest(high.z, b.z)};
    }
    /// The corners of a box that stands at a place of its own.
    void add(const Vec3& centre, const Vec3& half, const Mat4& place) {
        for (u32 corner = 0; corner < 8; ++corner) {
            const Vec3 offset{corner & 1 ? half.x : -half.x, corner & 2 ? half.y : -half.y,
                              corner & 4 ? half.z : -half.z};
            add(transform(centre + offset, place));
        }
    }
    Vec3 centre() const { return (low + high) * 0.5f; }
    Vec3 half_extents() const { return (high - low) * 0.5f; }

    static Vec3 corner(Ptr<const f32> start) { return {*start, *start, *start}; }
    // What is no number changes nothing.
    static f32 least(f32 bound, f32 value) { return value < bound ? value : bound; }
    static f32 greatest(f32 bound, f32 value) { return value > bound ? value : bound; }
};

}  // namespace title
