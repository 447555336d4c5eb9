// Lets scripts read and change the saved progress, the task list and the collectibles screen.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Takes the completed tasks off the list, which is empty then.
void script_tasks_retire();

/// Shows the task panel.
void script_task_panel_show();

/// Opens the collectibles screen at the tasks.
bool script_collectibles_screen_open();

/// Puts the two starting spells on their buttons.
void script_spells_give_starting();

/// Takes an item out of the inventory.
void script_inventory_remove(s32 item);

/// Notes the number of the point from which a saved game goes on.
void script_save_point_set(s32 number);

/// Tells that number.
void script_save_point_get(f32& result);

/// Enters an id in the list of six tracked ids with value 1.
void script_tracked_id_add(s32 id);

/// Stores a value from 0 to 3 for a tracked id.
void script_tracked_id_set(s32 id, s32 value);

/// Opens the paged caption panel at a page up to 6.
bool script_caption_page_open(f32 page);

/// Shows the award presentation of a card.
bool script_card_present(f32 card);

/// Raises the page limit of the collectibles screen.
void script_collectibles_extend_pages();

/// Tells the number that the start of the level's scripts has noted.
void script_level_value_get(f32& result);

/// Writes 1.0 when the hero owns the card, else 0.0.
void script_card_get_owned(f32 card, f32& result);

}  // namespace title
