// Switches the eight effects that the hero carries off and on again when he goes through a door.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Switches the eight named effects of an owner off when the flag is set and on again when it is not.
inline constexpr Original<void(Ptr<NamedObject> owner, bool off)> carried_effects_set_off{0x000C2490};

}  // namespace title
