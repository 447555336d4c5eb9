// Takes the player to another level: for commands of the trainer, for test scripts and for the multiworld client.
#pragma once

#include "guest/types.h"
#include "title/system/game_state.h"

namespace extras {

/// Whether the player can walk about in a level of that number.
inline bool is_playable(u32 level) {
    return level >= title::Level::day_0 && level <= title::Level::day_6;
}

/// Changes to a level, by way of its hub when the game could not load it from here. False for others than playable
/// ones, and for those that the title lacks: these are passed over.
bool load_level_via_hub(u32 level);

/// Starts a script of the current level's root object.
void start_script(const char* name);

/// Notes that a frame of the hero begins.
void travel_begin_frame();

/// Goes on from a hub to the level for which it was loaded.
void travel_enter_level();

/// Starts the scripts for which a level was loaded.
void travel_arrive();

/// Whether a hub is being loaded only to go on from there.
bool travel_is_under_way();

/// Forgets where the player was going.
void travel_cancel();

/// Takes the player to a level, and starts a script there. Without one he arrives at the level's last save point.
void travel_to(u32 level, const char* script);

/// Whether he is on his way to, or has just come to, a level as if a saved game had been loaded there.
bool travel_is_revisit();

}  // namespace extras
