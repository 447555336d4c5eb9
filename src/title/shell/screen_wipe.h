// Covers the screen with a growing rectangle between scenes and fades it out again.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Sets the screen wipe idle and makes its material on first use.
inline constexpr Original<void()> screen_wipe_create{0x0013FA40};

/// Drops a use of the screen wipe and releases its material with the last one.
inline constexpr Original<void()> screen_wipe_release{0x0013FA80};

/// Starts a wipe that grows from a point of the screen, with or without its texture.
inline constexpr Original<void(f32 x, f32 y, f32 unused, u32 textured)> screen_wipe_start{0x0013FAA0};

/// Starts fading the wipe out.
inline constexpr Original<void()> screen_wipe_fade{0x0013FAF0};

/// Starts fading the wipe out from part of the way.
inline constexpr Original<void(f32 unused, f32 value)> screen_wipe_fade_from{0x0013FB10};

/// Moves the wipe on by the frame time and draws it over the screen.
inline constexpr Original<void()> screen_wipe_draw{0x0013FB40};

}  // namespace title
