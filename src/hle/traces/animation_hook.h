// Tells how much faster than the game the hero goes through doors.
#pragma once

#include "guest/guest.h"

namespace hle {

/// Factor of the rate of each animation that takes the hero through a door.
f32 door_speed();

}  // namespace hle
