// Turns the camera paths of a level into places where the camera leaves the hero's back, and lets scripts tune them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Place where the camera leaves the hero's back.
struct ScriptedCameraRow {
    Ptr<TypePath> path;
    b8 is_enabled;
    b8 keeps_distance;        // the camera point stays minimum_distance away from the hero
    Ptr<char> name;           // that of the path
    Ptr<NamedObject> target;  // looked at; the hero at first
    u8 mode;                  // set by scripts with the target
    f32 value;                // set by scripts with the target; 1.0 at first
    f32 inner_distance;       // of the hero from the camera point, within which the row does not hold the camera
    f32 radius;               // around the points of the path, in which the row takes over
    f32 minimum_distance;     // from the hero
};
static_assert(sizeof(ScriptedCameraRow) == 36);

/// Makes a table row of every camera path that the level brings.
void scripted_camera_table_build();

/// Switches the first row whose name begins with the text off (0.0) or on.
void scripted_camera_table_set_enabled(Ptr<char> name, f32 value);

/// Lets the first row whose name begins with the text keep its distance from the hero, or not (0.0).
void scripted_camera_table_set_keep_distance(Ptr<char> name, f32 value);

/// Sets how near the camera of a row may come to the hero.
void scripted_camera_table_set_minimum(Ptr<char> name, f32 distance);

/// Sets what the camera of a row looks at, with its float setting and its mode number.
void scripted_camera_table_set_target(Ptr<char> name, Ptr<NamedObject> target, f32 value, f32 mode);

/// Sets the radius in which a row takes over and its inner distance.
void scripted_camera_table_set_range(Ptr<char> name, f32 radius, f32 inner_distance);

/// Makes the first enabled row with a path point near the position current and places its camera point.
bool scripted_camera_table_select(const Vec3& position);

/// Returns what the camera of the current row looks at.
Ptr<NamedObject> scripted_camera_table_get_target();

/// Returns the float setting of the current row.
f64 scripted_camera_table_get_value();

/// Returns the mode number of the current row.
u8 scripted_camera_table_get_mode();

/// Tells whether a position lies outside the current row's distance band or the row is off.
bool scripted_camera_table_is_out_of_band(const Vec3& position);

/// Places the current row's camera point on its path for a position, away from the hero when asked.
void scripted_camera_table_place_point(const Vec3& position);

inline constexpr Array<ScriptedCameraRow, 256> scripted_camera_rows{held<0x3208A8>};
inline constexpr Ptr<Vec4> scripted_camera_point{0x322CAC};
inline constexpr Ptr<u32> scripted_camera_row_count{0x322CC0};

}  // namespace title
