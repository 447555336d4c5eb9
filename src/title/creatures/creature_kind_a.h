// Makes a creature of kind A and runs its action.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives a creature of kind A its controller with an action of type 15, a walker and its hit count.
inline constexpr Original<void(Ptr<ActorRecord> creature)> creature_kind_a_create{0x00066170};

/// Begins the action of a creature of kind A once its models are loaded, then runs it every frame.
inline constexpr Original<void(Ptr<ActorRecord> creature)> creature_kind_a_update{0x000661E0};

}  // namespace title
