// A character that walks back and forth between two points, waits at each, and backs away when it is hit there.
#include "title/characters/bystanders/pacing_character.h"

#include <utility>

#include "title/actors/actor_animation.h"
#include "title/actors/actor_hold.h"
#include "title/characters/bystanders/path_stroll.h"
#include "title/characters/character_action.h"
#include "title/characters/character_states.h"
#include "title/maths/curve_path.h"
#include "title/maths/random_numbers.h"
#include "title/objects/named_object_switching.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"

namespace title {

using Pacer = PacingCharacter;

// Sets up the pacing record if character_state_begin returns one; guard_hit_damage is written
// before that, so it changes even when there is no record.
GUEST_FUNCTION(sub_00058480, pacing_character_enter);
void pacing_character_enter(Ptr<ActorRecord> character) {
    *guard_hit_damage = named_object_number(character, damage_property, 0);
    if (const Ptr<Pacer> pacer = character_state_begin<Pacer>(character, character->pacing_path)) {
        pacer->speed = named_object_number(character, Text{0x204408, "pace"}, 1);
        // Holds back the first walk by a random time: at clock 10 with a random number of 0.5,
        // begin does nothing until the clock has passed 12.
        pacer->first_wait_end = static_cast<f32>(*game_clock + 4 * random_f32());
    }
}

GUEST_FUNCTION(sub_000585E0, pacing_character_exit);
void pacing_character_exit(Ptr<ActorRecord> character) {
    character_state_end<Pacer>(character);
}

namespace {

constexpr f32 walk_rate = 30;  // frames a second
constexpr f32 blend = 0.2f;    // seconds

/// What it does in a phase, with a model, and the phase that follows.
struct Step {
    u32 place;
    Pacer::Phase phase;
    void (*take)(Ptr<ActorRecord> character, Pacer& pacer, const Step& step);
    // Started as the step hands over to the next phase, so the entry for walking_out names what is
    // shown while stopping_at_end, not the walk itself. It stays empty for idle and vanish, which
    // play nothing.
    CharacterModel model;
    // Left empty for vanish, which ignores it; an empty value would otherwise mean beginning, as
    // that phase is 0.
    Pacer::Phase next;
};

void play(const Pacer& pacer, CharacterModel model, PlayMode mode, f64 rate) {
    character_model_play(character_model(pacer.action, model), mode, blend, static_cast<f32>(rate));
}

f64 own_rate(const Pacer& pacer, CharacterModel model) {
    return character_model(pacer.action, model).rate;
}

/// Puts the character where it is on its way.
void place(Ptr<ActorRecord> character, Pacer& pacer) {
    const Ptr<Vec4> points = pacer.action.path->points;
    // Linear between the first two points: from x = 0 to x = 8, a parameter of 0.25 gives x = 2.
    // Further points of the path have no effect.
    pacer.action.position = points[0].xyz() + (points[1].xyz() - points[0].xyz()) * pacer.parameter;
    scene_frame_move(character->frame, pacer.action.position);
}

void begin(Ptr<ActorRecord> character, Pacer& pacer, const Step& step) {
    constexpr Number random_share{0x1FABBC, 0.05}, fixed_share{0x1FABE4, 0.2};

    const Ptr<CurvePath> path = pacer.action.path;
    // Returning leaves the phase at beginning, so the same test is made again in the next update.
    // Two points are required because place and turn_round read points[1] without checking.
    if (!(*game_clock > pacer.first_wait_end) || !path || path->point_count < 2) {
        return;
    }
    // The kind matches the PathStrollData that turn_round later writes to in this action.
    pacer.action.kind = ActionKind::path_stroll;
    character_action_begin(character, pacer.action);
    pacer.action.hit_class = HitClass::pacing;

    const Vec3 &start = path->points[0].xyz(), &end = path->points[1].xyz();
    pacer.parameter = 0;
    pacer.step = 1;
    // Sets the share of the way covered in one update. With speed 1, a random number of 0.5 and a
    // length of 200, the divisor is 0.225 * 200 = 45, so the walk takes about 45 updates; speed 2
    // halves that. If both points coincide, the step stays 1, which avoids a division by zero and
    // ends the walk in its first update.
    if (const f64 length = distance(start, end); length != 0) {
        pacer.step = static_cast<f32>(pacer.speed / ((random_share * random_f32() + fixed_share) * length));
    }
    pacer.action.position = start;
    play(pacer, step.model, PlayMode::once, walk_rate);
    pacer.phase = step.next;
}

void walk(Ptr<ActorRecord> character, Pacer& pacer, const Step& step) {
    pacer.parameter += pacer.step;
    if (pacer.parameter >= 1) {
        // Clamped before place runs below, so the character stops exactly on the end point however
        // far the last step overshot.
        pacer.parameter = 1;
        play(pacer, step.model, PlayMode::once, walk_rate);
        pacer.phase = step.next;
    }
    place(character, pacer);
}

void begin_idling(Pacer& pacer, const Step& step) {
    // At clock 100 with a random number of 0.25, the pause lasts until 105. A retreat also ends
    // here, so a hit starts a fresh pause instead of resuming the old one.
    pacer.wait_end = static_cast<f32>(*game_clock + 4 + 4 * random_f32());
    pacer.phase = step.next;
}

void stop_at_end(Ptr<ActorRecord> character, Pacer& pacer, const Step& step) {
    // Waits for the animation that walk played once on arrival; the looped one of the pause must
    // not cut it short.
    if (!actor_is_animated(character)) {
        play(pacer, step.model, PlayMode::loop, own_rate(pacer, step.model));
        begin_idling(pacer, step);
    }
}

void stop_at_start(Ptr<ActorRecord> character, Pacer& pacer, const Step& step) {
    if (!actor_is_animated(character)) {
        // Unlike stop_at_end, this plays at the fixed walk_rate and not at the rate stored with
        // the model.
        play(pacer, step.model, PlayMode::loop, walk_rate);
        begin_idling(pacer, step);
    }
}

/// Its animation is repeated all the time, and a hit can drive it back.
void idle(Ptr<ActorRecord>, Pacer& pacer, const Step& step) {
    if (*game_clock >= pacer.wait_end) {
        // Hits are accepted only in the idling phases, so from here on the character can no longer
        // be driven back until its next pause.
        pacer.phase = step.next;
    }
}

void turn_round(Ptr<ActorRecord>, Pacer& pacer, const Step& step) {
    if (*game_clock >= pacer.wait_end) {
        const Ptr<Vec4> points = pacer.action.path->points;
        // Reverses the way inside the path itself, so whatever else reads this path sees the new
        // order. The character doesn't move by this after a full walk: parameter 1 on A to B is B,
        // and parameter 0 on B to A is B again. Both the swap and the reset of parameter are
        // needed for that.
        std::swap(points[0].xyz(), points[1].xyz());
        pacer.action.data<PathStrollData>().path_parameter = 0;
        pacer.parameter = 0;
        pacer.phase = step.next;
        play(pacer, step.model, PlayMode::once, walk_rate);
    }
}

constexpr Number retreat_factor{0x1FAC3C, 1.5};  // of its usual pace

void begin_retreat(Ptr<ActorRecord> character, Pacer& pacer, const Step& step) {
    // Lets the hit animation, which pacing_character_take_message started, play to its end before
    // the retreat begins.
    if (!actor_is_animated(character)) {
        play(pacer, step.model, PlayMode::loop, own_rate(pacer, step.model) * retreat_factor);
        // Limits the retreat to three seconds of game time if the other end isn't reached before.
        pacer.retreat_end = *game_clock + 3;
        pacer.phase = step.next;
    }
}

void retreat(Ptr<ActorRecord> character, Pacer& pacer, const Step& step) {
    // Runs the parameter backwards, towards the point the character came from, without swapping
    // the points. A step of 0.02 becomes 0.03 here, the same factor by which begin_retreat speeds
    // up the animation.
    pacer.parameter = static_cast<f32>(pacer.parameter - pacer.step * retreat_factor);
    const bool is_back = pacer.parameter <= 0;
    if (is_back) {
        pacer.parameter = 0;
    }
    if (is_back || *game_clock > pacer.retreat_end) {
        begin_idling(pacer, step);
        actor_animation_switch(character, character_model(pacer.action, step.model).model, walk_rate, true);
    }
    place(character, pacer);
}

void vanish(Ptr<ActorRecord> character, Pacer&, const Step&) {
    named_object_switch_off(character);
}

// The usual round is walk, stop, idle, wait, then the same four in the other direction. A hit
// leaves it from idling through hit and retreating and returns to idling on the same side, so the
// turn that follows still leads to the right walk. Each row's next phase must have its own row, or
// the character stays stuck in it.
constexpr Step steps[] = {
    {0x58649, Pacer::beginning, begin, CharacterModel::extra_1, Pacer::walking_out},

    {0x58AA4, Pacer::walking_out, walk, CharacterModel::catch_hero, Pacer::stopping_at_end},
    {0x58963, Pacer::stopping_at_end, stop_at_end, CharacterModel::walk, Pacer::idling_at_end},
    {0x589BB, Pacer::idling_at_end, idle, {}, Pacer::waiting_at_end},
    {0x587A7, Pacer::waiting_at_end, turn_round, CharacterModel::launch, Pacer::walking_back},
    {0x58B05, Pacer::hit_at_end, begin_retreat, CharacterModel::walk, Pacer::retreating_from_end},
    {0x58B7D, Pacer::retreating_from_end, retreat, CharacterModel::walk, Pacer::idling_at_end},

    {0x58843, Pacer::walking_back, walk, CharacterModel::extra_2, Pacer::stopping_at_start},
    {0x58737, Pacer::stopping_at_start, stop_at_start, CharacterModel::walk, Pacer::idling_at_start},
    {0x58785, Pacer::idling_at_start, idle, {}, Pacer::waiting_at_start},
    {0x58A05, Pacer::waiting_at_start, turn_round, CharacterModel::extra_1, Pacer::walking_out},
    {0x588A4, Pacer::hit_at_start, begin_retreat, CharacterModel::walk, Pacer::retreating_from_start},
    {0x588F6, Pacer::retreating_from_start, retreat, CharacterModel::walk, Pacer::idling_at_start},

    {0x58C64, Pacer::gone, vanish, {}, {}},
};

}  // namespace

GUEST_FUNCTION(sub_00058600, pacing_character_update);
void pacing_character_update(Ptr<ActorRecord> character) {
    constexpr Ptr<const u32> steps_of_phases{0x58C80};

    const Ptr<Pacer> pacer = character->controller.as<Pacer>();
    // Until the models are loaded neither the phase nor the message is touched, so a message that
    // arrived earlier is still there afterwards.
    if (!pacer || !character_model_all_loaded(character, pacer->action)) {
        return;
    }
    const Step* const step = find_case(steps, steps_of_phases, pacer->phase);
    if (step && pacer->action.path) {
        step->take(character, *pacer, *step);
    }
    // Runs after the step and even without a path. A hit therefore sees the phase the step has
    // just set, and its own phase change takes effect in the next update.
    pacing_character_take_message(character);
}

GUEST_FUNCTION(sub_00058530, pacing_character_take_message);
void pacing_character_take_message(Ptr<ActorRecord> character) {
    Pacer& pacer = *character->controller.as<Pacer>();
    // Both are read before the phase changes below, as the side decides which retreat follows.
    const bool is_at_end = pacer.phase == Pacer::idling_at_end, is_at_start = pacer.phase == Pacer::idling_at_start;
    if ((is_at_end || is_at_start) && actor_is_busy(character) && character->message.kind == ActorMessage::hit) {
        play(pacer, CharacterModel::hit, PlayMode::once, own_rate(pacer, CharacterModel::hit));
        pacer.phase = is_at_end ? Pacer::hit_at_end : Pacer::hit_at_start;
    }
    // Cleared whether or not it was acted on, so a hit during a walk is dropped and doesn't drive
    // the character back at its next pause.
    character->message = {};
}

}  // namespace title
