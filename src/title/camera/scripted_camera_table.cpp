// The places of a level where the camera moves along a path of its own.
#include "title/camera/scripted_camera_table.h"

#include <cstring>

#include "title/actors/actor_record.h"
#include "title/actors/hero_bearing.h"
#include "title/files/file_stream.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/curve_path.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

// Makes rows from the level's paths whose names begin with "cam_" and holds one of them as the
// current row, with a camera point on its path. The build must come first, as it resets the count
// and the current row. Scripts then tune rows by name, a selection makes a row near a position
// current, and the getters, the band test and the placing of the point work on that row. Rows
// point to the level's paths instead of copying them, so they are good only as long as the level's
// definition is.
constexpr Ptr<u32> current_camera_row{0x322CBC};

// Nothing is checked here. After a build this is the first row until a selection succeeds, and a
// build that finds no paths leaves the old contents in it.
static ScriptedCameraRow& current_row() {
    return scripted_camera_rows[*current_camera_row];
}

GUEST_FUNCTION(sub_00019BC0, scripted_camera_table_build);
void scripted_camera_table_build() {
    constexpr u32 prefix_length = 4;
    constexpr Number inner_distance{0x1FABB8, 100}, radius{0x1FAF34, 200}, minimum_distance{0x1FAB38, 300};
    *scripted_camera_row_count = 0;
    *current_camera_row = 0;
    // The count is already 0 here, so without a root object or its definition the table stays
    // empty.
    const Ptr<ObjectTypeDef> level = *root_object ? (*root_object)->definition : nullptr;
    if (!level) {
        return;
    }
    for (TypePath& path : items(level->paths, level->path_count)) {
        // Rows keep the order of the level's paths, which matters because both selection and
        // changes by name take the first match. Paths beyond the 256th match are left out.
        if (text_compare_start(path.name, Text{0x1FAF38, "cam_"}, prefix_length) == 0 &&
            *scripted_camera_row_count < u32{scripted_camera_rows.size()}) {
            scripted_camera_rows[(*scripted_camera_row_count)++] = {
                .path = Ptr<TypePath>::of(path),
                .is_enabled = true,
                .keeps_distance = false,
                .name = path.name,
                .target = *hero_actor,
                .mode = 0,
                .value = 1,
                .inner_distance = static_cast<f32>(inner_distance),
                .radius = static_cast<f32>(radius),
                .minimum_distance = static_cast<f32>(minimum_distance),
            };
        }
    }
}

/// The game has the same function a second time.
static void scripted_camera_table_build_again() {
    scripted_camera_table_build();
}
GUEST_FUNCTION(sub_00019D00, scripted_camera_table_build_again);

/// Changes the first row whose name begins with a text.
template <class Change>
static void change_row(Ptr<char> name, const Change& change) {
    // Only as many letters as the given text has are compared: "cam_a" also changes "cam_ab" if
    // that row comes first. A text without a match changes nothing.
    const u32 length = static_cast<u32>(std::strlen(name.get()));
    for (ScriptedCameraRow& row : scripted_camera_rows.first(*scripted_camera_row_count)) {
        if (text_compare_start(row.name, name, length) == 0) {
            change(row);
            return;
        }
    }
}

GUEST_FUNCTION(sub_00019D10, scripted_camera_table_set_enabled);
void scripted_camera_table_set_enabled(Ptr<char> name, f32 value) {
    // The current row stays current even when it is switched off; the band test then reports every
    // position as outside.
    change_row(name, [value](ScriptedCameraRow& row) { row.is_enabled = value != 0; });
}

GUEST_FUNCTION(sub_00019D90, scripted_camera_table_set_keep_distance);
void scripted_camera_table_set_keep_distance(Ptr<char> name, f32 value) {
    change_row(name, [value](ScriptedCameraRow& row) { row.keeps_distance = value != 0; });
}

GUEST_FUNCTION(sub_00019E10, scripted_camera_table_set_minimum);
void scripted_camera_table_set_minimum(Ptr<char> name, f32 distance) {
    // This has an effect only while the row keeps its distance, and a value of -1 or less turns
    // that keeping off.
    change_row(name, [distance](ScriptedCameraRow& row) { row.minimum_distance = distance; });
}

GUEST_FUNCTION(sub_00019E80, scripted_camera_table_set_target);
void scripted_camera_table_set_target(Ptr<char> name, Ptr<NamedObject> target, f32 value, f32 mode) {
    change_row(name, [=](ScriptedCameraRow& row) {
        row.target = target;
        row.value = value;
        // By way of a signed integer, because a negative float may not be converted to an unsigned
        // type directly. 2.9 becomes 2, and -1 becomes 255.
        row.mode = static_cast<u8>(static_cast<s32>(mode));
    });
}

