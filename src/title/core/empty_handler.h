// Lends the level's ready effects, draws the hero's reflection, and keeps the shadow textures and the objects' list
// objects.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Does nothing; stands wherever the title needs an empty entry or handler.
inline constexpr Original<void()> empty_handler{0x0013B0C0};

}  // namespace title
