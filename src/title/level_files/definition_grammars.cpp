// The sections and keywords of object type files and level object files, each with its handler.
#include "title/level_files/definition_grammars.h"

#include "title/effects/particles/emitter_objects.h"
#include "title/files/grammar_parser.h"
#include "title/files/resource_cache.h"
#include "title/level_files/level_object_file.h"
#include "title/level_files/object_type_file.h"
#include "title/models/animation/skeleton_file.h"
#include "title/models/animation/transform_track.h"
#include "title/models/model_grammar.h"
#include "title/objects/named_object_properties.h"
#include "title/system/heap.h"
#include "title/system/name_string_pool.h"

namespace title {

// Describes two kinds of definition file to the parser as trees of sections, and pairs the
// keywords of each section with the handlers that take their values. A root section is defined
// with a null parent, the others hang under the handle it returns, and the root is then kept in a
// global. One word may stand in several sections with a different handler in each, so a keyword
// has meaning only within its section. The object type grammar registers its own loader, while the
// loader of level object files comes and goes with the store, which also sets up the name pool and
// the array of definitions.
constexpr Text size_keyword{0x20D97C, "size"};  // half sizes of a volume, bounds of a level object

// Builds the tree from the top down: the root must exist first, because its handle is the parent
// argument of the script, event, path, shape and object sections.
GUEST_FUNCTION(sub_00147460, object_type_grammar_create);
void object_type_grammar_create() {
    // In a type: name, scope, kind and value; in a child: name and value.
    constexpr Text property_keyword{0x20D9EC, "property"};
    constexpr Text script_parameter_keyword{0x20D9CC, "parameter"};  // number and kind
    constexpr Text instruction_keyword{0x20D9C4, "line"};            // one line of script text
    // Event type of a link, shape of a volume; also the name of a property.
    constexpr Text type_keyword{0x204FF4, "type"};
    constexpr Text rotation_keyword{0x20D970, "rotation"};  // three angles
    constexpr Text property_count_keyword{0x20DA20, "values"};
    resource_type_register(Text{0x20DA38, "lev"}, object_type_load, object_type_release);
    // The null parent makes this the root. A null in a keyword's pair means that the word is
    // listed here without a handler, as with the name.
    const auto type = grammar_section_define(nullptr, Text{0x20DA30, "thing"}, object_type_create, nullptr,
                                             {{name_keyword, nullptr},
                                              {property_count_keyword, object_type_size_properties},
                                              {Text{0x20DA18, "paths"}, object_type_size_paths},
                                              {Text{0x20DA10, "scripts"}, object_type_size_scripts},
                                              {Text{0x20DA08, "links"}, object_type_size_links},
                                              {Text{0x20DA00, "count"}, object_type_size_volumes},
                                              {Text{0x20D9F8, "objects"}, object_type_size_children},
                                              {property_keyword, object_type_add_property}});
    // The word for the number of values has no handler in a script, although the same word sizes
    // the properties of a type and the overrides of a child. A script is also one of the sections
    // here with a closing handler, so work that needs all its lines belongs there.
    grammar_section_define(type, script_section_name, object_type_open_script, object_type_close_script,
                           {{Text{0x20D9E0, "scriptname"}, object_type_set_entry_name},
                            {property_count_keyword, nullptr},
                            {Text{0x20D9D8, "lines"}, object_type_size_instructions},
                            {script_parameter_keyword, object_type_set_script_parameter},
                            {instruction_keyword, object_type_add_instruction}});
    // Inside a link the word "script" is a keyword that takes a value, while directly under the
    // type it opens a section. The two uses do not clash because they belong to different
    // sections.
    grammar_section_define(type, event_section_name, object_type_open_link, nullptr,
                           {{Text{0x20D9B8, "linkname"}, object_type_set_entry_name},
                            {type_keyword, object_type_set_link_event},
                            {object_word, object_type_set_link_object},
                            {script_section_name, object_type_set_link_script},
                            {parameter_keyword, object_type_set_link_parameter}});
    grammar_section_define(type, path_section_name, object_type_open_path, nullptr,
                           {{Text{0x20D9AC, "pathname"}, object_type_set_entry_name},
                            {Text{0x20D9A4, "closed"}, object_type_set_path_closed},
                            {Text{0x20D99C, "points"}, object_type_size_path_points},
                            {Text{0x20D994, "point"}, object_type_add_path_point}});
    grammar_section_define(type, volume_section_name, object_type_open_volume, nullptr,
                           {{Text{0x20D988, "shapename"}, object_type_set_entry_name},
                            {type_keyword, object_type_set_volume_shape},
                            {position_keyword, object_type_set_volume_centre},
                            {size_keyword, object_type_set_volume_size},
                            {rotation_keyword, object_type_set_volume_rotation}});
    // A child has no opening handler of its own kind, only the general grammar_pass_parent. What
    // is particular to a child happens in its keyword handlers and in object_type_close_child.
    grammar_section_define(type, object_word, grammar_pass_parent, object_type_close_child,
                           {{Text{0x20D964, "childname"}, object_type_set_child_name},
                            {Text{0x20D958, "childfile"}, object_type_set_child_type},
                            {property_count_keyword, object_type_size_child_overrides},
                            {property_keyword, object_type_add_child_override},
                            {Text{0x20D94C, "hangson"}, object_type_set_child_attach_point}});
    *object_type_section = type;
    // Passes on the finished root so that emitter objects can add to the same tree, which is why
    // this comes after the root is defined.
    emitter_object_add_grammar(type);
}

// Defines a root and two sections side by side under it. Polygons are therefore siblings of the
// object records, not nested in them, and have to say by name which object they belong to.
GUEST_FUNCTION(sub_0014A4D0, level_object_grammar_create);
void level_object_grammar_create() {
    constexpr Text level_section_name{0x20DFB4, "level"};        // twice in a file: for the file and for each object
    constexpr Text third_text_keyword{0x20DFA0, "third text"};   // what it means is not known
    constexpr Text variant_track_keyword{0x20DF80, "variants"};  // the object picks its material variant frame by frame
    // The outer "level" takes no keywords itself; it only holds the inner sections, one of which
    // has the same name.
    const auto file = grammar_section_define(nullptr, level_section_name, level_object_open_file, nullptr, {});
    grammar_section_define(file, level_section_name, level_object_open_record, nullptr,
                           {{name_keyword, level_object_set_name},
                            {node_parent_keyword, level_object_set_parent_name},
                            {third_text_keyword, level_object_set_third_text},
                            {key_matrix_keyword, level_object_set_matrix},
                            {Text{0x20DF90, "pivot"}, level_object_set_pivot},
                            {model_property, level_object_set_model},
                            {variant_track_keyword, level_object_begin_variants},
                            {Text{0x20DF74, "flag seven"}, level_object_set_flag_156_7},
                            {Text{0x20DF64, "flag zero"}, level_object_set_flag_157_0},
                            {no_drawing_keyword, level_object_set_not_drawn},
                            {size_keyword, level_object_set_bounds},
                            {skeleton_section_name, level_object_set_skeleton},
                            {Text{0x20DF38, "numbered zero"}, level_object_set_flag_158_0},
                            {Text{0x20DF28, "numbered two"}, level_object_set_flag_158_2}});
    // In a polygon the name keyword names the part, and the parent keyword goes to
    // level_object_set_name, the handler that takes an object's own name in a record. Swapping the
    // two would give the part's name to the object.
    grammar_section_define(file, Text{0x20DF20, "polygon"}, level_object_open_part, level_object_close_part,
                           {{name_keyword, level_object_set_part_name},
                            {node_parent_keyword, level_object_set_name},
                            {key_matrix_keyword, level_object_set_part_matrix},
                            {Text{0x20DF18, "corners"}, level_object_size_part_points},
                            {Text{0x20DF10, "vertex"}, level_object_add_part_point}});
    *level_object_section = file;
}

// Registering and unregistering both use this constant, so the two calls cannot drift apart.
constexpr Text level_object_extension{0x20DF0C, "lob"};  // file kind of level object definitions

// Allocates one definition more than the room it reports. With a count of 40 there are 41 entries:
// 0 to 39 are the room, and entry 40 is the spare, which gets a file record of its own. If the
// array cannot be allocated, the room is 0.
GUEST_FUNCTION(sub_00149CC0, level_object_store_create);
void level_object_store_create(u32 count) {
    // Lives until the function returns, so it spans the name pool, the array and the spare entry's
    // file record.
    const TemporaryMemory temporary;
    *level_object_def_names = name_string_pool_create(2048);
    resource_type_register(level_object_extension, level_object_load_file, level_object_release_file);
    *level_object_defs = heap_new<LevelObjectDef>(count + 1);  // and a spare one
    *level_object_def_room = *level_object_defs ? count : 0;
    if (*level_object_defs) {
        (*level_object_defs)[count].file = heap_new<LevelObjectDefFile>();  // whose counts nobody reads
    }
    *level_object_def_count = 0;
}

// Takes the store down in dependent order: the loader is unregistered before the names and
// definitions go away, and the array is freed last.
GUEST_FUNCTION(sub_00149D20, level_object_store_release);
void level_object_store_release() {
    resource_type_unregister(level_object_extension);
    // The exchange clears the global before the pool is destroyed, so the global does not point to
    // a pool that is being taken down.
    name_string_pool_destroy(std::exchange(*level_object_def_names, nullptr));
    // The room doubles as the index of the spare entry, so it must still hold the count given at
    // creation. The spare's file record is reachable only through the array and has to be freed
    // before it.
    if (*level_object_defs) {
        heap_free((*level_object_defs)[*level_object_def_room].file);
    }
    heap_free(*level_object_defs);
    *level_object_defs = nullptr;
    *level_object_def_room = 0;
}

}  // namespace title
