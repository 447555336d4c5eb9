// Lets scripts add and switch music tracks and set the music of a room.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Adds a streamed music track by name.
void script_music_add_stream(Ptr<char> track);

/// Adds a sampled music track by name.
void script_music_add_sample(Ptr<char> track);

// What plays fades out within so many tenths of a second.

/// Cross-fades to the named looping track.
void script_music_switch(Ptr<char> name, f32 tenths);

/// Switches to a named track through a named transition sound.
void script_music_switch_through(Ptr<char> name, Ptr<char> transition_name, f32 tenths);

/// Plays the named track once, then returns to the old one.
void script_music_play_once(Ptr<char> name, f32 tenths);

/// Fades all music out and forgets the queued tracks.
void script_music_stop(f32 tenths);

/// Fills the music cue of the named room.
void script_music_cue_set(Ptr<RoomRecord> room, Ptr<char> first_track, Ptr<char> second_track, s32 mode,
                          f32 shortest_time, f32 longest_time);

/// Switches the music cue of the named room on or off.
void script_music_cue_switch(Ptr<RoomRecord> room, f32 value);

/// Suspends (non-zero) or restores the rooms' music cues.
void script_music_cues_suspend(bool are_suspended);

/// Sets in how many seconds a room's two tracks fade out. The times are the last of six arguments, or of three.
void script_music_cue_set_levels(ScriptContext& script, Ptr<RoomRecord> room, f32 second, f32 third, f32, f32 fifth,
                                 f32 sixth);

}  // namespace title
