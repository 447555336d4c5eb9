// Patrols that run after the hero and seize him.
#include "title/characters/patrols/reach_patrol.h"

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_spatial_queries.h"
#include "title/actors/character_model.h"
#include "title/actors/character_step.h"
#include "title/actors/hero_awareness.h"
#include "title/actors/hero_bearing.h"
#include "title/camera/shot_camera.h"
#include "title/characters/action_steps.h"
#include "title/characters/bystanders/performing_character.h"
#include "title/characters/patrols/patrol.h"
#include "title/characters/patrols/patrol_captions.h"
#include "title/characters/patrols/patrol_music.h"
#include "title/characters/patrols/patrol_path.h"
#include "title/characters/patrols/patrol_signals.h"
#include "title/hud/caption_line.h"
#include "title/maths/curve_path.h"
#include "title/models/animation/anim_play_record.h"
#include "title/navigation/walker_record.h"
#include "title/objects/named_object_properties.h"
#include "title/scene/scene_frame.h"
#include "title/sound/speech.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"

namespace title {

// Each update gathers the patrol's kind, character, action, awareness flags and the hero's
// position into a Patrol and hands it to patrol_act, with reach_kind supplying the states, the
// speech function and the step lookup. The steps move action->state along: walk the path, turn, go
// and look, chase, then catch or return. What outlives a call sits in the action record, so
// reach_patrol_enter has to run before the first update.
GUEST_FUNCTION(sub_000A8F70, reach_patrol_enter);
void reach_patrol_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr Ptr<const u32> line_time_entries{0xA90AC};
    constexpr Ptr<const u8> line_time_cases{0xA90B8};
    patrol_music_add(character);
    patrol_path_restart_reach_kind(character, action);
    patrol_begin(character, action, line_time_entries, line_time_cases);
    action->data<ReachPatrolData>().has_second_voice = named_object_number(character, voice_property, 0) != 0;
}

