// Keeps two copies of the screen's picture for effects that draw with it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Copy of the screen's picture.
struct ScreenGrab {
    Ptr<hle::TextureHeader> picture;  // as large as the visible screen, in the format of the back buffer
    Ptr<TextureRecord> texture;       // the same picture at 256 x 256
};
static_assert(sizeof(ScreenGrab) == 8);

inline constexpr Ptr<Ptr<ScreenGrab>> first_screen_grab{0x34906C};   // behind which queued shapes waver
inline constexpr Ptr<Ptr<ScreenGrab>> second_screen_grab{0x349070};  // also the picture of the screen tint
inline constexpr Ptr<s32> second_screen_grab_users{0x349074};
inline constexpr Ptr<s32> first_screen_grab_users{0x349078};

/// Creates a record with a texture as large as the visible screen and a renderer texture of 256 by 256.
inline constexpr Original<Ptr<ScreenGrab>()> screen_grab_create{0x000E8270};

/// Returns the 256 x 256 texture of the first screen grab.
inline constexpr Original<Ptr<TextureRecord>()> screen_grab_get_first_texture{0x000E83E0};

/// Returns the 256 x 256 texture of the second screen grab.
inline constexpr Original<Ptr<TextureRecord>()> screen_grab_get_second_texture{0x000E83F0};

/// Takes a use of the second screen grab, which the first use creates.
inline constexpr Original<void()> screen_grab_acquire_second{0x000E8400};

/// Gives back a use of the second screen grab; the last one frees it.
inline constexpr Original<void()> screen_grab_release_second{0x000E8420};

/// Takes a use of the first screen grab, which the first use creates.
inline constexpr Original<void()> screen_grab_acquire_first{0x000E8460};

/// Gives back a use of the first screen grab; the last one frees it.
inline constexpr Original<void()> screen_grab_release_first{0x000E8490};

/// Copies the visible screen into a screen grab, at full size and scaled to its 256 x 256 texture.
inline constexpr Original<void(Ptr<ScreenGrab> grab)> screen_grab_capture{0x000E84D0};

/// Copies the visible screen into the first screen grab.
inline constexpr Original<void()> screen_grab_capture_first{0x000E8A70};

/// Copies the visible screen into the second screen grab.
inline constexpr Original<void()> screen_grab_capture_second{0x000E8A80};

}  // namespace title