GUEST_FUNCTION(sub_00019F00, scripted_camera_table_set_range);
void scripted_camera_table_set_range(Ptr<char> name, f32 radius, f32 inner_distance) {
    change_row(name, [=](ScriptedCameraRow& row) {
        // The radius counts twice: it is the reach around the path's points for a selection, and
        // three times it is the outer end of the band.
        row.radius = radius;
        row.inner_distance = inner_distance;
    });
}

static Ptr<CurvePath> path_of(const ScriptedCameraRow& row) {
    return Ptr<CurvePath>::of(row.path->path);
}

constexpr Ptr<f32> scripted_camera_parameter{0x322CA8};  // place on the current row's path

/// Puts the camera point where the current row's path comes nearest to a position.
static void place_point_near(const Vec3& position) {
    constexpr u32 steps = 64;
    // The parameter found here is kept, because scripted_camera_table_place_point walks on from
    // it.
    const Ptr<CurvePath> path = path_of(current_row());
    *scripted_camera_parameter = static_cast<f32>(curve_path_find_nearest(path, position, steps));
    curve_path_evaluate(path, *scripted_camera_parameter, scripted_camera_point.get(), nullptr);
}

// Measures to the path's points alone, not to the curve between them. With a radius of 200 and
// points 600 apart, a position halfway between them is not near. A path without points is never
// near.
static bool is_near_path(const ScriptedCameraRow& row, const Vec3& position) {
    for (const Vec4& point : items(row.path->path.points, row.path->path.point_count)) {
        if (distance(position, point.xyz()) < row.radius) {
            return true;
        }
    }
    return false;
}

GUEST_FUNCTION(sub_00019F80, scripted_camera_table_select);
bool scripted_camera_table_select(const Vec3& position) {
    // Where rows overlap, the first in the table wins, not the nearest. When none fits, the
    // current row and its point stay as they were.
    for (u32 i = 0; i < *scripted_camera_row_count; ++i) {
        if (scripted_camera_rows[i].is_enabled && is_near_path(scripted_camera_rows[i], position)) {
            *current_camera_row = i;
            place_point_near(position);
            return true;
        }
    }
    return false;
}

GUEST_FUNCTION(sub_0001A040, scripted_camera_table_get_target);
Ptr<NamedObject> scripted_camera_table_get_target() {
    return current_row().target;
}

GUEST_FUNCTION(sub_0001A050, scripted_camera_table_get_value);
f64 scripted_camera_table_get_value() {
    return current_row().value;
}

GUEST_FUNCTION(sub_0001A060, scripted_camera_table_get_mode);
u8 scripted_camera_table_get_mode() {
    return current_row().mode;
}

GUEST_FUNCTION(sub_0001A070, scripted_camera_table_is_out_of_band);
bool scripted_camera_table_is_out_of_band(const Vec3& position) {
    constexpr f32 reach = 3;  // times the radius
    const ScriptedCameraRow& row = current_row();
    if (*scripted_camera_row_count == 0 || !row.is_enabled) {
        return true;
    }
    const f64 away = distance(position, scripted_camera_point->xyz());
    // Measured from the camera point, which must have been placed before. With the first settings
    // the band runs from 100 to 600, both ends outside: 350 holds the row, 80 and 600 do not. As
    // the band reaches farther than the radius for a selection, a row that has taken over is not
    // dropped at that radius again.
    return !(away > row.inner_distance && away < row.radius * reach);
}

GUEST_FUNCTION(sub_0001A0E0, scripted_camera_table_place_point);
void scripted_camera_table_place_point(const Vec3& position) {
    constexpr Number step{0x1FABC8, 0.01};
    place_point_near(position);
    const ScriptedCameraRow& row = current_row();
    if (!row.keeps_distance || row.minimum_distance <= -1) {
        return;
    }
    // In space: by x and y alone, the camera would run back to the start of a path that leads along z.
    const Vec3 hero = hero_position();
    f32& parameter = *scripted_camera_parameter;
    // Walks back towards the start of the path until the point is far enough from the hero. The
    // point is worked out anew in each round for the next test. A parameter of 0.025 goes to 0.015
    // and 0.005 and stops there, so it never falls below 0, even if the point is still too near.
    while (parameter >= step && distance(scripted_camera_point->xyz(), hero) < row.minimum_distance) {
        parameter = static_cast<f32>(parameter - step);
        curve_path_evaluate(path_of(row), parameter, scripted_camera_point.get(), nullptr);
    }
}

}  // namespace title
