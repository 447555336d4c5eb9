// Fifty scripts can run at a time. A running script is a context, which stays with its present instruction for as long
// as that is not finished.
#include "title/script/script_context.h"

#include <algorithm>
#include <cstdio>
#include <set>

#include "guest/substitute.h"
#include "title/level_files/level_object_loader.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/rooms/level_slots.h"
#include "title/script/script_command.h"
#include "title/script/script_machine.h"
#include "title/script/script_operand.h"
#include "title/system/extras.h"
#include "title/system/heap.h"
#include "title/system/list_records.h"
#include "title/system/player_progress.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

constexpr u32 intro_name_length = 7;

// Each pair is a program's address and an instruction's index; ~0u as the index stands for the
// script itself. The addresses mean something only while their level is loaded, so
// script_context_stop_level empties the set.
std::set<std::pair<u32, u32>> reported;  // scripts of the present levels and their instructions

// Some callers release the context they are given, which moves its node to the free list in the
// middle of the walk. The iteration has to bear that.
template <class Use>
void for_each_running(const Use& use) {
    for (const Ptr<ScriptContext> context : records<ScriptContext>(*running_scripts)) {
        use(context);
    }
}

// Ends the caller's wait without running it; it goes on at its own counter when it is next run.
// Dropping the link ensures that this context wakes it only once.
void wake_caller(ScriptContext& context) {
    if (context.caller) {
        context.caller->is_waiting = false;
        context.caller = nullptr;
    }
}

/// Gives a context back. Its children run on, but nobody waits for them any more.
void release(Ptr<ScriptContext> context) {
    wake_caller(*context);
    // Contexts are used again. A child that kept this link would, at its own end, wake whatever
    // script had since taken over the record.
    for_each_running([&](Ptr<ScriptContext> other) {
        if (other->caller == context) {
            other->caller = nullptr;
        }
    });
    // A null program marks a context as released: script_context_run and script_context_update_all
    // both test for it after other code may have stopped the script.
    context->program = nullptr;
    ListNode& node = context->node;
    list_node_unlink(node);
    list_node_insert(*free_script_contexts, node, context);
}

template <class T>
bool is_readable(Ptr<T> memory, u32 count) {
    return memory && guest::memory_is_mapped(memory.address, count * sizeof(T));
}

/// What keeps an instruction from running; null when it is sound.
const char* fault_of(const ScriptProgram& program, u32 index) {
    if (!is_readable(program.instructions, program.instruction_count)) {
        return "the script has no instructions";
    }
    const ScriptInstruction& instruction = program.instructions[index];
    if (instruction.operand_count && !is_readable(instruction.operands, instruction.operand_count)) {
        return "the operands are missing";
    }
    for (u32 i = 0; i < instruction.operand_count; ++i) {
        if (!is_readable(instruction.operands[i], 1)) {
            return "an operand is missing";
        }
    }
    return nullptr;
}

/// Whether nothing has been logged yet for an instruction of a script, or for the script itself.
bool is_first_report(Ptr<ScriptProgram> program, u32 instruction) {
    // Asking also records the pair, so a second call for the same instruction returns false.
    return reported.emplace(program.address, instruction).second;
}

/// How the log names an instruction: the command as the script has it.
std::string text_of(const ScriptInstruction& instruction) {
    std::string text = instruction.command < *script_command_count ? (*script_commands)[instruction.command].name
                                                                   : "an unknown command";
    // Doubles as a sign of whether an operand was written: operands a and b give "name(a, b)",
    // while without any it is still "(" at the end and gives "name()".
    const char* separator = "(";
    for (u32 i = 0; i < instruction.operand_count && is_readable(instruction.operands + i, 1); ++i) {
        text += separator;
        text += is_readable(instruction.operands[i], 1) ? instruction.operands[i].get() : "?";
        separator = ", ";
    }
    return text + (*separator == '(' ? "()" : ")");
}

