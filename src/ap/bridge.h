// Stands between the game and the multiworld server: says what is switched on, takes reports of checks and hands out
// received items. Until ap::start_client has put the client's own functions here, these do nothing.
#pragma once

#include <string>

#include "app/multiworld.h"  // app::multiworld_is_enabled, app::multiworld_is_active
#include "guest/types.h"

namespace ap {

/// Something that the multiworld gives the hero.
struct ReceivedItem {
    std::string kind;  // "pass", "dungeon", "spell", "quest", "card", "health", "bag", "beans", "frog" or "sweet"
    s32 number;        // of the spell, quest item or card; 0 for other kinds
};

/// Connects to the server. All but the first call do nothing.
inline void (*connect)() = [] {};

/// Takes what the server has sent, and has what has happened since the last call written to the disk, at the end of
/// each frame. That goes on while a menu holds the hero: the travel page shows what opens meanwhile.
inline void (*end_frame)() = [] {};

/// Reports a check by its key in the catalog. Unknown keys and those reported before are passed over.
inline void (*report_check)(const std::string& key) = [](const std::string&) {};

/// Whether a check of that key has been reported in this multiworld.
inline bool (*is_checked)(const std::string& key) = [](const std::string&) { return false; };

/// Whether the catalog has a check of that key, and the player takes part in a multiworld.
inline bool (*is_known)(const std::string& key) = [](const std::string&) { return false; };

/// Reads the next item that this game has not been given yet; false when there is none. The game as it was saved
/// counts: items that came after a save come again once it is loaded.
inline bool (*next_item)(ReceivedItem& item) = [](ReceivedItem&) { return false; };

/// Notes that the hero has the item that next_item read last.
inline void (*note_item_given)() = [] {};

/// Whether the player owns an item of that name in the catalog in this multiworld. Any thread may ask.
inline bool (*has_item)(const std::string& item_name) = [](const std::string&) { return false; };

/// What the player has chosen for his slot: whether to begin behind the tutorial, and how many different cards are the
/// goal (0 when something else is).
inline bool (*tutorial_is_skipped)() = [] { return true; };
inline s32 (*cards_goal)() = [] { return 0; };

/// Reports that the goal is reached. All but the first call do nothing.
inline void (*report_goal)() = [] {};

/// Puts the client's own functions in place of the ones above.
void start_client();

}  // namespace ap
