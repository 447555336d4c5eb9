// Plays full-screen movies with their sound until they end or the player skips them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Sets the volume and speakers of one track of a multi-track movie; ECX holds the track as well.
inline constexpr Original<void(u32 track, Ptr<void> decoder), Registers<EAX, EDI>> movie_player_route_track{0x00164060};

/// Sets the volume and speakers of a movie's only track.
inline constexpr Original<void(u32 track, Ptr<void> information, Ptr<void> decoder), Registers<EAX, EBX, EDI>>
    movie_player_route_single_track{0x001640D0};

/// Draws and presents one movie frame; returns true when the callback asks to stop.
inline constexpr Original<bool(u32 width, u32 height, Ptr<void> texture, AnyCallback callback), Registers<EAX, ECX>>
    movie_player_show_frame{0x00164190};

/// Plays a full-screen movie to its end or until the callback asks to stop; a negative mode routes three sound tracks.
inline constexpr Original<void(Ptr<char> path, u32 unused, s32 mode, AnyCallback callback)> movie_player_play{
    0x00164450};

}  // namespace title
