// Turns the follow camera's position into the picture's view and starts looking around when the player asks for it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Turns camera position and anchor into the view's matrix, asks for the look-around camera and times the drift path.
void follow_camera_update_view();

inline constexpr Ptr<Vec4> camera_look_at{0x3201C0};
inline constexpr Ptr<Vec4> camera_reference{0x320220};  // follows the anchor half the way in a frame

/// For which the look control has been held; above 8 the hero looks around.
inline constexpr Ptr<u32> look_around_frames{0x320374};

inline constexpr Ptr<f32> drift_wait{0x32039C};          // seconds until a drift path starts, counted up to 2
inline constexpr Ptr<b8> view_tilts_to_focus{0x3203D0};  // while the hero aims

}  // namespace title
