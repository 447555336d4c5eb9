// Reads where a level's objects stand and what they look like, with their polygon parts.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Placed object of a level: name, type, matrix and flags.
struct LevelObjectDef {
    Ptr<char> model_name;
    Ptr<char> name;
    Ptr<char> parent_name;
    s32 parent;  // index in the file; -1: none
    u8 unknown_16[16];
    Mat4 matrix;
    Vec3 pivot;
    f32 bounds[7];  // only when given; presumably centre, half sizes and radius
    u8 variant_count;
    u8 variants[15];           // material variant of each frame
    Ptr<ModelInstance> frame;  // made from this definition
    u8 flags_156;              // bit 7: set by a keyword of unknown meaning
    /// Bit 1: not drawn; bit 2: has bounds; bit 3: has a skeleton; bit 0: set by a keyword of unknown meaning.
    u8 flags_157;
    u8 flags_158;  // bit 1: has a skeleton; bits 0 and 2: set by keywords of unknown meaning
    Ptr<LevelObjectDefFile> file;
    bool has_track;   // there is a transform track file of its name
    bool has_values;  // there is a second companion file of its name, presumably of morph weights
    u8 unknown_166[10];
};
static_assert(sizeof(LevelObjectDef) == 176);

/// Loaded level object file.
struct LevelObjectDefFile {
    u32 object_count;
    Ptr<LevelObjectDef> objects;  // in the level's store of definitions
    u32 part_count;
    Ptr<LevelObjectPart> parts;
    u32 variant_track_count;  // presumably the objects that pick their material variant frame by frame
    bool has_skeleton;        // there is a skeleton file of the same name
    u8 unknown_21[3];
};
static_assert(sizeof(LevelObjectDefFile) == 24);

/// Polygon part of a level object file.
struct LevelObjectPart {
    Ptr<char> name;  // holds the names of two rooms
    Ptr<char> parent_name;
    u8 unknown_8[92];
    u32 point_count;
    Vec3 normal;  // of its plane
    u8 unknown_116[4];
    Ptr<Vec4> points;  // corners; w is not used
    u8 unknown_124[4];
};
static_assert(sizeof(LevelObjectPart) == 128);

inline constexpr Ptr<Ptr<LevelObjectDef>> level_object_defs{0x356CE8};
inline constexpr Ptr<u32> level_object_def_count{0x356CEC};
inline constexpr Ptr<u32> level_object_def_room{0x356CF0};
inline constexpr Ptr<Ptr<NameStringPool>> level_object_def_names{0x356CF8};

/// One character between the names of the two rooms of a door or opening.
inline constexpr Ptr<char> room_name_separator{0x209B10};

inline constexpr Ptr<char> second_companion_extension{0x20DEF4};  // without the dot
inline constexpr Ptr<char> special_level_file_name{0x20DF00};     // what is special about it is not known
inline constexpr Ptr<char> level_object_extension{0x20DF0C};      // file kind of level object definitions

/// Tells whether a file with the same name and another suffix can be opened.
inline constexpr Original<bool(Ptr<char> name, Ptr<char> suffix)> level_object_has_companion_file{0x00149740};

/// Helper of the file loader that copies bytes between records; its exact share is free.
inline constexpr Original<void(Ptr<void> destination, Ptr<void> source, u32 size)> level_object_copy_bytes{0x001498A0};

/// Load handler: parses a level object definition file and links its records by name.
inline constexpr Original<Ptr<LevelObjectDefFile>(Ptr<char> file_name)> level_object_load_file{0x001498E0};

/// Release handler: frees the parts and the file record of a level object definition file.
inline constexpr Original<void(Ptr<char> file_name, Ptr<LevelObjectDefFile> file)> level_object_release_file{
    0x00149C60};

/// Create handler: clears a file record and points it at the next free definition record.
inline constexpr Original<Ptr<LevelObjectDefFile>(Ptr<LevelObjectDefFile> file)> level_object_open_file{0x00149D50};

/// Create handler: takes the next definition record for the file and returns it.
inline constexpr Original<Ptr<LevelObjectDef>(Ptr<LevelObjectDefFile> file)> level_object_open_record{0x00149D90};

/// Keyword handler: stores the text in name of a record or part (the object's name).
inline constexpr Original<void(Ptr<LevelObjectDef> record, Ptr<Ptr<char>> arguments)> level_object_set_name{0x00149DC0};

