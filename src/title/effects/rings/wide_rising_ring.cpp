// Sprites rise on a ring and begin again below.
#include "title/effects/rings/wide_rising_ring.h"

#include <algorithm>

#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/sprites/swelling_sprites.h"
#include "title/maths/random_numbers.h"

namespace title {

// Keeps 150 sprites rising on a ring of radius 150, and holds the functions that any such ring is
// built from. A caller passes the same measures to rising_ring_create once and to rising_ring_move
// in each draw, then calls rising_ring_draw. The look is left to the caller, through the material
// it sets after creation and the colour function it hands to the move.
static RisingRing measures() {
    constexpr Number radius{0x1FC894, 150}, height{0x1FB5F8, 150}, bright_height{0x1FABCC, 400},
        fading{0x20A984, 0.005};
    return {.sprite_count = 150,
            .radius = radius,
            .height = height,
            .least_size = 5,
            .bright_height = bright_height,
            .fading = fading};
}

static Ptr<SpriteEffect> wide_rising_ring_create(Ptr<char> name) {
    const auto effect = rising_ring_create(name, wide_rising_ring_node_type, measures());
    if (effect) {
        effect_material_init(effect->material, swelling_sprite_texture_name, BlendMode::blend);
    }
    return effect;
}
GUEST_FUNCTION(sub_001238D0, wide_rising_ring_create);

GUEST_FUNCTION(sub_00123920, wide_rising_ring_draw);
void wide_rising_ring_draw(Ptr<SpriteEffect> effect, const Mat4& matrix, bool draw_now) {
    if (effect_draws_now(effect, matrix, draw_now)) {
        // The lambda captures nothing, as it has to turn into a plain function pointer.
        rising_ring_move(*effect, measures(), [](Sprite& sprite, f64 brightness) { sprite.set_alpha(brightness); });
        rising_ring_draw(*effect, matrix);
    }
}

// Leaves the material unset, so the caller has to set it once it has checked the result for null.
Ptr<SpriteEffect> rising_ring_create(Ptr<char> name, Ptr<u32> node_type, const RisingRing& ring) {
    const auto effect = effect_create<SpriteEffect>(name, node_type);
    if (effect) {
        effect->update = phased_effect_update_fade;
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start_stop;
        effect_geometry_create(effect->sprites, ring.sprite_count);
        for (Sprite& sprite : effect->sprites) {
            const auto side = [] { return 2 * random_f32() - 1; };
            // With y at 0, normalising gives a direction in the ground plane, so each sprite lies
            // exactly on the radius. The height is set afterwards and does not disturb this.
            sprite.position = normalised(Vec3{side(), 0, side()}) * ring.radius;
            // Random heights spread the sprites over the whole column from the first frame,
            // instead of letting them rise as one wave.
            sprite.position.y = random_f32() * ring.height;
            sprite.set_size((random_f32() + 1) * ring.least_size);
        }
    }
    return effect;
}

void rising_ring_move(SpriteEffect& effect, const RisingRing& ring, void (*colour)(Sprite& sprite, f64 brightness)) {
    constexpr Number speed{0x1FABD0, 50};
    for (Sprite& sprite : effect.sprites) {
        f32& height = sprite.position.y;
        // At 50 units a second, a ring 150 high takes 3 seconds for one rise.
        cycle_advance(height, *effect_frame_time * speed, ring.height);
        // Nothing is taken off below the bright height. With a bright height of 20 and a fading of
        // 0.025, a sprite at 40 loses half and one at 60 everything. The measures must keep this
        // at 1 or less, or the brightness turns negative.
        const f64 fading = std::max(height - ring.bright_height, 0.0) * ring.fading;
        colour(sprite, (1 - fading) * phase_strength(effect));
    }
}

void rising_ring_draw(SpriteEffect& effect, const Mat4& matrix) {
    render_reset_draw_state();
    render_set_world(matrix);
    sprites_draw(effect.material, effect.sprites);
}

}  // namespace title
