// A square on the ground, from whose edges strips of light lean outwards.
#include "title/effects/glows/ground_flash.h"

#include <algorithm>
#include <iterator>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/edge_rays.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/rays/ring_seeking_bolts.h"

namespace title {

// Lights a patch of ground for a short time. A start command puts the light on the rooms, the
// update takes the effect from running through a slower stopping phase to idle, and the draw moves
// the pulses, sets the reach of the light and draws strips and square in one run of triangles. The
// strips in rays are shared by the effects of the class, so ground_flash_prepare must have run
// before the first draw, while the pulses belong to the single effect. The light stays on the
// rooms until the stopping phase has run out.
static EdgeRays rays;

void ground_flash_prepare() {
    constexpr Number lean{0x205494, 1.2}, least_height{0x1FABD0, 50}, height_spread{0x1FABB8, 100};
    edge_rays_create(rays, {.edge_height = 0,
                            .least_lean = lean,
                            .lean_spread = 0,
                            .least_height = least_height,
                            .height_spread = height_spread});
}

static void ground_flash_command(Ptr<GroundFlash> effect, EffectCommand command, f32 value) {
    phased_effect_command_start_stop(effect, command, value);
    if (command == EffectCommand::start) {
        // A start can come while the light still shines from an earlier one, so it leaves its old
        // rooms before it joins the present ones.
        effect_light_detach_from_rooms(effect->light);  // there may be others by now
        effect_light_attach_to_rooms(effect->light);
        effect_light_apply(effect->light);
        effect->light_is_attached = true;
    }
}
GUEST_FUNCTION(sub_00135B60, ground_flash_command);

static void ground_flash_update(Ptr<GroundFlash> effect) {
    constexpr Number stop_rate{0x204898, 0.125};  // of that of the start
    if (effect->state == EffectState::running && phase_advance(*effect)) {
        // The old rate is read before phase_begin sets the new one: a flash started at rate 2
        // stops at rate 0.25. The stopping phase is first advanced in the next update.
        phase_begin(*effect, EffectState::stopping, effect->rate * stop_rate);
    } else if (effect->state == EffectState::stopping && phase_advance(*effect)) {
        effect->progress = 0;
        effect->state = EffectState::idle;
        effect_light_detach_from_rooms(effect->light);
        effect->light_is_attached = false;
    }
}
GUEST_FUNCTION(sub_00135C10, ground_flash_update);

static Ptr<GroundFlash> ground_flash_create(Ptr<char> name) {
    const auto effect = effect_create<GroundFlash>(name, ground_flash_node_type);
    if (effect) {
        effect->update = ground_flash_update;
        effect->get_state = phased_effect_get_state;
        effect->command = ground_flash_command;
        effect_material_init(effect->material, nullptr, BlendMode::add, MaterialFlag::usual | MaterialFlag::one_sided);
        ray_pulses_create(effect->pulses);
        effect->light = effect_light_create_for(effect);
    }
    return effect;
}
GUEST_FUNCTION(sub_00135E60, ground_flash_create);

GUEST_FUNCTION(sub_00135E80, ground_flash_destroy);
void ground_flash_destroy(Ptr<GroundFlash> effect) {
    // The light goes first because this call still needs the effect and the pointer in it.
    effect_light_destroy_of(effect, effect->light);
    material_effect_destroy(effect);
}

static void draw_square(const GroundFlash& effect, const PrimitiveRun& run) {
    // The material adds its colour to the picture, so a darker grey makes the square fainter and
    // alpha can stay 1. At a stopping progress of 0.25 the grey is 0.75; while running the square
    // has full brightness from the start.
    const f64 grey = effect.state == EffectState::stopping ? 1 - effect.progress : 1;
    const u32 colour = effect_colour(grey, grey, grey, 1);
    run.add_quad({{1, 0, -1}, colour}, {{-1, 0, -1}, colour}, {{-1, 0, 1}, colour}, {{1, 0, 1}, colour});
}

GUEST_FUNCTION(sub_00135EC0, ground_flash_draw);
void ground_flash_draw(Ptr<GroundFlash> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number half_width{0x207434, 150}, half_depth{0x20C840, 100};
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    // The pulses move here and not in the update, so they rest in frames in which the effect is
    // not drawn.
    ray_pulses_move(effect->pulses);
    effect_light_set(effect->light, {1, 1, 1, 0}, phase_strength(*effect) * effect_light_reach);
    render_reset_draw_state();
    Mat4 size = identity;
    // The corners of the square lie at -1 and 1, so these factors make it 300 wide and 200 deep.
    // Heights keep their scale.
    size.rows[0].x = half_width;
    size.rows[2].z = half_depth;
    render_set_world(size * matrix);
    const CurrentMaterial material(effect->material);
    // Made after the material, the run also ends before it, while the material is still current.
    const PrimitiveRun run(PrimitiveKind::triangles);
    edge_rays_draw(rays, effect->pulses, phase_strength(*effect), run);
    draw_square(*effect, run);
}

}  // namespace title
