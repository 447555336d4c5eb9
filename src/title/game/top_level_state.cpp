// Which state does what stands in tables of the image.
//
// The game runs its own code for this, into which its tables lead. What stands here is for other titles.
#include "title/game/top_level_state.h"

#include "guest/substitute.h"
#include "title/levels/level_state.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

constexpr u32 state_count = 75, action_count = 6;

bool is_known(Level state) {
    return state - 1 < state_count;
}

Callback<void()> action_of(Level state, Ptr<const u8> cases, Ptr<const Callback<void()>> actions) {
    return is_known(state) && cases[state - 1] < action_count ? actions[cases[state - 1]] : nullptr;
}

constexpr Ptr<u32> heap_use_at_change_before{0x356CD8};
constexpr Ptr<u32> heap_use_at_change{0x356CDC};  // bytes in use when the level last changed

void change_state(Level old_state, Level new_state) {
    if (const auto exit = action_of(old_state, state_exits, state_exit_actions)) {
        exit();
    }
    *heap_use_at_change_before = *heap_use_at_change;
    *heap_use_at_change = (*default_heap)->bytes_in_use;
    *current_level = new_state;

    const Callback<void()> enter = action_of(new_state, state_enters, state_enter_actions);
    if (enter.address == level_state_enter.address) {
        level_state_enter(level_names[new_state], empty_text);
    } else if (enter) {
        enter();
    }
}

void step() {
    const Level old_state = *current_level;
    if (*requested_level != old_state) {
        change_state(old_state, *requested_level);
    }
    if (const Callback<void()> run = action_of(*current_level, state_runs, state_run_actions)) {
        run();
    } else if (is_known(*current_level) && old_state != *current_level) {
        *requested_level = old_state;  // a state that only passes by
    }
}
GUEST_SUBSTITUTE(sub_00149500, step);

}  // namespace

}  // namespace title
