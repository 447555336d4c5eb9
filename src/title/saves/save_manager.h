// Keeps what the save menus need to know of the three slots and takes save requests and slot choices.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the fixed name of the single save file.
inline constexpr Original<Ptr<char>()> save_manager_get_file_name{0x0002AA10};

/// Reads the locale file once and works out the language of the save names and dates.
inline constexpr Original<void()> save_manager_load_locale{0x0002AA20};

/// Allocates the buffer for three saved games, resets the manager and returns the fixed save name.
inline constexpr Original<Ptr<char>()> save_manager_create{0x0002AB50};

/// Writes the name of a slot in the player's language into the manager's buffer and returns the buffer.
inline constexpr Original<Ptr<char>(u32 slot)> save_manager_build_slot_name{0x0002ABC0};

/// Returns 1 once the save machine has run since the manager was created.
inline constexpr Original<u32()> save_manager_has_run{0x0002AD30};

/// Asks for a save, allows all slot questions again, starts the machine at state 1 and returns 1.
inline constexpr Original<u32()> save_manager_request_save{0x0002AD40};

/// Takes back the save request and starts the machine at state 1 without a device.
inline constexpr Original<void()> save_manager_reset{0x0002AD70};

/// Returns the state word of the save machine.
inline constexpr Original<u32()> save_manager_get_state{0x0002AD90};

/// Returns the address of the two-word report of free space.
inline constexpr Original<Ptr<u32>()> save_manager_get_space_report{0x0002ADA0};

/// Returns the slot of the game in play, or -1.
inline constexpr Original<s32()> save_manager_get_current_slot{0x0002ADB0};

/// Takes the slot chosen on the saved games page and goes on to the question about it.
inline constexpr Original<void(u32 slot)> save_manager_pick_slot{0x0002ADC0};

/// Takes the slot chosen on the save screen inside a level; the flag selects state 47, otherwise 301.
inline constexpr Original<void(u32 slot, bool flag)> save_manager_pick_slot_in_level{0x0002AE30};

/// Returns the state to which an answered error message goes back.
inline constexpr Original<u32()> save_manager_get_return_state{0x0002AF40};

}  // namespace title
