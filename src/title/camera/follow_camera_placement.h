// Finds the point the camera looks at, centres the view behind the hero and holds scripted views.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Computes the point above the target that the camera looks at, from his frame or from a model node.
void follow_camera_get_anchor(Vec4& out);

/// Hangs the view in the target's room, where it stays in its place.
void follow_camera_hang_view();

/// Shows the hero from elsewhere at once. The view goes there from the anchor, through the same portals as his sight.
void follow_camera_cut(Mat4 view);

/// Hangs the view under the target's room and puts it at the camera position when CameraMode::follow begins.
void follow_camera_enter();

/// Moves the camera a share of the way to the current scripted camera point.
void follow_camera_pull_to_scripted_point();

/// Puts the camera at the scripted side of its anchor while a script holds it.
void follow_camera_place_at_side();

/// Places the camera behind the hero when the player has pressed and released the centring control, and posts the
/// event.
void follow_camera_update_recentre();

/// Starts a scripted view that is fixed to the hero at an angle, or ends it.
void follow_camera_set_script_view(Ptr<VolumeDef> volume, f32 angle, bool enable);

/// Places the view 360 units behind the scripted matrix while a scripted view is on.
void follow_camera_apply_script_view();

inline constexpr Ptr<Vec4> camera_anchor{0x32026C};  // point above the target that the camera looks at
inline constexpr Ptr<b8> recentre_is_running{0x320288};
inline constexpr Ptr<b8> recentre_is_due{0x320290};        // its control was pressed and not yet released
inline constexpr Ptr<b8> scripted_point_is_far{0x320390};  // the camera is on its way there and moves slowly
inline constexpr Ptr<Ptr<VolumeDef>> script_view_volume{held<0x3203BC>};  // null while no script turns the view

}  // namespace title
