// Starts the game: sets everything up once and then runs the top-level state machine forever.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// The title's main function: sets the game up once and then runs the top-level state machine forever.
void game_main();

/// One-time set-up of the engine, the progress data, the grammars and the script machine.
void game_main_set_up(Ptr<EngineConfig> config);

}  // namespace title
