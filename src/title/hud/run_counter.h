// Shows the count of a run of one of four kinds and keeps the best result of each.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Loads the run counter's picture at level set-up; the counter is hidden.
inline constexpr Original<void()> run_counter_load{0x0001A250};

/// Shows the run counter for its display time.
inline constexpr Original<void()> run_counter_show{0x0001A280};

/// Releases the run counter's picture at level tear-down.
inline constexpr Original<void()> run_counter_release{0x0001A2A0};

/// Counts the display time down and draws the picture with the run count.
inline constexpr Original<void()> run_counter_draw{0x0001A2D0};

/// Starts a counted run of one of four kinds.
inline constexpr Original<void(u32 kind)> run_counter_start{0x0001A4C0};

/// Ends the run, keeps the best result of its kind and returns the count.
inline constexpr Original<s32()> run_counter_end{0x0001A4E0};

}  // namespace title
