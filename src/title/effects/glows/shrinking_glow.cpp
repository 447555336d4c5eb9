// A glow around which particles appear, darken and shrink.
#include "title/effects/glows/shrinking_glow.h"

#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/effects/effect_sprite.h"

namespace title {

// Shows a glow and a cloud of particles in the world around it. Each draw picks a look from
// colour_set, moves the particles by it and then draws particles and glow, while shared functions
// handle the commands and the phase. Because the look is chosen anew each time, a change of the
// colour set also reaches particles that are already alive, in their colour and in the speed at
// which they age.
static Ptr<ShrinkingGlow> shrinking_glow_create(Ptr<char> name) {
    const auto effect = effect_create<ShrinkingGlow>(name, shrinking_glow_node_type);
    if (effect) {
        effect->update = sprite_effect_update_fade;
        effect->get_state = phased_effect_get_state;
        effect->command = sprite_effect_command_start_stop;
        effect_material_init(effect->material, Text{0x20C5E0, "darkening.tga"}, BlendMode::add,
                             MaterialFlag::usual | MaterialFlag::one_sided);
        particles_create(effect->sprites, effect->particles, 250, SpriteFlag::in_world);
        effect_material_init_glow(effect->glow);
        constexpr Number glow_size{0x1FABD0, 50};
        effect->glow.size = glow_size;
    }
    return effect;
}
GUEST_FUNCTION(sub_0011B300, shrinking_glow_create);

GUEST_FUNCTION(sub_0011B910, shrinking_glow_set_second_colours);
void shrinking_glow_set_second_colours(Ptr<ShrinkingGlow> effect) {
    effect->colour_set = 1;
}

namespace {

// Holds what differs between the two colour sets, so that moving and drawing need no tests of
// their own. lives_in_second is a rate of ageing: 2 means a life of half a second, 0.5 one of two
// seconds. glow_strength is multiplied by the phase strength.
struct Look {
    Vec4 particle_colour;
    f64 particle_size;
    f64 distance;  // of new particles
    f64 lives_in_second;
    Vec4 glow_colour;
    f64 glow_strength;
};

}  // namespace

static Look look_of(const ShrinkingGlow& effect) {
    constexpr Number yellow{0x20102C, 1.2}, brightness{0x1FB608, 0.6}, red{0x204A38, 0.3}, faint_red{0x1FB5F4, 0.25},
        far{0x1FAC6C, 10}, glow_yellow{0x1FB5FC, 0.3}, glow_blue{0x1FABE4, 0.2}, dim{0x1FB5EC, 0.4};
    const f32 bright = brightness;
    // colour_set is a float, and whatever is not exactly 0 selects the second look.
    if (effect.colour_set == 0) {
        return {.particle_colour = {yellow, yellow, bright, 1},
                .particle_size = 3,
                .distance = 5,
                .lives_in_second = 2,
                .glow_colour = {glow_yellow, glow_yellow, glow_blue, 1},
                .glow_strength = dim};
    }
    // Here particles start twice as far out, are larger and live four times as long. About sixty
    // new ones a second for two seconds make 120, which fits into the 250 places made at creation.
    return {.particle_colour = {red, faint_red, faint_red, 1},
            .particle_size = 5,
            .distance = far,
            .lives_in_second = 0.5,
            .glow_colour = {dim, dim, bright, 1},
            .glow_strength = 1};
}

static void move_particles(ShrinkingGlow& effect, const Look& look, const Vec3& centre) {
    constexpr Number period{0x1FD06C, 0.016666668};
    // The colour is first copied into the effect, and the reference is to that copy, not to the
    // look.
    const Vec4& colour = effect.particle_colour = look.particle_colour;
    // Asked for before the state is tested, so the timer is handled in each draw. Once the effect
    // no longer runs, particles stop appearing but the living ones finish their lives.
    const bool is_due = emission_is_due(effect.emission_timer, period);
    particles_step(
        effect.sprites, effect.particles, is_due && effect.state == EffectState::running,
        [&](Sprite& sprite, FadingParticle& particle) {
            fading_particle_begin(sprite, particle, centre, look.distance, look.particle_size, colour);
        },
        [&](Sprite& sprite, FadingParticle& particle) {
            // With frames of 1/60 second and two lives in a second the age grows by 1/30, so a
            // particle lasts thirty draws.
            particle_darken(sprite, particle.age, particle.size, colour, *effect_frame_time * look.lives_in_second);
        });
}

GUEST_FUNCTION(sub_0011B320, shrinking_glow_draw);
void shrinking_glow_draw(Ptr<ShrinkingGlow> effect, const Mat4& matrix, bool draw_now) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    const Look look = look_of(*effect);
    const Vec3& centre = matrix.translation();
    move_particles(*effect, look, centre);
    // The particles hold world positions; with the matrix of the effect they would be moved twice.
    render_set_world(identity);
    render_reset_draw_state();
    sprites_draw(effect->material, effect->sprites);
    effect->glow.colour = look.glow_colour;
    // At full phase strength the first look draws the glow at a scale of 0.4 and the second at 1.
    effect_sprite_draw(effect->glow, CameraSpace::of(centre), phase_strength(*effect) * look.glow_strength);
}

}  // namespace title
