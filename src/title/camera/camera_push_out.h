// Pushes the camera out of walls and notes when it stands inside a special model.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Pushes the camera out of every wall nearer than its radius and tells whether it moved.
bool camera_push_out_run();

/// Tells whether any model near the camera touches a sphere.
bool camera_push_out_touches(const Vec3& point, f32 radius);

/// Tells whether a model of one fixed name touches a sphere.
bool camera_push_out_touches_named(const Vec3& point, f32 radius);

/// Cuts a segment at the first wall among the models of four fixed names.
bool camera_push_out_cut_segment(const Vec3& from, Vec3& to);

/// Ends a movement from a place at the first wall, which then pushes the camera off. Behind the wall it would jump to
/// where the hero sees it again.
void camera_push_out_stop_at_wall(const Vec3& start);

/// Moves the camera out of walls and into sight in up to ten passes, then settles blend, zoom and radius.
void camera_push_out_settle(bool push_out, const Vec3& from);

/// Notes whether the camera is between the walls of the stairs. It counts as there for a while longer, or each step at
/// their edge would change the view.
void camera_push_out_update_volume_flag();

inline constexpr Ptr<b8> camera_was_pushed{0x320218};  // out of a wall, since the last look at the stick

/// Inside a model of the hub's tall room, or left it less than 50 frames ago.
inline constexpr Ptr<b8> camera_is_in_stairs{0x320260};

inline constexpr Ptr<b8> obstruction_moved_camera{0x320391};  // in this frame
inline constexpr Ptr<u32> stairs_frames_left{0x3203D4};       // until camera_is_in_stairs falls

}  // namespace title
