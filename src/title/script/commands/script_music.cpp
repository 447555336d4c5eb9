// The music of levels, as scripts change it.
#include "title/script/commands/script_music.h"

#include <algorithm>

#include "title/rooms/room_music.h"
#include "title/rooms/room_table.h"
#include "title/script/script_context.h"
#include "title/script/script_machine.h"
#include "title/sound/music_cue.h"
#include "title/sound/music_track.h"

namespace title {

// Passes the music commands of level scripts on to the list of tracks and to the music cues of
// rooms. Tracks are added by name, and the commands that play one look the name up and go on with
// its index. A script therefore has to add a track before it plays it, or the command does
// nothing. The cue commands work on the record of one room, except the one that suspends the cues
// as a whole.
SCRIPT_COMMAND(sub_0004C0F0, script_music_add_stream);
void script_music_add_stream(Ptr<char> track) {
    music_track_add(track, MusicTrack::streamed);
}

SCRIPT_COMMAND(sub_0004C110, script_music_add_sample);
void script_music_add_sample(Ptr<char> track) {
    music_track_add(track, MusicTrack::sampled);
}

SCRIPT_COMMAND(sub_0004C130, script_music_switch);
void script_music_switch(Ptr<char> name, f32 tenths) {
    // Index 0 is a valid track, so the test lets it through and only a negative result means that
    // no track has the name.
    if (const s32 track = music_track_find(name); track >= 0) {
        music_track_switch(track, tenths);
    }
}

SCRIPT_COMMAND(sub_0004C160, script_music_switch_through);
void script_music_switch_through(Ptr<char> name, Ptr<char> transition_name, f32 tenths) {
    const s32 transition = music_track_find(transition_name);
    const s32 track = music_track_find(name);
    // Both names must be known. If either is missing nothing is switched, not even without the
    // transition.
    if (track >= 0 && transition >= 0) {
        music_track_switch_through(track, transition, tenths);
    }
}

SCRIPT_COMMAND(sub_0004C1A0, script_music_play_once);
void script_music_play_once(Ptr<char> name, f32 tenths) {
    if (const s32 track = music_track_find(name); track >= 0) {
        music_track_play_once(track, tenths);
    }
}

SCRIPT_COMMAND(sub_0004C1D0, script_music_stop);
void script_music_stop(f32 tenths) {
    music_track_stop_all(tenths);
}

SCRIPT_COMMAND(sub_0004CE90, script_music_cue_set);
void script_music_cue_set(Ptr<RoomRecord> room, Ptr<char> first_track, Ptr<char> second_track, s32 mode,
                          f32 shortest_time, f32 longest_time) {
    music_cue_set_room(room, first_track, second_track, static_cast<s16>(mode), shortest_time, longest_time);
}

SCRIPT_COMMAND(sub_0004CED0, script_music_cue_switch);
void script_music_cue_switch(Ptr<RoomRecord> room, f32 value) {
    music_cue_set_room_speakers(room, value);
}

SCRIPT_COMMAND(sub_0004D050, script_music_cues_suspend);
void script_music_cues_suspend(bool are_suspended) {
    music_cue_disable(are_suspended);
}

/// How many arguments the script's present line gives its command.
static u32 count_arguments(const ScriptContext& script) {
    // The counter must still stand at the line being run, since the number of operands is read
    // from there.
    const ScriptInstruction& line = script.program->instructions[script.counter];
    // The smaller number counts, so operands beyond those the command takes are left out: 8
    // operands for a command of 6 arguments count as 6.
    return std::min<u32>(line.operand_count, (*script_commands)[line.command].argument_count);
}

SCRIPT_COMMAND(sub_0004D4B0, script_music_cue_set_levels);
void script_music_cue_set_levels(ScriptContext& script, Ptr<RoomRecord> room, f32 second, f32 third, f32, f32 fifth,
                                 f32 sixth) {
    // The room is the first argument. With six arguments the times are the fifth and sixth; with
    // fewer, even four or five, they are the second and third.
    const bool gives_six = count_arguments(script) >= 6;
    music_cue_set_room_fades(room, gives_six ? fifth : second, gives_six ? sixth : third);
}

}  // namespace title
