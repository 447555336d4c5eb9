// Two faces that meet along a line at the bottom, and rays on the edges around them.
#include "title/effects/rings/rayed_trough.h"

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/edge_rays.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_material.h"
#include "title/system/game_state.h"

namespace title {

// Draws a V-shaped trough of two faces in additive light, with rays along its edges. The shape of
// the rays is shared by the effects of the class and must be made by rayed_trough_prepare before
// the first draw, while each effect keeps its own pulses. The faces and the rays both use
// rim_height, so that the rays begin where the faces end.
static constexpr f32 rim_height = 5;

static EdgeRays rays;

void rayed_trough_prepare() {
    constexpr Number least_height{0x1FBF9C, 20}, height_spread{0x1FBC88, 30};
    edge_rays_create(rays, {.edge_height = rim_height,
                            .least_lean = 1,
                            .lean_spread = 1,
                            .least_height = least_height,
                            .height_spread = height_spread});
}

static Ptr<RayedTrough> rayed_trough_create(Ptr<char> name) {
    const auto effect = effect_create<RayedTrough>(name, rayed_trough_node_type);
    if (effect) {
        effect->update = phased_effect_update_fade_and_rewind;
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start_stop;
        effect_material_init(effect->material, nullptr, BlendMode::add);
        // The pulses belong to the single effect, so troughs that share the rays can still flicker
        // apart.
        ray_pulses_create(effect->pulses);
    }
    return effect;
}
GUEST_FUNCTION(sub_00103BB0, rayed_trough_create);

/// Where the trough lies in its effect, and how large it is.
static Mat4 trough_place() {
    constexpr Number width{0x1FD058, 40}, depth{0x1FC8B0, 40};
    constexpr Ptr<const f32> x{0x353724}, y{0x21AF74}, z{0x21AF70};
    Mat4 place = identity;
    place.rows[0].x = width;
    place.rows[2].z = depth;
    place.translation() = {*x, *y, *z};
    return place;
}

static void draw_faces(const RayedTrough& effect, const PrimitiveRun& run) {
    // The material adds its colour, so the faces fade by darkening: black adds nothing. At
    // progress 0.25 of stopping, the grey is 0.75.
    const f64 grey = effect.state == EffectState::stopping ? 1 - effect.progress : 1;
    const u32 colour = effect_colour(grey, grey, grey, 1);
    for (const f32 side : {-1.0f, 1.0f}) {
        run.add_quad({{side, rim_height, -1}, colour}, {{0, 0, -1}, colour}, {{0, 0, 1}, colour},
                     {{side, rim_height, 1}, colour});
    }
}

GUEST_FUNCTION(sub_00103BD0, rayed_trough_draw);
void rayed_trough_draw(Ptr<RayedTrough> effect, const Mat4& matrix, bool draw_now) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    // While play is suspended the rays are still drawn, but their pulses stand still.
    if (!shell_query_is_play_suspended()) {
        ray_pulses_move(effect->pulses);
    }
    render_reset_draw_state();
    // The trough's own place comes first in the product, so it is scaled and shifted within the
    // effect before the effect's matrix applies.
    render_set_world(trough_place() * matrix);
    const CurrentMaterial material(effect->material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    edge_rays_draw(rays, effect->pulses, phase_strength(*effect), run);
    draw_faces(*effect, run);
}

}  // namespace title
