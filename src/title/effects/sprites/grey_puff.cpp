// Thirty sprites that begin in one place, drift forwards, grow and fade.
#include "title/effects/sprites/grey_puff.h"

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
#include "title/effects/scenery/particle_fountain.h"
#include "title/maths/random_numbers.h"

namespace title {

// A start command gives the thirty sprites new random velocities and paces, and each drawn frame
// then moves, sinks, grows and fades them before they go to the renderer. The motion lives in the
// draw path, so a call that effect_draws_now turns down leaves the sprites as they are. A sprite
// and its particle belong together by index; the particle keeps the age, size, velocity and pace
// from one frame to the next.
static constexpr Number speed{0x1FAC6C, 10};  // of drifting, growing and sinking

static void begin(GreyPuff& effect) {
    constexpr Number sideways{0x1FAC38, 0.1}, sideways_spread{0x1FB5EC, 0.4}, ahead{0x20A244, 8};
    constexpr u32 colour = 0x3C323232;
    for (PuffParticle& particle : items(effect.particles, effect.sprites.sprite_count)) {
        // Fields left out of the braces become 0, so a second start also resets age and size. With
        // random_f32 from 0 to 1, the sideways speed runs from -1 to 3, while the forward speed is
        // 10 for all.
        particle = {.velocity = Vec3{random_f32() * sideways_spread - sideways, 0, 1} * speed,
                    .pace = random_f32() + 0.5};
    }
    for (Sprite& sprite : effect.sprites) {
        sprite.position = {(2 * random_f32() - 1) * effect.start_half_width, 0, ahead};
        sprite.set_size(0);
        sprite.colour = colour;
    }
}

static void grey_puff_command(Ptr<GreyPuff> effect, EffectCommand command, f32 value) {
    constexpr Number rate{0x1FAC38, 0.1};
    if (command == EffectCommand::start) {
        phase_begin(*effect, EffectState::running, value * rate);
        begin(*effect);
    }
}
GUEST_FUNCTION(sub_0011D750, grey_puff_command);

static Ptr<GreyPuff> grey_puff_create(Ptr<char> name) {
    const auto effect = effect_create<GreyPuff>(name, grey_puff_node_type);
    if (effect) {
        effect->update = phased_effect_update_run;
        effect->get_state = phased_effect_get_state;
        effect->command = grey_puff_command;
        effect_material_init(effect->material, puff_texture_name, BlendMode::blend,
                             MaterialFlag::usual | MaterialFlag::one_sided);
        particles_create(effect->sprites, effect->particles, 30, SpriteFlag::turned);
    }
    return effect;
}
GUEST_FUNCTION(sub_0011DA50, grey_puff_create);

static void move(Sprite& sprite, PuffParticle& particle) {
    constexpr Number ageing{0x205464, 0.15}, full_alpha{0x1FAC54, 60};
    const f64 seconds = *effect_frame_time, step = particle.pace * seconds;
    // The pace scales growing, sinking and ageing, but not the drift, which uses plain seconds. At
    // pace 1 the size is 10 after one second.
    particle.size += step * speed;
    particle.velocity.y -= step * speed;
    // The cap keeps the alpha from turning negative. At pace 1 the age gets there after about 6.7
    // seconds, at pace 0.5 after twice that.
    particle.age = std::min(particle.age + step * ageing, 1.0);
    sprite.position += particle.velocity * seconds;
    sprite.set_size(particle.size);
    sprite.set_alpha((1 - particle.age) * full_alpha / 255);
}

GUEST_FUNCTION(sub_0011DA70, grey_puff_draw);
void grey_puff_draw(Ptr<GreyPuff> effect, const Mat4& matrix, bool draw_now) {
    if (effect_draws_now(effect, matrix, draw_now)) {
        for_each_particle(effect->sprites, effect->particles, move);
        // Sprite positions are relative to this matrix, so the whole puff moves with it.
        render_set_world(matrix);
        render_reset_draw_state();
        sprites_draw(effect->material, effect->sprites);
    }
}

}  // namespace title
