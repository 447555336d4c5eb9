// What the game tells the multiworld client. The client puts its own functions here; without one nobody listens.
#pragma once

#include "app/pad_state.h"
#include "guest/guest.h"
#include "title/records.h"

namespace extras {

/// Runs the client's part of a frame, before the hero's.
inline void (*multiworld_frame)() = [] {};

/// Is shown each script command with its arguments, before it runs.
inline void (*multiworld_script_command)(const title::ScriptCommandDesc& command, const title::ScriptContext& context,
                                         Ptr<title::ScriptArgument> arguments) =
    [](const title::ScriptCommandDesc&, const title::ScriptContext&, Ptr<title::ScriptArgument>) {};

/// Hears that a creature has been defeated.
inline void (*multiworld_creature_defeated)(Ptr<title::ActorRecord> creature) = [](Ptr<title::ActorRecord>) {};

/// May change what the game is to see of the first pad.
inline void (*multiworld_pad)(app::PadState& pad) = [](app::PadState&) {};

}  // namespace extras
