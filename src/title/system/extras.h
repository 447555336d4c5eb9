// Where the program takes part in the game's own code: these functions have their bodies in src/extras.
#pragma once

#include <string>

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Whether the kind of a picked-up bean is said aloud.
bool bean_kinds_are_spoken();

/// Whether the black bars of cutscenes show. Only a wide picture can do without them.
bool cutscene_bars_are_drawn();

/// Factor of the rate of each animation that takes the hero through a door.
f32 door_speed();

/// Whether the player is in a menu of the program's own. To the game it looks as if nobody touched the pad.
bool program_menu_is_open();

/// Shows the player a message in a window of its own; the game goes on behind it.
void tell_player(const std::string& message);

/// Is called with each command of a script before it runs.
void script_command_begins(const ScriptCommandDesc& command, ScriptContext& context, Ptr<ScriptArgument> arguments);

/// Writes the game's own perspective and ours into the log, the first time that it is called with an image that has its
/// own. The arguments are those of render_set_viewport, which calls it.
void compare_perspectives(f32 left, f32 right, f32 top, f32 bottom);

}  // namespace title
