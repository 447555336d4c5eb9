// The endless message screen for game data that cannot be read.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<TextureRecord> disc_error_texture{0x35A508};

/// Read when disc_error_language_is_set; nothing here writes it.
inline constexpr Ptr<u32> disc_error_language{0x35A994};

inline constexpr Ptr<b8> disc_error_language_is_set{0x35A998};

/// True: the disc error screen draws nothing itself; may be null.
inline constexpr Ptr<Callback<bool()>> screen_overlay{0x35A99C};

inline constexpr Ptr<const f32> disc_error_top{0x20F1D4};  // row of the screen at which the message begins

/// 18 entries; by language: nine first rows in the message picture, then nine heights.
inline constexpr Ptr<const f32> disc_error_strips{0x21C63C};

/// 262144 entries; 512 x 512 texels, strips in nine languages.
inline constexpr Ptr<const u8> disc_error_picture{0x21CDE8};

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

}  // namespace title
