// Holds and draws the many small sprites of an effect and tells when they have all gone out.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Array of an effect's small sprites.
struct EffectGeometry {
    u32 sprite_count;
    u32 stride;                     // bytes from sprite to sprite, always 44
    Ptr<EffectVertex> sprites;      // owned
    u32 draw_flags;                 // bits of SpriteFlag
    Ptr<BufferRecord> sprite_list;  // owned
};
static_assert(sizeof(EffectGeometry) == 20);

/// One small sprite: place, colour, half sizes, texture corners and turning step.
struct EffectVertex {
    Vec3 position;       // of the centre
    u32 colour;          // A8R8G8B8
    Vec2 texture_begin;  // coordinates of one corner
    Vec2 texture_end;    // coordinates of the opposite corner
    f32 half_width;      // 0: the sprite is free and not drawn
    f32 half_height;
    u32 turn;  // a 32nd of a full turn each, 0 to 31
};
static_assert(sizeof(EffectVertex) == 44);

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
