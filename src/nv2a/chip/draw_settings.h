// Reads what a draw works with out of the words of the chip's methods.
#pragma once

#include "nv2a/chip/method_executor.h"

namespace nv2a {

Target draw_target(GraphicsChip& chip);
DrawSettings draw_settings(GraphicsChip& chip);

/// One of the arrays in the title's memory that vertices come from.
struct VertexArray {
    u64 address = 0;     // physical
    u32 type = 0;        // see vertex_fetch.h
    u32 components = 0;  // 0: the array is off
    u32 stride = 0;      // bytes from vertex to vertex
};
VertexArray vertex_array(const GraphicsChip& chip, u32 attribute);

}  // namespace nv2a
