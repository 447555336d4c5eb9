// Collects the vertices of lines, triangles and screen shapes that title code draws one by one and sends them in few
// draw calls.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Creates the batch's two vertex buffers once.
inline constexpr Original<void()> primitive_batch_create{0x00165300};

/// Changes to the other vertex buffer at the end of a frame.
inline constexpr Original<void()> primitive_batch_swap{0x00165340};

/// Makes room for the open run, locks the vertex buffer and returns the index of the next free vertex.
inline constexpr Original<u32()> primitive_batch_reserve{0x00165380};

/// Opens a run of one primitive kind; kinds 5 to 9 are drawn in screen coordinates and the hint is not read.
inline constexpr Original<void(s32 kind, u32 hint)> primitive_batch_begin{0x001654D0};

/// Draws the pending vertices of the run.
inline constexpr Original<void()> primitive_batch_flush{0x001655E0};

/// Draws the run and restores the 3-D transforms.
inline constexpr Original<void()> primitive_batch_end{0x001656F0};

/// Reserves the next 32-byte vertex; the caller writes it at the address in guest word 0x35CDD0.
inline constexpr Original<void()> primitive_batch_next_vertex{0x00165740};

/// Packs four colour channels of 0 to 1 into an A8R8G8B8 word.
inline constexpr Original<u32(f32 red, f32 green, f32 blue, f32 alpha)> primitive_batch_pack_colour{0x001658C0};

}  // namespace title
