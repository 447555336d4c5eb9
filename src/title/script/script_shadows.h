// Lets scripts give objects a projected shadow or take it away.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Command #40: registers an object in the shadow table; naming the group object adds its four members.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_shadow_add{
    0x00048D00};

/// Command #41: drops one use of an object's shadow-table entry, with the same group rule.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_shadow_remove{
    0x00048E40};

/// Command #66: sets the shadow parameters of an object's frame.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_shadow_configure{
    0x00048F80};

}  // namespace title
