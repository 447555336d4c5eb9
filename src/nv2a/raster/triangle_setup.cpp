// Positions are rounded to 256ths of a pixel. With these all that decides which pixels a triangle covers is exact: the
// numbers are whole, and small enough for f64.
#include "nv2a/raster/triangle_setup.h"

#include <algorithm>
#include <bit>
#include <cmath>

#include "nv2a/raster/software_raster.h"

namespace nv2a {
namespace {

// Within `furthest` a position is at most 2^22, a difference of two at most 2^23, and the products
// in `TriangleEdges` stay near 2^46, well below the 2^53 up to which f64 holds whole numbers
// exactly. `pixels_between` shifts by 8 and so depends on 256 too.
constexpr s32 pixel = 256, half_pixel = pixel / 2;
constexpr f32 nearest_w = 0.001f;
constexpr f32 furthest = 16384;  // pixels from the surface's corner; triangles that reach further are cut

/// From 0 to 1; 0 for what is no number.
f32 saturated(f32 channel) {
    // Comparing with what is no number gives false, so it ends at 0 here and never gets to `min`.
    return channel > 0 ? std::min(channel, 1.0f) : 0.0f;
}

// A position that is no number fails these comparisons too, and so takes the way through `cut`.
bool is_near(const ShadedVertex& vertex) {
    return vertex.position.w > nearest_w && std::fabs(vertex.position.x) <= furthest &&
           std::fabs(vertex.position.y) <= furthest;
}

void add_near(const std::array<const ShadedVertex*, 3>& corners, const graphics::Rect& clip, Culling culling,
              ScreenTriangles& triangles);
void cut(const std::array<const ShadedVertex*, 3>& corners, std::vector<ShadedVertex>& polygon);

}  // namespace

// Triangles near enough go straight to `add_near`; the others are cut to a polygon first. The list
// keeps pointers to the corners, so the vertices must outlive `triangles`.
void triangle_add(const std::array<const ShadedVertex*, 3>& corners, const graphics::Rect& clip, Culling culling,
                  ScreenTriangles& triangles) {
    if (is_near(*corners[0]) && is_near(*corners[1]) && is_near(*corners[2])) {
        add_near(corners, clip, culling, triangles);
        return;
    }
    if (std::ranges::none_of(corners, [](const auto* corner) { return corner->position.w > nearest_w; })) {
        ++triangles.behind_eye;
        return;
    }
    std::vector<ShadedVertex> polygon;
    cut(corners, polygon);
    if (polygon.size() < 3) {
        ++triangles.off_surface;
        return;
    }
    // A deque does not move its elements when it grows at the end, so the pointers already in the
    // list stay valid. A vector would break them.
    const auto keep = [&triangles](const ShadedVertex& vertex) { return &triangles.cut_vertices.emplace_back(vertex); };
    const ShadedVertex* const first = keep(polygon[0]);
    const ShadedVertex* previous = keep(polygon[1]);
    // The polygon becomes a fan around its first corner: 0 1 2 3 gives 0 1 2 and 0 2 3. The pieces
    // run the way round that the whole did, so culling treats them alike, but each is counted by
    // itself.
    for (const ShadedVertex& vertex : std::span(polygon).subspan(2)) {
        const ShadedVertex* const next = keep(vertex);
        add_near({first, previous, next}, clip, culling, triangles);
        previous = next;
    }
}

TriangleEdges::TriangleEdges(const ScreenTriangle& triangle) : columns_(triangle.columns) {
    for (u32 i = 0; i < 3; ++i) {
        // A centre is on the inner side of the edge from a to b when this is positive:
        //     along_x * (centre.y - a.y) - along_y * (centre.x - a.x)
        const u32 a = i, b = (i + 1) % 3;
        const f64 along_x = triangle.x[b] - triangle.x[a], along_y = triangle.y[b] - triangle.y[a];
        // Corners run clockwise with y pointing down, so left edges go up and top edges go right.
        const bool has_its_centres = along_y < 0 || (along_y == 0 && along_x > 0);  // a left or a top edge
        // The number at the centre of pixel 0, 0. It is whole, so taking 1 away turns exactly the
        // centres on the edge negative. With a vertical edge at x = 384 and 512 high, column 1
        // gets 0 as a left edge and is covered, but -1 as a right edge.
        edges_[i] = {.start = along_x * (half_pixel - triangle.y[a]) - along_y * (half_pixel - triangle.x[a]) -
                              (has_its_centres ? 0 : 1),
                     .per_row = along_x * pixel,
                     .per_column = -along_y * pixel};
    }
}

// Each edge narrows the columns from one side. What is left may have its end before its beginning,
// which counts as empty.
PixelRange TriangleEdges::row(s32 row) const {
    PixelRange range = columns_;
    for (const Edge& edge : edges_) {
        const f64 at_first_column = edge.start + edge.per_row * row;
        // A level edge has the same number along the whole row, so the row is kept or dropped as a
        // whole.
        if (edge.per_column == 0) {
            range.end = at_first_column < 0 ? range.begin : range.end;
            continue;
        }
        // The column where the number would be 0. A nearly level edge can cross far beyond the
        // range of s32, so limits are compared as s64 before narrowing. The cast rounds towards
        // zero; the corrections below make that down for the last column and up for the first.
        const f64 crossing = -at_first_column / edge.per_column;
        const s64 whole = static_cast<s64>(crossing);
        if (edge.per_column < 0) {
            const s64 last = whole - (static_cast<f64>(whole) > crossing ? 1 : 0);
            range.end = static_cast<s32>(std::min<s64>(range.end, last + 1));
        } else {
            const s64 first = whole + (static_cast<f64>(whole) < crossing ? 1 : 0);
            range.begin = static_cast<s32>(std::max<s64>(range.begin, first));
        }
    }
    return range;
}

namespace {

/// How much of the difference to the first corner a pixel has, for the second and the third corner.
struct Weights {
    f64 second_per_column, second_per_row, third_per_column, third_per_row;
    f64 columns, rows;  // from the first corner to the pixel
};

// The divisor is twice the area, which is not 0 because `add_near` drops such triangles. For
// corners 0, 0 and 1024, 0 and 0, 1024 the scale is 256 / 1048576, and a column adds 1024 / 4096 =
// 0.25 to the second corner's share: a quarter of a side of four pixels.
Weights weights(const ScreenTriangle& triangle, s32 column, s32 row) {
    const auto &x = triangle.x, &y = triangle.y;
    const f64 x1 = x[1] - x[0], y1 = y[1] - y[0], x2 = x[2] - x[0], y2 = y[2] - y[0];
    const f64 scale = pixel / (x1 * y2 - y1 * x2);
    return {.second_per_column = y2 * scale,
            .second_per_row = -x2 * scale,
            .third_per_column = -y1 * scale,
            .third_per_row = x1 * scale,
            .columns = column + 0.5 - x[0] / static_cast<f64>(pixel),
            .rows = row + 0.5 - y[0] / static_cast<f64>(pixel)};
}

Slope slope(const Weights& by, f64 first, f64 second, f64 third) {
    const f64 per_column = (second - first) * by.second_per_column + (third - first) * by.third_per_column;
    const f64 per_row = (second - first) * by.second_per_row + (third - first) * by.third_per_row;
    return {first + per_column * by.columns + per_row * by.rows, per_column, per_row};
}

}  // namespace

// Depth is already divided by w, so it changes evenly over the screen and is not scaled by 1 / w
// as the numbers below are.
Slope depth_slope(const ScreenTriangle& triangle, s32 column, s32 row) {
    const auto& corners = triangle.corners;
    return slope(weights(triangle, column, row), corners[0]->position.z, corners[1]->position.z,
                 corners[2]->position.z);
}

void vertex_slopes(const ScreenTriangle& triangle, const Fog& fog, s32 column, s32 row, u32 count,
                   VertexSlopes& slopes) {
    std::array<std::array<f64, vertex_numbers>, 3> numbers;
    for (u32 i = 0; i < 3; ++i) {
        ShadedVertex vertex = *triangle.corners[i];
        for (u32 channel = 0; channel < 4; ++channel) {
            vertex.diffuse[channel] = saturated(vertex.diffuse[channel]);
            vertex.specular[channel] = saturated(vertex.specular[channel]);
        }
        // Numbers divided by w change evenly over the screen; dividing by the slope of 1 / w
        // brings them back. Halfway between 0 at w = 1 and 1 at w = 2 that is 0.25 / 0.75, a
        // third. This must be read before the position is overwritten.
        const f64 scale = 1.0 / vertex.position.w;
        vertex.position = {1, 0, 0, 0};
        vertex.fog.x = fog_factor(fog, vertex.fog.x);
        const auto plain = std::bit_cast<std::array<f32, vertex_numbers>>(vertex);
        // `count` may be at most `vertex_numbers`. Slopes from `count` on keep what they held
        // before.
        for (u32 number = 0; number < count; ++number) {
            numbers[i][number] = plain[number] * scale;
        }
    }
    const Weights by = weights(triangle, column, row);
    for (u32 i = 0; i < count; ++i) {
        const Slope found = slope(by, numbers[0][i], numbers[1][i], numbers[2][i]);
        slopes.start[i] = static_cast<f32>(found.start);
        slopes.per_column[i] = static_cast<f32>(found.per_column);
        slopes.per_row[i] = static_cast<f32>(found.per_row);
    }
}

namespace {

/// The pixels whose centres lie between two positions, within a part of the surface.
PixelRange pixels_between(s32 low, s32 high, s32 clip_begin, u32 clip_size) {
    // As s64, since the sum of the clip's corner and size may not fit s32.
    const s64 clip_end = std::min<s64>(s64{clip_begin} + clip_size, static_cast<s64>(furthest));
    // Centres lie at 256 * n + 128, and those exactly on a bound are included: 384 to 384 gives
    // pixel 1. The edges decide later whether it is covered.
    return {std::max((low + half_pixel - 1) >> 8, clip_begin),
            static_cast<s32>(std::min<s64>(((high - half_pixel) >> 8) + 1, clip_end))};
}

// Expects positions within `furthest`, so that rounding fits s32. Corners at equal positions round
// alike, which keeps shared edges identical.
void add_near(const std::array<const ShadedVertex*, 3>& corners, const graphics::Rect& clip, Culling culling,
              ScreenTriangles& triangles) {
    ScreenTriangle triangle{.corners = corners};
    for (u32 i = 0; i < 3; ++i) {
        triangle.x[i] = static_cast<s32>(std::lrint(corners[i]->position.x * pixel));
        triangle.y[i] = static_cast<s32>(std::lrint(corners[i]->position.y * pixel));
    }
    const auto &x = triangle.x, &y = triangle.y;
    // Twice the area, positive when the corners run clockwise on the screen.
    const s64 area = s64{x[1] - x[0]} * (y[2] - y[0]) - s64{y[1] - y[0]} * (x[2] - x[0]);
    if (area == 0) {
        ++triangles.degenerate;
        return;
    }
    if (culling == (area > 0 ? Culling::clockwise : Culling::counter_clockwise)) {
        return;
    }
    const auto [left, right] = std::ranges::minmax(x);
    const auto [top, bottom] = std::ranges::minmax(y);
    triangle.columns = pixels_between(left, right, clip.x, clip.width);
    triangle.rows = pixels_between(top, bottom, clip.y, clip.height);
    // This also counts small triangles that lie between centres: from 130 to 380 both ends of the
    // range are 1.
    if (triangle.columns.is_empty() || triangle.rows.is_empty()) {
        ++triangles.off_surface;
        return;
    }
    // Only after culling, which needs the original direction. Corners and positions are swapped
    // together, as `weights` pairs them by index.
    if (area < 0) {
        std::swap(triangle.corners[1], triangle.corners[2]);
        std::swap(triangle.x[1], triangle.x[2]);
        std::swap(triangle.y[1], triangle.y[2]);
    }
    triangles.list.push_back(triangle);
}

ShadedVertex between(const ShadedVertex& a, const ShadedVertex& b, f32 part) {
    using Numbers = std::array<f32, vertex_numbers>;
    Numbers numbers = std::bit_cast<Numbers>(a);
    const auto others = std::bit_cast<Numbers>(b);
    for (u32 i = 0; i < vertex_numbers; ++i) {
        numbers[i] += (others[i] - numbers[i]) * part;
    }
    return std::bit_cast<ShadedVertex>(numbers);
}

/// Keeps the part of a polygon where `distance` is positive.
template <class Distance>
void keep_side(std::vector<ShadedVertex>& polygon, Distance distance) {
    // Goes round the polygon and keeps the order of its corners. A distance of 0 counts as
    // outside.
    std::vector<ShadedVertex> kept;
    for (size_t i = 0; i < polygon.size(); ++i) {
        const ShadedVertex &a = polygon[i], &b = polygon[(i + 1) % polygon.size()];
        const f32 at_a = distance(a.position), at_b = distance(b.position);
        if (at_a > 0) {
            kept.push_back(a);
        }
        // One distance is positive and the other is not, so the divisor cannot be 0. With 3 at a
        // and -1 at b the new corner is 3 / 4 of the way to b.
        if ((at_a > 0) != (at_b > 0)) {
            kept.push_back(between(a, b, at_a / (at_a - at_b)));
        }
    }
    polygon.swap(kept);
}

/// What is left of a triangle in front of the eye and near the surface; nothing when a position is no number.
void cut(const std::array<const ShadedVertex*, 3>& corners, std::vector<ShadedVertex>& polygon) {
    // Multiplied by w positions change evenly along an edge, also where it passes the eye.
    for (const ShadedVertex* corner : corners) {
        ShadedVertex& vertex = polygon.emplace_back(*corner);
        vertex.position.xyz() = vertex.position.xyz() * vertex.position.w;
    }
    // This comes first: with w positive, the four tests below mean that x / w and y / w lie within
    // `furthest`.
    keep_side(polygon, [](const Vec4& position) { return position.w - nearest_w; });
    keep_side(polygon, [](const Vec4& position) { return furthest * position.w - position.x; });
    keep_side(polygon, [](const Vec4& position) { return furthest * position.w + position.x; });
    keep_side(polygon, [](const Vec4& position) { return furthest * position.w - position.y; });
    keep_side(polygon, [](const Vec4& position) { return furthest * position.w + position.y; });
    for (ShadedVertex& vertex : polygon) {
        Vec4& position = vertex.position;
        position.xyz() = position.xyz() * (1 / position.w);
        // One such corner drops the whole polygon, and `triangle_add` counts it as off the
        // surface. Clamping would let what is no number through to the rounding.
        if (!std::isfinite(position.x) || !std::isfinite(position.y)) {
            polygon.clear();
            return;
        }
        position.x = std::clamp(position.x, -furthest, furthest);  // rounding may have moved it a little
        position.y = std::clamp(position.y, -furthest, furthest);
    }
}

}  // namespace

}  // namespace nv2a
