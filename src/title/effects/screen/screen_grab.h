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

/// Makes a grab without a picture; null when there is no memory.
Ptr<ScreenGrab> screen_grab_create();

/// Each grab exists as long as somebody uses it.
void screen_grab_acquire_first();
void screen_grab_release_first();
void screen_grab_acquire_second();
void screen_grab_release_second();

/// Return the 256 x 256 texture of a grab; null while nobody uses it.
Ptr<TextureRecord> screen_grab_get_first_texture();
Ptr<TextureRecord> screen_grab_get_second_texture();

/// Copy what the screen shows into a grab, at full size and into its 256 x 256 texture.
void screen_grab_capture(Ptr<ScreenGrab> grab);
void screen_grab_capture_first();
void screen_grab_capture_second();

inline constexpr Ptr<s32> second_screen_grab_users{0x349074};
inline constexpr Ptr<s32> first_screen_grab_users{0x349078};

}  // namespace title
