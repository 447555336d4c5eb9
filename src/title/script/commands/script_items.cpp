// Numbers of items and cards come from scripts with a fraction now and then: they are rounded down.
#include "title/script/commands/script_items.h"

#include "title/hero/hurt/knock_down.h"
#include "title/hud/inventory_counters.h"
#include "title/maths/scalar_math.h"
#include "title/menus/collectibles/collectibles_screen_opening.h"
#include "title/menus/collectibles/presentation_player.h"
#include "title/menus/frontend_state.h"
#include "title/progress/card_award.h"
#include "title/progress/item_award.h"
#include "title/progress/progress_block.h"
#include "title/progress/task_list.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"

namespace title {

// Passes script requests on to the inventory, card, task, counter and collectibles code. Commands
// that answer a question write a number through their result reference, where a true test becomes
// 1.0 and a false one 0.0. The two that open the collectibles screen return false without acting
// while the hero is being brought back, so the script has to ask again, and true once the request
// is made.
SCRIPT_COMMAND(sub_0004A7A0, script_item_get_owned);
void script_item_get_owned(f32 item, f32& result) {
    result = item_is_owned(Item(math_floor_to_int(item)));
}

SCRIPT_COMMAND(sub_0004A7E0, script_game_get_resumed);
void script_game_get_resumed(f32& result) {
    result = *game_was_resumed.as<const u8>() == 1;  // other numbers don't count
}

SCRIPT_COMMAND(sub_0004A810, script_beans_get_enough);
void script_beans_get_enough(f32 beans, f32& result) {
    // A threshold of 2.9 becomes 2, so two beans are enough. It is also narrowed to 16 bits and
    // keeps its value only from -32768 to 32767.
    result = player_progress->bean_count >= static_cast<s16>(math_floor_to_int(beans));
}

SCRIPT_COMMAND(sub_0004A850, script_item_take);
void script_item_take(f32 item) {
    item_use_up(static_cast<u16>(math_floor_to_int(item)));
}

SCRIPT_COMMAND(sub_0004A870, script_item_collect);
void script_item_collect(f32 item) {
    item_award(Item(math_floor_to_int(item)));
}

SCRIPT_COMMAND(sub_0004A890, script_card_collect);
void script_card_collect(f32 card) {
    // The number passes through 16 signed bits before it is widened, so 70000 would arrive as
    // 4464, while numbers up to 32767 stay as they are.
    card_award(static_cast<u32>(static_cast<s16>(math_floor_to_int(card))));
}

SCRIPT_COMMAND(sub_0004A8B0, script_card_pack_collect);
void script_card_pack_collect(f32 card_1, f32 card_2, f32 card_3, f32 card_4, f32 card_5) {
    // Unlike the single card, these numbers are not narrowed to 16 bits on the way.
    const auto number = [](f32 card) { return static_cast<u32>(math_floor_to_int(card)); };
    card_award_five(number(card_1), number(card_2), number(card_3), number(card_4), number(card_5));
}

SCRIPT_COMMAND(sub_0004B7A0, script_collectibles_state_enter);
bool script_collectibles_state_enter() {
    if (hero_is_brought_back()) {
        return false;
    }
    game_state_set(GameState::collectibles);
    return true;
}

SCRIPT_COMMAND(sub_0004B7B0, script_award_page_open);
bool script_award_page_open(s32 page, s32 entry) {
    if (hero_is_brought_back()) {
        return false;
    }
    collectibles_screen_open_presentation(static_cast<u32>(page), entry);
    return true;
}

SCRIPT_COMMAND(sub_0004B7D0, script_award_page_close);
void script_award_page_close() {
    collectibles_screen_close();
}

SCRIPT_COMMAND(sub_0004B7E0, script_award_page_step);
void script_award_page_step(s32 entry) {
    presentation_player_show_entry(entry);
}

SCRIPT_COMMAND(sub_0004B800, script_counter_get);
void script_counter_get(f32 counter, f32& result) {
    result = static_cast<f32>(inventory_counter_get(static_cast<u32>(math_floor_to_int(counter))));
}

SCRIPT_COMMAND(sub_0004B830, script_tracked_id_get);
void script_tracked_id_get(f32 id, f32& result) {
    const auto& states = player_progress->tracked_states;
    // A negative id turns into a huge unsigned index, so the one bounds test below covers both
    // ends: -0.5 rounds down to -1, becomes 4294967295 and yields 0.
    const u32 index = static_cast<u32>(math_floor_to_int(id));
    result = index < std::size(states) ? states[index] : 0;
}

SCRIPT_COMMAND(sub_0004B860, script_counter_reward);
void script_counter_reward(f32 key, f32 value) {
    const s32 word = math_floor_to_int(key);
    // The key is tested while still signed, so both negative keys and those from
    // progress_word_count upwards are dropped without a reward.
    if (word >= 0 && word < progress_word_count) {
        inventory_counter_grant_reward(word, math_floor_to_int(value));
    }
}

SCRIPT_COMMAND(sub_0004B890, script_counter_add);
void script_counter_add(s32 counter, s32 amount) {
    // Scripts name the counter first, but the inventory function takes the amount first. Both are
    // integers, so the compiler would not notice a swap.
    inventory_counter_add(amount, static_cast<u32>(counter));
}

SCRIPT_COMMAND(sub_0004B8B0, script_counter_subtract);
void script_counter_subtract(s32 counter, s32 amount) {
    inventory_counter_subtract(amount, static_cast<u32>(counter));
}

SCRIPT_COMMAND(sub_0004B8D0, script_counter_show_change);
void script_counter_show_change(s32 change) {
    inventory_counter_show_change(change);
}

SCRIPT_COMMAND(sub_0004B8F0, script_counter_mark_changed);
void script_counter_mark_changed(s32 counter) {
    inventory_counter_mark_changed(static_cast<u32>(counter));
}

SCRIPT_COMMAND(sub_0004B910, script_task_add);
void script_task_add(s32 task, Ptr<char>) {
    // Only the low 16 bits of the task number are kept, here and on completion, so both commands
    // refer to the same entry.
    task_list_add(static_cast<u16>(task));
}

SCRIPT_COMMAND(sub_0004B930, script_task_complete);
void script_task_complete(s32 task) {
    task_list_complete(static_cast<u16>(task));
}

}  // namespace title
