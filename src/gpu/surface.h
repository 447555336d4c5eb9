// Textures and surfaces of the title, as the words of their headers in guest memory describe them.
#pragma once

#include "guest/memory.h"
#include "guest/types.h"

namespace gpu {

struct Surface {
    u32 header = 0;   // guest address, by which Backend names the resource; 0: there is none
    u32 data = 0;     // guest address of the texels
    u32 format = 0;   // word: what it is, see surface_layout
    u32 size = 0;     // word: the sides of what is no power of two, else 0
    u32 version = 0;  // another number each time the title has asked for access to the texels

    bool operator==(const Surface&) const = default;
};

struct SurfaceLayout {
    u32 format;  // nv2a::FormatCode
    u32 width, height, depth;
    u32 levels;
    u32 pitch;  // bytes from row to row; 0: tightly packed
    bool cube;
};
SurfaceLayout surface_layout(const Surface& surface);

/// The format and size words for a layout.
void surface_layout_set(const SurfaceLayout& layout, Surface& surface);

/// Where data lies in the contiguous window, whichever window the title used. So it serves as the one name of memory
/// that is rendered into.
constexpr u32 contiguous_address(u32 data) {
    return guest::contiguous_window | (data & (guest::ram_size - 1));
}

}  // namespace gpu
