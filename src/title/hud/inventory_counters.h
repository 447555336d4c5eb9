// The four counters of the inventory, their rewards and their display.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Sets the four inventory counters and their shown copies to 0.
void inventory_counter_reset();

/// Has the inventory page opened and closed with its room, except in cutscene levels.
void inventory_hud_register_rooms();

/// Marks one of the four counters as changed.
void inventory_counter_mark_changed(u32 counter);

/// Shows a change of a counter for a short time.
void inventory_counter_show_change(s32 change);

/// Adds a positive amount to a counter, up to 999.
void inventory_counter_add(s32 amount, u32 counter);

/// Returns a counter, or -1 for a number outside 0 to 3.
s32 inventory_counter_get(u32 counter);

/// Takes a positive amount off a counter, down to 0.
void inventory_counter_subtract(s32 amount, u32 counter);

/// Returns the copy of a counter that the HUD shows, or -1 for a number outside 0 to 3.
s32 inventory_counter_get_shown(u32 counter);

/// Gives the counters a one-time reward whose size follows the value; a key that was used before gives nothing.
inline constexpr Original<void(s32 key, s32 value)> inventory_counter_grant_reward{0x0002A0B0};

inline constexpr Array<u8, 4> counter_changes{0x32E16C};  // not 0: the HUD shows the new value
inline constexpr Array<s32, 4> shown_counters{0x32E170};
inline constexpr Ptr<s32> shown_counter_change{0x32E1E8};
inline constexpr Ptr<f32> counter_change_time{0x32E1F0};  // the change shows while it is above 0

}  // namespace title
