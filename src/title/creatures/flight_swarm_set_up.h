// Prepares the flight course in which the hero chases a guide through a swarm.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Prepares course type 3 with its guide and its swarm of 45 objects.
inline constexpr Original<void(Ptr<char> guide_name, Ptr<char> path_name)> flight_course_3_set_up{0x0006CE50};

}  // namespace title
