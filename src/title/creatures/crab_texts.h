// The texts of the image that crab reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> special_crab_name{0x204DC0};  // begins in another state than the others
inline constexpr Ptr<char> crab_volume_name{0x204DCC};   // its half sizes are probably the ranges of crab awareness
inline constexpr Ptr<char> crab_model_13_name{0x204DDC};
inline constexpr Ptr<char> crab_shoot_model_name{0x204DE8};
inline constexpr Ptr<char> crab_aim_wait_model_name{0x204DF4};
inline constexpr Ptr<char> crab_aim_model_name{0x204DFC};
inline constexpr Ptr<char> crab_landing_model_name{0x204E08};
inline constexpr Ptr<char> crab_second_hit_model_name{0x204E10};
inline constexpr Ptr<char> crab_tumble_model_name{0x204E28};
inline constexpr Ptr<char> crab_hit_model_name{0x204E30};
inline constexpr Ptr<char> crab_fidget_model_name{0x204E34};
inline constexpr Ptr<char> crab_idle_model_name{0x204E3C};

}  // namespace title
