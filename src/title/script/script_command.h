// Lets the commands of level scripts be written as plain functions.
//
//   SCRIPT_COMMAND(sub_00047FB0, script_value_calculate)
//   void script_value_calculate(f32& result, f32 a, Ptr<char> operation, f32 b) {
//
// A command that returns false is not finished: it runs again in the next frame. What its parameters ask for:
//
//   f32, s32, bool             a number; without its fraction; whether it is not 0
//   f32&                       the number of the script that receives a result
//   Ptr<char>                  a text
//   const Vec3&, const Vec4&   a place or direction; four numbers
//   PropertyValue&             a value of any of these kinds, as it stands
//   Ptr<NamedObject>           an object; likewise ScriptProgram, EventBinding, TypePath, VolumeDef
//   Ptr<ActorRecord>           an object that is an actor; likewise ObjectSound
//   Commanded                  an actor with the record by which its class or state controls it
//   Ptr<CurvePath>             the points of a path
//   Ptr<NavGrid>               the navigation grid with the name of a volume
//   Ptr<RoomRecord>            the room that a text names
//   ScriptContext&             as the first parameter, the running script: its owner, its counter, its own time
//
// A Ptr is never null: when a script names what does not fit, the command is passed over, and the log tells it. A
// command that can do without says `OrNone<TypePath>`. `Owned<TypePath>` also knows whose path it is.
#pragma once

#include <xmmintrin.h>

#include <array>
#include <tuple>

#include "guest/guest.h"
#include "title/actors/actor_record.h"
#include "title/level_files/object_type_file.h"
#include "title/navigation/nav_grid.h"
#include "title/records.h"
#include "title/rooms/room_table.h"
#include "title/script/script_context.h"
#include "title/script/script_machine.h"
#include "title/sound/object_sound.h"
#include "title/system/text_compare.h"

/// Binds a script command, declared before, to the guest address in `entry`'s name. Stands above the function's body.
#define SCRIPT_COMMAND(entry, function) \
    GUEST_BIND_THROUGH(entry, function, title::script_command_enter<&function>, Cdecl)

namespace title {

template <class T>
struct OrNone : Ptr<T> {};

template <class T>
struct Owned : Ptr<T> {
    Ptr<NamedObject> owner;
};

struct Commanded : Ptr<ActorRecord> {};

/// What an argument has to be for a parameter of a command.
template <class Parameter>
inline constexpr ScriptValueType script_type_for = ScriptValueType::number;
template <>
inline constexpr ScriptValueType script_type_for<Ptr<char>> = ScriptValueType::text;
template <>
inline constexpr ScriptValueType script_type_for<Ptr<RoomRecord>> = ScriptValueType::text;
template <>
inline constexpr ScriptValueType script_type_for<const Vec4&> = ScriptValueType::four_words;
template <>
inline constexpr ScriptValueType script_type_for<const Vec3&> = ScriptValueType::three_floats;
template <>
inline constexpr ScriptValueType script_type_for<Ptr<ScriptProgram>> = ScriptValueType::script;
template <>
inline constexpr ScriptValueType script_type_for<Ptr<EventBinding>> = ScriptValueType::event_binding;
template <>
inline constexpr ScriptValueType script_type_for<Ptr<TypePath>> = ScriptValueType::path;
template <>
inline constexpr ScriptValueType script_type_for<Ptr<VolumeDef>> = ScriptValueType::volume;
template <>
inline constexpr ScriptValueType script_type_for<Ptr<NamedObject>> = ScriptValueType::object;
template <>
inline constexpr ScriptValueType script_type_for<Ptr<ActorRecord>> = ScriptValueType::object;
template <>
inline constexpr ScriptValueType script_type_for<Ptr<ObjectSound>> = ScriptValueType::object;
template <>
inline constexpr ScriptValueType script_type_for<Commanded> = ScriptValueType::object;
template <>
inline constexpr ScriptValueType script_type_for<Ptr<CurvePath>> = ScriptValueType::path;
template <>
inline constexpr ScriptValueType script_type_for<Ptr<NavGrid>> = ScriptValueType::volume;
template <class T>
inline constexpr ScriptValueType script_type_for<OrNone<T>> = script_type_for<Ptr<T>>;
template <class T>
inline constexpr ScriptValueType script_type_for<Owned<T>> = script_type_for<Ptr<T>>;

/// The object as the record that a command works with; null when the script names one of another kind.
template <class Record>
Ptr<Record> script_object_as(Ptr<NamedObject> object) {
    return object.as<Record>();
}
template <>
Ptr<ActorRecord> script_object_as(Ptr<NamedObject> object);
template <>
Ptr<ObjectSound> script_object_as(Ptr<NamedObject> object);

/// What a parameter of a command gets from its argument.
template <class Parameter>
struct ScriptParameter {
    static Parameter read(const ScriptArgument& argument) {
        if constexpr (std::is_same_v<Parameter, s32>) {
            return _mm_cvttss_si32(_mm_set_ss(*argument.value.as<f32>()));
        } else if constexpr (std::is_same_v<Parameter, bool>) {
            return *argument.value.as<f32>() != 0;
        } else {
            return *argument.value.as<std::remove_reference_t<Parameter>>();
        }
    }
    static constexpr bool is_missing(Parameter) { return false; }
};

template <class T>
struct ScriptParameter<Ptr<T>> {
    static Ptr<T> read(const ScriptArgument& argument) {
        constexpr ScriptValueType type = script_type_for<Ptr<T>>;
        if constexpr (type == ScriptValueType::object) {
            return script_object_as<T>(argument.object);
        } else if constexpr (type == ScriptValueType::path || type == ScriptValueType::volume) {
            // Scripts have a word for no path and no volume. It leaves an empty text where their names are.
            const Ptr<Ptr<char>> name = argument.value.as<Ptr<char>>();
            return name && *name && **name ? found(name.as<T>()) : nullptr;
        } else {
            return found(argument.value.as<T>());
        }
    }
    static bool is_missing(Ptr<T> pointer) { return !pointer; }

