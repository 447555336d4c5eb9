// Lets scripts place frames, bind and pair room items and draw a number from a range.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Binds every room item of that name to an object.
void script_room_items_bind(Ptr<NamedObject> object, Ptr<char> item);

/// Pairs the first room items of two names.
void script_room_items_pair(Ptr<char> first_item, Ptr<char> second_item);

/// Writes a random whole number between two numbers, both included.
void script_random_get_between(f32& result, s32 lowest, s32 highest);

/// Places the frame or room item found by qualified name at a position and rotation.
void script_frame_place(ScriptContext& script, Ptr<char> name, f32 x, f32 y, f32 z, f32 angle_x, f32 angle_y,
                        f32 angle_z);

}  // namespace title
