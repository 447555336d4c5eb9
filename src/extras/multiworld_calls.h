// What the game tells the multiworld client. The client puts its own functions here; without one nobody listens.
#pragma once

#include "app/pad_state.h"
#include "guest/guest.h"
#include "title/records.h"

/// Runs the client's part of a frame, before the hero's.
inline void (*vexa_ApFrame)() = [] {};

/// Is shown each script command with its arguments, before it runs.
inline void (*vexa_ApScript)(const title::ScriptCommandDesc& command, const title::ScriptContext& context,
                             Ptr<title::ScriptArgument> arguments) =
    [](const title::ScriptCommandDesc&, const title::ScriptContext&, Ptr<title::ScriptArgument>) {};

/// Hears that a creature has been defeated.
inline void (*vexa_ApEnemyDown)(Ptr<title::ActorRecord> creature) = [](Ptr<title::ActorRecord>) {};

/// May change what the game is to see of the first pad.
inline void (*vexa_ApPad)(app::PadState& pad) = [](app::PadState&) {};
