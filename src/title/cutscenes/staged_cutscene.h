// Shows, hides, lights and starts things at the right moment of each cutscene.
#pragma once

#include "guest/guest.h"
#include "guest/unhooked.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Runs the events of the current cutscene that its clock has passed: shows, hides, starts, stops and lights named
/// objects. What flickers changes 60 times in a second, however fast pictures follow.
void staged_cutscene_update();
inline constexpr Unhooked<void()> staged_cutscene_update_unhooked{0x000E2590};

/// Where the game's code has the events of the current cutscene; 0 without any.
u32 staged_cutscene_place();

namespace StagedPlaces {
/// Those of the cutscenes in which something flickers.
enum StagedPlace : u32 { fire = 0xE293A, groups = 0xE2B45 };
}  // namespace StagedPlaces
using StagedPlaces::StagedPlace;

inline constexpr Ptr<Ptr<SceneFrame>> staged_flicker_light{held<0x347014>};  // null while it does not burn

inline constexpr Number first_wipe_end_tick{0x20A6DC, 200};

inline constexpr Text duel_opponent_second_name{0x2075E0, "duellist"};  // when the first name is not there

inline constexpr Text flicker_group_2_frame_3_name{0x20A5F4, "flicker 2 c"};
inline constexpr Text flicker_group_2_frame_2_name{0x20A60C, "flicker 2 b"};
inline constexpr Text flicker_group_2_frame_1_name{0x20A624, "flicker 2 a"};

}  // namespace title
