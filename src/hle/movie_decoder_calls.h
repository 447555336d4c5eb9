// The console SDK's movie decoder, as the title calls it.
#pragma once

#include "guest/guest.h"

namespace hle {

struct MovieInformation {
    u32 width, height;  // texels
    u32 unknown_8;
    u32 track_count;      // of sound
    u8 unknown_16[0x70];  // room for what else the decoder may write
};

struct MovieTrackInformation {
    u32 unknown_0;
    u32 channel_count;
    u32 unknown_8[3];
};
static_assert(sizeof(MovieTrackInformation) == 20);

namespace MovieStatuses {
/// What a step of the decoder has done. Other values: there is a new frame.
enum MovieStatus : u32 {
    nothing_due = 0,
    last_frame = 2,
    ended = 3,
};
}  // namespace MovieStatuses

/// Opens a movie file and writes its decoder; a negative result is a failure.
inline constexpr Original<s32(u32 flags, Ptr<char> path, Ptr<void>& decoder), Stdcall> xmv_decoder_open{0x001C38ED};

/// Closes a movie decoder.
inline constexpr Original<void(Ptr<void> decoder), Stdcall> xmv_decoder_close{0x001C3E31};

/// Writes the movie's width, height and number of sound tracks.
inline constexpr Original<void(Ptr<void> decoder, MovieInformation& information), Stdcall> xmv_decoder_get_information{
    0x001C3F15};

/// Tells the format of a sound track.
inline constexpr Original<void(Ptr<void> decoder, u32 track, MovieTrackInformation& information), Stdcall>
    xmv_track_get_information{0x001C3F31};

/// Sets a sound track up before playback; a negative result is a failure.
inline constexpr Original<s32(Ptr<void> decoder, u32 track, u32 unused_1, u32 unused_2), Stdcall> xmv_track_prepare{
    0x001C3FC9};

/// Writes the sound stream of a track with a reference added, or 0.
inline constexpr Original<void(Ptr<void> decoder, u32 track, Ptr<void>& stream), Stdcall> xmv_track_get_stream{
    0x001C4148};

/// Stores a value in a decoder field; the title passes 0.
inline constexpr Original<void(Ptr<void> decoder, u32 value), Stdcall> xmv_decoder_set_value{0x001C4167};

/// Decodes the next due frame into the surface; status 2 or 3 ends the movie.
inline constexpr Original<s32(Ptr<void> decoder, Ptr<void> surface, u32& status, u32 unused), Stdcall>
    xmv_decoder_frame_step{0x001C4178};

}  // namespace hle
