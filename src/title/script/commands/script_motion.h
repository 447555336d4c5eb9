// Lets scripts place frames and parts of rooms, and move them step by step.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Sets the first offset and value of the motion record of the frame or room item found by qualified name.
void script_motion_set_offset(ScriptContext& script, Ptr<char> name, f32 x, f32 y, f32 z, f32 value);

/// The same for the plainly named object, with the offset turned into the object's orientation.
void script_motion_set_object_offset(Ptr<char> object_name, f32 x, f32 y, f32 z, f32 value);

/// Sets the second, scaled parameter set of the motion record of a named room item or sub-frame.
void script_motion_set_turn(Ptr<char> name, f32 x, f32 y, f32 z, f32 value);

/// Removes the motion record of the frame or room item found by qualified name.
void script_motion_remove(ScriptContext& script, Ptr<char> name);

/// Places the frame or room item found by qualified name at a position and rotation.
void script_frame_place(ScriptContext& script, Ptr<char> name, f32 x, f32 y, f32 z, f32 angle_x, f32 angle_y,
                        f32 angle_z);

}  // namespace title
