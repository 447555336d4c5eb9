// Operands stay texts in a stored script. They are read anew each time their instruction runs.
#include "title/script/script_operand.h"

#include <cctype>
#include <optional>
#include <string>
#include <string_view>

#include "title/files/grammar_parser.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/script/event_bindings.h"
#include "title/script/script_context.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

// Turns one operand text into a slot that holds an object and the address of a value.
// script_operand_evaluate tries a script parameter first, then a literal, then a name, for which
// the argument type picks one of the readers. Those readers resolve names through absolute_name,
// which gives a full name or leaves the search to the parts of the script's owner. The slot must
// have gone through ScriptArgumentArea::prepare beforehand, because literals and defaults are
// written to the value it points to.
constexpr std::size_t text_size = 128;

/// What follows a keyword with which the text begins; null when it does not.
Ptr<char> rest_behind(Ptr<char> keyword, Ptr<char> text) {
    // Compares one character at a time, so a text that ends early stops the loop with part of the
    // keyword left over.
    while (*keyword && text_compare_start(keyword, text, 1) == 0) {
        ++keyword;
        ++text;
    }
    return *keyword ? nullptr : text;
}

/// Which parameter of the script the text begins with, from 0 on.
std::optional<u32> parameter_in(Ptr<char> text) {
    // Exactly one digit is read: "arg3" gives 2, while "arg0" and "arg9" give none.
    const Ptr<char> digit = rest_behind(parameter_prefix, text);
    return digit && *digit >= '1' && *digit <= '8' ? std::optional<u32>(*digit - '1') : std::nullopt;
}

std::string name_of_owner(const ScriptContext& context) {
    return context.owner ? context.owner->name.get() : "";
}

/// The full name that a text stands for; none when it names something that belongs to the script's owner.
std::optional<std::string> absolute_name(Ptr<ScriptContext> context, Ptr<char> text) {
    const std::optional<u32> parameter = parameter_in(text);
    // An object parameter is replaced by the object's name, and the + 1 skips the digit. With an
    // object named "A.B" in the first parameter, "arg1.C" becomes "A.B.C".
    if (parameter && context->program->parameter_types[*parameter] == ScriptValueType::object) {
        const Ptr<NamedObject> object = context->parameters.slots[*parameter].object;
        return std::string(object ? object->name.get() : "") + (rest_behind(parameter_prefix, text) + 1).get();
    }
    if (*text == '\0') {
        return name_of_owner(*context);
    }
    if (const Ptr<char> rest = rest_behind(parent_prefix, text)) {
        const std::string owner = name_of_owner(*context);
        // Keeps the owner's name up to and including its last dot: "A.B.C" gives "A.B." before the
        // rest. Without a dot, rfind returns npos, npos + 1 wraps to 0, and only the rest remains.
        return owner.substr(0, owner.rfind('.') + 1) + rest.get();
    }
    if (const Ptr<char> rest = rest_behind(hero_keyword, text)) {
        return std::string(hero_object_name.get()) + rest.get();
    }
    return std::nullopt;
}

/// Finds what an operand names with one of the lookups of named_object_properties.
template <class Member>
void read_member(Ptr<ScriptContext> context, Ptr<char> text, ScriptArgument& slot,
                 Ptr<Member> (*find)(Ptr<NamedObject>, Ptr<char>)) {
    // Without an object from the caller, the object is looked up from the reference itself. If
    // that finds none either, the value becomes null, which script_operand_evaluate replaces for
    // the simple types.
    const auto read = [&](Ptr<NamedObject> object, Ptr<char> reference) {
        slot.object = object ? object : named_object_of_reference(reference);
        slot.value = slot.object ? find(slot.object, reference) : nullptr;
    };
    if (const std::optional<std::string> name = absolute_name(context, text)) {
        read(nullptr, GuestText(*name));
    } else {
        // A name that no part of the owner has can be that of any object.
        read(named_object_find_part(context->owner, GuestText(reference_object_name(text))), text);
    }
}

// For paths and volumes an empty text means no item, whereas absolute_name would take it for the
// owner.
bool is_no_item(Ptr<char> text) {
    return text_equals(text, empty_text) || text_equals(text, Text{0x20E290, "none"});
}

/// Reads a number or text that stands in the operand itself; false when a name stands there.
bool read_literal(Ptr<ScriptContext> context, Ptr<char> text, ScriptValueType type, ScriptArgument& slot) {
    // Only a digit or a minus sign starts a number; anything else is treated as a name.
    if (type == ScriptValueType::number && (std::isdigit(static_cast<u8>(*text)) || *text == '-')) {
        *slot.value.as<f32>() = grammar_read_number(text);
    } else if (type == ScriptValueType::text && *text == '"') {
        // Skips the opening quote, and the copy below leaves out the last character, the closing
        // quote. For "abc" in quotes, 4 characters remain, 3 are copied and the terminator goes to
        // index 3. The text was cut to 127 characters before, so it fits the 128 of the slot's own
        // text.
        const std::string_view quoted = (text + 1).get();
        const Ptr<char> out = *slot.value.as<Ptr<char>>();
        out[static_cast<std::ptrdiff_t>(quoted.copy(out.get(), quoted.empty() ? 0 : quoted.size() - 1))] = '\0';
    } else if (type != ScriptValueType::text || *text != '\0') {
        return false;
    } else {
        return true;  // an empty operand is an empty text
    }
    slot.object = context->owner;
    return true;
}

}  // namespace

