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

inline constexpr Ptr<EffectMaterial> screen_wipe_material{0x3562F8};
inline constexpr Ptr<f32> screen_wipe_x{0x356358};  // where it begins, 0 to 1 of the screen's width
inline constexpr Ptr<ScreenWipeState> screen_wipe_state{0x35635C};
inline constexpr Ptr<f32> screen_wipe_y{0x356360};         // 0 to 1 of the screen's height
inline constexpr Ptr<f32> screen_wipe_progress{0x356364};  // 0 to 1 in each state
inline constexpr Ptr<u32> screen_wipe_is_textured{0x356368};
inline constexpr Ptr<u32> screen_wipe_users{0x35636C};

/// 10.252 scales x with it and y with the next one, 20.106 and others have them the other way round.
inline constexpr f32 screen_height = 480.0f;

inline constexpr Ptr<char> screen_wipe_texture{0x20D2DC};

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
