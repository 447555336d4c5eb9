// Moves the mouths of cutscene actors while they talk.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Collects the mouth frames of the episode's talking actors.
void talking_frames_start();

/// Moves the mouths of the talking actors at random for one frame.
void talking_frames_update();

inline constexpr Array<Ptr<SceneFrame>, 32> talking_frames{held<0x33F988>};  // the first is null
inline constexpr Ptr<u32> talking_frame_count{0x33FF08};                     // with the empty first one

}  // namespace title
