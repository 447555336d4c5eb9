// Sprites that fall through a column, in two planes that cross, so that it looks alike from all sides.
#include "title/effects/sprites/falling_column.h"

#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/maths/random_numbers.h"

namespace title {

// Moves 50 sprites down from the effect's height to 40 below it and lifts them back when they pass
// the bottom. Sprites with an even index are spread along z, the others along x, and
// scatter_sprites and let_fall both count from 0 so that they agree on the plane. Falling happens
// in the draw, and the position alone decides the alpha there. The matrix of the effect places and
// turns the whole column.
static constexpr Number column_size{0x1FD058, 40};

/// Every second sprite is in the other plane.
static f32& distance_from_axis(Sprite& sprite, int index) {
    // Returns a reference, because scatter_sprites writes the distance through it and let_fall
    // reads it.
    return index % 2 == 0 ? sprite.position.z : sprite.position.x;
}

constexpr Number falling_column_bottom{0x2061B0, -40};  // height below which a sprite begins again 40 higher up

static void scatter_sprites(EffectGeometry& sprites) {
    constexpr Number least_size{0x1FABE4, 0.2};
    constexpr f64 size_spread = 0.5;
    constexpr u32 yellowish = 0xFFB2B233;
    int index = 0;
    for (Sprite& sprite : sprites) {
        const bool is_first_plane = index % 2 == 0;
        const f64 first = random_f32(), second = random_f32();
        // The two random numbers swap their roles between the planes. The index may move on here
        // because is_first_plane already holds what the next line needs.
        distance_from_axis(sprite, index++) = (is_first_plane ? second : first) * column_size;
        sprite.position.y = (is_first_plane ? first : second) * falling_column_bottom;
        sprite.set_size(least_size + size_spread * random_f32());
        sprite.colour = yellowish;
    }
}

static Ptr<FallingColumn> falling_column_create(Ptr<char> name) {
    const auto effect = effect_create<FallingColumn>(name, falling_column_node_type);
    if (effect) {
        effect->update = phased_effect_update_fade;
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start_stop;
        effect_material_init(effect->material, Text{0x20C5C8, "falling sprite.tga"}, BlendMode::blend);
        effect_geometry_create(effect->sprites, 50);
        scatter_sprites(effect->sprites);
    }
    return effect;
}
GUEST_FUNCTION(sub_0011AF60, falling_column_create);

static void let_fall(EffectGeometry& sprites) {
    constexpr Number speed{0x1FAC6C, 10}, fading{0x204F9C, 0.025};
    int index = 0;
    for (Sprite& sprite : sprites) {
        f32& height = sprite.position.y;
        height -= *effect_frame_time * speed;
        if (height < falling_column_bottom) {
            // Adding the full size keeps the overshoot, so -40.3 becomes -0.3. This works as long
            // as column_size is the bottom without its sign.
            height += column_size;
        }
        // The factor 0.025 is 1 / 40, so alpha reaches 0 at the bottom and at the outer edge and
        // is full at the top of the axis. At height -20 and distance 20 it is 0.5 * 0.5 = 0.25. A
        // sprite has therefore vanished by the time it is lifted to the top.
        sprite.set_alpha((height * fading + 1) * (1 - fading * distance_from_axis(sprite, index++)));
    }
}

GUEST_FUNCTION(sub_0011AF80, falling_column_draw);
void falling_column_draw(Ptr<FallingColumn> effect, const Mat4& matrix, bool draw_now) {
    if (effect_draws_now(effect, matrix, draw_now)) {
        let_fall(effect->sprites);
        render_reset_draw_state();
        render_set_world(matrix);
        sprites_draw(effect->material, effect->sprites);
    }
}

}  // namespace title
