// A ring that stands upright and fades in and out.
#include "title/effects/rings/yellow_spark_ring.h"

#include "guest/substitute.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/drifting_sparks.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/spells/unlock_spell_glow.h"
#include "title/maths/angles.h"

namespace title {

static void yellow_spark_ring_command(Ptr<YellowSparkRing> effect, EffectCommand command, f32 value) {
    constexpr Ptr<const f32> rate{0x1FAC6C};
    if (command == EffectCommands::start || command == EffectCommands::hold || command == EffectCommands::stop) {
        phase_begin(*effect, static_cast<EffectState>(command), value * *rate);
    }
}
GUEST_FUNCTION(sub_001000B0, yellow_spark_ring_command);

static void yellow_spark_ring_update(Ptr<YellowSparkRing> effect) {
    if (phase_fade(*effect) && effect_geometry_count_live(effect->sparks) == 0) {
        effect->state = EffectStates::idle;
    }
}
GUEST_FUNCTION(sub_00100110, yellow_spark_ring_update);

static Ptr<YellowSparkRing> yellow_spark_ring_create(Ptr<char> name) {
    const auto effect = effect_create<YellowSparkRing>(name, yellow_spark_ring_node_type);
    if (effect) {
        effect->update = yellow_spark_ring_update;
        effect->get_state = phased_effect_get_state;
        effect->command = yellow_spark_ring_command;
        effect_material_init(effect->ring_material, ring_texture_name, BlendModes::blend);
        effect_material_init(effect->spark_material, spark_texture_name, BlendModes::add,
                             MaterialFlags::usual | MaterialFlags::one_sided);
        drifting_sparks_create(effect->sparks, 20);
    }
    return effect;
}
GUEST_FUNCTION(sub_00100280, yellow_spark_ring_create);

GUEST_FUNCTION(sub_001002A0, yellow_spark_ring_destroy);
void yellow_spark_ring_destroy(Ptr<YellowSparkRing> effect) {
    drifting_sparks_destroy(effect->sparks);
    effect_material_release(effect->spark_material);
    effect_material_release(effect->ring_material);
    effect_list_remove(effect);
}

// The game's own ring has a finer shape. Here it is flat.

static void move_sparks(YellowSparkRing& effect, const Vec3& place) {
    constexpr Ptr<const f32> period{0x1FABBC}, spread{0x1FBF9C}, fall{0x1FAC6C};
    constexpr f64 least_size = 5;
    const bool emits = effect.state == EffectStates::running || effect.state == EffectStates::holding;
    DriftingSparks& sparks = effect.sparks;
    particles_step(
        sparks, sparks.motions, emission_is_due(sparks.emission_timer, *period) && emits,
        [&](Sprite& sprite, DriftMotion& motion) {
            const Vec3 offset = random_place_near({}, *spread, *spread * 2);
            drifting_spark_begin(sprite, motion, place + Vec3{offset.x, offset.y, 0}, least_size);
        },
        [&](Sprite& sprite, DriftMotion& motion) {
            motion.direction.y -= *fall * *effect_frame_time;
            drifting_spark_move(sprite, motion);
        });
}

static void draw_ring(YellowSparkRing& effect) {
    constexpr Ptr<const f32> radius = spark_ring_radius, half_width{0x204FAC};
    constexpr int segment_count = 30;
    const CurrentMaterial material(effect.ring_material);
    const PrimitiveRun run(PrimitiveKinds::triangles);
    const u32 colour = effect_colour(1, 253 / 255.0, 17 / 255.0, phase_strength(effect) / 2);
    const auto corner = [&](int segment, bool is_outer) -> BatchVertex {
        const f64 turn = segment / f64{segment_count};
        const Vec3 place = ring_point(*radius + (is_outer ? *half_width : -*half_width), turn * *effect_full_turn);
        return {{place.x, place.z, 0}, colour, {1 - turn, is_outer ? 0.0f : 1.0f}};
    };
    for (int i = 0; i < segment_count; ++i) {
        run.add_quad(corner(i, true), corner(i + 1, true), corner(i + 1, false), corner(i, false));
    }
}

static void draw(Ptr<YellowSparkRing> effect, const Mat4& matrix, bool draw_now) {
    if (effect_draws_now(effect, matrix, draw_now)) {
        move_sparks(*effect, matrix.translation());
        render_reset_draw_state();
        render_set_world(matrix);
        draw_ring(*effect);
        render_set_world(identity);
        sprites_draw(effect->spark_material, effect->sparks);
    }
}
GUEST_SUBSTITUTE(sub_00100CC0, draw);

}  // namespace title
