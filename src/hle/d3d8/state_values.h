// What title code gives the device by itself: values for the states in graphics_records.h, and formats of textures.
#pragma once

#include "guest/guest.h"
#include "nv2a/texture_formats.h"

namespace hle {

enum : u32 {
    blend_nothing = 0,
    blend_in_full = 1,
    depth_passes_always = 0x207,

    address_repeats = 1,
    address_clamps = 3,
    operation_ends_stages = 1,
    operation_takes_first = 2,  // argument
    operation_multiplies = 4,
    argument_current = 1,  // the result of the stage before, or the vertex's colour
    argument_texture = 2,
};

}  // namespace hle
