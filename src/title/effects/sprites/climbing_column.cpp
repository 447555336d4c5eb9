// Sprites that climb without end, fade towards the top and begin again at the foot.
#include "title/effects/sprites/climbing_column.h"

#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/maths/random_numbers.h"

namespace title {

// Keeps 75 sprites moving up a box that is 50 high and 40 wide. The three creators differ in the
// channel that create leaves at full strength; the phases come from the shared phased handlers.
// Positions are kept relative to the effect and change in move_sprites, which climbing_column_draw
// calls just before it draws, so the sprites stand still in frames where the effect is not drawn.
// The strength of the phase dims the colours and leaves the movement alone.
static constexpr Number column_height{0x1FABD0, 50};

static void place_sprite(Sprite& sprite) {
    constexpr Number half_width{0x1FBF9C, 20}, size{0x204FAC, 2.5};
    const f64 x = 2 * random_f32() - 1, z = 2 * random_f32() - 1;
    sprite.position = {x * half_width, column_height * random_f32(), z * half_width};
    sprite.set_size(size * (1 + random_f32()));
}

static Ptr<ClimbingColumn> create(Ptr<char> name, bool red, bool green, bool blue) {
    constexpr Number dim{0x204614, 75};  // 0 to 255
    const auto effect = effect_create<ClimbingColumn>(name, climbing_column_node_type);
    if (effect) {
        effect->update = phased_effect_update_fade;
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start_stop;
        effect_material_init(effect->material, column_texture_name, BlendMode::add);
        effect_geometry_create(effect->sprites, 75, SpriteFlag::turned);
        std::ranges::for_each(effect->sprites, place_sprite);
        // A channel that is not full gets 75 / 255, about 0.29, so red becomes (1, 0.29, 0.29).
        const auto channel = [&](bool is_full) -> f32 { return is_full ? 1 : dim / 255; };
        effect->colour = {channel(red), channel(green), channel(blue), 1};
    }
    return effect;
}

static Ptr<ClimbingColumn> climbing_column_create_red(Ptr<char> name) {
    return create(name, true, false, false);
}
GUEST_FUNCTION(sub_00109030, climbing_column_create_red);

static Ptr<ClimbingColumn> climbing_column_create_green(Ptr<char> name) {
    return create(name, false, true, false);
}
GUEST_FUNCTION(sub_00109050, climbing_column_create_green);

static Ptr<ClimbingColumn> climbing_column_create_blue(Ptr<char> name) {
    return create(name, false, false, true);
}
GUEST_FUNCTION(sub_00109070, climbing_column_create_blue);

static void move_sprites(ClimbingColumn& effect) {
    constexpr Number speed{0x1FC8B0, 40}, bright_height{0x1FBF9C, 20}, fading{0x1FAA10, 0.02};
    const f64 strength = phase_strength(effect) / 2;
    for (Sprite& sprite : effect.sprites) {
        f32& height = sprite.position.y;
        height += *effect_frame_time * speed;
        if (height > column_height) {
            // Subtracting the height, rather than setting 0, keeps the overshoot: 50.4 becomes
            // 0.4, and the spacing of the sprites survives.
            height -= column_height;
        }
        // Up to a height of 20 the brightness is even; at 50 it is down to 1 - 0.02 * 30 = 0.4.
        // Alpha stays 1, because with additive blending darker colours are enough to fade a
        // sprite.
        const f64 bright = strength * (1 - fading * std::max(height - bright_height, 0.0));
        const Vec4& colour = effect.colour;
        sprite.set_colour(bright * colour.x, bright * colour.y, bright * colour.z, 1);
    }
}

GUEST_FUNCTION(sub_00109090, climbing_column_draw);
void climbing_column_draw(Ptr<ClimbingColumn> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number sink{0x1FAC6C, 10};
    if (effect_draws_now(effect, matrix, draw_now)) {
        move_sprites(*effect);
        render_reset_draw_state();
        Mat4 place = matrix;
        // Lowers a copy of the matrix, so the column reaches from 10 below the anchor to 40 above
        // it.
        place.translation().y -= sink;
        render_set_world(place);
        sprites_draw(effect->material, effect->sprites);
    }
}

}  // namespace title
