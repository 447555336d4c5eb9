// First routine of every frame in a cutscene level: starts the level's cutscene, sets each episode up and says when the
// level must change.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Sets the current episode up: opening actions, staged objects, camera and sound stream; the phase becomes running.
inline constexpr Original<void()> cutscene_episode_set_up{0x000D3DC0};

/// Runs the episode phase machine first in each frame; false when the caller must change the level now.
inline constexpr Original<bool()> cutscene_episode_phase_step{0x000D41D0};

}  // namespace title
