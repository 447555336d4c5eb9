// Runs a playing cutscene frame by frame: waits until all is loaded, advances camera and sound, handles the skip button
// and the closing fade.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// First of three level-flow steps in each frame of a playing cutscene; not explained yet.
inline constexpr Original<void()> cutscene_episode_frame_service{0x000D1310};

/// True when a skip button is pressed in a cutscene already seen; then also marks the episode as skipped, except in
/// cutscene 40.
bool cutscene_episode_skip_requested();

/// Drives the playing cutscene for one frame: waits for loading, then camera, sound, skip, closing fade and end.
void cutscene_episode_update();

inline constexpr Ptr<u32> episode_step_count{0x33FEDC};  // episodes of the cutscene; 0: none runs
inline constexpr Ptr<b8> closing_fade_is_started{0x33FF00};
inline constexpr Ptr<b8> cutscene_is_paused{0x33FF13};
inline constexpr Ptr<b8> cutscene_is_skipped{0x33FF14};  // the player asked to skip it

}  // namespace title
