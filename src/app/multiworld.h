// What menus need of the multiworld client: the places that the player may travel to. The client puts its own functions
// here; without one there are no places.
#pragma once

#include <string>

#include "guest/types.h"

namespace app {

struct TravelEntry {
    const char* name;
    s32 level;
    bool is_indented;  // belongs to the entry above
    bool is_owned;     // else it is locked
};

/// Whether the player takes part in a multiworld at all, and whether he is connected or has been.
inline bool (*multiworld_is_enabled)() = [] { return false; };
inline bool (*multiworld_is_active)() = [] { return false; };

/// What the player has to put right before his multiworld works; empty when nothing is wrong. Any thread may ask.
inline std::string (*multiworld_advice)() = [] { return std::string(); };

/// Whether there is a level that he can leave for another place. Any thread may ask.
inline bool (*player_can_travel)() = [] { return true; };

/// Reads an entry; false past the last one.
inline bool (*read_travel_entry)(u32 index, TravelEntry& entry) = [](u32, TravelEntry&) { return false; };

/// Sends the player to an entry's place in the game's next frame.
inline void (*request_travel)(u32 index) = [](u32) {};

}  // namespace app
