// Lets scripts tune the following camera, its paths, its target and the field of view.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Keeps the camera at the given side and height inside a volume.
void script_camera_side_start(Ptr<VolumeDef> volume, s32 side, f32 height);

/// Lets the camera go from its side.
void script_camera_side_end();

/// Keeps the camera at one side of the hero's room, high up.
void script_camera_side_start_room();

/// Widens or narrows what the following camera sees.
void script_camera_set_zoom(f32 x, f32 y);

/// Sets how near the following camera comes.
void script_camera_set_profile(f32 distance);

// Cameras of the level, each at the points of a path.

void script_camera_row_enable(Ptr<TypePath> row, f32 is_enabled);

void script_camera_row_set_keep_distance(Ptr<TypePath> row, f32 keeps_distance);

void script_camera_row_set_minimum(Ptr<TypePath> row, f32 distance);

void script_camera_row_set_target(Ptr<TypePath> row, OrNone<NamedObject> target, f32 value, f32 mode);

void script_camera_row_set_radius(Ptr<TypePath> row, f32 outer, f32 inner);

// How the following camera trails behind: while an object is in focus, and otherwise.

void script_camera_set_focus_trail(f32 value);

void script_camera_set_trail(f32 value);

void script_camera_reset_trails();

/// Freezes the following camera for a value that is not 0.
void script_camera_set_freeze(f32 value);

/// Switches the target that scripts give to the following camera.
void script_camera_set_follow_target(s32 value);

/// Points the camera at the board puzzle.
void script_camera_show_board();

/// Starts or ends a view that is fixed to the hero at an angle.
void script_camera_look_override(OrNone<VolumeDef> volume, f32 angle, s32 is_on);

/// Sets the field of view, from 0 to 180 degrees.
void script_camera_set_field_of_view(f32 degrees);

/// Switches on the goal that script_camera_goal_set gives to the camera, or forgets its object.
void script_camera_goal_switch(f32 value);

void script_camera_goal_set(OrNone<NamedObject> object, f32 distance, f32 drop);

/// Lets the camera turn to an object in focus by time.
void script_camera_set_focus_timing(f32 value);

}  // namespace title
