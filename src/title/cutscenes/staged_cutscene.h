// Shows, hides, lights and starts things at the right moment of each cutscene.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Runs the events of the current cutscene that its clock has passed: shows, hides, starts, stops and lights named
/// objects.
inline constexpr Original<void()> staged_cutscene_update{0x000E2590};

inline constexpr Ptr<Ptr<SceneFrame>> staged_flicker_light{held<0x347014>};  // null while it does not burn

inline constexpr Number first_wipe_end_tick{0x20A6DC, 200};

inline constexpr Text duel_opponent_second_name{0x2075E0, "duellist"};  // when the first name is not there

inline constexpr Text flicker_group_2_frame_3_name{0x20A5F4, "flicker 2 c"};
inline constexpr Text flicker_group_2_frame_2_name{0x20A60C, "flicker 2 b"};
inline constexpr Text flicker_group_2_frame_1_name{0x20A624, "flicker 2 a"};

}  // namespace title
