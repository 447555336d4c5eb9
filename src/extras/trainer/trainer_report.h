// Writes what the game is doing into files, for who looks for a fault in it.
#pragma once

#include <string>

namespace extras {

/// Begins to answer the tool's requests for reports.
void report_start();

/// Writes a report into a folder: the frame that is shown next, the stacks of all threads and the state of the game.
void report_write(const std::string& folder);

/// Writes the game's memory and the player's progress into a folder.
void dump_memory(const std::string& folder);

/// Saves the next frame as a picture beside the program, while the game goes on.
void request_capture();

}  // namespace extras
