// A list of effect names in which each name stands once.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Empties the list of effect names.
inline constexpr Original<void()> effect_name_list_reset{0x0013F970};

/// Appends an effect name; returns 0 and adds nothing when the same name is already listed.
inline constexpr Original<Ptr<EffectNameEntry>(Ptr<EffectNameEntry> entry)> effect_name_list_add{0x0013F980};

/// Returns the first listed entry of that name, ignoring case, or 0.
inline constexpr Original<Ptr<EffectNameEntry>(Ptr<char> name)> effect_name_list_find{0x0013FA00};

}  // namespace title
