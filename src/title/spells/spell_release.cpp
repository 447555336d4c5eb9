// The hero releases a charged spell: an animation during which the spell leaves his hand.
#include "title/spells/spell_release.h"

#include <cstdio>
#include <utility>

#include "guest/machine_code.h"
#include "title/actors/actor_record.h"
#include "title/characters/patrols/patrol.h"
#include "title/characters/patrols/patrol_signals.h"
#include "title/creatures/opponents/beam_opponent.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/hero/controller.h"
#include "title/hud/context_action.h"
#include "title/input/active_pad.h"
#include "title/lights/scene_lights.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_objects.h"
#include "title/progress/progress_block.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/script/value_reading.h"
#include "title/sound/object_sound.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/spell_cast.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/case_table.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

namespace {

// This lies below the -0.5 that spell_release_update tests for, so frame 0 still counts as a sound
// at the very start.
constexpr f32 no_sound = -1;

// For each spell from 1 on, the place in the table behind, which leads to code.
constexpr Ptr<const u8> sound_frames{0xC36C0}, sounds{0xC3AD4}, release_launches{0xC3AE8};
// A byte from the tables above picks an entry here, and the code address in it decides what a
// spell does.
constexpr Ptr<const u32> sound_frame_cases{0xC36B4}, sound_cases{0xC3AC0}, launch_cases{0xC3AE0};

// The null at the end stands for a spell without a sound; spell_release_start_sound checks for it.
constexpr Ptr<char> sound_suffixes[] = {Text{0x207900, "release 1"}, Text{0x203F2C, "cut"}, Text{0x2078EC, "release 3"},
                                        Text{0x2078DC, "release 4"}, nullptr};

// Guards the tables, which are read at cast_class - 1: a class of 0 would read ahead of them.
bool is_spell(s32 cast_class) {
    return cast_class >= Spell::knock_back && cast_class <= Spell::unlock;
}

/// The frame of the animation at which the sound of a spell begins.
f32 sound_frame(s32 cast_class) {
    constexpr Number late_frame{0x1FAE78, 15};
    // A class that is no spell gives 0, which matches no address and ends in no_sound.
    switch (is_spell(cast_class) ? sound_frame_cases[sound_frames[cast_class - 1]] : 0) {
        case 0xC35ED:
            return 0;
        case 0xC35F2:
            return static_cast<f32>(late_frame);
        default:
            return no_sound;
    }
}

void return_to_ground(HeroController& controller) {
    if (context_action_get() != ContextAction::none) {
        context_action_offer(ContextAction::none);
    }
    controller.state = HeroState::start_on_foot;
}

/// Whether a piece of the game's own code launches a spell: that begins with telling the scripts.
bool launches(u32 place) {
    return guest::first_call(place) == Callback<void(u32, u32)>(spell_release_post_events).address;
}

bool flies(s32 cast_class) {
    const std::span<const u32> cases = items(launch_cases, 2);
    // 2 lies past both cases, so what is no spell does not fly.
    const u32 number = is_spell(cast_class) ? release_launches[cast_class - 1] : 2u;
    if (number >= cases.size()) {
        return false;
    }
    // If exactly one of the two pieces of code begins with telling the scripts, that one launches.
    // If both or neither do, the one at the lower address is taken: with number 1 and a higher
    // address in cases[1], the spell does not fly.
    const bool code_tells = launches(cases[0]) != launches(cases[1]);
    return code_tells ? launches(cases[number]) : cases[number] <= cases[1 - number];
}

/// The longer the light spell was charged, the brighter it shines.
void shine(const HeroController& controller) {
    const f64 charge_time = spell_timings[controller.spell].charge_time;
    // Comes to 1 + held_time / charge_time: with a charge_time of 2 seconds, holding for 1 gives
    // 1.5 and holding for 4 gives 3, as held_time has no upper limit. The uncharged light gets 1.
    scene_light_set_strength(static_cast<f32>(1 + (1 - (charge_time - controller.held_time) / charge_time)));
}

// Runs once in a release, guarded by is_launched. The effect that flies is the one
// spell_release_start noted, while the hold command goes to cast_effect, which can be null when
// the level has none.
void launch(HeroController& controller, HeroReleaseState& release) {
    release.is_launched = true;
    if (flies(release.cast_class)) {
        spell_release_launch(static_cast<u32>(release.cast_class), release.effect);
    }
    if (release.cast_class == Spell::light) {
        shine(controller);
    }
    if (controller.cast_effect) {
        effect_object_command(controller.cast_effect, EffectCommand::hold,
                              1 / spell_timings[Spell::light].charged_launch_time);
    }
}

/// From now on the hero can cast again.
void end_spell(HeroController& controller) {
    spell_cast_fade_effects(controller);
    // A phase other than releasing is left alone, so a cast that was started anew is not cut off.
    if (controller.cast_phase == CastPhase::releasing) {
        controller.cast_phase = CastPhase::idle;
    }
}

/// Once for each spell: the order of the sounds in the image's table is assumed.
void log_sound(s32 cast_class, Ptr<char> suffix) {
    static u32 logged = 0;
    // Each spell has one bit, so spell 3 uses 8; a class that is no spell gives 0 and is not
    // logged.
    const u32 mark = is_spell(cast_class) ? 1u << cast_class : 0;
    if (mark & ~logged) {
        logged |= mark;
        std::fprintf(stderr, "[SPELLS] spell %d sounds by \"%s\"\n", cast_class, suffix ? suffix.get() : "");
    }
}

/// The light stays for a while after its spell.
void start_recovery(Ptr<ActorRecord> hero, HeroController& controller) {
    constexpr Number recover_time{0x20127C, 6};
    constexpr f32 fade = 0.2f;
    spell_release_post_events(Spell::light, *cast_mark);
    // The light keeps its effect for these 6 seconds: recover() in the cast counts them down and
    // then fades it, so end_spell() is not called for it.
    controller.cast_phase = CastPhase::recovering;
    controller.recover_time = static_cast<f32>(recover_time);
    const Ptr<PoseAnimation> animation = controller.cast_animations[2].animation;
    if (animation) {
        anim_play_record_start(animation, PlayMode::loop, 0, last_animation_frame, cast_animation_rate, fade);
        pose_object_set_top_animation(hero->models.pose, animation);
    }
    controller.cast_animation = animation;
}

}  // namespace

