// How the quake creature lives: it roams, notices the hero, stamps, and shakes the ground of its zone.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/creatures/opponents/quake_creature_behaviour.h"

#include "guest/substitute.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_spatial_queries.h"
#include "title/actors/actor_strike.h"
#include "title/actors/actor_transform.h"
#include "title/actors/character_model.h"
#include "title/actors/character_step.h"
#include "title/actors/hero_awareness.h"
#include "title/actors/hero_bearing.h"
#include "title/actors/hero_request.h"
#include "title/actors/standing_animation.h"
#include "title/camera/camera_shake.h"
#include "title/creatures/opponents/quake_companion.h"
#include "title/creatures/opponents/quake_creature.h"
#include "title/creatures/opponents/quake_creature_decisions.h"
#include "title/creatures/opponents/quake_creature_targets.h"
#include "title/creatures/striking_ring.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/rings/quake_ring.h"
#include "title/hero/carrying/follower_slot.h"
#include "title/hero/controller.h"
#include "title/hero/touching/contact_registry.h"
#include "title/hud/timed_icon.h"
#include "title/maths/planar_maths.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/curve_follower.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_motion_block.h"
#include "title/navigation/walker_path_search.h"
#include "title/navigation/walker_placement.h"
#include "title/navigation/walker_record.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/objects/timed_object_list.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

namespace {

using Record = QuakeCreatureRecord;
using State = Record::State;

constexpr f32 blend = 0.2f;  // seconds

/// The creature in this frame, and what it knows of the hero.
struct Creature {
    Ptr<ActorRecord> actor;
    // Both references lead into the heap record, so what a step writes through them lasts, while
    // the values below are measured afresh in each update.
    Record& record;
    ActionRecord& action;
    Vec3 hero;  // his reference point
    f64 hero_distance;
    f64 hero_height;  // above it or below, without sign
    // This is a copy for one frame, 0 if the action has no awareness settings. lose_sight may
    // clear bits in it before the step for the state reads it.
    u32 awareness;    // AwarenessFlags

