// Runs a character that goes after the hero, attacks, and walks home when it loses the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// ActionRecord data of a character that runs after the hero and goes home again. More may follow.
struct HeroFollowData {
    Vec3 home;            // where it began
    Vec2 home_direction;  // x and z in which it looked there
    f32 goal_distance;    // that it wants to keep to the hero
};
static_assert(offsetof(HeroFollowData, goal_distance) == 20);

/// Starts the following action: remembers where the character began and how near it wants to come.
void hero_follow_action_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Runs a character that idles at its place, goes after the hero, attacks, and walks home when it loses the hero.
void hero_follow_action_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

}  // namespace title
