// Lets scripts tune the following camera, its paths, its target and the field of view.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Command #205: keeps the camera at the given side and height inside a volume.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_camera_side_start{
    0x0004BD40};

/// Commands #206, #208: ends the side placement of the camera.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_camera_side_end{
    0x0004BD70};

/// Command #207: keeps the camera at side 1 and height 500 inside the hero's room.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)>
    script_camera_side_start_room{0x0004BD80};

/// Command #229: stores the two projection multipliers of the follow camera.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_camera_set_zoom{
    0x0004C220};

/// Command #231: stores the first key of the follow camera profile.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_camera_set_profile{
    0x0004C250};

/// Command #239: switches a scripted camera row on or off by name.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_camera_row_enable{
    0x0004C2D0};

/// Command #323: makes a scripted camera row keep its distance from the hero or not.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)>
    script_camera_row_set_keep_distance{0x0004C2F0};

/// Command #324: sets the minimum distance of a scripted camera row from the hero.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)>
    script_camera_row_set_minimum{0x0004C310};

/// Command #240: sets target object, value and mode of a scripted camera row.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_camera_row_set_target{
    0x0004C330};

/// Command #241: sets outer radius and inner distance of a scripted camera row.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_camera_row_set_radius{
    0x0004C360};

/// Command #246: stores the trail switch used while an object is in focus.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)>
    script_camera_set_focus_trail{0x0004C410};

/// Command #257: stores the trail switch of the follow camera.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_camera_set_trail{
    0x0004C520};

/// Command #258: clears the scripted-point flag and sets both trail switches to 1.0.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_camera_reset_trails{
    0x0004C540};

/// Command #275: stores the camera freeze value.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_camera_set_freeze{
    0x0004C780};

/// Command #291: stores the whole number that switches the script target of the follow camera.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)>
    script_camera_set_follow_target{0x0004C960};

/// Command #301: points the camera at the board puzzle.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_camera_show_board{
    0x0004CAE0};

/// Command #305: starts or ends the look-at override with a volume entry and an angle.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_camera_look_override{
    0x0004CB20};

/// Command #327: sets the field of view in degrees and the projection of the view.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)>
    script_camera_set_field_of_view{0x0004CD60};

/// Command #347: switches the scripted camera goal on, or off and forgets its object.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_camera_goal_switch{
    0x0004D0D0};

/// Command #348: stores object, distance and drop of the scripted camera goal.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_camera_goal_set{
    0x0004D100};

/// Command #349: switches the timed term of the look direction in focus mode.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)>
    script_camera_set_focus_timing{0x0004D130};

}  // namespace title
