// Lets scripts set the on-screen widgets, the focus selection and purchases.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Switches the height test of the focus selection on or off.
void script_focus_set_height_test(f32 is_on);

/// Sets the scroll speed of the caption line.
void script_caption_set_speed(f32 speed);

/// Sets the scroll speed of the caption line for one voice language only.
void script_caption_set_speed_language(f32 speed, f32 language);

/// Sets the hold time of the caption line from now.
void script_caption_set_hold(f32 seconds);

/// Sets the hold time of the caption line for one voice language only.
void script_caption_set_hold_language(f32 seconds, f32 language);

/// Switches the quick rebuild of the focus selection on or off.
void script_focus_set_quick_rebuild(f32 is_on);

/// Switches the sight test of the focus selection on or off.
void script_focus_set_sight_test(f32 is_on);

/// Stores the height factor of the focus selection.
void script_focus_set_height_factor(f32 factor);

/// Buys an item for beans or shows a refusal.
void script_item_buy(s32 item, s32 beans);

/// Shows timed icon 5 and restarts the object's meter.
void script_icon_meter_start(Ptr<ActorRecord> object);

/// Marks a quest item as found and shows its notice.
void script_quest_item_find(s32 item);

/// Writes the present count of the counting challenge.
void script_counter_run_get(f32& result);

/// Starts the counting challenge in mode 1 to 4.
void script_counter_run_start(s32 mode);

/// Ends the counting challenge, keeps the best count and writes the count.
void script_counter_run_end(f32& result);

/// Stores one of the numbers that scripts and rewards write.
void script_progress_word_set(s32 index, s32 value);

/// Shows (non-zero) or hides the health HUD.
void script_health_hud_show(bool is_shown);

}  // namespace title
