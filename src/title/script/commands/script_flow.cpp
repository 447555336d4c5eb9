// Blocks are not compiled: their ends are looked for when they are left out.
#include "title/script/commands/script_flow.h"

#include <cstring>

#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/progress/task_list.h"
#include "title/script/commands/script_command_bindings.h"
#include "title/script/commands/script_places.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/script/script_context.h"
#include "title/script/script_machine.h"
#include "title/script/value_reading.h"
#include "title/system/game_state.h"

namespace title {

namespace {

/// The place of the marker that ends the present part of a block; without one, the script's end.
u32 find_block_end(const ScriptContext& script, bool else_ends_it) {
    const ScriptProgram& program = *script.program;
    // The search starts behind the present instruction, so the condition or else that asked for it
    // is not counted as a nested one. The depth counts blocks opened since then and not yet
    // closed.
    u32 depth = 0, i = script.counter + 1;
    for (; i < program.instruction_count; ++i) {
        const u32 command = program.instructions[i].command;
        // A nested block has begun; its else and end markers must not stop the search.
        if (command == *condition_index) {
            ++depth;
        } else if (depth == 0 && (command == *block_end_index || (else_ends_it && command == *block_else_index))) {
            break;
        } else if (command == *block_end_index) {
            // Reached only at a depth above 0, because at depth 0 an end marker has already left
            // the loop. The unsigned depth therefore cannot wrap.
            --depth;
        }
    }
    // Gives the index of the marker itself. Take a condition at 4, a nested one from 6 to 8, an
    // else at 10 and the end at 13: the search from 4 that accepts an else gives 10, and the one
    // from 10 that does not gives 13.
    return i;
}

/// Texts in the buffers of other scripts do not last as long as this one.
void keep_text(ScriptArgumentArea& parameters, u32 index) {
    const Ptr<char> text = value_text(parameters.values[index]);
    // The two bounds enclose the memory of all script contexts. Only text lying in there is
    // copied; text from elsewhere keeps its address.
    const Ptr<char> begin = script_contexts->as<char>();
    const Ptr<char> end = (*script_contexts + ScriptContext::limit).as<char>();
    if (text >= begin && text < end) {
        char(&own)[128] = parameters.texts[index];
        std::memmove(own, text.get(), std::strlen(text.get()) + 1);
        // The first word of a text value is its address, which now leads to the copy that the
        // started script owns.
        parameters.values[index].words[0] = Ptr<char>::of(own[0]).address;
    }
}

// Evaluates the operands of the caller's start instruction and leaves them in the new context. The
// started program decides how many there are and of which type, so the caller's counter must still
// stand on the start instruction.
void pass_parameters(ScriptContext& from, ScriptContext& to) {
    const ScriptInstruction& instruction = from.program->instructions[from.counter];
    ScriptArgumentArea& parameters = to.parameters;
    for (u32 i = 0; i < to.program->parameter_count && i < std::size(parameters.slots); ++i) {
        const ScriptValueType type = to.program->parameter_types[i];
        // Operand 0 names the script, so parameter 0 comes from operand 1, parameter 1 from
        // operand 2, and so on.
        const Ptr<char> operand = script_operand_text(*from.program, instruction, i + 1);  // behind the script's name
        ScriptArgument& slot = parameters.slots[i];
        parameters.prepare(i);
        // An operand that was left out is not evaluated; its slot stays as prepare has left it.
        if (operand) {
            script_operand_evaluate(Ptr<ScriptContext>::of(from), operand, type, slot);
        }
        // Relies on the order of the enumeration: types up to three_floats are passed by value.
        // The slot is then pointed at the copy, so a later change to the caller's variable does
        // not reach the started script.
        if (type <= ScriptValueType::three_floats) {
            parameters.values[i] = *slot.value.as<PropertyValue>();
            slot.value = Ptr<PropertyValue>::of(parameters.values[i]);
        }
        // Has to come after the copying above, because keep_text reads and changes the value in
        // parameters.values.
        if (type == ScriptValueType::text) {
            keep_text(parameters, i);
        }
    }
}

}  // namespace

// The operator is compared as a whole text, and an unknown one counts as a comparison that does
// not hold. When it holds, the counter stays and the first part runs: 2 < 3 goes on, 3 < 2 jumps.
SCRIPT_COMMAND(sub_00047DB0, script_condition_test);
void script_condition_test(ScriptContext& script, f32 a, Ptr<char> operation, f32 b) {
    const auto is = [&](Ptr<char> text) { return std::strcmp(operation.get(), text.get()) == 0; };
    const bool holds = is(Text{0x201AE4, "<"})    ? a < b
                       : is(Text{0x201AE0, "<="}) ? a <= b
                       : is(Text{0x201ADC, "=="}) ? a == b
                       : is(Text{0x201AD8, "!="}) ? a != b
                       : is(Text{0x201AD4, ">="}) ? a >= b
                       : is(Text{0x201AD0, ">"})  ? a > b
                                                  : false;
    if (!holds) {
        script.counter = find_block_end(script, true);
    }
}

// Passing false makes the search run on to the end marker at the same depth, so the whole second
// part is left out.
SCRIPT_COMMAND(sub_00047F10, script_condition_else);
void script_condition_else(ScriptContext& script) {
    script.counter = find_block_end(script, false);
}

SCRIPT_COMMAND(sub_00047F80, script_value_assign);
void script_value_assign(PropertyValue& destination, const PropertyValue& source) {
    destination = source;
}

SCRIPT_COMMAND(sub_00047FB0, script_value_calculate);
void script_value_calculate(f32& result, f32 a, Ptr<char> operation, f32 b) {
    switch (*operation) {
        case '+':
            result = a + b;
            break;
        case '-':
            result = a - b;
            break;
        case '*':
            result = a * b;
            break;
        case '/':
            result = a / b;
            break;
        default:
            result = a;
    }
}

SCRIPT_COMMAND(sub_00048040, script_program_start);
void script_program_start(ScriptContext& script, Owned<ScriptProgram> program) {
    // No context comes back when the script could not be started. The caller then goes on without
    // waiting, even if it used the waiting command.
    const Ptr<ScriptContext> started = script_context_start(program.owner, program);
    if (!started) {
        return;
    }
    pass_parameters(script, *started);
    // Two commands share this function; the index of the present instruction tells them apart. For
    // the waiting one, the new context remembers its caller, and the caller is marked as waiting.
    if (script.program->instructions[script.counter].command == *script_start_and_wait_index) {
        started->caller = Ptr<ScriptContext>::of(script);
        script.is_waiting = true;
    }
}

// False keeps the script waiting, and true lets it go on as soon as the game has left the
// collectibles state.
SCRIPT_COMMAND(sub_00048310, script_collectibles_screen_wait);
bool script_collectibles_screen_wait() {
    return *game_state != GameState::collectibles;
}

SCRIPT_COMMAND(sub_00048320, script_item_notice_wait);
bool script_item_notice_wait() {
    return *game_state != GameState::quest_notice;
}

SCRIPT_COMMAND(sub_000499E0, script_do_nothing);
void script_do_nothing() {}

SCRIPT_COMMAND(sub_0004A780, script_value_set_constant);
void script_value_set_constant(f32& result) {
    result = 3;
}

SCRIPT_COMMAND(sub_0004AB40, script_value_clear);
void script_value_clear(Ptr<char>, f32& result) {
    result = 0;
}

// Moves the counter to the end of the program, the same place find_block_end gives when a marker
// is absent.
SCRIPT_COMMAND(sub_0004ADD0, script_program_end);
void script_program_end(ScriptContext& script) {
    script.counter = script.program->instruction_count;
}

SCRIPT_COMMAND(sub_00048770, script_random_get_fraction);
void script_random_get_fraction(f32& result, f32 factor) {
    result = static_cast<f32>(factor * game_random_fraction());
}

// The result is read before it is written: what it holds on entry is the index to avoid. Both
// numbers are rounded down, so a count of 4.7 counts as 4.
SCRIPT_COMMAND(sub_00048790, script_random_get_index);
void script_random_get_index(f32& result, f32 count) {
    const u32 previous = static_cast<u32>(math_floor_to_int(result));
    result = static_cast<f32>(game_random_other_index(static_cast<u32>(math_floor_to_int(count)), previous));
}

SCRIPT_COMMAND(sub_000487E0, script_seconds_wait);
bool script_seconds_wait(ScriptContext& script, f32 seconds) {
    // A wait_time of 0 means that no wait has begun, so it must be 0 when a new one starts. The
    // first call fixes the end, and later calls only compare: at clock 12 with 1.5 seconds, the
    // script goes on once the clock is past 13.5.
    if (script.wait_time == 0) {
        script.wait_time = *game_clock + seconds;
    }
    return *game_clock > script.wait_time;
}

SCRIPT_COMMAND(sub_00048660, script_event_binding_switch);
void script_event_binding_switch(Ptr<EventBinding> binding, f32 value) {
    binding->is_active = value > 0;
    // Switching on a panel binding that is already active raises the panel again, since the
    // earlier state is not looked at.
    if (binding->is_active && binding->type == *task_panel_event) {
        task_list_raise_panel();
    }
}

SCRIPT_COMMAND(sub_0004C910, script_random_get_between);
void script_random_get_between(f32& result, s32 lowest, s32 highest) {
    const u32 drawn = game_random_next();
    // Unsigned arithmetic lets the difference wrap without overflow. From 3 to 6 the count is 4,
    // and a draw of 10 leaves 2, which gives 5. The full range of s32 wraps the count to 0; the
    // test below then avoids dividing by it and gives the lowest number.
    const u32 count = static_cast<u32>(highest) - static_cast<u32>(lowest) + 1;
    const u32 number = static_cast<u32>(lowest) + (count ? drawn % count : 0);
    result = static_cast<f32>(static_cast<s32>(number));
}

}  // namespace title
