// The box around points that are added one after the other.
#pragma once

#include "guest/guest.h"

namespace title {

struct BoundingBox {
    // Without points the box is inside out, by two constants of the title that lie beyond every coordinate.
    Vec3 low = corner(Ptr<const f32>{0x203D4C});
    Vec3 high = corner(Ptr<const f32>{0x203D54});

    void add(const Vec3& point) {
        low = {least(low.x, point.x), least(low.y, point.y), least(low.z, point.z)};
        high = {greatest(high.x, point.x), greatest(high.y, point.y), greatest(high.z, point.z)};
    }
    Vec3 centre() const { return (low + high) * 0.5f; }
    Vec3 half_extents() const { return (high - low) * 0.5f; }

    static Vec3 corner(Ptr<const f32> start) { return {*start, *start, *start}; }
    // What is no number changes nothing.
    static f32 least(f32 bound, f32 value) { return value < bound ? value : bound; }
    static f32 greatest(f32 bound, f32 value) { return value > bound ? value : bound; }
};

}  // namespace title
