// What a draw or a clear of the graphics chip works with, as records that say what the words of its command stream
// mean. The software rasteriser and the graphics card draw from the same ones.
//
// Surfaces and textures are checked parts of the console's memory: whatever a title writes into its stream, their spans
// hold every byte that their sizes speak of, and are empty where memory does not.
#pragma once

#include <array>
#include <optional>
#include <span>

#include "guest/types.h"
#include "guest/vectors.h"
#include "nv2a/combiner_settings.h"
#include "nv2a/method_codes.h"
#include "nv2a/texel_decoding.h"
#include "platform/graphics/graphics.h"

namespace nv2a {

/// Pixels that can be drawn into, row by row.
struct Surface {
    u32 address = 0;      // physical: the surface's name
    std::span<u8> bytes;  // from there to the end of the clip rectangle; empty: there is no such surface
    u32 pitch = 0;        // bytes from row to row
    u32 pixel_bytes = 0;  // colour: 4 A8R8G8B8, 2 R5G6B5, 1 blue; depth: 4 with stencil in the lowest byte, 2 without
};

struct Target {
    Surface colour, depth;
    graphics::Rect clip;  // pixels outside of it stay as they are; never negative
};

/// A texture that a stage reads.
struct BoundTexture {
    u32 address = 0;             // physical
    std::span<const u8> texels;  // all levels of all faces; empty: the stage has no texture, and reads white
    TextureLevel image;          // its first level
    u32 levels = 1;
    bool is_cube = false;
    u64 face_size = 0;          // bytes from one face of a cube to the next
    graphics::Sampler sampler;  // filters, wraps and levels
    Vec4 offset_matrix{};       // for TextureMode::offset, row by row
};

struct Fog {
    bool is_on = false;
    u32 mode = 0;     // 0x800 to 0x804 and 0x2601
    Colour colour{};  // its alpha is not used
    f32 bias = 0;     // the factor depends on scale x distance + bias
    f32 scale = 0;
};

/// All that a draw depends on besides its vertices.
struct DrawSettings {
    Target target;
    DrawState state;             // tests, blending, masks, culling
    bool has_combiners = false;  // false: these make diffuse, times texture 0 where there is one
    CombinerSettings combiners;
    std::array<BoundTexture, texture_stages> textures;
    Fog fog;
    bool counts_pixels = false;  // for the title's reports
};

/// A vertex as it comes out of a vertex program.
struct ShadedVertex {
    Vec4 position;  // pixels of the surface, with depth in the steps of its depth buffer; w is that of clip space
    Colour diffuse, specular;
    Vec4 fog;  // x: the distance
    std::array<Vec4, texture_stages> texcoords;
};
static_assert(sizeof(ShadedVertex) == 128);

/// What a clear puts into the clip rectangle of a target; what has no value stays.
struct ClearValues {
    std::optional<u32> colour;  // A8R8G8B8
    std::optional<u32> depth;   // in steps of the depth buffer
    std::optional<u8> stencil;
};

}  // namespace nv2a
