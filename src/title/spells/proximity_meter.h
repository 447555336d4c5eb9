// Measures how near certain objects are to the hero and switches two effects by it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Sets the radii and marks of the proximity meter of the cutting spell.
void proximity_meter_init();

/// Lowers the meter module's count by one at level end.
void proximity_meter_shutdown();

/// Works out how near certain objects are to the hero. Two effects and a light tell him when they are.
void proximity_meter_update();

inline constexpr Ptr<f32> proximity_level{0x3470D8};      // 0 to 1, by what is near the hero
inline constexpr Ptr<b8> proximity_has_fallen{0x3470E0};  // to the threshold or below in this frame
inline constexpr Ptr<b8> proximity_has_risen{0x3470EC};   // above the threshold in this frame

}  // namespace title
