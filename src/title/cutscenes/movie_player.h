// Plays full-screen movies with their sound until they end or the player skips them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<hle::MixBins> movie_track_speakers{0x21CC38};  // points to the entries of one track at a time
inline constexpr Ptr<hle::MixBins> movie_speakers{0x21CC70};        // of a movie with one track

/// 3 entries; the first is bin 2 for one channel and bin 0 for two.
inline constexpr Ptr<hle::MixBin> movie_bins{0x21CC78};

inline constexpr Ptr<const hle::MixBin> movie_track_bins{0x21CC40};  // 6 entries; two for each of three tracks

inline constexpr Ptr<char> movie_ending{0x20F424};  // takes the place of what ends a movie's name

/// Sets the volume and speakers of one track of a multi-track movie; ECX holds the track as well.
inline constexpr Original<void(u32 track, u32 same_track, Ptr<void> decoder), Registers<EAX, ECX, EDI>>
    movie_player_route_track{0x00164060};

/// Sets the volume and speakers of a movie's only track.
inline constexpr Original<void(u32 track, Ptr<void> information, Ptr<void> decoder), Registers<EAX, EBX, EDI>>
    movie_player_route_single_track{0x001640D0};

/// Draws and presents one movie frame; returns true when the callback asks to stop.
inline constexpr Original<bool(u32 width, u32 height, Ptr<hle::TextureHeader> texture, Callback<bool()> callback),
                          Registers<EAX, ECX>>
    movie_player_show_frame{0x00164190};

/// Plays a full-screen movie to its end or until the callback asks to stop; a negative mode routes three sound tracks.
inline constexpr Original<void(Ptr<char> path, u32 unused, s32 mode, Callback<bool()> callback)> movie_player_play{
    0x00164450};

}  // namespace title
