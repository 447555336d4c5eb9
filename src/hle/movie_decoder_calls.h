// The console SDK's movie decoder, as the title calls it.
#pragma once

#include "guest/guest.h"

namespace hle {

/// Opens a movie file and writes its decoder; a negative result is a failure.
inline constexpr Original<s32(u32 flags, Ptr<char> path, u32& decoder), Stdcall> xmv_decoder_open{0x001C38ED};

/// Closes a movie decoder.
inline constexpr Original<void(Ptr<void> decoder), Stdcall> xmv_decoder_close{0x001C3E31};

/// Writes the movie's width, height and number of sound tracks.
inline constexpr Original<void(Ptr<void> decoder, Ptr<void> information), Stdcall> xmv_decoder_get_information{
    0x001C3F15};

/// Writes a sound track's 20-byte record; its second word is the channel count.
inline constexpr Original<void(Ptr<void> decoder, u32 track, Ptr<void> information), Stdcall> xmv_track_get_information{
    0x001C3F31};

/// Sets a sound track up before playback; a negative result is a failure.
inline constexpr Original<s32(Ptr<void> decoder, u32 track, u32 unused_1, u32 unused_2), Stdcall> xmv_track_prepare{
    0x001C3FC9};

/// Writes the sound stream of a track with a reference added, or 0.
inline constexpr Original<void(Ptr<void> decoder, u32 track, u32& stream), Stdcall> xmv_track_get_stream{0x001C4148};

/// Stores a value in a decoder field; the title passes 0.
inline constexpr Original<void(Ptr<void> decoder, u32 value), Stdcall> xmv_decoder_set_value{0x001C4167};

/// Decodes the next due frame into the surface; status 2 or 3 ends the movie.
inline constexpr Original<s32(Ptr<void> decoder, Ptr<void> surface, u32& status, u32 unused), Stdcall>
    xmv_decoder_frame_step{0x001C4178};

}  // namespace hle
