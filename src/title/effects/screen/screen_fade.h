// Fades the screen to black and back, and tells when it is black.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace FadeDirections {
enum FadeDirection : s32 {
    to_black = -1,
    none = 0,  // before the first fade
    to_picture = 1,
};
}  // namespace FadeDirections
using FadeDirections::FadeDirection;

/// Returns how much of the picture shows: 1.0 all, 0.0 a black screen.
f64 screen_fade_get_progress();

/// Starts to fade the screen to black from where it stands.
void screen_fade_start_to_black(f32 duration);

/// Starts to fade the screen back to the picture from where it stands.
void screen_fade_start_to_picture(f32 duration);

/// Tells whether a fade to black has been drawn to its end.
bool screen_fade_is_black();

/// The same for who cannot go on before: fades to black where nobody does, or where a fade to the picture has begun.
bool screen_fade_await_black(f32 duration);

/// Draws the black box of the fade, and the blinking picture while the screen stays black.
void screen_fade_draw();

/// Tells whether the fade covers any of the picture.
bool screen_fade_is_covering();

inline constexpr Ptr<FadeDirection> screen_fade_direction{0x342D38};

inline constexpr Ptr<b8> fade_is_drawn{0x342D3C};  // the end of the fade has been on the screen
inline constexpr Ptr<f32> fade_end{0x342D40};      // frame_time at which the fade ends

}  // namespace title
