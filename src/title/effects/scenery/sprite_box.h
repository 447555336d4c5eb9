// Sprites that fill a box around the place where their effect is drawn, as dust and snow do.
#pragma once

#include "title/drawing/material_block.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/effect_list.h"

namespace title {

struct SpriteBoxEffect : EffectObject {
    Ptr<ResourceRecord> texture;
    MaterialBlock material;  // gets its texture at each draw
    u32 sprite_count;
    Ptr<Sprite> sprites;            // in the world; owned
    Ptr<BufferRecord> sprite_list;  // owned
};

/// The numbers of a class.
struct SpriteBox {
    Ptr<const f32> width, half_width;  // also its depth
    Ptr<const f32> height, half_height;
};

/// Loads the texture and spreads new sprites over the box, which are once to twice as large as said; false when there
/// is no memory.
bool sprite_box_fill(SpriteBoxEffect& effect, u32 count, const SpriteBox& box, f64 size);

/// Brings a sprite that has left the box back in on the other side.
void sprite_box_wrap(Sprite& sprite, const Vec3& centre, const SpriteBox& box);
void sprite_box_wrap(f32& coordinate, f32 centre, f32 half_size);

void sprite_box_draw(SpriteBoxEffect& effect);
void sprite_box_destroy(Ptr<SpriteBoxEffect> effect);

}  // namespace title
