// Removes links between scene frames, destroys frames after a delay and marks what depends on a moved frame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Removes the link between two scene frames from both sides and frees it.
inline constexpr Original<void(Ptr<SceneFrame> frame, Ptr<SceneLink> link)> scene_link_remove{0x0016A840};

/// Destroys the scene frames whose delay has run out; returns true while others wait.
inline constexpr Original<bool()> scene_link_release_deferred{0x0016A8F0};

/// Marks every scene frame below a frame as out of date.
inline constexpr Original<void(Ptr<SceneFrame> frame)> scene_link_mark_stale{0x0016A980};

}  // namespace title
