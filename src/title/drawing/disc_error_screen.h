// The endless message screen for game data that cannot be read.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the title's own picture on the disc-error screen; true when it did, so that the plain message is left out.
inline constexpr Original<bool()> screen_overlay_draw{0x0001BE90};

/// Makes the overlay drawing routine known to the renderer at start-up.
void screen_overlay_install();

/// Shows in the console's language that the disc cannot be read, until the program ends. Nobody else draws any more.
[[noreturn]] void disc_error_screen_run();

/// Returns the message's place in the picture, 0 to 8.
u32 disc_error_get_language();

/// Makes the texture with the messages.
Ptr<TextureRecord> disc_error_create_picture();

/// Draws a part of the current texture on the screen.
void disc_error_draw_rectangle(f32 x0, f32 y0, f32 x1, f32 y1, const Vec2& uv0, const Vec2& uv1);

/// Read when disc_error_language_is_set; nothing here writes it.
inline constexpr Ptr<u32> disc_error_language{0x35A994};

inline constexpr Ptr<b8> disc_error_language_is_set{0x35A998};

}  // namespace title
