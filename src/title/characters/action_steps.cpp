// Steps that many kinds of actions share.
#include "title/characters/action_steps.h"

#include <algorithm>
#include <limits>

#include "title/actors/action_record.h"
#include "title/actors/actor_contact.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_spatial_queries.h"
#include "title/actors/actor_transform.h"
#include "title/actors/character_model.h"
#include "title/actors/character_step.h"
#include "title/actors/hero_awareness.h"
#include "title/characters/bystanders/path_stroll.h"
#include "title/characters/hit_reaction.h"
#include "title/creatures/opponents/quake_creature_behaviour.h"
#include "title/maths/curve_path.h"
#include "title/maths/planar_maths.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/curve_follower.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_motion_block.h"
#include "title/navigation/walker_path_search.h"
#include "title/navigation/walker_placement.h"
#include "title/navigation/walker_record.h"
#include "title/objects/named_object_properties.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace title {

// Takes the third axis of the character's world frame and drops its height before the length is
// made 1, so a character that leans on a slope still gets a direction of full length on the
// ground.
Vec2 action_direction(Ptr<ActorRecord> character) {
    const Vec3& ahead = scene_frame_world(character->frame).axis(2);
    return normalised(Vec2{ahead.x, ahead.z});
}

// Reads the flags that the caller put into the frame and does not look for the hero again. Either
// of the two bits is enough.
bool action_notices_hero(const ActionFrame& frame) {
    return frame.noticed & (AwarenessFlag::ahead | AwarenessFlag::heard);
}

f32 action_sight_range(const ActionRecord& action) {
    return action.awareness ? action.awareness->front_range : 0;
}

// Without awareness the sight range is 0 and the character's own size decides: a half size of 30
// by 40 gives 50. With a sight range of 200 the result is 200.
f32 action_goal_distance(const ActionRecord& action, const Vec2& half_size) {
    return std::max(action_sight_range(action), static_cast<f32>(length(half_size)));
}

// This pause counts up from 0, while `action_begin_wait` starts at the game clock. A shortest
// pause of 2, a spread of 3 and a random number of 0.5 put the end at 3.5.
void action_begin_pause(ActionRecord& action) {
    action.pause_time = 0;
    action.pause_end = static_cast<f32>(action.shortest_pause + random_f32() * action.pause_spread);
}

// Adds the frame's duration before it compares, so it has to be called once a frame; a second call
// in the same frame would shorten the pause.
bool action_pause_is_over(ActionRecord& action) {
    action.pause_time = static_cast<f32>(action.pause_time + *frame_duration);
    return action.pause_time > action.pause_end;
}

// Both numbers lie on the game clock: at 100, a wait of 2 seconds gives a `pause_time` of 100 and
// a `pause_end` of 102. `pause_time` does not follow the clock by itself, so the waiting state
// must add each frame's duration.
void action_begin_wait(ActionRecord& action, f64 seconds) {
    action.pause_time = *game_clock;
    action.pause_end = static_cast<f32>(*game_clock + seconds);
}

void action_play(const ActionRecord& action, CharacterModel model, PlayMode mode, f32 fade) {
    character_model_play(character_model(action, model), mode, fade);
}

// The rebuild comes last, after the position and the centre are set. When the window does not come
// along, its centre stays where it was, but the search still starts at the character. The walker
// is not tested for null here, so callers must have one.
void action_look_around(const ActionRecord& action, bool window_comes_along) {
    walker_set_grid_position(action.walker, action.position);
    if (window_comes_along) {
        walker_set_window_centre(action.walker, action.position);
    }
    walker_rebuild_window(action.walker, 1);
}

// True means that a way was found, not that the character moves: without a run speed `action_walk`
// gets 0 and ends the motion. When the search fails, `action_walk` is not reached.
bool action_run_away(const ActionFrame& frame, bool window_comes_along) {
    const ActionRecord& action = *frame.action;
    action_look_around(action, window_comes_along);
    if (character_step_find_escape(frame.character, frame.action, action.position, frame.hero) != PathResult::found) {
        return false;
    }
    action_walk(action, action_speed(action.run_speed), action.turn_radius, 0.5f);
    return true;
}

bool action_roam(const ActionFrame& frame, f32 haste, f32 time_limit) {
    const ActionRecord& action = *frame.action;
    action_look_around(action);
    if (walker_path_random_distance(action.walker, action.position) != PathResult::found) {
        return false;
    }
    // The haste changes the speed alone: a walk speed of 100 and a haste of 2 give 200, while the
    // turn radius is half the action's own either way.
    action_walk(action, action_speed(action.walk_speed) * haste, action.turn_radius * 0.5f, time_limit);
    return true;
}

// The walker's window names the grid to search, so a character without a walker gets false. The
// push that the search works out is dropped.
bool action_has_room(Ptr<ActorRecord> character, const ActionRecord& action, const Vec3& place) {
    Vec3 push{};
    return action.walker && !actor_contact_find_occupant(character, action.walker->window.grid, place, &push, nullptr);
}

f32 action_speed(Ptr<f32> property) {
    return property ? *property : 0;
}

