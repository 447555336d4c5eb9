// Lets a character idle and roam, chase the hero or face him, and react to hits.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// ActionRecord data of a character that idles, roams and chases the hero. More may follow.
struct RoamChaseData {
    f32 running_time;    // seconds since the last chase; begins at 10
    f32 hero_heading;    // heading towards the hero
    Vec3 hero_position;  // of his root frame
    Vec3 to_hero;        // from the character to hero_position
};
static_assert(offsetof(RoamChaseData, to_hero) == 20);

/// Begins the action and finds the place of the character in its group.
void roam_chase_action_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Lets the character walk on a curve to the nearest free cell of its grid, if there is one.
void roam_chase_action_start_curve(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Runs the action for one frame: the character idles, roams, chases the hero and reacts to hits.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> roam_chase_action_update{
    0x000C7A10};

}  // namespace title
