// Lets scripts give, take and test items, cards, tasks and counters.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Writes 1.0 when the hero owns the item kind, else 0.0.
inline constexpr Original<void(f32 item, f32& result), ScriptCommand> script_item_get_owned{0x0004A7A0};

/// Writes 1.0 when the running game was started from a saved game, else 0.0.
inline constexpr Original<void(f32& result), ScriptCommand> script_game_get_resumed{0x0004A7E0};

/// Writes 0.0 when the hero has fewer beans than the number, else 1.0.
inline constexpr Original<void(f32 beans, f32& result), ScriptCommand> script_beans_get_enough{0x0004A810};

/// Takes an inventory item from the hero.
inline constexpr Original<void(f32 item), ScriptCommand> script_item_take{0x0004A850};

/// Gives the hero an inventory item.
inline constexpr Original<void(f32 item), ScriptCommand> script_item_collect{0x0004A870};

/// Gives the hero one collectible card.
inline constexpr Original<void(f32 card), ScriptCommand> script_card_collect{0x0004A890};

/// Gives the hero five collectible cards in argument order.
inline constexpr Original<void(f32 card_1, f32 card_2, f32 card_3, f32 card_4, f32 card_5), ScriptCommand>
    script_card_pack_collect{0x0004A8B0};

/// Sets the game state to 4, the collectibles screen.
inline constexpr Original<void(), ScriptCommand> script_collectibles_state_enter{0x0004B7A0};

/// Opens the collectibles screen's award presentation of a page and entry.
inline constexpr Original<void(s32 page, s32 entry), ScriptCommand> script_award_page_open{0x0004B7B0};

/// Closes the running award presentation.
inline constexpr Original<void(), ScriptCommand> script_award_page_close{0x0004B7D0};

/// Moves the award presentation on with the number.
inline constexpr Original<void(s32 value), ScriptCommand> script_award_page_step{0x0004B7E0};

/// Writes the value of an inventory counter, -1.0 for an unknown one.
inline constexpr Original<void(f32 counter, f32& result), ScriptCommand> script_counter_get{0x0004B800};

/// Writes the stored value of a tracked id.
inline constexpr Original<void(f32 id, f32& result), ScriptCommand> script_tracked_id_get{0x0004B830};

/// Gives the one-time counter reward of that value under that key.
inline constexpr Original<void(f32 key, f32 value), ScriptCommand> script_counter_reward{0x0004B860};

/// Adds to one of the four inventory counters, at most 999.
inline constexpr Original<void(s32 counter, s32 amount), ScriptCommand> script_counter_add{0x0004B890};

/// Takes from one of the four inventory counters, at least 0.
inline constexpr Original<void(s32 counter, s32 amount), ScriptCommand> script_counter_subtract{0x0004B8B0};

/// Shows a counter change on the HUD.
inline constexpr Original<void(s32 change), ScriptCommand> script_counter_show_change{0x0004B8D0};

/// Marks a counter as changed for the HUD.
inline constexpr Original<void(s32 counter), ScriptCommand> script_counter_mark_changed{0x0004B8F0};

/// Adds a task to the task list; the text is not read.
inline constexpr Original<void(s32 task, Ptr<char> unused), ScriptCommand> script_task_add{0x0004B910};

/// Marks an added task as completed.
inline constexpr Original<void(s32 task), ScriptCommand> script_task_complete{0x0004B930};

}  // namespace title
