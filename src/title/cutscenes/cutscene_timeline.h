// Runs the timed actions and subtitles of each cutscene.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<bool> flicker_group_is_on{0x33FA29};
inline constexpr Ptr<bool> subtitle_is_shown{0x33FA2C};           // 7 entries
inline constexpr Ptr<char[32]> subtitle_keys{0x33FAE8};           // 7 entries
inline constexpr Ptr<f32> rising_frame_height{0x33FBC8};          // at which rising_frame stops
inline constexpr Ptr<Ptr<SoundVoice>> subtitle_voices{0x33FBF0};  // 7 entries; null: no voice
inline constexpr Ptr<u8> timeline_step{0x33FEA8};                 // of the actions that run once
inline constexpr Ptr<Ptr<SceneFrame>> rising_frame{0x33FF0C};
inline constexpr Ptr<u32> cutscene_cycle_counter{0x33FF18};

inline constexpr Ptr<const f32> frame_change_tick{0x208FDC};

/// 7 entries; cutscene ticks at which the timed subtitles start.
inline constexpr Ptr<const u16> subtitle_ticks{0x21AD04};

inline constexpr Ptr<const u16> subtitle_ticks_language_5{0x21AD14};  // 7 entries; the same in language 5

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
