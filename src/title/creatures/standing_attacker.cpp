// It waits, fires, strikes at whoever has come near, and waits again. One hit is its end.
#include "title/creatures/standing_attacker.h"

#include <string_view>

#include "guest/format.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_strike.h"
#include "title/actors/character_model.h"
#include "title/actors/hero_bearing.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/hero/controller.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/sound/object_sound.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/hero_state.h"

namespace title {

using Attacker = StandingAttackerRecord;

// Builds the record of a creature that never leaves its place and runs it as a small state
// machine, one step a frame. standing_attacker_create chooses the distances and the timing from
// properties and the name. standing_attacker_update then measures the way from the hero and, once
// the models are loaded, calls the step for the current state. The round goes from waiting to
// firing, striking and back to waiting, led by a clock and by the ends of animations. A hit is
// looked for while waiting and leads to vanishing, where the object is switched off.
GUEST_FUNCTION(sub_000C4E60, standing_attacker_create);
void standing_attacker_create(Ptr<ActorRecord> creature) {
    constexpr Text place_property{0x1FC0A0, "point place"};
    constexpr Ptr<const f32> strike_distances[]{Number{0x1FAC68, 120}, Number{0x1FABC0, 150}};
    constexpr Ptr<const f32> attack_distances[]{Number{0x1FABA8, 200}, Number{0x1FABCC, 400}};
    // Only its presence counts: the attacker strikes from farther away.
    constexpr Text strike_range_property{0x207990, "strike"};
    // Only its presence counts; the number made from it is not used.
    constexpr Text attack_range_property{0x207988, "range"};
    // In the name of an attacker that fires every five seconds instead of six.
    constexpr Text quick_attacker_mark{0x207984, "one"};
    const Ptr<Attacker> record = heap_new<Attacker>();
    // The controller is set even when the allocation fails; standing_attacker_update then finds
    // null and does nothing.
    creature->controller = record;
    if (!record) {
        return;
    }
    action_record_construct(creature, record->action);
    const auto has = [&](Ptr<char> property) { return bool{named_object_get_property(creature, property)}; };
    // This has to follow the construction of the action record, whose position it replaces.
    if (const auto position = named_object_get_property(creature, place_property).as<Vec3>()) {
        record->action.position = *position;
    }
    // The answer serves as the index: without the property it is 0 and gives 120, with it 1 and
    // gives 150.
    record->strike_distance = static_cast<f32>(*strike_distances[has(strike_range_property)]);
    record->attack_distance = static_cast<f32>(*attack_distances[has(attack_range_property)]);

    const std::string_view name = creature->name.get(), mark = quick_attacker_mark.get();
    // The mark counts anywhere in the name, even inside a word: "stone" contains "one" and makes
    // the attacker quick.
    const bool is_quick = name.find(mark) != std::string_view::npos;
    record->shot_interval = is_quick ? 5 : 6;
    record->sound_number = is_quick ? 1 : 2;
}

namespace {

constexpr f32 blend = 0.2f;

void play(const Attacker& attacker, CharacterModel model) {
    character_model_play(character_model(attacker.action, model), PlayMode::once, blend);
}

bool is_animated(Ptr<ActorRecord> creature) {
    return creature->models.last_played && actor_is_animated(creature);
}

void go_on(Attacker& attacker, Attacker::State state) {
    attacker.state = state;
    // The clock starts again with each change made here, so wait counts a full interval after a
    // strike.
    attacker.action.pause_time = 0;
}

void fire(Ptr<ActorRecord> creature, Attacker& attacker) {
    // The effect is found by the creature's own name: "guard" starts "guard shot". If there is
    // none, the attack goes on without it.
    const GuestText name(format_message(Text{0x2079B0, "%s shot"}, creature->name));
    if (const Ptr<NamedObject> effect = named_object_find(name)) {
        effect_object_command(effect->frame.as<EffectObject>(), EffectCommand::start, 1);
    }
    go_on(attacker, Attacker::firing);
    attacker.action.pause_end = attacker.shot_interval;
    play(attacker, CharacterModel::notice);
}

void begin(Ptr<ActorRecord> creature, Attacker& attacker) {
    // The animation that is playing at the start is allowed to end before the first wait begins.
    if (!is_animated(creature)) {
        go_on(attacker, Attacker::waiting);
        attacker.action.pause_end = attacker.shot_interval;
        play(attacker, CharacterModel::recover);
    }
}

void wait(Ptr<ActorRecord> creature, Attacker& attacker) {
    attacker.action.pause_time += *frame_duration;
    // The loop is started just when nothing plays, so it is not begun anew in each frame. It shows
    // the notice animation at the rate of the stand animation.
    if (!is_animated(creature)) {
        const u16 rate = character_model(attacker.action, CharacterModel::stand).rate;
        character_model_play(character_model(attacker.action, CharacterModel::notice), PlayMode::loop, blend, rate);
    }
    if (attacker.action.pause_time > attacker.shot_interval) {
        fire(creature, attacker);
        attacker.shots_left = (random_u32() - 1) & 1;
    }
    // Messages are read in this state alone, and one that is not a hit is dropped. As this comes
    // after the shot, a hit in the same frame wins: vanishing replaces the firing state that fire
    // has just set.
    if (creature->message.is_pending) {
        const bool is_hit = creature->message.kind == ActorMessage::hit;
        creature->message = {};
        if (is_hit) {
            attacker.state = Attacker::vanishing;
            play(attacker, CharacterModel::defeat);
        }
    }
}

void end_shot(Ptr<ActorRecord> creature, Attacker& attacker) {
    // fire started the notice animation, and its end is what times the strike.
    if (is_animated(creature)) {
        return;
    }
    if (--attacker.shots_left > 0) {
        return fire(creature, attacker);
    }
    play(attacker, CharacterModel::strike);
    go_on(attacker, Attacker::striking);
    const GuestText name(format_message(Text{0x2079A4, "shot %d"}, attacker.sound_number));
    if (const Ptr<NamedObject> sound = named_object_find(name)) {
        object_sound_attach(sound.as<ObjectSound>());
    }
}

void strike(Ptr<ActorRecord> creature, Attacker& attacker) {
    const HeroState hero = hero_controller_get()->state;
    // This step runs in each frame of the strike animation. Leaving out a hero who is already
    // being hit keeps one strike from hitting him again while he reacts.
    const bool is_hit_already = hero == HeroState::start_hit || hero == HeroState::hit;
    // The distance must be below the limit: with 120, a hero at 119 is struck and one at 120 is
    // not.
    if (length(attacker.from_hero) < attacker.strike_distance && !is_hit_already && attacker.action.strike_volume) {
        actor_strike_hero(creature, scene_frame_world(creature->frame), *attacker.action.strike_volume);
    }
    if (!is_animated(creature)) {
        go_on(attacker, Attacker::waiting);
    }
}

void vanish(Ptr<ActorRecord> creature, Attacker&) {
    // The defeat animation is shown to its end before the object is hidden.
    if (!is_animated(creature)) {
        named_object_switch_off(creature);
    }
}

// Each entry ties a state to its step and to an address in the game's code. A new state needs an
// entry here, since update does nothing for one that is not found.
constexpr StateStep<Attacker::State, Ptr<ActorRecord>, Attacker&> steps[] = {
    {0xC5034, Attacker::beginning, begin},  {0xC50AA, Attacker::waiting, wait},
    {0xC525A, Attacker::firing, end_shot},  {0xC53A5, Attacker::striking, strike},
    {0xC5421, Attacker::vanishing, vanish},
};

}  // namespace

GUEST_FUNCTION(sub_000C4F90, standing_attacker_update);
void standing_attacker_update(Ptr<ActorRecord> creature) {
    constexpr Ptr<const u32> places{0xC5450};
    const Ptr<Attacker> attacker = creature->controller.as<Attacker>();
    if (!attacker) {
        return;
    }
    attacker->hero_position = hero_position();
    // The vector points from the hero to the creature and uses the position in the action record,
    // not the frame's. strike takes its length, so it must be renewed before the step.
    attacker->from_hero = attacker->action.position - attacker->hero_position;
    if (!character_model_all_loaded(creature, attacker->action)) {
        return;
    }
    if (const auto* const step = find_case(steps, places, static_cast<u32>(attacker->state))) {
        step->take(creature, *attacker);
    }
}

}  // namespace title
