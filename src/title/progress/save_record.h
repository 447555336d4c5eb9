// Lays down what a saved game holds and copies it between the running game and a slot.
#pragma once

#include <string>

#include "guest/guest.h"
#include "title/levels/level_record.h"
#include "title/records.h"
#include "title/system/player_progress.h"

namespace title {

/// Everything that a saved game holds.
struct SaveRecord {
    char time_text[32];         // of the last snapshot, from hours to seconds
    char date_text[32];         // in the order of the language
    PlayerOptions options;      // as the last snapshot found them; a load does not apply the language
    LevelRecord levels[26];     // 6 to 31
    LevelRecord shared_object;  // of the one object that keeps its state across levels
    /// Items of the multiworld that this game has been given. The game itself leaves these two bytes 0.
    u16 received_item_count : 14;
    u16 waiting_quest_items : 2;  // a bit for each given one that the hero had no place for
    ProgressBlock progress;
};
static_assert(sizeof(SaveRecord) == 19172);

/// What lists of saved games say of one: when it was saved, and how much of the game is done.
std::string save_record_date(const SaveRecord& game);
std::string save_record_share(const SaveRecord& game);

/// Replaces the running game's record by a slot image and applies its options.
void save_record_load(Ptr<SaveRecord> slot);

/// Stamps the running game's record with time, date and options and copies it into a slot image.
void save_record_snapshot(Ptr<SaveRecord> slot);

inline constexpr Ptr<SaveRecord> saved_game{0x3253B0};  // all that a saved game holds, as it is in play

}  // namespace title
