// Lets scripts place frames and parts of rooms, and move them step by step.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Moves a frame of the level or a part of a room. The offset from its place is as the level sees it, or as the object
/// does to which it belongs.
void script_motion_set_offset(ScriptContext& script, Ptr<char> name, f32 x, f32 y, f32 z, f32 value);

/// The same for the frame of an object, as that sees it.
void script_motion_set_object_offset(Ptr<char> object_name, f32 x, f32 y, f32 z, f32 value);

/// Turns a part of a room or a frame of the level. All angles are degrees.
void script_motion_set_turn(Ptr<char> name, f32 x, f32 y, f32 z, f32 value);

/// Ends such a motion. What moved stays where it is.
void script_motion_remove(ScriptContext& script, Ptr<char> name);

/// Puts a frame of the level or a part of a room into a place. The angles are degrees.
void script_frame_place(ScriptContext& script, Ptr<char> name, f32 x, f32 y, f32 z, f32 angle_x, f32 angle_y,
                        f32 angle_z);

}  // namespace title
