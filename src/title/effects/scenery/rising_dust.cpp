// Dust that rises. It is drawn when all else is, up to four times in a frame.
#include "title/effects/scenery/rising_dust.h"

#include <algorithm>
#include <cmath>

#include "title/drawing/sprite_batch.h"
#include "title/effects/effect_list.h"
#include "title/effects/scenery/sprite_box.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/log_once.h"

namespace title {

// Keeps a cloud of sprites around the place where an effect is drawn and lets them rise. A draw
// call without draw_now only copies the effect and its matrix into a queue;
// rising_dust_draw_queued later sends each entry through rising_dust_draw again with draw_now set,
// which moves, wraps, fades and draws the sprites. The queue and its count are shared by all
// effects of the class, so destroying an effect must also take out its entries.
static constexpr Number dust_width{0x20A05C, 1600}, dust_half_width{0x204E58, 800}, dust_height{0x20443C, 2000},
    dust_half_height{0x204454, 1000};
static constexpr SpriteBox dust_box{dust_width, dust_half_width, dust_height, dust_half_height};
static constexpr Number dust_height_scale{0x204C64, 0.001};  // 1 / half the height of the box
static constexpr Number dust_size{0x204FA8, 80};             // also how far it rises in a second

GUEST_FUNCTION(sub_000F8B60, rising_dust_create);
Ptr<RisingDust> rising_dust_create(Ptr<char> name) {
    constexpr u32 sprite_count = 250, dark = 0x2D2D2D;
    const auto effect = effect_object_create(name, *rising_dust_node_type, sizeof(RisingDust)).as<RisingDust>();
    // The box can fail to fill after it has taken some of its resources, so the effect is
    // destroyed as a whole and the caller gets null.
    if (effect && !sprite_box_fill(*effect, sprite_count, dust_box, dust_size)) {
        scene_frame_destroy(effect);
        return nullptr;
    }
    if (effect) {
        effect->rise_factor = 1;
        for (Sprite& sprite : items(effect->sprites, effect->sprite_count)) {
            // The top byte is 0 here; move_and_draw sets the alpha anew at each draw and keeps
            // these lower 24 bits.
            sprite.colour = dark;
        }
    }
    return effect;
}

constexpr Array<Ptr<EffectObject>, 4> queued_dust{held<0x3516F0>};
constexpr Array<Mat4, 4> queued_dust_matrices{0x3515F0};  // world matrices of queued_dust

GUEST_FUNCTION(sub_000F8D60, rising_dust_destroy);
void rising_dust_destroy(Ptr<RisingDust> effect) {
    // Closes the gaps in place and keeps the order: with A, B, A, C queued, destroying A leaves B,
    // C and a count of 2. Otherwise rising_dust_draw_queued would still draw the destroyed effect.
    u32 kept = 0;
    for (u32 i = 0; i < *queued_dust_count; ++i) {
        if (queued_dust[i] != effect) {
            queued_dust[kept] = queued_dust[i];
            queued_dust_matrices[kept++] = queued_dust_matrices[i];
        }
    }
    *queued_dust_count = kept;
    sprite_box_destroy(effect);
}

/// How well a sprite shows between the middle of the box (0) and its sides (-1 and 1).
static f64 fade(f64 place) {
    constexpr Number full_until{0x201130, 0.9}, full_from{0x205474, -0.9}, steepness{0x1FAC6C, 10};
    // Falls in a line from 1 at 0.9 to 0 at the side: 0.95 gives 1 - 0.05 * 10 = 0.5. A sprite has
    // thus faded out when it changes sides.
    return place > full_until || place < full_from ? 1 - (std::fabs(place) - full_until) * steepness : 1;
}

static void move_and_draw(RisingDust& effect, const Vec3& centre) {
    constexpr u32 least_alpha = 60, alphas = 32;
    for (u32 i = 0; i < effect.sprite_count; ++i) {
        constexpr Number dust_box_scale{0x20C048, 0.00125};  // 1 / half the width of the box
        Sprite& sprite = effect.sprites[i];
        sprite.position.y += *effect_frame_time * effect.rise_factor * dust_size;
        // Must come before the fade: it keeps the offset inside the box, so that no share drops
        // below 0.
        sprite_box_wrap(sprite, centre, dust_box);
        const Vec3 offset = sprite.position - centre;
        const f64 share =
            fade(offset.x * dust_box_scale) * fade(offset.y * dust_height_scale) * fade(offset.z * dust_box_scale);
        // Unfaded alphas run from 60 to 91 by the sprite's number. Sprite 5 with a share of 0.5
        // gets 65 * 0.5, cut to 32.
        const u32 alpha = static_cast<u32>(static_cast<s32>(share * (i % alphas + least_alpha))) & 0xFF;
        sprite.colour = (sprite.colour & 0xFFFFFF) | alpha << 24;
    }
    sprite_box_draw(effect);
}

GUEST_FUNCTION(sub_000F8DA0, rising_dust_draw);
void rising_dust_draw(Ptr<RisingDust> effect, const Mat4& matrix, bool draw_now) {
    if (draw_now) {
        move_and_draw(*effect, matrix.translation());
    } else if (*queued_dust_count < u32{queued_dust.size()}) {
        queued_dust_matrices[*queued_dust_count] = matrix;
        queued_dust[(*queued_dust_count)++] = effect;
    } else {
        log_once("[EFFECT] too much dust rises at once: some is not drawn");
    }
}

GUEST_FUNCTION(sub_000F9270, rising_dust_draw_queued);
void rising_dust_draw_queued() {
    for (u32 i = 0; i < *queued_dust_count; ++i) {
        rising_dust_draw(queued_dust[i].as<RisingDust>(), queued_dust_matrices[i], true);
    }
    *queued_dust_count = 0;
}

}  // namespace title
