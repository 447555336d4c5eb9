// Finds and reads the game's files in mounted archives or on the disc.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Builds the lower-case path with slashes that archives use from the thread's folder prefix and the name.
inline constexpr Original<void(Ptr<char> name, Ptr<char> out)> file_path_in_archive{0x001593D0};

/// Builds the lower-case disc path with backslashes from the thread's folder prefix and the name.
inline constexpr Original<void(Ptr<char> name, Ptr<char> out)> file_path_on_disc{0x00159420};

/// Sets the calling thread's scratch string, the folder put in front of every file name.
inline constexpr Original<void(Ptr<char> prefix)> file_path_set_prefix{0x00159490};

/// Copies the calling thread's folder prefix, cut to size - 1 characters.
inline constexpr Original<void(Ptr<char> out, u32 size)> file_path_get_prefix{0x001594B0};

/// Returns whether the file is in a mounted archive or on the disc.
inline constexpr Original<bool(Ptr<char> name)> file_path_exists{0x00159510};

}  // namespace title
