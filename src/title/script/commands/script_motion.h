// Lets scripts add and remove the records that move a frame or a room item step by step.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Sets the first offset and value of the motion record of the frame or room item found by qualified name.
inline constexpr Original<void(ScriptContext& script, Ptr<char> name, f32 x, f32 y, f32 z, f32 value), ScriptCommand>
    script_motion_set_offset{0x00049060};

/// The same for the plainly named object, with the offset turned into the object's orientation.
inline constexpr Original<void(Ptr<char> object_name, f32 x, f32 y, f32 z, f32 value), ScriptCommand>
    script_motion_set_object_offset{0x00049320};

/// Sets the second, scaled parameter set of the motion record of a named room item or sub-frame.
inline constexpr Original<void(Ptr<char> name, f32 x, f32 y, f32 z, f32 value), ScriptCommand> script_motion_set_turn{
    0x000493B0};

/// Removes the motion record of the frame or room item found by qualified name.
inline constexpr Original<void(ScriptContext& script, Ptr<char> name), ScriptCommand> script_motion_remove{0x000494F0};

}  // namespace title
