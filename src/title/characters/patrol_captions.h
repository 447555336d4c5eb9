// Looks up, at level start, the lines that patrols speak.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Looks up the spoken lines of the patrols that catch by touch and copies their keys.
inline constexpr Original<void()> patrol_captions_load_contact_kind{0x000A6490};

/// Looks up the spoken lines of the patrols that catch by reach and copies their keys.
inline constexpr Original<void()> patrol_captions_load_reach_kind{0x000A8BE0};

}  // namespace title
