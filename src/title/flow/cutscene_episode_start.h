// Begins a cutscene by name: resets the staging, moves the view to the cutscene's place, switches to the cutscene game
// state and loads its camera sequence.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Called at a cutscene start while the byte 0x33FF11 is 0; not explained yet.
inline constexpr Original<void()> cutscene_episode_start_prepare{0x000D0F60};

/// Starts the cutscene of that name, staged at the named room (empty text for none), and leaves the phase at start
/// pending.
inline constexpr Original<void(Ptr<char> cutscene_name, Ptr<char> anchor_name)> cutscene_episode_start{0x000D3EF0};

}  // namespace title
