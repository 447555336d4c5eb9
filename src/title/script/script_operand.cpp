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
#include "title/system/shared_values.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

constexpr std::size_t text_size = 128;

/// What follows a keyword with which the text begins; null when it does not.
Ptr<char> rest_behind(Ptr<char> keyword, Ptr<char> text) {
    const u32 length = static_cast<u32>(std::strlen(keyword.get()));
    return text_compare_start(text, keyword, length) == 0 ? text + length : nullptr;
}

/// Which parameter of the script the text begins with, from 0 on.
std::optional<u32> parameter_in(Ptr<char> text) {
    const Ptr<char> digit = rest_behind(parameter_prefix, text);
    return digit && *digit >= '1' && *digit <= '8' ? std::optional<u32>(*digit - '1') : std::nullopt;
}

/// Finds what an operand names with one of the lookups of named_object_properties.
template <class Member>
void read_member(Ptr<ScriptContext> context, Ptr<char> text, Ptr<ScriptArgument> slot,
                 Ptr<Member> (*find)(Ptr<NamedObject>, Ptr<char>)) {
    const GuestLocal<char[text_size]> name;
    const bool is_relative = script_operand_qualify_name(context, text, name.ptr().as<char>());
    const Ptr<char> reference = is_relative ? text : name.ptr().as<char>();

    // A name that no part of the owner has can be that of any object.
    const Ptr<NamedObject> part =
        is_relative ? named_object_find_part(context->owner, GuestText(reference_object_name(text))) : nullptr;
    slot->object = part ? part : named_object_of_reference(reference);
    slot->value = slot->object ? find(slot->object, reference) : nullptr;
}

bool is_no_item(Ptr<char> text) {
    return text_compare(text, no_prefix) == 0 || text_compare(text, no_item_name) == 0;
}

/// Reads a number or text that stands in the operand itself; false when a name stands there.
bool read_literal(Ptr<ScriptContext> context, Ptr<char> text, ScriptValueType type, Ptr<ScriptArgument> slot) {
    if (type == ScriptValueTypes::number && (std::isdigit(static_cast<u8>(*text)) || *text == '-')) {
        *slot->value.as<f32>() = grammar_read_number(text);
    } else if (type == ScriptValueTypes::text && *text == '"') {
        const std::string_view quoted = (text + 1).get();
        const Ptr<char> out = *slot->value.as<Ptr<char>>();
        out[static_cast<std::ptrdiff_t>(quoted.copy(out.get(), quoted.empty() ? 0 : quoted.size() - 1))] = '\0';
    } else if (type != ScriptValueTypes::text || *text != '\0') {
        return false;
    } else {
        return true;  // an empty operand is an empty text
    }
    slot->object = context->owner;
    return true;
}

}  // namespace

void ScriptArgumentArea::prepare(u32 index) {
    texts[index][0] = '\0';
    values[index] = {Ptr<char>::of(texts[index][0]).address};
    slots[index] = {nullptr, Ptr<PropertyValue>::of(values[index])};
}

GUEST_FUNCTION(sub_0014DA90, script_operand_evaluate)
void script_operand_evaluate(Ptr<ScriptContext> context, Ptr<char> operand, ScriptValueType type,
                             Ptr<ScriptArgument> slot) {
    using namespace ScriptValueTypes;
    const std::string_view whole = operand.get();
    const GuestText text(whole.substr(0, text_size - 1));
    const Ptr<PropertyValue> own_value = slot->value.as<PropertyValue>();

    const std::optional<u32> parameter = parameter_in(text);
    if (parameter && context->program->parameter_types[*parameter] != object) {
        *slot = context->parameters.slots[*parameter];
    } else if (parameter && !context->parameters.slots[*parameter].object) {
        *slot = {};  // a missing object has no properties either
    } else if (!read_literal(context, text, type, slot)) {
        switch (type) {
            case number:
            case ScriptValueTypes::text:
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
    if (!slot->value && type <= three_floats) {
        slot->value = own_value;
        if (type != ScriptValueTypes::text) {
            *own_value = {};
        }
    }
}

GUEST_FUNCTION(sub_0014D390, script_operand_qualify_name)
bool script_operand_qualify_name(Ptr<ScriptContext> context, Ptr<char> text, Ptr<char> out) {
    const auto write = [&](const std::string& name) { std::snprintf(out.get(), text_size, "%s", name.c_str()); };

    const std::optional<u32> parameter = parameter_in(text);
    if (parameter && context->program->parameter_types[*parameter] == ScriptValueTypes::object) {
        const Ptr<NamedObject> object = context->parameters.slots[*parameter].object;
        write(std::string(object ? object->name.get() : "") + (rest_behind(parameter_prefix, text) + 1).get());
        return false;
    }
    const std::string owner = context->owner ? context->owner->name.get() : "";
    if (*text == '\0') {
        write(owner);
        return false;
    }
    if (const Ptr<char> rest = rest_behind(parent_prefix, text)) {
        write(owner.substr(0, owner.rfind('.') + 1) + rest.get());
        return false;
    }
    if (const Ptr<char> rest = rest_behind(hero_keyword, text)) {
        write(std::string(hero_object_name.get()) + rest.get());
        return false;
    }
    write(owner + (owner.empty() ? "" : name_separator.get()) + text.get());
    return true;
}

GUEST_FUNCTION(sub_0014D540, script_operand_read_property)
void script_operand_read_property(Ptr<ScriptContext> context, Ptr<char> text, Ptr<ScriptArgument> slot) {
    read_member(context, text, slot, named_object_get_property);
}

GUEST_FUNCTION(sub_0014D810, script_operand_read_script)
void script_operand_read_script(Ptr<ScriptContext> context, Ptr<char> text, Ptr<ScriptArgument> slot) {
    read_member(context, text, slot, named_object_find_script);
}

GUEST_FUNCTION(sub_0014D730, script_operand_read_event)
void script_operand_read_event(Ptr<ScriptContext> context, Ptr<char> text, Ptr<ScriptArgument> slot) {
    read_member(context, text, slot, named_object_find_binding);
}

GUEST_FUNCTION(sub_0014D620, script_operand_read_path)
void script_operand_read_path(Ptr<ScriptContext> context, Ptr<char> text, Ptr<ScriptArgument> slot) {
    if (!is_no_item(text)) {
        read_member(context, text, slot, named_object_find_path);
    }
}

GUEST_FUNCTION(sub_0014D8F0, script_operand_read_volume)
void script_operand_read_volume(Ptr<ScriptContext> context, Ptr<char> text, Ptr<ScriptArgument> slot) {
    if (!is_no_item(text)) {
        read_member(context, text, slot, named_object_find_volume);
    }
}

GUEST_FUNCTION(sub_0014DA00, script_operand_read_object)
void script_operand_read_object(Ptr<ScriptContext> context, Ptr<char> text, Ptr<ScriptArgument> slot) {
    const GuestLocal<char[text_size]> name;
    slot->object = script_operand_qualify_name(context, text, name.ptr().as<char>())
                       ? named_object_find_part(context->owner, text)
                       : named_object_find(name.ptr().as<char>());
}

}  // namespace title
