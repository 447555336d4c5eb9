// Curves that pass through all their points, with a direction that depends on the neighbours.
#include "title/maths/curve_path.h"

#include <algorithm>

#include "title/maths/scalar_math.h"

namespace title {

namespace {

/// How much the two points count between which the curve is, and the directions there.
struct Weights {
    // In place_weights start and end add up to 1, in tangent_weights to 0, so moving all points
    // together moves the curve but not its direction.
    f64 start, end, start_direction, end_direction;
};

// The cubic Hermite weights. t = 0 gives {1, 0, 0, 0} and t = 1 gives {0, 1, 0, 0}, which is why
// the curve passes through its points; t = 0.5 gives {0.5, 0.5, 0.125, -0.125}.
Weights place_weights(f64 t) {
    return {(2 * t - 3) * t * t + 1, (3 - 2 * t) * t * t, ((t - 2) * t + 1) * t, (t - 1) * t * t};
}

// The derivatives of place_weights by t, so the tangent is a change per unit of parameter and not
// a unit vector.
Weights tangent_weights(f64 t) {
    return {(6 * t - 6) * t, (6 - 6 * t) * t, (3 * t - 4) * t + 1, (3 * t - 2) * t};
}

/// Of four points in a row; the curve is between the two in the middle.
Vec4 blend(const Vec3* const (&points)[4], const Weights& weights) {
    // The direction at a point is half the step from its previous to its next neighbour. Each
    // component is summed in f64 and rounded once.
    const auto sum = [&](f32 Vec3::*component) {
        const f64 before = points[0]->*component, start = points[1]->*component, end = points[2]->*component,
                  after = points[3]->*component;
        return static_cast<f32>(
            weights.start * start + weights.end * end +
            0.5 * (weights.start_direction * (end - before) + weights.end_direction * (after - start)));
    };
    return {sum(&Vec3::x), sum(&Vec3::y), sum(&Vec3::z), 0};
}

// Needs at least one point. % keeps the sign, hence the second one: of 4 points, index -1 gives
// -1, then 3. An open path repeats its end points instead.
const Vec3& point_at(const CurvePath& path, s32 index) {
    const auto count = static_cast<s32>(path.point_count);
    index = path.is_closed ? (index % count + count) % count : std::clamp(index, 0, count - 1);
    return path.points.get()[index].xyz();
}

Vec3 place_at(Ptr<CurvePath> path, f64 parameter) {
    Vec4 point;
    curve_path_evaluate(path, static_cast<f32>(parameter), &point, nullptr);
    return point.xyz();
}

}  // namespace

GUEST_FUNCTION(sub_00176F10, curve_path_evaluate);
void curve_path_evaluate(Ptr<CurvePath> path, f32 parameter, Vec4* point, Vec4* tangent) {
    // An empty path blends four zero points, so it still writes zeros to what the caller asked
    // for.
    const Vec3 nowhere{};
    const Vec3* points[4] = {&nowhere, &nowhere, &nowhere, &nowhere};
    f64 t = 0;
    if (path->point_count) {
        if (!path->is_closed) {
            // With 4 points, 7 becomes 3: the last point itself, with t = 0.
            parameter = std::clamp(parameter, 0.0f, static_cast<f32>(path->point_count - 1));
        }
        const s32 start = math_floor_to_int(parameter);
        t = f64{parameter} - start;
        for (s32 i = 0; i < 4; ++i) {
            points[i] = &point_at(*path, start - 1 + i);
        }
    }
    if (point) {
        *point = blend(points, place_weights(t));
    }
    if (tangent) {
        *tangent = blend(points, tangent_weights(t));
    }
}

GUEST_FUNCTION(sub_001772E0, curve_path_find_nearest);
f64 curve_path_find_nearest(Ptr<CurvePath> path, const Vec3& point, u32 steps) {
    // Four points make 3 segments when open and 4 when closed.
    const u32 segments = path->point_count ? path->point_count - !path->is_closed : 0;
    // No squared distance is negative, so -1 marks that nothing has been measured yet.
    f64 best_distance = -1;
    f32 best = 0;
    // Samples run from 1 / steps to the number of segments: 3 segments of 4 steps give 0.25 to 3.
    // Of equally near samples the first stays. Without segments or steps the result is 0.
    for (u32 step = 1; step <= segments * steps; ++step) {
        const auto parameter = static_cast<f32>(f64{step} / steps);
        const f64 distance = distance_squared(place_at(path, parameter), point);
        if (best_distance < 0 || distance < best_distance) {
            best_distance = distance;
            best = parameter;
        }
    }
    return best;
}

GUEST_FUNCTION(sub_001773C0, curve_path_measure);
f64 curve_path_measure(Ptr<CurvePath> path, u32 steps, u32 first, u32 last) {
    const u32 count = path->point_count;
    if (count == 0) {
        return 0;
    }
    // Of 5 points, 3 to 1 becomes 3 to 6: segments 3, 4 and 5, and the last wraps to 0 below.
    // Equal ends measure 0.
    if (last < first) {
        last += count;
    }
    f32 length = 0;
    Vec3 previous = place_at(path, first);
    for (u32 segment = first; segment < last; ++segment) {
        for (u32 step = 1; step <= steps; ++step) {
            const Vec3 place = place_at(path, segment % count + f64{step} / steps);
            // The sum is rounded to f32 after every line, so adding in another order or precision
            // can change the result.
            length = static_cast<f32>(length + distance(place, previous));
            previous = place;
        }
    }
    return length;
}

}  // namespace title
