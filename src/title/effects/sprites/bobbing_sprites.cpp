// Ten sprites fly to places around the effect and bob up and down there.
#include "title/effects/sprites/bobbing_sprites.h"

#include <algorithm>

#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/effects/effect_shapes.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/system/heap.h"

namespace title {

// Moves ten sprites from the place of the effect to random goals, lets them bob there, and fades
// them out after a stop. Goals and speeds are drawn once at creation and kept over restarts, while
// a start resets the bob phases. These double as a mark: far below 0 means still flying, 0 or more
// means arrived. The update advances the progress, but the sprites themselves are moved in the
// draw.
static void bobbing_sprites_command(Ptr<BobbingSprites> effect, EffectCommand command, f32 value) {
    constexpr Number fading_rate{0x1FB5F4, 0.25}, before_arrival{0x2017E4, -100};
    // A stop passes on a quarter of its value, so 1 becomes 0.25; a start passes its value
    // unchanged.
    phased_effect_command_start_stop(effect, command, command == EffectCommand::stop ? value * fading_rate : value);
    if (command == EffectCommand::start) {
        for (f32& phase : items(effect->bob_phases, effect->sprites.sprite_count)) {
            phase = before_arrival;
        }
    }
}
GUEST_FUNCTION(sub_001254D0, bobbing_sprites_command);

static Ptr<BobbingSprites> bobbing_sprites_create(Ptr<char> name) {
    constexpr Number width{0x1FD058, 40}, half_width{0x1FBF9C, 20}, height{0x1FAC54, 60}, least_height{0x1FBC88, 30};
    const auto effect = effect_create<BobbingSprites>(name, bobbing_sprites_node_type);
    if (effect) {
        effect->update = phased_effect_update_fade_and_rewind;
        effect->get_state = phased_effect_get_state;
        effect->command = bobbing_sprites_command;
        effect_material_init(effect->material, Text{0x20C670, "bobbing sprite.tga"}, BlendMode::blend);
        particles_create(effect->sprites, effect->goals, 10, SpriteFlag::turned | SpriteFlag::in_world);
        // The count that comes back from one array is used for the next, so a single count bounds
        // the loops over all of them.
        effect->sprites.sprite_count = effect_records_create(effect->speeds, effect->sprites.sprite_count);
        effect->sprites.sprite_count = effect_records_create(effect->bob_phases, effect->sprites.sprite_count);
        for (u32 i = 0; i < effect->sprites.sprite_count; ++i) {
            // Goals lie within 20 to either side in x and z, and 30 to 90 above the place of the
            // effect.
            effect->goals[i] = {random_f32() * width - half_width, random_f32() * height + least_height,
                                random_f32() * width - half_width};
            effect->speeds[i] = random_f32() + 1;
        }
    }
    return effect;
}
GUEST_FUNCTION(sub_00125750, bobbing_sprites_create);

GUEST_FUNCTION(sub_00125770, bobbing_sprites_destroy);
void bobbing_sprites_destroy(Ptr<BobbingSprites> effect) {
    // Frees the two arrays first, while the effect that points to them still exists.
    heap_free(effect->bob_phases);
    heap_free(effect->speeds);
    sprite_array_effect_destroy(effect);
}

static void move_sprite(const BobbingSprites& effect, u32 index, const Vec3& centre) {
    constexpr Number still{0x205B58, -10}, bob_speed{0x1FAC38, 0.1};
    constexpr f64 bob_height = 5, size = 5;
    Sprite& sprite = effect.sprites.sprites[index];
    f32& phase = effect.bob_phases[index];
    // A sprite of speed 2 arrives at a progress of 0.5, one of speed 1.25 at 0.8.
    const f64 speed = effect.speeds[index], share = speed * effect.progress;
    // Happens once for a sprite in a run: from 0 on, the phase is no longer below -10. Starting at
    // 0 also lets the sine begin at 0, so the sprite does not jump on arrival.
    if (share > 1 && phase < still) {
        phase = 0;
    }
    sprite.position = centre + effect.goals[index] * std::min(share, 1.0);
    if (phase > still) {
        // A bob takes ten seconds at speed 1 and five at speed 2, and goes 5 up and 5 down.
        cycle_advance(phase, speed * *effect_frame_time * bob_speed);
        sprite.position.y += math_sine(phase * effect_full_turn) * bob_height;
    }
    sprite.set_size(effect.progress * size);
    // Undoes the alpha that the fade of an earlier run has left behind.
    sprite.set_alpha(1);
}

GUEST_FUNCTION(sub_001257C0, bobbing_sprites_draw);
void bobbing_sprites_draw(Ptr<BobbingSprites> effect, const Mat4& matrix, bool draw_now) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    for (u32 i = 0; i < effect->sprites.sprite_count; ++i) {
        if (effect->state == EffectState::running) {
            move_sprite(*effect, i, matrix.translation());
        } else {
            // Only the alpha changes now, so the sprites hang where they last were, even if the
            // effect moves on. A progress of 0.25 leaves an alpha of 0.75.
            effect->sprites.sprites[i].set_alpha(1 - effect->progress);
        }
    }
    render_reset_draw_state();
    // The sprite positions already include the place of the effect.
    render_set_world(identity);
    sprites_draw(effect->material, effect->sprites);
}

}  // namespace title
