// Answers whether the game is in normal play, which kind of level runs and how complete the game is.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// True while the game is not in normal play.
inline constexpr Original<bool()> shell_query_is_play_suspended{0x000F26A0};

/// Returns level flag B, set for one group of levels at level set-up.
inline constexpr Original<u32()> shell_query_level_flag_b{0x000F26D0};

/// Returns level flag A, set for another group of levels at level set-up.
inline constexpr Original<u32()> shell_query_level_flag_a{0x000F26E0};

/// Computes the game's completion score from counters, cards, levels and six state words.
inline constexpr Original<f64()> shell_query_completion_score{0x000F3FC0};

}  // namespace title
