// Two round walls with a moving texture, the outer one higher than the inner.
#include "title/effects/rings/light_walls.h"

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/rays/jagged_bolt.h"
#include "title/effects/ring_band.h"

namespace title {

// Draws two upright round walls around the effect's place that rise while the effect runs, then
// keep rising as they fade. The update only moves the phase; light_walls_draw turns state and
// progress into height and alpha and scrolls the texture. The wall of radius 100 is measured by a
// height of 150, the one of radius 80 by 200.
static void light_walls_update(Ptr<LightWalls> effect) {
    constexpr Number fading_rate{0x1FB56C, 0.33333334};
    phase_run_and_stop(*effect, fading_rate);
}
GUEST_FUNCTION(sub_00124470, light_walls_update);

static Ptr<LightWalls> light_walls_create(Ptr<char> name) {
    constexpr u32 down_only = 2;
    const auto effect = effect_create<LightWalls>(name, light_walls_node_type);
    if (effect) {
        effect->update = light_walls_update;
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start_stop;
        effect_material_init(effect->material, first_bolt_texture_name, BlendMode::blend);
        // This is written after effect_material_init so that the value set here is the one that
        // stands.
        effect->material.block.clamping[0] = down_only;
    }
    return effect;
}
GUEST_FUNCTION(sub_001245B0, light_walls_create);

GUEST_FUNCTION(sub_001245D0, light_walls_draw);
void light_walls_draw(Ptr<LightWalls> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number scroll_speed{0x1FAC38, 0.1}, first_radius{0x1FABB8, 100}, first_height{0x1FABC0, 150},
        second_height{0x1FABA8, 200}, texture_step{0x1FABBC, 0.05};
    // Height of the lower edge of both walls, from the place of the effect.
    constexpr Number light_wall_bottom{0x205B6C, -75};
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    cycle_advance(effect->scroll, *effect_frame_time * scroll_speed);
    const bool rises = effect->state == EffectState::running;
    // Outside the running state the count goes on from 1, so the walls do not jump when the fade
    // begins. Progress 0.5 then gives 1.5, with an alpha of 0.5.
    const f64 risen = rises ? effect->progress : 1 + effect->progress;
    const u32 colour = effect_colour(1, 1, 1, rises ? 1 : 1 - effect->progress);
    render_reset_draw_state();
    Mat4 bottom = identity;
    // Only the translation is taken from the matrix, which keeps the walls upright when the
    // effect's frame is turned.
    bottom.translation() = matrix.translation() + Vec3{0, f32(light_wall_bottom), 0};
    render_set_world(bottom);
    const CurrentMaterial material(effect->material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    const auto draw_wall = [&](f64 radius, f64 top) {
        ring_band_draw(run,
                       {.radius = radius,
                        .top_radius = radius,
                        .height = risen * top - light_wall_bottom,
                        .side_count = 20,
                        .side_angle = band_step,
                        .texture_step = texture_step,
                        .texture_top = 0,
                        .texture_begin = effect->scroll},
                       colour);
    };
    draw_wall(first_radius, first_height);
    draw_wall(second_light_wall_radius, second_height);
}

}  // namespace title
