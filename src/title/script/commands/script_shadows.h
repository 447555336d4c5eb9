// Lets scripts give objects a projected shadow or take it away.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Lets an object cast a shadow. One object stands for a group: its four members do so with it.
void script_shadow_add(OrNone<NamedObject> caster, Ptr<NamedObject> object, Ptr<char> subframe);

/// Takes the shadow away again, once for each time that it was given.
void script_shadow_remove(OrNone<NamedObject> caster, Ptr<NamedObject> object, Ptr<char> subframe);

/// Sets the shadow parameters of an object's frame.
void script_shadow_configure(Ptr<NamedObject> object, f32 near_distance, f32 far_distance, s32 flags);

inline constexpr Text group_name{0x201B08, "group"};  // group object; its four members get their shadows with it

}  // namespace title
