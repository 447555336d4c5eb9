// Saves and loads games, all three in one file: the image has this way, too, and chooses.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

// Each is a step of the save machine and leads to its next state. Slots are those of the save buffer, into which the
// whole file is read; the selected one is meant.

/// Reads the file with all three slots into the save buffer and stores the next state.
void single_save_file_load();

/// Creates the file with three empty slots.
void single_save_file_create();

void single_save_file_load_game();
void single_save_file_save_game();

/// Begins a new game and saves it.
void single_save_file_begin_game();

void single_save_file_clear_slot();

/// Deletes the file with all games.
void single_save_file_delete();

}  // namespace title
