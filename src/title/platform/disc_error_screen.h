// The endless message screen for game data that cannot be read.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the title's language index 0 to 8 for the disc-error message.
inline constexpr Original<u32()> disc_error_get_language{0x0015B7E0};

/// Draws one textured rectangle on the screen.
inline constexpr Original<void(f32 x0, f32 y0, f32 x1, f32 y1, const Vec2& uv0, const Vec2& uv1)>
    disc_error_draw_rectangle{0x0015B860};

/// Builds the texture record of the message picture and returns it.
inline constexpr Original<Ptr<TextureRecord>()> disc_error_create_picture{0x0015BA70};

/// Takes the render lock for good and shows the disc-error message for ever; never returns.
inline constexpr Original<void()> disc_error_screen_run{0x0015C530};

}  // namespace title
