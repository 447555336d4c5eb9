// The first steps of the program, before any part of the console runs.
#pragma once

#include <string>

#include "runtime/image.h"

namespace runtime {

/// Which state of the sources the program was built from.
extern const char program_commit[];

/// Makes the executable's folder the working folder and sets up its log and environment variables.
/// Returns false, after telling the player, when the game runs there already.
bool enter_home();

/// Whether a desktop has started the program, which shows nobody what it prints there.
bool is_from_desktop(int output);

/// Waits until the terminal and the log have all that was printed. The program ends right after it.
void finish_log();

/// Has a function called whenever somebody starts the game from this folder again.
void on_second_start(void (*function)());

/// Applies a file with lines NAME=value to the program's own variables; one that is already set stays as it is.
void load_environment(const char* path);

/// Reads the title's image, checks it and puts it into guest memory.
/// Ends the program with a message when it cannot be played.
Image load_title(const char* path);

/// Ends the program with a message to the player.
[[noreturn]] void refuse_to_start(const std::string& message);

}  // namespace runtime
