// Shows one of the two sets of objects that the levels of the duel have.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Show one set and hide the other; nothing happens in other levels.
void duel_scenery_show_second();
void duel_scenery_show_first();

inline constexpr Ptr<u16> duel_scenery{0x34A228};  // 0 or 1: which set shows

}  // namespace title
