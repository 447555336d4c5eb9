// Small particles that appear in a cube around a place, and rise, grow and darken.
#include "title/effects/sprites/rising_smoke.h"

#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"

namespace title {

// Emits smoke around the effect's place while it is running, and moves it in the draw, not in the
// update, which handles the fade. Each particle keeps a world position and an age that sets its
// brightness. This number is both the size a particle starts with and what it gains in a second,
// so after one second it has doubled to 40.
static constexpr Number growth{0x1FBF9C, 20};  // in a second

static Ptr<RisingSmoke> rising_smoke_create(Ptr<char> name) {
    constexpr Number red{0x20A058, 0.12}, green{0x1FAC38, 0.1}, blue{0x205594, 0.05};
    const auto effect = effect_create<RisingSmoke>(name, rising_smoke_node_type);
    if (effect) {
        effect->update = sprite_effect_update_fade;
        effect->get_state = phased_effect_get_state;
        effect->command = sprite_effect_command_start_stop;
        effect_material_init(effect->material, glow_texture_name, BlendMode::add);
        // Three particles every 0.05 seconds are 60 a second, and each takes about 3.3 seconds to
        // age, so 200 sprites just hold a steady stream.
        particles_create(effect->sprites, effect->ages, 200, SpriteFlag::turned | SpriteFlag::in_world);
        effect->colour = {red, green, blue, 0};
    }
    return effect;
}
GUEST_FUNCTION(sub_001347E0, rising_smoke_create);

static void begin_particle(const RisingSmoke& effect, Sprite& sprite, f32& age, const Vec3& place) {
    constexpr Number half_edge{0x1FC8B0, 40}, edge{0x1FABD0, 50};
    sprite.position = random_place_near(place, half_edge, edge);
    sprite.set_size(growth);
    sprite.set_colour(effect.colour);
    age = 0;
}

static void move_particles(RisingSmoke& effect, const Mat4& matrix) {
    constexpr Number period{0x1FABBC, 0.05}, drift{0x20C650, 30}, rise{0x1FB690, 60}, ageing{0x1FB5FC, 0.3};
    const f64 seconds = *effect_frame_time;
    const Vec3 wind = (matrix.axis(0) + matrix.axis(2)) * (seconds * drift);
    // The timer is asked first, so it is served in every state; the other way round it would stand
    // still while the effect is not running.
    const bool emits = emission_is_due(effect.emission_timer, period) && effect.state == EffectState::running;
    particles_step(
        effect.sprites, effect.ages, emits ? 3 : 0,
        [&](Sprite& sprite, f32& age) { begin_particle(effect, sprite, age, matrix.translation()); },
        [&](Sprite& sprite, f32& age) {
            // The upward part of the wind is left out, so a tilted effect changes the sideways
            // drift but not the rise of 60 a second.
            sprite.position += {wind.x, seconds * rise, wind.z};
            sprite.half_width += seconds * growth;
            sprite.half_height += seconds * growth;
            // Uses the age from before this frame's ageing: a new particle shows the full colour,
            // and one of age 0.25 three quarters of it.
            sprite.set_colour(effect.colour, 1 - age);
            particle_age(sprite, age, seconds * ageing);
        });
}

GUEST_FUNCTION(sub_00134800, rising_smoke_draw);
void rising_smoke_draw(Ptr<RisingSmoke> effect, const Mat4& matrix, bool draw_now) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    move_particles(*effect, matrix);
    // Tested after the move, so particles go on rising and ageing when they are not shown.
    if (!effect_object_is_off(effect) && !*scene_is_mirrored) {
        render_set_world(identity);
        render_reset_draw_state();
        sprites_draw(effect->material, effect->sprites);
    }
}

}  // namespace title
