// Covers the screen with a growing rectangle between scenes and fades it out again.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace ScreenWipeStates {
enum ScreenWipeState : u32 {
    none = 0,
    growing = 1,
    covering = 2,
    fading = 3,
};
}  // namespace ScreenWipeStates
using ScreenWipeStates::ScreenWipeState;

// The wipe exists as long as somebody uses it. Without users, nothing below does anything.

void screen_wipe_create();
void screen_wipe_release();

/// Covers the screen from a point on, with or without a picture.
void screen_wipe_start(f32 x, f32 y, f32 unused, u32 textured);

/// Uncovers the screen; the second one begins when a hundredth part of the value has gone by.
void screen_wipe_fade();
void screen_wipe_fade_from(f32 unused, f32 value);

/// Moves the wipe on and draws it.
void screen_wipe_draw();

inline constexpr Ptr<f32> screen_wipe_progress{0x356364};  // 0 to 1 in each state

inline constexpr Text screen_wipe_texture{0x20D2DC, "wipe.tga"};

}  // namespace title
