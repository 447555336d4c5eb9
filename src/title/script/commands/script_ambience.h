// Lets scripts shake the camera, play footsteps, vibrate the pad and switch named lights.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Stores three scaled numbers as the vector that shadow drawing reads.
inline constexpr Original<void(f32 red, f32 green, f32 blue), ScriptCommand> script_shadow_set_vector{0x0004A6C0};

/// Asks for pad vibration with a channel, a strength and a duration.
inline constexpr Original<void(s32 channel, f32 strength, f32 seconds), ScriptCommand> script_pad_vibrate{0x0004A920};

/// Sets the refresh flag of every shadow parameter record; the object is not read.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_shadows_refresh{0x0004AA40};

/// Shakes the camera for a time with a strength.
inline constexpr Original<void(f32 seconds, f32 strength), ScriptCommand> script_camera_shake{0x0004AB00};

/// Places the player-following camera behind the hero.
inline constexpr Original<void(), ScriptCommand> script_follow_camera_place{0x0004AE60};

/// Places the player-following camera with its flag set.
inline constexpr Original<void(), ScriptCommand> script_follow_camera_snap{0x0004AE70};

/// Plays a footstep for the script's owner.
inline constexpr Original<void(ScriptContext& script), ScriptCommand> script_footstep_play{0x0004AE80};

/// Switches the hero's second ledge test on for a number above 0, else off.
inline constexpr Original<void(f32 value), ScriptCommand> script_ledge_set_test{0x0004AEA0};

/// Adds a named light, off at first, unless one of that name exists.
inline constexpr Original<void(Ptr<char> name, f32 is_on, f32 flag), ScriptCommand> script_named_light_add{0x0004AED0};

/// Switches all named lights of that name on or off.
inline constexpr Original<void(Ptr<char> name, f32 is_on), ScriptCommand> script_named_light_switch{0x0004AFD0};

}  // namespace title
