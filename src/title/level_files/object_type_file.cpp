// Makes an object type of the sections and keywords in its file.
//
// A keyword tells how many entries a list will have, before they come. Entries beyond that number are passed over, so
// that a damaged file costs no more than what is wrong with it.
#include "title/level_files/object_type_file.h"

#include <array>
#include <bit>
#include <cstdio>
#include <cstring>
#include <string>
#include <utility>

#include "guest/substitute.h"
#include "guest/unhooked.h"
#include "title/effects/particles/particle_emitter_record.h"
#include "title/files/grammar_keyword.h"
#include "title/files/grammar_parser.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/level_files/definition_grammars.h"
#include "title/maths/matrix_builders.h"
#include "title/script/event_types.h"
#include "title/script/property_value.h"
#include "title/script/script_machine.h"
#include "title/system/heap.h"
#include "title/system/name_string_pool.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

constexpr Text level_name_suffix{0x201B40, ".lev"};

// The result belongs to the pool of level names, so whoever stores it must not free it.
Ptr<char> keep(Ptr<char> text) {
    return name_string_pool_add(*level_names_pool, text);
}

/// Makes room for a list. When a file tells the size twice, the first one counts.
template <class T>
void make_room(Ptr<T>& list, s32 count) {
    // A count of zero or less leaves the list null. entry_at then finds no room, and each entry
    // that follows is logged and dropped.
    if (!list && count > 0) {
        list = heap_new<T>(static_cast<u32>(count));
    }
}

/// The entry behind so many others; null when the list has no room for it.
template <class T>
Ptr<T> entry_at(Ptr<T> list, u32 index) {
    // No capacity is stored with a list; the heap is asked whether the block holds index + 1
    // entries. Entry 3 of a property list needs (3 + 1) * 24 = 96 bytes. The sum is made in 64
    // bits, so that a large index cannot wrap to a small size.
    return list && heap_has_room(list, (u64{index} + 1) * sizeof(T)) ? list + index : nullptr;
}

void log_too_much() {
    std::fprintf(stderr, "[OBJECTS] %s has more entries than it says, and loses one\n",
                 resource_name_being_read().c_str());
}

/// Counts the next entry and returns it.
template <class T>
Ptr<T> next_entry(Ptr<T> list, u32& count) {
    // The count doubles as the index of the next free entry. It is raised before the caller fills
    // the entry, so a caller whose input can be unusable has to read that input first, as
    // object_type_add_property does.
    const Ptr<T> entry = entry_at(list, count);
    if (entry) {
        ++count;
    } else {
        log_too_much();
    }
    return entry;
}

// Scripts and children are also filled by the game's own code, which does not look whether there is room. Behind them
// each list has a spare entry for what is too much.

void release_entry(ScriptProgram& script) {
    // The operand pointers of single instructions are not freed, because after close_script they
    // lie inside the operands list. Clearing the record lets the slot be filled again and keeps a
    // later release_list from freeing the same blocks twice.
    heap_free(script.instructions);
    heap_free(script.operands);
    script = {};
}

// Gives back the use of the definition that object_type_set_child_type acquired, then empties the
// slot for the next child.
void release_entry(TypeChild& child) {
    if (child.definition) {
        resource_release(child.definition);
    }
    heap_free(child.overrides);
    child = {};
}

// Replaces the one-entry list from object_type_create by one with the declared number of entries
// and a spare: a count of 3 makes 4. A list that already has room for two or more is kept, so here
// too the first size counts.
template <class T>
void make_room_before_spare(Ptr<T>& list, s32 count) {
    // Larger counts are cut to this number, so a damaged count cannot ask for a huge block. A
    // child list gets at most 65536 entries of 20 bytes, 1,310,720 bytes in all.
    constexpr s32 most = 0xFFFF;
    const bool is_only_spare = list && !heap_has_room(list, 2 * sizeof(T));
    if (count <= 0 || !is_only_spare) {
        return;
    }
    // If memory runs out, the old single entry stays in use as the spare. Otherwise what it holds
    // is released first, since a child may have been partly described before the size came.
    if (const auto larger = heap_new<T>(static_cast<u32>(std::min(count, most)) + 1)) {
        release_entry(*list);
        heap_free(list);
        list = larger;
    }
}

