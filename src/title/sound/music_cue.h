// Plays the music that fits where the hero is or what happens, and changes between its two tracks.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/text_compare.h"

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

/// 0 or 1: which track of the cue plays; or cues_are_off.
inline constexpr s32 cues_are_off = -1;

/// A cue without tracks, with the usual times for fading out.
MusicCue music_cue_create(s16 mode, f32 shortest_time, f32 longest_time);

/// Takes over the room's cue when it has changed, or the global one, and changes between its tracks.
void music_cue_follow(const MusicCue& of_room);

/// Sets the cue that goes before every room's cue; two empty names switch it off.
void music_cue_set_global(Ptr<char> first_name, Ptr<char> second_name = empty_text, s16 mode = 0, f32 shortest_time = 0,
                          f32 longest_time = 0);

inline void music_cue_clear_global() {
    music_cue_set_global(empty_text);
}

/// Switches the cues off, or on again from the start.
void music_cue_disable(bool off = true);

inline void music_cue_enable() {
    music_cue_disable(false);
}

/// Fades the music out and remembers it for music_cue_resume.
void music_cue_suspend(f32 duration);
void music_cue_resume();

inline constexpr Ptr<b8> room_has_alternate_speakers{0x32E5AC};  // copied from the current room
inline constexpr Ptr<b8> has_global_cue{0x32E5AD};               // global_cue goes before the room's
inline constexpr Ptr<MusicCue> global_cue{0x32E5CC};

}  // namespace title
