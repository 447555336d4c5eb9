// Shows the count of a run of one of four kinds and keeps the best result of each.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<Ptr<ResourceRecord>> run_counter_picture{0x322CC8};
inline constexpr Ptr<Ptr<TextureRecord>> run_counter_texture{0x322CCC};
inline constexpr Ptr<f32> run_counter_time{0x322CD0};   // the counter shows while it is above 0 and fades below 1
inline constexpr Ptr<bool> count_is_running{0x322CD8};  // a counting challenge
inline constexpr Ptr<u32> count_kind{0x322CDC};         // of the counting challenge, 1 to 4; 0: none

/// Also of one of icon_pictures, presumably of challenge_texture.
inline constexpr Ptr<char> run_counter_picture_name{0x1FAF40};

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
