// What the game tells the multiworld client. The client puts its own functions here; without one nobody listens.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

/// Runs the client's part of a frame, before the hero's.
inline void (*vexa_ApFrame)() = [] {};

/// Is shown each script command with its arguments, before it runs.
inline void (*vexa_ApScript)(const title::ScriptCommandDesc& command, Ptr<title::ScriptArgument> arguments) =
    [](const title::ScriptCommandDesc&, Ptr<title::ScriptArgument>) {};

/// Hears that a creature has been defeated.
inline void (*vexa_ApEnemyDown)(Ptr<title::ActorRecord> creature) = [](Ptr<title::ActorRecord>) {};
