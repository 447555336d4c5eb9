// Keeps one thing of a level always around the view.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Keeps the view-attached frame under the view's room and at the view's position.
inline constexpr Original<void()> view_attached_frame_update{0x000D64E0};

/// Destroys the view-attached frame at level end.
inline constexpr Original<void()> view_attached_frame_release{0x000D6650};

}  // namespace title
