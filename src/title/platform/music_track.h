// Keeps the list of music tracks and changes from one to another with fades.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Opens a track's stream in the music group, or counts one more use of it.
inline constexpr Original<void(s32 track, u32 flags), Registers<EAX>> music_track_acquire{0x0002EC80};

/// Stops a track's stream and gives one use back.
inline constexpr Original<void(s32 track), Registers<EAX>> music_track_drop{0x0002ED10};

/// Starts fading a track out over the given tenths of a second.
inline constexpr Original<void(s32 track, f32 duration)> music_track_fade_out{0x0002ED70};

/// Empties the track list and sets up the music timer.
inline constexpr Original<void()> music_track_list_create{0x0002EDE0};

/// Releases all tracks, the track list and the music timer.
inline constexpr Original<void()> music_track_list_destroy{0x0002EE70};

/// Returns the index of the track of that name, or -1.
inline constexpr Original<s32(Ptr<char> name)> music_track_find{0x0002EF20};

/// Fades the current music out and plays a looping track.
inline constexpr Original<void(s32 track, f32 duration)> music_track_switch{0x0002EF90};

/// Changes to a looping track with a transition sound in between.
inline constexpr Original<void(s32 track, s32 transition, f32 duration)> music_track_switch_through{0x0002F050};

/// Plays a track once and then returns to the music that was playing.
inline constexpr Original<void(s32 track, f32 duration)> music_track_play_once{0x0002F140};

/// Fades out and forgets all music.
inline constexpr Original<void(f32 duration)> music_track_stop_all{0x0002F230};

/// Pauses or resumes the current and the fading track.
inline constexpr Original<void(bool pause)> music_track_pause_all{0x0002F280};

/// Adds a streamed track or a sample to the list, or finds it there, and returns its index.
inline constexpr Original<s32(Ptr<char> name, u32 kind)> music_track_add{0x0002F6A0};

}  // namespace title
