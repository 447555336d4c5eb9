// Only the duels have beams.
#include "title/spells/beam_effects.h"

#include <utility>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/creatures/opponents/beam_opponent.h"
#include "title/cutscenes/staging_state.h"
#include "title/effects/borrowed_effects.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_names.h"
#include "title/effects/rays/jagged_bolt.h"
#include "title/files/file_stream.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/colliders.h"
#include "title/progress/progress_block.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/spells/effect_path.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/spell_cast_request.h"
#include "title/spells/swept_hit_probe.h"
#include "title/system/game_state.h"

namespace title {

constexpr Array<Ptr<EffectObject>, 5> beam_effects{held<0x343714>};

static std::span<Ptr<EffectObject>> all_effects() {
    return beam_effects;
}

constexpr Ptr<Ptr<ActorRecord>> beam_caster{held<0x3436A0>};  // whom the next beams are to hit; null: the hero

GUEST_FUNCTION(sub_000E0810, beam_effect_create_all);
void beam_effect_create_all() {
    if (level_has_duel_scenery()) {
        for (Ptr<EffectObject>& effect : all_effects()) {
            effect = effect_create_by_name(Text{0x20A04C, "beam"}, Text{0x20A04C, "beam"});
        }
        *beam_caster = nullptr;
    }
}

GUEST_FUNCTION(sub_000E0860, beam_effect_release_all);
void beam_effect_release_all() {
    if (!level_has_duel_scenery()) {
        return;
    }
    for (Ptr<EffectObject>& effect : all_effects()) {
        if (effect) {
            scene_frame_destroy(effect);
            effect = nullptr;
        }
    }
}

GUEST_FUNCTION(sub_000E08A0, beam_effect_set_caster);
Ptr<ActorRecord> beam_effect_set_caster(Ptr<ActorRecord> caster) {
    return *beam_caster = caster;
}

namespace {

constexpr Number harmless_progress{0x1FABC8, 0.01};

/// The progress at which a beam was answered; negative while it was not.
f32& answered_progress(JaggedBolt& beam) {
    return beam.runs[0].weight;
}

/// Whether the front of a running beam has left its caster.
bool is_on_its_way(Ptr<EffectObject> beam) {
    return beam && effect_object_get_state(beam) == EffectState::running &&
           beam.as<JaggedBolt>()->progress > harmless_progress;
}

/// Lets all that is struck for the length of a scope be struck by a beam.
class BeamStrikes {
  public:
    BeamStrikes() : spell_(std::exchange(*current_spell, Spell::beam)) {}
    ~BeamStrikes() { *current_spell = spell_; }
    BeamStrikes(const BeamStrikes&) = delete;
    BeamStrikes& operator=(const BeamStrikes&) = delete;

  private:
    Spell spell_;
};

constexpr Ptr<Vec3> beam_start{0x343708};
constexpr Ptr<Ptr<ActorRecord>> beam_aiming_actor{held<0x34369C>};  // who shoots the running beams and is never hit
constexpr Ptr<Ptr<SceneFrame>> beam_source{held<0x3436B0>};         // handed to every hit test

bool strikes(const JaggedBolt& beam, const Vec3& end) {
    const Vec3 way = end - *beam_start;
    const Vec3 back = *beam_start + way * harmless_progress, front = *beam_start + way * beam.progress;
    const BeamStrikes beams;
    *strike_aiming_actor = *beam_aiming_actor;
    Vec4 place{};
    return !*staged_cutscene_user_count && swept_hit_probe_run(*beam_source, back, front, &place, 0);
}

}  // namespace

constexpr Ptr<u32> beam_hits_are_tested{0x343698};  // set when the beams have been laid out

/// Each beam is tested on the line from beam_start to its point.
constexpr Array<Vec3, 5> beam_path_points{0x3436C0};

GUEST_FUNCTION(sub_000E1080, beam_effect_update_all);
void beam_effect_update_all() {
    if (!level_has_duel_scenery()) {
        return;
    }
    const Vec3* end = beam_path_points.begin();
    for (const Ptr<EffectObject> effect : all_effects()) {
        const Vec3& point = *end++;
        if (!effect) {
            continue;
        }
        if (const Ptr<SceneFrame> parent = hero_surroundings(); parent && !effect->parent_link()) {
            scene_frame_attach_as_local(parent, effect, SceneLink::is_visitor);
        }
        JaggedBolt& beam = *effect.as<JaggedBolt>();
        if (*beam_hits_are_tested && is_on_its_way(effect) && answered_progress(beam) < 0 && strikes(beam, point)) {
            answered_progress(beam) = beam.progress;
        }
    }
}

GUEST_FUNCTION(sub_000E1240, beam_effect_mark_answered);
void beam_effect_mark_answered() {
    if (!level_has_duel_scenery()) {
        return;
    }
    for (const Ptr<EffectObject> effect : all_effects()) {
        if (is_on_its_way(effect)) {
            answered_progress(*effect.as<JaggedBolt>()) = effect.as<JaggedBolt>()->progress;
        }
    }
}

// The game's own beams have five shapes. Here they run side by side.

namespace {

/// Where a beam leaves a character or reaches him: in cutscenes his hand.
Vec3 beam_point(Ptr<ActorRecord> actor) {
    Mat4 hand;
    const Ptr<char> node = actor == *hero_actor ? hero_aim_node_name : aim_node_name;
    return *staged_cutscene_user_count && object_node_world(actor, node, hand) ? hand.translation()
                                                                               : actor_position(actor);
}

constexpr Ptr<Vec3> beam_end{0x3436B4};  // far end, or where the way is blocked

void lay_out(Ptr<SceneFrame> source) {
    constexpr f32 radius = 10, spacing = 8, bend = 40;
    if (!level_has_duel_scenery()) {
        return;
    }
    *beam_source = source;
    const Ptr<ActorRecord> shooter =
        *aiming_actor ? *aiming_actor : named_object_find(beam_opponent_name).as<ActorRecord>();
    const Ptr<ActorRecord> target = *beam_caster ? *beam_caster : *hero_actor;
    if (!shooter || !target) {
        return;
    }
    *beam_aiming_actor = shooter;
    *beam_start = beam_point(shooter);
    *beam_end = beam_point(target);
    SegmentHit wall{};
    if (effect_path_hit_test(*beam_start, *beam_end, radius, shooter, wall) && wall.object != target) {
        *beam_end = wall.point;
    }
    const Vec3 way = *beam_end - *beam_start, side = normalised(cross(*effect_up, way));
    f32 shift = -2;
    Vec3* end = beam_path_points.begin();
    for (const Ptr<EffectObject> effect : all_effects()) {
        *end = *beam_end + side * (shift * spacing);
        if (const auto beam = effect.as<JaggedBolt>()) {
            jagged_bolt_set_start(beam, *beam_start);
            jagged_bolt_set_bend(beam, (*beam_start + *end) * 0.5f + side * (shift * bend));
            jagged_bolt_set_target(beam, *end);
            jagged_bolt_build_path(beam);
            effect_object_command(beam, EffectCommand::start, 1);
            jagged_bolt_set_material(beam, *beam_layout_mode != 0);
        }
        ++end;
        ++shift;
    }
    *beam_hits_are_tested = 1;
    *beam_caster = nullptr;
    *beam_layout_mode = 0;
}
GUEST_SUBSTITUTE(sub_000E08B0, lay_out);

}  // namespace

}  // namespace title
