// The texts of the image that named_effects reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> sixth_prepared_effect_class{0x20A3EC};  // effect class
inline constexpr Ptr<char> fifth_prepared_effect_class{0x20C86C};  // effect class
inline constexpr Ptr<char> fourth_prepared_effect_name{0x20C87C};  // also of the sixth one
inline constexpr Ptr<char> third_prepared_effect_name{0x20C884};   // also of the fifth one
inline constexpr Ptr<char> second_prepared_effect_name{0x20C88C};
inline constexpr Ptr<char> prepared_effect_class{0x20C894};  // effect class; of the first four prepared effects
inline constexpr Ptr<char> first_prepared_effect_name{0x20C8A4};

/// Eight characters before the names of effects that lie in the level.
inline constexpr Ptr<char> placed_effect_prefix{0x20C8AC};

inline constexpr Ptr<char> found_effect_6_name{0x20C8B8};
inline constexpr Ptr<char> found_effect_5_name{0x20C8CC};
inline constexpr Ptr<char> found_effect_2_name{0x20C8E0};
inline constexpr Ptr<char> found_effect_3_name{0x20C8F4};
inline constexpr Ptr<char> found_effect_4_name{0x20C908};
inline constexpr Ptr<char> found_effect_1_name{0x20C91C};  // behind placed_effect_prefix

}  // namespace title
