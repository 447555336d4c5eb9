// The four counters of the inventory, their rewards and their display.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u8> counter_changes{0x32E16C};  // 4 entries; not 0: the HUD shows the new value
inline constexpr Ptr<s32> shown_counters{0x32E170};  // 4 entries
inline constexpr Ptr<s32> shown_counter_change{0x32E1E8};
inline constexpr Ptr<f32> counter_change_time{0x32E1F0};  // the change shows while it is above 0

/// Sets the four inventory counters and their shown copies to 0.
inline constexpr Original<void()> inventory_counter_reset{0x00029220};

/// Has the inventory page opened and closed with its room, except in cutscene levels.
inline constexpr Original<void()> inventory_hud_register_rooms{0x00029370};

/// Marks one of the four counters as changed.
inline constexpr Original<void(u32 counter)> inventory_counter_mark_changed{0x00029640};

/// Shows a change of a counter for a short time.
inline constexpr Original<void(s32 change)> inventory_counter_show_change{0x00029660};

/// Adds a positive amount to a counter, up to 999.
inline constexpr Original<void(s32 amount, u32 counter)> inventory_counter_add{0x00029690};

/// Returns a counter, or -1 for a number outside 0 to 3.
inline constexpr Original<s32(u32 counter)> inventory_counter_get{0x000296D0};

/// Takes a positive amount off a counter, down to 0.
inline constexpr Original<void(s32 amount, u32 counter)> inventory_counter_subtract{0x000296F0};

/// Returns the copy of a counter that the HUD shows, or -1 for a number outside 0 to 3.
inline constexpr Original<s32(u32 counter)> inventory_counter_get_shown{0x00029720};

/// Gives the counters a one-time reward whose size follows the value; a key that was used before gives nothing.
inline constexpr Original<void(s32 key, s32 value)> inventory_counter_grant_reward{0x0002A0B0};

}  // namespace title