void spell_release_start_sound(Ptr<ActorRecord> hero, s32 cast_class) {
    const Ptr<char>* suffix =
        is_spell(cast_class) ? find_ranked(sound_suffixes, sound_cases, sounds[cast_class - 1]) : nullptr;
    log_sound(cast_class, suffix ? *suffix : nullptr);
    // Two tests are needed: suffix is null when there is no entry, *suffix when the spell has no
    // sound.
    if (const Ptr<NamedObject> sound = suffix && *suffix ? named_object_find_part(hero, *suffix) : nullptr) {
        object_sound_attach(sound.as<ObjectSound>());
    }
}

GUEST_FUNCTION(sub_000C23D0, spell_release_post_events);
void spell_release_post_events(u32 cast_class, u32 mark) {
    constexpr f32 any_mark = 5;
    // A binding hears the event if its first parameter is the spell and its second the mark: one
    // with 3 and 0 hears spell 3 when it is uncharged, one with 3 and 5 hears it with whatever
    // mark.
    post_to_bindings(*spell_release_event, [&](const EventBinding& binding) {
        const f32 wanted = value_number(binding.second_parameter);
        return value_number(binding.first_parameter) == static_cast<f32>(cast_class) &&
               (wanted == static_cast<f32>(mark) || wanted == any_mark);
    });
}

// The events go out even without an effect, so scripts can react to a spell that is not seen.
// cast_mark must be set before the call.
void spell_release_launch(u32 cast_class, Ptr<EffectObject> effect, const Mat4* offset) {
    spell_release_post_events(cast_class, *cast_mark);
    if (level_is_beam_duel() && !*focus_object) {
        beam_opponent_block_cast();
    }
    effect_spawn_set_aiming_entity(*hero_actor);
    if (effect) {
        effect_object_launch_with_strength(effect, offset, 1, patrol_alert, alerted_patrol->address);
    }
}

GUEST_FUNCTION(sub_000C3590, spell_release_start);
void spell_release_start(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr f32 rate = 36, fade = 0.2f;
    constexpr u8 blocked = 4;
    auto& release = controller->scratch<HeroReleaseState>();
    *current_spell = controller->spell;
    release.is_launched = false;
    release.effect = controller->release_effect;
    release.cast_class = static_cast<s32>(u8{controller->release_class});
    // release_models is indexed with this, so a number from 3 up falls back to 0.
    const u32 variant = controller->release_variant < 3 ? controller->release_variant : 0;
    if (variant == 2) {
        release.unknown_12 = 0;
    }
    // Variant 1 alone starts its sound at a frame of the animation.
    controller->release_sound_frame = variant == 1 ? sound_frame(release.cast_class) : no_sound;
    *cast_mark = *casting_is_blocked ? blocked : static_cast<u8>(variant + 1);

    if (const Ptr<MultiPartModel> model = controller->release_models[variant]) {
        multi_part_model_play_whole(model, PlayMode::once, rate, fade);
    } else {
        hero->models.last_played = nullptr;  // the release is over at once
    }
}

GUEST_FUNCTION(sub_000C36D0, spell_release_update);
void spell_release_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr f32 launches_nothing = 2;
    auto& release = controller->scratch<HeroReleaseState>();
    if (controller->release_sound_frame > -0.5f && actor_animation_frame(hero) >= controller->release_sound_frame) {
        // Clearing the frame makes the sound start once.
        controller->release_sound_frame = no_sound;
        spell_release_start_sound(hero, release.cast_class);
    }
    *aim_point_owner = nullptr;

    if (controller->charge_time == launches_nothing) {
        // launch() is not reached on this path, so the events are posted here, once the animation
        // is over.
        if (!actor_is_animated(hero)) {
            spell_release_post_events(static_cast<u32>(release.cast_class), *cast_mark);
            end_spell(*controller);
            return_to_ground(*controller);
        }
        return;
    }
    // Frames can be skipped, so the test is for a frame past launch_frame, not for an exact one;
    // is_launched keeps it to one launch.
    if (!release.is_launched && actor_animation_frame(hero) > spell_timings[controller->spell].launch_frame) {
        launch(*controller, release);
    }
    if (actor_is_animated(hero)) {
        return;
    }
    // This comes before the button is tested, because a button still held replaces the state with
    // start_aiming.
    return_to_ground(*controller);
    if (pad_control(title::cast_control).value == 0) {
        *focus_object = nullptr;
    } else {
        controller->state = HeroState::start_aiming;
    }
    if (controller->spell == Spell::light) {
        start_recovery(hero, *controller);
    } else {
        end_spell(*controller);
    }
}

}  // namespace title
