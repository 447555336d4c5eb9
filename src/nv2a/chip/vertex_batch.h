// Collects the vertices of a primitive, wherever the title keeps them, and has its vertex program place them.
#pragma once

#include "nv2a/chip/draw_settings.h"

namespace nv2a {

/// The vertices of one draw, each once.
struct VertexBatch {
    bool runs_program = false;
    bool has_texcoords = false;  // for the first texture; programs make their own
    std::vector<ShadedVertex> vertices;
    std::vector<u32> places;  // in the vertices, of each one that the primitive names

    // Instead of the vertices, when the program is to run on the card: these attributes of each, one after the other.
    std::vector<Register> attributes;
    u32 arrays = 0;  // which: a bit for each
};

/// False when the vertices cannot be drawn: the program has no end, or they are no pixels and need more than a program.
/// `on_card` leaves it to the graphics card to run programs that it can.
bool vertices_collect(GraphicsChip& chip, const graphics::Rect& clip, bool on_card, VertexBatch& batch);

}  // namespace nv2a