    Ptr<ActionRecord> own_action() const { return Ptr<ActionRecord>::of(action); }
    Ptr<Record> own_record() const { return Ptr<Record>::of(record); }
};

// Both ends belong to the range, and it rests on the numbers of the State enum: listening to
// searching covers 16, 17 and 18. A state that is given a new number may fall into or out of the
// ranges tested below.
bool is_between(State state, State first, State last) {
    return state >= first && state <= last;
}

bool is_animated(const Creature& creature) {
    return actor_is_animated(creature.actor);
}

// The frame is that of the animation played last, so a state has to start its own animation before
// a later state compares frames with it.
f64 animation_frame(const Creature& creature) {
    return multi_part_model_get_frame(creature.actor->models.last_played);
}

void play(const Creature& creature, CharacterModel model, PlayMode mode) {
    character_model_play(character_model(creature.action, model), mode, blend);
}

// These models come from the creature's own slots, whereas play takes those of the action record
// that characters share.
void play_own(const Creature& creature, Record::Model model) {
    character_model_play(creature.record.models[model], PlayMode::once, blend);
}

// The window is moved to the creature's present position before it is rebuilt, so that the path
// search after it starts from where the creature stands. The walker must not be null; callers test
// it first.
void prepare_walk(const Creature& creature) {
    const Ptr<WalkerRecord> walker = creature.action.walker;
    walker_set_window_centre(walker, creature.action.position);
    walker_set_grid_position(walker, creature.action.position);
    walker_rebuild_window(walker, 1);
}

/// Sets off for a place, or as near to it as there is a way.
bool set_off(const Creature& creature, const Vec3& goal, CharacterModel model) {
    constexpr f32 search_radius = 3000;
    const ActionRecord& action = creature.action;
    // Every model other than the run uses the walking speed.
    const Ptr<f32> speed = model == CharacterModel::run ? action.run_speed : action.walk_speed;
    if (!action.walker || !speed) {
        return false;
    }
    prepare_walk(creature);
    // On failure neither the motion nor the animation has been started. The callers use the false
    // result to choose another state, such as striking or turning on the spot.
    if (walker_path_near_point(action.walker, goal, search_radius) != PathResult::found) {
        return false;
    }
    walker_motion_set_target(action.walker, *speed, *frame_duration, action.turn_radius, 0, goal);
    play(creature, model, PlayMode::loop);
    return true;
}

/// Somebody in its way, or a walk that takes too long, ends it as well.
bool has_arrived(const Creature& creature) {
    const ActionRecord& action = creature.action;
    // Asking is also moving: this call steps the walker, so a walking state has to ask once in
    // each frame, and a branch that skips the question leaves the creature where it is for that
    // frame.
    return character_step_walker(creature.actor, creature.own_action(), action.walker, 0) != WalkerRecord::moving;
}

bool turn_to(ActionRecord& action, f32 heading) {
    const f64 angle = planar_angle_difference(action.heading, heading);
    if (angle > turn_step) {
        action.heading = static_cast<f32>(action.heading + turn_step);
    } else if (angle < negative_turn_step) {
        action.heading = static_cast<f32>(action.heading - turn_step);
    } else {
        // Setting the exact heading for the last part of a step keeps it from swinging to and fro
        // around the target.
        action.heading = heading;
        return true;
    }
    return false;
}

void turn_to_hero(const Creature& creature) {
    turn_to(creature.action, static_cast<f32>(hero_bearing_heading(creature.actor)));
}

void start_turn(Creature& creature, const Vec3& place) {
    const Vec3 way = place - creature.action.position;
    // The heading is worked out once, here; the turn does not follow the place if that moves
    // later.
    creature.action.turn_heading = heading_of(way);
    creature.record.state = State::turning;
}

// What it does in each state.

void stand(Creature& creature) {
    standing_animation_start(creature.actor, creature.own_action(), 0);
    // idle waits for the standing animation to end and then sets off again, so roaming alternates
    // with pauses.
    creature.record.state = State::idling;
}

void start_to_roam(Creature& creature) {
    const ActionRecord& action = creature.action;
    if (!action.walker || !action.walk_speed) {
        return stand(creature);
    }
    prepare_walk(creature);
    // If no path is found from here, the creature goes back to its grid along a curve before it
    // tries to roam again.
    if (walker_path_random_distance(action.walker, action.position) != PathResult::found) {
        creature.record.state = State::starting_return;
        return;
    }
    walker_motion_set_heading(action.walker, *action.walk_speed, *frame_duration, action.turn_radius, 0, nullptr);
    play(creature, CharacterModel::walk, PlayMode::loop);
    creature.record.state = State::roaming;
}

void roam(Creature& creature) {
    // The hero is looked for first. In the frame in which he is seen the walker is not stepped, as
    // has_arrived is not asked.
    if (creature.awareness & AwarenessFlag::seen) {
        creature.record.state = State::noticing;
    } else if (has_arrived(creature)) {
        stand(creature);
    }
}

// This also serves the states recovering and ending_stamp: each lets the running animation finish
// and then roams.
void idle(Creature& creature) {
    if (!is_animated(creature)) {
        creature.record.state = State::starting_to_roam;
    }
}

void start_return(Creature& creature) {
    ActionRecord& action = creature.action;
    Vec3 direction = scene_frame_world(creature.actor->frame).axis(2);
    const f32 speed = action.walk_speed ? *action.walk_speed : 0;
    // The curve begins at the creature's position and along its present forward axis, so that it
    // does not set off with a jerk. If no curve can be started it stands, and the next attempt to
    // roam may lead back here.
    if (curve_follower_start_to_grid(creature.record.grid, action.curve, action.position, direction, speed, 0,
                                     action.turn_radius, 0)) {
        play(creature, CharacterModel::walk, PlayMode::loop);
        creature.record.state = State::returning;
    } else {
        stand(creature);
    }
}

void return_to_grid(Creature& creature) {
    if (character_step_curve(creature.actor, creature.own_action())) {
        creature.record.state = State::starting_to_roam;
    }
}

void notice(Creature& creature) {
    Record& record = creature.record;
    // The reaction comes before the chase: if one begins, no path to the hero is sought.
    if (quake_creature_start_reaction(creature.own_record())) {
        // The helper is given the record and may set a state itself. The chase is planned only if
        // the state is still noticing, so that such a choice is not overwritten.
        record.state = State::reacting;
    } else if (record.state == State::noticing) {
        quake_creature_choose_candidate(*hero_actor, creature.own_record());
        // With no way to the hero it strikes from where it stands.
        record.state = set_off(creature, creature.hero, CharacterModel::run) ? State::chasing : State::starting_strike;
    }
}

void chase(Creature& creature) {
    // No new path is sought during the chase. Arrival is tested before awareness, so it strikes at
    // the end of its run even if it has just lost the hero.
    if (has_arrived(creature)) {
        creature.record.state = State::starting_strike;
    } else if (!creature.awareness) {
        creature.record.state = State::starting_to_roam;
    }
}

void start_strike(Creature& creature) {
    play_own(creature, Record::hit_ground);
    creature.record.state = State::striking;
}

bool strike_hero(const Creature& creature) {
    const Ptr<Ptr<char>> volume = creature.action.strike_volume;
    // An action without a strike volume hits nobody, and the null test keeps the volume from being
    // read.
    return volume && actor_strike_hero(creature.actor, scene_frame_world(creature.actor->frame), *volume);
}

void strike(Creature& creature) {
    // The hero is tested in each frame of the whole animation, unlike in react and stamp, which
    // wait for the feet to come down.
    strike_hero(creature);
    if (!is_animated(creature)) {
        creature.record.state = State::starting_to_roam;
    }
}

bool is_before_it(const Creature& creature, const Vec3& place) {
    // The sign of the dot product tells front from back, however far to the side the place lies.
    // With forward (0, 0, 1), a place at offset (10, 0, 3) gives 3 and is in front; one exactly
    // beside it gives 0 and is not.
    return dot(place - creature.action.position, scene_frame_world(creature.actor->frame).axis(2)) > 0;
}

/// A ring spreads over the ground from where its feet come down.
bool feet_come_down(Creature& creature, f32 ring_scale) {
    constexpr Number quake_stamp_begin{0x2047D4, 20};  // animation frame from which a stamp strikes
    constexpr Number quake_stamp_end{0x2047C4, 25};    // animation frame up to which a stamp strikes
    const f64 frame = animation_frame(creature);
    // Frames 20 and 25 themselves are outside. The result is true for every update in which the
    // frame lies between them, which can be several in a row, so callers that want a single effect
    // must change their state.
    if (!(frame > quake_stamp_begin && frame < quake_stamp_end)) {
        return false;
    }
    Record& record = creature.record;
    // While a ring still runs no second one is started, but the feet still count as down. run_ring
    // clears the flag when the effect has ended.
    if (!record.ring_is_running && record.ring) {
        quake_creature_place_ring(creature.actor);
        striking_ring_start(record.ring, ring_scale, 2);
        record.ring_is_running = true;
    }
    return true;
}

void shake_ground() {
    constexpr Number strongest{0x1FABE4, 0.2};
    constexpr f64 longest = 2;  // seconds
    // Length and strength are drawn separately. Draws of 0.5 and 0.25 give a shake of 1 second
    // with a strength of 0.05.
    const f64 duration = random_f32() * longest;
    camera_shake_start(static_cast<f32>(duration), static_cast<f32>(random_f32() * strongest));
}

/// It hurts itself when it strikes at a place where an effect runs that the hero has set off.
void react(Creature& creature) {
    constexpr f32 lost_strength = 0.25f;
    Record& record = creature.record;
    if (feet_come_down(creature, 1)) {
        // The place is the one that was chosen earlier, not the nearest now. A timer that has run
        // out does not hurt the creature.
        const Ptr<EffectTimer> trap = timed_object_find_effect_timer(record.chosen_place);
        if (trap && trap->time_left > 0) {
            // Ending the timer uses the trap up, and leaving the state at once keeps the icon from
            // being charged twice for the same stamp.
            quake_creature_end_effect_timer(record.chosen_place);
            timed_icon_spend(lost_strength);
            record.state = State::hurt;
            return;
        }
        // The strike counts only against a hero in front of it; stamp makes no such test.
        if (is_before_it(creature, creature.hero)) {
            strike_hero(creature);
        }
    }
    if (!is_animated(creature)) {
        record.state = State::starting_to_roam;
    }
}

void be_hurt(Creature& creature) {
    // The state changes in this same call, so the event is posted once for each hurt.
    event_post(*hit_event, creature.actor, 0);
    play(creature, CharacterModel::hit, PlayMode::once);
    creature.record.state = State::recovering;
}

void start_to_listen(Creature& creature) {
    play(creature, CharacterModel::notice, PlayMode::once);
    creature.record.state = State::listening;
}

void listen(Creature& creature) {
    if (!is_animated(creature)) {
        creature.record.state = State::starting_search;
    }
}

void start_search(Creature& creature) {
    // If there is no way to the place, it only turns towards it; after a search that arrives it
    // makes the same turn.
    if (set_off(creature, creature.record.thrown_object_place, CharacterModel::walk)) {
        creature.record.state = State::searching;
    } else {
        start_turn(creature, creature.record.thrown_object_place);
    }
}

void search(Creature& creature) {
    if (has_arrived(creature)) {
        start_turn(creature, creature.record.thrown_object_place);
    }
}

void turn(Creature& creature) {
    ActionRecord& action = creature.action;
    if (!turn_to(action, action.turn_heading)) {
        return;
    }
    if (action.walker) {
        // The walk is over, so the walker's speed factor is set to zero before the creature
        // stands.
        action.walker->speed_factor = 0;
        // Either of the two bits is enough. lose_sight may have cleared both earlier in this
        // frame, and then the motion is not finished here.
        const bool is_aware = creature.awareness & (AwarenessFlag::ahead | AwarenessFlag::heard);
        if (action.after_turn >= 1 && action.after_turn <= 3 && is_aware) {
            walker_motion_finish(action.walker);
        }
    }
    creature.record.settle_time = 0;
    stand(creature);
}

void start_to_station(Creature& creature) {
    Record& record = creature.record;
    // Without a chosen station or a way to it, the creature takes up its companion where it is.
    // is_going_to_station stays set until end_throw, so guard_stations does not send it off again
    // meanwhile.
    const bool sets_off = record.chosen_station && set_off(creature, *record.chosen_station, CharacterModel::run);
    record.state = sets_off ? State::walking_to_station : State::starting_to_take_up;
}

void walk_to_station(Creature& creature) {
    if (has_arrived(creature)) {
        creature.record.is_at_station = true;
        creature.record.state = State::starting_to_take_up;
    }
}

void start_to_take_up(Creature& creature) {
    play_own(creature, Record::take_up);
    creature.record.state = State::taking_up;
}

void take_up(Creature& creature) {
    constexpr f32 grip_frame = 20;
    Record& record = creature.record;
    // The end of the animation counts as well as the frame, so the state cannot get stuck if the
    // animation stops before frame 20 has passed.
    if (animation_frame(creature) > grip_frame || !is_animated(creature)) {
        const auto companion = Ptr<QuakeSubRecord>::of(record.companion_state);
        quake_companion_take_up(creature.actor, companion, record.companion_flag);
        quake_companion_reset_throw(companion->flight);
        record.state = State::starting_throw;
    }
}

void start_throw(Creature& creature) {
    play_own(creature, Record::hand_over);
    creature.record.state = State::throwing;
}

void throw_companion(Creature& creature) {
    constexpr f32 release_frame = 25;
    // It goes on turning towards the hero, one step a frame, until it lets go.
    turn_to_hero(creature);
    if (animation_frame(creature) > release_frame || !is_animated(creature)) {
        // From here on guard_stations no longer updates the companion as a carried one, for it
        // leaves out that call while the state is flying.
        creature.record.companion_state.state = QuakeSubRecord::flying;
        creature.record.state = State::ending_throw;
    }
}

void end_throw(Creature& creature) {
    Record& record = creature.record;
    if (!is_animated(creature)) {
        quake_creature_draw_wait(creature.own_record());
        // The count starts again from zero and both flags are cleared, so the next trip to a
        // station can begin only after away_limit has passed once more.
        record.away_time = 0;
        record.is_at_station = false;
        record.is_going_to_station = false;
        record.state = State::starting_to_roam;
    }
}

void start_stamp(Creature& creature) {
    play_own(creature, Record::stamp);
    creature.record.state = State::stamping;
}

void stamp(Creature& creature) {
    // The ring starts at twice the scale of the one in react. The state changes in the same frame,
    // so strike, shake and new wait happen once although the window lasts for several frames.
    if (feet_come_down(creature, 2)) {
        strike_hero(creature);
        shake_ground();
        creature.record.stamp_time = 0;
        quake_creature_draw_wait(creature.own_record());
        // ending_stamp only lets the rest of the animation run out.
        creature.record.state = State::ending_stamp;
    } else if (!is_animated(creature)) {
        creature.record.state = State::starting_to_roam;
    }
}

void start_to_zone(Creature& creature) {
    quake_creature_choose_candidate(*hero_actor, creature.own_record());
    if (const Ptr<NamedObject> place = creature.record.chosen_place) {
        // The result is not needed: with or without a place or a path the next state is
        // walking_to_zone, which settles what follows.
        set_off(creature, scene_frame_world(place->frame).translation(), CharacterModel::run);
    }
    creature.record.state = State::walking_to_zone;
}

void walk_to_zone(Creature& creature) {
    // The hero is looked for before the walker is stepped, so it gives up as soon as he leaves the
    // zone. Without a walker it shakes the ground from where it stands.
    if (!quake_creature_zone_holds_hero()) {
        creature.record.state = State::starting_to_roam;
    } else if (!creature.action.walker || has_arrived(creature)) {
        play_own(creature, Record::quake);
        creature.record.state = State::quaking;
    }
}

void quake(Creature& creature) {
    constexpr Number quake_start_frame{0x20741C, 18};  // animation frame at which the ground begins to shake
    Record& record = creature.record;
    // quake_has_begun belongs to one run of the animation, so each run shakes the ground once, at
    // the first update past frame 18. If quake_is_on has been cleared meanwhile, the shaking
    // starts anew.
    if ((!*quake_is_on || !record.quake_has_begun) && animation_frame(creature) > quake_start_frame) {
        shake_ground();
        *quake_is_on = true;
        record.quake_has_begun = true;
    }
    if (is_animated(creature)) {
        return;
    }
    // The next run of the animation has to be able to shake the ground again.
    record.quake_has_begun = false;
    // Whether the hero is still there is asked only when the animation has ended, so a quake that
    // has begun is played to its end.
    if (quake_creature_zone_holds_hero()) {
        record.state = State::quake_pausing;
        *quake_pause_time = 0;
        play(creature, CharacterModel::stand, PlayMode::once);
    } else {
        record.state = State::starting_to_roam;
        creature.action.state = ActionState::chase_start;
    }
}

void pause_quake(Creature& creature) {
    *quake_pause_time += *frame_duration;
    // The first pause is the 2 seconds set at creation; each later one is drawn here, so that a
    // draw of 0.25 gives 2.5 seconds. The hero's place is not checked until the next quake has
    // ended.
    if (*quake_pause_time > *quake_pause) {
        *quake_is_on = false;
        *quake_pause = static_cast<f32>((1 + random_f32()) * 2);
        play_own(creature, Record::quake);
        creature.record.state = State::quaking;
    }
}

void start_to_leave(Creature& creature) {
    // choose_state leaves a dismissed creature alone once it is in the leaving state, so the event
    // and the animation are not started again.
    event_post(*health_gone_event, creature.actor, 0);
    play(creature, CharacterModel::defeat, PlayMode::once);
    creature.record.state = State::leaving;
}

void leave(Creature& creature) {
    // It stays visible until the defeat animation has ended.
    if (!is_animated(creature)) {
        named_object_hide(creature.actor);
    }
}

void start_to_lurk(Creature& creature) {
    // The animation loops, because watch ends this state by the hero's height and not by the end
    // of an animation.
    play(creature, CharacterModel::stand, PlayMode::loop);
    creature.record.state = State::lurking;
}

/// Below a hero whom it cannot reach.
void start_watch(Creature& creature) {
    // If he is out of reach on a ledge, the search takes it as near to him as there is a way;
    // failing that, it watches from where it is.
    const bool sets_off = set_off(creature, creature.hero, CharacterModel::walk);
    creature.record.state = sets_off ? State::watch_walking : State::starting_to_stand;
}

void walk_to_watch(Creature& creature) {
    if (has_arrived(creature)) {
        creature.record.state = State::starting_to_stand;
    }
}

void start_to_stand(Creature& creature) {
    standing_animation_start(creature.actor, creature.own_action(), 0);
    // Unlike stand, this leads to standing and not to idling, so the end of the animation does not
    // send it roaming while the hero is still high up.
    creature.record.state = State::standing;
}

bool hero_is_out_of_reach(const Creature& creature) {
    constexpr Number reach{0x1FABB8, 100};
    // The height has no sign, so a hero far below counts as well. Exactly 100 is still within
    // reach.
    return creature.hero_height > reach;
}

void watch(Creature& creature) {
    turn_to_hero(creature);
    // The states standing and lurking share this function, and both end as soon as the hero is
    // within reach again.
    if (!hero_is_out_of_reach(creature)) {
        creature.record.state = State::starting_to_roam;
    }
}

// One row ties a state to the function that carries it out for one frame and may choose the next
// state.
struct Step {
    State state;
    void (*take)(Creature& creature);
};
// A new state needs a row here; without one, update finds no step and merely places the creature
// again. Each state has one row, so the order of the rows does not matter.
constexpr Step steps[] = {
    {State::starting_watch, start_watch},
    {State::watch_walking, walk_to_watch},
    {State::starting_to_stand, start_to_stand},
    {State::standing, watch},

    {State::starting_to_roam, start_to_roam},
    {State::roaming, roam},
    {State::idling, idle},

    {State::noticing, notice},
    {State::chasing, chase},
    {State::starting_strike, start_strike},
    {State::striking, strike},
    {State::reacting, react},
    {State::hurt, be_hurt},
    {State::recovering, idle},

    {State::starting_to_listen, start_to_listen},
    {State::listening, listen},
    {State::starting_search, start_search},
    {State::searching, search},

    {State::starting_to_station, start_to_station},
    {State::walking_to_station, walk_to_station},
    {State::starting_to_take_up, start_to_take_up},
    {State::taking_up, take_up},
    {State::starting_throw, start_throw},
    {State::throwing, throw_companion},
    {State::ending_throw, end_throw},

    {State::starting_stamp, start_stamp},
    {State::stamping, stamp},
    {State::ending_stamp, idle},

    {State::starting_to_zone, start_to_zone},
    {State::walking_to_zone, walk_to_zone},
    {State::quaking, quake},
    {State::quake_pausing, pause_quake},

    {State::starting_to_leave, start_to_leave},
    {State::leaving, leave},
    {State::turning, turn},
    {State::starting_to_lurk, start_to_lurk},
    {State::lurking, watch},
    {State::starting_return, start_return},
    {State::returning, return_to_grid},
};

// What happens to it whatever it does.

bool is_ready(Ptr<ActorRecord> actor, Record& record) {
    // Besides the models of the action, the two slots from first_needed on have to be ready.
    return character_model_all_loaded(actor, record.action) &&
           multi_part_model_is_ready(record.models[Record::first_needed].model) &&
           multi_part_model_is_ready(record.models[Record::first_needed + 1].model);
}

Creature look_around(Ptr<ActorRecord> actor, Record& record) {
    ActionRecord& action = record.action;
    const Vec3 place = scene_frame_world(actor->frame).translation();
    Vec3 hero{};
    // The point is filled in by the call, and both distance and height are measured to it from the
    // world position of the creature's frame.
    hero_bearing_point(hero);
    return {.actor = actor,
            .record = record,
            .action = action,
            .hero = hero,
            .hero_distance = distance(place, hero),
            .hero_height = std::abs(hero.y - place.y),
            .awareness = action.awareness ? hero_awareness_flags(actor, action.awareness, 1) : 0};
}

/// The ring hits the hero once, when it reaches him.
void run_ring(const Creature& creature) {
    constexpr Number damage{0x1FABBC, 0.05};
    Record& record = creature.record;
    const ActorMessage& message = (*hero_actor)->message;
    if (!record.ring_is_running) {
        return;
    }
    // While a message waits at the hero, neither a hit nor a reset takes place, so one that has
    // not been dealt with is not written over.
    if (!message.is_pending) {
        const bool reaches = quake_creature_ring_reaches_hero(creature.actor);
        if (reaches && !record.ring_has_hit_hero && !message.is_held) {
            hero_request_hit(creature.hero, creature.actor, damage);
            record.ring_has_hit_hero = true;
        } else if (!reaches) {
            // The flag stays set as long as the ring touches him, so a touch of many frames costs
            // him one hit. It is cleared only when the ring no longer reaches him.
            record.ring_has_hit_hero = false;
        }
    }
    if (!effect_object_get_state(record.ring)) {
        record.ring_is_running = false;
    }
}

/// In the second night it goes to its stations when the hero keeps away, and watches him when he climbs.
void guard_stations(const Creature& creature) {
    constexpr Number far_off{0x1FABCC, 400}, high_up{0x204530, 4000};
    Record& record = creature.record;
    const auto companion = Ptr<QuakeSubRecord>::of(record.companion_state);
    // A companion in flight is left alone here until its state changes.
    if (companion->state != QuakeSubRecord::flying) {
        quake_companion_update(creature.actor, companion, Ptr<u8>::of(record.companion_flag));
    }
    const State state = record.state;
    // In these states the time away does not count up either, so a long chase or search puts off
    // the next trip.
    if (state == State::chasing || state == State::starting_strike ||
        is_between(state, State::reacting, State::searching) || state == State::starting_stamp ||
        state == State::stamping) {
        return;
    }
    record.away_time += *frame_duration;
    // All the conditions must hold together: it is neither at a station nor on the way to one, the
    // hero is more than 400 away, and more than 30 seconds have passed.
    if (!record.is_at_station && !record.is_going_to_station &&
        distance(creature.action.position, creature.hero) > far_off && record.away_time > record.away_limit) {
        quake_creature_choose_point(creature.own_record());
        record.state = State::starting_to_station;
        record.is_going_to_station = true;
    }
    const HeroState hero = hero_controller_get()->state;
    // This is his height in the world and not above the creature; hanging counts at any height.
    const bool is_high = creature.hero.y > high_up || hero == HeroState::start_hanging || hero == HeroState::hanging;
    // The state is read again, because a trip to a station may have begun just above and must not
    // be broken off. States up to standing are left out, as it is then already watching him.
    if (is_high && record.state > State::standing &&
        !is_between(record.state, State::starting_to_station, State::ending_throw)) {
        record.state = State::starting_watch;
    }
}

/// What the hero has thrown draws it from nearly everything.
void follow_noise(Record& record) {
    const State state = record.state;
    const bool is_deaf = state == State::reacting || is_between(state, State::listening, State::searching) ||
                         state == State::taking_up || state == State::throwing || state == State::starting_stamp ||
                         state == State::stamping || state == State::starting_to_leave || state == State::leaving;
    // The noise counts only while the effect runs. States such as listening and searching are deaf
    // to it, or the same noise would start them over in each frame.
    if (*follower_phase != FollowerPhase::effect_running || is_deaf) {
        return;
    }
    record.state = State::starting_to_listen;
    record.is_curious = true;
    // The place is copied, so the search keeps to it whatever happens to the follower afterwards.
    record.thrown_object_place = *follower_place;
    if (record.has_companion) {
        record.is_going_to_station = false;
    }
}

/// Following a noise or returning to its grid, it does not care for the hero.
bool is_on_its_way(State state) {
    // starting_to_listen is not part of this, so both callers test for it themselves.
    return is_between(state, State::listening, State::searching) || state == State::starting_return ||
           state == State::returning;
}

void watch_zone(Record& record) {
    const State state = record.state;
    const bool is_busy = state == State::starting_to_listen ||
                         is_between(state, State::starting_to_zone, State::quaking) ||
                         state == State::starting_to_leave || state == State::leaving;
    // Other states, such as roaming or chasing, are broken off when the hero enters the zone. A
    // pause between quakes is left out so that its time can run to the end.
    if (quake_creature_zone_holds_hero() && !is_busy && state != State::quake_pausing && !is_on_its_way(state)) {
        record.state = State::starting_to_zone;
    }
}

void lose_sight(Creature& creature) {
    constexpr Number greatest_height{0x1FAB38, 300}, far_off{0x1FABCC, 400};
    // As long as he is over its grid and no more than 300 above or below, awareness stays as it
    // was measured.
    if (walker_motion_hero_is_in_grid(creature.record.grid) && !(creature.hero_height > greatest_height)) {
        return;
    }
    const Ptr<AwarenessSettings> settings = creature.action.awareness;
    const bool is_far =
        (settings && creature.hero_distance > settings->front_range) || creature.hero_distance > far_off;
    if (is_far && creature.record.state != State::starting_return && creature.record.state != State::returning) {
        // Only this frame's copy changes; the next update asks for the flags afresh.
        creature.awareness &= ~u32{AwarenessFlag::ahead | AwarenessFlag::heard};
    }
}

void lurk_below_hero(const Creature& creature) {
    const State state = creature.record.state;
    const HeroState hero = hero_controller_get()->state;
    const bool is_busy = is_between(state, State::starting_stamp, State::quaking) || state == State::leaving ||
                         state == State::starting_to_lurk || state == State::lurking;
    // A hero in the air is left out, so that a jump which takes him past the reach for a moment
    // does not make it lurk.
    if (!is_busy && hero_is_out_of_reach(creature) && hero != HeroState::start_airborne &&
        hero != HeroState::airborne && state != State::starting_to_listen && !is_on_its_way(state)) {
        creature.record.state = State::starting_to_lurk;
    }
}

void choose_state(Creature& creature) {
    // The order ranks the choices: each test may replace the state set by an earlier one. The one
    // chosen at the end is carried out in the same update.
    Record& record = creature.record;
    record.stamp_time += *frame_duration;
    const bool lurks = record.state == State::starting_to_lurk || record.state == State::lurking;
    // Only a lurking creature starts a stamp here, once stamp_wait has passed since the last one.
    if (lurks && record.mode < Record::calm && record.stamp_time > record.stamp_wait) {
        record.state = State::starting_stamp;
    }
    if (record.has_companion) {
        guard_stations(creature);
    }
    follow_noise(record);
    const bool has_zone = *current_level == Level::cutting_lesson;
    if (has_zone) {
        watch_zone(record);
    }
    // This comes before the test for idling and before the steps, which read the flags it may
    // clear.
    lose_sight(creature);
    if (has_zone) {
        // Coming after watch_zone, this leaves a creature that has just been sent to the zone
        // alone, since starting_to_zone lies within the range it takes as busy.
        lurk_below_hero(creature);
    }
    // A roaming creature looks for the hero in its own step; an idle one only waits for its
    // animation, so the test for it is made here.
    if (record.state == State::idling && (creature.awareness & AwarenessFlag::seen)) {
        record.state = State::noticing;
    }
    // Dismissal is tested last and so overrides all the choices above. Without the exception for
    // leaving, the defeat animation would start again in every frame.
    if (record.is_dismissed && record.state != State::leaving) {
        record.state = State::starting_to_leave;
    }
}

void place(const Creature& creature) {
    ActionRecord& action = creature.action;
    const Vec3& centre = creature.actor->volume.centre;
    Mat4 matrix;
    // The height of the volume's centre is left out, so only its sideways offset enters the
    // transform.
    actor_transform_build(matrix, {centre.x, 0, centre.z}, action.position, action.heading, nullptr);
    actor_ground_align(creature.actor, matrix, action.position);
    scene_frame_move(creature.actor->frame, matrix);
    // A negative index means that it has no obstacle. The sign is tested before the conversion to
    // unsigned, and the bound before the entry is written.
    if (action.obstacle_index >= 0 && action.walker) {
        const Ptr<NavGrid> grid = creature.record.grid;
        if (static_cast<u32>(action.obstacle_index) < grid->obstacle_count) {
            // The grid's entry for the creature moves along with it.
            grid->obstacles[action.obstacle_index].position = action.position;
        }
    }
    hero_contact_registry_add(creature.actor);
}

void update(Ptr<ActorRecord> actor) {
    const auto record = actor->controller.as<Record>();
    if (!record || !is_ready(actor, *record)) {
        return;
    }
    // A waiting message is dropped without being acted on; the creature is hurt only through
    // react.
    if (actor->message.is_pending) {
        actor->message = {};
    }
    Creature creature = look_around(actor, *record);
    // This runs before the step, so a ring that has just ended is already cleared when a stamp in
    // this frame wants to start one.
    run_ring(creature);
    choose_state(creature);
    for (const Step& step : steps) {
        if (step.state == record->state) {
            step.take(creature);
            // A step usually changes the state, so without leaving the loop a later row could
            // match in the same frame: starting_to_roam would run into roaming at once.
            break;
        }
    }
    // Position and heading have been settled by the step, so the frame is moved after it and shows
    // this frame's values. This happens even when no row matched.
    place(creature);
}
GUEST_SUBSTITUTE(sub_000BAF70, update);

}  // namespace

}  // namespace title
