// Settings of the display and the focus last until the next level, unless a script changes them again.
#include "title/script/commands/script_hud.h"

#include "title/hud/caption_line.h"
#include "title/hud/focus_target.h"
#include "title/hud/health_hud.h"
#include "title/hud/icon_meter_state.h"
#include "title/hud/quest_item_notice.h"
#include "title/hud/run_counter.h"
#include "title/progress/item_award.h"
#include "title/progress/progress_block.h"
#include "title/script/script_command.h"
#include "title/system/case_table.h"
#include "title/system/player_progress.h"

namespace title {

// Script commands for the display, the focus, the captions, and a few entries of the player's
// progress. Most pass their operands straight to the module that owns the setting. The others
// convert between the script's numbers and narrower or differently typed game values. The counting
// challenge is the one part with an order: a script starts it with a mode, may read the count of
// challenges, and gets its result by ending it.
SCRIPT_COMMAND(sub_0004BE60, script_focus_set_height_test);
void script_focus_set_height_test(f32 is_on) {
    focus_target_set_height_test(is_on);
}

SCRIPT_COMMAND(sub_0004BF00, script_focus_set_quick_rebuild);
void script_focus_set_quick_rebuild(f32 is_on) {
    focus_target_set_quick_rebuild(is_on);
}

SCRIPT_COMMAND(sub_0004BF20, script_focus_set_sight_test);
void script_focus_set_sight_test(f32 is_on) {
    focus_target_set_sight_test(is_on);
}

SCRIPT_COMMAND(sub_0004BF40, script_focus_set_height_factor);
void script_focus_set_height_factor(f32 factor) {
    focus_target_set_height_factor(factor);
}

SCRIPT_COMMAND(sub_0004BE80, script_caption_set_speed);
void script_caption_set_speed(f32 speed) {
    caption_line_set_speed(speed);
}

// The language arrives as a float like the speed, and is passed on in that form.
SCRIPT_COMMAND(sub_0004BEA0, script_caption_set_speed_language);
void script_caption_set_speed_language(f32 speed, f32 language) {
    caption_line_set_speed_for_language(speed, language);
}

SCRIPT_COMMAND(sub_0004BEC0, script_caption_set_hold);
void script_caption_set_hold(f32 seconds) {
    caption_line_set_hold(seconds);
}

SCRIPT_COMMAND(sub_0004BEE0, script_caption_set_hold_language);
void script_caption_set_hold_language(f32 seconds, f32 language) {
    caption_line_set_hold_for_language(seconds, language);
}

SCRIPT_COMMAND(sub_0004CA00, script_health_hud_show);
void script_health_hud_show(bool is_shown) {
    health_hud_set_shown(is_shown);
}

SCRIPT_COMMAND(sub_0004C500, script_icon_meter_start);
void script_icon_meter_start(Ptr<ActorRecord> object) {
    icon_meter_state_start(object);
}

// The price is cut to eight bits, so it has to lie between 0 and 255; 300 would arrive as 44.
SCRIPT_COMMAND(sub_0004C4D0, script_item_buy);
void script_item_buy(s32 item, s32 beans) {
    item_buy(Item(item), static_cast<u8>(beans));
}

SCRIPT_COMMAND(sub_0004C6F0, script_quest_item_find);
void script_quest_item_find(s32 item) {
    quest_item_mark_found(item);
}

// Progress words have 16 bits with a sign. Values from -32768 to 32767 arrive unchanged, while
// 40000 would be stored as -25536.
SCRIPT_COMMAND(sub_0004C980, script_progress_word_set);
void script_progress_word_set(s32 index, s32 value) {
    progress_block_set_word(index, static_cast<s16>(value));
}

SCRIPT_COMMAND(sub_0004C7E0, script_counter_run_get);
void script_counter_run_get(f32& result) {
    result = player_progress->challenge_count;
}

/// Places in the game's own code that start the counting challenge in one of its four kinds.
constexpr Ptr<const u32> count_start_cases{0x4C848};

SCRIPT_COMMAND(sub_0004C800, script_counter_run_start);
void script_counter_run_start(s32 mode) {
    constexpr u32 kinds[] = {1, 2, 3, 4};
    // Modes count from 1 and ranks from 0, so mode 2 asks for rank 1. When no kind is found, both
    // variables keep their values and no challenge starts.
    if (const u32* const kind = find_ranked(kinds, count_start_cases, static_cast<u32>(mode) - 1)) {
        *count_is_running = true;
        *count_kind = *kind;
    }
}

// Ending the run and reading its result are one step, so the script has to take the number from
// this call.
SCRIPT_COMMAND(sub_0004C860, script_counter_run_end);
void script_counter_run_end(f32& result) {
    result = static_cast<f32>(run_counter_end());
}

}  // namespace title
