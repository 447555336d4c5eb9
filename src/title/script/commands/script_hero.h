// Lets scripts hold, knock down and move the hero and feed the lists of the character modules.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Knocks the hero down.
inline constexpr Original<void(), ScriptCommand> script_hero_knock_down{0x0004BBE0};

/// Adds two named lights and appends every room item of the third name with them to hero list 4.
inline constexpr Original<void(Ptr<char> first_light, Ptr<char> second_light, Ptr<char> item), ScriptCommand>
    script_hero_list_4_add{0x0004BDA0};

/// Makes the named room item switchable and switches it off.
inline constexpr Original<void(Ptr<char> unused_1, Ptr<char> unused_2, Ptr<char> item), ScriptCommand>
    script_scenery_switch_add{0x0004BF60};

/// Waits while the hero is in state 1, then holds him for a scripted sequence.
inline constexpr Original<bool(), ScriptCommand> script_hero_hold{0x0004C030};

/// Gives the held hero back to the player.
inline constexpr Original<void(), ScriptCommand> script_hero_resume{0x0004C050};

/// Lets an object be carried at a model node of another object, or of the hero.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<NamedObject> carrier, Ptr<char> node), ScriptCommand>
    script_object_carry_start{0x0004C060};

/// Sets the object's carry entry to mode 3.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_object_carry_set_mode_3{0x0004C0B0};

/// Adds the first room item of that name to the level module's item list.
inline constexpr Original<void(Ptr<char> item), ScriptCommand> script_item_name_list_add{0x0004C0D0};

/// Starts the timed motion of an object.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_object_timed_motion_add{0x0004C270};

/// Adds a volume to the level module's box list.
inline constexpr Original<void(Ptr<VolumeDef> box), ScriptCommand> script_box_list_add{0x0004C290};

/// Stops an object that others follow and shows its followers.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_followed_object_stop{0x0004C4B0};

/// Waits until the byte that the object points at is 1.
inline constexpr Original<bool(Ptr<NamedObject> object), ScriptCommand> script_object_status_wait{0x0004CBB0};

/// Puts the hero in state 1 and plays animation 2 of his model set.
inline constexpr Original<void(), ScriptCommand> script_hero_play_animation_2{0x0004CF90};

/// Sends the hero the spell-cast request {1, 0, 1}.
inline constexpr Original<void(), ScriptCommand> script_hero_cast_spell_1{0x0004CFD0};

/// Restarts an object that others follow and places its followers again.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_followed_object_restart{0x0004D1D0};

/// Sends a value to the objects in behaviour state 31 of the ready rooms around the hero.
inline constexpr Original<void(Ptr<VolumeDef> volume), ScriptCommand> script_room_objects_notify{0x0004D4E0};

/// Hands a value to the event dispatch of the character class; not explained yet.
inline constexpr Original<void(Ptr<NamedObject> object, u32 value)> character_class_notify{0x00074FB0};

/// Places the slot objects relative to the object again, plays animation 1 and sets the property named at 0x1FBEA8
/// to 1.0.
inline constexpr Original<void(Ptr<NamedObject> object)> followed_object_restart{0x0007C810};

/// Plays animation 1, sets the property named at 0x1FBEA8 to 0.0 and shows the slot objects that follow the object.
inline constexpr Original<void(Ptr<NamedObject> object)> followed_object_stop{0x0007CA90};

}  // namespace title