// Builds a chain from slot to value to text buffer. The value therefore starts out holding the
// address of an empty text, which suits a text argument but is no meaningful number.
void ScriptArgumentArea::prepare(u32 index) {
    texts[index][0] = '\0';
    values[index] = {Ptr<char>::of(texts[index][0]).address};
    slots[index] = {nullptr, Ptr<PropertyValue>::of(values[index])};
}

GUEST_FUNCTION(sub_0014DA90, script_operand_evaluate);
void script_operand_evaluate(Ptr<ScriptContext> context, Ptr<char> operand, ScriptValueType type,
                             ScriptArgument& slot) {
    using namespace ScriptValueTypes;
    const std::string_view whole = operand.get();
    // Works on a copy cut to 127 characters, which leaves room for the terminator in buffers of
    // text_size.
    const GuestText text(whole.substr(0, text_size - 1));
    // Remembered now because the steps below may overwrite slot.value, and the fallback at the end
    // still needs it.
    const Ptr<PropertyValue> own_value = slot.value.as<PropertyValue>();

    const std::optional<u32> parameter = parameter_in(text);
    if (parameter && context->program->parameter_types[*parameter] != object) {
        // Copies the addresses, not the value itself, so a command that writes to this argument
        // changes the script's parameter.
        slot = context->parameters.slots[*parameter];
    } else if (parameter && !context->parameters.slots[*parameter].object) {
        slot = {};  // a missing object has no properties either
    } else if (!read_literal(context, text, type, slot)) {
        switch (type) {
            case number:
            case ScriptValueType::text:
            case four_words:
            case three_floats:
                script_operand_read_property(context, text, slot);
                break;
            case script:
                script_operand_read_script(context, text, slot);
                break;
            case event_binding:
                script_operand_read_event(context, text, slot);
                break;
            case path:
                script_operand_read_path(context, text, slot);
                break;
            case volume:
                script_operand_read_volume(context, text, slot);
                break;
            case object:
                script_operand_read_object(context, text, slot);
                break;
        }
    }
    // Relies on the order of ScriptValueType: number, text, four_words and three_floats come first
    // and get a default, while a missing script, event, path or volume stays null.
    if (!slot.value && type <= three_floats) {
        slot.value = own_value;
        // Clears the text address that prepare left in the value, so numbers and vectors read as
        // 0. A text keeps it and so reads as empty.
        if (type != ScriptValueType::text) {
            *own_value = {};
        }
    }
}

GUEST_FUNCTION(sub_0014D390, script_operand_qualify_name);
bool script_operand_qualify_name(Ptr<ScriptContext> context, Ptr<char> text, Ptr<char> out) {
    const std::optional<std::string> name = absolute_name(context, text);
    const std::string owner = name_of_owner(*context);
    // An ownerless script gets the bare text, without a leading separator.
    const std::string below_owner = owner + (owner.empty() ? "" : name_separator.get()) + text.get();
    // Longer names are cut to 127 characters, and out must have room for 128.
    std::snprintf(out.get(), text_size, "%s", (name ? *name : below_owner).c_str());
    return !name;
}

GUEST_FUNCTION(sub_0014D540, script_operand_read_property);
void script_operand_read_property(Ptr<ScriptContext> context, Ptr<char> text, ScriptArgument& slot) {
    // This reader and those for scripts, events, paths and volumes differ only in the lookup they
    // hand to read_member.
    read_member(context, text, slot, named_object_get_property);
}

GUEST_FUNCTION(sub_0014D810, script_operand_read_script);
void script_operand_read_script(Ptr<ScriptContext> context, Ptr<char> text, ScriptArgument& slot) {
    read_member(context, text, slot, named_object_find_script);
}

GUEST_FUNCTION(sub_0014D730, script_operand_read_event);
void script_operand_read_event(Ptr<ScriptContext> context, Ptr<char> text, ScriptArgument& slot) {
    read_member(context, text, slot, named_object_find_binding);
}

GUEST_FUNCTION(sub_0014D620, script_operand_read_path);
void script_operand_read_path(Ptr<ScriptContext> context, Ptr<char> text, ScriptArgument& slot) {
    // The slot is left as the caller prepared it, so its value is not null in this case.
    if (!is_no_item(text)) {
        read_member(context, text, slot, named_object_find_path);
    }
}

GUEST_FUNCTION(sub_0014D8F0, script_operand_read_volume);
void script_operand_read_volume(Ptr<ScriptContext> context, Ptr<char> text, ScriptArgument& slot) {
    if (!is_no_item(text)) {
        read_member(context, text, slot, named_object_find_volume);
    }
}

GUEST_FUNCTION(sub_0014DA00, script_operand_read_object);
void script_operand_read_object(Ptr<ScriptContext> context, Ptr<char> text, ScriptArgument& slot) {
    const std::optional<std::string> name = absolute_name(context, text);
    // A relative name is searched among the owner's parts alone, without the wider search that
    // read_member falls back to. The value is not touched.
    slot.object = name ? named_object_find(GuestText(*name)) : named_object_find_part(context->owner, text);
}

}  // namespace title