/// Returns whether the instruction is finished.
bool run_instruction(Ptr<ScriptContext> context, ScriptArgumentArea& arguments) {
    const ScriptInstruction& instruction = context->program->instructions[context->counter];
    if (instruction.command >= *script_command_count) {
        script_report(*context, "passed over, since there is no such command");
        return true;
    }
    const ScriptCommandDesc& command = (*script_commands)[instruction.command];
    // Goes through every slot, not just those the command declares, so that no value of the
    // previous instruction is left in the shared area.
    for (u32 i = 0; i < std::size(arguments.slots); ++i) {
        arguments.prepare(i);
        if (i >= command.argument_count) {
            arguments.values[i] = {};
            continue;
        }
        const Ptr<char> operand = script_operand_text(*context->program, instruction, i);
        // A missing operand does not stop the command: it is evaluated as an empty text. Without a
        // handler nothing would use it, so nothing is logged.
        if (!operand && command.handler) {
            script_report(*context, "argument " + std::to_string(i + 1) + " is missing");
        }
        script_operand_evaluate(context, operand ? operand : empty_text, command.argument_types[i], arguments.slots[i]);
    }
    // An unfinished command comes through here again in a later frame, with its operands evaluated
    // anew.
    script_command_begins(command, *context, Ptr<ScriptArgument>::of(arguments.slots[0]));
    // A command without a handler counts as finished, so the script moves on.
    return !command.handler || command.handler(*context, Ptr<ScriptArgument>::of(arguments.slots[0]));
}

}  // namespace

GUEST_FUNCTION(sub_0014D1C0, script_context_start);
Ptr<ScriptContext> script_context_start(Ptr<NamedObject> owner, Ptr<ScriptProgram> program) {
    const Ptr<ListNode> node = free_script_contexts->first;
    if (!node || !program) {
        // The index ~0u keeps this message apart from those about single instructions, so each
        // script is logged once.
        if (program && is_first_report(program, ~0u)) {
            std::fprintf(stderr, "[SCRIPT] %s is not started: too many scripts run\n", program->name.get());
        }
        return nullptr;
    }
    const Ptr<ScriptContext> context = node->owner.as<ScriptContext>();
    // Has to come before the record is cleared, because the node is part of it and its links would
    // be lost while the free list still led to it.
    list_node_unlink(*node);
    *context = {};
    context->owner = owner;
    context->program = program;
    list_node_insert(*running_scripts, *node, context);
    return context;
}

GUEST_FUNCTION(sub_0014D210, script_context_start_by_name);
Ptr<ScriptContext> script_context_start_by_name(Ptr<NamedObject> owner, Ptr<char> name) {
    if (!owner) {
        owner = named_object_of_reference(name);
    }
    const Ptr<ScriptProgram> program = owner ? named_object_find_script(owner, name) : nullptr;
    return program ? script_context_start(owner, program) : nullptr;
}

GUEST_FUNCTION(sub_0014DD30, script_context_run);
void script_context_run(Ptr<ScriptContext> context) {
    // Kept for the comparison after each command, since a command can lead to the release of this
    // very context.
    const Ptr<ScriptProgram> program = context->program;
    const GuestLocal<ScriptArgumentArea> arguments;
    // No script is longer, and none goes back: one that takes more steps would never end.
    u32 steps_left = 0x10000;
    while (context->counter < program->instruction_count && !context->is_waiting) {
        // The budget counts 65536 instructions within one call; the next one stops the script. A
        // script that waits starts with a full budget in its next run.
        const char* const fault =
            steps_left-- == 0 ? "it does not come to an end" : fault_of(*program, context->counter);
        if (fault) {
            script_report(*context, std::string("stopped, since ") + fault);
            release(context);
            return;
        }
        const bool is_finished = run_instruction(context, *arguments);
        if (context->program != program) {
            return;  // the command has ended the script's level
        }
        // The counter and wait_time stay as they are, so the same instruction goes on with its
        // time in the next run.
        if (!is_finished) {
            return;
        }
        if (++context->counter < program->instruction_count) {
            context->wait_time = 0;
        }
    }
    // False when the script merely waits for another. The counter can exceed the count: a command
    // that sets it to the count to end the script is still followed by the increment above.
    if (context->counter >= program->instruction_count) {
        if (text_compare_start(program->name, intro_script_name, intro_name_length) == 0) {
            *intro_script_runs = false;
        }
        release(context);
    }
}

constexpr Ptr<b8> script_pass_is_over{0x356F99};  // set when scripts were stopped; the others wait for the next frame

GUEST_FUNCTION(sub_0014DEB0, script_context_update_all);
void script_context_update_all() {
    *script_pass_is_over = false;
    for_each_running([](Ptr<ScriptContext> context) {
        // A script that ran earlier in this pass may have released this context, which leaves its
        // program null.
        if (!*script_pass_is_over && context->program) {
            script_context_run(context);
        }
    });
}

/// Levels 6 to 31 have a value of their own for their scripts, which the progress keeps. Which, only the game knows.
static f32 value_of_level() {
    return -1;
}

