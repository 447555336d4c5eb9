// Lets green or blue ribbons wind upwards round a place and fade, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/ribbons/darkening_ribbons.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> coloured_ribbons_node_type{0x353960};
inline constexpr Ptr<u32> coloured_ribbons_users{0x353964};

}  // namespace title
