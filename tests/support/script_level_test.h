// A test of level scripts: the script machine knows all commands and runs on a level with a hall and its door.
#pragma once

#include "support/disc_test.h"
#include "title/actors/actor_record.h"
#include "title/level_files/definition_grammars.h"
#include "title/level_files/level_object_loader.h"
#include "title/objects/named_object_properties.h"
#include "title/rooms/level_slots.h"
#include "title/script/commands/script_command_bindings.h"
#include "title/script/script_context.h"
#include "title/script/script_machine.h"
#include "title/system/heap.h"

/// A command with its operands.
using Line = std::vector<std::string>;

/// Ends the level with all its scripts.
inline void end_script_level() {
    using namespace title;
    // The range is set when the test ends, so it covers each object added by then: add_object
    // numbers from the count, and the highest index is one below it.
    level_slots[0].first_object = 0;
    level_slots[0].end_object = *named_object_count;
    script_context_stop_level(level_slots);
}

// SetUp builds the command file from the title's own command list, then creates the machine and
// binds the commands. After that a test adds scripts to the hall with add_script and counts the
// running ones with running_count.
class ScriptLevelTest : public DiscTest {
  protected:
    void SetUp() override {
        using namespace title;
        DiscTest::SetUp();
        script_command_list([&](Ptr<char> name, const std::vector<ScriptValueType>& types) {
            // A value type is used directly as an index here, so the order of the words has to
            // follow the numbers of ScriptValueType.
            constexpr Ptr<char> words[] = {number_kind_word,  text_kind_word,      third_kind_word,
                                           fourth_kind_word,  script_section_name, event_section_name,
                                           path_section_name, volume_section_name, object_word};
            std::vector<std::string> arguments;
            for (const ScriptValueType type : types) {
                arguments.push_back(words[type].get());
            }
            define(name.get(), arguments);
        });
        // The file has to be complete before the machine is created. Commands that a test defined
        // before SetUp come first in it, ahead of the title's.
        write("script.cmd", "commands\r\n{\r\n" + definitions_ + "}");
        script_machine_create();
        script_command_bind_all();

        hall = add_object("Hall");
        door = add_object("Hall.Door");
        // Room for eight scripts; add_script takes the next place without checking, so a test may
        // add no more.
        hall->definition->scripts = heap_new<ScriptProgram>(8);
    }

    void TearDown() override {
        // Scripts end first, while what the base class has set up is still there.
        end_script_level();
        DiscTest::TearDown();
    }

    /// Adds a command to the definition file; called before SetUp.
    void define(const std::string& name, const std::vector<std::string>& types) {
        // Arguments are numbered from 1: define("go", {"a", "b"}) writes name(go), argument(1, a)
        // and argument(2, b).
        definitions_ += "command\r\n{\r\nname(" + name + ")\r\n";
        for (u32 i = 0; i < types.size(); ++i) {
            definitions_ += "argument(" + std::to_string(i + 1) + ", " + types[i] + ")\r\n";
        }
        definitions_ += "}\r\n";
    }

    static Ptr<char> keep(const std::string& text) {
        // The extra byte is for the terminator. It is not written here, so this counts on heap_new
        // giving zeroed memory.
        const Ptr<char> copy = title::heap_new<char>(static_cast<u32>(text.size() + 1));
        std::memcpy(copy.get(), text.data(), text.size());
        return copy;
    }

    /// An object with the numbers n and m.
    static Ptr<title::ActorRecord> add_object(const char* name) {
        using namespace title;
        const auto object = heap_new<ActorRecord>();
        object->name = keep(name);
        // Taken before the count goes up below, so the index is the object's place in
        // named_objects.
        object->table_index = static_cast<u16>(*named_object_count);
        object->definition = heap_new<ObjectTypeDef>();
        object->definition->property_count = 2;
        object->definition->properties = heap_new<TypeProperty>(2);
        object->definition->properties[0].name = keep("n");
        object->definition->properties[1].name = keep("m");
        // Only m is flagged as the object's own value, which is why a single PropertyValue is
        // enough below.
        object->definition->properties[1].flags = TypeProperty::own_value;
        object->property_values = heap_new<PropertyValue>();
        named_objects[(*named_object_count)++] = object;
        return object;
    }

    // Returns a reference to the value itself, so a test can set it as well as read it. The name
    // has to be one the object has, as the result is dereferenced at once.
    static f32& number(Ptr<title::NamedObject> object, const char* name) {
        return *title::named_object_get_property(object, GuestText(name)).as<f32>();
    }

    /// Adds a script to the hall.
    Ptr<title::ScriptProgram> add_script(const char* name, const std::vector<Line>& lines,
                                         std::vector<title::ScriptValueType> parameters = {}) {
        using namespace title;
        const Ptr<ScriptProgram> script = hall->definition->scripts + hall->definition->script_count++;
        *script = {.name = keep(name)};
        script->parameter_count = static_cast<u16>(parameters.size());
        std::ranges::copy(parameters, script->parameter_types);
        // One record more than there are lines, which instruction_count leaves out; a script
        // without lines still gets a block.
        script->instructions = heap_new<ScriptInstruction>(static_cast<u32>(lines.size()) + 1);
        for (const Line& line : lines) {
            ScriptInstruction& instruction = script->instructions[script->instruction_count++];
            instruction.command = script_command_find(GuestText(line[0]));
            // Room for eight operands. The line {"go", "2", "3"} becomes the command go with
            // operand_count 2, since the first word is the command's name.
            instruction.operands = heap_new<Ptr<char>>(8);
            for (u32 i = 1; i < line.size(); ++i) {
                instruction.operands[instruction.operand_count++] = keep(line[i]);
            }
        }
        return script;
    }

    static u32 running_count() {
        u32 count = 0;
        for (auto node = title::running_scripts->first; node; node = node->next) {
            ++count;
        }
        return count;
    }

    Ptr<title::ActorRecord> hall, door;

  private:
    // Grows with each define; what is added after SetUp has written the file no longer reaches the
    // machine.
    std::string definitions_;
};
