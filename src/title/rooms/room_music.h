// Gives each room its music.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Plays the music of the current room; run in every frame.
void music_cue_update();

/// The part of it that changes the music.
void music_cue_evaluate();

/// Sets the music of a room by the names of its tracks, of which either may be empty.
void music_cue_set_room(Ptr<RoomRecord> room, Ptr<char> first_name, Ptr<char> second_name, s16 mode, f32 shortest_time,
                        f32 longest_time);

/// Sets in how many seconds the room's two tracks fade out.
void music_cue_set_room_fades(Ptr<RoomRecord> room, f32 first, f32 second);

/// Lets the sounds of a room use the alternative speakers, for values above 0.
void music_cue_set_room_speakers(Ptr<RoomRecord> room, f32 value);

}  // namespace title
