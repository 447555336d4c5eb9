// Places the many small effects of a level, sharing one container where it can.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// 192 entries; 48 texts of at most three characters, 4 bytes apart; in level 20 they turn a sprite into the second
/// variant.
inline constexpr Ptr<const char> second_sprite_suffixes{0x1FC0E8};

/// Adds an effect to a container that it shares with others, and returns null, or makes an object of its own.
Ptr<NamedObject> placed_effect_create(Ptr<NamedObject> source, Ptr<TypeChild> part);

}  // namespace title
