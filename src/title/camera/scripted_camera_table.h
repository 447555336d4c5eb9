// Turns the camera paths of a level into places where the camera leaves the hero's back, and lets scripts tune them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Place where the camera leaves the hero's back.
struct ScriptedCameraRow {
    Ptr<TypePath> path;
    bool is_enabled;
    bool keeps_distance;      // the camera point stays minimum_distance away from the hero
    Ptr<char> name;           // that of the path
    Ptr<ActorRecord> target;  // looked at; the hero at first
    u8 mode;                  // set by scripts with the target
    f32 value;                // set by scripts with the target; 1.0 at first
    f32 inner_distance;       // of the hero from the camera point, within which the row does not hold the camera
    f32 radius;               // around the points of the path, in which the row takes over
    f32 minimum_distance;     // from the hero
};
static_assert(sizeof(ScriptedCameraRow) == 36);

inline constexpr Ptr<ScriptedCameraRow> scripted_camera_rows{0x3208A8};  // 256 entries
inline constexpr Ptr<f32> scripted_camera_parameter{0x322CA8};           // place on the current row's path
inline constexpr Ptr<Vec4> scripted_camera_point{0x322CAC};
inline constexpr Ptr<u32> current_camera_row{0x322CBC};
inline constexpr Ptr<u32> scripted_camera_row_count{0x322CC0};

/// Four letters; paths whose names begin with them become scripted cameras.
inline constexpr Ptr<char> camera_prefix{0x1FAF38};

/// Makes a table row of every camera path that the level brings.
inline constexpr Original<void()> scripted_camera_table_build{0x00019BC0};

/// Second entry of the table builder; nothing calls it.
inline constexpr Original<void()> scripted_camera_table_build_entry{0x00019D00};

/// Switches the first row whose name begins with the text off (0.0) or on.
inline constexpr Original<void(Ptr<char> name, f32 value)> scripted_camera_table_set_enabled{0x00019D10};

/// Lets the first row whose name begins with the text keep its distance from the hero, or not (0.0).
inline constexpr Original<void(Ptr<char> name, f32 value)> scripted_camera_table_set_keep_distance{0x00019D90};

/// Sets how near the camera of a row may come to the hero.
inline constexpr Original<void(Ptr<char> name, f32 distance)> scripted_camera_table_set_minimum{0x00019E10};

/// Sets what the camera of a row looks at, with its float setting and its mode number.
inline constexpr Original<void(Ptr<char> name, Ptr<ActorRecord> target, f32 value, f32 mode)>
    scripted_camera_table_set_target{0x00019E80};

/// Sets the radius in which a row takes over and its inner distance.
inline constexpr Original<void(Ptr<char> name, f32 radius, f32 inner_distance)> scripted_camera_table_set_range{
    0x00019F00};

/// Makes the first enabled row with a path point near the position current and places its camera point.
inline constexpr Original<bool(const Vec4& position)> scripted_camera_table_select{0x00019F80};

/// Returns what the camera of the current row looks at.
inline constexpr Original<Ptr<ActorRecord>()> scripted_camera_table_get_target{0x0001A040};

/// Returns the float setting of the current row.
inline constexpr Original<f64()> scripted_camera_table_get_value{0x0001A050};

/// Returns the mode number of the current row.
inline constexpr Original<u8()> scripted_camera_table_get_mode{0x0001A060};

/// Tells whether a position lies outside the current row's distance band or the row is off.
inline constexpr Original<bool(const Vec4& position)> scripted_camera_table_is_out_of_band{0x0001A070};

/// Places the current row's camera point on its path for a position, away from the hero when asked.
inline constexpr Original<void(const Vec4& position)> scripted_camera_table_place_point{0x0001A0E0};

}  // namespace title
