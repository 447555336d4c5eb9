// Keeps the hub's floors, sky and view-facing objects right in each frame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Shows the floor rooms of the hub that belong to the hero's height.
inline constexpr Original<void()> hub_frame_update_floor_band{0x00145720};

/// Hides and collects the objects of a hub room that the camera faces.
inline constexpr Original<void()> hub_frame_hide_facing_objects{0x00145960};

/// Shows the hub's sky model around the camera while the sub-level that uses it is loaded.
inline constexpr Original<void()> hub_frame_update_sky_model{0x00145B50};

/// Draws a stand-in at each collected object that faces the camera and shows the objects again.
inline constexpr Original<void()> hub_frame_draw_facing_objects{0x00145CB0};

/// Destroys the hub's sky model and marks the hub as not set up.
inline constexpr Original<void()> hub_frame_release{0x00145E30};

}  // namespace title
