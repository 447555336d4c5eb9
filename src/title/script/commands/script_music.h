// Lets scripts add and switch music tracks and set the music of a room.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Adds a streamed music track by name.
inline constexpr Original<void(Ptr<char> track), ScriptCommand> script_music_add_stream{0x0004C0F0};

/// Adds a sampled music track by name.
inline constexpr Original<void(Ptr<char> track), ScriptCommand> script_music_add_sample{0x0004C110};

/// Cross-fades to the named looping track.
inline constexpr Original<void(Ptr<char> track, f32 seconds), ScriptCommand> script_music_switch{0x0004C130};

/// Switches to a named track through a named transition sound.
inline constexpr Original<void(Ptr<char> track, Ptr<char> transition, f32 seconds), ScriptCommand>
    script_music_switch_through{0x0004C160};

/// Plays the named track once, then returns to the old one.
inline constexpr Original<void(Ptr<char> track, f32 seconds), ScriptCommand> script_music_play_once{0x0004C1A0};

/// Fades all music out and forgets the queued tracks.
inline constexpr Original<void(f32 seconds), ScriptCommand> script_music_stop{0x0004C1D0};

/// Fills the music cue of the named room.
inline constexpr Original<
    void(Ptr<RoomRecord> room, Ptr<char> first_track, Ptr<char> second_track, s32 value, f32 a, f32 b), ScriptCommand>
    script_music_cue_set{0x0004CE90};

/// Switches the music cue of the named room on or off.
inline constexpr Original<void(Ptr<RoomRecord> room, f32 value), ScriptCommand> script_music_cue_switch{0x0004CED0};

/// Suspends (non-zero) or restores the rooms' music cues.
inline constexpr Original<void(bool are_suspended), ScriptCommand> script_music_cues_suspend{0x0004D050};

/// Sets in how many seconds a room's two tracks fade out. The times are the last of six arguments, or of three.
void script_music_cue_set_levels(ScriptContext& script, Ptr<RoomRecord> room, f32 second, f32 third, f32 fourth,
                                 f32 fifth, f32 sixth);

}  // namespace title
