// Sprites that appear on a ball and shrink, so that it leaves a trail of them when it flies.
#include "title/effects/spells/fire_spell_ball.h"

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
#include "title/system/heap.h"

namespace title {

// Keeps two pools of shrinking sprites, of which one is drawn around the place that the draw
// matrix gives. Commands change the state, and a start clears the drawn pool; the draw routine
// makes new sprites while the state is running and ages both pools. The update routine sets the
// state to idle once phase_fade is true and both pools are empty, so it depends on draws to age
// the sprites. The intensity is read when a sprite appears and not afterwards.
static void fire_spell_ball_command(Ptr<FireSpellBall> effect, EffectCommand command, f32 value) {
    phased_effect_command_start_stop(effect, command, value);
    if (command == EffectCommand::start) {
        effect_geometry_clear(effect->sprites);
    }
}
GUEST_FUNCTION(sub_00103070, fire_spell_ball_command);

static void fire_spell_ball_update(Ptr<FireSpellBall> effect) {
    // The live counts matter only after phase_fade has returned true. One sprite left in the pool
    // that is not drawn is enough to keep the effect from becoming idle.
    if (phase_fade(*effect) &&
        effect_geometry_count_live(effect->sprites) + effect_geometry_count_live(effect->unseen_sprites) == 0) {
        effect->state = EffectState::idle;
    }
}
GUEST_FUNCTION(sub_00103100, fire_spell_ball_update);

static Ptr<FireSpellBall> fire_spell_ball_create(Ptr<char> name) {
    constexpr u32 sprite_count = 75;
    const auto effect = effect_create<FireSpellBall>(name, fire_spell_ball_node_type);
    if (effect) {
        effect->update = fire_spell_ball_update;
        effect->get_state = phased_effect_get_state;
        effect->command = fire_spell_ball_command;
        effect_material_init(effect->material, fire_texture_name, BlendMode::add,
                             MaterialFlag::usual | MaterialFlag::one_sided);
        particles_create(effect->sprites, effect->particles, sprite_count, SpriteFlag::turned | SpriteFlag::in_world);
        particles_create(effect->unseen_sprites, effect->unseen_particles, sprite_count);
        // A ball that is never given an intensity has its full size.
        effect->intensity = 1;
    }
    return effect;
}
GUEST_FUNCTION(sub_00103AF0, fire_spell_ball_create);

GUEST_FUNCTION(sub_001031C0, fire_spell_ball_destroy);
// Each pool is a geometry and a separate array of particles, so both have to be released. Leaving
// the list comes last, since the lines before it still read the effect's fields.
void fire_spell_ball_destroy(Ptr<FireSpellBall> effect) {
    heap_free(effect->unseen_particles);
    effect_geometry_destroy(effect->unseen_sprites);
    heap_free(effect->particles);
    effect_geometry_destroy(effect->sprites);
    effect_material_release(effect->material);
    effect_list_remove(effect);
}

GUEST_FUNCTION(sub_00103920, fire_spell_ball_set_intensity);
void fire_spell_ball_set_intensity(Ptr<FireSpellBall> effect, f32 strength) {
    // A strength of 0.3 gives 0.6, and 0.7 gives 1.4, which is cut to 1. Sprites that are already
    // alive keep the size stored in their particle.
    effect->intensity = std::min(strength * 2, 1.0f);
}

// The size comes from the age before this step: at age 0.25 a sprite of size 50 is 37.5 large. The
// clamp keeps a negative age from making the sprite larger than its full size.
static void shrink(Sprite& sprite, FadingParticle& particle, f64 lives_in_second) {
    sprite.set_size(std::clamp(1 - particle.age, 0.0f, 1.0f) * particle.size);
    particle_age(sprite, particle.age, *effect_frame_time * lives_in_second);
}

static void move_sprites(FireSpellBall& effect, const Vec3& place) {
    constexpr Number size{0x1FABD0, 50};
    constexpr f64 radius = 5, lives_in_second = 5;
    // The timer is asked in every step, also when the effect is not running; the state decides
    // below whether sprites are made.
    const bool is_due = emission_is_due(effect.emission_timer, dense_particle_period);
    particles_step(
        effect.sprites, effect.particles, is_due && effect.state == EffectState::running ? 2 : 0,
        [&](Sprite& sprite, FadingParticle& particle) {
            particle = {.age = static_cast<f32>(particle_new_age(1.5, lives_in_second)),
                        .size = static_cast<f32>(effect.intensity * size)};
            // Nothing moves the sprite after this, which is why a flying ball leaves a trail. The
            // offset scales with the intensity as the size does: at 0.5 the factors are 2.5 and 25
            // instead of 5 and 50.
            sprite.position = place + random_direction() * static_cast<f32>(effect.intensity * radius);
            sprite.set_size(particle.size);
            sprite.set_colour(0.5, 0.5, 0.5, 1);
        },
        [](Sprite& sprite, FadingParticle& particle) { shrink(sprite, particle, lives_in_second); });
}

static void move_unseen_sprites(FireSpellBall& effect) {
    constexpr Number period{0x1FD06C, 0.016666668}, size{0x1FAC54, 60};
    const bool is_due = emission_is_due(effect.unseen_emission_timer, period);
    // The condition serves as the count, so one sprite at most appears in a step. Ageing from 0 to
    // 1 takes a second here, against a fifth of a second for the drawn sprites. No position is
    // set, because these sprites are not drawn.
    particles_step(
        effect.unseen_sprites, effect.unseen_particles, is_due && effect.state == EffectState::running,
        [&](Sprite& sprite, FadingParticle& particle) {
            particle = {.age = 0, .size = static_cast<f32>(effect.intensity * size)};
            sprite.set_size(particle.size);
        },
        [](Sprite& sprite, FadingParticle& particle) { shrink(sprite, particle, 1); });
}

GUEST_FUNCTION(sub_00103210, fire_spell_ball_draw);
void fire_spell_ball_draw(Ptr<FireSpellBall> effect, const Mat4& matrix, bool draw_now) {
    if (effect_draws_now(effect, matrix, draw_now)) {
        move_sprites(*effect, matrix.translation());
        move_unseen_sprites(*effect);
        // Sprite positions already contain the translation of the matrix; drawing them with that
        // matrix would shift them a second time.
        render_set_world(identity);
        render_reset_draw_state();
        sprites_draw(effect->material, effect->sprites);
    }
}

}  // namespace title
