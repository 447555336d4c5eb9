// Turns the texts in script instructions into numbers, texts, objects and their properties.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_machine.h"

namespace title {

/// Evaluated operand: object and value address.
struct ScriptArgument {
    Ptr<NamedObject> object;  // the argument itself, or the owner of the value
    /// A PropertyValue, ScriptProgram, EventBinding, TypePath or VolumeDef by the argument's type.
    Ptr<void> value;
};
static_assert(sizeof(ScriptArgument) == 8);

/// Three characters, followed by the number of a script parameter.
inline constexpr Ptr<char> parameter_prefix{0x20E28C};

inline constexpr Ptr<char> no_item_name{0x20E290};

/// Builds the full object name of an operand; true when it is relative to the script's owner.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<char> text, Ptr<char> out)> script_operand_qualify_name{
    0x0014D390};

/// Fills the slot with an object and the value of its named property.
inline constexpr Original<void(Ptr<ScriptContext> context, Ptr<char> text, Ptr<ScriptArgument> slot)>
    script_operand_read_property{0x0014D540};

/// Fills the slot with an object and its named point path (kind 6).
inline constexpr Original<void(Ptr<ScriptContext> context, Ptr<char> text, Ptr<ScriptArgument> slot)>
    script_operand_read_path{0x0014D620};

/// Fills the slot with an object and its named event binding (kind 5).
inline constexpr Original<void(Ptr<ScriptContext> context, Ptr<char> text, Ptr<ScriptArgument> slot)>
    script_operand_read_event{0x0014D730};

/// Fills the slot with an object and its named script program.
inline constexpr Original<void(Ptr<ScriptContext> context, Ptr<char> text, Ptr<ScriptArgument> slot)>
    script_operand_read_script{0x0014D810};

/// Fills the slot with an object and its named volume (kind 7).
inline constexpr Original<void(Ptr<ScriptContext> context, Ptr<char> text, Ptr<ScriptArgument> slot)>
    script_operand_read_volume{0x0014D8F0};

/// Fills the slot with the named object alone.
inline constexpr Original<void(Ptr<ScriptContext> context, Ptr<char> text, Ptr<ScriptArgument> slot)>
    script_operand_read_object{0x0014DA00};

/// Turns an operand text into an argument slot according to its type code.
inline constexpr Original<void(Ptr<ScriptContext> context, Ptr<char> text, ScriptValueType type,
                               Ptr<ScriptArgument> slot)>
    script_operand_evaluate{0x0014DA90};

}  // namespace title
