// Chooses the music that fits the room or event each frame and alternates between its two tracks.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Marks whether a room has music: yes for a value above 0.
inline constexpr Original<void(Ptr<RoomRecord> room, f32 value)> music_cue_enable_room{0x0002F2E0};

/// Sets the two fade-out times of a room's cue.
inline constexpr Original<void(Ptr<RoomRecord> room, f32 fade_a, f32 fade_b)> music_cue_set_room_fades{0x0002F310};

/// Sets the cue that goes before every room's cue; two empty names switch it off.
inline constexpr Original<void(Ptr<char> name_a, Ptr<char> name_b, s16 mode, f32 shortest, f32 longest)>
    music_cue_set_global{0x0002F350};

/// Takes over a changed cue and alternates between the cue's two tracks.
inline constexpr Original<void()> music_cue_evaluate{0x0002F420};

/// Switches the music cues off, or on again from the start.
inline constexpr Original<void(bool off)> music_cue_disable{0x0002F660};

/// Runs the cues, the fade-out and the follow-on tracks once per frame.
inline constexpr Original<void()> music_cue_update{0x0002F890};

/// Fades the music out and remembers it for music_cue_resume.
inline constexpr Original<void(f32 duration)> music_cue_suspend{0x0002F9C0};

/// Plays the remembered music again and switches the cues on.
inline constexpr Original<void()> music_cue_resume{0x0002FA60};

/// Fills a room's cue and adds tracks that are not in the list yet.
inline constexpr Original<void(Ptr<RoomRecord> room, Ptr<char> name_a, Ptr<char> name_b, s16 mode, f32 shortest,
                               f32 longest)>
    music_cue_set_room{0x0002FAB0};

}  // namespace title
