// Clears the progress for a new game and brings a level's objects back to their saved state.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> shared_object_name{0x1FBE48};  // the one object that keeps its state across levels

/// Resets the whole progress block for a new game.
inline constexpr Original<void()> progress_new_game_reset{0x00024260};

/// Brings the level's objects back to the state that the progress block remembers.
inline constexpr Original<void()> progress_level_restore{0x000246D0};

}  // namespace title
