// Lets scripts switch prepared groups of level objects on and off by name.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u16> duel_scenery{0x34A228};  // 0 or 1: which set of objects levels 29, 30, 66 and 67 show

/// 1: hero and companion show only as a ripple, and characters notice him from another distance.
inline constexpr Ptr<u32> hero_is_veiled{0x34FA20};

/// Lets hero and companion show only as a ripple, and takes that back.
void hero_veil_put_on();
void hero_veil_take_off();

/// Choose which set of objects levels 29, 30, 66 and 67 show; nothing happens in others.
void duel_scenery_show_second();
void duel_scenery_show_first();

}  // namespace title