/// Counts an entry that has been filled, or empties it when it is the spare one.
template <class T>
void count_entry(Ptr<T> list, u32& count) {
    // Asks for room behind the entry, not for the entry itself, so the last slot is never counted.
    // In a list made for 2, which has 3 slots, counts 0 and 1 find a slot behind them and are
    // raised; at count 2 there is none, and the entry is emptied.
    if (entry_at(list, count + 1)) {
        ++count;
    } else if (list) {
        release_entry(list[count]);
        log_too_much();
    }
}

// Goes one entry past the count, because the slot being filled may own blocks or a definition
// although it was never counted. This suits only lists that keep such a slot, which scripts and
// children do.
template <class T>
void release_list(Ptr<T> list, u32 count) {
    for (T& entry : items(list, count + 1)) {
        release_entry(entry);
    }
    heap_free(list);
}

/// The child that the file is describing.
Ptr<TypeChild> current_child(Ptr<ObjectTypeDef> type) {
    // This slot is not counted yet. The keywords of a child's section are handed the type and all
    // write here, until object_type_close_child counts the slot and so moves on to the next.
    return entry_at(type->children, type->child_count);
}

/// Reads a value of a type; returns false when texts are missing.
bool read_value(TypeProperty::Type type, GrammarArguments texts, PropertyValue& value) {
    const u32 count = grammar_count_arguments(texts);
    // A value is kept as bare 32-bit words, so floats are stored by their bits: 1.0 becomes
    // 0x3F800000. Whoever reads a value back needs the property's type to interpret it.
    const auto number = [&](u32 i) { return std::bit_cast<u32>(grammar_read_number(texts[i])); };
    const auto integer = [&](u32 i) { return static_cast<u32>(grammar_read_integer(texts[i])); };
    // Four numbers need just three texts, since a missing fourth becomes 0: "1 2 3" is read as 1,
    // 2, 3, 0. Checking here keeps the lambdas from reading past the texts of the line.
    if (count < (type == TypeProperty::four_numbers || type == TypeProperty::range ? 3 : 1)) {
        return false;
    }
    switch (type) {
        case TypeProperty::number:
            value = {number(0)};
            break;
        case TypeProperty::text:
            value = {keep(texts[0]).address};
            break;
        case TypeProperty::four_numbers:
            value = {number(0), number(1), number(2), count > 3 ? number(3) : 0};
            break;
        case TypeProperty::range:
            value = {integer(0), integer(1), number(2)};
            break;
    }
    return true;
}

/// Whether the game's code counts instructions in this word or in that of the operands is not known.
void find_instruction_count(ScriptProgram& script) {
    // A script with an instruction count of its own is left alone. Otherwise the operand word is
    // tried, cut to what the 16-bit count can hold, and lowered until that many instructions fit
    // in the block. The result is thus a bound by room, which may lie below the word's value.
    u32 count = script.instruction_count ? 0 : std::min(script.operand_count, 0xFFFFu);
    while (count && !heap_has_room(script.instructions, u64{count} * sizeof(ScriptInstruction))) {
        --count;
    }
    if (count && script.instructions) {
        // Static, so the line is printed once per run, however many scripts take this path.
        static bool is_logged = false;
        if (!std::exchange(is_logged, true)) {
            std::fprintf(stderr, "[SCRIPT] this game counts the instructions of a script at +44\n");
        }
        script.instruction_count = static_cast<u16>(count);
    }
}

}  // namespace

// The file

GUEST_FUNCTION(sub_00147310, object_type_load);
// The parser is handed the address of a word, in which object_type_create puts the type. If the
// word is null after parsing, there is nothing to complete and null is returned.
Ptr<ObjectTypeDef> object_type_load(Ptr<char> file_name) {
    const GuestLocal<Ptr<ObjectTypeDef>> type;
    grammar_parse_section(file_name, *object_type_section, type.ptr());
    if (*type) {
        (*type)->file_name = keep(file_name);
        // Waits for the end of the parse, when script_count is final and the scripts have been
        // closed.
        std::ranges::for_each(items((*type)->scripts, (*type)->script_count), find_instruction_count);
    }
    return *type;
}

