// Keeps the current camera mode, changes it on request and sets the view's projection every frame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Sets up the camera modes, the projection, the follow camera and the scripted camera table for a level.
inline constexpr Original<void()> camera_manager_start{0x00011DA0};

/// Detaches everything that hangs on the view and restores the default projection scales at level end.
inline constexpr Original<void()> camera_manager_release{0x00011EC0};

/// Runs the follow camera's movement once per frame while mode 1 is settled.
inline constexpr Original<void()> camera_manager_take_over{0x00011F40};

/// Carries out a requested mode change and runs the current camera mode, or the free camera while it is on.
inline constexpr Original<void()> camera_manager_update{0x00011FB0};

/// Gives the view its horizontal and vertical projection scales before the picture is drawn.
inline constexpr Original<void()> camera_manager_apply_projection{0x00012110};

/// Asks for a camera mode, which takes over at the manager's next update, and returns it.
inline constexpr Original<u32(u32 mode)> camera_manager_request_mode{0x00012160};

}  // namespace title
