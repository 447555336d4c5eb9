// Reads the one file that holds all three saved games.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Reads the file with all three slots into the save buffer and stores the next state.
inline constexpr Original<void()> single_save_file_load{0x0002B5B0};

}  // namespace title
