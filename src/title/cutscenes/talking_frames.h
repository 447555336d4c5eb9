// Moves the mouths of cutscene actors while they talk.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

inline constexpr Ptr<Ptr<SceneFrame>> talking_frames{held<0x33F988, 32>};  // the first is null
inline constexpr Ptr<b8> frame_talks{0x33FBCD};           // 31 entries; for talking_frames without the first
inline constexpr Ptr<u8> talk_counters{0x33FEAD};         // 31 entries; frames until the mouth moves again
inline constexpr Ptr<u32> talking_frame_count{0x33FF08};  // with the empty first one

inline constexpr Ptr<char> second_silent_actor_name{0x2088B4};  // never moves the mouth
inline constexpr Ptr<char> first_silent_actor_name{0x2088C0};   // never moves the mouth

/// Each: actors with it in their upper-case names move their mouths.
inline constexpr Ptr<char> talker_7_word{0x2088CC};
inline constexpr Ptr<char> talker_6_word{0x2088E0};
inline constexpr Ptr<char> talker_5_word{0x2088F4};
inline constexpr Ptr<char> talker_4_word{0x208900};
inline constexpr Ptr<char> talker_3_word{0x20890C};
inline constexpr Ptr<char> talker_2_word{0x208920};
inline constexpr Ptr<char> talker_1_word{0x208930};

/// Collects the mouth frames of the episode's talking actors.
void talking_frames_start();

/// Moves the mouths of the talking actors at random for one frame.
void talking_frames_update();

}  // namespace title
