// Sprites are thrown up, fall and shrink.
#include "title/effects/sprites/grey_shower.h"

#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/effects/sprites/climbing_column.h"
#include "title/maths/random_numbers.h"

namespace title {

// While the effect runs, three sprites begin every 0.05 seconds at its place, and each drawn frame
// moves, shrinks and ages those in flight. In any other state none begin, but the live ones go on.
// Stepping comes before the test for drawing, so the shower also advances while its object is off
// or the scene is mirrored.
static constexpr Number fall{0x1FB4D4, 15}, sprite_size{0x1FAC6C, 10};

static Ptr<GreyShower> grey_shower_create(Ptr<char> name) {
    const auto effect = effect_create<GreyShower>(name, grey_shower_node_type);
    if (effect) {
        effect->update = sprite_effect_update_fade;
        effect->get_state = phased_effect_get_state;
        effect->command = sprite_effect_command_start_stop;
        effect_material_init(effect->material, column_texture_name, BlendMode::add);
        particles_create(effect->sprites, effect->particles, 200, SpriteFlag::turned | SpriteFlag::in_world);
    }
    return effect;
}
GUEST_FUNCTION(sub_00121A60, grey_shower_create);

static void begin(Sprite& sprite, ShowerParticle& particle, const Vec3& place) {
    constexpr Number sideways_spread{0x1FABD0, 50}, sideways{0x1FC8B0, 40}, upward_spread{0x1FBC88, 30},
        head_start{0x1FAC3C, 1.5};
    constexpr u32 colour = 0xFF7F7F7F;
    particle.age = 0;
    // Here fall only centres the upward speed, which runs from -15 to 15; in move it is the
    // gravity. Changing it alters both.
    particle.velocity = {random_f32() * sideways_spread - sideways, random_f32() * upward_spread - fall,
                         random_f32() * sideways_spread - sideways};
    // Starts the sprite 1.5 seconds along a straight course: an upward speed of 10 puts it 15
    // above the place.
    sprite.position = place + particle.velocity * head_start;
    sprite.set_size(sprite_size);
    sprite.colour = colour;
}

static void move(Sprite& sprite, ShowerParticle& particle) {
    constexpr Number ageing{0x1FB5EC, 0.4};
    const f64 seconds = *effect_frame_time;
    particle.velocity.y -= seconds * fall;
    sprite.position += particle.velocity * seconds;
    sprite.set_size((1 - particle.age) * sprite_size);
    // At 0.4 a second a life lasts 2.5 seconds. With 60 new sprites a second about 150 are live,
    // which fits into the 200 created.
    particle_age(sprite, particle.age, seconds * ageing);
}

GUEST_FUNCTION(sub_00121A80, grey_shower_draw);
void grey_shower_draw(Ptr<GreyShower> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number period{0x1FABBC, 0.05};
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    // The timer call stands first, so it is made in every drawn frame and not only while the
    // effect runs.
    const bool emits = emission_is_due(effect->emission_timer, period) && effect->state == EffectState::running;
    particles_step(
        effect->sprites, effect->particles, emits ? 3 : 0,
        [&](Sprite& sprite, ShowerParticle& particle) { begin(sprite, particle, matrix.translation()); }, move);
    if (!effect_object_is_off(effect) && !*scene_is_mirrored) {
        // Positions are already in world space, so sprites stay on their course when the effect
        // itself moves.
        render_set_world(identity);
        render_reset_draw_state();
        sprites_draw(effect->material, effect->sprites);
    }
}

}  // namespace title
