// A glow from which sprites fly in all directions, shrinking and fading.
#include "title/effects/glows/streaming_glow.h"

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
#include "title/maths/random_numbers.h"

namespace title {

// Sends sprites out from a glow at one speed and in random directions, each on a straight path on
// which it shrinks and fades. A draw first moves the living sprites and adds new ones, then draws
// the sprites and last the glow. The sprites keep their own places in the world, so they do not
// follow a glow that moves. Shared functions handle the commands and the phase.
static constexpr Text sprite_texture_name{0x20C208, "swelling.tga"};
// Two sprites each sixtieth of a second, living five seconds, would come to 600, more than the 250
// places made at creation.
static constexpr Number emission_period{0x1FD06C, 0.016666668};
static constexpr Number sprite_size{0x1FB4D4, 15};
static constexpr Number flame_speed{0x1FBF9C, 20};
// The age runs from 0 to 1, so a sprite lives five seconds and flies 100 units at a speed of 20.
static constexpr Number ageing{0x1FABE4, 0.2};  // in a second
static constexpr Number glow_size{0x1FABD0, 50};
static constexpr Number glow_yellow{0x1FB5FC, 0.3};
static constexpr Number glow_blue{0x1FABE4, 0.2};

static Ptr<StreamingGlow> streaming_glow_create(Ptr<char> name) {
    const auto effect = effect_create<StreamingGlow>(name, streaming_glow_node_type);
    if (effect) {
        effect->update = sprite_effect_update_fade;
        effect->get_state = phased_effect_get_state;
        effect->command = sprite_effect_command_start_stop;
        effect_material_init(effect->material, sprite_texture_name, BlendMode::blend,
                             MaterialFlag::usual | MaterialFlag::one_sided);
        particles_create(effect->sprites, effect->particles, 250, SpriteFlag::in_world);
        effect_material_init_glow(effect->glow);
        effect->glow.size = glow_size;
        effect->glow.colour = {glow_yellow, glow_yellow, glow_blue, 1};
    }
    return effect;
}
GUEST_FUNCTION(sub_0012A670, streaming_glow_create);

GUEST_FUNCTION(sub_0012A690, streaming_glow_destroy);
// The shrinking glow has the same members in the same order up to the glow, which is what lets
// this function serve it too. A change to the layout of one struct must be made in the other as
// well.
void streaming_glow_destroy(Ptr<StreamingGlow> effect) {
    effect_material_release(effect->glow);
    sprite_array_effect_destroy(effect);
}

static void emit_sprite(Sprite& sprite, StreamingSprite& particle, const Vec3& place) {
    // Taking off 0.5 centres the random numbers on 0, so sprites fly to both sides on each axis.
    // Normalising then gives them all the same speed.
    const Vec3 direction{random_f32() - 0.5, random_f32() - 0.5, random_f32() - 0.5};
    particle = {normalised(direction) * flame_speed, 0, sprite_size};
    sprite.position = place;
    sprite.set_size(particle.size);
    // The blue part is stored on a scale to 255: a value of 102 becomes 0.4.
    sprite.set_colour(1, 1, *warm_sprite_blue / 255, 1);
    sprite.turn = random_u32() % 32;
}

static void move_sprite(Sprite& sprite, StreamingSprite& particle) {
    sprite.position += particle.velocity * *effect_frame_time;
    // Alpha and size are taken from the age before it grows. At age 0.5 a sprite has alpha 0.5 and
    // three quarters of its size, 11.25; at the end it is invisible at half its size.
    sprite.set_alpha(1 - particle.age);
    sprite.set_size((1 - particle.age * 0.5) * particle.size);
    particle_age(sprite, particle.age, *effect_frame_time * ageing);
}

static void move_sprites(StreamingGlow& effect, const Vec3& place) {
    const bool is_due = emission_is_due(effect.emission_timer, emission_period);
    // The && binds before the question mark, so two sprites appear only if emission is due and the
    // effect is not stopping. The timer is asked first, in each draw.
    particles_step(
        effect.sprites, effect.particles, is_due && effect.state != EffectState::stopping ? 2 : 0,
        [&](Sprite& sprite, StreamingSprite& particle) { emit_sprite(sprite, particle, place); }, move_sprite);
}

static void draw_sprites(StreamingGlow& effect) {
    render_set_world(identity);
    render_reset_draw_state();
    sprites_draw(effect.material, effect.sprites);
}

GUEST_FUNCTION(sub_0012A6D0, streaming_glow_draw);
void streaming_glow_draw(Ptr<StreamingGlow> effect, const Mat4& matrix, bool draw_now) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    move_sprites(*effect, matrix.translation());
    draw_sprites(*effect);
    // The glow reaches twice its normal scale at full strength.
    effect_sprite_draw(effect->glow, CameraSpace::of(matrix.translation()), phase_strength(*effect) * 2);
}

}  // namespace title
