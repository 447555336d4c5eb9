// The four counters of the inventory and the copies that the display shows.
#include "title/hud/inventory_counters.h"

#include <algorithm>

#include "title/system/player_progress.h"

namespace title {

constexpr u32 counter_count = std::size(ProgressBlock{}.counters);

GUEST_FUNCTION(sub_00029220, inventory_counter_reset)
void inventory_counter_reset() {
    std::ranges::fill(player_progress->counters, 0);
    std::ranges::fill(items(shown_counters, counter_count), 0);
}

GUEST_FUNCTION(sub_00029640, inventory_counter_mark_changed)
void inventory_counter_mark_changed(u32 counter) {
    if (counter < counter_count) {
        counter_changes[counter] = 1;
    }
}

GUEST_FUNCTION(sub_00029660, inventory_counter_show_change)
void inventory_counter_show_change(s32 change) {
    constexpr f32 display_time = 3;
    *shown_counter_change = change;
    *counter_change_time = display_time;
}

GUEST_FUNCTION(sub_00029690, inventory_counter_add)
void inventory_counter_add(s32 amount, u32 counter) {
    constexpr s32 greatest = 999;
    if (amount > 0 && counter < counter_count) {
        s32& value = player_progress->counters[counter];
        value = std::min(value + std::min(amount, greatest), greatest);
    }
}

GUEST_FUNCTION(sub_000296F0, inventory_counter_subtract)
void inventory_counter_subtract(s32 amount, u32 counter) {
    if (amount > 0 && counter < counter_count) {
        s32& value = player_progress->counters[counter];
        value = std::max(value - amount, 0);
    }
}

GUEST_FUNCTION(sub_000296D0, inventory_counter_get)
s32 inventory_counter_get(u32 counter) {
    return counter < counter_count ? player_progress->counters[counter] : -1;
}

GUEST_FUNCTION(sub_00029720, inventory_counter_get_shown)
s32 inventory_counter_get_shown(u32 counter) {
    return counter < counter_count ? shown_counters[counter] : -1;
}

}  // namespace title
