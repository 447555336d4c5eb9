// A character who interrupts his patrol to work with an object of his own.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Builds the class record of the object-handling character (class 4) with its walker and remembers where it stood.
inline constexpr Original<void(Ptr<ActorRecord> character)> object_handler_npc_create{0x00074A00};

/// Lets the character patrol, stop to work with an object of its own and go back to its patrol.
inline constexpr Original<void(Ptr<ActorRecord> character)> object_handler_npc_update{0x00074B20};

}  // namespace title
