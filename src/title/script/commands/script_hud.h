// Lets scripts set the on-screen widgets, the focus selection and purchases.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Switches the height test of the focus selection on or off.
inline constexpr Original<void(f32 is_on), ScriptCommand> script_focus_set_height_test{0x0004BE60};

/// Sets the scroll speed of the caption line.
inline constexpr Original<void(f32 speed), ScriptCommand> script_caption_set_speed{0x0004BE80};

/// Sets the scroll speed of the caption line for one voice language only.
inline constexpr Original<void(f32 speed, s32 language), ScriptCommand> script_caption_set_speed_language{0x0004BEA0};

/// Sets the hold time of the caption line from now.
inline constexpr Original<void(f32 seconds), ScriptCommand> script_caption_set_hold{0x0004BEC0};

/// Sets the hold time of the caption line for one voice language only.
inline constexpr Original<void(f32 seconds, s32 language), ScriptCommand> script_caption_set_hold_language{0x0004BEE0};

/// Switches the quick rebuild of the focus selection on or off.
inline constexpr Original<void(f32 is_on), ScriptCommand> script_focus_set_quick_rebuild{0x0004BF00};

/// Switches the sight test of the focus selection on or off.
inline constexpr Original<void(f32 is_on), ScriptCommand> script_focus_set_sight_test{0x0004BF20};

/// Stores the height factor of the focus selection.
inline constexpr Original<void(f32 factor), ScriptCommand> script_focus_set_height_factor{0x0004BF40};

/// Buys an item for beans or shows a refusal.
inline constexpr Original<void(s32 item, s32 beans), ScriptCommand> script_item_buy{0x0004C4D0};

/// Shows timed icon 5 and restarts the object's meter.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_icon_meter_start{0x0004C500};

/// Marks a quest item as found and shows its notice.
inline constexpr Original<void(s32 item), ScriptCommand> script_quest_item_find{0x0004C6F0};

/// Writes the present count of the counting challenge.
inline constexpr Original<void(f32& result), ScriptCommand> script_counter_run_get{0x0004C7E0};

/// Starts the counting challenge in mode 1 to 4.
inline constexpr Original<void(s32 mode), ScriptCommand> script_counter_run_start{0x0004C800};

/// Ends the counting challenge, keeps the best count and writes the count.
inline constexpr Original<void(f32& result), ScriptCommand> script_counter_run_end{0x0004C860};

/// Stores a 16-bit progress word by index.
inline constexpr Original<void(s32 index, s32 value), ScriptCommand> script_progress_word_set{0x0004C980};

/// Shows (non-zero) or hides the health HUD.
inline constexpr Original<void(bool is_shown), ScriptCommand> script_health_hud_show{0x0004CA00};

}  // namespace title
