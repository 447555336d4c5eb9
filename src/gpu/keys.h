// What decides the text of a shader and the making of a pipeline, and so the names of both in the caches.
#pragma once

#include "gpu/hash.h"
#include "nv2a/combiner_hlsl.h"
#include "nv2a/fixed_function_hlsl.h"
#include "platform/graphics/graphics.h"

namespace gpu {

/// nv2a::combiner_hlsl writes the pixel shader for it.
using PixelKey = nv2a::PixelShaderSettings;

/// nv2a::fixed_function_hlsl writes the vertex shader for it.
using FixedKey = nv2a::FixedFunctionSettings;

/// All that a pipeline fixes. Files hold these records: a change of their meaning needs another size.
struct PipelineKey {
    PixelKey pixel{};
    u32 vertex_format = 0;  // see nv2a::vertex_format
    FixedKey vertex;

    b8 blend = false;
    graphics::Factor blend_source = graphics::Factor::one, blend_target = graphics::Factor::zero;
    graphics::Equation blend_equation = graphics::Equation::add;
    u8 write_mask = 15;

    graphics::Format colour = graphics::Format::none, depth = graphics::Format::none;
    u8 samples = 1;
    graphics::Shape shape = graphics::Shape::triangles;
    b8 wireframe = false;
    b8 depth_clip = true;
    std::array<u8, 2> filler{};

    bool operator==(const PipelineKey&) const = default;
};
static_assert(sizeof(PipelineKey) == 200 && std::has_unique_object_representations_v<PipelineKey>);

}  // namespace gpu
