// Gives level scripts conditions, blocks, arithmetic, random numbers, pauses, and the starting of other scripts.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Begins a block: when the comparison does not hold, the script goes on behind its else or end marker.
void script_condition_test(ScriptContext& script, f32 a, Ptr<char> operation, f32 b);

/// Ends the first part of a block, when that has run: the script goes on behind the end marker.
void script_condition_else(ScriptContext& script);

void script_value_assign(PropertyValue& destination, const PropertyValue& source);

/// The first character says which operation it is; an unknown one leaves a as the result.
void script_value_calculate(f32& result, f32 a, Ptr<char> operation, f32 b);

/// Starts another script; the further operands of the instruction are its parameters. Of the two commands that do so,
/// one lets its script wait until the other has ended.
void script_program_start(ScriptContext& script, Owned<ScriptProgram> program);

// These two wait.

bool script_collectibles_screen_wait();
bool script_item_notice_wait();

/// The end marker of a block, and eleven commands that have lost their effect.
void script_do_nothing();

void script_value_set_constant(f32& result);
void script_value_clear(Ptr<char>, f32& result);

/// Ends the running script.
void script_program_end(ScriptContext& script);

/// Draws a number from 0 up to the factor.
void script_random_get_fraction(f32& result, f32 factor);

/// Draws a whole number below the count, another one than the result holds.
void script_random_get_index(f32& result, f32 count);

/// Waits in game time.
bool script_seconds_wait(ScriptContext& script, f32 seconds);

/// Switches an event binding on for a value above 0, else off; that of the task panel also shows the panel.
void script_event_binding_switch(Ptr<EventBinding> binding, f32 value);

/// Writes a random whole number between two numbers, both included.
void script_random_get_between(f32& result, s32 lowest, s32 highest);

}  // namespace title
