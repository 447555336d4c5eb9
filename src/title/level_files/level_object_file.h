// Reads where a level's objects stand and what they look like, with their polygon parts.
#pragma once

#include "guest/guest.h"
#include "title/files/grammar_parser.h"
#include "title/records.h"

namespace title {

/// Placed object of a level: name, type, matrix and flags.
struct LevelObjectDef {
    // Of flags_157.
    static constexpr u8 not_drawn = 0x2;
    static constexpr u8 has_bounds = 0x4;
    static constexpr u8 has_skeleton = 0x8;
    static constexpr u8 has_skeleton_158 = 0x2;  // the same, of flags_158

    Ptr<char> model_name;
    Ptr<char> name;
    Ptr<char> parent_name;
    s32 parent;            // index in the file; -1: none
    Ptr<char> third_text;  // what it means is not known
    u8 unknown_20[12];
    Mat4 matrix;
    Vec3 pivot;
    f32 bounds[7];  // only when given; presumably centre, half sizes and radius
    u8 variant_count;
    u8 variants[15];           // material variant of each frame
    Ptr<ModelInstance> frame;  // made from this definition
    u8 flags_156;              // bit 7: set by a keyword of unknown meaning
    u8 flags_157;              // bit 0: set by a keyword of unknown meaning; the others are named above
    u8 flags_158;              // bits 0 and 2: set by keywords of unknown meaning
    Ptr<LevelObjectDefFile> file;
    b8 has_track;   // there is a transform track file of its name
    b8 has_values;  // there is a second companion file of its name, presumably of morph weights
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
    b8 has_skeleton;          // there is a skeleton file of the same name
    u8 unknown_21[3];
};
static_assert(sizeof(LevelObjectDefFile) == 24);

/// Polygon part of a level object file.
struct LevelObjectPart {
    Ptr<char> name;  // holds the names of two rooms
    Ptr<char> parent_name;
    u8 unknown_8[8];
    Mat4 matrix;
    u8 unknown_80[20];
    u32 point_count;
    Vec3 normal;  // of its plane
    u8 unknown_116[4];
    Ptr<Vec4> points;  // corners; w is not used
    u8 unknown_124[4];
};
static_assert(sizeof(LevelObjectPart) == 128);

// How the game puts the records of a file in order when it has read all, what it does about scaled matrices, and what
// it takes from the name of a polygon, only its own code knows.

/// Load handler: reads a file and joins its records by their parents' names.
inline constexpr Original<Ptr<LevelObjectDefFile>(Ptr<char> file_name)> level_object_load_file{0x001498E0};

/// A helper of that; copies bytes.
inline constexpr Original<void(Ptr<void> destination, Ptr<void> source, u32 size)> level_object_copy_bytes{0x001498A0};

/// Tells whether there is a file of the same name with another ending.
bool level_object_has_companion_file(Ptr<char> name, Ptr<char> suffix);

/// Release handler: frees a file's polygons and its record. Its objects stay in the level's store.
void level_object_release_file(Ptr<char> file_name, Ptr<LevelObjectDefFile> file);

// Handlers of the file's sections and keywords; level_object_grammar_create tells which belongs to which.

/// Empties the file's record, and lets its objects begin behind those of the files before.
Ptr<LevelObjectDefFile> level_object_open_file(Ptr<LevelObjectDefFile> file);

/// Takes the next object of the level's store, or a spare one when that is full.
Ptr<LevelObjectDef> level_object_open_record(Ptr<LevelObjectDefFile> file);

/// Stores the name of an object, or the parent's name of a polygon.
void level_object_set_name(Ptr<LevelObjectDef> record, Ptr<char> name);
void level_object_set_parent_name(Ptr<LevelObjectDef> record, Ptr<char> name);
void level_object_set_third_text(Ptr<LevelObjectDef> record, Ptr<char> text);

inline constexpr Original<void(Ptr<LevelObjectDef> record, GrammarArguments numbers)> level_object_set_matrix{
    0x00149E20};

void level_object_set_pivot(Ptr<LevelObjectDef> record, Vec3 pivot);

/// Takes the name of a model file, which stands behind a sign.
void level_object_set_model(Ptr<LevelObjectDef> record, Ptr<char> name);

/// Takes the object's material variant in each frame. How many numbers the game takes, only its own code knows.
inline constexpr Original<void(Ptr<LevelObjectDef> record, GrammarArguments numbers)> level_object_begin_variants{
    0x00149FD0};

struct LevelObjectBounds {
    f32 values[7];
};
void level_object_set_bounds(Ptr<LevelObjectDef> record, LevelObjectBounds bounds);

void level_object_set_flag_156_7(Ptr<LevelObjectDef> record);
void level_object_set_flag_157_0(Ptr<LevelObjectDef> record);
void level_object_set_not_drawn(Ptr<LevelObjectDef> record);
void level_object_set_skeleton(Ptr<LevelObjectDef> record);
void level_object_set_flag_158_0(Ptr<LevelObjectDef> record, s32 value);
void level_object_set_flag_158_2(Ptr<LevelObjectDef> record, s32 value);

/// Appends a polygon to the file.
Ptr<LevelObjectPart> level_object_open_part(Ptr<LevelObjectDefFile> file);
void level_object_set_part_name(Ptr<LevelObjectPart> part, Ptr<char> name);

inline constexpr Original<void(Ptr<LevelObjectPart> part, GrammarArguments numbers)> level_object_set_part_matrix{
    0x0014A1B0};

void level_object_size_part_points(Ptr<LevelObjectPart> part, s32 count);
void level_object_add_part_point(Ptr<LevelObjectPart> part, Vec3 point);

/// Works out the polygon's plane and takes a part of its name.
inline constexpr Original<void(Ptr<LevelObjectPart> part)> level_object_close_part{0x0014A340};

inline constexpr Ptr<Ptr<LevelObjectDef>> level_object_defs{0x356CE8};
inline constexpr Ptr<u32> level_object_def_count{0x356CEC};
inline constexpr Ptr<u32> level_object_def_room{0x356CF0};
inline constexpr Ptr<Ptr<NameStringPool>> level_object_def_names{0x356CF8};

/// One character between the names of the two rooms of a door or opening.
inline constexpr Text room_name_separator{0x209B10, "-"};

}  // namespace title