/// Owners come after their parts.
static void start_level(Ptr<LevelSlot> slot) {
    *intro_script_runs = false;
    if (const Ptr<NamedObject> root = named_object_find(level_root_name)) {
        // Property of the level's root; set to a number of the level.
        constexpr Text level_value_property{0x20E2A0, "number"};
        const f32 value = value_of_level();
        if (const auto property = named_object_get_property(root, level_value_property).as<f32>()) {
            *property = value;
        }
        // The detour through s32 matters for negative values, which a float cannot portably
        // convert to an unsigned type: -1 is stored as 255.
        player_progress->level_value = static_cast<u8>(static_cast<s32>(value));
    }
    // Compares before it decrements, so a first_object of 0 does not wrap around. With
    // first_object 10 and end_object 13 the order is 12, 11, 10.
    for (u32 i = slot->end_object; i-- > slot->first_object;) {
        const Ptr<NamedObject> object = named_objects[i];
        // The flag has to be set before the run: a script that ends at once clears it again in
        // script_context_run.
        if (const auto context = object ? script_context_start_by_name(object, Text{0x20E298, "start"}) : nullptr) {
            *intro_script_runs = true;
            script_context_run(context);
        }
    }
}
GUEST_SUBSTITUTE(sub_0014DEE0, start_level);

GUEST_FUNCTION(sub_0014E060, script_context_stop_level);
void script_context_stop_level(Ptr<LevelSlot> slot) {
    for_each_running([&](Ptr<ScriptContext> context) {
        // A script without an owner counts as index 0, so it stops only with a slot whose range
        // starts at 0.
        const u32 owner = context->owner ? context->owner->table_index : 0;
        if (owner >= slot->first_object && owner < slot->end_object) {
            release(context);
        }
    });
    *script_pass_is_over = true;
    reported.clear();
}

GUEST_FUNCTION(sub_0014E0B0, script_context_is_running);
// A script that is parked or waiting counts as running too, as it stays in the list until its
// release.
bool script_context_is_running(Ptr<NamedObject> owner, Ptr<ScriptProgram> program) {
    bool is_running = false;
    for_each_running(
        [&](Ptr<ScriptContext> context) { is_running |= context->owner == owner && context->program == program; });
    return is_running;
}

// Goes by the room the object has in the heap, not by its kind. Null makes script_command_call
// pass the command over, unless the parameter is an OrNone.
template <>
Ptr<ActorRecord> script_object_as(Ptr<NamedObject> object) {
    return object && heap_has_room(object, sizeof(ActorRecord)) ? object.as<ActorRecord>() : nullptr;
}

template <>
Ptr<ObjectSound> script_object_as(Ptr<NamedObject> object) {
    return object && object->kind == NamedObject::sound ? object.as<ObjectSound>() : nullptr;
}

Ptr<char> script_operand_text(const ScriptProgram& program, const ScriptInstruction& instruction, u32 index) {
    if (index < instruction.operand_count) {
        return instruction.operands[index];
    }
    // The game itself does not look at the counts, so they may be missing in a whole script.
    const auto counts = [](const ScriptInstruction& any) { return any.operand_count != 0; };
    // The pointers are used without a count only if every instruction of the program has a count
    // of 0; a single other count means that the counts hold. Operand 2, for instance, then needs
    // three readable pointers.
    const bool is_there = std::ranges::none_of(items(program.instructions, program.instruction_count), counts) &&
                          is_readable(instruction.operands, index + 1) && is_readable(instruction.operands[index], 1);
    return is_there ? instruction.operands[index] : nullptr;
}

// Needs the context's program, so it has to be called before release.
void script_report(const ScriptContext& context, const std::string& reason) {
    const ScriptProgram& program = *context.program;
    if (!is_first_report(context.program, context.counter)) {
        return;
    }
    // Only the address is formed here. It is read after is_readable has agreed, because the report
    // may be about the very lack of instructions.
    const Ptr<ScriptInstruction> instruction = program.instructions + context.counter;
    const bool has_name = context.owner && context.owner->name && *context.owner->name;
    std::fprintf(stderr, "[SCRIPT] %s of %s, instruction %u, %s: %s\n", program.name.get(),
                 has_name ? context.owner->name.get() : "the level", context.counter,
                 is_readable(instruction, 1) ? text_of(*instruction).c_str() : "none", reason.c_str());
}

}  // namespace title