GUEST_FUNCTION(sub_00147340, object_type_release);
// Contents go before the lists through which they are reached: path points and emitters first,
// then the lists, and the type itself at the end. Null is accepted, which object_type_create
// relies on.
void object_type_release(Ptr<char>, Ptr<ObjectTypeDef> type) {
    if (!type) {
        return;
    }
    // The texts lie in the level's string pool and go with it.
    release_list(type->scripts, type->script_count);
    release_list(type->children, type->child_count);
    for (const TypePath& path : items(type->paths, type->path_count)) {
        heap_free(path.path.points);
    }
    for (const Ptr<ParticleEmitterRecord> emitter : items(type->emitters, type->emitter_count)) {
        heap_free(emitter);
    }
    for (const Ptr<void> list : std::initializer_list<Ptr<void>>{type->properties, type->links, type->paths,
                                                                 type->volumes, type->emitters, type}) {
        heap_free(list);
    }
}

GUEST_FUNCTION(sub_001461D0, object_type_create);
Ptr<ObjectTypeDef> object_type_create(Ptr<Ptr<ObjectTypeDef>> out) {
    const auto type = heap_new<ObjectTypeDef>();
    if (type) {
        // Both lists begin with their spare entry alone, so that there is a slot to write to even
        // when the file gives no size or the size comes late.
        type->scripts = heap_new<ScriptProgram>();
        type->children = heap_new<TypeChild>();
    }
    // The exchange stores the new type, or null when memory ran out, and hands back the earlier
    // one, which is released with all it owns.
    object_type_release(nullptr, std::exchange(*out, type));  // of several, the last one counts
    return type;
}

GRAMMAR_KEYWORD(sub_001461F0, object_type_size_properties);
void object_type_size_properties(Ptr<ObjectTypeDef> type, s32 count) {
    make_room(type->properties, count);
}

GRAMMAR_KEYWORD(sub_00146220, object_type_size_paths);
void object_type_size_paths(Ptr<ObjectTypeDef> type, s32 count) {
    make_room(type->paths, count);
}

GRAMMAR_KEYWORD(sub_00146250, object_type_size_scripts);
void object_type_size_scripts(Ptr<ObjectTypeDef> type, s32 count) {
    // Needs the spare entry, unlike properties, paths, links and volumes, which next_entry guards
    // before anything is written.
    make_room_before_spare(type->scripts, count);
}

GRAMMAR_KEYWORD(sub_00146280, object_type_size_links);
void object_type_size_links(Ptr<ObjectTypeDef> type, s32 count) {
    make_room(type->links, count);
}

GRAMMAR_KEYWORD(sub_001462B0, object_type_size_volumes);
void object_type_size_volumes(Ptr<ObjectTypeDef> type, s32 count) {
    make_room(type->volumes, count);
}

GRAMMAR_KEYWORD(sub_001462E0, object_type_size_children);
void object_type_size_children(Ptr<ObjectTypeDef> type, s32 count) {
    make_room_before_spare(type->children, count);
}

