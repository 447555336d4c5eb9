// Throws small textured squares up from marked frames of a level, again and again.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Loads the texture and ties up to sixty squares to numbered frames of the level; the variant chooses the numbers.
/// Nothing when already set up.
inline constexpr Original<void(bool variant)> effect_a13_set_up{0x000FC780};

/// Releases the texture and the squares.
inline constexpr Original<void()> effect_a13_release{0x000FC9E0};

/// Draws every square and moves it on; a fallen one is thrown again from its frame.
inline constexpr Original<void()> effect_a13_draw{0x000FCA20};

}  // namespace title
