// Brings triangles onto the screen: cuts off what lies behind the eye or far outside, finds the pixels that each one
// covers, and how its colours and coordinates change from pixel to pixel.
#pragma once

#include <deque>
#include <vector>

#include "nv2a/chip_state.h"

namespace nv2a {

/// Pixels from `begin` up to the one before `end`.
struct PixelRange {
    s32 begin = 0, end = 0;
    bool is_empty() const { return begin >= end; }
};

/// A triangle that covers pixels. Its corners run clockwise.
struct ScreenTriangle {
    std::array<const ShadedVertex*, 3> corners;
    std::array<s32, 3> x, y;  // in 256ths of a pixel
    PixelRange columns, rows;
};

/// The triangles of a draw.
struct ScreenTriangles {
    std::vector<ScreenTriangle> list;
    std::deque<ShadedVertex> cut_vertices;  // corners that cutting has made
    u32 behind_eye = 0, degenerate = 0, off_surface = 0;
};

/// Adds what is seen of a triangle within `clip`, which may be several triangles.
void triangle_add(const std::array<const ShadedVertex*, 3>& corners, const graphics::Rect& clip, Culling culling,
                  ScreenTriangles& triangles);

class TriangleEdges {
  public:
    explicit TriangleEdges(const ScreenTriangle& triangle);

    /// The pixels of a row whose centres the triangle covers. Centres on an edge belong to one side of it only, so that
    /// triangles that share an edge leave no gap and never meet.
    PixelRange row(s32 row) const;

  private:
    /// A number for each pixel; it is negative outside.
    struct Edge {
        f64 start, per_row, per_column;
    };
    PixelRange columns_;
    std::array<Edge, 3> edges_;
};

/// A number that changes evenly over the screen, from the middle of a first pixel on.
struct Slope {
    f64 start, per_column, per_row;
};
Slope depth_slope(const ScreenTriangle& triangle, s32 column, s32 row);

/// All numbers of the vertices, in their order, divided by w. That of position.x is 1 / w itself, and that of fog.x is
/// how much the fog leaves. Only the first `count` are worked out.
inline constexpr u32 vertex_numbers = sizeof(ShadedVertex) / sizeof(f32);
struct VertexSlopes {
    std::array<f32, vertex_numbers> start, per_column, per_row;
};
void vertex_slopes(const ScreenTriangle& triangle, const Fog& fog, s32 column, s32 row, u32 count,
                   VertexSlopes& slopes);

}  // namespace nv2a
