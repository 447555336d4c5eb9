// Fills a level's store of objects from the sections and keywords of its files.
#include "title/level_files/level_object_file.h"

#include <cstdio>
#include <cstring>
#include <string>

#include "guest/substitute.h"
#include "title/files/file_path.h"
#include "title/files/grammar_keyword.h"
#include "title/files/grammar_parser.h"
#include "title/level_files/definition_grammars.h"
#include "title/models/animation/transform_track.h"
#include "title/models/model_system.h"
#include "title/system/heap.h"
#include "title/system/name_string_pool.h"
#include "title/system/text_compare.h"

namespace title {

// Reads level object files into one store shared by the level, where each file's objects take a
// run of neighbouring slots. load_file makes the file's record, and the grammar parser then calls
// the handlers below, which open an object or polygon and fill it keyword by keyword. Once all is
// read, parents' names become indices and loops among them are cut. Names go into a shared string
// pool, whereas polygons and their points belong to the file's record and are freed with it.
static Ptr<char> keep(Ptr<char> text) {
    return name_string_pool_add(*level_object_def_names, text);
}

// The file

/// Whether the object is among its own parents.
static bool hangs_on_itself(std::span<const LevelObjectDef> objects, const LevelObjectDef& object) {
    // The step limit ends walks that run into a loop the object is not part of. With A under B, B
    // under C and C under B, the walk from A visits B, C, B and stops with false; from B it visits
    // C, then B, and gives true.
    s32 parent = object.parent;
    for (std::size_t i = 0; i < objects.size() && parent >= 0; ++i) {
        const LevelObjectDef& next = objects[static_cast<u32>(parent)];
        if (&next == &object) {
            return true;
        }
        parent = next.parent;
    }
    return false;
}

// The shared count rises only at the end, since level_object_open_record adds the file's own count
// to it; raising it earlier would count objects twice. Files therefore have to be loaded one after
// another.
static Ptr<LevelObjectDefFile> load_file(Ptr<char> file_name) {
    const auto file = heap_new<LevelObjectDefFile>();
    if (!file) {
        return nullptr;
    }
    level_object_open_file(file);
    grammar_parse_section(file_name, *level_object_section, file);
    const auto objects = items(file->objects, file->object_count);
    for (LevelObjectDef& object : objects) {
        // The first other object of that name in the same file wins, also among duplicates. The
        // index counts from the file's first object, not from the start of the store.
        const auto parent = std::ranges::find_if(objects, [&](const LevelObjectDef& other) {
            return &other != &object && object.parent_name && text_equals(other.name, object.parent_name);
        });
        object.parent = parent == objects.end() ? -1 : static_cast<s32>(parent - objects.begin());
        object.has_track = level_object_has_companion_file(object.name, track_extension);
        object.has_values = level_object_has_companion_file(object.name, Text{0x20DEF4, "mor"});
    }
    // Needs a pass of its own, as the walk follows indices that must all be set. Clearing one
    // parent opens the loop, so its other members keep theirs.
    for (LevelObjectDef& object : objects) {
        if (hangs_on_itself(objects, object)) {
            std::fprintf(stderr, "[OBJECTS] %s: %s hangs on itself, and gets no parent\n", file_name.get(),
                         object.name ? object.name.get() : "");
            object.parent = -1;
        }
    }
    file->has_skeleton = level_object_has_companion_file(file_name, skeleton_extension);
    *level_object_def_count += file->object_count;
    return file;
}
GUEST_SUBSTITUTE(sub_001498E0, load_file);

// Cuts the name at its first separator, or takes it whole if it has none, and puts the new ending
// behind. A null name counts as empty.
GUEST_FUNCTION(sub_00149740, level_object_has_companion_file);
bool level_object_has_companion_file(Ptr<char> name, Ptr<char> suffix) {
    const std::string_view text = name ? name.get() : "";
    const std::string stem(text.substr(0, text.find(name_separator.get())));
    return file_path_exists(GuestText(stem + name_separator.get() + suffix.get()));
}

// Points go before the array that holds their addresses. The store keeps the objects, but their
// file field must not be followed afterwards.
GUEST_FUNCTION(sub_00149C60, level_object_release_file);
void level_object_release_file(Ptr<char>, Ptr<LevelObjectDefFile> file) {
    if (!file) {
        return;
    }
    for (const LevelObjectPart& part : items(file->parts, file->part_count)) {
        heap_free(part.points);
    }
    heap_free(file->parts);
    heap_free(file);
}

GUEST_FUNCTION(sub_00149D50, level_object_open_file);
Ptr<LevelObjectDefFile> level_object_open_file(Ptr<LevelObjectDefFile> file) {
    *file = {.objects = *level_object_defs + *level_object_def_count};
    return file;
}

// Objects

GUEST_FUNCTION(sub_00149D90, level_object_open_record);
// With room for 100, 90 objects from earlier files and 10 from this one, the next gets slot 100
// and the count stays at 10. The store thus needs one slot more than its room says. Fields not set
// here keep what the slot held.
Ptr<LevelObjectDef> level_object_open_record(Ptr<LevelObjectDefFile> file) {
    if (!file || !*level_object_defs) {
        return nullptr;
    }
    if (*level_object_def_count + file->object_count >= *level_object_def_room) {
        return *level_object_defs + *level_object_def_room;  // a spare one, which nobody looks at
    }
    const Ptr<LevelObjectDef> record = file->objects + file->object_count++;
    record->model_name = nullptr;
    record->file = file;
    return record;
}

GRAMMAR_KEYWORD(sub_00149DC0, level_object_set_name);
void level_object_set_name(Ptr<LevelObjectDef> record, Ptr<char> name) {
    record->name = keep(name);
}

GRAMMAR_KEYWORD(sub_00149DE0, level_object_set_parent_name);
void level_object_set_parent_name(Ptr<LevelObjectDef> record, Ptr<char> name) {
    record->parent_name = keep(name);
}

GRAMMAR_KEYWORD(sub_00149E00, level_object_set_third_text);
void level_object_set_third_text(Ptr<LevelObjectDef> record, Ptr<char> text) {
    record->third_text = keep(text);
}

static void set_matrix(Ptr<LevelObjectDef> record, Mat4 matrix) {
    record->matrix = matrix;
}
GUEST_SUBSTITUTE(sub_00149E20, grammar_keyword_enter<&set_matrix>);

GRAMMAR_KEYWORD(sub_00149F20, level_object_set_pivot);
void level_object_set_pivot(Ptr<LevelObjectDef> record, Vec3 pivot) {
    record->pivot = pivot;
}

GRAMMAR_KEYWORD(sub_00149F60, level_object_set_model);
void level_object_set_model(Ptr<LevelObjectDef> record, Ptr<char> name) {
    // Skips the first character, except in an empty text, where that would step past the end.
    record->model_name = keep(*name ? name + 1 : name);
}

// Takes at most 15 numbers and drops the rest. The file's counter rises with each use of the
// keyword, even one without numbers.
static void set_variants(Ptr<LevelObjectDef> record, GrammarArguments numbers) {
    const u32 count = std::min<u32>(grammar_count_arguments(numbers), std::size(record->variants));
    for (u32 i = 0; i < count; ++i) {
        record->variants[i] = static_cast<u8>(grammar_read_integer(numbers[i]));
    }
    record->variant_count = static_cast<u8>(count);
    if (record->file) {
        ++record->file->variant_track_count;
    }
}
GUEST_SUBSTITUTE(sub_00149FD0, grammar_keyword_enter<&set_variants>);

GRAMMAR_KEYWORD(sub_0014A080, level_object_set_bounds);
void level_object_set_bounds(Ptr<LevelObjectDef> record, LevelObjectBounds bounds) {
    std::ranges::copy(bounds.values, record->bounds);
    record->flags_157 |= LevelObjectDef::has_bounds;
}

GRAMMAR_KEYWORD(sub_0014A020, level_object_set_flag_156_7);
void level_object_set_flag_156_7(Ptr<LevelObjectDef> record) {
    record->flags_156 |= 0x80;
}

GRAMMAR_KEYWORD(sub_0014A040, level_object_set_flag_157_0);
void level_object_set_flag_157_0(Ptr<LevelObjectDef> record) {
    record->flags_157 |= 0x1;
}

GRAMMAR_KEYWORD(sub_0014A060, level_object_set_not_drawn);
void level_object_set_not_drawn(Ptr<LevelObjectDef> record) {
    record->flags_157 |= LevelObjectDef::not_drawn;
}

GRAMMAR_KEYWORD(sub_0014A0F0, level_object_set_skeleton);
void level_object_set_skeleton(Ptr<LevelObjectDef> record) {
    record->flags_157 |= LevelObjectDef::has_skeleton;
    record->flags_158 |= LevelObjectDef::has_skeleton_158;
}

// Nonzero sets the bit, zero clears it, and the others stay: 0x5 with flag 0x4 and value 0 becomes
// 0x1.
static void set_flag(u8& flags, u8 flag, s32 value) {
    flags = static_cast<u8>(value ? flags | flag : flags & ~flag);
}

GRAMMAR_KEYWORD(sub_0014A110, level_object_set_flag_158_0);
void level_object_set_flag_158_0(Ptr<LevelObjectDef> record, s32 value) {
    set_flag(record->flags_158, 0x1, value);
}

GRAMMAR_KEYWORD(sub_0014A130, level_object_set_flag_158_2);
void level_object_set_flag_158_2(Ptr<LevelObjectDef> record, s32 value) {
    set_flag(record->flags_158, 0x4, value);
}

// Polygons

constexpr u32 least_point_count = 3;  // of what has a plane

// Grows the array by one part, so a third part asks for 3 * 128 = 384 bytes. The array may move,
// which makes earlier part addresses stale. On failure the old array and count stay as they were.
GUEST_FUNCTION(sub_0014A150, level_object_open_part);
Ptr<LevelObjectPart> level_object_open_part(Ptr<LevelObjectDefFile> file) {
    if (!file) {
        return nullptr;
    }
    const u32 size = (file->part_count + 1) * static_cast<u32>(sizeof(LevelObjectPart));
    const auto grown = heap_resize(file->parts, size).as<LevelObjectPart>();
    if (!grown) {
        return nullptr;
    }
    file->parts = grown;
    return grown + file->part_count++;
}

GRAMMAR_KEYWORD(sub_0014A190, level_object_set_part_name);
void level_object_set_part_name(Ptr<LevelObjectPart> part, Ptr<char> name) {
    part->name = keep(name);
}

static void set_part_matrix(Ptr<LevelObjectPart> part, Mat4 matrix) {
    part->matrix = matrix;
}
GUEST_SUBSTITUTE(sub_0014A1B0, grammar_keyword_enter<&set_part_matrix>);

// Starts the polygon afresh. A count of -1 or 2 still reserves three points, 5 reserves five.
GRAMMAR_KEYWORD(sub_0014A2B0, level_object_size_part_points);
void level_object_size_part_points(Ptr<LevelObjectPart> part, s32 count) {
    heap_free(part->points);
    part->point_count = 0;
    // The plane is made of three points, also when the file has fewer.
    part->points = heap_new<Vec4>(std::max(static_cast<u32>(std::max(count, 0)), least_point_count));
}

GRAMMAR_KEYWORD(sub_0014A2E0, level_object_add_part_point);
void level_object_add_part_point(Ptr<LevelObjectPart> part, Vec3 point) {
    // A point that does not fit the reserved block is dropped; the sum is made in 64 bits so that
    // it cannot wrap.
    if (part->points && heap_has_room(part->points, (u64{part->point_count} + 1) * sizeof(Vec4))) {
        part->points[part->point_count++].xyz() = point;
    }
}

// The first three points set the plane, and their order its side: (1,0,0), (0,1,0), (0,0,0) give
// the normal (0,0,1), and swapping the first two turns it round. With fewer points the normal is
// left alone.
static void close_part(Ptr<LevelObjectPart> part) {
    if (part && part->point_count >= least_point_count) {
        const Vec3 &a = part->points[0].xyz(), &b = part->points[1].xyz(), &c = part->points[2].xyz();
        part->normal = normalised(cross(a - c, b - c));
    }
}
GUEST_SUBSTITUTE(sub_0014A340, close_part);

}  // namespace title
