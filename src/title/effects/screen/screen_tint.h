// Fades a full-screen overlay of the grabbed picture in and out for hero and character effects.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Switches the tint off, at the start of a level.
void screen_tint_reset();

/// Gives back what the tint needs, at the end of a level.
void screen_tint_release();

/// Lets the tint have a copy of the picture, until it gives it back.
void screen_tint_grab_acquire();
void screen_tint_grab_release();

/// Starts fading the tint in towards a target strength.
void screen_tint_start(f32 target);

/// Starts fading the tint out.
void screen_tint_stop();

/// Steps the fade once per frame and draws the tint over the screen.
void screen_tint_draw();

inline constexpr Ptr<f32> screen_tint_strength{0x34FA18};  // 0 to 1

}  // namespace title
