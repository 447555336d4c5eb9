// Makes the effect classes of family A available while a level runs.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Registers the ten effect classes of family A and adds its twelve effect names to the name list.
inline constexpr Original<void()> effect_family_a_init{0x000E4E70};

/// Releases the ten effect classes of family A in the reverse order.
inline constexpr Original<void()> effect_family_a_shutdown{0x000E4ED0};

}  // namespace title
