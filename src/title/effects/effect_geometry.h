// Holds and draws the many small sprites of an effect and tells when they have all gone out.
#pragma once

#include "guest/guest.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

/// Array of an effect's small sprites.
struct EffectGeometry {
    u32 sprite_count;
    u32 stride;                     // bytes from sprite to sprite, always 44
    Ptr<Sprite> sprites;            // owned
    u16 draw_flags;                 // bits of SpriteFlag
    u16 unseen_since;               // in hundredths of a second of the game clock; 0: not known to be unseen
    Ptr<BufferRecord> sprite_list;  // owned

    Sprite* begin() const { return sprites.get(); }
    Sprite* end() const { return sprites.get() + sprite_count; }
};
static_assert(sizeof(EffectGeometry) == 20);

/// Allocates neutral sprites without a size; flags are bits of SpriteFlag. There are none when there is no memory.
void effect_geometry_create(EffectGeometry& geometry, u32 sprite_count, u32 flags = 0);
void effect_geometry_destroy(EffectGeometry& geometry);

/// Draws all sprites with the current material.
void effect_geometry_draw(EffectGeometry& geometry);

/// Draws all sprites with a material.
void sprites_draw(EffectMaterial& material, EffectGeometry& sprites);

/// Takes the size of all sprites, so that none is left.
void effect_geometry_clear(EffectGeometry& geometry);

/// Returns how many sprites still have a size: 0 means that the effect has run out. Sprites age only while they are
/// drawn. Those of an effect out of sight are gone after a second, so that nobody waits for them.
u32 effect_geometry_count_live(EffectGeometry& geometry);

}  // namespace title
