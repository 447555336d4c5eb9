// Which state does what stands in tables of the image.
#include "title/game/top_level_state.h"

#include "guest/unhooked.h"
#include "title/levels/level_state.h"
#include "title/menus/credits_roll.h"
#include "title/menus/frontend_state.h"
#include "title/menus/opening_sequence.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

constexpr u32 state_count = 75;
constexpr u32 own_step = 0x149500;  // the game's own code for all this

/// In the game's image, the tables lead to places within its own code. This is what happens there.
struct OwnCase {
    Callback<void()> exit, enter, run;
};

bool is_own_case(Callback<void()> action) {
    constexpr u32 end = 0x149740;
    return action.address >= own_step && action.address < end;
}

std::span<const OwnCase> own_cases() {
    static const OwnCase cases[] = {
        {opening_sequence_exit, opening_sequence_enter, opening_sequence_update},
        {nullptr, nullptr, opening_sequence_update_movie},
        {frontend_state_exit, frontend_state_enter, frontend_state_update},
        {credits_roll_exit, credits_roll_enter, credits_roll_update},
        {level_state_exit, Callback<void()>{level_state_enter.address}, level_state_frame},
        {},
    };
    return cases;
}

/// Whether an image whose tables lead there has its cases in that order, as far as some states with known actions tell.
bool has_known_order() {
    constexpr std::pair<Level, u8> known_states[] = {{Levels::opening, 0}, {Levels::frontend, 2}, {Levels::day_0, 4}};
    return !is_own_case(*state_run_actions) || std::ranges::all_of(known_states, [](const auto& known) {
        const u32 state = known.first - 1;
        return state_exits[state] == known.second && state_enters[state] == known.second &&
               state_runs[state] == known.second;
    });
}

Callback<void()> action_of(Level state, Ptr<const u8> cases, Ptr<const Callback<void()>> actions,
                           Callback<void()> OwnCase::*own_action) {
    if (state - 1 >= state_count || cases[state - 1] >= own_cases().size()) {
        return nullptr;
    }
    const Callback<void()> action = actions[cases[state - 1]];
    return is_own_case(action) ? own_cases()[cases[state - 1]].*own_action : action;
}

void run(Callback<void()> action) {
    if (action) {
        action();
    }
}

void change_state(Level old_state, Level new_state) {
    run(action_of(old_state, state_exits, state_exit_actions, &OwnCase::exit));
    *heap_use_at_change_before = *heap_use_at_change;
    *heap_use_at_change = (*default_heap)->bytes_in_use;
    *current_level = new_state;

    const Callback<void()> enter = action_of(new_state, state_enters, state_enter_actions, &OwnCase::enter);
    if (enter.address == level_state_enter.address) {
        level_state_enter(level_names[new_state], empty_text);
    } else {
        run(enter);
    }
}

}  // namespace

void top_level_state_step_unhooked() {
    if (!has_known_order()) {
        return Unhooked<void()>{own_step}();
    }
    const Level old_state = *current_level;
    if (*requested_level != old_state) {
        change_state(old_state, *requested_level);
    }
    if (const Callback<void()> action = action_of(*current_level, state_runs, state_run_actions, &OwnCase::run)) {
        action();
    } else if (old_state != *current_level) {
        *requested_level = old_state;  // a state that only passes by
    }
}

}  // namespace title
