// What the player owns and has achieved, and what he has chosen on the options page.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// What the player has set on the options page.
struct PlayerOptions {
    u32 language;
    b8 first_switch;           // row 1 of the options page; what it switches is not known
    b8 camera_stick_is_plain;  // off: the stick that looks around works the other way round
    b8 has_vibration;
    b8 has_subtitles;
    f32 music_level;    // 0.1 to 1
    f32 effects_level;  // 0.1 to 1
    f32 speech_level;   // 0.1 to 1
};
static_assert(sizeof(PlayerOptions) == 20);

#pragma pack(push, 2)  // some fields lie where their kind is not aligned
/// The player's beans, items, cards, found things and spell buttons.
struct ProgressBlock {
    u8 flags;            // bit 1: the hero's health stays full; every load clears them
    s8 screen_offset_x;  // a load brings it into -15 to 15
    s8 screen_offset_y;  // a load brings it into -15 to 15
    u8 unknown_3[3];
    u8 has_extended_pages;  // 1: the grid presentation has six pages in place of three
    u8 unknown_7;
    u16 held_items[12];        // item ids, 0: empty; slots 0 to 5 for ids below 16, the others for the rest
    s16 held_item_counts[12];  // of the same slot in held_items, at most 20
    s16 bean_count;
    s16 bean_capacity;    // 50, or 150 with the larger bag
    s16 challenge_count;  // of the running counting challenge; one of the items raises it
    f32 health;
    f32 maximum_health;        // 100 for each bar
    s16 inventory[17];         // entry ids 1 to 16, 0: empty; three groups begin at 0, 7 and 13
    s16 tracked_ids[6];        // 1 to 6 in the order in which they were added, 0: free
    s16 tracked_states[7];     // 0 to 3, by id; entry 0 belongs to no id
    s16 card_counts[101];      // by card index; 0: not owned, at most 9
    u8 found_quest_items[39];  // 34 to 36 are never counted or listed
    u8 unknown_371[3];
    s32 quest_item_values[39];  // -1 in a new game
    u8 marked_entries[14];      // not 0: the marked presentation shows the entry with its own picture and texts
    u16 level;                  // the level being set up
    u8 unknown_546[12];
    s16 best_counts[6];  // 0 to 10, below 0: none yet; 1: light, 3: bounce, 4: cutting, 5: fire
    u8 seen_cutscenes[44];
    s32 counters[4];  // of the displays
    u8 unknown_630[4];
    s32 best_flight_score;  // below 0: none yet
    s32 save_point;         // where the hero appears
    u8 level_value;         // written at the start of the level's scripts
    u8 spell_buttons[3];    // spell ids, 0: empty; only 45 may stand on several buttons
    b8 item_35_is_used_up;  // inventory entry 7 is drawn dimmed
    b8 item_48_is_used_up;  // inventory entry 14 is drawn dimmed
    u8 unknown_648[2];
    f32 completion_score;  // worked out when a level is left
    s8 task_states[64];    // above 1: complete
    u8 active_tasks[10];   // task numbers, 255: free
    u8 unknown_728[54];
    u8 second_vessel_fill;  // kept for the hero
    u8 first_vessel_fill;   // kept for the hero
    /// Non-zero once the reward of a key was given; scripts write beyond it by index, up to the block's end.
    s16 reward_keys[6];
    s16 return_level;  // that the hero left last and may come back to; 0: none
    s32 return_save_point;
    u8 unknown_802[32];
};
static_assert(sizeof(ProgressBlock) == 834);
#pragma pack(pop)

inline constexpr Ptr<ProgressBlock> player_progress{0x329B52};  // the last part of saved_game
inline constexpr Ptr<PlayerOptions> player_options{0x356BBC};   // its first word is the language

}  // namespace title