GRAMMAR_KEYWORD(sub_00146310, object_type_add_property);
// The entry is counted only after the value has been read, so a property with too few texts takes
// up no room. With an unknown scope the flags stay 0; with an unknown kind the property is still
// added, as a number whose value is 0.
void object_type_add_property(Ptr<ObjectTypeDef> type, Ptr<char> name, Ptr<char> scope, Ptr<char> kind,
                              GrammarArguments value) {
    constexpr Text shared_value_word{0x20D910, "shared"};  // all objects of the type share the value
    constexpr Text own_value_word{0x20D908, "own"};        // each object has its own value
    TypeProperty property{};
    if (text_equals(scope, shared_value_word)) {
        property.flags = TypeProperty::shared_by_type;
    } else if (text_equals(scope, own_value_word)) {
        property.flags = TypeProperty::own_value;
    }
    // The position of a word in this list becomes the TypeProperty::Type, so the order must match
    // the enum: the second word gives 1, which is text.
    constexpr Ptr<char> kinds[] = {number_kind_word, text_kind_word, third_kind_word, fourth_kind_word};
    const auto known = std::ranges::find_if(kinds, [&](Ptr<char> word) { return text_equals(kind, word); }) - kinds;
    if (known < std::ssize(kinds)) {
        property.type = static_cast<TypeProperty::Type>(known);
        if (!read_value(property.type, value, property.value)) {
            return;
        }
    }
    if (const Ptr<TypeProperty> entry = next_entry(type->properties, type->property_count)) {
        property.name = keep(name);
        *entry = property;
    }
}

/// The name is the first word of scripts, links, paths and volumes.
GRAMMAR_KEYWORD(sub_00146E40, object_type_set_entry_name);
// The kind of record is not known here; just its first word is written. Moving the name away from
// the start of one of these records would make this overwrite another field.
void object_type_set_entry_name(Ptr<Ptr<char>> entry, Ptr<char> name) {
    *entry = keep(name);
}

// Scripts

GUEST_FUNCTION(sub_00146480, object_type_open_script);
// A script is counted when it opens, a child when it closes. The index is taken before count_entry
// raises the count. When the list is full, the result is the spare entry, just emptied: the
// section can fill it, but it is never counted, and the next surplus script empties it again.
Ptr<ScriptProgram> object_type_open_script(Ptr<ObjectTypeDef> type) {
    if (!type || !type->scripts) {
        return nullptr;
    }
    const u32 index = type->script_count;
    count_entry(type->scripts, type->script_count);
    return type->scripts + index;
}

GRAMMAR_KEYWORD(sub_00146530, object_type_size_instructions);
void object_type_size_instructions(Ptr<ScriptProgram> script, s32 count) {
    make_room(script->instructions, count);
}

GRAMMAR_KEYWORD(sub_00146560, object_type_set_script_parameter);
// Numbers start at 1 in the file and at 0 in the list: parameter 3 goes to parameter_types[2] and
// raises the count to at least 3. A lower number that comes later does not reduce the count.
void object_type_set_script_parameter(Ptr<ScriptProgram> script, s32 number_from_1, Ptr<char> word) {
    if (!*word || number_from_1 < 1 || number_from_1 > std::ssize(script->parameter_types)) {
        return;
    }
    script->parameter_count = std::max(script->parameter_count, static_cast<u16>(number_from_1));
    // A volume still raises the count above, so the parameters behind it keep their numbers, but
    // its entry in parameter_types is left as it was.
    const bool is_volume = text_equals(word, volume_section_name);  // scripts are given none
    if (!is_volume) {
        script_read_value_type(word, script->parameter_types[number_from_1 - 1]);
    }
}

/// Takes lines of a command and its operands. How the game's own lines look, only its code knows.
static void add_instruction(Ptr<ScriptProgram> script, Ptr<char> command, GrammarArguments operands) {
    const u16 index = script_command_find(command);
    if (index == unknown_command) {
        std::fprintf(stderr, "[SCRIPT] %s: there is no command %s\n", script->name ? script->name.get() : "a script",
                     command.get());
        return;
    }
    // When there is no room the line is dropped without a message, and no operand list is made for
    // it.
    const Ptr<ScriptInstruction> instruction = entry_at(script->instructions, script->instruction_count);
    const u32 count = grammar_count_arguments(operands);
    // Until close_script runs, each instruction owns an operand list of its own. The instruction
    // is stored and counted only once that list exists.
    const Ptr<Ptr<char>> texts = instruction ? heap_new<Ptr<char>>(count) : nullptr;
    if (!texts) {
        return;
    }
    std::ranges::transform(items(operands, count), texts.get(), keep);
    *instruction = {index, static_cast<u16>(count), texts};
    ++script->instruction_count;
    script->operand_count += count;
}
GUEST_SUBSTITUTE(sub_00146740, grammar_keyword_enter<&add_instruction>);

