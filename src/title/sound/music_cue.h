// Chooses the music that fits the room or event each frame and alternates between its two tracks.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// The two tracks and fade times of a room or event.
struct MusicCue {
    enum Mode : u16 {
        takes_turns = 0,
        follows_once = 1,
    };

    s16 first_track;    // index of a MusicTrack, -1 without one
    s16 second_track;   // index of a MusicTrack, -1 without one
    Mode mode;          // else the first track stays
    f32 shortest_time;  // seconds until the first change
    f32 longest_time;   // seconds until the first change
    s16 first_fade;     // tenths of a second in which the first track fades out
    s16 second_fade;    // tenths of a second in which the second track fades out
};
static_assert(sizeof(MusicCue) == 20);

/// 0 or 1: which track of the cue plays; -1: cues are switched off.
inline constexpr Ptr<s32> cue_position{0x32E5A8};

inline constexpr Ptr<bool> room_has_alternate_speakers{0x32E5AC};  // copied from the current room
inline constexpr Ptr<bool> has_global_cue{0x32E5AD};               // global_cue goes before the room's
inline constexpr Ptr<MusicCue> applied_cue{0x32E5B4};
inline constexpr Ptr<MusicCue> global_cue{0x32E5CC};
inline constexpr Ptr<f32> next_cue_change{0x32E5E4};  // seconds of music_timer

/// Lets the sounds of a room use the alternative speakers, or not.
inline constexpr Original<void(Ptr<RoomRecord> room, f32 value)> music_cue_set_room_speakers{0x0002F2E0};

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
