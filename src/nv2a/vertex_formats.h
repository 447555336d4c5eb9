// Vertex formats of Direct3D 8, which say in one word what a vertex holds.
#pragma once

#include <array>

#include "guest/types.h"

namespace nv2a {

/// Where the parts of a vertex lie, in bytes from its start; the position comes first.
struct VertexFormat {
    static constexpr u8 absent = 0xFF;

    bool transformed;   // the position is in pixels, with 1 / w as its fourth number
    u8 normal;          // three floats
    u8 diffuse;         // a word A8R8G8B8
    u8 specular;        // the same
    u8 texcoord_count;  // 0 to 4
    std::array<u8, 4> texcoords;
    std::array<u8, 4> texcoord_floats;  // 1 to 4
    u8 size;                            // of all these parts
};

VertexFormat vertex_format(u32 code);

}  // namespace nv2a