/// Makes room for one more instruction, which the game's own code does not look for, and leaves the line to that.
static void add_instruction_with_room(Ptr<ScriptProgram> script, GrammarArguments line) {
    if (script) {
        // Either word may hold the number of instructions at this point, so the operand word is
        // used while the instruction word is 0. For a new script both are 0, and room for one is
        // asked.
        const u32 count = script->instruction_count ? script->instruction_count : script->operand_count;
        if (!entry_at(script->instructions, count)) {
            const u32 size = (count + 1) * static_cast<u32>(sizeof(ScriptInstruction));
            const auto grown = heap_resize(script->instructions, size).as<ScriptInstruction>();
            if (!grown) {
                // Passing the line on without room would let the game's code write behind the
                // list, so the line is given up.
                return;
            }
            script->instructions = grown;
        }
    }
    Unhooked<void(Ptr<ScriptProgram>, GrammarArguments)>{object_type_add_instruction.address}(script, line);
}
namespace with_room {  // both this and the substitute are bound to the address
GUEST_FUNCTION(sub_00146740, add_instruction_with_room);
}

// Joins the instructions' own operand lists into one and points each instruction into it. Operand
// counts of 2, 0 and 3 make a list of 5, with the instructions starting at 0, 2 and 2. It may run
// only once per script: afterwards those pointers lie inside the joined block and cannot be freed
// singly.
static void close_script(Ptr<ScriptProgram> script) {
    if (!script) {
        return;
    }
    const auto instructions = items(script->instructions, script->instruction_count);
    // The sum is made anew from the instructions, so the running total that add_instruction kept
    // is not counted twice.
    script->operand_count = 0;
    for (const ScriptInstruction& instruction : instructions) {
        script->operand_count += instruction.operand_count;
    }
    script->operands = heap_new<Ptr<char>>(script->operand_count);
    Ptr<Ptr<char>> next = script->operands;
    for (ScriptInstruction& instruction : instructions) {
        if (next) {
            std::ranges::copy(items(instruction.operands, instruction.operand_count), next.get());
        }
        // The old list can go only after its texts have been copied. If the joined list could not
        // be made, it is freed all the same, and the instruction is left with a null pointer and
        // no operands.
        heap_free(instruction.operands);
        instruction.operands = next;
        instruction.operand_count = next ? instruction.operand_count : 0;
        next += next ? instruction.operand_count : 0;
    }
}
GUEST_SUBSTITUTE(sub_001464A0, close_script);

// Links: events that start scripts

GUEST_FUNCTION(sub_00146C80, object_type_open_link);
Ptr<TypeLink> object_type_open_link(Ptr<ObjectTypeDef> type) {
    return type ? next_entry(type->links, type->link_count) : nullptr;
}

GRAMMAR_KEYWORD(sub_00146CA0, object_type_set_link_object);
void object_type_set_link_object(Ptr<TypeLink> link, Ptr<char> name) {
    link->target_name = keep(name);
}

GRAMMAR_KEYWORD(sub_00146CC0, object_type_set_link_script);
void object_type_set_link_script(Ptr<TypeLink> link, Ptr<char> name) {
    link->script_name = keep(name);
}

GRAMMAR_KEYWORD(sub_00146CE0, object_type_set_link_event);
void object_type_set_link_event(Ptr<TypeLink> link, Ptr<char> name) {
    link->event_type = static_cast<u16>(event_type_find(name, nullptr));
}

GRAMMAR_KEYWORD(sub_00146D00, object_type_set_link_parameter);
// The event must be set before its parameters, because event_type decides how the text is read.
// Slots count from 0, so parameter 1 asks for slot 0. For a slot of another kind the value stays
// as it was.
void object_type_set_link_parameter(Ptr<TypeLink> link, s32 number_from_1, Ptr<char> text) {
    if (number_from_1 != 1 && number_from_1 != 2) {
        return;
    }
    u32& value = (number_from_1 == 1 ? link->first_parameter : link->second_parameter).words[0];
    switch (event_type_get_slot_kind(link->event_type, static_cast<u32>(number_from_1 - 1))) {
        case ScriptValueType::number:
            value = std::bit_cast<u32>(grammar_read_number(text));
            break;
        case ScriptValueType::text:
            value = keep(text).address;
            break;
    }
}

