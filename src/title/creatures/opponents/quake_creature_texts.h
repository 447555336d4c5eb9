// The texts of the image that quake_creature reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> quake_model_10_suffix{0x205610};
inline constexpr Ptr<char> quake_model_11_suffix{0x20732C};
inline constexpr Ptr<char> quake_zone_name{0x207334};  // volume of the root object's type
inline constexpr Ptr<char> quake_pause_suffix{0x207348};
inline constexpr Ptr<char> quake_emitter_2_suffix{0x207354};

/// Behind the creature's name: particles that are stopped at the start.
inline constexpr Ptr<char> quake_emitter_1_suffix{0x20736C};

inline constexpr Ptr<char> quake_station_4_name{0x207388};  // object of the second night
inline constexpr Ptr<char> quake_station_3_name{0x207398};  // object of the second night
inline constexpr Ptr<char> quake_station_2_name{0x2073A8};  // object of the second night
inline constexpr Ptr<char> quake_station_1_name{0x2073B8};  // object of the second night
inline constexpr Ptr<char> quake_ring_suffix{0x2073D0};     // behind the creature's name: its ring effect
inline constexpr Ptr<char> quake_hit_ground_suffix{0x2073E0};
inline constexpr Ptr<char> quake_model_9_suffix{0x2073EC};
inline constexpr Ptr<char> quake_model_5_suffix{0x2073F0};
inline constexpr Ptr<char> quake_model_7_suffix{0x2073F8};
inline constexpr Ptr<char> quake_model_6_suffix{0x207400};  // by the place in QuakeCreatureRecord.models
inline constexpr Ptr<char> quake_reaction_suffix{0x207408};

/// Model of the stamp: stands, as the next ones, behind the character's model name.
inline constexpr Ptr<char> quake_stamp_suffix{0x207410};

}  // namespace title
