// The classes with such boxes differ in their size, and in how the sprites move.
#include "title/effects/scenery/sprite_box.h"

#include <cmath>

#include "title/drawing/material_block.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/drawing/texture_record.h"
#include "title/effects/effect_list.h"
#include "title/effects/scenery/rising_dust.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/maths/random_numbers.h"
#include "title/system/heap.h"

namespace title {

// Fills, wraps, draws and frees the sprites of an effect that surrounds its place with a box of
// them. New sprites are spread around the origin, each with one quarter of the texture;
// sprite_box_wrap, called with the current centre, then shifts them to where the effect is. Their
// positions are in the world, so when the centre moves on, the sprites stay behind until they
// leave the box and come in again on the far side.
static Sprite random_sprite(const SpriteBox& box, f64 least_size) {
    const f32 x = static_cast<f32>(random_f32() * *box.width - *box.half_width);
    const f32 y = static_cast<f32>(random_f32() * *box.height - *box.half_height);
    const f32 z = static_cast<f32>(random_f32() * *box.width - *box.half_width);
    const f32 size = static_cast<f32>((1 + random_f32()) * least_size);
    // The texture has four pictures.
    const f32 u = random_u32() % 2 ? 0 : 0.5f, v = random_u32() % 2 ? 0 : 0.5f;
    return {.position = {x, y, z},
            .texture_begin = {u, v},
            .texture_end = {u + 0.5f, v + 0.5f},
            .half_width = size,
            .half_height = size};
}

bool sprite_box_fill(SpriteBoxEffect& effect, u32 count, const SpriteBox& box, f64 size) {
    constexpr Text dust_texture_name{0x20C030, "drift.tga"};  // of the rising dust and the falling snow
    effect.texture = resource_acquire(dust_texture_name);
    effect.material = {.colours = MaterialBlock::texture_by_colour,
                       .alphas = MaterialBlock::texture_by_colour,
                       .clamping = {MaterialBlock::clamped},
                       .source_blend = MaterialBlock::by_alpha,
                       .destination_blend = MaterialBlock::by_rest_of_alpha,
                       .culling = MaterialBlock::cull_nothing};
    effect.sprites = heap_new<Sprite>(count);
    effect.sprite_list = buffer_record_create(count);
    // Both are tried before the test. On failure the effect keeps whatever it did get, and
    // sprite_count is not set; the caller has to destroy the effect.
    if (!effect.sprites || !effect.sprite_list) {
        return false;
    }
    effect.sprite_count = count;
    for (Sprite& sprite : items(effect.sprites, count)) {
        sprite = random_sprite(box, size);
    }
    return true;
}

void sprite_box_wrap(f32& coordinate, f32 centre, f32 half) {
    constexpr int most_steps = 64;
    // The comparison is negated so that a coordinate that is not a number also counts as outside
    // and ends up at the centre.
    const auto is_outside = [&] { return !(std::fabs(coordinate - centre) <= half); };
    for (int i = 0; i < most_steps && is_outside(); ++i) {
        // One step is a full side of the box: with a half of 800 and the centre at 0, 900 becomes
        // -700. The 64 steps then cover 102400; a coordinate still outside after them is set to
        // the centre, so a far jump cannot keep the loop busy.
        coordinate += coordinate > centre ? -2 * half : 2 * half;
    }
    if (is_outside()) {
        coordinate = centre;
    }
}

void sprite_box_wrap(Sprite& sprite, const Vec3& centre, const SpriteBox& box) {
    sprite_box_wrap(sprite.position.x, centre.x, *box.half_width);
    sprite_box_wrap(sprite.position.y, centre.y, *box.half_height);
    sprite_box_wrap(sprite.position.z, centre.z, *box.half_width);
}

void sprite_box_draw(SpriteBoxEffect& effect) {
    const ResourceUse<TextureRecord> texture(effect.texture);
    effect.material.textures[0] = texture;
    material_block_apply(effect.material);
    render_set_world(identity);
    sprite_batch_draw(effect.sprite_list, effect.sprites, SpriteFlag::turned | SpriteFlag::in_world, sizeof(Sprite));
}

void sprite_box_destroy(Ptr<SpriteBoxEffect> effect) {
    // The effect leaves the list last, because these lines still read its fields.
    heap_free(effect->sprites);
    buffer_record_destroy(effect->sprite_list);
    resource_release(effect->texture);
    effect_list_remove(effect);
}

}  // namespace title
