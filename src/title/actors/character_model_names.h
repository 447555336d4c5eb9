// What the names of the models of characters and props end in.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Text stand_suffix{0x20448C, "stand"};
inline constexpr Text strike_suffix{0x204930, "h1"};
inline constexpr Text recover_suffix{0x204E18, "recover"};
inline constexpr Text lunge_suffix{0x2055E8, "h2"};
inline constexpr Text lunge_2_suffix{0x20705C, "h3"};
inline constexpr Text extra_1_suffix{0x207034, "extra 1"};
inline constexpr Text extra_2_suffix{0x20702C, "extra 2"};
inline constexpr Text take_up_suffix{0x205744, "up"};
inline constexpr Text walk_suffix{0x204A7C, "walk"};
inline constexpr Text run_suffix{0x204E04, "run"};  // also the ninth model of the crab
inline constexpr Text hit_suffix{0x205704, "hit"};
inline constexpr Text stun_suffix{0x20574C, "stun"};  // plays for five seconds
inline constexpr Text launch_suffix{0x207090, "launch"};

}  // namespace title
