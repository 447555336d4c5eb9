// Two shapes are apart when there is an axis on which they are. Otherwise the one on which they overlap least is the
// shortest way out.
#include "title/collision/collision_push_out.h"

#include <limits>
#include <span>

#include "title/collision/collision_query.h"
#include "title/collision/collision_volume.h"

namespace title {

namespace {

constexpr Number greatest_overlap{0x1FBE6C, 10000};

constexpr Vec3 box_axes[] = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}};

struct Interval {
    f32 low = std::numeric_limits<f32>::max(), high = -low;

    Interval(std::span<const Vec3> points, const Vec3& axis) {
        for (const Vec3& point : points) {
            const auto place = static_cast<f32>(dot(point, axis));
            low = place < low ? place : low;
            high = place > high ? place : high;
        }
    }
};

/// Looks for the axis on which a box and another shape overlap least, both in the box's frame.
class LeastOverlap {
  public:
    LeastOverlap(std::span<const Vec3> box, std::span<const Vec3> other) : box_(box), other_(other) {}

    /// Returns false when the shapes are apart on this axis.
    bool try_axis(const Vec3& axis) {
        const Interval box(box_, axis), other(other_, axis);
        if (box.low > other.high || other.low > box.high) {
            return false;
        }
        if (other.low < box.high) {
            consider(box.high - other.low, axis);
        }
        if (other.high > box.low) {
            consider(other.high - box.low, -axis);
        }
        return true;
    }

    /// Tries the axes that stand upright on two edges; parallel ones have none and get the z axis.
    bool try_crossings(std::span<const Vec3> edges, std::span<const Vec3> other_edges) {
        for (const Vec3& edge : edges) {
            for (const Vec3& other : other_edges) {
                if (!try_axis(normalised(cross(edge, other)))) {
                    return false;
                }
            }
        }
        return true;
    }

    bool try_axes(std::span<const Vec3> axes) {
        for (const Vec3& axis : axes) {
            if (!try_axis(axis)) {
                return false;
            }
        }
        return true;
    }

    /// The way out, and a little farther.
    Vec3 way_out(f32 distance_kept) const { return axis_ * (depth_ + distance_kept); }

  private:
    void consider(f32 depth, const Vec3& axis) {
        if (depth < depth_) {
            depth_ = depth;
            axis_ = axis;
        }
    }

    std::span<const Vec3> box_, other_;
    f32 depth_ = static_cast<f32>(greatest_overlap);
    Vec3 axis_{};
};

}  // namespace

GUEST_FUNCTION(sub_00175460, collision_push_out_triangle);
bool collision_push_out_triangle(const Mat4& box_in_model, const Vec3 (&corners)[8], CollisionHit& hit) {
    const auto corner = [&](int i) { return untransform(hit.corners[i].xyz(), box_in_model); };
    const Vec3 triangle[] = {corner(0), corner(1), corner(2)};
    const Vec3 edges[] = {triangle[1] - triangle[0], triangle[2] - triangle[1], triangle[0] - triangle[2]};
    LeastOverlap overlap(corners, triangle);
    if (!overlap.try_axes(box_axes) || !overlap.try_axis(normalised(cross(edges[0], edges[1]))) ||
        !overlap.try_crossings(edges, box_axes)) {
        return false;
    }
    hit.push_out = overlap.way_out(0.5f);
    return true;
}

GUEST_FUNCTION(sub_00175C20, collision_push_out_box);
bool collision_push_out_box(const Mat4& box, const Vec3& half_extents, Ptr<ColliderBox> collider) {
    Vec3 corners[8], other_corners[8], other_axes[3];
    collision_volume_make_corners(half_extents, corners);
    collision_volume_make_corners(collider->half_extents, other_corners);
    for (Vec3& corner : other_corners) {
        corner = untransform(transform(corner, collider->world), box);
    }
    for (int i = 0; i < 3; ++i) {
        other_axes[i] = normalised(unrotate(rotate(box_axes[i], collider->world), box));
    }
    LeastOverlap overlap(corners, other_corners);
    if (!overlap.try_axes(box_axes) || !overlap.try_axes(other_axes) || !overlap.try_crossings(box_axes, other_axes)) {
        return false;
    }
    collider->push_out = overlap.way_out(2);
    return true;
}

}  // namespace title