// Paths

GUEST_FUNCTION(sub_00146D60, object_type_open_path);
Ptr<TypePath> object_type_open_path(Ptr<ObjectTypeDef> type) {
    return type ? next_entry(type->paths, type->path_count) : nullptr;
}

GRAMMAR_KEYWORD(sub_00146D80, object_type_set_path_closed);
void object_type_set_path_closed(Ptr<TypePath> path) {
    path->path.is_closed = true;
}

GRAMMAR_KEYWORD(sub_00146D90, object_type_size_path_points);
// Has to come before the points of the path: without it the list is null and
// object_type_add_path_point drops them.
void object_type_size_path_points(Ptr<TypePath> path, s32 count) {
    make_room(path->path.points, count);
}

GRAMMAR_KEYWORD(sub_00146DC0, object_type_add_path_point);
void object_type_add_path_point(Ptr<TypePath> path, Vec3 point) {
    if (const Ptr<Vec4> entry = next_entry(path->path.points, path->path.point_count)) {
        // The file gives three numbers for an entry of four; the fourth is not written here.
        entry->xyz() = point;
    }
}

// Volumes

Mat4 volume_place(const VolumeDef& volume) {
    // Starting from identity supplies the elements that the axes and the centre do not set. Size
    // is not part of the matrix, so callers combine it with volume_half_extents.
    Mat4 place = identity;
    for (int row = 0; row < 3; ++row) {
        place.axis(row) = volume.axes[row];
    }
    place.translation() = volume.centre;
    return place;
}

// Numbers that a shape does not use are replaced here, not when the file is read. A ball with x =
// 2 gives 2, 2, 2; a cylinder with radius x = 1 and half height y = 3 gives 1, 3, 1.
Vec3 volume_half_extents(const VolumeDef& volume) {
    const auto& [x, y, z] = volume.half_extents;
    switch (volume.shape) {
        case VolumeDef::ball:
            return {x, x, x};
        case VolumeDef::cylinder:
            return {x, y, x};
        default:
            return {x, y, z};
    }
}

GUEST_FUNCTION(sub_00146E20, object_type_open_volume);
Ptr<VolumeDef> object_type_open_volume(Ptr<ObjectTypeDef> type) {
    return type ? next_entry(type->volumes, type->volume_count) : nullptr;
}

GRAMMAR_KEYWORD(sub_00146E60, object_type_set_volume_shape);
void object_type_set_volume_shape(Ptr<VolumeDef> volume, s32 shape) {
    // The number in the file is the enum value itself: 2 is a ball, 3 a box. volume_half_extents
    // treats numbers outside the enum like a box.
    volume->shape = static_cast<VolumeDef::Shape>(shape);
}

GRAMMAR_KEYWORD(sub_00146E80, object_type_set_volume_centre);
void object_type_set_volume_centre(Ptr<VolumeDef> volume, Vec3 centre) {
    volume->centre = centre;
}

GRAMMAR_KEYWORD(sub_00146EC0, object_type_set_volume_size);
void object_type_set_volume_size(Ptr<VolumeDef> volume, Vec3 half_extents) {
    // Kept as read, without regard to the shape, so the size and shape keywords may come in either
    // order.
    volume->half_extents = half_extents;
}

GRAMMAR_KEYWORD(sub_00146F00, object_type_set_volume_rotation);
void object_type_set_volume_rotation(Ptr<VolumeDef> volume, Vec3 angles) {
    Mat4 rotation = identity;
    // The angles are used as they stand, without the conversion from degrees that add_marked_point
    // makes before the same call.
    mat4_set_euler_angles(rotation, angles.x, angles.y, angles.z);
    for (int row = 0; row < 3; ++row) {
        volume->axes[row] = rotation.axis(row);
    }
}

