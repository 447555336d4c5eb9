// Works out where the camera behind the hero stands in each frame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/hero_state.h"

namespace title {

/// What the hero does, which decides over the camera's goals.
HeroState follow_camera_hero_state();

/// Adds a share of the way to a goal to this frame's movement.
void follow_camera_pull(const Vec3& goal, f32 weight);

/// Sets the follow camera's state to its starting values.
void follow_camera_reset();

/// Adds this frame's movements to the camera position and stops them at the scripted box.
void follow_camera_apply_movement();

/// Computes the follow camera's position for this frame from trail, goals, stick and obstructions.
void follow_camera_update();

/// Places the camera near its target at once, trying four sides, or remembers the request while a start-up script runs.
void follow_camera_place(bool snap = false);

/// The frame's goal comes from the chase or the hero's state; false at a scripted side.
inline constexpr Ptr<b8> camera_goal_is_set{0x210FE4};

inline constexpr Ptr<f32> focus_trail_switch{0x210FE8};  // 0.0: the trail is not followed while an object is in focus
inline constexpr Ptr<f32> trail_switch{0x210FEC};        // 0.0: the trail is not followed

inline constexpr Ptr<Vec4> camera_displacement{0x31FA90};  // movement towards the goal in this frame
inline constexpr Ptr<f32> camera_radius{0x320170};         // distance that the camera keeps from walls
inline constexpr Ptr<f32> camera_goal_distance{0x320214};  // from the anchor to the scripted goal
inline constexpr Ptr<f32> camera_goal_drop{0x32021C};      // of the scripted goal; 0: half of the hero's half height
inline constexpr Ptr<f32> trail_height{0x32028C};          // wanted height of the camera above the trail
inline constexpr Ptr<f32> trail_length{0x320294};          // wanted distance of the camera from the trail
inline constexpr Ptr<Vec4> camera_pending_move{0x3202A4};  // second movement in this frame, along the hero's trail
inline constexpr Ptr<Vec4> camera_position{0x320358};      // w is 1
inline constexpr Ptr<b8> placement_is_running{0x320378};
inline constexpr Ptr<b8> scripted_point_in_use{0x32038F};

/// No anchors are added to the trail and the zoom keeps its value.
inline constexpr Ptr<b8> trail_is_held{0x3203A8};

inline constexpr Ptr<s32> follow_target_switch{0x3203B8};  // not 0: the camera moves behind the object in focus
inline constexpr Ptr<f32> kept_near_distance{0x3203C4};    // camera_near_distance before a snapped placement

}  // namespace title