/// Keyword handler: stores the text in parent_name of a record.
inline constexpr Original<void(Ptr<LevelObjectDef> record, Ptr<Ptr<char>> arguments)> level_object_set_second_text{
    0x00149DE0};

/// Keyword handler: stores the text at +16 of a record.
inline constexpr Original<void(Ptr<LevelObjectDef> record, Ptr<Ptr<char>> arguments)> level_object_set_third_text{
    0x00149E00};

/// Keyword handler: stores a record's 4x4 matrix and tidies it.
inline constexpr Original<void(Ptr<LevelObjectDef> record, Ptr<Ptr<char>> arguments)> level_object_set_matrix{
    0x00149E20};

/// Keyword handler: stores a record's position.
inline constexpr Original<void(Ptr<LevelObjectDef> record, Ptr<Ptr<char>> arguments)> level_object_set_position{
    0x00149F20};

/// Keyword handler: stores a record's resource name without its first character.
inline constexpr Original<void(Ptr<LevelObjectDef> record, Ptr<Ptr<char>> arguments)> level_object_set_resource{
    0x00149F60};

/// Keyword handler: clears the record's byte variant_count and counts it in the file's word +16.
inline constexpr Original<void(Ptr<LevelObjectDef> record, Ptr<Ptr<char>> arguments)> level_object_mark_typed{
    0x00149FD0};

/// Keyword handler: sets bit 7 of the record's byte flags_156.
inline constexpr Original<void(Ptr<LevelObjectDef> record, Ptr<Ptr<char>> arguments)> level_object_set_flag_156_7{
    0x0014A020};

/// Keyword handler: sets bit 0 of the record's byte flags_157.
inline constexpr Original<void(Ptr<LevelObjectDef> record, Ptr<Ptr<char>> arguments)> level_object_set_flag_157_0{
    0x0014A040};

/// Keyword handler: sets bit 1 of the record's byte flags_157.
inline constexpr Original<void(Ptr<LevelObjectDef> record, Ptr<Ptr<char>> arguments)> level_object_set_flag_157_1{
    0x0014A060};

/// Keyword handler: stores a record's block of seven floats and marks it as given.
inline constexpr Original<void(Ptr<LevelObjectDef> record, Ptr<Ptr<char>> arguments)> level_object_set_seven_values{
    0x0014A080};

/// Keyword handler: sets bit 3 of the record's byte flags_157 and bit 1 of byte flags_158.
inline constexpr Original<void(Ptr<LevelObjectDef> record, Ptr<Ptr<char>> arguments)> level_object_set_flag_157_3{
    0x0014A0F0};

/// Keyword handler: sets bit 0 of the record's byte flags_158.
inline constexpr Original<void(Ptr<LevelObjectDef> record, Ptr<Ptr<char>> arguments)> level_object_set_flag_158_0{
    0x0014A110};

/// Keyword handler: sets bit 2 of the record's byte flags_158.
inline constexpr Original<void(Ptr<LevelObjectDef> record, Ptr<Ptr<char>> arguments)> level_object_set_flag_158_2{
    0x0014A130};

/// Create handler: appends an empty polygon part and returns it.
inline constexpr Original<Ptr<LevelObjectPart>(Ptr<LevelObjectDefFile> file)> level_object_open_part{0x0014A150};

/// Keyword handler: stores a polygon part's name.
inline constexpr Original<void(Ptr<LevelObjectPart> part, Ptr<Ptr<char>> arguments)> level_object_set_part_name{
    0x0014A190};

/// Keyword handler: stores a polygon part's 4x4 matrix and tidies it.
inline constexpr Original<void(Ptr<LevelObjectPart> part, Ptr<Ptr<char>> arguments)> level_object_set_part_matrix{
    0x0014A1B0};

/// Keyword handler: allocates the points of a polygon part.
inline constexpr Original<void(Ptr<LevelObjectPart> part, Ptr<Ptr<char>> arguments)> level_object_size_part_points{
    0x0014A2B0};

/// Keyword handler: appends a point to a polygon part.
inline constexpr Original<void(Ptr<LevelObjectPart> part, Ptr<Ptr<char>> arguments)> level_object_add_part_point{
    0x0014A2E0};

/// End handler: works out the polygon part's plane and takes its sub-name.
inline constexpr Original<void(Ptr<LevelObjectPart> part)> level_object_close_part{0x0014A340};

}  // namespace title