void action_halt(const ActionRecord& action) {
    if (action.walker) {
        action.walker->speed_factor = 0;
    }
}

// A speed of 0, which `action_speed` gives for a missing property, ends the walker's motion
// instead of starting one. Unlike `action_halt`, this does not test whether there is a walker.
void action_walk(const ActionRecord& action, f32 speed, f32 turn_radius, f32 time_limit, const Vec2* direction) {
    if (speed > 0) {
        walker_motion_set_heading(action.walker, speed, *frame_duration, turn_radius, time_limit, direction);
    } else {
        walker_motion_finish(action.walker);
    }
}

bool action_start_curve(const ActionFrame& frame, bool by_marks) {
    ActionRecord& action = *frame.action;
    const f32 speed = action_speed(action.walk_speed);
    if (!action.walker || speed <= 0) {
        return false;
    }
    CurveFollower& curve = action.curve;
    Vec3 ahead = scene_frame_world(frame.character->frame).axis(2);
    // The grid is tried when marks are not wanted or gave no curve, because the test stops at the
    // first success. Both attempts write into the same `action.curve`.
    const bool is_started = (by_marks && curve_follower_start_from_box(frame.character, curve, action.position, ahead,
                                                                       speed, 0, action.turn_radius, 0)) ||
                            curve_follower_start_to_grid(action.walker->window.grid, curve, action.position, ahead,
                                                         speed, 0, action.turn_radius, 0);
    if (!is_started) {
        return false;
    }
    // Comes after the curve has started, so that a failed start leaves the walker's motion as it
    // was.
    action_walk(action, speed, action.turn_radius * 0.5f, 0.5f);
    return true;
}

// Puts the window around the place, while the curve still begins at the character. The window
// stays there afterwards, even on failure; `action_look_around` brings it back by default,
// `action_look_around_home` does not.
bool action_start_curve_near(const ActionFrame& frame, const Vec3& place) {
    ActionRecord& action = *frame.action;
    walker_set_window_centre(action.walker, place);
    walker_set_grid_position(action.walker, place);
    walker_rebuild_window(action.walker, 0);
    const f32 speed = action_speed(action.walk_speed);
    Vec3 ahead = scene_frame_world(frame.character->frame).axis(2);
    return speed > 0 && curve_follower_start_to_window(action.walker, action.curve, action.position, ahead, speed, 0,
                                                       action.turn_radius, 0);
}

bool action_follow_curve(const ActionFrame& frame, f32 fade) {
    // An animation that plays once can end while the curve still goes on; the walk takes over
    // then.
    if (!actor_is_animated(frame.character)) {
        action_play(*frame.action, CharacterModel::walk, PlayMode::loop, fade);
    }
    return character_step_curve(frame.character, frame.action);
}

void action_extend_time(const ActionRecord& action) {
    if (action.walker) {
        action.walker->elapsed_time = 0;
    }
}

// Needs a walker, whose push gives the free direction. The character's update then has to call
// `action_turn_on_spot` in the state `turning` until that returns true.
void action_turn_away(ActionRecord& action, u8 after_turn) {
    const Vec3& free = action.walker->push_direction;
    action.state = ActionState::turning;
    action.turn_heading = heading_of(free);
    action.after_turn = after_turn;
}

// With a step of 0.2 and 0.5 to go, two calls add 0.2 each; the third finds 0.1 left, sets the
// heading exactly and returns true. A share below 1 shrinks the angle before the test, so the turn
// ends sooner: with 0.5, a rest of up to 0.4 is closed in one jump.
bool action_turn(ActionRecord& action, f32 heading, Ptr<const f32> step, Ptr<const f32> negative_step, f64 share) {
    const f64 angle = planar_angle_difference(action.heading, heading) * share;
    if (angle > *step) {
        action.heading = static_cast<f32>(action.heading + *step);
    } else if (angle < *negative_step) {
        // `negative_step` is just the limit of the test; the amount taken off is `step`. The two
        // must stay each other's negative for both directions to turn alike.
        action.heading = static_cast<f32>(action.heading - *step);
    } else {
        action.heading = heading;
        return true;
    }
    return false;
}

bool action_turn_on_spot(ActionRecord& action, f64 share) {
    const bool is_done = action_turn(action, action.turn_heading, turn_step, negative_turn_step, share);
    if (is_done) {
        action_halt(action);
    }
    return is_done;
}

namespace {

/// Animation at the end of a character, as a property has it.
struct DefeatFrames {
    // The struct is laid over the bytes of the property, so the order and sizes of its three
    // fields must stay as they are.
    u32 first;
    u32 last;
    f32 rate;  // frames a second
};

Ptr<DefeatFrames> defeat_frames(Ptr<ActorRecord> character) {
    return named_object_get_property(character, defeat_frames_property).as<DefeatFrames>();
}

}  // namespace