// Children. Their section describes the type itself, whose next child is filled until the section ends.

GUEST_FUNCTION(sub_00146FC0, object_type_close_child);
void object_type_close_child(Ptr<ObjectTypeDef> type) {
    const Ptr<TypeChild> child = current_child(type);
    // A definition that is still being read belongs to this file or to one whose loading led here.
    // If A has a child B and B a child A, the loop is found when B closes that child. Emptying the
    // slot leaves it ready for the next child.
    if (child && child->definition && resource_is_being_read(child->definition)) {
        std::fprintf(stderr, "[OBJECTS] %s contains itself: left out\n", child->definition->name.get());
        release_entry(*child);
    } else if (child) {
        // A child without a name gets the empty text, so that the name of a counted child is not
        // null. This comes before count_entry, which may empty the slot again.
        child->name = child->name ? child->name : empty_text;
        count_entry(type->children, type->child_count);
    }
}

GRAMMAR_KEYWORD(sub_00147050, object_type_set_child_name);
void object_type_set_child_name(Ptr<ObjectTypeDef> type, Ptr<char> name) {
    if (const Ptr<TypeChild> child = current_child(type)) {
        child->name = keep(name);
    }
}

/// The type file that a name without ending stands for. The image has the text that is missing, a folder or an ending.
static std::string type_file_name(const std::string& name) {
    // If the text begins with the separator it is an ending and goes behind the name; otherwise it
    // is a folder and goes in front.
    const std::string_view rest = level_name_suffix.get();
    return rest.starts_with(name_separator.get()) ? name + std::string(rest) : std::string(rest) + name;
}

GRAMMAR_KEYWORD(sub_00146FD0, object_type_set_child_type);
void object_type_set_child_type(Ptr<ObjectTypeDef> type, Ptr<char> name) {
    const Ptr<TypeChild> child = current_child(type);
    // The first type named counts. Overwriting the definition would lose a use that release_entry
    // has to give back.
    if (child && !child->definition) {
        child->definition = resource_acquire(GuestText(type_file_name(name.get())));
    }
}

GRAMMAR_KEYWORD(sub_00147280, object_type_set_child_attach_point);
void object_type_set_child_attach_point(Ptr<ObjectTypeDef> type, Ptr<char> name) {
    if (const Ptr<TypeChild> child = current_child(type)) {
        const std::string_view text = name.get();
        // Without a separator, find returns npos and substr keeps the whole name.
        child->attach_point = keep(GuestText(text.substr(0, text.find(name_separator.get()))));
    }
}

GRAMMAR_KEYWORD(sub_00147080, object_type_size_child_overrides);
void object_type_size_child_overrides(Ptr<ObjectTypeDef> type, s32 count) {
    if (const Ptr<TypeChild> child = current_child(type)) {
        make_room(child->overrides, count);
    }
}

GRAMMAR_KEYWORD(sub_001470C0, object_type_add_child_override);
// The child's type must be named before its overrides, since the text is read by the type of the
// property with the same name there. If that property is a number, "2.5" is stored as the bits of
// a float. The first match ends the search, so one line adds at most one override.
void object_type_add_child_override(Ptr<ObjectTypeDef> type, Ptr<char> name, GrammarArguments value) {
    const Ptr<TypeChild> child = current_child(type);
    if (!child || !child->definition) {
        return;
    }
    const ResourceUse<ObjectTypeDef> definition(child->definition, true);
    if (!definition) {
        return;
    }
    for (const TypeProperty& property : items(definition->properties, definition->property_count)) {
        if (!text_equals(property.name, name)) {
            continue;
        }
        // The flags stay 0: whether a value is shared or each object's own is stated by the
        // property of the child's type, not by the override.
        TypeProperty own{.type = property.type};
        if (!read_value(own.type, value, own.value)) {
            return;
        }
        if (const Ptr<TypeProperty> entry = next_entry(child->overrides, child->override_count)) {
            own.name = keep(name);
            *entry = own;
        }
        return;
    }
}

}  // namespace title
