// Begins a cutscene by name: resets the staging, moves the view to the cutscene's place, switches to the cutscene game
// state and loads its camera sequence.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// What the game does here at the start of a cutscene, unless cutscene_is_prepared, is not known.
inline constexpr Original<void()> cutscene_episode_start_prepare{0x000D0F60};

/// Starts the cutscene of that name, staged at the named room (empty text for none), and leaves the phase at start
/// pending.
inline constexpr Original<void(Ptr<char> cutscene_name, Ptr<char> anchor_name)> cutscene_episode_start{0x000D3EF0};

inline constexpr Ptr<char> cutscene_file_name{0x33FC10};  // 264 entries
inline constexpr Ptr<b8> cutscene_has_ended{0x33FEF8};

/// Leaves cutscene_episode_start_prepare out; cleared after the last episode.
inline constexpr Ptr<b8> cutscene_is_prepared{0x33FF11};

inline constexpr Text episode_archive_format{0x208B04, "cutscenes/%s/"};  // file archive of an episode, from its name

}  // namespace title
