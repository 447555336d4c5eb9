// Holds and draws the many small sprites of an effect and tells when they have all gone out.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Allocates the sprites of an effect with neutral values and their vertex record; size 0 means 44 bytes.
inline constexpr Original<void(u32 count, u32 vertex_size, u8 flags, Ptr<EffectGeometry> geometry)>
    effect_geometry_create{0x0013D9A0};

/// Frees the sprites and their vertex record.
inline constexpr Original<void(Ptr<EffectGeometry> geometry)> effect_geometry_destroy{0x0013DCD0};

/// Draws all sprites with the current material.
inline constexpr Original<void(Ptr<EffectGeometry> geometry)> effect_geometry_draw{0x0013DCF0};

/// Returns how many sprites still have a size, so that 0 means the effect has run out.
inline constexpr Original<u32(Ptr<EffectGeometry> geometry)> effect_geometry_count_live{0x0013DD10};

}  // namespace title
