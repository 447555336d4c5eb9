// Ends one cutscene episode, gives the view back, marks the cutscene as seen and starts the next episode or asks for
// the level change.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// What the game does first after the last episode of a cutscene is not known.
inline constexpr Original<void()> cutscene_episode_end_service{0x000D1510};

/// Ends the current episode and starts the next one, or closes the cutscene after the last.
void cutscene_episode_end();

/// What an episode has placed goes back where it was; set at each start.
inline constexpr Ptr<b8> staged_frames_return{0x21956C};

inline constexpr Ptr<u32> cutscene_clock_sum{0x33F8EC};  // cutscene_clock of the episodes that are over, added up

}  // namespace title
