// Fades a full-screen overlay of the grabbed picture in and out for hero and character effects.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<MaterialBlock> screen_tint_material{0x34F9B8};
inline constexpr Ptr<u32> screen_tint_is_rising{0x34FA0C};    // 1: fades towards its target; 0: fades out
inline constexpr Ptr<f32> screen_tint_target{0x34FA10};       // 0 to 1
inline constexpr Ptr<u32> screen_tint_frame_count{0x34FA14};  // frames drawn since the last start
inline constexpr Ptr<f32> screen_tint_strength{0x34FA18};     // 0 to 1
inline constexpr Ptr<u32> screen_tint_has_picture{0x34FA1C};  // 1 while it holds a use of second_screen_grab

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
