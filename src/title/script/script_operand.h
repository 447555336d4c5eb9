// Turns the texts in script instructions into numbers, texts, objects and their properties.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/property_value.h"
#include "title/script/script_machine.h"

namespace title {

/// Evaluated operand: object and value address.
struct ScriptArgument {
    Ptr<NamedObject> object;  // the argument itself, or the owner of the value
    /// A PropertyValue, ScriptProgram, EventBinding, TypePath or VolumeDef by the argument's type.
    Ptr<void> value;
};
static_assert(sizeof(ScriptArgument) == 8);

/// Arguments of a command or parameters of a script, with room for their values.
struct ScriptArgumentArea {
    ScriptArgument slots[8];
    PropertyValue values[8];
    char texts[8][128];

    /// Points an argument to its own value and that to its own text, which is empty: so it is given to
    /// script_operand_evaluate.
    void prepare(u32 index);
};
static_assert(sizeof(ScriptArgumentArea) == 1216);

/// Turns an operand text into an argument according to its type. A number, text or vector that does not exist reads as
/// 0 or empty, and takes what is written to it.
void script_operand_evaluate(Ptr<ScriptContext> context, Ptr<char> text, ScriptValueType type, ScriptArgument& slot);

/// Builds the full object name of an operand in 128 characters; true when it is relative to the script's owner.
bool script_operand_qualify_name(Ptr<ScriptContext> context, Ptr<char> text, Ptr<char> out);

// These fill the slot with an object and what an operand names of it.

void script_operand_read_property(Ptr<ScriptContext> context, Ptr<char> text, ScriptArgument& slot);
void script_operand_read_script(Ptr<ScriptContext> context, Ptr<char> text, ScriptArgument& slot);
void script_operand_read_event(Ptr<ScriptContext> context, Ptr<char> text, ScriptArgument& slot);

// So do these, but leave the value alone when the text is empty or "none".

void script_operand_read_path(Ptr<ScriptContext> context, Ptr<char> text, ScriptArgument& slot);
void script_operand_read_volume(Ptr<ScriptContext> context, Ptr<char> text, ScriptArgument& slot);

/// Fills the slot with the named object alone.
void script_operand_read_object(Ptr<ScriptContext> context, Ptr<char> text, ScriptArgument& slot);

/// Three characters, followed by the number of a script parameter.
inline constexpr Text parameter_prefix{0x20E28C, "arg"};

}  // namespace title
