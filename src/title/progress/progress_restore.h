// Clears the progress for a new game and brings a level's objects back to their saved state.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Clears all progress for a new game.
void progress_new_game_reset();

/// Brings the objects of the level that begins back to the state that the progress remembers.
void progress_level_restore();

inline constexpr Text shared_object_name{0x1FBE48, "companions"};  // the one object that keeps its state across levels

}  // namespace title
