// While the button is held the hero aims, and after a moment he charges the spell. Letting go releases it: an uncharged
// one here, a charged one with an animation of its own, for which his state changes.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/spells/spell_cast.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/characters/patrols/patrol.h"
#include "title/characters/patrols/patrol_signals.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/spells/cutting_spell_star.h"
#include "title/effects/spells/fire_spell_charge.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/hero/controller_setup.h"
#include "title/input/active_pad.h"
#include "title/input/pad_feedback.h"
#include "title/lights/scene_lights.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_objects.h"
#include "title/progress/progress_block.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/spell_cast_request.h"
#include "title/spells/spell_release.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

// Commands take rates, the inverse of a time in seconds, so 10 lets an effect change within a
// tenth of a second.
constexpr f32 at_once = 10;  // a rate

static Ptr<EffectObject> charge_effect(const HeroController& controller) {
    return effect_object_of(controller.charge_object);
}

// A null effect is skipped here, so a cast runs on even in a level that lacks the effect.
static void command(Ptr<EffectObject> effect, EffectCommand command, f64 rate) {
    if (effect) {
        effect_object_command(effect, command, static_cast<f32>(rate));
    }
}

// The frame is read before the restart and put back after it, because the start asks for frame 0
// and the hero's pose would jump. The negative time fades the animation out, where play() fades
// one in with 0.2.
void spell_cast_fade_animation(Ptr<ActorRecord> hero, Ptr<PoseAnimation> animation) {
    constexpr f32 fade_out = -0.2f;  // seconds
    const f64 frame = anim_play_record_get_frame(animation);
    anim_play_record_start(animation, PlayMode::loop, 0, last_animation_frame, cast_animation_rate, fade_out);
    anim_play_record_set_frame(animation, static_cast<f32>(frame));
    pose_object_set_top_animation(hero->models.pose, animation);
}

// The star and the rays are told whether the spell is charged before the start command goes out.
// Rates come from the timing table: a launch_time of 0.5 seconds gives 2.
void spell_cast_start_effects(HeroController& controller, bool is_charged) {
    const Ptr<EffectObject> effect = controller.cast_effect;
    if (effect && (controller.spell == Spell::cutting || controller.spell == Spell::bounce)) {
        cutting_spell_star_set_target(effect, is_charged);
    } else if (effect && controller.spell == Spell::fire) {
        fire_spell_charge_set_rays(effect, is_charged);
    }
    command(effect, EffectCommand::start, 1 / f64{spell_timings[controller.spell].launch_time});
    command(charge_effect(controller), EffectCommand::stop, at_once);
}

// The charge effect takes twice as long to come back as the spell takes to fade: an end_time of
// 0.5 seconds stops the spell at rate 2 and starts the charge effect at rate 1. This needs
// cast_effect, so callers clear that pointer afterwards.
void spell_cast_fade_effects(HeroController& controller, bool stops_spell) {
    const f64 end_time = spell_timings[controller.spell].end_time;
    if (stops_spell) {
        command(controller.cast_effect, EffectCommand::stop, 1 / end_time);
    }
    command(charge_effect(controller), EffectCommand::start, 1 / (end_time * 2));
}

GUEST_FUNCTION(sub_000C28E0, spell_cast_light_nearby);
void spell_cast_light_nearby() {
    constexpr Number reach{0x204FA8, 80};
    const Vec3 place = actor_position(*hero_actor);
    post_to_bindings(*light_spell_event, [&](const EventBinding& binding) {
        const Ptr<NamedObject> object = binding.target;
        // The world matrix below comes from the object's frame, so a target without one has to be
        // left out first.
        if (!object || !object->frame || (object->flags & NamedObject::frozen)) {
            return false;
        }
        const Vec3 centre = transform(object->centre, scene_frame_world(object->frame));
        // Half the diagonal of the object's box is added to the reach, so large objects are lit
        // from farther away: half extents of 30, 40 and 0 give 50 + 80 = 130. Squares are compared
        // to spare a root.
        const f64 nearest = length(object->half_extents) + reach;
        return distance_squared(centre, place) < nearest * nearest;
    });
}

// The game's own code knows a few more details.

