// How patrols of both kinds look for the hero, chase him, and find back to their path.
#include "title/characters/patrols/patrol.h"

#include <algorithm>
#include <limits>
#include <string>

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_spatial_queries.h"
#include "title/actors/character_model.h"
#include "title/actors/character_step.h"
#include "title/actors/hero_awareness.h"
#include "title/actors/hero_bearing.h"
#include "title/actors/standing_animation.h"
#include "title/camera/shot_camera.h"
#include "title/characters/action_steps.h"
#include "title/characters/path_walk_steps.h"
#include "title/characters/patrols/patrol_signals.h"
#include "title/hud/caption_line.h"
#include "title/maths/curve_path.h"
#include "title/models/animation/anim_play_record.h"
#include "title/navigation/curve_follower.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/point_curve_advance.h"
#include "title/navigation/walker_motion_block.h"
#include "title/navigation/walker_path_search.h"
#include "title/navigation/walker_placement.h"
#include "title/navigation/walker_record.h"
#include "title/rooms/level_slots.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/sound/speech.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"
#include "title/text/game_text.h"

namespace title {

namespace {

// Once per frame patrol_act updates what a patrol sees and hears, then runs the step that its kind
// lists for action.state, then places the character. The steps pass control on by writing another
// state from patrol.kind, so one set of functions can serve kinds with different state numbers.
// patrol_step_on_path stores last_path_parameter, and a patrol that has left its path plans its
// return to that place. The ways in between are planned in the walker's window of the grid, which
// has to be rebuilt around the patrol before a new search. The line spoken last and the patrol
// that hears for all are shared by all patrols.
constexpr f32 no_limit = std::numeric_limits<f32>::max();

Ptr<NavGrid> grid_of(const ActionRecord& action) {
    return action.walker->window.grid;
}

// The grid answers -1 for a place outside it, where no way could be planned to the hero.
bool hero_is_on_grid(const Patrol& patrol) {
    return nav_grid_get_cell_index(grid_of(*patrol.action), patrol.hero) != -1;
}

/// Where it has left its path.
Vec3 place_on_path(const Patrol& patrol) {
    Vec4 place{};
    curve_path_evaluate(patrol.action->path, patrol.data().last_path_parameter, &place, nullptr);
    return place.xyz();
}

bool is_touched(const Patrol& patrol) {
    return !action_has_room(patrol.character, *patrol.action, patrol.action->position);
}

bool plan_way(const Patrol& patrol, const Vec3& goal, f32 AwarenessSettings::*radius) {
    const Ptr<AwarenessSettings> ranges = patrol.action->awareness;
    // The member pointer lets each caller choose the range that serves as search radius:
    // hearing_range for a noise, side_range for a chase, front_range for a chase begun on the way
    // back. Without awareness settings the radius is 0.
    return walker_path_near_point(patrol.action->walker, goal, ranges ? (*ranges).*radius : 0) == PathResult::found;
}

/// The same from where it stands now. When there is none it can go on as before: the cells of its old way count from
/// where the walker looked around then.
bool plan_new_way(const Patrol& patrol, const Vec3& goal, f32 AwarenessSettings::*radius) {
    const ActionRecord& action = *patrol.action;
    const Ptr<WalkerRecord> walker = action.walker;
    // Both must be copied before action_look_around, since they are what the failure branch below
    // puts back.
    const Vec3 old_centre = walker->window_centre, old_position = walker->position;
    action_look_around(action);
    if (plan_way(patrol, goal, radius)) {
        return true;
    }
    // The centre and the position go back first, because the window is rebuilt from them.
    walker_set_window_centre(walker, old_centre);
    walker_set_grid_position(walker, old_position);
    walker_rebuild_window(walker, 0);
    return false;
}

/// Begins to move on the way that was planned last.
void set_off_on_way(const ActionRecord& action, Ptr<f32> speed, f32 time_limit, const Vec2* last_direction) {
    walker_motion_set_heading(action.walker, action_speed(speed), *frame_duration, action.turn_radius, time_limit,
                              last_direction);
}

}  // namespace

void patrol_begin(Ptr<ActorRecord> character, Ptr<ActionRecord> action, Ptr<const u32> line_time_entries,
                  Ptr<const u8> line_time_cases) {
    constexpr Number short_time{0x204FAC, 2.5}, usual_time{0x2047E0, 3.5};
    constexpr u32 first_language = 3, last_language = 11;
    const f32 times[] = {short_time, 3, usual_time};
    const u32 language = game_text_get_language();
    // The range test has to come before the subtraction, which turns language 3 into index 0 and
    // language 11 into index 8, so line_time_cases needs nine entries. Languages 2 or 12 skip the
    // table and get times[2], 3.5 seconds, as does a lookup that finds nothing.
    const f32* const time = language >= first_language && language <= last_language
                                ? find_ranked(times, line_time_entries, line_time_cases[language - first_language])
                                : nullptr;
    *patrol_line_time = time ? *time : times[2];

    // A character without a walker is allowed here: it passes on a null grid, and patrol_act later
    // takes no step for it.
    const Ptr<NavGrid> grid = action->walker ? grid_of(*action) : nullptr;
    walker_visit_path_points(character, grid, action->path);
    action_join_grid(character, *action);
    action->data<PatrolData>().heard_time = 0;
    action->sight_time = 0;
    action->sight_limit = 2;
    *alerted_patrol = action;
}

/// What a patrol said last. Others may have the word by now, and the patrol may be asleep.
static struct {
    u32 number;  // speech_count when it began
    f32 time;    // seconds since then
    bool lasts;
    std::string caption;
} last_line;

// Call this once the new line is counted in speech_count. Any later change of that count reads as
// somebody else speaking, and patrol_follow_line then gives the word back.
void patrol_note_line(Ptr<char> caption) {
    // Without a caption of its own, the one of the line before may still stand.
    last_line = {*speech_count, 0, true, caption ? caption.get() : last_line.caption};
}

void patrol_follow_line() {
    if (!last_line.lasts) {
        return;
    }
    last_line.time += *frame_duration;
    // Both conditions must hold. With a line time of 3.5 seconds, a voice of 1 second keeps its
    // caption until 3.5 seconds have passed, and a voice of 6 seconds keeps it until the voice
    // ends.
    const bool is_over = !speech_is_active() && last_line.time > *patrol_line_time;
    const bool others_speak = *speech_count != last_line.number;
    // When others speak too early, only the word is given back. last_line stays, so that its
    // caption can still be taken away once its own time is over.
    if (is_over || others_speak) {
        *speaking_patrol = nullptr;
    }
    if (is_over) {
        // The texts are compared by content, as last_line holds a copy of its own.
        if (last_line.caption == caption_text.get()) {
            caption_line_clear();  // but not what others show by now
        }
        last_line = {};
    }
}

bool patrol_take_word(Ptr<ActorRecord> character) {
    // Silence alone is not enough: a caption can outlast its voice, and until patrol_follow_line
    // clears speaking_patrol the word is still taken.
    if (*speech_state != SpeechState::silent || *speaking_patrol) {
        return false;
    }
    *speaking_patrol = character;
    return true;
}

/// Notes whether the hero is in sight.
static void look(Patrol& patrol) {
    ActionRecord& action = *patrol.action;
    // A sight_time of 0 means not seen. Once the hero is seen it starts at 0.01 and counts up
    // without another test until it reaches sight_limit, which patrol_begin sets to 2 seconds.
    // Then actor_sees_hero decides whether it starts again at 0.01 or falls to 0. So a patrol can
    // count as seeing him for almost 2 seconds after he has slipped away.
    if (action.sight_time != 0 && action.sight_limit > action.sight_time) {
        action.sight_time += *frame_duration;
    } else {
        action.sight_time = actor_sees_hero(patrol.character) ? f64{first_sight_time} : 0;
    }
}

/// Notes how often he was heard. What it hears counts from the sixth frame on.
static void listen(Patrol& patrol) {
    constexpr u32 unheeded = 5;  // frames
    constexpr Number memory{0x200FB4, 7};
    PatrolData& data = patrol.data();
    if (patrol.awareness & AwarenessFlag::heard) {
        data.heard_time = 0;
        // In the first five heard frames the flag is taken out again, so the step that follows in
        // patrol_act knows nothing of the noise. At a count of 6 the flag stays. The frames need
        // not follow one another: the count is kept until more than 7 seconds pass without a
        // sound.
        if (++data.heard_count <= unheeded) {
            patrol.awareness &= ~AwarenessFlag::heard;
        }
    }
    data.heard_time += *frame_duration;
    if (data.heard_time > memory) {
        data.heard_count = 0;
    }
}

/// The hero's spells are heard through one patrol. When that sleeps, another one takes its place.
static void hear_for_all(const Patrol& patrol) {
    static u32 last_tick = 0;  // in which the one acted
    // The patrol in charge renews last_tick whenever it acts. If it acted last in tick 100,
    // another patrol finds a difference of 1 in tick 101 and leaves it in charge, but finds 2 in
    // tick 102 and takes over.
    if (*alerted_patrol == patrol.action || *tick_count - last_tick > 1) {
        *alerted_patrol = patrol.action;
        last_tick = *tick_count;
    }
}

void patrol_act(Patrol& patrol, f32& alert_time) {
    // Sight and hearing come before the step, because the step reads sight_time and the awareness
    // flags that they have just changed.
    hear_for_all(patrol);
    look(patrol);
    listen(patrol);
    alert_time += *frame_duration;

    const ActionRecord& action = *patrol.action;
    // The steps use the walker and the path without testing them, so none is taken when either is
    // missing or the path has no points. The character is still placed and its position told.
    const bool can_walk = action.walker && action.path && action.path->point_count > 0;
    if (const PatrolStep* const step = can_walk ? patrol.kind.find_step(action.state) : nullptr) {
        step->take(patrol);
    }
    action_place(patrol.character, *patrol.action, ActionGround::upright);
    action_tell_position(*patrol.action);
}

void patrol_keep_playing(const Patrol& patrol, CharacterModel model) {
    if (!actor_is_animated(patrol.character)) {
        action_play(*patrol.action, model, PlayMode::loop);
    }
}

bool patrol_notices_hero(const Patrol& patrol) {
    // sight_time can stay above 0 after the hero is out of sight, so the flag of this frame must
    // also say that he is ahead.
    return patrol.awareness & AwarenessFlag::ahead && !shot_camera_is_running() && patrol.action->sight_time > 0;
}

void patrol_heed_noise(const Patrol& patrol) {
    constexpr f32 rest = 2;  // seconds
    ActionRecord& action = *patrol.action;
    // The reset of pause_time below keeps a lasting noise from starting the look animation anew in
    // each frame: pause_time must first rise above 2 seconds again. The hero's position is stored
    // now, so patrol_go_to_look heads for where he was heard and not for where he has gone since.
    if (patrol.awareness & AwarenessFlag::heard && action.pause_time > rest) {
        *patrol.kind.alert_point = hero_position();
        action_play(*patrol.action, CharacterModel::look, PlayMode::once);
        action.pause_time = 0;
        action.state = patrol.kind.alerted;
    }
}

void patrol_set_off(const Patrol& patrol) {
    action_play(*patrol.action, CharacterModel::walk, PlayMode::loop);
    action_begin_pause(*patrol.action);
}

void patrol_watch_from_path(const Patrol& patrol, bool heeds_noise) {
    if (is_touched(patrol) || !hero_is_on_grid(patrol)) {
        return;
    }
    // Sight goes before noise. A hero who is ahead but not yet noticed also keeps the patrol from
    // heeding the noise.
    if (patrol_notices_hero(patrol)) {
        patrol.action->state = patrol.kind.chase_start;
    } else if (!(patrol.awareness & AwarenessFlag::ahead) && heeds_noise) {
        patrol_heed_noise(patrol);
    }
}

void patrol_step_on_path(const Patrol& patrol) {
    ActionRecord& action = *patrol.action;
    PatrolData& data = patrol.data();
    action.pause_time += *frame_duration;
    // The animation is tried only after the pause has run out. If it does not start, pause_time
    // keeps growing and the next frame tries again.
    if (action.pause_time > action.pause_end && standing_animation_start(patrol.character, patrol.action, 0)) {
        action.state = patrol.kind.idling;
    }
    // This must be copied before the step is taken, so that a patrol drawn away in the next frame
    // returns to where this step began.
    data.last_path_parameter = data.path_parameter;
    character_step_path(patrol.character, patrol.action, data.path_parameter);
    data.path_position = action.position;
}

void patrol_go_to_look(Patrol& patrol) {
    ActionRecord& action = *patrol.action;
    action_look_around(action);
    patrol.data().walk_heading = action.heading;
    if (!*hero_is_caught) {
        patrol.kind.say(patrol, PatrolOccasion::search);
    }
    // With a way the patrol investigates. Without one it just walks on if it stands less than one
    // grid cell from where it left its path, and otherwise has to plan its return.
    if (plan_way(patrol, *patrol.kind.alert_point, &AwarenessSettings::hearing_range)) {
        action_play(*patrol.action, CharacterModel::look, PlayMode::loop);
        set_off_on_way(action, action.walk_speed, no_limit, nullptr);
        action.state = patrol.kind.investigating;
        event_post(*patrol_search_event, nullptr, 0);
    } else {
        const bool is_on_path = distance(action.position, place_on_path(patrol)) < grid_of(action)->cell_size;
        action_play(*patrol.action, CharacterModel::walk, PlayMode::loop);
        action.state = is_on_path ? patrol.kind.walking : patrol.kind.return_start;
    }
}

void patrol_investigate(Patrol& patrol) {
    ActionRecord& action = *patrol.action;
    // This does not end the step. The walker still moves in this frame, and if it arrives or runs
    // out of time, that result replaces chase_start. A patrol that idles then looks for the hero
    // again in patrol_idle.
    if (walker_motion_test_position(action.walker, action.position) && patrol_notices_hero(patrol)) {
        action.state = patrol.kind.chase_start;
    }
    switch (character_step_walker(patrol.character, patrol.action, action.walker, 0)) {
        case WalkerRecord::out_of_time:
            action.state = patrol.kind.return_start;
            break;
        case WalkerRecord::arrived:
            // If no animation starts, the state stays as it is and the next frame asks again.
            if (standing_animation_start(patrol.character, patrol.action, 0)) {
                action.state = patrol.kind.idling;
            }
            break;
        case WalkerRecord::blocked:
            action_turn_away(*patrol.action, 2);
            break;
    }
}

void patrol_idle(Patrol& patrol) {
    ActionRecord& action = *patrol.action;
    patrol_heed_noise(patrol);
    // This is tested after the noise so that chase_start replaces the alerted state when both
    // apply.
    if (patrol_notices_hero(patrol)) {
        action_play(*patrol.action, CharacterModel::run, PlayMode::once);
        action.state = patrol.kind.chase_start;
    }
    // The state is asked again because the lines above may have changed it. Without this test, an
    // animation that has ended could turn a chase or an alert into a return. It goes on to
    // return_start and not to walking, since a patrol also idles where patrol_investigate has led
    // it, away from its path.
    if (action.state == patrol.kind.idling && !actor_is_animated(patrol.character)) {
        patrol_set_off(patrol);
        action.state = patrol.kind.return_start;
        character_model_attach_variant(patrol.character, patrol.action);
    }
}

bool patrol_plan_chase(const Patrol& patrol) {
    constexpr f32 time = 0.5f;  // seconds until it plans anew
    const ActionRecord& action = *patrol.action;
    // On failure the walker still has its old way, because plan_new_way restores the window.
    // Callers may therefore ignore the result and let the patrol go on.
    if (!plan_new_way(patrol, patrol.hero, &AwarenessSettings::side_range)) {
        return false;
    }
    walker_motion_set_target(action.walker, action_speed(action.run_speed), *frame_duration, action.turn_radius, time,
                             patrol.hero);
    return true;
}

void patrol_start_chase(Patrol& patrol) {
    ActionRecord& action = *patrol.action;
    patrol.data().walk_heading = action.heading;
    // The way is planned before anything is played or said, so a patrol that cannot reach the hero
    // turns back without the chase event and without a line.
    if (!patrol_plan_chase(patrol)) {
        action_play(*patrol.action, CharacterModel::walk, PlayMode::loop);
        action.state = patrol.kind.return_start;
        return;
    }
    action_play(*patrol.action, CharacterModel::run, PlayMode::loop);
    action.state = patrol.kind.chasing;
    event_post(*patrol_chase_event, nullptr, 0);
    if (!*hero_is_caught) {
        patrol.kind.say(patrol, PatrolOccasion::chase);
    }
}

/// Runs, or stands where it cannot come nearer to the hero: he may be on something that it does not climb.
static void show_pace(const Patrol& patrol) {
    constexpr f32 reach = 5;
    const ActionRecord& action = *patrol.action;
    // The distance is taken to the end of the planned way, not to the hero, and without height.
    // With him on a ledge, the patrol stops below once less than 5 units are left.
    const Vec3 way = action.walker->path_end - action.position;
    const bool stands = length(Vec2{way.x, way.z}) < reach;
    const CharacterModel pace = stands ? CharacterModel::stand : CharacterModel::run;
    const CharacterModel other = stands ? CharacterModel::run : CharacterModel::stand;
    // The model is changed only when the opposite one was played last, so the loop does not begin
    // anew in each frame. Any other animation may run to its end, after which patrol_keep_playing
    // starts the right pace.
    if (patrol.character->models.last_played == character_model(action, other).model) {
        action_play(action, pace, PlayMode::loop);
    }
    patrol_keep_playing(patrol, pace);
}

void patrol_keep_up(const Patrol& patrol) {
    ActionRecord& action = *patrol.action;
    show_pace(patrol);
    if (!walker_motion_test_position(action.walker, action.position)) {
        return;
    }
    if (patrol.awareness & AwarenessFlag::seen) {
        // The result is not needed: if no new way is found, the patrol follows the old one.
        patrol_plan_chase(patrol);
    }
    // Losing sight of the hero is not among the reasons to give up. It only stops the planning,
    // and the patrol runs on along its last way.
    if ((*hero_actor)->message.is_held || !(patrol.awareness & AwarenessFlag::same_level) || !hero_is_on_grid(patrol)) {
        action.state = patrol.kind.return_start;
    }
}

bool patrol_turn(const Patrol& patrol) {
    ActionRecord& action = *patrol.action;
    const bool is_done = action_turn_on_spot(action, action.after_turn == 0 ? 0.5 : 1);
    if (is_done) {
        walker_motion_finish(action.walker);
    }
    return is_done;
}

static void set_out_for_path(const Patrol& patrol, ActionState state) {
    // A character hidden by rejoin_at_nearest_point becomes visible here, as soon as either kind
    // of way back is found.
    if (character_is_lost(*patrol.character)) {
        patrol.character->frame->set(SceneFrame::hidden, false);
    }
    character_step_stop_animation(patrol.character, patrol.action);
    patrol.action->state = state;
}

/// Where there is no way back, it goes to the walk grid near the closest point of its path, or vanishes until it can.
static void rejoin_at_nearest_point(const Patrol& patrol) {
    ActionRecord& action = *patrol.action;
    const s32 nearest = action_nearest_path_point(action, action.position);
    const Vec3 point = action.path->points[nearest].xyz();
    // The window is laid around the path point and not around the patrol, whose own surroundings
    // offered no way.
    walker_set_window_centre(action.walker, point);
    walker_set_grid_position(action.walker, point);
    walker_rebuild_window(action.walker, 0);
    Vec3 ahead = scene_frame_world(patrol.character->frame).axis(2);
    // On failure neither the state nor the path parameters change, so the same step can try again
    // in a later frame.
    if (!curve_follower_start_to_grid(grid_of(action), action.curve, action.position, ahead,
                                      action_speed(action.walk_speed), 0, action.turn_radius, 0)) {
        patrol.character->frame->set(SceneFrame::hidden, true);
        return;
    }
    PatrolData& data = patrol.data();
    // A point's index serves as its parameter on the curve: nearest point 4 gives 4.0. Since
    // last_path_parameter moves too, the return planned after rejoining aims at this point and no
    // longer at the place where the patrol left its path.
    data.path_parameter = data.last_path_parameter = static_cast<f32>(nearest);
    data.path_position = point;
    set_out_for_path(patrol, patrol.kind.rejoining);
}

/// The direction of the path where the patrol left it.
static Vec2 direction_of_path(const Patrol& patrol) {
    Vec3 place, along{};
    point_curve_advance(patrol.action->path, patrol.data().last_path_parameter, place, &along, 0, 10);
    // Height is dropped before normalising, so that the result has length 1 on the ground: (0.6,
    // 0.8, 0) becomes (0.6, 0, 0) and then (1, 0).
    along.y = 0;
    normalise(along);
    return {along.x, along.z};
}

void patrol_plan_return(const Patrol& patrol, const Vec2* direction) {
    constexpr f32 search_radius = 3000;
    ActionRecord& action = *patrol.action;
    action_look_around(action);
    // This radius is fixed and does not depend on the awareness settings, unlike that of the other
    // searches.
    if (walker_path_near_point(action.walker, place_on_path(patrol), search_radius) != PathResult::found) {
        rejoin_at_nearest_point(patrol);
        return;
    }
    const Vec2 last_direction = direction ? *direction : direction_of_path(patrol);
    set_off_on_way(action, action.walk_speed, no_limit, &last_direction);
    set_out_for_path(patrol, patrol.kind.returning);
    event_post(*patrol_return_event, nullptr, 0);
}

/// Chases the hero again on its way back, when it comes across him.
static bool chase_again(const Patrol& patrol) {
    ActionRecord& action = *patrol.action;
    if (!(patrol.awareness & AwarenessFlag::ahead) || !hero_is_on_grid(patrol) || is_touched(patrol) ||
        !walker_motion_test_position(action.walker, action.position) || !patrol_notices_hero(patrol)) {
        return false;
    }
    patrol.data().walk_heading = action.heading;
    // If this fails, the way back is still in place, and patrol_return goes on along it in the
    // same frame.
    if (!plan_new_way(patrol, patrol.hero, &AwarenessSettings::front_range)) {
        return false;
    }
    action_play(*patrol.action, CharacterModel::run, PlayMode::loop);
    set_off_on_way(action, action.run_speed, 0, nullptr);
    action.state = patrol.kind.chasing;
    return true;
}

/// Whether its way back has ended at the edge of what the walker saw, with the path still beyond. Without having come
/// nearer, it would get no farther the next time either.
static bool has_way_left(const Patrol& patrol) {
    const ActionRecord& action = *patrol.action;
    const Vec3 goal = place_on_path(patrol);
    GridCell cell;
    // The way counts as unfinished only if the goal lies outside the window and the patrol has
    // come nearer by more than one cell. With cells of 50 and a centre 1000 from the goal, a
    // patrol at 900 plans again, since 950 is less than 1000. At 960 the sum is 1010, and it
    // resumes its path instead of trying for ever.
    return !walker_find_cell(action.walker, goal, cell) &&
           distance(action.position, goal) + grid_of(action)->cell_size < distance(action.walker->window_centre, goal);
}

/// Whether it has hardly left its path.
static bool is_on_path(const Patrol& patrol) {
    constexpr f32 reach = 5;
    const Vec3 apart = patrol.action->position - place_on_path(patrol);
    return length(Vec2{apart.x, apart.z}) < reach;
}

static void resume_path(const Patrol& patrol) {
    // Walking goes on from the place the patrol has come back to. The pause starts at 0, so for
    // the next 2 seconds it heeds no noise.
    patrol.data().path_parameter = patrol.data().last_path_parameter;
    patrol.action->pause_time = 0;
    patrol.action->state = patrol.kind.walking;
}

void patrol_return(const Patrol& patrol, bool heeds_noise) {
    ActionRecord& action = *patrol.action;
    if (heeds_noise) {
        patrol_heed_noise(patrol);
    }
    patrol_keep_playing(patrol, CharacterModel::walk);
    // This comes after the noise, so that seeing the hero replaces the alerted state.
    if (chase_again(patrol)) {
        return;
    }
    switch (character_step_walker(patrol.character, patrol.action, action.walker, 0)) {
        case WalkerRecord::arrived:
            if (has_way_left(patrol)) {
                action.state = patrol.kind.return_start;
            } else {
                resume_path(patrol);
            }
            break;
        case WalkerRecord::blocked:
            if (action.walker->blocker != *hero_actor && is_on_path(patrol)) {
                resume_path(patrol);  // it has rested beside somebody, and would turn from him for ever
            } else {
                action_turn_away(*patrol.action, 0);
            }
            break;
        default:
            // Running out of time also ends up here: the clock starts again and the way back is
            // not given up, whereas patrol_investigate changes its state.
            action.walker->elapsed_time = 0;
    }
}

void patrol_rejoin(Patrol& patrol) {
    patrol_keep_playing(patrol, CharacterModel::walk);
    if (character_step_curve(patrol.character, patrol.action)) {
        character_step_stop_animation(patrol.character, patrol.action);
        // The curve has only brought it onto the grid, so the rest of the way to the path is
        // planned from here.
        patrol.action->state = patrol.kind.return_start;
    }
}

}  // namespace title
