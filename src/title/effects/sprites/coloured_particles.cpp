// Fifty coloured particles that are thrown up one by one, come to rest, and spread while they fade.
#include "title/effects/sprites/coloured_particles.h"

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

// The effect rises in one of two states, which are the commands that start it; the second one throws twice as far.
static constexpr EffectState far_rise = EffectState::holding;

// Start and hold both begin a rise, and the command's own value becomes the state, which rise
// later reads to tell the far throw from the near one. Burst skips the rest of a rise and goes
// straight to the fading. Other commands change nothing.
void coloured_particles_command(Ptr<ColouredParticles> effect, EffectCommand command, f32 value) {
    constexpr Number fading_speed{0x1FB5F4, 0.25};
    if (command == EffectCommand::start || command == EffectCommand::hold) {
        phase_begin(*effect, EffectState(command), 1);
        for (ColouredParticle& particle : items(effect->particles, effect->sprites.sprite_count)) {
            // Without this, particles of an earlier rise would keep their age of 1 and appear at
            // their resting places at once.
            particle.age = 0;
            particle.delay = random_f32() * 3;
        }
    } else if (command == EffectCommand::burst) {
        phase_begin(*effect, EffectState::stopping, value * fading_speed);
    }
}
GUEST_FUNCTION(sub_0010E6C0, coloured_particles_command);

static void coloured_particles_update(Ptr<ColouredParticles> effect) {
    constexpr Number fading_speed{0x1FB5F4, 0.25};
    constexpr Number burst_rise_time{0x20C358, 3.5};  // seconds until the particles spread and fade
    if (effect->state == EffectState::idle) {
        return;
    }
    // Has to run in both phases, since it moves progress on. Its result counts only while
    // stopping; a rise goes on until progress passes 3.5, by which time the delays, 3 at most, are
    // over.
    const bool is_over = phase_advance(*effect);
    if (effect->state == EffectState::stopping && is_over) {
        effect->progress = 0;
        effect->state = EffectState::idle;
    } else if (effect->state != EffectState::stopping && effect->progress > burst_rise_time) {
        // Has to come before phase_begin, which replaces the state that spread needs to know
        // about.
        effect->finished_rise = effect->state;
        // A rise begins with rate 1, so the fading gets 1 * 0.25 and progresses at a quarter of
        // the speed.
        phase_begin(*effect, EffectState::stopping, effect->rate * fading_speed);
    }
}
GUEST_FUNCTION(sub_0010E800, coloured_particles_update);

static Vec3 random_offset() {
    constexpr Number far_share{0x1FABE4, 0.2}, size{0x1FAC54, 60}, half_size{0x1FBC88, 30}, far_size{0x1FABB8, 100},
        far_half_size{0x1FABD0, 50}, far_lift{0x1FAC6C, 10};
    // About four in five particles rest in the inner box, 30 to either side and 30 to 90 up. The
    // others spread over a larger one, 50 to either side and 10 to 110 up, which loosens the edge
    // of the cloud.
    if (random_f32() > far_share) {
        const auto side = [&] { return random_f32() * size; };
        return {side() - half_size, side() + half_size, side() - half_size};
    }
    const auto side = [&] { return random_f32() * far_size; };
    return {side() - far_half_size, side() + far_lift, side() - far_half_size};
}

/// One channel is full, one bright and one dim.
static Vec4 random_colour(bool is_second_set) {
    // All values are on a scale where 255 is full. The first set comes out green, such as (160,
    // 255, 60), the second blue, such as (60, 160, 255). Alpha is 30 to 40, so a single particle
    // is faint and the cloud gets its body where many overlap.
    constexpr Number bright{0x206D5C, 150}, dim{0x1FAC10, 50}, spread{0x1FBF9C, 20}, alpha{0x1FBC88, 30},
        alpha_spread{0x1FAC6C, 10};
    constexpr f64 full = 255;
    const auto channel = [&](Ptr<const f32> least) { return random_f32() * spread + *least; };
    Vec4 colour =
        is_second_set ? Vec4{channel(dim), channel(bright), full, 0} : Vec4{channel(bright), full, channel(dim), 0};
    // Set before the multiplication below, so that alpha is scaled together with the colours.
    colour.w = random_f32() * alpha_spread + alpha;
    return colour * colour_unit;
}