    /// What stands at the argument's value, where that is not the thing itself.
    static Ptr<T> found(Ptr<T> value) { return value; }
};

template <>
inline Ptr<char> ScriptParameter<Ptr<char>>::found(Ptr<char> value) {
    const Ptr<char> text = *value.as<Ptr<char>>();
    return text ? text : empty_text;
}
template <>
inline Ptr<RoomRecord> ScriptParameter<Ptr<RoomRecord>>::found(Ptr<RoomRecord> text) {
    return room_find_by_name(ScriptParameter<Ptr<char>>::found(text.as<char>()));
}
template <>
inline Ptr<CurvePath> ScriptParameter<Ptr<CurvePath>>::found(Ptr<CurvePath> path) {
    return Ptr<CurvePath>::of(path.as<TypePath>()->path);
}
template <>
inline Ptr<NavGrid> ScriptParameter<Ptr<NavGrid>>::found(Ptr<NavGrid> volume) {
    return nav_grid_find(volume.as<VolumeDef>()->name);
}

template <class T>
struct ScriptParameter<OrNone<T>> {
    static OrNone<T> read(const ScriptArgument& argument) { return {ScriptParameter<Ptr<T>>::read(argument)}; }
    static bool is_missing(Ptr<T>) { return false; }
};

template <class T>
struct ScriptParameter<Owned<T>> {
    static Owned<T> read(const ScriptArgument& argument) {
        return {ScriptParameter<Ptr<T>>::read(argument), argument.object};
    }
    static bool is_missing(Ptr<T> pointer) { return !pointer; }
};

template <>
struct ScriptParameter<Commanded> {
    static Commanded read(const ScriptArgument& argument) { return {script_object_as<ActorRecord>(argument.object)}; }
    static bool is_missing(Ptr<ActorRecord> actor) { return !actor || !actor->controller; }
};

/// Reads the arguments of a command and calls it; returns false when it has to run again.
template <class... Parameters, class Command, std::size_t... index>
bool script_command_call(ScriptContext& context, [[maybe_unused]] Ptr<ScriptArgument> arguments, const Command& command,
                         std::index_sequence<index...>) {
    [[maybe_unused]] const std::tuple<Parameters...> values{ScriptParameter<Parameters>::read(arguments[index])...};
    u32 number = 0;
    if ((... || (++number, ScriptParameter<Parameters>::is_missing(std::get<index>(values))))) {
        script_report(context, "passed over, since nothing fits argument " + std::to_string(number));
        return true;
    }
    if constexpr (std::is_void_v<decltype(std::apply(command, values))>) {
        std::apply(command, values);
        return true;
    } else {
        return std::apply(command, values);
    }
}

template <class Result, class... Parameters>
bool script_command_call(ScriptContext& context, Ptr<ScriptArgument> arguments, Result (*command)(Parameters...)) {
    return script_command_call<Parameters...>(context, arguments, command, std::index_sequence_for<Parameters...>());
}

template <class Result, class... Parameters>
bool script_command_call(ScriptContext& context, Ptr<ScriptArgument> arguments,
                         Result (*command)(ScriptContext&, Parameters...)) {
    const auto with_context = [&](Parameters... values) { return command(context, values...); };
    return script_command_call<Parameters...>(context, arguments, with_context,
                                              std::index_sequence_for<Parameters...>());
}

/// How the script machine calls a command.
template <auto command>
bool script_command_enter(ScriptContext& context, Ptr<ScriptArgument> arguments) {
    return script_command_call(context, arguments, command);
}

template <class Result, class... Parameters>
constexpr std::array<ScriptValueType, sizeof...(Parameters)> script_types_of(Result (*)(Parameters...)) {
    return {script_type_for<Parameters>...};
}
template <class Result, class... Parameters>
constexpr std::array<ScriptValueType, sizeof...(Parameters)> script_types_of(Result (*)(ScriptContext&,
                                                                                        Parameters...)) {
    return {script_type_for<Parameters>...};
}

/// Gives scripts a command that the game does not have, by the name that they call it.
template <auto command>
void script_command_add_own(const char* name) {
    constexpr auto enter = &script_command_enter<command>;
    const HostFunction entry GUEST_HOST_FUNCTION(script_command_enter<command>, Cdecl);
    const u32 address = guest::add_function(name, entry, reinterpret_cast<const void*>(enter));
    script_command_add_own(name, script_types_of(command), AnyCallback{address});
}

}  // namespace title
