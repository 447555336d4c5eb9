// Places the many small effects of a level, sharing one container where it can.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// 192 entries; 48 texts of at most three characters, 4 bytes apart; in level 20 they turn a sprite into the second
/// variant.
inline constexpr Ptr<const char> second_sprite_suffixes{0x1FC0E8};

/// Adds an effect placement to a shared container (0) or makes an object of its own and returns it.
inline constexpr Original<Ptr<NamedObject>(Ptr<NamedObject> source, Ptr<TypeChild> part)> placed_effect_create{
    0x00026A20};

}  // namespace title
