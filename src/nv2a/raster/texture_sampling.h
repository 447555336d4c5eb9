// Reads textures in the console's memory as the chip's texture stages do: wrapped at their edges, filtered, and from
// the level whose texels are as large as pixels.
#pragma once

#include <vector>

#include "nv2a/chip_state.h"
#include "nv2a/lanes.h"

namespace nv2a {

/// How the bytes of a texel become a colour.
enum class TexelReading : u8 {
    none,   // there is no such colour: white
    byte,   // an index into `colours`
    half,   // an index into `colours`
    word,   // the channels are in another order at most
    pair,   // one of two texels that share their colour
    block,  // one of a compressed block
};

/// A texture made ready for many reads. Used again for the next one, it keeps its memory.
struct ReadyTexture {
    struct Level {
        u32 width, height;
        u32 begin, size;    // bytes, from the first one of a face
        u32 columns, rows;  // where the offsets of its texels' columns and rows begin in `offsets`
    };
    BoundTexture texture;
    u32 use = 0;  // grows each time that a texture is made ready: its memory may have changed since the last time
    TexelReading reading = TexelReading::none;
    const u32* colours = nullptr;
    bool counts_texels = false;  // coordinates are texels, not parts of the texture
    std::vector<Level> levels;
    // In bytes; the sum of a column's and a row's is that of their texel. For pairs and blocks in halves of bytes, with
    // the place in the pair or block in the lowest bits.
    std::vector<u32> offsets;
};

void texture_make_ready(const BoundTexture& texture, ReadyTexture& ready);

/// Where sixteen pixels read a texture.
struct TexturePlaces {
    Lanes s, t;
    LanesOf<u32> face{};  // of a cube
    Lanes footprint{};    // how many texels of the largest level lie side by side in a pixel, squared
};

/// What must be known of the places besides s and t.
bool texture_needs_footprint(const ReadyTexture& ready);

ColourLanes texture_sample(const ReadyTexture& ready, const TexturePlaces& places);

/// Directions from the middle of a cube, and how they change from pixel to pixel.
struct CubeDirections {
    std::array<Lanes, 3> at;
    std::array<f32, 3> per_column{}, per_row{};
};

/// The places on the faces to which they point. A face has `side` texels along each side.
TexturePlaces cube_places(const CubeDirections& directions, u32 side);

}  // namespace nv2a
