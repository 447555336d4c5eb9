// Reads an object type: its properties, scripts, event links, paths, volumes and child objects.
#pragma once

#include "guest/guest.h"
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
    };

    Ptr<char> name;
    Shape shape;  // others hold nothing
    Vec3 centre;
    Vec3 half_extents;  // x is the radius of a ball
    Vec3 axes[3];       // rows of the box's rotation
};
static_assert(sizeof(VolumeDef) == 68);

/// Create handler: allocates an object type, stores it in the parser's result word and returns it.
inline constexpr Original<Ptr<ObjectTypeDef>(Ptr<Ptr<ObjectTypeDef>> out)> object_type_create{0x001461D0};

/// Keyword handler: allocates the array of properties.
inline constexpr Original<void(Ptr<ObjectTypeDef> type, Ptr<Ptr<char>> arguments)> object_type_size_properties{
    0x001461F0};

/// Keyword handler: allocates the array of point paths.
inline constexpr Original<void(Ptr<ObjectTypeDef> type, Ptr<Ptr<char>> arguments)> object_type_size_paths{0x00146220};

/// Keyword handler: allocates the array of script programs.
inline constexpr Original<void(Ptr<ObjectTypeDef> type, Ptr<Ptr<char>> arguments)> object_type_size_scripts{0x00146250};

/// Keyword handler: allocates the array of links (event items).
inline constexpr Original<void(Ptr<ObjectTypeDef> type, Ptr<Ptr<char>> arguments)> object_type_size_links{0x00146280};

/// Keyword handler: allocates the array of placements (volumes).
inline constexpr Original<void(Ptr<ObjectTypeDef> type, Ptr<Ptr<char>> arguments)> object_type_size_placements{
    0x001462B0};

/// Keyword handler: allocates the array of child objects.
inline constexpr Original<void(Ptr<ObjectTypeDef> type, Ptr<Ptr<char>> arguments)> object_type_size_children{
    0x001462E0};

/// Keyword handler: appends a typed property with its default value.
inline constexpr Original<void(Ptr<ObjectTypeDef> type, Ptr<Ptr<char>> arguments)> object_type_add_property{0x00146310};

/// Create handler: takes the next script program of the type.
inline constexpr Original<Ptr<ScriptProgram>(Ptr<ObjectTypeDef> type)> object_type_open_script{0x00146480};

/// End handler: gathers the operand texts of all instructions into one array.
inline constexpr Original<void(Ptr<ScriptProgram> script)> object_type_close_script{0x001464A0};

/// Keyword handler: allocates a script's array of instructions.
inline constexpr Original<void(Ptr<ScriptProgram> script, Ptr<Ptr<char>> arguments)> object_type_size_instructions{
    0x00146530};

/// Keyword handler: declares the type of one numbered script parameter.
inline constexpr Original<void(Ptr<ScriptProgram> script, Ptr<Ptr<char>> arguments)> object_type_set_script_parameter{
    0x00146560};

/// Helper of the instruction reader that keeps heap copies of the operand texts; its exact share is free.
inline constexpr Original<void(Ptr<ScriptInstruction> instruction, Ptr<Ptr<char>> operands)> object_type_copy_operands{
    0x001466B0};

/// Helper of the instruction reader, taken to skip blanks and tabs; its exact share is free.
inline constexpr Original<Ptr<char>(Ptr<char> text)> object_type_skip_blanks{0x00146720};

/// Keyword handler: compiles one line of script text into an instruction.
inline constexpr Original<void(Ptr<ScriptProgram> script, Ptr<Ptr<char>> arguments)> object_type_add_instruction{
    0x00146740};

/// Create handler: takes the next link (event item) of the type.
inline constexpr Original<Ptr<TypeLink>(Ptr<ObjectTypeDef> type)> object_type_open_link{0x00146C80};

/// Keyword handler: stores the name of the object that a link concerns.
inline constexpr Original<void(Ptr<TypeLink> link, Ptr<Ptr<char>> arguments)> object_type_set_link_object{0x00146CA0};

/// Keyword handler: stores the name of the script that a link starts.
inline constexpr Original<void(Ptr<TypeLink> link, Ptr<Ptr<char>> arguments)> object_type_set_link_script{0x00146CC0};

