// Keeps the list of music tracks and changes from one to another with fades.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// One of the three places for music tracks that are streamed at the same time.
struct MusicSlot {
    u32 open_argument;  // always 0; handed to sound_stream_open, which does not read it
    b8 is_used;
    u8 unknown_5[3];
};
static_assert(sizeof(MusicSlot) == 8);

/// Entry of the music track list.
struct MusicTrack {
    enum Kind : u32 {
        streamed = 0,
        sampled = 1,
    };

    Kind kind;
    Ptr<char> file_name;  // the track's name behind the folder of its kind; owned
    /// Kind 0: its SoundStream while somebody uses it, else null; kind 1: the ResourceRecord of the sound.
    Ptr<void> source;
    s32 use_count;  // kind 0 only
    s32 slot;       // kind 0: number of its MusicSlot, or no_music; kind 1: address of its SoundVoice
};
static_assert(sizeof(MusicTrack) == 20);

/// In place of the number of a track, for none.
inline constexpr s32 no_music = -1;

/// Track that begins when the music goes on; nothing_suspended: the music is suspended and there is none.
inline constexpr s32 nothing_suspended = -2;
inline constexpr Ptr<s32> suspended_music{0x2116F8};

/// Empties the list of tracks and sets up the music's timer.
void music_track_list_create();
void music_track_list_destroy();

/// Returns the number of the track with a name, or no_music.
s32 music_track_find(Ptr<char> name);

/// The same, and adds the track when there is none.
s32 music_track_add(Ptr<char> name, MusicTrack::Kind kind);

// Durations are in tenths of a second.

/// Fades the current music out and plays another track in a loop.
void music_track_switch(s32 track, f32 duration);

/// The same, with a sound in between.
void music_track_switch_through(s32 track, s32 transition, f32 duration);

/// Plays a track once, and then the music again that was playing.
void music_track_play_once(s32 track, f32 duration);

/// Fades all music out and forgets what was to follow.
void music_track_stop_all(f32 duration);

/// Pauses the music or lets it go on.
void music_track_pause_all(bool pause);

/// Goes on with the fade-out, and begins what follows it or the end of a track. Run in every frame.
void music_track_update();

// Inner steps.

/// Lets a track be heard: flags are those of a SoundStream.
void music_track_acquire(s32 track, u32 flags);
void music_track_drop(s32 track);

/// Begins to fade out the track that plays. Nothing plays then.
void music_track_fade_out_current(f32 duration);
void music_track_fade_out(s32 track, f32 duration);

/// Track that plays at full volume.
inline constexpr Ptr<s32> current_music{0x2116E8};

inline constexpr Ptr<s32> queued_music{0x2116F0};     // track that begins after the fade
inline constexpr Ptr<s32> following_music{0x2116F4};  // track that begins when the current one ends

inline constexpr Ptr<u32> music_track_count{0x32E5EC};
inline constexpr Ptr<Ptr<TitleTimer>> music_timer{0x32E5F4};  // counts tenths of a second

}  // namespace title
