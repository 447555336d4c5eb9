// Gives level scripts conditions, blocks, assignments, arithmetic and the starting of other scripts.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> greater_operator{0x201AD0};
inline constexpr Ptr<char> not_less_operator{0x201AD4};
inline constexpr Ptr<char> not_equal_operator{0x201AD8};
inline constexpr Ptr<char> equal_operator{0x201ADC};
inline constexpr Ptr<char> not_greater_operator{0x201AE0};
inline constexpr Ptr<char> less_operator{0x201AE4};

/// Compares two numbers and, when false, skips to the matching else or end marker; always finishes.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_condition_test{
    0x00047DB0};

/// Reached after a true block, skips to behind the matching end marker; always finishes.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_condition_else{
    0x00047F10};

/// Copies the 16-byte value of the source argument over the destination value.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_value_assign{
    0x00047F80};

/// Stores A + B, A - B, A * B or A / B, chosen by the first operator character, in the destination.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_value_calculate{
    0x00047FB0};

/// Commands #5, #6: starts another script with its parameters; #5 parks the caller until it ends, #6 lets it run on.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_program_start{
    0x00048040};

/// Waits (returns 0) while the game state is 4, the collectibles screen.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)>
    script_collectibles_screen_wait{0x00048310};

/// Waits (returns 0) while the game state is 5, the quest-item notice.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_item_notice_wait{
    0x00048320};

/// Commands #2, #34, #53, #56 and others: end marker of a block and eleven commands without effect; returns 1 at once.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_do_nothing{
    0x000499E0};

/// Stores the title constant at 0x1FABE0 in the number argument.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_value_set_constant{
    0x0004A780};

/// Stores 0.0 in the second argument; the text argument is not read.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_value_clear{
    0x0004AB40};

/// Ends the running script by moving its counter to the instruction count.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_program_end{
    0x0004ADD0};

}  // namespace title
