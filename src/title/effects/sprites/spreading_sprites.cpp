// Fifty sprites fly to places around the effect, and from there on while they fade.
#include "title/effects/sprites/spreading_sprites.h"

#include <algorithm>

#include "title/drawing/gamma_ramp.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/effects/scenery/particle_fountain.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/system/heap.h"

namespace title {

// Moves fifty sprites along paths fixed at creation, each with its own goal and speed, in two
// phases that share one progress value. While running they fly from the centre to their goals and
// grow; while stopping they spread on, sink and fade. Positions are worked out anew from the
// progress in each draw, so nothing builds up and the sprites follow the effect. This rate slows
// the fade, both after a run and after a stop command.
static constexpr Number fading_rate{0x1FB5F4, 0.25};

static void spreading_sprites_command(Ptr<SpreadingSprites> effect, EffectCommand command, f32 value) {
    // A stop with value 1 fades at a rate of 0.25, while a start passes its value on unchanged.
    phased_effect_command_start_stop(effect, command, command == EffectCommand::stop ? value * fading_rate : value);
}
GUEST_RETURNING(sub_00124E80, spreading_sprites_command, 0);

static void spreading_sprites_update(Ptr<SpreadingSprites> effect) {
    phase_run_and_stop(*effect, fading_rate);
}
GUEST_FUNCTION(sub_00124EF0, spreading_sprites_update);

static Ptr<SpreadingSprites> spreading_sprites_create(Ptr<char> name) {
    constexpr Number range{0x1FAC54, 60}, half_range{0x1FBC88, 30};
    const auto effect = effect_create<SpreadingSprites>(name, spreading_sprites_node_type);
    if (effect) {
        effect->update = spreading_sprites_update;
        effect->get_state = phased_effect_get_state;
        effect->command = spreading_sprites_command;
        effect_material_init(effect->material, puff_texture_name, BlendMode::blend);
        particles_create(effect->sprites, effect->goals, 50, SpriteFlag::turned | SpriteFlag::in_world);
        // The sprite count becomes what was made for the speeds, so no sprite is left without one.
        effect->sprites.sprite_count = effect_records_create(effect->speeds, effect->sprites.sprite_count);
        for (u32 i = 0; i < effect->sprites.sprite_count; ++i) {
            // Goals are relative to the effect and lie above it: random numbers of 0.5 give 0, 60,
            // 0.
            effect->goals[i] = {random_f32() * range - half_range, random_f32() * range + half_range,
                                random_f32() * range - half_range};
            effect->speeds[i] = 1 + random_f32();
        }
    }
    return effect;
}
GUEST_FUNCTION(sub_001250E0, spreading_sprites_create);

GUEST_FUNCTION(sub_00125100, spreading_sprites_destroy);
void spreading_sprites_destroy(Ptr<SpreadingSprites> effect) {
    // The speeds are this class's own addition, so they are freed here, while the effect can still
    // be read.
    heap_free(effect->speeds);
    sprite_array_effect_destroy(effect);
}

static void move_sprites(SpreadingSprites& effect, const Vec3& centre) {
    constexpr Number size{0x1FC8B0, 40}, full_alpha{0x1FABD0, 50};
    constexpr u32 yellow = 0x32FFFF64;
    const f64 progress = effect.progress;
    const bool fades = effect.state == EffectState::stopping;
    // At the start of the fade both factors are 1, so the sprites carry on from their goals
    // without a jump. At 0.5 they are 1.5 and about 0.71; at 1 the sprites are twice as far out
    // but back at the height of the centre.
    const f64 spread = 1 + progress, rise = math_sine(quarter_turn * spread);
    const f32* speed = effect.speeds.get();
    for_each_particle(effect.sprites, effect.goals, [&](Sprite& sprite, const Vec3& goal) {
        // A speed of 1.5 gives 0.6 of the way at a progress of 0.4 and reaches the goal at about
        // 0.67, where the sprite waits. The pointer steps on in both phases, so the sprites must
        // be visited in order.
        const f64 share = std::min(*speed++ * progress, 1.0);
        // Its alpha byte is 50, the same as full_alpha, so the fade begins at the brightness of
        // the flight. At half the fade the alpha is 25 of 255.
        sprite.colour = yellow;
        if (fades) {
            sprite.position = centre + Vec3{goal.x * spread, goal.y * rise, goal.z * spread};
            sprite.set_size(spread * size);
            sprite.set_alpha((1 - progress) * full_alpha / 255);
        } else {
            sprite.position = centre + goal * share;
            // Grows from 0 to 40, the size from which the fade goes on to 80.
            sprite.set_size(progress * size);
        }
    });
}

GUEST_FUNCTION(sub_00125140, spreading_sprites_draw);
void spreading_sprites_draw(Ptr<SpreadingSprites> effect, const Mat4& matrix, bool draw_now) {
    if (effect_draws_now(effect, matrix, draw_now)) {
        move_sprites(*effect, matrix.translation());
        render_reset_draw_state();
        render_set_world(identity);
        sprites_draw(effect->material, effect->sprites);
    }
}

}  // namespace title
