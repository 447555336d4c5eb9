// Lets scripts switch, fade and move objects between rooms and start their sounds.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

inline constexpr Ptr<char> level_16_spared_name{0x201AF4};  // object that scripts of level 16 cannot switch on

/// Sets up a level effect object's definition and starts its animation; never reached through the table.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_level_effect_start{0x000486A0};

/// Switches an object on (non-zero) or off, sparing one named object in level 16.
inline constexpr Original<void(Ptr<NamedObject> object, bool is_on), ScriptCommand> script_object_switch{0x00048830};

/// Switches an object on with a fade-in or starts its fade-out; a frozen object is switched at once.
inline constexpr Original<void(Ptr<NamedObject> object, bool is_on), ScriptCommand> script_object_switch_faded{
    0x000488A0};

/// Moves an object into its room's list of updated objects or into the list of idle ones.
inline constexpr Original<void(Ptr<NamedObject> object, bool is_updating), ScriptCommand> script_object_set_updating{
    0x00048920};

/// Attaches and starts an object's sound, flag taken from the number.
inline constexpr Original<void(Ptr<NamedObject> object, bool flag), ScriptCommand> script_object_sound_start{
    0x00048980};

/// Detaches an object's sound and stops its emitter.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_object_sound_stop{0x00048A10};

/// Places an object at another one and moves it into that object's room; waits while that one has no room.
inline constexpr Original<bool(Ptr<NamedObject> object, Ptr<NamedObject> target), ScriptCommand>
    script_object_hand_over{0x00048BB0};

/// Sets a controller flag of an object in behaviour state 43, else switches the object off.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_object_dismiss{0x00048C90};

/// Writes 1.0 when the named room is active, else 0.0.
inline constexpr Original<void(Ptr<RoomRecord> room, f32& result), ScriptCommand> script_room_get_active{0x00048CC0};

}  // namespace title
