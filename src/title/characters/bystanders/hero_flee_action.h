// Runs a shy character that runs away from the hero and walks home again.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// ActionRecord data of a character that runs away from the hero and goes home again. More may follow.
struct HeroFleeData {
    Vec3 home;            // where it began
    Vec2 home_direction;  // x and z in which it looked there
};
static_assert(offsetof(HeroFleeData, home_direction) == 12);

/// Starts the shy action: remembers where the character began.
void hero_flee_action_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Runs a character that idles at its place, runs away when the hero comes near, and walks home again.
void hero_flee_action_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

}  // namespace title
