// Loads the texts of the notices that the hero's pickups show.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Looks up the seven texts of the hero's pickup notices and keeps a copy of their keys.
inline constexpr Original<void()> hero_notice_texts_load{0x0007D2F0};

}  // namespace title
