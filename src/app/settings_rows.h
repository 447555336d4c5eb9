// Describes each setting as a row with label, value, steps, default and help line. The overlay and the game's own menus
// show the same rows, and change settings only through them.
#pragma once

#include <span>
#include <string>

#include "guest/types.h"

namespace app::rows {

enum class Kind : u8 { heading, setting, key_bindings, button_map };

enum class Id : s8 {
    none = -1,
    display_mode,
    resolution,
    aspect,
    frame_rate,
    vsync,
    field_of_view,
    internal_height,
    render_scale,
    max_render_height,
    msaa,
    smaa,
    anisotropic_filtering,
    brightness,
    contrast,
    bloom,
    bloom_strength,
    sharpen,
    fps_counter,
    speakers,
    keyboard_mouse,
    mouse_sensitivity,
    mouse_invert_y,
    move_mode,
    pace_sneak,
    pace_walk,
    controller,
    background_input,
    deadzone_left,
    sensitivity_left,
    deadzone_right,
    sensitivity_right,
    invert_camera_x,
    invert_camera_y,
    pad_sneak,
    vibration,
    vibration_strength,
    cutscene_skip,
    intro_skip,
    cutscene_bars,
    colorblind,
    colorblind_strength,
    bean_names,
    debug_logs,
    count,
};

struct Row {
    Kind kind;
    Id id;  // of a setting
    const char* label;
    bool in_game;  // also shown in the game's own menus, if they have its page
};

inline constexpr u32 page_count = 7;

/// The rows of a page, and its name; empty for a page that is not there.
std::span<const Row> Page(u32 page);
const char* PageName(u32 page);

/// The value as the player reads it.
std::string Value(const Row& row);

/// Takes the next value, or the one before when `delta` is negative, and saves it. It takes effect at once.
void Step(const Row& row, s32 delta);

/// Puts all rows of a page back to what they are at first.
void Defaults(u32 page);

/// Whether the row makes sense with the other settings: if not it is left out (Shown) or greyed out (Enabled).
bool Shown(const Row& row);
bool Enabled(const Row& row);

/// A line that explains the row; null for none.
const char* Note(const Row& row);

}  // namespace app::rows

// The same rows for the settings pages in the game's own menus: 0 gameplay, 1 graphics, 2 controls. `index` counts the
// rows that are shown there. All may be called by any thread.

u32 app_PageOptionCount(u32 page);
const char* app_PageOptionLabel(u32 page, u32 index);

/// At most 47 characters, which last until the next call.
const char* app_PageOptionValue(u32 page, u32 index);

/// A line that explains the row; null for none.
const char* app_PageOptionNote(u32 page, u32 index);
void app_PageOptionStep(u32 page, u32 index, s32 delta);
