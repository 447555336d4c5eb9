// Lets scripts give, take and test items, cards, tasks and counters.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Writes 1.0 when the hero owns the item kind, else 0.0.
void script_item_get_owned(f32 item, f32& result);

/// Writes 1.0 when the running game was started from a saved game, else 0.0.
void script_game_get_resumed(f32& result);

/// Writes 0.0 when the hero has fewer beans than the number, else 1.0.
void script_beans_get_enough(f32 beans, f32& result);

/// Takes an inventory item from the hero.
void script_item_take(f32 item);

/// Gives the hero an inventory item.
void script_item_collect(f32 item);

/// Gives the hero one collectible card.
void script_card_collect(f32 card);

/// Gives the hero five collectible cards in argument order.
void script_card_pack_collect(f32 card_1, f32 card_2, f32 card_3, f32 card_4, f32 card_5);

/// Opens the collectibles screen.
bool script_collectibles_state_enter();

/// Opens the collectibles screen's award presentation of a page and entry.
bool script_award_page_open(s32 page, s32 entry);

/// Closes the running award presentation.
void script_award_page_close();

/// Moves the award presentation on with the number.
void script_award_page_step(s32 entry);

/// Writes the value of an inventory counter, -1.0 for an unknown one.
void script_counter_get(f32 counter, f32& result);

/// Writes the stored value of a tracked id.
void script_tracked_id_get(f32 id, f32& result);

/// Gives the one-time counter reward of that value under that key.
void script_counter_reward(f32 key, f32 value);

/// Adds to one of the four inventory counters, at most 999.
void script_counter_add(s32 counter, s32 amount);

/// Takes from one of the four inventory counters, at least 0.
void script_counter_subtract(s32 counter, s32 amount);

/// Shows a counter change on the HUD.
void script_counter_show_change(s32 change);

/// Marks a counter as changed for the HUD.
void script_counter_mark_changed(s32 counter);

/// Adds a task to the task list; the text is not read.
void script_task_add(s32 task, Ptr<char>);

/// Marks an added task as completed.
void script_task_complete(s32 task);

}  // namespace title
