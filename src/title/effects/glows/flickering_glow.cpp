// A glow from which flickering particles fall.
#include "title/effects/glows/flickering_glow.h"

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
#include "title/spells/lent_effects.h"
#include "title/system/heap.h"

namespace title {

// Lets sparks fall from a glow that grows and fades with the phase of the effect. Creation
// connects the shared callbacks for phase and colour and makes the sprites with their sparks. The
// update handles only the phase; sparks begin, fall and age in the draw function, so they stand
// still in frames in which it returns early. They keep world positions and therefore stay behind
// when the effect moves.
static void flickering_glow_launch(Ptr<FlickeringGlow> effect, const Mat4* offset, u32 /*use_strength*/,
                                   AnyCallback hit_routine, u32 hit_argument, f32 speed) {
    lent_effect_launch(effect, offset, effect->progress, true, hit_routine, hit_argument, speed);
}
GUEST_FUNCTION(sub_00136AB0, flickering_glow_launch);

static void flickering_glow_update(Ptr<FlickeringGlow> effect) {
    phase_fade_with_sprites(*effect, effect->sprites);
}
GUEST_FUNCTION(sub_00136AE0, flickering_glow_update);

static Ptr<FlickeringGlow> flickering_glow_create(Ptr<char> name) {
    constexpr Number glow_size{0x1FB4D4, 15};
    const auto effect = effect_create<FlickeringGlow>(name, flickering_glow_node_type);
    if (effect) {
        effect->update = flickering_glow_update;
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start_stop;
        effect->get_parameter = coloured_effect_get_parameter;
        effect->set_parameter = coloured_effect_set_parameter;
        effect->launch = flickering_glow_launch;
        effect_material_init_glow(effect->glow);
        effect->glow.size = glow_size;
        effect_material_init(effect->particle_material, glow_texture_name, BlendMode::add,
                             MaterialFlag::usual | MaterialFlag::one_sided);
        // A spark lives for about a second and one appears every 0.05 seconds at most, so about 20
        // are in use at a time and 50 leave room to spare.
        particles_create(effect->sprites, effect->particles, 50, SpriteFlag::turned | SpriteFlag::in_world);
    }
    return effect;
}
GUEST_FUNCTION(sub_00136C60, flickering_glow_create);

GUEST_FUNCTION(sub_00136C80, flickering_glow_destroy);
// The sparks are an allocation of their own beside the sprites, so each is freed separately.
void flickering_glow_destroy(Ptr<FlickeringGlow> effect) {
    heap_free(effect->particles);
    effect_geometry_destroy(effect->sprites);
    effect_material_release(effect->particle_material);
    effect_material_release(effect->glow);
    effect_list_remove(effect);
}

// Runs at each draw, so a new colour set also recolours sparks that are already falling. Every set
// but 0 gives violet.
static void choose_colours(FlickeringGlow& effect) {
    constexpr Number red{0x201130, 0.9}, faint_blue{0x1FAC38, 0.1}, spark_blue{0x1FB5FC, 0.3}, violet{0x1FAF30, 0.7},
        spark_red{0x1FAC2C, 0.8};
    if (effect.colour_set == 0) {
        effect.glow.colour = {red, 0, faint_blue, 1};
        effect.particle_colour = {1, 0, spark_blue, 1};
    } else {
        effect.glow.colour = {violet, 0, violet, 1};
        effect.particle_colour = {spark_red, 0, violet, 1};
    }
}

GUEST_FUNCTION(sub_00136CC0, flickering_glow_draw);
void flickering_glow_draw(Ptr<FlickeringGlow> effect, const Mat4& matrix, bool draw_now) {
    // Over its life of a second, a spark falls about 30 units at this acceleration.
    constexpr Number period{0x1FABBC, 0.05}, fall{0x1FB690, 60};
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    choose_colours(*effect);
    const Vec3& place = matrix.translation();
    // The timer is asked first, so it is called in every state. The result counts as 0 or 1 new
    // sparks, so no more than one begins in a draw.
    const bool emits = emission_is_due(effect->emission_timer, period) && effect->state == EffectState::running;
    particles_step(
        effect->sprites, effect->particles, emits,
        [&](Sprite& sprite, FallingSpark& spark) {
            falling_spark_begin(sprite, spark, place, effect->particle_colour);
        },
        [&](Sprite& sprite, FallingSpark& spark) { falling_spark_move(sprite, spark, effect->particle_colour, fall); });
    // This comes after the step, so sparks go on falling and ageing while the object is off.
    if (effect_object_is_off(effect)) {
        return;
    }
    render_reset_draw_state();
    // The sprites already hold world positions, so the node's matrix must not move them again.
    render_set_world(identity);
    sprites_draw(effect->particle_material, effect->sprites);
    // The glow is drawn in the camera's space, unlike the sparks. The strength scales its size: at
    // 0.5, the size of 15 counts as 7.5 before the flicker.
    effect_sprite_draw(effect->glow, CameraSpace::of(place), phase_strength(*effect));
}

}  // namespace title
