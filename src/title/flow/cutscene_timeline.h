// Runs the timed actions and subtitles of each cutscene.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Saves the animation position of a named frame of an object and sets another.
inline constexpr Original<void(Ptr<char> object_name, Ptr<char> frame_name, f32 position)> cutscene_animation_set{
    0x000CE040};

/// Gives every saved animation position back to its frame and empties the list.
inline constexpr Original<void()> cutscene_animation_restore_all{0x000CE0C0};

/// Advances the small cyclic counter that paces a repeating effect of three cutscenes.
inline constexpr Original<void()> cutscene_cycle_counter_update{0x000CE270};

/// Starts each of seven timed subtitles and its voice when its time has come.
inline constexpr Original<void(u32 ticks)> cutscene_subtitles_update{0x000CFA80};

/// Runs the current cutscene's fixed timeline for this frame.
inline constexpr Original<void()> cutscene_timeline_update{0x000CFAF0};

}  // namespace title
