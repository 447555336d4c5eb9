// Makes pictures from other pictures with small pixel shaders: copies, and the effects over the finished frame.
#pragma once

#include <array>
#include <span>
#include <string_view>
#include <unordered_map>

#include "platform/graphics/graphics.h"

namespace gpu {

/// Each effect is HLSL text with a function `float4 pixel(Corner corner)`. `corner.place` runs from 0 to 1 over the
/// area, y down. The sources are `source0` to `source3`, read with the sampler `smooth` or `sharp`; the constants are
/// a cbuffer in register b0.
struct Painting {
    std::string_view effect;
    graphics::Texture* target = nullptr;
    graphics::Rect area;     // of the target; empty: all of it
    graphics::Rect scissor;  // leaves the target alone beside it; empty: nowhere
    std::array<graphics::Texture*, 4> sources{};
    std::span<const std::byte> constants;
    graphics::Blend blend;
};

class Painter {
  public:
    Painter(graphics::Device& device, graphics::Commands& commands) : device_(device), commands_(commands) {}

    /// Changes the states of the commands. False, and nothing painted, when the card cannot do it; that is logged.
    bool paint(const Painting& painting);

    /// Copies a part of a picture, given in texels, and scales it to the area.
    bool copy(graphics::Texture& target, const graphics::Rect& area, graphics::Texture& source,
              const graphics::Rect& part, graphics::Filter filter = graphics::Filter::linear);

    /// How often the states of the commands were changed.
    u64 count() const { return count_; }

  private:
    const graphics::Pipeline* pipeline(const Painting& painting);

    graphics::Device& device_;
    graphics::Commands& commands_;
    std::unordered_map<u64, graphics::Owned<graphics::Pipeline>> pipelines_;
    graphics::Owned<graphics::Shader> vertex_shader_;
    u64 count_ = 0;
};

}  // namespace gpu
