// Reports what level scripts do and which creatures are defeated.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace ap {

/// Runs in the level of the last duel once its opponent is defeated. Then the game is won, unless cards are the goal.
inline constexpr char goal_script[] = "MaugrithDeadScript";

/// Set when the player travels to the scene behind that script, which is no victory, until the last day goes on.
inline bool last_scene_is_visited = false;

/// Looks at a script command before it runs.
void look_at_script(const title::ScriptCommandDesc& command, const title::ScriptContext& context,
                    Ptr<title::ScriptArgument> arguments);

/// Reports a creature that a script has given its behaviour.
void report_defeated(Ptr<title::ActorRecord> creature);

}  // namespace ap
