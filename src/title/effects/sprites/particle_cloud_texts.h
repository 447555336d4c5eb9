// The texts of the image that particle_clouds reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> particle_kind_1_name{0x20C43C};  // a kind of particles, as the next thirteen
inline constexpr Ptr<char> particle_kind_2_name{0x20C448};
inline constexpr Ptr<char> particle_kind_3_name{0x20C45C};
inline constexpr Ptr<char> particle_kind_4_name{0x20C474};
inline constexpr Ptr<char> particle_kind_5_name{0x20C488};
inline constexpr Ptr<char> particle_kind_6_name{0x20C498};
inline constexpr Ptr<char> particle_kind_7_name{0x20C4A4};
inline constexpr Ptr<char> particle_kind_8_name{0x20C4B4};
inline constexpr Ptr<char> particle_kind_9_name{0x20C4C4};
inline constexpr Ptr<char> particle_kind_10_name{0x20C4D4};
inline constexpr Ptr<char> particle_kind_11_name{0x20C4E4};
inline constexpr Ptr<char> particle_kind_12_name{0x20C4F4};
inline constexpr Ptr<char> particle_kind_13_name{0x20C500};
inline constexpr Ptr<char> particle_kind_14_name{0x20C510};

}  // namespace title