namespace {

// Voices and captions run in parallel: one number from pick selects both, so each must have at
// least as many entries as its pick function can return.
struct Lines {
    Ptr<char[32]> voices;
    Ptr<Ptr<char>> captions;
    u32 (*pick)();
};
/// By PatrolOccasion.
constexpr Lines lines_of_occasions[] = {{reach_search_voices, reach_search_captions, patrol_notice_pick_of_six},
                                        {reach_chase_voices, reach_chase_captions, patrol_notice_pick_of_three},
                                        {reach_caught_voices, reach_caught_captions, patrol_notice_pick_of_four}};

void say(const Patrol& patrol, PatrolOccasion occasion) {
    // A refusal ends the call before pick runs, so no line is chosen for a patrol that may not
    // speak.
    if (!patrol_take_word(patrol.character)) {
        return;
    }
    const Lines& lines = lines_of_occasions[static_cast<std::size_t>(occasion)];
    const u32 line = lines.pick();
    caption_line_show(lines.captions[line]);
    speech_speak(patrol.character, Ptr<char>::of(lines.voices[line][0]));
    patrol_note_line(lines.captions[line]);
    if (occasion == PatrolOccasion::search) {
        *speaking_patrol = nullptr;  // others may speak as soon as they have something to say
    }
}

void walk(Patrol& patrol) {
    patrol_keep_playing(patrol, CharacterModel::walk);
    patrol_watch_from_path(patrol, true);
    patrol_step_on_path(patrol);
    // The parameter is a point number with a fraction: on an open path of 4 points, 3.9 walks on,
    // while 4.0 makes the patrol stand and sets reach_at_end. A closed path has no such end.
    const CurvePath& path = *patrol.action->path;
    if (!path.is_closed && patrol.data().path_parameter >= static_cast<f32>(path.point_count)) {
        action_play(*patrol.action, CharacterModel::stand, PlayMode::loop);
        patrol.action->state = ActionState::reach_at_end;
    }
}

void begin(Patrol& patrol) {
    patrol_set_off(patrol);
    patrol.action->state = ActionState::reach_walking;
    // Called directly, so the patrol takes its first step on the path in the frame in which it
    // sets off.
    walk(patrol);
}

void turn(Patrol& patrol) {
    // after_turn is the index: 0 leads to the return, 1 to the chase, 2 to the alert. A larger
    // number leaves the state as it is, even when the turn is done.
    constexpr ActionState next[] = {ActionState::reach_return_start, ActionState::reach_chase_start,
                                    ActionState::reach_alerted};
    ActionRecord& action = *patrol.action;
    if (patrol_turn(patrol) && action.after_turn < std::size(next)) {
        action.state = next[action.after_turn];
    }
}

/// To the hero's middle, or to his feet where their bodies never let the middle come within the distance for a catch.
Vec3 way_to_hero(const Patrol& patrol) {
    const auto &body = patrol.character->volume, &hero_body = (*hero_actor)->volume;
    // The closest the two can get, with their bodies side by side. Half extents of 40 and 30 and a
    // centre at height 100 give 4900 + 10000 = 14900, below 22500, so the middle stays the target.
    // A centre at height 140 gives 24500, and the target moves to the feet.
    const Vec3 nearest{body.half_extents.x + hero_body.half_extents.x, hero_body.centre.y, 0};
    Vec3 target = patrol.hero;
    if (catch_distance_squared < length_squared(nearest)) {
        hero_bearing_point(target);
    }
    return target - patrol.action->position;
}

bool can_seize_hero(const Patrol& patrol) {
    constexpr Number least_cosine{0x1FB5F4, 0.25};
    const Vec3 to_hero = way_to_hero(patrol);
    // The hero must have his hands free, be seen, be less than 150 away (22500 squared) and stand
    // to the front: a cosine above 0.25 allows about 75 degrees to either side of the frame's
    // third axis.
    return !hero_has_hands_full() && actor_sees_hero(patrol.character) &&
           length_squared(to_hero) < catch_distance_squared &&
           dot(normalised(to_hero), scene_frame_world(patrol.character->frame).axis(2)) > least_cosine;
}

void chase_on(const Patrol& patrol) {
    if (!patrol_plan_chase(patrol)) {
        patrol.action->state = ActionState::reach_return_start;
    }
}

void give_up(const Patrol& patrol) {
    patrol.action->state = ActionState::reach_return_start;
}

void turn_away(const Patrol& patrol) {
    action_turn_away(*patrol.action, 1);
}

/// What follows when the walker has stopped.
struct Stop {
    u32 place;
    void (*take)(const Patrol& patrol);
};
// The last, empty entry has no take function, which is why chase tests the pointer before calling
// it.
constexpr Stop stops[] = {{0xA9CD7, chase_on}, {0xA9D47, give_up}, {0xA9D5C, turn_away}, {}};

void chase(Patrol& patrol) {
    constexpr Ptr<const u32> stops_of_results{0xAA550};  // from result 1 on
    ActionRecord& action = *patrol.action;
    // Tested ahead of the catch, so a running shot ends the chase even when the hero could be
    // seized.
    if (shot_camera_is_running()) {
        return give_up(patrol);
    }
    // A catch that fails ends the chase as well. Either way the walker makes no step in this
    // frame.
    if (can_seize_hero(patrol)) {
        action.state =
            patrol_catch_within_reach(patrol.action) ? ActionState::reach_caught : ActionState::reach_return_start;
        return;
    }
    patrol_keep_up(patrol);
    const u32 result = character_step_walker(patrol.character, patrol.action, action.walker, 0);
    // Result 1 picks entry 0. The subtraction is unsigned, so result 0 wraps to 4294967295 instead
    // of giving -1.
    if (const Stop* stop = find_case(stops, stops_of_results, result - 1); stop && stop->take) {
        stop->take(patrol);
    }
}

void plan_return(Patrol& patrol) {
    patrol_plan_return(patrol, nullptr);
}

void walk_back(Patrol& patrol) {
    patrol_return(patrol, true);
}

void knock_down(Patrol& patrol) {
    constexpr Number frame{0x1FB604, 180};
    patrol_knock_down(patrol, frame, reach_has_knocked_down);
}

void seize(Patrol& patrol) {
    action_play(*patrol.action, CharacterModel::catch_hero, PlayMode::once);
    // In this state reach_patrol_update no longer forces reach_caught, so the next frame goes on
    // with the knock-down instead of starting the catch animation and the line again.
    patrol.action->state = ActionState::reach_knocking_down;
    say(patrol, PatrolOccasion::caught);
    knock_down(patrol);
}

constexpr PatrolStep steps[] = {
    {0xA92E9, ActionState::reach_start, begin},
    {0xA933A, ActionState::reach_walking, walk},
    {0xA9764, ActionState::reach_idling, patrol_idle},
    {0xA9561, ActionState::reach_alerted, patrol_go_to_look},
    {0xA968E, ActionState::reach_investigating, patrol_investigate},
    {0xA98C3, ActionState::turning, turn},
    {0xA999F, ActionState::reach_chase_start, patrol_start_chase},
    {0xA9AFD, ActionState::reach_chasing, chase},
    {0xA9D9B, ActionState::reach_return_start, plan_return},
    {0xAA007, ActionState::reach_returning, walk_back},
    {0xAA2AB, ActionState::reach_caught, seize},
    {0xAA33F, ActionState::reach_knocking_down, knock_down},
    {0xAA395, ActionState::reach_rejoining, patrol_rejoin},
    {0xAA3FB, {}, [](Patrol&) {}},  // all others
};

const PatrolStep* find_step(ActionState state) {
    constexpr Ptr<const u32> places{0xAA4B8};
    // Holds one entry for each of the 93 states from reach_start on, offsets 0 to 92. The cast in
    // the lookup turns a state before reach_start into a huge number.
    constexpr Array<const u8, 93> places_of_states{0xAA4F0};
    return find_case(steps, places, places_of_states, static_cast<u32>(state - ActionState::reach_start));
}

constexpr PatrolKind reach_kind{.walking = ActionState::reach_walking,
                                .idling = ActionState::reach_idling,
                                .chase_start = ActionState::reach_chase_start,
                                .chasing = ActionState::reach_chasing,
                                .return_start = ActionState::reach_return_start,
                                .returning = ActionState::reach_returning,
                                .alerted = ActionState::reach_alerted,
                                .investigating = ActionState::reach_investigating,
                                .rejoining = ActionState::reach_rejoining,
                                .alert_point = reach_alert_point,
                                .say = say,
                                .find_step = find_step};

}  // namespace

GUEST_FUNCTION(sub_000A90D0, reach_patrol_update);
void reach_patrol_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    auto& data = action->data<ReachPatrolData>();
    // A catch overrides whatever state the patrol was in, except a knock-down already under way,
    // which has to run on.
    if (data.has_caught && action->state != ActionState::reach_knocking_down) {
        action->state = ActionState::reach_caught;
    }

    Patrol patrol{reach_kind, character, action,
                  hero_awareness_flags(character, action->awareness, action->lunge_range), actor_position(*hero_actor)};
    // Adds the ahead flag to whatever the awareness test found, before patrol_act sees the flags.
    if (*character_reacts) {
        patrol.awareness |= AwarenessFlag::ahead;
        action->sight_time = first_sight_time;
    }
    patrol_act(patrol, data.alert_time);
}

}  // namespace title
