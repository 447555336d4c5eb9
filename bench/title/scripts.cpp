// What level scripts cost that calculate.
#include <benchmark/benchmark.h>

#include <cstring>

#include "start_title.h"
#include "title/level_files/object_type_file.h"
#include "title/objects/named_objects.h"
#include "title/script/commands/script_flow.h"
#include "title/script/commands/script_level_flow.h"
#include "title/script/event_bindings.h"
#include "title/script/script_context.h"
#include "title/script/script_machine.h"
#include "title/script/script_operand.h"
#include "title/system/linked_list.h"
#include "title/system/text_compare.h"

using namespace title;

namespace {

// Measures how long the script machine takes for one program of 10,000 equal calculations. The
// benchmark starts the title, fills in its prefixes and keywords, and builds an owner with named
// numbers and a program that names two of them. A context goes into the list of free ones, and
// each timed pass starts the program on the owner and runs it. Owner and program are built once
// before the loop and shared by its passes, so their making isn't timed.
Ptr<char> keep(const char* text) {
    // Callers pass at most 31 characters, since the last byte is for the ending zero.
    const Ptr<char> copy = heap_new<char>(32);
    std::strcpy(copy.get(), text);
    return copy;
}

/// An object with twenty numbers: a, b, c and so on.
Ptr<NamedObject> create_owner() {
    constexpr u32 count = 20;
    const auto owner = heap_new<NamedObject>();
    owner->name = keep("hall");
    owner->definition = heap_new<ObjectTypeDef>();
    owner->definition->property_count = count;
    owner->definition->properties = heap_new<TypeProperty>(count);
    owner->property_values = heap_new<PropertyValue>(count);
    for (u32 i = 0; i < count; ++i) {
        // Counts from a for 0 to t for 19, so that m (12) and n (13), which the program names, are
        // among them.
        const char name[] = {static_cast<char>('a' + i), '\0'};
        owner->definition->properties[i].name = keep(name);
        owner->definition->properties[i].flags = TypeProperty::own_value;
    }
    return owner;
}

/// n = m + 1, again and again
Ptr<ScriptProgram> create_program(u32 length) {
    const Ptr<ScriptCommandDesc> command = script_command_add();
    std::strcpy(command->name, ":=");
    script_command_bind(keep(":="), script_value_calculate);
    command->argument_count = 4;
    command->argument_types[2] = ScriptValueTypes::text;

    const auto program = heap_new<ScriptProgram>();
    program->name = keep("calculate");
    // The count has 16 bits, so a length above 65,535 would wrap here while the loop below still
    // filled the whole length.
    program->instruction_count = static_cast<u16>(length);
    program->instructions = heap_new<ScriptInstruction>(length);
    const auto operands = heap_new<Ptr<char>>(4);
    std::ranges::copy(std::initializer_list{keep("n"), keep("m"), keep("\"+\""), keep("1")}, operands.get());
    for (ScriptInstruction& instruction : items(program->instructions, length)) {
        // An instruction names its command by index: count - 1 is the one added above, as long as
        // nothing adds another in between. The instructions share one array of operands.
        instruction = {static_cast<u16>(*script_command_count - 1), 4, operands};
    }
    return program;
}

void Calculating10000Times(benchmark::State& state) {
    start_title();
    std::strcpy(parameter_prefix.get(), "arg");
    std::strcpy(parent_prefix.get(), "parent.");
    std::strcpy(hero_keyword.get(), "myself");
    std::strcpy(hero_prefix.get(), "myself_");
    std::strcpy(intro_script_name.get(), "opening");
    std::strcpy(name_separator.get(), ".");
    const Ptr<NamedObject> owner = create_owner();
    const Ptr<ScriptProgram> program = create_program(10'000);
    const auto context = heap_new<ScriptContext>();
    list_node_insert(*free_script_contexts, context->node, context);
    for (auto _ : state) {
        script_context_run(script_context_start(owner, program));
    }
}
BENCHMARK(Calculating10000Times)->Unit(benchmark::kMicrosecond);

}  // namespace
