// What the game's own effects leave to chance, what they strike as, and how fast they move when pictures follow each
// other faster than on the console.
#include <algorithm>
#include <cmath>
#include <iterator>
#include <optional>
#include <utility>

#include "extras/flat_shapes.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/cutscenes/staged_cutscene.h"
#include "title/cutscenes/swinging_points.h"
#include "title/drawing/render_transform.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/effects/particles/spread_particles.h"
#include "title/effects/particles/trail_particles.h"
#include "title/effects/rays/jagged_bolt.h"
#include "title/effects/ribbons/hoop_ribbons.h"
#include "title/effects/wind.h"
#include "title/hero/controller.h"
#include "title/hud/focus_marker.h"
#include "title/lights/scene_light_texture.h"
#include "title/lights/scene_lights.h"
#include "title/spells/effect_flight.h"
#include "title/spells/launched_spells.h"
#include "title/spells/spell_cast.h"
#include "title/spells/spell_cast_request.h"

namespace title {

/// The game begins as many runs as chance has it, and writes those that have no place over what follows them.
GUEST_FUNCTION(sub_000FEE80, jagged_bolt_build_path);
void jagged_bolt_build_path(Ptr<JaggedBolt> bolt) {
    constexpr s32 run_limit = std::size(JaggedBolt{}.runs), last_point = std::size(JaggedBolt{}.points) - 1;
    const u32 material = bolt->selected_material;
    jagged_bolt_build_path_unhooked(bolt);
    bolt->selected_material = material;
    if (bolt->run_count > run_limit) {
        bolt->run_count = run_limit;
        bolt->runs[run_limit - 1].last_point = last_point;
    }
}

/// The game moves the rays by the same step in each picture.
GUEST_FUNCTION(sub_000EDC00, scene_light_texture_update);
void scene_light_texture_update() {
    constexpr u32 ray_count = 50;
    f32 phases[ray_count];
    const auto rays = light_spell_rays;
    std::ranges::transform(rays, phases, &LightSpellRay::phase);
    scene_light_texture_update_unhooked();
    const f64 step = light_spell_ray_step * effect_frame_steps();
    for (u32 i = 0; i < ray_count; ++i) {
        if (rays[i].phase != phases[i]) {
            const f64 phase = phases[i] + step;
            rays[i].phase = static_cast<f32>(phase > 1 ? phase - 1 : phase);
        }
    }
}

/// The game moves the points by one step in each picture.
GUEST_FUNCTION(sub_00138740, swinging_point_set_update);
void swinging_point_set_update() {
    for (u32 steps = effect_whole_frame_steps(); steps > 0; --steps) {
        swinging_point_set_update_unhooked();
    }
}

/// The game lets the wind change by chance in each picture: on a fast screen snow would swerve more.
GUEST_FUNCTION(sub_000E4FC0, wind_update);
void wind_update() {
    for (u32 steps = effect_whole_frame_steps(); steps > 0; --steps) {
        wind_update_unhooked();
    }
}

/// These emitters leave the more particles behind the farther they have moved since the last picture: on a fast screen
/// there would be hardly any.
template <class Update>
static void update_at_pace(Ptr<ParticleEmitter> emitter, const Update& update, Ptr<SceneFrame> node,
                           const Mat4& world) {
    if (const u32 steps = effect_whole_frame_steps()) {
        update(emitter, node, world);
        emitter->params.emission_rate /= static_cast<f32>(steps);
    }
}

GUEST_FUNCTION(sub_0013F3F0, spread_particle_update);
void spread_particle_update(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> owner, const Mat4& world) {
    update_at_pace(emitter, spread_particle_update_unhooked, owner, world);
}

GUEST_FUNCTION(sub_000E8150, trail_particle_update);
void trail_particle_update(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> node, const Mat4& world) {
    update_at_pace(emitter, trail_particle_update_unhooked, node, world);
}

/// The game lets fire and groups of frames flicker anew in each picture.
GUEST_FUNCTION(sub_000E2590, staged_cutscene_update);
void staged_cutscene_update() {
    const u32 place = staged_cutscene_place();
    const bool flickers = place == StagedPlace::fire || place == StagedPlace::groups;
    if (!flickers || effect_whole_frame_steps() != 0) {
        return staged_cutscene_update_unhooked();
    }
    const s32 cutscene = std::exchange(*current_cutscene, 0);  // of what it does here, only the flickering is left out
    staged_cutscene_update_unhooked();
    *current_cutscene = cutscene;
}

/// The game turns the marker over the hero's target by the same angle in each picture.
GUEST_FUNCTION(sub_001535E0, focus_marker_update);
void focus_marker_update() {
    constexpr f64 full_circle = 360;
    const f64 before = *focus_marker_angle;
    {
        const extras::ScatteredShapes marker;  // stands where the camera sees the target
        focus_marker_update_unhooked();
    }
    const f64 change = std::fmod(*focus_marker_angle - before + full_circle, full_circle);
    *focus_marker_angle = static_cast<f32>(std::fmod(before + change * effect_frame_steps(), full_circle));
}

/// The game's trail gets a point with each drawing.
GUEST_FUNCTION(sub_001269C0, hoop_ribbons_draw);
void hoop_ribbons_draw(Ptr<HoopRibbons> effect, const Mat4& matrix, bool draw_now) {
    const bool grows = draw_now && !*scene_is_mirrored && effect->state == EffectState::running;
    if (grows && trail_is_ahead(effect->trail, effect->newest_point)) {
        TrailPoint& early = effect->trail[effect->newest_point];
        early.is_used = false;
        effect->newest_point = early.older;
    }
    hoop_ribbons_draw_unhooked(effect, matrix, draw_now);
}

/// The game takes what these spells strike for struck by the spell that the hero has cast last.
GUEST_FUNCTION(sub_0013DF30, launched_spell_update);
void launched_spell_update() {
    std::optional<StrikingSpell> striking;
    for (LaunchedSpell& spell : launched_spells) {
        if (spell.state == FlightState::flying) {
            striking.emplace(spell);  // each notes in its first frame what it was cast as
        }
    }
    launched_spell_update_unhooked();
}

/// A charged spell leaves its effect with the hero. The game stops that once more when he opens a door or is hit, or
/// when the player pauses: it would light up in his hand again.
GUEST_FUNCTION(sub_000C25D0, spell_cast_request);
void spell_cast_request(Ptr<ActorRecord> hero, Ptr<HeroController> controller, const SpellCastRequest* request) {
    const u32 state = effect_object_get_state(controller->cast_effect);
    const bool has_faded = state == EffectState::idle || state == EffectState::stopping;
    if (!request && controller->cast_effect && has_faded) {
        spell_cast_fade_effects(*controller, false);
        controller->cast_effect = nullptr;
    }
    spell_cast_request_unhooked(hero, controller, request);
}

}  // namespace title
