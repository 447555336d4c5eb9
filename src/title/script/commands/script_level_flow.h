// Lets scripts change the level, play cutscenes, fade the screen and load parts of a level.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

inline constexpr Ptr<bool> cutscene_is_starting{0x331161};  // speech lines of scripts are left out meanwhile
inline constexpr Ptr<u32> intro_cutscene_count{0x33FEFC};   // cutscenes that the intro script has started

inline constexpr Ptr<char> level_name_suffix{0x201B40};  // four characters behind a level's name
inline constexpr Ptr<char> intro_script_name{0x201BA0};  // cutscenes that it starts begin without delay

/// Changes to the level of that name, or to level 5 when it is the current one; an unknown name does nothing.
inline constexpr Original<void(Ptr<char> level), ScriptCommand> script_level_change{0x00048FB0};

/// Only calls the empty title routine; no effect.
inline constexpr Original<void(), ScriptCommand> script_cutscene_ignore{0x0004BBF0};

/// Looks the cutscene up, fades music, speech and screen, and hands over to its episode when the delay is over.
inline constexpr Original<bool(ScriptContext& script, Ptr<char> cutscene, Ptr<char> entry), ScriptCommand>
    script_cutscene_start{0x0004BC00};

/// Waits for the end of a cutscene, then resumes the music.
inline constexpr Original<bool(), ScriptCommand> script_cutscene_wait_end{0x0004C880};

/// Changes to the level stored in the progress block.
inline constexpr Original<void(), ScriptCommand> script_level_change_to_saved{0x0004CA40};

/// Starts (non-zero) or ends the frontend fade of the view.
inline constexpr Original<void(f32 value), ScriptCommand> script_view_fade_switch{0x0004CAF0};

/// Starts the level flow's staged sequence and waits for its end.
inline constexpr Original<bool(), ScriptCommand> script_staged_sequence_run{0x0004CB50};

/// Fades the screen back from black to the picture over a time.
inline constexpr Original<void(f32 seconds), ScriptCommand> script_screen_fade_in{0x0004CC10};

/// Fades the screen to black over a time.
inline constexpr Original<void(f32 seconds), ScriptCommand> script_screen_fade_out{0x0004CC30};

/// Loads a named set of level content once no resource request is pending.
inline constexpr Original<bool(Ptr<char> name, Ptr<char> entry), ScriptCommand> script_level_content_load{0x0004CCB0};

/// Unloads a named set of level content once no resource request is pending.
inline constexpr Original<bool(Ptr<char> name), ScriptCommand> script_level_content_unload{0x0004CCE0};

/// Makes the named cutscene current and shows or hides its props.
inline constexpr Original<void(Ptr<char> cutscene), ScriptCommand> script_cutscene_select_with_props{0x0004CF30};

/// Makes the named cutscene current and, for three of them, prepares the current room.
inline constexpr Original<void(Ptr<char> cutscene), ScriptCommand> script_cutscene_select{0x0004CF50};

}  // namespace title
