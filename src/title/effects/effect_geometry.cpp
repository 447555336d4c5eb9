// The small sprites of effects.
#include "title/effects/effect_geometry.h"

#include <algorithm>

#include "title/drawing/sprite_batch.h"
#include "title/effects/effect_material.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

// Manages an array of sprites together with the buffer record they are drawn through. A sprite
// counts as live until it is free, and clearing frees it by taking its width. Drawing and counting
// share unseen_since: each draw sets it to 0, and a count that finds live sprites starts it again,
// so it grows old only while nothing is drawn.
void effect_geometry_create(EffectGeometry& geometry, u32 sprite_count, u32 flags) {
    geometry.sprites = heap_new<Sprite>(sprite_count);
    // A failed allocation gives a count of 0, so that loops over the geometry run over nothing.
    geometry.sprite_count = geometry.sprites ? sprite_count : 0;
    geometry.stride = sizeof(Sprite);
    // Bits that are already in draw_flags stay set.
    geometry.draw_flags |= static_cast<u16>(flags);
    for (Sprite& sprite : geometry) {
        sprite = {.colour = 0xFFFFFFFF, .texture_end = {1, 1}};
    }
    geometry.sprite_list = buffer_record_create(geometry.sprite_count);
}

/// Title code numbers the flags without a gap.
static void effect_geometry_create_entry(u32 sprite_count, u32, u8 flags, EffectGeometry& geometry) {
    // Bit 4 of the caller becomes in_world, while sorted and turned pass through unchanged.
    const u32 in_world = flags & 4 ? u32{SpriteFlag::in_world} : 0;
    effect_geometry_create(geometry, sprite_count, (flags & (SpriteFlag::sorted | SpriteFlag::turned)) | in_world);
}
GUEST_FUNCTION(sub_0013D9A0, effect_geometry_create_entry);

GUEST_FUNCTION(sub_0013DCD0, effect_geometry_destroy);
void effect_geometry_destroy(EffectGeometry& geometry) {
    heap_free(geometry.sprites);
    buffer_record_destroy(geometry.sprite_list);
}

GUEST_FUNCTION(sub_0013DCF0, effect_geometry_draw);
void effect_geometry_draw(EffectGeometry& geometry) {
    geometry.unseen_since = 0;
    sprite_batch_draw(geometry.sprite_list, geometry.sprites, geometry.draw_flags, geometry.stride);
}

void sprites_draw(EffectMaterial& material, EffectGeometry& sprites) {
    const CurrentMaterial current(material);
    effect_geometry_draw(sprites);
}

void effect_geometry_clear(EffectGeometry& geometry) {
    for (Sprite& sprite : geometry) {
        sprite.half_width = 0;
    }
}

GUEST_FUNCTION(sub_0013DD10, effect_geometry_count_live);
u32 effect_geometry_count_live(EffectGeometry& geometry) {
    constexpr u16 longest_unseen = 100;
    const u16 now = static_cast<u16>(static_cast<u64>(*game_clock * 100) | 1);  // never 0
    const u32 count = static_cast<u32>(std::ranges::count(geometry, false, &Sprite::is_free));
    if (count == 0) {
        geometry.unseen_since = 0;
    } else if (geometry.unseen_since == 0) {
        // The first count after a draw only takes the time.
        geometry.unseen_since = now;
    } else if (static_cast<u16>(now - geometry.unseen_since) > longest_unseen) {
        effect_geometry_clear(geometry);
        return 0;
    }
    return count;
}

}  // namespace title
