// Moves the camera to the place that suits what the hero does: hanging, flying, travelling up, or standing with his
// back to a wall.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<bool> camera_freeze_is_latched{0x210FFC};  // the camera was frozen in the last frame

/// The camera goes above the hero when there is no room behind him.
inline constexpr Ptr<bool> camera_may_rise{0x31FAE5};

inline constexpr Ptr<bool> chase_is_plain{0x320379};           // no goal of the hero's state moves the camera
inline constexpr Ptr<f32> camera_freeze{0x3203A4};             // not 0.0: the anchor moves instead of the camera
inline constexpr Ptr<bool> space_behind_is_blocked{0x3203C1};  // behind the anchor
inline constexpr Ptr<bool> camera_goal_is_active{0x3203C8};    // a script has given the camera a goal
inline constexpr Ptr<Ptr<NamedObject>> camera_goal_object{0x3203CC};

/// Pulls the camera to the side that the hero's pose or action asks for.
inline constexpr Original<void()> camera_goals_pull_beside{0x000153B0};

/// Pulls the camera to a place in front of the hero while he hangs at a ledge or travels on a vertical course.
inline constexpr Original<void()> camera_goals_pull_in_front{0x00015AE0};

/// Pulls the camera behind the hero in a phase of his flight.
inline constexpr Original<void()> camera_goals_pull_behind{0x00015C60};

/// Sets the camera to the distance and height that a script gave for an object, in front of walls.
inline constexpr Original<void(bool push_out)> camera_goals_pull_scripted{0x00015D10};

/// Pulls the camera above the hero when there is no room behind him.
inline constexpr Original<void()> camera_goals_pull_above{0x00016CA0};

/// Runs the ordinary chase for this frame, or freezes the camera and moves its anchor instead.
inline constexpr Original<void(Vec3& point)> camera_goals_update{0x000170C0};

}  // namespace title
