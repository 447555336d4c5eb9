// Lets level scripts send patrols back to their path or off to look at a place.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Puts a patrol that catches by touch back on its path with all its timers cleared.
void patrol_path_restart_contact_kind(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Sends a patrol that catches by touch to its point to look at when it stands within the distance band of that point.
void patrol_path_lure_contact_kind(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Sets the direction in which a patrol with a one-point path stands.
void patrol_path_set_facing(Ptr<ActionRecord> action, const Vec4& facing);

/// Puts a patrol that catches by reach back on its path with all its timers cleared.
void patrol_path_restart_reach_kind(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Sends a patrol that catches by reach to its point to look at when it stands within the distance band of that point.
void patrol_path_lure_reach_kind(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

}  // namespace title
