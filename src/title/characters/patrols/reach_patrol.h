// Runs the patrols that look for the hero, chase, and catch whoever is near and in front of them.
#pragma once

#include "guest/guest.h"
#include "title/characters/patrols/patrol.h"
#include "title/records.h"

namespace title {

/// ActionRecord data of a patrol that catches the hero when he is within reach. More may follow.
struct ReachPatrolData : PatrolData {
    u8 unknown_232[4];
    f32 alert_time;  // seconds since the last alert
    b8 has_caught;
    b8 has_second_voice;  // nothing reads it
    f32 line_time;        // nothing reads it
    u32 line_number;      // nothing reads it
};
static_assert(sizeof(ReachPatrolData) == 252);

/// Starts a patrol that catches by reach: puts it on its path, clears its timers and finds its place in the group.
void reach_patrol_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Runs a patrol that walks its path, looks where it saw or heard the hero, chases, and catches the hero in front of
/// it.
void reach_patrol_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

inline constexpr Ptr<Vec3> reach_alert_point{0x33EAC8};     // where alerted reach patrols go to look
inline constexpr Ptr<b8> reach_has_knocked_down{0x33EB38};  // a reach patrol has knocked the hero down

/// Squared distance within which a patrol catches the hero.
inline constexpr Number catch_distance_squared{0x206270, 22500};

}  // namespace title
