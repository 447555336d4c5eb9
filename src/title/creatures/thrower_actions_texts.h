// The texts of the image that thrower_actions reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

// Names places in the guest's memory that hold the thrower's texts: the strike volumes, the
// suffixes of the helpers' models and marker, and two object names. A constant here is an address
// with no text of its own, so it depends on the image being laid out as these numbers say. The
// entries stand in rising address order, not in the order of their numbers.
inline constexpr Ptr<char> thrower_strike_volume_17{0x204534};
inline constexpr Ptr<char> thrower_strike_volume_16{0x204540};
inline constexpr Ptr<char> thrower_strike_volume_15{0x20454C};
inline constexpr Ptr<char> thrower_strike_volume_14{0x204558};
inline constexpr Ptr<char> thrower_strike_volume_1{0x204580};  // tried in this order
inline constexpr Ptr<char> helper_model_11_suffix{0x20467C};
inline constexpr Ptr<char> helper_model_10_suffix{0x204688};
inline constexpr Ptr<char> thrower_marker_suffix{0x207C18};  // behind the thrower's name
inline constexpr Ptr<char> helper_model_9_suffix{0x207C38};
inline constexpr Ptr<char> helper_model_8_suffix{0x207C44};
inline constexpr Ptr<char> helper_model_7_suffix{0x207C50};
// From here to volume 2 the texts start 12 bytes apart (0x207C5C, 0x207C68 and so on), which
// leaves room for 11 characters and the terminator.
inline constexpr Ptr<char> thrower_strike_volume_13{0x207C5C};
inline constexpr Ptr<char> thrower_strike_volume_12{0x207C68};
inline constexpr Ptr<char> thrower_strike_volume_11{0x207C74};
inline constexpr Ptr<char> thrower_strike_volume_10{0x207C80};
inline constexpr Ptr<char> thrower_strike_volume_9{0x207C8C};
inline constexpr Ptr<char> thrower_strike_volume_8{0x207C98};
inline constexpr Ptr<char> thrower_strike_volume_7{0x207CA4};
inline constexpr Ptr<char> thrower_strike_volume_6{0x207CB0};
inline constexpr Ptr<char> thrower_strike_volume_5{0x207CBC};
inline constexpr Ptr<char> thrower_strike_volume_4{0x207CC8};
inline constexpr Ptr<char> thrower_strike_volume_3{0x207CD4};
inline constexpr Ptr<char> thrower_strike_volume_2{0x207CE0};
inline constexpr Ptr<char> thrower_2_name{0x207CEC};
inline constexpr Ptr<char> thrower_1_name{0x207D10};  // the level's thrower has one of two names

}  // namespace title
