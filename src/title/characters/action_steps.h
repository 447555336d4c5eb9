// What the actions of characters are made of: pauses, ways over the walk grid, turns on the spot, and how each frame
// and each character ends.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_animation.h"
#include "title/actors/character_model.h"
#include "title/models/animation/anim_play_record.h"
#include "title/records.h"
#include "title/system/case_table.h"

namespace title {

/// A character in one frame of its action.
struct ActionFrame {
    Ptr<ActorRecord> character;
    Ptr<ActionRecord> action;
    u32 noticed;  // AwarenessFlags
    Vec3 hero;    // where he is
};

/// What an action does in a state.
using ActionStep = StateStep<ActionState, const ActionFrame&>;

/// Where a character looks, as x and z.
Vec2 action_direction(Ptr<ActorRecord> character);

/// Tells whether the hero is so near that the character notices him.
bool action_notices_hero(const ActionFrame& frame);

/// How far the character sees the hero before it; 0 for one that does not look.
f32 action_sight_range(const ActionRecord& action);

/// How near the character wants to come to its goal: as far as it notices the hero in front, at least by its own size.
f32 action_goal_distance(const ActionRecord& action, const Vec2& half_size);

/// Begins a pause of random length.
void action_begin_pause(ActionRecord& action);

/// Lets the pause go on for a frame, and tells whether it is over.
bool action_pause_is_over(ActionRecord& action);

/// Begins a pause of a given length, counted by the game clock.
void action_begin_wait(ActionRecord& action, f64 seconds);

/// Plays one of the character's models.
void action_play(const ActionRecord& action, CharacterModel model, PlayMode mode, f32 fade = 0.2f);

// Ways over the walk grid.

/// Lets the walker look for ways from where the character stands. Its window comes along, or stays around the
/// character's home.
void action_look_around(const ActionRecord& action, bool window_comes_along = true);

inline void action_look_around_home(const ActionRecord& action) {
    action_look_around(action, false);
}

/// Finds a way from the hero and runs there; false when there is none.
bool action_run_away(const ActionFrame& frame, bool window_comes_along = true);

/// Finds a way to somewhere near and walks there; false when there is none.
bool action_roam(const ActionFrame& frame, f32 haste = 1, f32 time_limit = 10);

/// Tells whether the character would touch nobody else on its grid at a place.
bool action_has_room(Ptr<ActorRecord> character, const ActionRecord& action, const Vec3& place);

/// A property that is a speed; 0 for a character without it.
f32 action_speed(Ptr<f32> property);

/// The character stands, and gains speed anew when it walks on.
void action_halt(const ActionRecord& action);

/// Sends the character along the way that was found, to arrive in a direction if one is given. Without a speed it
/// stays.
void action_walk(const ActionRecord& action, f32 speed, f32 turn_radius, f32 time_limit,
                 const Vec2* direction = nullptr);

/// Starts a curve, `action->curve`, to the nearest free cell of the grid; false when there is none. By marks, the
/// character first looks for a marked place around it.
bool action_start_curve(const ActionFrame& frame, bool by_marks = false);

/// Starts a curve to a cell from which there is a way to the place; false when there is none.
bool action_start_curve_near(const ActionFrame& frame, const Vec3& place);

/// Lets the character follow its curve; true at the end.
bool action_follow_curve(const ActionFrame& frame, f32 fade = 0.2f);

/// Lets the time that the character has for its way begin anew.
void action_extend_time(const ActionRecord& action);

/// The character cannot go on: it turns to where there is room. What follows the turn depends on the action.
void action_turn_away(ActionRecord& action, u8 after_turn);

/// Turns the character toward a heading by a step, a number of the image with its negative. True when it looks there.
bool action_turn(ActionRecord& action, f32 heading, Ptr<const f32> step, Ptr<const f32> negative_step, f64 share = 1);

/// Goes on with the turn that `action_turn_away` began. True when it is done.
bool action_turn_on_spot(ActionRecord& action, f64 share = 1);

// Reactions to hits.

/// Lets a character that was hit get up, in the state `recovering` if it has an animation for that. True when it is up.
bool action_get_up(const ActionFrame& frame, ActionState recovering);

/// The character has got over a hit: it can be hit again, and goes on from a state with an animation.
void action_end_reaction(const ActionFrame& frame, ActionState next, CharacterModel model, PlayMode mode);

/// How long a character plays its defeat; `otherwise` when it has none of its own.
f32 action_defeat_time(Ptr<ActorRecord> character, f32 otherwise);

/// Plays the character's defeat and holds it until that is over.
void action_play_defeat(Ptr<ActorRecord> character, f32 otherwise);

/// Plays how the character falls and holds it until that is over, in the state `vanishing`.
void action_fall(const ActionFrame& frame, ActionState vanishing, CharacterModel model = CharacterModel::defeat);

/// Hides a defeated character when its hold is over, and begins its last state.
void action_vanish(const ActionFrame& frame, ActionState over);

// The end of a frame.

namespace ActionGrounds {
/// How a character stands.
enum ActionGround {
    none,     // at a height of its own
    upright,  // on the ground
    leaning,  // on the ground, and with it if the character does that
};
}  // namespace ActionGrounds
using ActionGrounds::ActionGround;

/// The character's place in the world as its action has it.
Mat4 action_matrix(Ptr<ActorRecord> character, const ActionRecord& action);

/// Puts the character where its action has it.
void action_place(Ptr<ActorRecord> character, ActionRecord& action, ActionGround ground);

/// Puts it there, but lets its height follow the ground by no more than a step; strictly, even where that drops off.
void action_place_by_steps(Ptr<ActorRecord> character, ActionRecord& action, f32 lift, f32 step, bool strictly);

/// Finds the character among those who stand on its grid, so that they can learn where it is.
void action_join_grid(Ptr<ActorRecord> character, ActionRecord& action);

/// Tells the others on the grid where the character is.
void action_tell_position(const ActionRecord& action);

/// Lets the character react to a hit, and tells the others where it is.
void action_end_frame(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Places the character first.
void action_end_frame(Ptr<ActorRecord> character, Ptr<ActionRecord> action, ActionGround ground);

}  // namespace title
