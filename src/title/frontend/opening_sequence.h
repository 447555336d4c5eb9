// Plays the movies and still screens that the player sees before the main menu.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Movie callback that returns true when one of four buttons skips the movie.
inline constexpr Original<bool()> opening_sequence_test_skip{0x00151660};

/// Loads the texts, font and still pictures of the opening sequence and chooses its first step.
inline constexpr Original<void()> opening_sequence_enter{0x001516C0};

/// Releases what the opening sequence loaded.
inline constexpr Original<void()> opening_sequence_exit{0x001517D0};

/// Frame routine of the single-movie state: plays the movie of the current language and then asks for state 2.
inline constexpr Original<void()> opening_sequence_update_movie{0x00151840};

/// Runs the opening sequence: two movies, then two still screens by time, then the next top-level state.
inline constexpr Original<void()> opening_sequence_update{0x00151A10};

}  // namespace title
