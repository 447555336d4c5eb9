// The music of levels, as scripts change it.
#include "title/script/commands/script_music.h"

#include <algorithm>

#include "title/rooms/room_music.h"
#include "title/script/script_machine.h"

namespace title {

/// How many arguments the script's present line gives its command.
static u32 count_arguments(const ScriptContext& script) {
    const ScriptInstruction& line = script.program->instructions[script.counter];
    return std::min<u32>(line.operand_count, (*script_commands)[line.command].argument_count);
}

SCRIPT_COMMAND(sub_0004D4B0, script_music_cue_set_levels)
void script_music_cue_set_levels(ScriptContext& script, Ptr<RoomRecord> room, f32 second, f32 third, f32, f32 fifth,
                                 f32 sixth) {
    const bool gives_six = count_arguments(script) >= 6;
    music_cue_set_room_fades(room, gives_six ? fifth : second, gives_six ? sixth : third);
}

}  // namespace title