template <bool is_second_set>
static Ptr<ColouredParticles> coloured_particles_create(Ptr<char> name) {
    const auto effect = effect_create<ColouredParticles>(name, coloured_particles_node_type);
    if (effect) {
        effect->update = coloured_particles_update;
        effect->get_state = phased_effect_get_state;
        effect->command = coloured_particles_command;
        effect_material_init(effect->material, puff_texture_name, BlendMode::blend);
        // The sprites hold world positions, which is why the draw adds the effect's place itself
        // and sets the identity as world matrix.
        particles_create(effect->sprites, effect->particles, 50, SpriteFlag::turned | SpriteFlag::in_world);
        for (ColouredParticle& particle : items(effect->particles, effect->sprites.sprite_count)) {
            particle.offset = random_offset();
            particle.colour = random_colour(is_second_set);
            particle.delay = random_f32() * 3;
        }
    }
    return effect;
}
GUEST_FUNCTION(sub_0010EBE0, coloured_particles_create<false>);
GUEST_FUNCTION(sub_0010EC00, coloured_particles_create<true>);

static void rise(const ColouredParticles& effect, Sprite& sprite, ColouredParticle& particle, const Vec3& centre) {
    constexpr Number growth{0x1FBF9C, 20}, far_size{0x1FAC6C, 10}, far_growth{0x1FD058, 40};
    constexpr f64 size = 5;
    // A particle whose turn has not come is kept at size 0, and its age does not grow.
    if (!(effect.progress > particle.delay)) {
        sprite.set_size(0);
        return;
    }
    particle.age = std::min(particle.age + *effect_frame_time, 1.0f);
    // Slows the flight towards its end: at age 0.5, way is already 0.75. The sideways parts use
    // way squared, 0.5625 there, so a particle climbs steeply first and then bends outwards.
    const f64 left = 1 - particle.age, way = 1 - left * left;
    const bool is_far = effect.state == far_rise;
    const f64 reach = is_far ? 2 : 1;
    const Vec3& offset = particle.offset;
    sprite.position = centre + Vec3{offset.x * way * way * reach, offset.y * way * reach, offset.z * way * way * reach};
    sprite.set_size(is_far ? particle.age * far_growth + far_size : particle.age * growth + size);
    sprite.set_colour(particle.colour);
}

static void spread(const ColouredParticles& effect, Sprite& sprite, ColouredParticle& particle, const Vec3& centre) {
    constexpr Number size{0x1FC8B0, 40}, far_size{0x1FABD0, 50};
    // The state is stopping by now, so the reach has to come from the state that the update stored
    // at the end of a rise.
    const bool is_far = effect.finished_rise != EffectState::running;
    // At progress 0 the width is 1 * reach, which is where rise leaves a particle of age 1, so the
    // change of phase does not move it. At progress 1 it is three times as far out, at the same
    // height.
    const f64 progress = effect.progress, reach = is_far ? 2 : 1, width = (progress * progress * 2 + 1) * reach;
    const Vec3& offset = particle.offset;
    sprite.position = centre + Vec3{offset.x * width, offset.y * reach, offset.z * width};
    sprite.set_size((progress + 1) * (is_far ? f64{far_size} : f64{size}));
    const Vec4& colour = particle.colour;
    sprite.set_colour(colour.x, colour.y, colour.z, colour.w * (1 - progress));
}

GUEST_FUNCTION(sub_0010EC20, coloured_particles_draw);
void coloured_particles_draw(Ptr<ColouredParticles> effect, const Mat4& matrix, bool draw_now) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    // Both functions need the same signature to be chosen here, so spread takes a particle it
    // could change, though it does not.
    const auto place = effect->state == EffectState::stopping ? spread : rise;
    for_each_particle(effect->sprites, effect->particles, [&](Sprite& sprite, ColouredParticle& particle) {
        place(*effect, sprite, particle, matrix.translation());
    });
    render_reset_draw_state();
    render_set_world(identity);
    sprites_draw(effect->material, effect->sprites);
}

}  // namespace title
