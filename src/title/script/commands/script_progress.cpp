// What scripts change here is stored with the game.
#include "title/script/commands/script_progress.h"

#include "title/hero/hurt/knock_down.h"
#include "title/hud/caption_panel.h"
#include "title/maths/scalar_math.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/menus/collectibles/collectibles_screen_opening.h"
#include "title/progress/progress_block.h"
#include "title/progress/task_list.h"
#include "title/system/player_progress.h"

namespace title {

// Connects scripts with the player's progress and with the screens and panels that show it. Some
// values are read or written directly in player_progress, others go through the progress block,
// which the commands call only after they have checked or converted the script's numbers. Commands
// that open a screen first ask whether the hero is being brought back, and return false as long as
// he is, so that the script tries again later.
SCRIPT_COMMAND(sub_0004C2B0, script_tasks_retire);
void script_tasks_retire() {
    task_list_retire();
}

SCRIPT_COMMAND(sub_0004C2C0, script_task_panel_show);
void script_task_panel_show() {
    task_list_raise_panel();
}

SCRIPT_COMMAND(sub_0004C570, script_collectibles_screen_open);
bool script_collectibles_screen_open() {
    if (hero_is_brought_back()) {
        return false;
    }
    // The state is set after this call, so that the tasks have the last word over whatever opening
    // the screen sets.
    collectibles_screen_open();
    *collectibles_state = CollectiblesState::tasks;
    return true;
}

SCRIPT_COMMAND(sub_0004C770, script_spells_give_starting);
void script_spells_give_starting() {
    // The spells are set before the props are refreshed, so that the props can follow the new
    // choice.
    progress_block_set_starting_spells();
    progress_block_refresh_spell_props();
}

SCRIPT_COMMAND(sub_0004C9A0, script_inventory_remove);
void script_inventory_remove(s32 item) {
    progress_block_use_inventory_entry(item);
}

SCRIPT_COMMAND(sub_0004C9C0, script_save_point_set);
void script_save_point_set(s32 number) {
    player_progress->save_point = number;
}

SCRIPT_COMMAND(sub_0004C9E0, script_save_point_get);
void script_save_point_get(f32& result) {
    // Scripts get their results as f32, which holds whole numbers exactly up to 16777216.
    result = static_cast<f32>(player_progress->save_point);
}

/// The list has as many places as there are ids.
static bool is_tracked_id(s32 id) {
    // Ids count from 1. With six places, 1 to 6 pass while 0 and 7 are refused. The size is cast
    // to a signed number so that a negative id is not compared as a huge one.
    return id >= 1 && id <= static_cast<s32>(std::size(player_progress->tracked_ids));
}

SCRIPT_COMMAND(sub_0004CBD0, script_tracked_id_add);
void script_tracked_id_add(s32 id) {
    if (is_tracked_id(id)) {
        progress_block_add_tracked_entry(id);
    }
}

SCRIPT_COMMAND(sub_0004CBF0, script_tracked_id_set);
void script_tracked_id_set(s32 id, s32 value) {
    if (is_tracked_id(id)) {
        // An id out of range is ignored, so nothing is written outside the list.
        progress_block_set_tracked_state(id, static_cast<u32>(value));
    }
}

SCRIPT_COMMAND(sub_0004CD10, script_caption_page_open);
bool script_caption_page_open(f32 page) {
    if (hero_is_brought_back()) {
        return false;
    }
    // The page comes as f32 and is rounded down, so 2.9 opens page 2.
    caption_panel_open(static_cast<s16>(math_floor_to_int(page)));
    return true;
}

SCRIPT_COMMAND(sub_0004CD30, script_card_present);
bool script_card_present(f32 card) {
    if (hero_is_brought_back()) {
        return false;
    }
    collectibles_screen_show_card(static_cast<s16>(math_floor_to_int(card)));
    return true;
}

SCRIPT_COMMAND(sub_0004CD50, script_collectibles_extend_pages);
void script_collectibles_extend_pages() {
    player_progress->has_extended_pages = 1;
}

SCRIPT_COMMAND(sub_0004D1B0, script_level_value_get);
void script_level_value_get(f32& result) {
    result = player_progress->level_value;
}

SCRIPT_COMMAND(sub_0004D640, script_card_get_owned);
void script_card_get_owned(f32 card, f32& result) {
    // The card is rounded down like the others. The bool becomes 1.0 or 0.0 when it is stored in
    // the result.
    result = progress_block_is_card_owned(static_cast<u32>(static_cast<s16>(math_floor_to_int(card))));
}

}  // namespace title
