// Lets scripts add and switch music tracks and set the music of a room.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Command #222: adds a streamed music track by name.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_music_add_stream{
    0x0004C0F0};

/// Command #223: adds a sampled music track by name.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_music_add_sample{
    0x0004C110};

/// Command #224: cross-fades to the named looping track.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_music_switch{
    0x0004C130};

/// Command #225: switches to a named track through a named transition sound.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_music_switch_through{
    0x0004C160};

/// Command #226: plays the named track once, then returns to the old one.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_music_play_once{
    0x0004C1A0};

/// Command #227: fades all music out and forgets the queued tracks.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_music_stop{
    0x0004C1D0};

/// Command #335: fills the music cue of the named room.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_music_cue_set{
    0x0004CE90};

/// Command #334: switches the music cue of the named room on or off.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_music_cue_switch{
    0x0004CED0};

/// Command #345: suspends (non-zero) or restores the rooms' music cues.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_music_cues_suspend{
    0x0004D050};

/// Command #358: stores the two scaled volumes of the named room's music cue.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_music_cue_set_levels{
    0x0004D4B0};

}  // namespace title