namespace {

using Hero = Ptr<ActorRecord>;

// Counting cannot reach this value, as aim() starts the charge when the count gets to 5. release()
// tells a charged cast from an uncharged one by it.
constexpr u8 charge_has_begun = 255;  // in place of a number of frames

Ptr<EffectObject> find_effect(Ptr<char> name) {
    return effect_object_of(named_object_find(name));
}

/// Takes the place of charge_effect_name while casting is blocked; then flies at the hero.
constexpr Text blocked_cast_effect_name{0x2078C8, "blocked effect"};

/// Others ask for casting to be blocked or allowed again.
void take_block_requests() {
    if (!*cast_block_request && !*cast_unblock_request) {
        return;
    }
    const Ptr<EffectObject> usual = find_effect(charge_effect_name), blocked = find_effect(blocked_cast_effect_name);
    if (*cast_block_request && !*casting_is_blocked) {
        command(usual, EffectCommand::stop, at_once);
        command(blocked, EffectCommand::start, at_once);
        if (blocked) {
            effect_object_set_parameter(blocked, 0, *cast_block_request == 1 ? 0 : 1);
        }
        *casting_is_blocked = 1;
        *cast_block_request = 0;
    }
    // There is no else: when both requests arrive while casting is allowed, it is blocked and
    // freed again in the same call.
    if (*cast_unblock_request && *casting_is_blocked) {
        command(blocked, EffectCommand::stop, at_once);
        command(usual, EffectCommand::start, at_once);
        *casting_is_blocked = 0;
        *cast_unblock_request = 0;
    }
}

// The pointer is stored even when it is null: is_animated() then reports nothing running and
// release() goes on without waiting.
void play(Hero hero, HeroController& controller, const AnimationRange& range, PlayMode mode) {
    constexpr f32 fade = 0.2f;
    controller.cast_animation = range.animation;
    if (range.animation) {
        anim_play_record_start(range.animation, mode, 0, last_animation_frame, cast_animation_rate, fade);
        pose_object_set_top_animation(hero->models.pose, range.animation);
    }
}

void stop_animation(Hero hero, HeroController& controller) {
    if (controller.cast_animation) {
        spell_cast_fade_animation(hero, controller.cast_animation);
        controller.cast_animation = nullptr;
    }
}

/// The animations that release a charged spell lie behind each other, three for each group of spells.
void choose_release_models(HeroController& controller) {
    constexpr Ptr<const u8> groups{0xC3557};  // by spell
    constexpr u32 first = 123, last = 136, variants = 3, last_group = 4;
    const bool has_group = controller.spell >= Spell::knock_back && controller.spell <= Spell::fire;
    const u32 group = has_group ? groups[controller.spell] : last_group;
    for (u32 i = 0; i < variants; ++i) {
        // Group 1 gives 123 + 3 * 1 = 126, 127 and 128. The last group would give 135, 136 and
        // 137, so its third variant is held at 136.
        const u32 model = first + variants * group + i;
        controller.release_models[i] = hero_models[std::min(model, last)].model;
    }
}

void start_charge(Hero hero, HeroController& controller) {
    controller.aim_frame_count = charge_has_begun;
    controller.cast_phase = CastPhase::charging;
    controller.charge_time = 0;
    play(hero, controller, controller.cast_animations[1], PlayMode::loop);
    if (controller.state != HeroState::aiming) {
        controller.state = HeroState::start_aiming;
    }
    choose_release_models(controller);
    spell_cast_start_effects(controller, true);
}

// The spell leaves later, when release() finds the animation over. The mark is set now because the
// launch passes it on to the scripts; while casting is blocked, launch_at_hero() replaces both
// mark and spell.
void release_at_once(Hero hero, HeroController& controller) {
    controller.cast_phase = CastPhase::releasing;
    play(hero, controller, controller.cast_animations[0], PlayMode::once);
    *current_spell = controller.spell;
    *cast_mark = *casting_is_blocked ? 4 : 0;
    if (!*casting_is_blocked) {
        spell_cast_start_effects(controller, false);
    }
}

bool button_is_held(const HeroController& controller) {
    return (*active_pad)->controls[controller.cast_control].value != 0;
}

// The frame in which the cast starts counts too, so holding the button through four frames still
// gives an uncharged spell and the fifth begins the charge. If the gate is missing or below 0.5, a
// held button is treated like one let go. While casting is blocked and the gate is open, the count
// stands still and a held button keeps him aiming.
void aim(Hero hero, HeroController& controller) {
    constexpr u8 frames_until_charge = 4, keeps_aiming = 1;
    const bool can_charge = controller.charge_gate && *controller.charge_gate >= 0.5f;
    if (button_is_held(controller) && can_charge) {
        if (!*casting_is_blocked && ++controller.aim_frame_count > frames_until_charge) {
            start_charge(hero, controller);
        }
    } else if (!(controller.cast_flags & keeps_aiming)) {
        release_at_once(hero, controller);
    }
}

/// The hero's state releases the spell, with an animation of its own. In the game a charged knock-back spell can also
/// strike back at him (HeroState::start_hit); when it does, only the game's own code knows.
void release_charge(Hero hero, HeroController& controller) {
    constexpr f32 strength = 60, duration = 0.5f;
    constexpr u8 charged = 2;
    if (controller.spell != Spell::light) {
        pad_rumble(strength, duration);
    }
    stop_animation(hero, controller);
    command(controller.cast_effect, EffectCommand::hold,
            controller.charge_time / spell_timings[controller.spell].end_time);
    command(charge_effect(controller), EffectCommand::stop, at_once);
    // Phase and state change together: wait_for_release() ends the cast if it finds the hero in a
    // state other than those of releasing.
    controller.cast_phase = CastPhase::releasing;
    controller.state = HeroState::start_releasing_spell;
    controller.release_class = controller.spell;
    // spell_release_start adds 1 to the variant, so a charged spell gets mark 3, or 4 while
    // casting is blocked.
    controller.release_variant = charged;
    controller.release_effect = controller.cast_effect;
}

void charge(Hero hero, HeroController& controller) {
    constexpr Number most_rumble{0x1FBC88, 30}, least_rumble{0x1FBF9C, 20};
    constexpr f32 rumble_time = 0.1f;
    const SpellTiming& timing = spell_timings[controller.spell];
    // charge_time stops at the full charge while held_time runs on, which lets the light spell
    // grow brighter for as long as it is held.
    controller.charge_time = std::min<f32>(controller.charge_time + *frame_duration, timing.full_charge_time);
    controller.held_time += *frame_duration;
    const f64 share = controller.charge_time / timing.charge_time;
    // Half a charge rumbles with 0.5 * 30 + 20 = 35. The short time is renewed in each frame, so
    // this rumble dies away soon after charging ends.
    pad_rumble(static_cast<f32>(share * most_rumble + least_rumble), rumble_time);
    if (!button_is_held(controller)) {
        release_charge(hero, controller);
    }
}

// The effects fade first, since that step still needs cast_effect. With the phase idle again, the
// next request can start a spell.
void end_cast(Hero hero, HeroController& controller) {
    spell_cast_fade_effects(controller);
    stop_animation(hero, controller);
    controller.cast_effect = nullptr;
    controller.cast_phase = CastPhase::idle;
}

/// While casting is blocked, spells turn against the hero.
void launch_at_hero() {
    constexpr u8 blocked_release = 3;
    // The effect of the blocked look is launched in place of the hero's own spell. Mark and spell
    // below are set even if it is missing from the level, and replace those of the button he
    // pressed.
    if (const Ptr<EffectObject> effect = find_effect(blocked_cast_effect_name)) {
        effect_spawn_set_aiming_entity(*hero_actor);
        effect_object_launch_with_strength(effect, nullptr, 1, patrol_alert, alerted_patrol->address);
    }
    *cast_mark = blocked_release;
    *current_spell = Spell::knock_back;
}

// This light does not go through spell_release_launch, so it posts its events itself. cast_effect
// stays set for the recovery, at whose end end_cast() fades it.
void shine(Hero hero, HeroController& controller) {
    constexpr f32 recover_time = 2;  // seconds
    scene_light_set_strength(1);
    command(controller.cast_effect, EffectCommand::hold, 1 / f64{spell_timings[Spell::light].launch_time});
    play(hero, controller, controller.cast_animations[2], PlayMode::loop);
    controller.recover_time = recover_time;
    controller.cast_phase = CastPhase::recovering;
    spell_release_post_events(Spell::light, *cast_mark);
}

/// A charged spell is released by the hero's state, unless something else takes him from that.
void wait_for_release(Hero hero, HeroController& controller) {
    // In the normal course spell_release_update sets the phase to idle or recovering, and this is
    // not reached again. It catches a hero who was taken out of the release before that.
    if (controller.state != HeroState::start_releasing_spell && controller.state != HeroState::releasing_spell) {
        end_cast(hero, controller);
    }
}

bool is_animated(const HeroController& controller) {
    const Ptr<PoseAnimation> animation = controller.cast_animation;
    // A missing or unloaded animation counts as finished, so the cast cannot hang on it.
    return animation && pose_animation_is_loaded(animation) && anim_play_record_running(animation);
}

void release(Hero hero, HeroController& controller) {
    // A charged cast is launched by spell_release_update; going on here would launch it twice.
    if (controller.aim_frame_count == charge_has_begun) {
        return wait_for_release(hero, controller);
    }
    *aim_point_owner = nullptr;
    if (is_animated(controller)) {
        return;
    }
    controller.cast_is_launched = true;
    spell_release_start_sound(hero, controller.spell);
    if (controller.spell == Spell::light && !*casting_is_blocked) {
        return shine(hero, controller);
    }
    if (*casting_is_blocked) {
        launch_at_hero();
    } else {
        spell_release_launch(controller.spell, controller.cast_effect);
    }
    end_cast(hero, controller);
}

void recover(Hero hero, HeroController& controller) {
    spell_cast_light_nearby();
    controller.recover_time -= *frame_duration;
    if (controller.recover_time < 0) {
        end_cast(hero, controller);
    }
}

void update(Hero hero, Ptr<HeroController> controller) {
    take_block_requests();
    switch (controller->cast_phase) {
        case CastPhase::starting:
            // The first frame goes straight on to aim(), so a button already let go releases the
            // spell without delay. Clearing the count also wipes the value that a charged cast
            // left in it.
            controller->cast_phase = CastPhase::aiming;
            controller->aim_frame_count = 0;
            controller->cast_is_launched = false;
            return aim(hero, *controller);
        case CastPhase::aiming:
            return aim(hero, *controller);
        case CastPhase::charging:
            return charge(hero, *controller);
        case CastPhase::releasing:
            return release(hero, *controller);
        case CastPhase::recovering:
            return recover(hero, *controller);
        default:
            return;
    }
}
GUEST_SUBSTITUTE(sub_000C2A50, update);

}  // namespace

}  // namespace title
