// Reads an object type: its properties, scripts, event links, paths, volumes and child objects.
#pragma once

#include "guest/guest.h"
#include "title/files/grammar_parser.h"
#include "title/maths/curve_path.h"
#include "title/records.h"
#include "title/script/property_value.h"

namespace title {

/// Definition of an object type, as read from its file.
struct ObjectTypeDef {
    Ptr<char> file_name;
    u32 property_count;
    Ptr<TypeProperty> properties;
    u32 script_count;
    Ptr<ScriptProgram> scripts;
    u32 link_count;
    Ptr<TypeLink> links;  // events that start scripts
    u32 path_count;
    Ptr<TypePath> paths;
    u32 volume_count;
    Ptr<VolumeDef> volumes;
    u32 child_count;
    Ptr<TypeChild> children;
    u32 emitter_count;
    Ptr<Ptr<ParticleEmitterRecord>> emitters;  // grows by one with each emitter that the file describes
};
static_assert(sizeof(ObjectTypeDef) == 60);

/// Child object of an object type.
struct TypeChild {
    Ptr<ResourceRecord> definition;  // object type file that the child is made from
    Ptr<char> name;                  // comes behind the owner's name and the separator
    Ptr<char> attach_point;          // frame below the level's root to hang on; empty: the owner's frame
    u32 override_count;
    Ptr<TypeProperty> overrides;  // values that differ from those of the child's own type
};
static_assert(sizeof(TypeChild) == 20);

/// Event link of an object type.
struct TypeLink {
    Ptr<char> name;
    u16 event_type;         // index in the table of event types
    Ptr<char> target_name;  // object whose events count; empty: the owner itself
    Ptr<char> script_name;  // script of the owner that the event starts
    u8 unknown_16[4];
    PropertyValue first_parameter;  // meaning by event type
    PropertyValue second_parameter;
};
static_assert(sizeof(TypeLink) == 52);

/// Named path of an object type.
struct TypePath {
    Ptr<char> name;
    CurvePath path;  // what the walkers are given
};
static_assert(sizeof(TypePath) == 16);

/// Named value of an object type.
struct TypeProperty {
    enum Type : u16 {
        number = 0,
        text = 1,
        four_numbers = 2,
        range = 3,  // two whole numbers and a float
    };

    enum Flag : u8 {
        shared_by_type = 0x1,
        own_value = 0x2,
    };

    Ptr<char> name;
    u8 flags;
    Type type;
    PropertyValue value;  // shared, or the default of each object's own value
};
static_assert(sizeof(TypeProperty) == 24);

/// Named box of an object type with centre, half sizes and rotation.
struct VolumeDef {
    enum Shape : s32 {
        ball = 2,
        box = 3,
        cylinder = 4,  // only as an object's body
    };

    Ptr<char> name;
    Shape shape;  // others hold nothing
    Vec3 centre;
    Vec3 half_extents;  // x is the radius of a ball
    Vec3 axes[3];       // rows of the box's rotation
};
static_assert(sizeof(VolumeDef) == 68);

/// Where the volume's box is, in the space of its object or level.
Mat4 volume_place(const VolumeDef& volume);

/// Half the size of the box around the volume, whatever its shape.
Vec3 volume_half_extents(const VolumeDef& volume);

/// Load and release handlers of object type files.
Ptr<ObjectTypeDef> object_type_load(Ptr<char> file_name);
void object_type_release(Ptr<char> file_name, Ptr<ObjectTypeDef> type);

// Handlers of the file's sections and keywords; object_type_grammar_create tells which belongs to which.

/// Makes the type and stores it in the word that the parser was given.
Ptr<ObjectTypeDef> object_type_create(Ptr<Ptr<ObjectTypeDef>> out);

// These make room for the type's lists.
void object_type_size_properties(Ptr<ObjectTypeDef> type, s32 count);
void object_type_size_paths(Ptr<ObjectTypeDef> type, s32 count);
void object_type_size_scripts(Ptr<ObjectTypeDef> type, s32 count);
void object_type_size_links(Ptr<ObjectTypeDef> type, s32 count);
void object_type_size_volumes(Ptr<ObjectTypeDef> type, s32 count);
void object_type_size_children(Ptr<ObjectTypeDef> type, s32 count);

void object_type_add_property(Ptr<ObjectTypeDef> type, Ptr<char> name, Ptr<char> scope, Ptr<char> kind,
                              GrammarArguments value);

/// Names a script, link, path or volume.
void object_type_set_entry_name(Ptr<Ptr<char>> entry, Ptr<char> name);

Ptr<ScriptProgram> object_type_open_script(Ptr<ObjectTypeDef> type);
void object_type_size_instructions(Ptr<ScriptProgram> script, s32 count);
void object_type_set_script_parameter(Ptr<ScriptProgram> script, s32 number_from_1, Ptr<char> word);

// How the lines of scripts look, and what is kept of them until a script ends, only the game's own code knows.

/// Compiles one line of script text into an instruction.
inline constexpr Original<void(Ptr<ScriptProgram> script, GrammarArguments arguments)> object_type_add_instruction{
    0x00146740};

/// Helpers of that, which keep the operands' texts and skip blanks and tabs.
inline constexpr Original<void(Ptr<ScriptInstruction> instruction, Ptr<Ptr<char>> operands)> object_type_copy_operands{
    0x001466B0};
inline constexpr Original<Ptr<char>(Ptr<char> text)> object_type_skip_blanks{0x00146720};

/// Gathers the operands of all instructions in one list.
inline constexpr Original<void(Ptr<ScriptProgram> script)> object_type_close_script{0x001464A0};

Ptr<TypeLink> object_type_open_link(Ptr<ObjectTypeDef> type);
void object_type_set_link_object(Ptr<TypeLink> link, Ptr<char> name);
void object_type_set_link_script(Ptr<TypeLink> link, Ptr<char> name);
void object_type_set_link_event(Ptr<TypeLink> link, Ptr<char> name);
/// The event type tells whether the parameter is a number or a text.
void object_type_set_link_parameter(Ptr<TypeLink> link, s32 number_from_1, Ptr<char> text);

Ptr<TypePath> object_type_open_path(Ptr<ObjectTypeDef> type);
void object_type_set_path_closed(Ptr<TypePath> path);
void object_type_size_path_points(Ptr<TypePath> path, s32 count);
void object_type_add_path_point(Ptr<TypePath> path, Vec3 point);

Ptr<VolumeDef> object_type_open_volume(Ptr<ObjectTypeDef> type);
void object_type_set_volume_shape(Ptr<VolumeDef> volume, s32 shape);
void object_type_set_volume_centre(Ptr<VolumeDef> volume, Vec3 centre);
void object_type_set_volume_size(Ptr<VolumeDef> volume, Vec3 half_extents);
void object_type_set_volume_rotation(Ptr<VolumeDef> volume, Vec3 angles);

/// Ends the description of a child object.
void object_type_close_child(Ptr<ObjectTypeDef> type);
void object_type_set_child_name(Ptr<ObjectTypeDef> type, Ptr<char> name);

/// Loads the object type file that the child is made from.
void object_type_set_child_type(Ptr<ObjectTypeDef> type, Ptr<char> name);

/// Tells the frame on which the child hangs; what follows the separator is left out.
void object_type_set_child_attach_point(Ptr<ObjectTypeDef> type, Ptr<char> name);
void object_type_size_child_overrides(Ptr<ObjectTypeDef> type, s32 count);
/// Gives the child another value than its type has. Values that the type does not know are passed over.
void object_type_add_child_override(Ptr<ObjectTypeDef> type, Ptr<char> name, GrammarArguments value);

}  // namespace title
