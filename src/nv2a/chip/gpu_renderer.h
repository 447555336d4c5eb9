// Draws the graphics chip's triangles on the computer's graphics card instead of the processor, finer than the title
// knows.
//
// RECOMP_GPU=1         turns it on, where there is a card
// RECOMP_GPU_SCALE=N   each pixel of the title becomes N x N: 1 to 8, else 2
// RECOMP_GPU_DEBUG=N   1 leaves out depth, 2 culling; 16 draws all in red, 32 in the vertices' colours, 48 in texture 0
// RECOMP_GPU_SHOT=FILE whenever this file is there, it is deleted, and the picture saved as FILE.bmp
#pragma once

#include "nv2a/chip/method_executor.h"

namespace nv2a {

/// Vertices with four numbers for each of some attributes, and the program that places them.
struct CardVertices {
    std::span<const u8> bytes;
    u32 stride = 0;
    u32 arrays = 0;                             // a bit for each attribute that they have
    std::array<u8, attribute_count> offsets{};  // of its numbers in a vertex
    std::span<const VertexInstruction> program;
};

/// Whether somebody wants the card to draw.
bool nv2a_gpu_enabled();

/// Makes the card ready, once, before all that follows. False when there is none.
bool nv2a_gpu_start();

/// What the title counts is added up until nv2a_gpu_take_count.
void nv2a_gpu_draw(const GraphicsChip& chip, const DrawSettings& settings, const CardVertices& vertices,
                   std::span<const u32> triangles);
u64 nv2a_gpu_take_count();

void nv2a_gpu_clear(const Target& target, const ClearValues& values);

/// Shows a surface in the game window, in the console's pace.
void nv2a_gpu_flip(const ShownSurface& surface);

/// Waits for the card, and brings to the title's memory what it may want to look at now: all that was drawn, but for
/// surfaces that are shown in a game's every frame. nv2a_gpu_read_back does so for one surface, whatever it is.
void nv2a_gpu_finish();
void nv2a_gpu_read_back(u32 address);

/// There are no more commands. Titles that wait for this in place of a fence do so while they draw their first
/// pictures.
void nv2a_gpu_rest();

}  // namespace nv2a
