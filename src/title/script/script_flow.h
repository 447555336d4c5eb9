// Gives level scripts conditions, blocks, assignments, arithmetic and the starting of other scripts.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Command #0: compares two numbers and, when false, skips to the matching else or end marker; always finishes.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_condition_test{
    0x00047DB0};

/// Command #1: reached after a true block, skips to behind the matching end marker; always finishes.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_condition_else{
    0x00047F10};

/// Command #3: copies the 16-byte value of the source argument over the destination value.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_value_assign{
    0x00047F80};

/// Command #4: stores A + B, A - B, A * B or A / B, chosen by the first operator character, in the destination.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_value_calculate{
    0x00047FB0};

/// Commands #5, #6: starts another script with its parameters; #5 parks the caller until it ends, #6 lets it run on.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_program_start{
    0x00048040};

/// Command #272: waits (returns 0) while the game state is 4, the collectibles screen.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)>
    script_collectibles_screen_wait{0x00048310};

/// Command #360: waits (returns 0) while the game state is 5, the quest-item notice.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_item_notice_wait{
    0x00048320};

/// Commands #2, #34, #53, #56 and others: end marker of a block and eleven commands without effect; returns 1 at once.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_do_nothing{
    0x000499E0};

/// Command #63: stores the title constant at 0x1FABE0 in the number argument.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_value_set_constant{
    0x0004A780};

/// Command #70: stores 0.0 in the second argument; the text argument is not read.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_value_clear{
    0x0004AB40};

/// Command #80: ends the running script by moving its counter to the instruction count.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_program_end{
    0x0004ADD0};

}  // namespace title