// Frames 10 to 40 at a rate of 15 last 2 seconds. The order is tested first because the unsigned
// difference would wrap, and the rate because it divides. Equal frames count as valid and give 0,
// not `otherwise`.
f32 action_defeat_time(Ptr<ActorRecord> character, f32 otherwise) {
    const Ptr<DefeatFrames> frames = defeat_frames(character);
    const bool has_time = frames && frames->last >= frames->first && frames->rate > 0;
    return has_time ? static_cast<f32>(frames->last - frames->first) / frames->rate : otherwise;
}

void action_play_defeat(Ptr<ActorRecord> character, f32 otherwise) {
    if (const Ptr<DefeatFrames> frames = defeat_frames(character)) {
        multi_part_def_swap_and_play(character->models, PlayMode::once, frames->first, frames->last, frames->rate,
                                     0.2f);
    }
    // The hold starts even when there is no animation to play, so that the defeat still takes its
    // time.
    actor_hold_start(character->message, action_defeat_time(character, otherwise), 1, 1);
}

// Meant to be called each frame, before and during `recovering`. It waits for the running
// animation, then plays the recovery and changes the state; once that has ended too, the state
// shows that nothing is left to play. Without a recovery model it returns true after the first
// wait.
bool action_get_up(const ActionFrame& frame, ActionState recovering) {
    ActionRecord& action = *frame.action;
    if (actor_is_animated(frame.character)) {
        return false;
    }
    if (action.state == recovering || !character_model(action, CharacterModel::recover).model) {
        return true;
    }
    action_play(action, CharacterModel::recover, PlayMode::once);
    action.state = recovering;
    return false;
}

void action_end_reaction(const ActionFrame& frame, ActionState next, CharacterModel model, PlayMode mode) {
    action_play(*frame.action, model, mode);
    frame.action->state = next;
    frame.character->message.is_held = false;
}

// The hold is as long as the model's animation, so `action_vanish`, which waits for the hold to
// end, does not hide the character halfway through its fall.
void action_fall(const ActionFrame& frame, ActionState vanishing, CharacterModel model) {
    action_play(*frame.action, model, PlayMode::once);
    actor_hold_start(frame.character->message, character_model_duration(character_model(*frame.action, model)), 1, 1);
    frame.action->state = vanishing;
}

void action_vanish(const ActionFrame& frame, ActionState over) {
    if (!frame.character->message.is_held) {
        scene_frame_set_visible(frame.character->frame, false);
        frame.action->state = over;
    }
}

// Just x and z of the volume's centre take part; its height is passed as 0.
Mat4 action_matrix(Ptr<ActorRecord> character, const ActionRecord& action) {
    const Vec3& centre = character->volume.centre;
    Mat4 matrix;
    actor_transform_build(matrix, {centre.x, 0, centre.z}, action.position, action.heading, &action.up);
    return matrix;
}

// With `none`, the height in `action.position` is used as it is and the ground is not asked. The
// frame is moved last, once the matrix has been aligned.
void action_place(Ptr<ActorRecord> character, ActionRecord& action, ActionGround ground) {
    Mat4 place = action_matrix(character, action);
    if (ground != ActionGround::none) {
        // Leaning takes both the caller's wish and a character that tilts; otherwise the ground is
        // followed without `action.up` and with a tilt step of 0.
        const bool leans = ground == ActionGround::leaning && action.tilts;
        actor_ground_align(character, place, action.position, action.lift, leans ? &action.up : nullptr, 0,
                           leans ? action.tilt_step : 0);
    }
    scene_frame_move(character->frame, place);
}

void action_place_by_steps(Ptr<ActorRecord> character, ActionRecord& action, f32 lift, f32 step, bool strictly) {
    Mat4 place = action_matrix(character, action);
    if (strictly) {
        actor_ground_align_strict(character, place, action.position, lift, nullptr, step, 0);
    } else {
        actor_ground_align(character, place, action.position, lift, nullptr, step, 0);
    }
    scene_frame_move(character->frame, place);
}

// The index is looked up once and kept, so it holds for as long as the grid's obstacles keep their
// order. -1 stands for a character without a walker, and `action_tell_position` skips it.
void action_join_grid(Ptr<ActorRecord> character, ActionRecord& action) {
    action.obstacle_index = action.walker ? nav_grid_find_obstacle(action.walker->window.grid, character) : s8{-1};
}

void action_tell_position(const ActionRecord& action) {
    if (action.obstacle_index >= 0 && action.walker) {
        const NavGrid& grid = *action.walker->window.grid;
        // Keeps the write inside the array: with 5 obstacles, an index of 5 is skipped. The cast
        // is sound because negative numbers were sorted out before.
        if (static_cast<u32>(action.obstacle_index) < grid.obstacle_count) {
            grid.obstacles[action.obstacle_index].position = action.position;
        }
    }
}

// The hit comes first, so that a position changed by the reaction is the one the others learn.
void action_end_frame(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    if (character->message.is_pending) {
        hit_reaction_handle(character, action);
    }
    action_tell_position(*action);
}

// The frame is placed before the hit is handled, so a position changed by the reaction reaches the
// frame at the next placing.
void action_end_frame(Ptr<ActorRecord> character, Ptr<ActionRecord> action, ActionGround ground) {
    action_place(character, *action, ground);
    action_end_frame(character, action);
}

}  // namespace title
