// Watches the objects in play each frame, offers context actions and starts the scripts of all events.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<bool> prompt_3_is_wanted{0x331944};   // an event offers context action 3 in this pass
inline constexpr Ptr<bool> prompt_6_is_wanted{0x331990};   // an event offers context action 6 in this pass
inline constexpr Ptr<bool> prompt_37_is_wanted{0x3319A0};  // an event offers context action 37 in this pass
inline constexpr Ptr<bool> second_ledge_test{0x33E130};

/// Runs the poll routines of the active bindings of one object.
inline constexpr Original<void(Ptr<NamedObject> object)> event_pass_poll_object{0x000546A0};

/// Polls the bindings of the objects in play, sets the offered context action and starts the scripts of all posted
/// events.
inline constexpr Original<void()> event_pass_run{0x00054700};

}  // namespace title
