// Lets scripts place frames, bind and pair room items and draw a number from a range.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Binds every room item of that name to an object.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<char> item), ScriptCommand> script_room_items_bind{
    0x0004C580};

/// Pairs the first room items of two names.
inline constexpr Original<void(Ptr<char> first_item, Ptr<char> second_item), ScriptCommand> script_room_items_pair{
    0x0004C610};

/// Writes a random whole number between two numbers, both included.
inline constexpr Original<void(f32& result, s32 lowest, s32 highest), ScriptCommand> script_random_get_between{
    0x0004C910};

/// Places the frame or room item found by qualified name at a position and rotation.
inline constexpr Original<void(ScriptContext& script, Ptr<char> name, f32 x, f32 y, f32 z, f32 angle_x, f32 angle_y,
                               f32 angle_z),
                          ScriptCommand>
    script_frame_place{0x0004D1F0};

}  // namespace title
