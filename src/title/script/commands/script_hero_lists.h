// Tells the hero's code which room items of a level it can use.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Adds two named lights and appends every room item of the third name with them to hero list 3.
inline constexpr Original<void(Ptr<char> first_light, Ptr<char> second_light, Ptr<char> item), ScriptCommand>
    script_hero_list_3_add_lit{0x0004AF10};

/// Appends every room item of that name to hero list 1.
inline constexpr Original<void(Ptr<char> item), ScriptCommand> script_hero_list_1_add{0x0004B950};

/// Appends every room item of that name with an object to hero list 2.
inline constexpr Original<void(Ptr<char> item, Ptr<NamedObject> object), ScriptCommand> script_hero_list_2_add_pair{
    0x0004B9E0};

/// Appends every room item of that name without an object to hero list 2.
inline constexpr Original<void(Ptr<char> item), ScriptCommand> script_hero_list_2_add{0x0004BA80};

/// Appends every room item of that name without lights to hero list 3.
inline constexpr Original<void(Ptr<char> item), ScriptCommand> script_hero_list_3_add{0x0004BB10};

}  // namespace title
