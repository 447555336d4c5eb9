// The four counters of the inventory and the copies that the display shows.
#include "title/hud/inventory_counters.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/maths/random_numbers.h"
#include "title/system/player_progress.h"

namespace title {

// Keeps the inventory counters between 0 and 999 and pays rewards into them. The true values lie
// in the player's progress, while the shown copies and change marks are separate, so adding or
// subtracting here leaves the display to follow by itself.
constexpr u32 counter_count = std::size(ProgressBlock{}.counters);

GUEST_FUNCTION(sub_00029220, inventory_counter_reset);
void inventory_counter_reset() {
    std::ranges::fill(player_progress->counters, 0);
    std::ranges::fill(shown_counters.first(counter_count), 0);
}

GUEST_FUNCTION(sub_00029640, inventory_counter_mark_changed);
void inventory_counter_mark_changed(u32 counter) {
    // The number is unsigned, so a negative one arrives as a huge one and is turned away here too.
    if (counter < counter_count) {
        counter_changes[counter] = 1;
    }
}

GUEST_FUNCTION(sub_00029660, inventory_counter_show_change);
void inventory_counter_show_change(s32 change) {
    constexpr f32 display_time = 3;
    *shown_counter_change = change;
    *counter_change_time = display_time;
}

GUEST_FUNCTION(sub_00029690, inventory_counter_add);
void inventory_counter_add(s32 amount, u32 counter) {
    constexpr s32 greatest = 999;
    if (amount > 0 && counter < counter_count) {
        s32& value = player_progress->counters[counter];
        // The amount is cut to 999 before the sum, which therefore cannot overflow: 990 and 5000
        // make 1989, then 999.
        value = std::min(value + std::min(amount, greatest), greatest);
    }
}

GUEST_FUNCTION(sub_000296F0, inventory_counter_subtract);
void inventory_counter_subtract(s32 amount, u32 counter) {
    if (amount > 0 && counter < counter_count) {
        s32& value = player_progress->counters[counter];
        // Taking 8 from 5 gives -3, which is stored as 0.
        value = std::max(value - amount, 0);
    }
}

GUEST_FUNCTION(sub_000296D0, inventory_counter_get);
s32 inventory_counter_get(u32 counter) {
    return counter < counter_count ? player_progress->counters[counter] : -1;
}

GUEST_FUNCTION(sub_00029720, inventory_counter_get_shown);
s32 inventory_counter_get_shown(u32 counter) {
    return counter < counter_count ? shown_counters[counter] : -1;
}

/// A key gives its reward once. Higher values give more: to the first counter a fixed amount, to the others up to that.
static void grant_reward(s32 key, s32 value) {
    // The amounts are written in the game's own code.
    constexpr struct { s32 last_value, amount; } tiers[] = {{5, 1}, {10, 2}, {20, 4}, {30, 8}, {40, 16}};
    auto& used_keys = player_progress->reward_keys;
    // A refused reward leaves its key unused, so a later call with a valid value can still pay it.
    if (key < 0 || key >= static_cast<s32>(std::size(used_keys)) || used_keys[key] || value < 1) {
        return;
    }
    for (const auto& tier : tiers) {
        // The first tier that reaches the value counts: 12 passes 5 and 10 and stops at 20, for an
        // amount of 4. A value above 40 finds no tier, and its key stays unused.
        if (value <= tier.last_value) {
            used_keys[key] = static_cast<s16>(value);
            inventory_counter_add(tier.amount, 0);
            for (u32 counter = 1; counter < counter_count; ++counter) {
                // The remainder by amount + 1 can be the amount itself: a tier of 4 gives 0 to 4.
                inventory_counter_add(static_cast<s32>(random_u32() % (tier.amount + 1)), counter);
            }
            return;
        }
    }
}
GUEST_SUBSTITUTE(sub_0002A0B0, grant_reward);

}  // namespace title
