// The folders of saved games on the host.
#pragma once

#include <string>

namespace hle {

/// Removes saves of which a killed program has left no more than their name and picture, an hour ago or earlier. Titles
/// would take them for damaged ones. For the start of the program, below the folder of the hard disk.
void remove_unfinished_saves(const std::string& hard_disk);

}  // namespace hle
