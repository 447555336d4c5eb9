// Keeps the list of music tracks and changes from one to another with fades.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// One of the three places for music tracks that are streamed at the same time.
struct MusicSlot {
    u32 open_argument;  // always 0; handed to sound_stream_open, which does not read it
    bool is_used;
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
    s32 slot;       // kind 0: number of its MusicSlot, -1 without one; kind 1: address of its SoundVoice
};
static_assert(sizeof(MusicTrack) == 20);

/// Track that plays at full volume; this and the next: -1 for none.
inline constexpr Ptr<s32> current_music{0x2116E8};

inline constexpr Ptr<s32> fading_music{0x2116EC};     // track that fades out
inline constexpr Ptr<s32> queued_music{0x2116F0};     // track that begins after the fade
inline constexpr Ptr<s32> following_music{0x2116F4};  // track that begins when the current one ends

/// Track that begins when the music goes on; -2: the music is suspended and there is none.
inline constexpr Ptr<s32> suspended_music{0x2116F8};

inline constexpr Ptr<s32> transition_sound{0x2116FC};   // track of kind 1 that plays between two others
inline constexpr Ptr<MusicSlot> music_slots{0x32E590};  // 3 entries
inline constexpr Ptr<f32> music_fade_volume{0x32E5B0};  // of the fading track at first
inline constexpr Ptr<f32> music_fade_end{0x32E5C8};     // reading of music_timer
inline constexpr Ptr<f32> music_fade_begin{0x32E5E0};   // reading of music_timer
inline constexpr Ptr<Ptr<MusicTrack>> music_tracks{0x32E5E8};
inline constexpr Ptr<u32> music_track_count{0x32E5EC};
inline constexpr Ptr<bool> music_is_paused{0x32E5F0};
inline constexpr Ptr<Ptr<TitleTimer>> music_timer{0x32E5F4};  // counts tenths of a second

inline constexpr Ptr<char> music_stream_folder{0x1FCF5C};  // six characters
inline constexpr Ptr<char> music_sample_folder{0x1FCF64};  // nine characters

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
inline constexpr Original<s32(Ptr<char> name, MusicTrack::Kind kind)> music_track_add{0x0002F6A0};

}  // namespace title
