// Measures how near certain objects are to the hero and switches two effects by it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<f32> proximity_level{0x3470D8};               // 0 to 1, by what is near the hero
inline constexpr Ptr<f32> last_proximity{0x3470DC};                // at the start of the frame
inline constexpr Ptr<b8> proximity_has_fallen{0x3470E0};           // to the threshold or below in this frame
inline constexpr Ptr<f32> proximity_meter_inner_radius{0x3470E4};  // an object this near fills the meter
inline constexpr Ptr<f32> proximity_meter_outer_radius{0x3470E8};  // objects beyond do not count
inline constexpr Ptr<b8> proximity_has_risen{0x3470EC};            // above the threshold in this frame
inline constexpr Ptr<f32> proximity_meter_users{0x3470F0};         // a count kept as a float
inline constexpr Ptr<u32> proximity_is_high{0x34E620};             // lets the lights of the level change

inline constexpr Ptr<char> second_meter_effect_name{0x20A790};  // switched when the meter crosses its threshold
inline constexpr Ptr<char> first_meter_effect_name{0x20A7A8};   // switched when the meter crosses its threshold

/// Sets the radii and marks of the proximity meter of the cutting spell.
void proximity_meter_init();

/// Lowers the meter module's count by one at level end.
void proximity_meter_shutdown();

/// Works out how near certain objects are to the hero, and switches two effects and the global light flag when the
/// meter crosses its threshold.
void proximity_meter_update();

}  // namespace title
