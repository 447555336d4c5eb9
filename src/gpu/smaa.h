// Smooths the stairs of slanted edges in a finished picture (subpixel morphological antialiasing): finds the edges,
// works out how the lines run that they stand for, and mixes the pixels that such a line crosses.
#pragma once

#include "gpu/painter.h"

namespace gpu {

class Smaa {
  public:
    Smaa(graphics::Device& device, graphics::Commands& commands, Painter& painter)
        : device_(device), commands_(commands), painter_(painter) {}

    /// Both pictures have the same size.
    void smooth(graphics::Texture& target, graphics::Texture& source);

  private:
    bool prepare(const graphics::TextureOptions& size);

    graphics::Device& device_;
    graphics::Commands& commands_;
    Painter& painter_;
    graphics::Owned<graphics::Texture> edges_, weights_, areas_;
};

/// What a line takes of the two pixels at an edge: the one behind the edge, and the one before it.
struct LineArea {
    f32 behind, before;
};

/// Where an edge ends, another may cross it on either side: a bit for the side behind it, and one for that before it.
inline constexpr u32 crossed_behind = 1, crossed_before = 2;

/// The areas at a pixel of an edge that runs on for so many pixels to both sides.
LineArea line_area(u32 left, u32 right, u32 left_crossing, u32 right_crossing);

}  // namespace gpu
