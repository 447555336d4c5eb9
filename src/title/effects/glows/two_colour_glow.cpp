// A glow from which sparks fall. In a mirror they have a life of their own.
#include "title/effects/glows/two_colour_glow.h"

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
#include "title/effects/effect_sprite.h"
#include "title/effects/spells/cutting_spell_star.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

// Shows a glow with falling sparks whose colours slide between green and red. The update runs the
// phase and moves colour_blend towards 0 for green and towards 1 otherwise; the draw turns the
// blend into colours, moves the sparks and draws them with the glow. There are two sets of sparks,
// one for the mirrored scene and one for the plain one, so drawing both in a frame does not move
// the same sparks twice.
static constexpr s32 green = 1;  // colour_set

static void two_colour_glow_update(Ptr<TwoColourGlow> effect) {
    // Only the plain sparks are passed on here; the mirrored ones are not.
    phase_fade_with_sprites(*effect, effect->sparks);
    if (effect->state != EffectState::idle) {
        const f32 step = effect->colour_set == green ? -*effect_frame_time : *effect_frame_time;
        // A full change takes one second. The limits hold the blend at its end: 0.99 plus a step
        // of 0.03 stays at 1. While the effect is idle the blend rests.
        effect->colour_blend = std::clamp(effect->colour_blend + step, 0.0f, 1.0f);
    }
}
GUEST_FUNCTION(sub_0012E2B0, two_colour_glow_update);

static void mix_colours(TwoColourGlow& effect) {
    constexpr Number brightness{0x1FB608, 0.6}, dimness{0x1FB5FC, 0.3}, spark_dimness{0x1FB5EC, 0.4};
    const f32 blend = effect.colour_blend, bright = brightness, dim = dimness, spark_dim = spark_dimness;
    // Blend 0 gives a glow of 0.3, 0.6, 0.3 and blend 1 one of 0.6, 0.3, 0.3. The sparks go from
    // 0.4, 1, 0.4 to 1, 0.4, 0.4 in the same way, so red rises by as much as green falls.
    effect.glow.colour = {dim + blend * dim, bright - blend * dim, dim, 1};
    effect.spark_colour = {spark_dim + blend * bright, 1 - blend * bright, spark_dim, 1};
}

static Ptr<TwoColourGlow> two_colour_glow_create(Ptr<char> name) {
    constexpr Number glow_size{0x1FB4D4, 15};
    const auto effect = effect_create<TwoColourGlow>(name, two_colour_glow_node_type);
    if (effect) {
        effect->update = two_colour_glow_update;
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start_stop;
        effect->get_parameter = coloured_effect_get_parameter;
        effect->set_parameter = coloured_effect_set_parameter;
        effect_material_init_glow(effect->glow);
        effect->glow.size = glow_size;
        effect_material_init(effect->spark_material, glow_texture_name, BlendMode::add);
        for (FallingPoints* sparks : {&effect->sparks, &effect->mirrored_sparks}) {
            particles_create(*sparks, sparks->motions, 25, SpriteFlag::turned);
        }
        effect->colour_set = green;
        mix_colours(*effect);
    }
    return effect;
}
GUEST_FUNCTION(sub_0012E530, two_colour_glow_create);

GUEST_FUNCTION(sub_0012E550, two_colour_glow_destroy);
void two_colour_glow_destroy(Ptr<TwoColourGlow> effect) {
    // Each set has motions and geometry of its own, so both are released in the same loop that
    // mirrors the one in two_colour_glow_create.
    for (FallingPoints* sparks : {&effect->sparks, &effect->mirrored_sparks}) {
        heap_free(sparks->motions);
        effect_geometry_destroy(*sparks);
    }
    effect_material_release(effect->spark_material);
    effect_material_release(effect->glow);
    effect_list_remove(effect);
}

static void move_sparks(const TwoColourGlow& effect, FallingPoints& sparks, const Vec3& place) {
    constexpr Number period{0x1FABBC, 0.05}, fall{0x1FB690, 60};
    // The timer belongs to the set of sparks, so it is handled only when that set is moved. It is
    // asked before the state so that it does not depend on the phase.
    const bool emits = emission_is_due(sparks.emission_timer, period) && effect.state == EffectState::running;
    const Vec4& colour = effect.spark_colour;
    particles_step(
        sparks, sparks.motions, emits,
        [&](Sprite& sprite, FallMotion& spark) {
            falling_spark_begin(sprite, spark, place, colour);
            // Set after falling_spark_begin has filled the spark, and kept for its whole life: a
            // spark goes on in the direction it began with. A factor of 1 gives a fall of 60, and
            // -1 would turn it round.
            spark.fall_factor = mirrored_rise();
        },
        [&](Sprite& sprite, FallMotion& spark) {
            falling_spark_move(sprite, spark, colour, spark.fall_factor * fall);
        });
}

GUEST_FUNCTION(sub_0012E5B0, two_colour_glow_draw);
void two_colour_glow_draw(Ptr<TwoColourGlow> effect, const Mat4& matrix, bool draw_now) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    // This must come before the sparks move, because they take their colour from the effect.
    mix_colours(*effect);
    FallingPoints& sparks = *scene_is_mirrored ? effect->mirrored_sparks : effect->sparks;
    // While play is suspended the sparks and their timer stand still, but they are still drawn
    // below.
    if (!shell_query_is_play_suspended()) {
        move_sparks(*effect, sparks, matrix.translation());
    }
    // The sparks have already moved by now, so they go on falling unseen while the object is off.
    if (effect_object_is_off(effect)) {
        return;
    }
    render_reset_draw_state();
    render_set_world(identity);
    sprites_draw(effect->spark_material, sparks);
    effect_sprite_draw(effect->glow, CameraSpace::of(matrix.translation()), phase_strength(*effect));
}

}  // namespace title
