// Describes each setting as a row with label, value, steps, default and help line. The overlay and the game's own menus
// show the same rows, and change settings only through them.
#pragma once

#include <span>
#include <string>

#include "guest/types.h"

namespace app::rows {

enum class Kind : u8 { heading, setting, key_bindings, button_map };

struct Choice {
    u32 value;
    const char* label;
};

/// What a setting can be: on or off, one of some choices, or a number that goes in steps.
struct Values {
    std::span<const Choice> choices = {};
    s32 least = 0, most = 0, step = 0;
    const char* suffix = "";     // behind the number
    const char* zero = nullptr;  // in place of the number 0
};

struct Row {
    static constexpr u16 no_setting = 0xFFFF;

    const char* label;
    u16 setting;  // its offset in Settings
    Values values;
    bool is_in_game;             // also shown in the game's own menus, if they have its page
    const char* help = nullptr;  // a line that explains it
    Kind kind = Kind::setting;
};

inline constexpr u32 page_count = 7;

/// The rows of a page, and its name; empty for a page that is not there.
std::span<const Row> rows_of(u32 page);
const char* page_name(u32 page);

/// The value as the player reads it.
std::string value_text(const Row& row);

/// Takes the next value, or the one before when `delta` is negative, and saves it. It takes effect at once.
void take_step(const Row& row, s32 delta);

/// Whether the window or the display's mode follows a step. Until a display has changed, which can take a second,
/// nobody hears that a key was let go.
bool changes_display(const Row& row);

/// Puts all rows of a page back to what they are at first.
void set_defaults(u32 page);

/// Whether the row makes sense with the other settings: if not it is left out (is_shown) or greyed out (is_enabled).
bool is_shown(const Row& row);
bool is_enabled(const Row& row);

/// A line that explains the row; null for none.
const char* help_line(const Row& row);

// The same rows for the settings pages in the game's own menus: 0 gameplay, 1 graphics, 2 controls. `index` counts the
// rows that are shown there. All may be called by any thread.

u32 game_row_count(u32 page);
const char* game_row_label(u32 page, u32 index);

/// At most 47 characters, which last until the next call.
const char* game_row_value(u32 page, u32 index);

/// A line that explains the row; null for none.
const char* game_row_help(u32 page, u32 index);
void game_row_step(u32 page, u32 index, s32 delta);

}  // namespace app::rows
