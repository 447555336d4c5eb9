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
void script_shadow_add(OrNone<NamedObject> caster, Ptr<NamedObject> object, Ptr<char> subframe);

/// Drops one use of an object's shadow-table entry, with the same group rule.
void script_shadow_remove(OrNone<NamedObject> caster, Ptr<NamedObject> object, Ptr<char> subframe);

/// Sets the shadow parameters of an object's frame.
void script_shadow_configure(Ptr<NamedObject> object, f32 near_distance, f32 far_distance, s32 flags);

}  // namespace title
