// Places the many small effects of a level, sharing one container where it can.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Adds an effect to a container that it shares with others, and returns null, or makes an object of its own.
Ptr<NamedObject> placed_effect_create(Ptr<NamedObject> source, Ptr<TypeChild> part);

inline constexpr Text flicker_class_name{0x1FC05C, "flicker"};  // the small flames, flickering sprites at points

/// Keeps the light sources of a level.
inline constexpr Text marked_points_class_name{0x1FC0B0, "points"};

inline constexpr Text own_effect_property{0x1FC0C0, "own"};    // above 0 the placement gets an object of its own
inline constexpr Text sprite_class_name{0x1FC1B4, "sprites"};  // first variant of the torch flames
inline constexpr Text placed_class_property{0x1FC1C0, "kind"};

}  // namespace title
