// Watches the objects in play each frame, offers context actions and starts the scripts of all events.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Lets the bindings of one object look for their events.
void event_pass_poll_object(Ptr<NamedObject> object);

/// Lets the bindings of all objects near the hero look for their events, offers the context actions that they ask for,
/// and starts the scripts of all posted events.
void event_pass_run();

inline constexpr Ptr<b8> prompt_3_is_wanted{0x331944};   // an event offers context action 3 in this pass
inline constexpr Ptr<b8> prompt_6_is_wanted{0x331990};   // an event offers context action 6 in this pass
inline constexpr Ptr<b8> prompt_37_is_wanted{0x3319A0};  // an event offers context action 37 in this pass
inline constexpr Ptr<b8> second_ledge_test{0x33E130};

}  // namespace title
