// What the names of the models of characters and props end in.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> stand_suffix{0x20448C};
inline constexpr Ptr<char> strike_suffix{0x204930};
inline constexpr Ptr<char> recover_suffix{0x204E18};
inline constexpr Ptr<char> lunge_suffix{0x2055E8};
inline constexpr Ptr<char> lunge_2_suffix{0x20705C};
inline constexpr Ptr<char> extra_1_suffix{0x207034};
inline constexpr Ptr<char> extra_2_suffix{0x20702C};
inline constexpr Ptr<char> take_up_suffix{0x205744};
inline constexpr Ptr<char> walk_suffix{0x204A7C};
inline constexpr Ptr<char> run_suffix{0x204E04};  // also the ninth model of the crab
inline constexpr Ptr<char> defeat_suffix{0x205604};
inline constexpr Ptr<char> hit_suffix{0x205704};
inline constexpr Ptr<char> stun_suffix{0x20574C};  // plays for five seconds
inline constexpr Ptr<char> catch_suffix{0x20703C};
inline constexpr Ptr<char> idle_3_suffix{0x207044};
inline constexpr Ptr<char> idle_2_suffix{0x20704C};
inline constexpr Ptr<char> idle_1_suffix{0x207054};
inline constexpr Ptr<char> turn_2_suffix{0x20706C};  // away from the first axis of its frame
inline constexpr Ptr<char> turn_1_suffix{0x207080};  // towards the first axis of its frame
inline constexpr Ptr<char> launch_suffix{0x207090};
inline constexpr Ptr<char> look_suffix{0x20709C};  // on the way to where a patrol noticed the hero
inline constexpr Ptr<char> notice_suffix{0x2070A8};

}  // namespace title
