// Makes the table of commands: seven built-in ones, then those of the command definition file.
#include "title/script/script_machine.h"

#include "title/files/file_path.h"
#include "title/files/grammar_keyword.h"
#include "title/files/grammar_parser.h"
#include "title/level_files/definition_grammars.h"
#include "title/script/script_context.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"

namespace title {

// Builds the global table in which each script command is known by its index.
// script_machine_create sets up the pool of script contexts, appends the built-in commands and
// then parses the definition file, whose command sections append their entries through
// script_command_add as well. Handlers are attached by name with script_command_bind, which needs
// the entry to be in the table already. Entries are only appended, so an index stays valid while a
// pointer into the table may not.
constexpr Text name_keyword{0x204320, "name"};

using namespace ScriptValueTypes;

namespace {

/// The compiler of scripts and the commands themselves know these by their place in the table.
struct BuiltInCommand {
    Ptr<char> name;
    u32 argument_count;
    // Types left out of a row are zero, which is also number, so argument_count alone tells how
    // many are meant.
    ScriptValueType argument_types[4];
};

// The order is fixed: a row's position here becomes its index in the table, for example 0 for "?"
// and 3 for "=".
constexpr BuiltInCommand built_in_commands[] = {
    {condition_command, 3, {number, text, number}},
    {block_else_command, 0, {}},
    {block_end_command, 0, {}},
    {assign_command, 2, {number, number}},
    {calculate_command, 4, {number, number, text, number}},
    {script_start_and_wait_command, 1, {script}},
    {script_start_command, 1, {script}},
};

void make_contexts() {
    *running_scripts = {};
    *free_script_contexts = {};
    *script_contexts = heap_new<ScriptContext>(ScriptContext::limit);
    // If the allocation gave null, the loop does not run and the free list stays empty.
    for (u32 i = 0; *script_contexts && i < ScriptContext::limit; ++i) {
        const Ptr<ScriptContext> context = *script_contexts + i;
        list_node_insert(*free_script_contexts, context->node, context);
    }
}

void read_command_file() {
    constexpr Text argument_keyword{0x20E268, "argument"};  // number and kind
    heap_temporary_begin();
    const auto list = grammar_section_define(nullptr, Text{0x20E280, "commands"}, nullptr, nullptr, {});
    // Each command section gets a fresh table entry from script_command_add, and its keywords then
    // fill that entry.
    grammar_section_define(list, Text{0x20E274, "command"}, script_command_add, nullptr,
                           {{name_keyword, grammar_copy_name}, {argument_keyword, script_command_set_argument_type}});
    heap_temporary_end();

    grammar_parse_section(Text{0x20E258, "script.cmd"}, list, nullptr);
    file_path_set_prefix(empty_text);
    if (list) {
        grammar_section_destroy(list);
    }
}

}  // namespace

GUEST_FUNCTION(sub_0014CF20, script_machine_create);
// The table pointer and count must be cleared before the first script_command_add, which resizes
// whatever they describe. The built-in rows must go in before the file is read, or their indices
// would shift.
void script_machine_create() {
    make_contexts();
    *script_commands = nullptr;
    *script_command_count = 0;
    for (const BuiltInCommand& built_in : built_in_commands) {
        if (const Ptr<ScriptCommandDesc> command = script_command_add()) {
            std::snprintf(command->name, sizeof(command->name), "%s", built_in.name.get());
            command->argument_count = built_in.argument_count;
            std::ranges::copy(built_in.argument_types, command->argument_types);
        }
    }
    read_command_file();
}

GUEST_FUNCTION(sub_0014CD90, script_command_add);
// Grows the table by exactly one entry: with 7 commands it asks for 8 * 72 = 576 bytes. The block
// may move, so a pointer from an earlier call must not be kept across this one.
Ptr<ScriptCommandDesc> script_command_add() {
    const u32 size = (*script_command_count + 1) * static_cast<u32>(sizeof(ScriptCommandDesc));
    const auto grown = heap_resize(*script_commands, size).as<ScriptCommandDesc>();
    // Pointer and count are still untouched here, so the old table stays in use after a failure.
    if (!grown) {
        return nullptr;
    }
    *script_commands = grown;
    return grown + (*script_command_count)++;
}

// Clears the whole entry first, so unused argument types read as zero. The caller must pass at
// most 8 types, the room that argument_types has.
void script_command_add_own(const char* name, std::span<const ScriptValueType> argument_types, AnyCallback handler) {
    if (const Ptr<ScriptCommandDesc> command = script_command_add()) {
        *command = {};
        std::snprintf(command->name, sizeof(command->name), "%s", name);
        command->argument_count = static_cast<u32>(argument_types.size());
        std::ranges::copy(argument_types, command->argument_types);
        command->handler = handler.as<bool(ScriptContext&, Ptr<ScriptArgument>)>();
    }
}

GRAMMAR_KEYWORD(sub_0014CDD0, script_command_set_argument_type);
void script_command_set_argument_type(Ptr<ScriptCommandDesc> command, s32 number_from_1, Ptr<char> word) {
    // A negative number turns into a huge unsigned one, so the range test below rejects it along
    // with 0 and 9.
    const u32 count = static_cast<u32>(number_from_1);
    if (count >= 1 && count <= std::size(command->argument_types)) {
        // Arguments may be declared in any order: 3 followed by 1 leaves the count at 3.
        command->argument_count = std::max(command->argument_count, count);
        script_read_value_type(word, command->argument_types[count - 1]);
    }
}

void script_read_value_type(Ptr<char> word, ScriptValueType& type) {
    constexpr struct {
        Ptr<char> word;
        ScriptValueType type;
    } words[] = {
        {number_kind_word, number},       {text_kind_word, text},        {third_kind_word, four_words},
        {fourth_kind_word, three_floats}, {path_section_name, path},     {event_section_name, event_binding},
        {script_section_name, script},    {volume_section_name, volume}, {object_word, object},
    };
    for (const auto& known : words) {
        if (text_equals(word, known.word)) {
            type = known.type;
            return;
        }
    }
}

GUEST_FUNCTION(sub_0014D340, script_command_find);
// Searches from the front, so a command in the file that repeats a built-in name is never found by
// that name.
u16 script_command_find(Ptr<char> name) {
    for (u32 i = 0; i < *script_command_count; ++i) {
        if (text_equals((*script_commands)[i].name, name)) {
            return static_cast<u16>(i);
        }
    }
    return unknown_command;
}

GUEST_FUNCTION(sub_0014D2E0, script_command_bind);
s32 script_command_bind(Ptr<char> name, AnyCallback handler) {
    const u16 index = script_command_find(name);
    if (index == unknown_command) {
        return -1;
    }
    (*script_commands)[index].handler = handler.as<bool(ScriptContext&, Ptr<ScriptArgument>)>();
    return index;
}

}  // namespace title
