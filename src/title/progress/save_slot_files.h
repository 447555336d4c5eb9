// Saves and loads games, each in a file of its own.
#pragma once

namespace title {

// Each is a step of the save machine and leads to its next state.

/// Finds the saved games, reads them into the save buffer and notes how each slot is.
void save_slots_read();

/// Looks whether there is room for three games.
void save_slots_check_space();

// These work on the selected slot.

void save_slot_load_game();
void save_slot_save_game();

/// Begins a new game and saves it.
void save_slot_begin_game();

void save_slot_delete();

}  // namespace title
