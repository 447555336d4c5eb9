// Lets level scripts send patrols back to their path or off to look at a place.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> facing_property{0x206870};  // direction in which a patrol stands at a single point

/// Puts a patrol that catches by touch back on its path with all its timers cleared.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> patrol_path_restart_contact_kind{
    0x000A6130};

/// Sends a patrol that catches by touch to its point to look at when it stands within the distance band of that point.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> patrol_path_lure_contact_kind{
    0x000A63B0};

/// Sets the direction in which a patrol with a one-point path stands.
inline constexpr Original<void(Ptr<ActionRecord> action, const Vec4& facing)> patrol_path_set_facing{0x000A6E20};

/// Puts a patrol that catches by reach back on its path with all its timers cleared.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> patrol_path_restart_reach_kind{
    0x000A8A40};

/// Sends a patrol that catches by reach to its point to look at when it stands within the distance band of that point.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> patrol_path_lure_reach_kind{
    0x000A8B60};

}  // namespace title