/// Keyword handler: stores the index of the event type that a link waits for.
inline constexpr Original<void(Ptr<TypeLink> link, Ptr<Ptr<char>> arguments)> object_type_set_link_event{0x00146CE0};

/// Keyword handler: stores one numbered parameter of a link in the form its event type asks for.
inline constexpr Original<void(Ptr<TypeLink> link, Ptr<Ptr<char>> arguments)> object_type_set_link_parameter{
    0x00146D00};

/// Create handler: takes the next point path of the type.
inline constexpr Original<Ptr<TypePath>(Ptr<ObjectTypeDef> type)> object_type_open_path{0x00146D60};

/// Keyword handler: sets the flag byte of a path.
inline constexpr Original<void(Ptr<TypePath> path, Ptr<Ptr<char>> arguments)> object_type_set_path_flag{0x00146D80};

/// Keyword handler: allocates the points of a path.
inline constexpr Original<void(Ptr<TypePath> path, Ptr<Ptr<char>> arguments)> object_type_size_path_points{0x00146D90};

/// Keyword handler: appends a point to a path.
inline constexpr Original<void(Ptr<TypePath> path, Ptr<Ptr<char>> arguments)> object_type_add_path_point{0x00146DC0};

/// Create handler: takes the next placement (volume) of the type.
inline constexpr Original<Ptr<VolumeDef>(Ptr<ObjectTypeDef> type)> object_type_open_placement{0x00146E20};

/// Keyword handler: stores the name of a script, link, path or placement in its first word.
inline constexpr Original<void(Ptr<Ptr<char>> entry, Ptr<Ptr<char>> arguments)> object_type_set_entry_name{0x00146E40};

/// Keyword handler: stores the shape number of a placement.
inline constexpr Original<void(Ptr<VolumeDef> placement, Ptr<Ptr<char>> arguments)> object_type_set_placement_shape{
    0x00146E60};

/// Keyword handler: stores the centre of a placement.
inline constexpr Original<void(Ptr<VolumeDef> placement, Ptr<Ptr<char>> arguments)> object_type_set_placement_centre{
    0x00146E80};

/// Keyword handler: stores the half sizes or radius of a placement.
inline constexpr Original<void(Ptr<VolumeDef> placement, Ptr<Ptr<char>> arguments)> object_type_set_placement_size{
    0x00146EC0};

/// Keyword handler: stores a placement's rotation made from three angles.
inline constexpr Original<void(Ptr<VolumeDef> placement, Ptr<Ptr<char>> arguments)> object_type_set_placement_rotation{
    0x00146F00};

/// End handler: counts the child object that was just read.
inline constexpr Original<void(Ptr<ObjectTypeDef> type)> object_type_close_child{0x00146FC0};

/// Keyword handler: loads the object type file that the current child is made from.
inline constexpr Original<void(Ptr<ObjectTypeDef> type, Ptr<Ptr<char>> arguments)> object_type_set_child_type{
    0x00146FD0};

/// Keyword handler: stores the current child's name.
inline constexpr Original<void(Ptr<ObjectTypeDef> type, Ptr<Ptr<char>> arguments)> object_type_set_child_name{
    0x00147050};

/// Keyword handler: allocates the current child's array of property overrides.
inline constexpr Original<void(Ptr<ObjectTypeDef> type, Ptr<Ptr<char>> arguments)> object_type_size_child_overrides{
    0x00147080};

/// Keyword handler: appends an overridden property value to the current child.
inline constexpr Original<void(Ptr<ObjectTypeDef> type, Ptr<Ptr<char>> arguments)> object_type_add_child_override{
    0x001470C0};

/// Keyword handler: stores the current child's file-name part, cut at the separator.
inline constexpr Original<void(Ptr<ObjectTypeDef> type, Ptr<Ptr<char>> arguments)> object_type_set_child_file{
    0x00147280};

/// Load handler: parses an object type file and returns its record.
inline constexpr Original<Ptr<ObjectTypeDef>(Ptr<char> file_name)> object_type_load{0x00147310};

/// Release handler: frees an object type with everything it owns.
inline constexpr Original<void(Ptr<char> file_name, Ptr<ObjectTypeDef> type)> object_type_release{0x00147340};

}  // namespace title
