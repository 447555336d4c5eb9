// Sparkles appear on a ball, shrink and go out at once.
#include "title/effects/spells/sparkle_ball.h"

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
#include "title/maths/random_numbers.h"

namespace title {

// Runs a ball of very short-lived sparkles around the place where the effect is drawn. Commands
// and updates drive the phase, while each draw picks the colour, adds and ages sparkles, and then
// shows them. The intensity set from outside scales both the radius and the size of new sparkles.
// A start also empties the sprites, so nothing of an earlier run shows up in the new one.
static void sparkle_ball_command(Ptr<SparkleBall> effect, EffectCommand command, f32 value) {
    phased_effect_command_start_stop(effect, command, value);
    if (command == EffectCommand::start) {
        effect_geometry_clear(effect->sprites);
    }
}
GUEST_FUNCTION(sub_00125B20, sparkle_ball_command);

static void sparkle_ball_update(Ptr<SparkleBall> effect) {
    phase_fade_with_sprites(*effect, effect->sprites);
}
GUEST_FUNCTION(sub_00125BD0, sparkle_ball_update);

static Ptr<SparkleBall> sparkle_ball_create(Ptr<char> name) {
    const auto effect = effect_create<SparkleBall>(name, sparkle_ball_node_type);
    if (effect) {
        effect->update = sparkle_ball_update;
        effect->get_state = phased_effect_get_state;
        effect->command = sparkle_ball_command;
        effect->get_parameter = coloured_effect_get_parameter;
        effect->set_parameter = coloured_effect_set_parameter;
        effect_material_init(effect->material, glow_texture_name, BlendMode::add,
                             MaterialFlag::usual | MaterialFlag::one_sided);
        particles_create(effect->sprites, effect->sparkles, 75, SpriteFlag::turned | SpriteFlag::in_world);
        // Full intensity holds until a caller sets another one.
        effect->intensity = 1;
    }
    return effect;
}
GUEST_FUNCTION(sub_00126290, sparkle_ball_create);

GUEST_FUNCTION(sub_00126100, sparkle_ball_set_intensity);
void sparkle_ball_set_intensity(Ptr<SparkleBall> effect, f32 intensity) {
    // An intensity of 0.3 is kept as 0.6; from 0.5 on the result stays 1.
    effect->intensity = std::min(intensity * 2, 1.0f);
}

static constexpr Number sparkles_in_second{0x1FABD0, 50};  // how many a place has, one after the other

// Sets up one sparkle at a distance of twice the intensity from the centre. The position is in the
// world, so the sparkle does not follow the ball when that moves on.
static void begin_sparkle(const SparkleBall& effect, Sprite& sprite, FadingParticle& sparkle, const Vec3& centre) {
    constexpr Number size{0x1FC8B0, 40};
    const f32 radius = 2 * effect.intensity;
    sparkle = {.age = static_cast<f32>(particle_new_age(1.5, sparkles_in_second)),
               .size = (1 + random_f32()) / 2 * effect.intensity * size};
    sprite.position = random_direction() * radius + centre;
    sprite.set_size(sparkle.size);
    sprite.set_colour(effect.colour);
}

static void move_sparkles(SparkleBall& effect, const Vec3& centre) {
    constexpr Number period{0x1FD06C, 0.016666668};
    // Called before the state is looked at, so the timer is served even while no sparkles may
    // appear.
    const bool is_due = emission_is_due(effect.emission_timer, period);
    // Two sparkles begin each time the period of a sixtieth of a second is over, but only while
    // the effect runs.
    particles_step(
        effect.sprites, effect.sparkles, is_due && effect.state == EffectState::running ? 2 : 0,
        [&](Sprite& sprite, FadingParticle& sparkle) { begin_sparkle(effect, sprite, sparkle, centre); },
        [&](Sprite& sprite, FadingParticle& sparkle) {
            // The size falls with age: at age 0.25 it is three quarters of the first size. The
            // limit of 1 keeps a sparkle with a negative age from growing beyond it.
            sprite.set_size(std::min(1 - sparkle.age, 1.0f) * sparkle.size);
            sprite.set_colour(effect.colour);
            // At 60 frames a second the step is about 0.83, so a sparkle lasts little longer than
            // a frame.
            particle_age(sprite, sparkle.age, *effect_frame_time * sparkles_in_second);
        });
}

GUEST_FUNCTION(sub_00125C80, sparkle_ball_draw);
void sparkle_ball_draw(Ptr<SparkleBall> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number full{0x1FAF30, 0.7}, dim{0x1FAC38, 0.1};
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    // Must be set before the sparkles move, since new and old ones alike take their colour from
    // here. Zero gives red, and any other value gives violet.
    effect->colour = effect->colour_set == 0 ? Vec4{f32(full), f32(dim), f32(dim), 1} : Vec4{0.5, f32(dim), 0.5, 1};
    move_sparkles(*effect, matrix.translation());
    render_set_world(identity);
    render_reset_draw_state();
    sprites_draw(effect->material, effect->sprites);
}

}  // namespace title
