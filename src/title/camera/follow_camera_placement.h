// Finds the point the camera looks at, centres the view behind the hero and holds scripted views.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Computes the point above the target that the camera looks at, from his frame or from a model node.
inline constexpr Original<void(Vec4& out)> follow_camera_get_anchor{0x00012670};

/// Hangs the view under the target's room and puts it at the camera position when mode 1 begins.
inline constexpr Original<void()> follow_camera_enter{0x00012AB0};

/// Moves the camera a share of the way to the current scripted camera point.
inline constexpr Original<void()> follow_camera_pull_to_scripted_point{0x00012DA0};

/// Puts the camera at the scripted side of its anchor while a script holds it.
inline constexpr Original<void()> follow_camera_place_at_side{0x00012FE0};

/// Places the camera behind the hero when the player has pressed and released the centring control, and posts the
/// event.
inline constexpr Original<void()> follow_camera_update_recentre{0x000130D0};

/// Starts a scripted view that is fixed to the hero at an angle, or ends it.
inline constexpr Original<void(Ptr<VolumeDef> volume, f32 angle, bool enable)> follow_camera_set_script_view{
    0x000131F0};

/// Places the view 360 units behind the scripted matrix while a scripted view is on.
inline constexpr Original<void()> follow_camera_apply_script_view{0x00013260};

}  // namespace title
