// Lets scripts read and change the saved progress, the task list and the collectibles screen.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Retires the completed tasks and empties the active slots.
inline constexpr Original<void(), ScriptCommand> script_tasks_retire{0x0004C2B0};

/// Shows the task panel.
inline constexpr Original<void(), ScriptCommand> script_task_panel_show{0x0004C2C0};

/// Opens the collectibles screen in state 5.
inline constexpr Original<void(), ScriptCommand> script_collectibles_screen_open{0x0004C570};

/// Puts the two starting spells on their buttons.
inline constexpr Original<void(), ScriptCommand> script_spells_give_starting{0x0004C770};

/// Clears the first inventory slot that holds the item.
inline constexpr Original<void(s32 item), ScriptCommand> script_inventory_remove{0x0004C9A0};

/// Stores the save point number.
inline constexpr Original<void(s32 number), ScriptCommand> script_save_point_set{0x0004C9C0};

/// Writes the save point number.
inline constexpr Original<void(f32& result), ScriptCommand> script_save_point_get{0x0004C9E0};

/// Enters an id in the list of six tracked ids with value 1.
inline constexpr Original<void(s32 id), ScriptCommand> script_tracked_id_add{0x0004CBD0};

/// Stores a value from 0 to 3 for a tracked id.
inline constexpr Original<void(s32 id, s32 value), ScriptCommand> script_tracked_id_set{0x0004CBF0};

/// Opens the paged caption panel at a page up to 6.
inline constexpr Original<void(f32 page), ScriptCommand> script_caption_page_open{0x0004CD10};

/// Shows the award presentation of a card.
inline constexpr Original<void(f32 card), ScriptCommand> script_card_present{0x0004CD30};

/// Raises the page limit of the collectibles screen.
inline constexpr Original<void(), ScriptCommand> script_collectibles_extend_pages{0x0004CD50};

/// Writes the progress byte that the level-script start stores.
inline constexpr Original<void(f32& result), ScriptCommand> script_level_value_get{0x0004D1B0};

/// Writes 1.0 when the hero owns the card, else 0.0.
inline constexpr Original<void(f32 card, f32& result), ScriptCommand> script_card_get_owned{0x0004D640};

}  // namespace title
