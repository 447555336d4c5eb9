// Script commands that wait, draw random numbers, offer context actions and switch event bindings.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<bool> context_action_is_locked{0x331160};  // while action 13 is offered

/// Switches an event binding on or off; switching on the task-panel type also shows the task panel.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_event_binding_switch{
    0x00048660};

/// Writes the second number times a random fraction.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_random_get_fraction{
    0x00048770};

/// Writes a random whole number below the second number that differs from the old value.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_random_get_index{
    0x00048790};

/// Waits the given number of seconds of game time; the deadline lies in the context.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_seconds_wait{
    0x000487E0};

/// Offers a context action on the HUD; action 13 also sets its lock, 19 is ignored while a door is offered.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_context_action_set{
    0x000489C0};

/// Clears the lock that command #81 sets for action 13.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_context_action_unlock{
    0x00048A00};

}  // namespace title
