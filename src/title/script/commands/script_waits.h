// Script commands that wait, draw random numbers, offer context actions and switch event bindings.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Switches an event binding on for a value above 0, else off; that of the task panel also shows the panel.
void script_event_binding_switch(Ptr<EventBinding> binding, f32 value);

/// Draws a number from 0 up to the factor.
void script_random_get_fraction(f32& result, f32 factor);

/// Draws a whole number below the count, another one than the result holds.
void script_random_get_index(f32& result, f32 count);

/// Waits in game time.
bool script_seconds_wait(ScriptContext& script, f32 seconds);

/// Offers the hero an action; one of them not while he stands at a door.
void script_context_action_set(s32 action);

/// Lets the action change again that script_context_action_set has locked.
void script_context_action_unlock();

}  // namespace title
