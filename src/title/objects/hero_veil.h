// Lets hero and companion show only as a ripple while nobody may see them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Lets hero and companion show only as a ripple, and takes that back.
void hero_veil_put_on();
void hero_veil_take_off();

/// 1: hero and companion show only as a ripple, and characters notice him from another distance.
inline constexpr Ptr<u32> hero_is_veiled{0x34FA20};

inline constexpr Text companion_name{0x201B34, "member 1"};  // who goes with the hero

}  // namespace title
