// Keeps what the save menus need to know of the three slots and takes save requests and slot choices.
#pragma once

#include <array>

#include "guest/guest.h"
#include "title/progress/save_file.h"
#include "title/records.h"

namespace title {

namespace SaveStates {
/// Steps and questions of the save machine. Which step a state takes, only the image knows: where nothing else tells,
/// the names follow the sample. Errors of the device have no names here, since there are none.
enum SaveState : u32 {
    start = 1,
    choosing_device = 2,
    checking_device = 4,
    device_is_usable = 6,
    preparing_device = 7,
    space_is_there = 9,
    making_single_file = 10,
    slots_are_read = 11,
    slot_is_chosen = 13,
    loading = 14,
    loaded = 15,
    slot_is_free = 16,
    clearing = 17,
    cleared = 18,
    failed = 19,
    device_is_full = 20,
    beginning_game = 22,
    new_game_is_written = 23,
    single_file_is_damaged = 24,
    deletion_is_wanted = 25,
    deleting = 26,
    deleted = 27,
    slots_are_shown = 28,

    // What the player wants, or the machine by itself: each leads to one of the next group.
    starting_over = 30,
    device_is_chosen = 31,
    creating_single_file = 32,
    deletion_is_certain = 33,
    clearing_is_certain = 34,
    device_is_to_be_prepared = 35,
    space_is_wanted = 36,
    saving_is_certain = 37,
    device_is_in_order = 38,

    device_has_changed = 42,
    slot_is_in_play = 43,
    slot_is_empty = 44,
    loading_is_certain = 45,
    single_file_is_made = 46,
    slot_is_chosen_in_level = 47,
    saved = 49,
    slot_is_to_be_compared = 50,

    // One frame more, in which the player sees what comes.
    before_choosing_device = 100,
    before_checking_device = 101,
    before_reading_slots = 102,
    before_making_single_file = 103,
    before_deleting_slot = 104,
    before_loading_slot = 105,
    before_saving_slot = 106,
    before_clearing = 107,
    before_checking_space = 108,
    before_preparing_device = 109,

    reading_slots = 200,
    checking_space = 201,
    loading_slot = 202,
    saving_slot = 203,
    deleting_slot = 204,
    late_notice = 300,
    used_slot_is_chosen_in_level = 301,
    single_file_is_missing = 302,
    beginning_game_in_slot = 303,
    slot_0_is_damaged = 400,
    slot_1_is_damaged = 401,
    slot_2_is_damaged = 402,
};
}  // namespace SaveStates
using SaveStates::SaveState;

constexpr u32 save_slot_count = 3;

constexpr u32 slot_file_name_size = 128;

/// Returns the fixed name of the single save file.
Ptr<char> save_manager_get_file_name();

/// Reads the locale file once and works out the language of the save names and dates.
inline constexpr Original<void()> save_manager_load_locale{0x0002AA20};

/// Allocates the buffer for three saved games, resets the manager and returns the fixed save name.
Ptr<char> save_manager_create();

/// Writes the name of a slot in the player's language into the manager's buffer and returns the buffer.
Ptr<char> save_manager_build_slot_name(u32 slot);

/// Returns 1 once the save machine has run since the manager was created.
u32 save_manager_has_run();

/// Asks for a save, allows all slot questions again, starts the machine anew and returns 1.
u32 save_manager_request_save();

/// Takes back the save request and starts the machine anew without a device.
void save_manager_reset();

/// Returns the state word of the save machine.
u32 save_manager_get_state();

/// Returns the address of the report of free space.
Ptr<SaveSpaceReport> save_manager_get_space_report();

/// Returns the slot of the game in play, or -1.
s32 save_manager_get_current_slot();

/// Takes the slot chosen on the saved games page and goes on to the question about it.
void save_manager_pick_slot(u32 slot);

/// Takes the slot chosen on the save screen inside a level. The player is asked first if that loses another game.
void save_manager_pick_slot_in_level(u32 slot, bool loses_nothing);

/// Returns the state to which an answered error message goes back.
u32 save_manager_get_return_state();

inline constexpr Ptr<Ptr<char>> save_file_name{0x32E230};      // of the single file; always single_save_name
inline constexpr Ptr<u32> scanned_device_signature{0x32E234};  // of the save device at the last scan or load
inline constexpr Ptr<SaveState> save_return_state{0x32E240};   // to which an answered error message goes back
inline constexpr Ptr<u32> save_manager_was_run{0x32E244};      // 1 once the save machine has run

/// Of each slot: 1 lets a scan stop at its damaged file and ask about it.
inline constexpr Array<u32, 3> slot_questions{0x32E250};

inline constexpr Ptr<u32> selected_save_slot{0x32E25C};      // 0 to 2
inline constexpr Ptr<Ptr<SaveRecord>> save_slots{0x32E260};  // three of them, 57516 bytes
inline constexpr Ptr<s32> current_save_slot{0x32E264};       // of the game in play, -1: none
inline constexpr Ptr<u32> save_is_requested{0x32E268};

inline constexpr Array<DateTime, 3> save_slot_times{0x32E3F4};  // when each slot was written
inline constexpr Ptr<SaveSpaceReport> save_space_report{0x32E42C};
inline constexpr Ptr<s32> save_device{0x32E434};          // -1: none
inline constexpr Ptr<s32> current_save_device{0x32E43C};  // save_device of the game in play, -1: none

/// Where a question about a slot leads back to: slots_are_shown, or starting_over from a list that was just read.
inline constexpr Ptr<SaveState> question_origin{0x32E440};

inline constexpr Ptr<SaveState> save_state{0x32E464};

/// 0: in order or empty; 12: damaged; else an error code.
inline constexpr Array<u32, 3> save_slot_statuses{0x32E470};

inline constexpr Text single_save_name{0x1FCD60, "games"};  // of the file that holds all three slots

using SlotNames = std::array<Ptr<char>, save_slot_count>;

/// In languages without names of their own.
inline constexpr SlotNames plain_slot_names{Text{0x1FCDE0, "Game 1"}, Text{0x1FCDEC, "Game 2"},
                                            Text{0x1FCDF8, "Game 3"}};

/// In languages 2 to 7; which has which is written in the game's own code.
inline constexpr SlotNames slot_names_by_language[] = {
    {Text{0x1FCEE8, "Game 1 b"}, Text{0x1FCEF8, "Game 2 b"}, Text{0x1FCF08, "Game 3 b"}},
    {Text{0x1FCEB8, "Game 1 c"}, Text{0x1FCEC8, "Game 2 c"}, Text{0x1FCED8, "Game 3 c"}},
    {Text{0x1FCE88, "Game 1 d"}, Text{0x1FCE98, "Game 2 d"}, Text{0x1FCEA8, "Game 3 d"}},
    {Text{0x1FCE4C, "Game 1 e"}, Text{0x1FCE60, "Game 2 e"}, Text{0x1FCE74, "Game 3 e"}},
    {Text{0x1FCE34, "Save 1"}, Text{0x1FCE3C, "Save 2"}, Text{0x1FCE44, "Save 3"}},
    {Text{0x1FCE04, "Game 1 g"}, Text{0x1FCE14, "Game 2 g"}, Text{0x1FCE24, "Game 3 g"}}};

}  // namespace title
