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

/// Begins the action with states from 210 and finds the place of the character in its group.
void roam_chase_action_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Starts a curve to the nearest walkable grid cell with its walking animation and enters state 233 when there is one.
void roam_chase_action_start_curve(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Per-frame update of the action with states 210 to 233 and 285: idles, roams, chases the hero and reacts to hits.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> roam_chase_action_update{
    0x000C7A10};

}  // namespace title
