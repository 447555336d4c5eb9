// Keeps what the save menus need to know of the three slots and takes save requests and slot choices.
#pragma once

#include "guest/guest.h"
#include "title/progress/save_file.h"
#include "title/records.h"

namespace title {

namespace SaveStates {
/// Steps and questions of the save machine; those without a name only lead to others.
enum SaveState : u32 {
    start = 1,
    choosing_device = 2,
    device_is_usable = 6,
    space_is_there = 9,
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
    starting_over = 30,
    device_is_chosen = 31,
    creating_single_file = 32,
    deletion_is_certain = 33,
    device_is_in_order = 38,
    device_has_changed = 42,
    slot_is_in_play = 43,
    slot_is_empty = 44,
    single_file_is_made = 46,
    slot_is_chosen_in_level = 47,
    saved = 49,
    reading_slots = 200,
    loading_slot = 202,
    saving_slot = 203,
    deleting_slot = 204,
    late_notice = 300,
    used_slot_is_chosen_in_level = 301,
    single_file_is_missing = 302,
    slot_0_is_damaged = 400,
    slot_1_is_damaged = 401,
    slot_2_is_damaged = 402,
};
}  // namespace SaveStates
using SaveStates::SaveState;

constexpr u32 save_slot_count = 3;

inline constexpr Ptr<u32> locale_load_count{0x32E228};  // nobody reads it
inline constexpr Ptr<u32> locale_file_was_read{0x32E22C};
inline constexpr Ptr<Ptr<char>> save_file_name{0x32E230};      // of the single file; always single_save_name
inline constexpr Ptr<u32> scanned_device_signature{0x32E234};  // of the save device at the last scan or load
inline constexpr Ptr<u32> save_manager_unread_word{0x32E23C};  // 0; nobody reads it
inline constexpr Ptr<SaveState> save_return_state{0x32E240};   // to which an answered error message goes back
inline constexpr Ptr<u32> save_manager_was_run{0x32E244};      // 1 once the save machine has run

/// 3 entries; of each slot: 1 lets a scan stop at its damaged file and ask about it.
inline constexpr Ptr<u32> slot_questions{0x32E250};

inline constexpr Ptr<u32> selected_save_slot{0x32E25C};      // 0 to 2
inline constexpr Ptr<Ptr<SaveRecord>> save_slots{0x32E260};  // three of them, 57516 bytes
inline constexpr Ptr<s32> current_save_slot{0x32E264};       // of the game in play, -1: none
inline constexpr Ptr<u32> save_is_requested{0x32E268};

/// 384 entries; three names of slot_file_name_size characters, as the scan found them.
inline constexpr Ptr<char> slot_file_names{0x32E270};
constexpr u32 slot_file_name_size = 128;

inline constexpr Ptr<u32> requested_save_size{0x32E3F0};   // bytes; nobody reads it
inline constexpr Ptr<DateTime> save_slot_times{0x32E3F4};  // 3 entries; when each slot was written
inline constexpr Ptr<SaveSpaceReport> save_space_report{0x32E42C};
inline constexpr Ptr<s32> save_device{0x32E434};          // -1: none
inline constexpr Ptr<s32> current_save_device{0x32E43C};  // save_device of the game in play, -1: none

/// State of the slot list that the question came from, 28 or 30.
inline constexpr Ptr<u32> question_origin{0x32E440};

inline constexpr Ptr<SaveState> save_state{0x32E464};

/// 3 entries; 0: in order or empty; 12: damaged; else an error code.
inline constexpr Ptr<u32> save_slot_statuses{0x32E470};

inline constexpr Ptr<u32> save_manager_second_unread_word{0x32E488};  // 0; nobody reads it

/// 256 entries; in the language of the player; buffer of save_manager_build_slot_name.
inline constexpr Ptr<char> slot_name{0x32E490};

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

/// Asks for a save, allows all slot questions again, starts the machine at state 1 and returns 1.
u32 save_manager_request_save();

/// Takes back the save request and starts the machine at state 1 without a device.
void save_manager_reset();

/// Returns the state word of the save machine.
u32 save_manager_get_state();

/// Returns the address of the report of free space.
Ptr<SaveSpaceReport> save_manager_get_space_report();

/// Returns the slot of the game in play, or -1.
s32 save_manager_get_current_slot();

/// Takes the slot chosen on the saved games page and goes on to the question about it.
void save_manager_pick_slot(u32 slot);

/// Takes the slot chosen on the save screen inside a level; the flag selects state 47, otherwise 301.
void save_manager_pick_slot_in_level(u32 slot, bool flag);

/// Returns the state to which an answered error message goes back.
u32 save_manager_get_return_state();

}  // namespace title
