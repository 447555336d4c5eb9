// Lets scripts give objects a projected shadow or take it away.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

inline constexpr Ptr<char> group_name{0x201B08};  // group object; its four members get their shadows with it
inline constexpr Ptr<char> group_member_4_name{0x201B10};
inline constexpr Ptr<char> group_member_3_name{0x201B1C};
inline constexpr Ptr<char> group_member_2_name{0x201B28};

/// Registers an object in the shadow table; naming the group object adds its four members.
inline constexpr Original<void(Ptr<NamedObject> caster, Ptr<NamedObject> object, Ptr<char> subframe), ScriptCommand>
    script_shadow_add{0x00048D00};

/// Drops one use of an object's shadow-table entry, with the same group rule.
inline constexpr Original<void(Ptr<NamedObject> caster, Ptr<NamedObject> object, Ptr<char> subframe), ScriptCommand>
    script_shadow_remove{0x00048E40};

/// Sets the shadow parameters of an object's frame.
inline constexpr Original<void(Ptr<NamedObject> object, f32 a, f32 b, s32 mode), ScriptCommand> script_shadow_configure{
    0x00048F80};

}  // namespace title
