// Lets scripts change the level, play cutscenes, fade the screen and load parts of a level.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Changes to the level of that name, or begins it again when it is the current one.
bool script_level_change(Ptr<char> level);

/// Has lost its effect.
void script_cutscene_ignore();

/// Fades music, speech and picture and starts the cutscene, at the room of the second name, once nobody speaks.
bool script_cutscene_start(ScriptContext& script, Ptr<char> cutscene, Ptr<char> place);

/// Waits for the end of a cutscene, then resumes the music.
bool script_cutscene_wait_end();

/// Changes to the level in which the game was saved.
bool script_level_change_to_saved();

/// Closes the cutscene bars over the picture, or opens them for 0.
void script_view_fade_switch(f32 value);

/// Starts the level flow's staged sequence and waits for its end.
bool script_staged_sequence_run();

/// Fades the screen back from black to the picture over a time.
void script_screen_fade_in(f32 seconds);

/// Fades the screen to black over a time.
void script_screen_fade_out(f32 seconds);

/// Loads a named set of level content once no resource request is pending.
bool script_level_content_load(Ptr<char> name, Ptr<char> entry);

/// Unloads a named set of level content once no resource request is pending.
bool script_level_content_unload(Ptr<char> name);

/// Makes the named cutscene current and shows or hides its props.
void script_cutscene_select_with_props(Ptr<char> cutscene);

/// Makes the named cutscene current and, for three of them, prepares the current room.
void script_cutscene_select(Ptr<char> cutscene);

inline constexpr Ptr<b8> cutscene_is_starting{0x331161};   // speech lines of scripts are left out meanwhile
inline constexpr Ptr<u32> intro_cutscene_count{0x33FEFC};  // cutscenes that the intro script has started

inline constexpr Text level_name_suffix{0x201B40, ".lev"};  // four characters behind a level's name

/// Entry of cutscene_delay_cases for each cutscene from the seventh on.
inline constexpr Ptr<const u8> cutscene_delays{0x4BD10};
inline constexpr Ptr<const u32> cutscene_delay_cases{0x4BD08};  // two places in the game's own code

}  // namespace title
