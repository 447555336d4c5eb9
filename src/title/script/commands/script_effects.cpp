// An effect is the frame of the object that scripts name. A particle emitter belongs to the panel that shows it.
#include "title/script/commands/script_effects.h"

#include <algorithm>

#include "title/actors/actor_record.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/effects/screen/object_auras.h"
#include "title/maths/scalar_math.h"
#include "title/objects/named_objects.h"
#include "title/objects/timed_object_list.h"
#include "title/scene/mesh_panel.h"
#include "title/scene/scene_frame.h"
#include "title/scene/typed_object.h"
#include "title/script/commands/script_places.h"
#include "title/spells/effect_spawn.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

// Carries script commands on named objects to effects, particle panels and auras. Effect commands
// and shots first look the object's frame up among the first effect_count live effects, and do
// nothing to an effect if it is not there. Shots pass their target through shared aiming state
// that must be set before the launch. Emitter commands work on the frame's particle panel instead,
// and running ahead borrows the shared frame clock.
Ptr<EffectObject> script_effect_of(Ptr<NamedObject> object) {
    const auto effects = live_effects.first(*effect_count);
    // The cast frame is only compared as an address here; its presence in the list is what shows
    // that it is an effect.
    const auto effect = std::ranges::find(effects, object->frame.as<EffectObject>());
    return effect != effects.end() ? *effect : nullptr;
}

static void command(Ptr<NamedObject> object, EffectCommand command, f32 value) {
    if (const Ptr<EffectObject> effect = script_effect_of(object)) {
        effect_object_command(effect, command, value);
    }
}

SCRIPT_COMMAND(sub_0004B1E0, script_effect_start);
void script_effect_start(Ptr<NamedObject> object, f32 value) {
    command(object, EffectCommand::start, value);
}

SCRIPT_COMMAND(sub_0004B200, script_effect_hold);
void script_effect_hold(Ptr<NamedObject> object, f32 value) {
    command(object, EffectCommand::hold, value);
}

SCRIPT_COMMAND(sub_0004B220, script_effect_burst);
void script_effect_burst(Ptr<NamedObject> object, f32 value) {
    command(object, EffectCommand::burst, value);
}

SCRIPT_COMMAND(sub_0004B240, script_effect_stop);
void script_effect_stop(Ptr<NamedObject> object, f32 value) {
    command(object, EffectCommand::stop, value);
}

static void fire(Ptr<NamedObject> object, Ptr<NamedObject> target) {
    // The launch call takes no target, so the aiming entity has to be set first. It is set even
    // when the object turns out to have no live effect.
    effect_spawn_set_aiming_entity(target.as<ActorRecord>());
    if (const Ptr<EffectObject> effect = script_effect_of(object)) {
        effect_object_launch_plain(effect, nullptr);
    }
}

SCRIPT_COMMAND(sub_0004B260, script_effect_fire_at_hero);
void script_effect_fire_at_hero(Ptr<NamedObject> object) {
    fire(object, *hero_actor);
}

SCRIPT_COMMAND(sub_0004B290, script_effect_fire_at_object);
void script_effect_fire_at_object(Ptr<NamedObject> object, OrNone<NamedObject> target) {
    fire(object, target);
}

SCRIPT_COMMAND(sub_0004B2C0, script_effect_fire_at_point);
void script_effect_fire_at_point(Ptr<NamedObject> object, OrNone<NamedObject> target, Ptr<NamedObject> place) {
    // Without a frame there is no world position to aim at, so this leaves before any aiming state
    // changes.
    if (!place->frame) {
        return;
    }
    *aim_point_owner = place;
    *aim_point.as<Vec4>() = scene_frame_world(place->frame).rows[3] + *Ptr<Vec3>::of(place->centre).as<Vec4>();
    // The point just stored adds the centre to the frame's world position without rotating it: a
    // frame at (10, 0, 5) with centre (0, 2, 0) gives (10, 2, 5). The owner is set only around
    // this call.
    fire(object, target);
    *aim_point_owner = nullptr;
}

SCRIPT_COMMAND(sub_0004AC90, script_emitter_stop);
void script_emitter_stop(Ptr<NamedObject> object) {
    particle_panel_switch(object->frame, false);
}

SCRIPT_COMMAND(sub_0004ACD0, script_emitter_start);
void script_emitter_start(Ptr<NamedObject> object) {
    const Level level = *current_level;
    const bool spares_one =
        level == Level::light_lesson || level == Level::bounce_lesson || level == Level::fire_lesson;
    // Both the level and the name must match for the start to be skipped; stopping has no such
    // exception.
    if (!spares_one || !text_equals(object->name, spared_emitter_name)) {
        particle_panel_switch(object->frame, true);
    }
}

SCRIPT_COMMAND(sub_0004ABD0, script_emitter_prerun);
void script_emitter_prerun(Ptr<NamedObject> object, f32 steps) {
    constexpr s32 step_limit = 10'000;
    constexpr Number step_seconds{0x1FD06C, 0.016666668};
    const Ptr<TypedObject> emitter = particle_panel_handler(object->frame);
    // The cast to ParticleEmitter further down relies on this type check.
    if (!emitter || emitter->type != *particle_emitter_type) {
        return;
    }
    const f32 now = *frame_clock_seconds;
    const Mat4 world = scene_frame_world(object->frame);
    // A count of 90.7 runs 90 steps, or 1.5 seconds of clock time, and 25,000 is cut to 10,000.
    // Zero or less runs none.
    for (s32 i = std::min(math_floor_to_int(steps), step_limit); i > 0; --i) {
        typed_object_evaluate(emitter, object->frame, &world);
        *frame_clock_seconds += step_seconds;
    }
    // A time kept from the run ahead could lie beyond the clock, which is about to go back to its
    // saved value.
    emitter.as<ParticleEmitter>()->update_time = -1;
    *frame_clock_seconds = now;
}

SCRIPT_COMMAND(sub_0004CC50, script_aura_add);
void script_aura_add(Ptr<NamedObject> object) {
    object_aura_add(object);
}

SCRIPT_COMMAND(sub_0004CC70, script_aura_remove);
void script_aura_remove(Ptr<NamedObject> object) {
    object_aura_remove(object);
}

}  // namespace title
