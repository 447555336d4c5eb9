// Lets scripts tune the following camera, its paths, its target and the field of view.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Keeps the camera at the given side and height inside a volume.
inline constexpr Original<void(Ptr<VolumeDef> volume, s32 side, f32 height), ScriptCommand> script_camera_side_start{
    0x0004BD40};

/// Commands #206, #208: ends the side placement of the camera.
inline constexpr Original<void(), ScriptCommand> script_camera_side_end{0x0004BD70};

/// Keeps the camera at side 1 and height 500 inside the hero's room.
inline constexpr Original<void(), ScriptCommand> script_camera_side_start_room{0x0004BD80};

/// Stores the two projection multipliers of the follow camera.
inline constexpr Original<void(f32 x, f32 y), ScriptCommand> script_camera_set_zoom{0x0004C220};

/// Stores the first key of the follow camera profile.
inline constexpr Original<void(f32 distance), ScriptCommand> script_camera_set_profile{0x0004C250};

/// Switches a scripted camera row on or off by name.
inline constexpr Original<void(Ptr<TypePath> row, bool is_enabled), ScriptCommand> script_camera_row_enable{0x0004C2D0};

/// Makes a scripted camera row keep its distance from the hero or not.
inline constexpr Original<void(Ptr<TypePath> row, bool keeps_distance), ScriptCommand>
    script_camera_row_set_keep_distance{0x0004C2F0};

/// Sets the minimum distance of a scripted camera row from the hero.
inline constexpr Original<void(Ptr<TypePath> row, f32 distance), ScriptCommand> script_camera_row_set_minimum{
    0x0004C310};

/// Sets target object, value and mode of a scripted camera row.
inline constexpr Original<void(Ptr<TypePath> row, OrNone<NamedObject> target, f32 value, s32 mode), ScriptCommand>
    script_camera_row_set_target{0x0004C330};

/// Sets outer radius and inner distance of a scripted camera row.
inline constexpr Original<void(Ptr<TypePath> row, f32 outer, f32 inner), ScriptCommand> script_camera_row_set_radius{
    0x0004C360};

/// Stores the trail switch used while an object is in focus.
inline constexpr Original<void(f32 value), ScriptCommand> script_camera_set_focus_trail{0x0004C410};

/// Stores the trail switch of the follow camera.
inline constexpr Original<void(f32 value), ScriptCommand> script_camera_set_trail{0x0004C520};

/// Clears the scripted-point flag and sets both trail switches to 1.0.
inline constexpr Original<void(), ScriptCommand> script_camera_reset_trails{0x0004C540};

/// Stores the camera freeze value.
inline constexpr Original<void(f32 value), ScriptCommand> script_camera_set_freeze{0x0004C780};

/// Stores the whole number that switches the script target of the follow camera.
inline constexpr Original<void(s32 value), ScriptCommand> script_camera_set_follow_target{0x0004C960};

/// Points the camera at the board puzzle.
inline constexpr Original<void(), ScriptCommand> script_camera_show_board{0x0004CAE0};

/// Starts or ends the look-at override with a volume entry and an angle.
inline constexpr Original<void(OrNone<VolumeDef> volume, f32 angle, s32 mode), ScriptCommand>
    script_camera_look_override{0x0004CB20};

/// Sets the field of view in degrees and the projection of the view.
inline constexpr Original<void(f32 degrees), ScriptCommand> script_camera_set_field_of_view{0x0004CD60};

/// Switches the scripted camera goal on, or off and forgets its object.
inline constexpr Original<void(f32 value), ScriptCommand> script_camera_goal_switch{0x0004D0D0};

/// Stores object, distance and drop of the scripted camera goal.
inline constexpr Original<void(OrNone<NamedObject> object, f32 distance, f32 drop), ScriptCommand>
    script_camera_goal_set{0x0004D100};

/// Switches the timed term of the look direction in focus mode.
inline constexpr Original<void(f32 value), ScriptCommand> script_camera_set_focus_timing{0x0004D130};

}  // namespace title
