// Runs the timed actions and subtitles of each cutscene.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

inline constexpr Ptr<b8> flicker_group_is_on{0x33FA29};
inline constexpr Ptr<b8> subtitle_is_shown{0x33FA2C};             // 7 entries
inline constexpr Ptr<char[32]> subtitle_keys{0x33FAE8};           // 7 entries
inline constexpr Ptr<f32> rising_frame_height{0x33FBC8};          // at which rising_frame stops
inline constexpr Ptr<Ptr<SoundVoice>> subtitle_voices{0x33FBF0};  // 7 entries; null: no voice
inline constexpr Ptr<u8> timeline_step{0x33FEA8};                 // of the actions that run once
inline constexpr Ptr<Ptr<SceneFrame>> rising_frame{held<0x33FF0C>};
inline constexpr Ptr<u32> cutscene_cycle_counter{0x33FF18};

inline constexpr Ptr<const f32> frame_change_tick{0x208FDC};

/// 7 entries; cutscene ticks at which the timed subtitles start.
inline constexpr Ptr<const u16> subtitle_ticks{0x21AD04};

inline constexpr Ptr<const u16> subtitle_ticks_language_5{0x21AD14};  // 7 entries; the same in language 5

inline constexpr Ptr<const u32> timeline_entries{0xD0B94};  // 20: code address of each timeline
inline constexpr Ptr<const u8> timeline_cases{0xD0BE4};     // 43: entry of timeline_entries for cutscenes 1 to 43

/// The animation that a frame below another one plays; null without one.
Ptr<TypedObject> cutscene_frame_animation(Ptr<SceneFrame> root, Ptr<char> frame_name);

/// Shows a face, or another part of an object, at a position of its animation.
void cutscene_animation_show(Ptr<NamedObject> object, Ptr<char> frame_name, f32 position);

/// Forgets what was saved, when its frames are about to go.
void cutscene_animation_forget();

/// Saves the animation position of a named frame of an object and sets another.
void cutscene_animation_set(Ptr<char> object_name, Ptr<char> frame_name, f32 position);

/// Gives every saved animation position back to its frame and empties the list.
void cutscene_animation_restore_all();

/// Advances the small cyclic counter that paces a repeating effect of three cutscenes.
void cutscene_cycle_counter_update();

/// Starts each of seven timed subtitles and its voice when its time has come.
void cutscene_subtitles_update(u32 ticks);

/// Runs the current cutscene's fixed timeline for this frame.
void cutscene_timeline_update();

}  // namespace title
