// How characters chase the hero, lunge at him and strike.
#pragma once

#include "guest/guest.h"
#include "title/characters/action_steps.h"
#include "title/records.h"

namespace title {

/// The states of a chase in an action.
struct ActionChase {
    ActionState chasing;
    ActionState lunge_start;
    ActionState strike_start;
    ActionState lost;
};

/// Looks around for a way to the hero, or to a place within reach of him; false when there is none.
bool action_find_hero(const ActionFrame& frame, f32 reach);

/// Runs after the hero, if there is a way to him or to a place within reach of him.
bool action_run_after_hero(const ActionFrame& frame, const ActionChase& chase, f32 reach);

/// The same without looking around again, and so that the character looks at the hero when it arrives.
bool action_run_to_hero(const ActionFrame& frame, f32 reach);

/// Goes on along the way that was found last, running or at another speed; at speed 0 the character stays.
void action_run_towards_hero(const ActionFrame& frame);
void action_go_towards_hero(const ActionFrame& frame, f32 speed);

/// Lets the character run after the hero for a frame. It lunges or strikes when he is before it, and may give up.
void action_chase(const ActionFrame& frame, const ActionChase& chase, f32 reach, bool gives_up);

/// The first half of action_chase: what the character does when it sees the hero. False when it stops to strike.
bool action_runs_on(const ActionFrame& frame, const ActionChase& chase, bool gives_up);

/// Hits the hero if he is where the character strikes.
void action_strike(const ActionFrame& frame);

/// Lets the character strike for a frame, turning to the hero. Then it strikes again or runs on.
void action_strike_at_hero(const ActionFrame& frame, const ActionChase& chase);

/// Lets a running character leap at the hero, and moves it on for a frame unless something is in its way. Then it runs
/// on.
void action_start_lunge(const ActionFrame& frame);
void action_lunge(const ActionFrame& frame, const ActionChase& chase);

/// Where a leaping character would be in the next frame.
Vec3 action_lunge_step(const ActionFrame& frame);

/// Radians by which a striking character turns in a frame.
inline constexpr Number strike_turn_step{0x1FAC38, 0.1};
inline constexpr Number negative_strike_turn_step{0x205070, -0.1};

}  // namespace title
