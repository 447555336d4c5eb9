// Moves the camera to the place that suits what the hero does: hanging, flying, travelling up, or standing with his
// back to a wall.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Pulls the camera to the side that the hero's pose or action asks for.
void camera_goals_pull_beside();

/// Pulls the camera to a place in front of the hero while he hangs at a ledge or travels on a vertical course.
void camera_goals_pull_in_front();

/// The same, but beside a wall it goes on along it, and up with him.
void camera_goals_show_front();

/// Pulls the camera behind the hero in a phase of his flight.
void camera_goals_pull_behind();

/// Sets the camera to the distance and height that a script gave for an object, in front of walls.
void camera_goals_pull_scripted(bool push_out);

/// Whether the wall behind the camera is so near to the hero that it cannot stay behind him, also once it has turned.
bool camera_goals_has_no_room(const Mat4& turn = identity);

/// Pulls the camera above the hero when there is no room behind him.
void camera_goals_pull_above();

/// Runs the ordinary chase for this frame, or freezes the camera and moves its anchor instead.
void camera_goals_update(Vec3& point);

inline constexpr Ptr<b8> camera_freeze_is_latched{0x210FFC};  // the camera was frozen in the last frame

/// The camera goes above the hero when there is no room behind him.
inline constexpr Ptr<b8> camera_may_rise{0x31FAE5};

inline constexpr Ptr<f32> camera_freeze{0x3203A4};           // not 0.0: the anchor moves instead of the camera
inline constexpr Ptr<b8> space_behind_is_blocked{0x3203C1};  // behind the anchor
inline constexpr Ptr<b8> camera_goal_is_active{0x3203C8};    // a script has given the camera a goal
inline constexpr Ptr<Ptr<NamedObject>> camera_goal_object{held<0x3203CC>};

}  // namespace title
