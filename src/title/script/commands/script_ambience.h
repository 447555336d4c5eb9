// Lets scripts shake the camera, play footsteps, vibrate the pad and switch named lights.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Stores three scaled numbers as the vector that shadow drawing reads.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_shadow_set_vector{
    0x0004A6C0};

/// Asks for pad vibration with a channel, a strength and a duration.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_pad_vibrate{
    0x0004A920};

/// Sets the refresh flag of every shadow parameter record; the object is not read.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_shadows_refresh{
    0x0004AA40};

/// Shakes the camera for a time with a strength.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_camera_shake{
    0x0004AB00};

/// Places the player-following camera behind the hero.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_follow_camera_place{
    0x0004AE60};

/// Places the player-following camera with its flag set.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_follow_camera_snap{
    0x0004AE70};

/// Plays a footstep for the script's owner.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_footstep_play{
    0x0004AE80};

/// Switches the hero's second ledge test on for a number above 0, else off.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_ledge_set_test{
    0x0004AEA0};

/// Adds a named light, off at first, unless one of that name exists.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_named_light_add{
    0x0004AED0};

/// Switches all named lights of that name on or off.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_named_light_switch{
    0x0004AFD0};

}  // namespace title
