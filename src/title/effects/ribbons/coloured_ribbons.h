// Lets green or blue ribbons wind upwards round a place and fade, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> coloured_ribbons_node_type{0x353960};

}  // namespace title
