// Plays full-screen movies with their sound until they end or the player skips them.
#pragma once

#include "guest/guest.h"
#include "hle/dsound/sound_records.h"
#include "title/records.h"

namespace title {

/// Plays a movie on the whole screen, until it ends or the callback asks to stop, which is called for each frame. A
/// negative mode plays three sound tracks instead of one. When there is nothing to show, the movie is done without.
void movie_player_play(Ptr<char> path, u32 unused, s32 mode, Callback<bool()> callback);
void movie_player_play_unhooked(Ptr<char> path, u32 unused, s32 mode, Callback<bool()> callback);

/// Calls the callback in a black frame, in place of a movie. Menus run in there, and those that show one movie after
/// the other would never end if nobody told them that there is none.
void movie_player_do_without(Callback<bool()> callback);

/// For the callback: whether there is a movie behind it.
bool movie_player_is_showing();

/// Shows one frame; returns whether the callback asks to stop.
bool movie_player_show_frame(u32 width, u32 height, Ptr<hle::TextureHeader> texture, Callback<bool()> callback);

/// Sets the volume and speakers of one track of several.
void movie_player_route_track(u32 track, u32 same_track, Ptr<void> decoder);

/// Sets the volume and speakers of the only track. `format` has the number of its channels in its third word; null: the
/// movie tells it.
void movie_player_route_single_track(u32 track, Ptr<u32> format, Ptr<void> decoder);

}  // namespace title
