// Runs the patrols that look for the hero, chase, and catch whoever is near and in front of them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// ActionRecord data of a patrol that catches the hero when he is within reach. More may follow.
struct ReachPatrolData {
    f32 walk_heading;         // heading when it left its path; nothing reads it
    Vec3 path_position;       // last position on the path
    f32 path_parameter;       // point number and fraction
    f32 last_path_parameter;  // at which it comes back to the path
    u8 unknown_24[200];
    u32 heard_count;  // frames in which it heard the hero; it reacts from the sixth on
    f32 heard_time;   // seconds since it last heard him
    u8 unknown_232[4];
    f32 alert_time;  // seconds since the last alert
    bool has_caught;
    bool has_second_voice;  // nothing reads it
    f32 line_time;          // seconds since its line began
    u32 line_number;        // speech_count when its line began
};
static_assert(offsetof(ReachPatrolData, line_number) == 248);

inline constexpr Ptr<Vec3> reach_alert_point{0x33EAC8};       // where alerted reach patrols go to look
inline constexpr Ptr<bool> reach_has_knocked_down{0x33EB38};  // a reach patrol has knocked the hero down

/// Squared distance within which a patrol catches the hero.
inline constexpr Ptr<const f32> catch_distance_squared{0x206270};

/// Starts a patrol that catches by reach: puts it on its path, clears its timers and finds its place in the group.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> reach_patrol_enter{0x000A8F70};

/// Runs a patrol that walks its path, looks where it saw or heard the hero, chases, and catches the hero in front of
/// it.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> reach_patrol_update{0x000A90D0};

}  // namespace title
