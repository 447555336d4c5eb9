// Fades a full-screen overlay of the grabbed picture in and out for hero and character effects.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Switches the tint off at level set-up and takes a use of the first screen-grab record.
inline constexpr Original<void()> screen_tint_reset{0x000F0ED0};

/// Gives back the use of the first screen-grab record.
inline constexpr Original<void()> screen_tint_release{0x000F0F50};

/// Takes a use of the second screen-grab record, at most once.
inline constexpr Original<void()> screen_tint_grab_acquire{0x000F0F60};

/// Gives back the use of the second screen-grab record when one is held.
inline constexpr Original<void()> screen_tint_grab_release{0x000F0F80};

/// Starts fading the tint in towards a target strength.
inline constexpr Original<void(f32 target)> screen_tint_start{0x000F0FA0};

/// Starts fading the tint out.
inline constexpr Original<void()> screen_tint_stop{0x000F0FD0};

/// Steps the fade once per frame and draws the tint over the screen.
inline constexpr Original<void()> screen_tint_draw{0x000F0FE0};

}  // namespace title
