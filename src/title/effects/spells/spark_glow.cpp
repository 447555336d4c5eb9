// A violet glow with sparks around it.
#include "title/effects/spells/spark_glow.h"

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
#include "title/spells/effect_pairs.h"
#include "title/spells/named_effects.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

// Runs a violet glow that sheds falling sparks, and launches a pair of other effects on request.
// Creation fills in the routines and allocates the sparks, commands and updates drive the phase,
// and drawing both moves the sparks and shows them with the glow. Sparks therefore move just when
// the effect is drawn, not in the update. The state and progress of the phase decide whether
// sparks appear and how strong the glow is.
static void spark_glow_launch(Ptr<SparkGlow> effect, const Mat4* offset, u32 /*use_strength*/, AnyCallback hit_routine,
                              u32 hit_argument, f32 speed) {
    // The pair needs two free named effects and a hero; without them the launch is dropped and
    // nothing is reported to the caller.
    if (named_effect_count_free() >= 2 && *hero_actor) {  // a pair that flies at him
        effect_pair_launch(effect, offset, 1, true, hit_routine, hit_argument, speed);
    }
}
GUEST_FUNCTION(sub_0011F8B0, spark_glow_launch);

static void spark_glow_update(Ptr<SparkGlow> effect) {
    phase_fade_with_sprites(*effect, effect->sprites);
}
GUEST_FUNCTION(sub_0011F8E0, spark_glow_update);

static Ptr<SparkGlow> spark_glow_create(Ptr<char> name) {
    constexpr Number glow_size{0x1FB4D4, 15};
    const auto effect = effect_create<SparkGlow>(name, spark_glow_node_type);
    if (effect) {
        effect->update = spark_glow_update;
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start_stop;
        effect->launch = spark_glow_launch;
        effect_material_init_glow(effect->glow);
        effect->glow.size = glow_size;
        effect->glow.colour = {1, 0, 1, 0};
        effect_material_init(effect->spark_material, glow_texture_name, BlendMode::add,
                             MaterialFlag::usual | MaterialFlag::one_sided);
        particles_create(effect->sprites, effect->sparks, 50, SpriteFlag::turned | SpriteFlag::in_world);
        effect->spark_colour = {1, 0.5, 1, 0};
    }
    return effect;
}
GUEST_FUNCTION(sub_0011FA90, spark_glow_create);

GUEST_FUNCTION(sub_0011FAB0, spark_glow_destroy);
// The list removal comes last because the lines before it still read the effect's fields.
void spark_glow_destroy(Ptr<SparkGlow> effect) {
    heap_free(effect->sparks);
    effect_geometry_destroy(effect->sprites);
    effect_material_release(effect->spark_material);
    effect_material_release(effect->glow);
    effect_list_remove(effect);
}

static void move_sparks(SparkGlow& effect, const Vec3& place) {
    constexpr Number period{0x1FABBC, 0.05}, fall{0x1FB690, 60};
    const Vec4& colour = effect.spark_colour;
    // Red is scaled by green for sparks that already fall: 1, 0.5, 1 becomes 0.5, 0.5, 1. New
    // sparks begin with the unscaled colour.
    const Vec4 flickering = {colour.x * colour.y, colour.y, colour.z, colour.w};
    // The timer call stands left of the && so that it runs in each draw, whatever the state. A
    // period of 0.05 means at most 20 sparks a second.
    const bool emits = emission_is_due(effect.emission_timer, period) && effect.state == EffectState::running;
    particles_step(
        effect.sprites, effect.sparks, emits,
        [&](Sprite& sprite, FallingSpark& spark) { falling_spark_begin(sprite, spark, place, colour); },
        [&](Sprite& sprite, FallingSpark& spark) { falling_spark_move(sprite, spark, flickering, fall); });
}

GUEST_FUNCTION(sub_0011FAF0, spark_glow_draw);
void spark_glow_draw(Ptr<SparkGlow> effect, const Mat4& matrix, bool draw_now) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    // Moved before the check below, so sparks keep falling while the object is off and just the
    // drawing is left out.
    move_sparks(*effect, matrix.translation());
    if (effect_object_is_off(effect)) {
        return;
    }
    render_reset_draw_state();
    // The sprites hold world positions, so no further transform may apply to them.
    render_set_world(identity);
    sprites_draw(effect->spark_material, effect->sprites);
    // Only stopping dims the glow: at progress 0.25 its strength is 0.75. In other states it is
    // drawn at full strength.
    const f32 strength = effect->state == EffectState::stopping ? 1 - effect->progress : 1;
    effect_sprite_draw(effect->glow, CameraSpace::of(matrix.translation()), strength);
}

}  // namespace title
