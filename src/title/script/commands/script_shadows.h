// Lets scripts give objects a projected shadow or take it away.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Registers an object in the shadow table; naming the group object adds its four members.
void script_shadow_add(OrNone<NamedObject> caster, Ptr<NamedObject> object, Ptr<char> subframe);

/// Drops one use of an object's shadow-table entry, with the same group rule.
void script_shadow_remove(OrNone<NamedObject> caster, Ptr<NamedObject> object, Ptr<char> subframe);

/// Sets the shadow parameters of an object's frame.
void script_shadow_configure(Ptr<NamedObject> object, f32 near_distance, f32 far_distance, s32 flags);

inline constexpr Text group_name{0x201B08, "group"};  // group object; its four members get their shadows with it

}  // namespace title
