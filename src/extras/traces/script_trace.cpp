// Writes each command of a script as it would stand in its text.
#include "extras/traces/script_trace.h"

#include <algorithm>
#include <cstdio>

#include "extras/checked_reads.h"
#include "extras/multiworld_calls.h"
#include "extras/traces/speech_trace.h"
#include "extras/traces/trace_time.h"
#include "platform/switches.h"
#include "runtime/log_limit.h"
#include "title/actors/actor_record.h"
#include "title/script/script_context.h"
#include "title/script/script_machine.h"
#include "title/script/script_operand.h"
#include "title/system/extras.h"
#include "title/system/game_state.h"

namespace extras {
namespace {

using namespace title;

// Turns script commands into readable lines. script_command_begins hands each command to the
// multiworld client, then to the speech trace and to trace_command, each trace behind its own
// condition. script_arguments_text joins the arguments, and the speech trace uses it too. The type
// that the command declares for an argument decides how its value is read and written.
std::string number_text(f32 number) {
    char text[32];
    std::snprintf(text, sizeof(text), "%g", number);
    return text;
}

// The opening bracket stands in for the first separator, as in "(1 2 3)", so count has to be at
// least 1; the callers pass 3 or 4.
std::string numbers_text(Ptr<f32> numbers, u32 count) {
    std::string text;
    for (u32 i = 0; i < count; ++i) {
        text += i ? ' ' : '(';
        text += number_text(numbers[i]);
    }
    return text + ')';
}

/// An argument's value; empty for an object, which has none.
std::string value_text(const ScriptArgument& argument, ScriptValueType type) {
    constexpr u32 longest_text = 40;
    if (type == ScriptValueType::object || !checked(argument.value.as<PropertyValue>())) {
        return "";
    }
    switch (type) {
        case ScriptValueType::number:
            return number_text(*argument.value.as<f32>());
        case ScriptValueType::text:
            return '"' + checked_text(*argument.value.as<Ptr<char>>(), longest_text) + '"';
        case ScriptValueType::four_words:
            return numbers_text(argument.value.as<f32>(), 4);
        case ScriptValueType::three_floats:
            return numbers_text(argument.value.as<f32>(), 3);
        default:
            return checked_text(*argument.value.as<Ptr<char>>());  // it begins with its name
    }
}

std::string argument_text(const ScriptArgument& argument, ScriptValueType type) {
    const std::string value = value_text(argument, type);
    const std::string object = argument.object ? checked_name(argument.object) : "";
    // The sign stands only between two parts that both have text: "door" and "3" give "door=3",
    // while either alone stays as it is.
    return object + (object.empty() || value.empty() ? "" : "=") + value;
}

void trace_command(const ScriptCommandDesc& command, const ScriptContext& context, Ptr<ScriptArgument> arguments) {
    // One limit for the commands of all scripts together.
    static runtime::LogLimit limit(400'000);
    if (!limit.passes()) {
        return;
    }
    const Ptr<ActorRecord> hero = *hero_actor;
    // A missing hero, or one without a frame, gets a default place instead of a read through null.
    const Vec3 place = hero && hero->frame ? hero->frame->world().translation() : Vec3{};
    // The precision in %.32s makes printf read at most 32 characters of the name, even if no zero
    // ends it.
    std::fprintf(stderr, "[SCRIPT] %9.2f s ctx %08X %.32s(%s) | corvel %.0f %.0f %.0f\n", trace_time(),
                 guest::address_of(&context), command.name, script_arguments_text(command, arguments).c_str(), place.x,
                 place.y, place.z);
}

}  // namespace

std::string script_arguments_text(const ScriptCommandDesc& command, Ptr<ScriptArgument> arguments) {
    std::string text;
    // The count comes from the command's record, so it is held to the length of argument_types; an
    // argument beyond that would have no type to read it by.
    for (u32 i = 0; i < std::min<u32>(command.argument_count, std::size(command.argument_types)); ++i) {
        text += (i ? ", " : "") + argument_text(arguments[i], command.argument_types[i]);
    }
    return text;
}

}  // namespace extras

void title::script_command_begins(const ScriptCommandDesc& command, ScriptContext& context,
                                  Ptr<ScriptArgument> arguments) {
    static const bool is_traced = platform::is_switched_on("RECOMP_SCRIPT_TRACE");
    // Not tied to a trace switch. The traces read the arguments after this call has returned.
    extras::multiworld_script_command(command, context, arguments);
    if (extras::speech_is_traced()) {
        extras::trace_speech(command, context, arguments);
    }
    if (is_traced) {
        extras::trace_command(command, context, arguments);
    }
}
