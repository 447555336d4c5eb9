// Measures how near certain objects are to the hero and switches two effects by it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Sets the radii and marks of the proximity meter of spell 5.
inline constexpr Original<void()> proximity_meter_init{0x000E4510};

/// Lowers the meter module's count by one at level end.
inline constexpr Original<void()> proximity_meter_shutdown{0x000E4580};

/// Works out how near certain objects are to the hero, and switches two effects and the global light flag when the
/// meter crosses its threshold.
inline constexpr Original<void()> proximity_meter_update{0x000E45A0};

}  // namespace title
