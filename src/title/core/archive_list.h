// Finds and reads the game's files in mounted archives or on the disc.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Mounts an archive file under a key, which may be empty, puts it first in the list and returns its 144-byte record.
inline constexpr Original<Ptr<MountedArchive>(Ptr<char> file, Ptr<char> key)> archive_list_mount{0x00159280};

/// Unmounts the first archive in the list that has this key.
inline constexpr Original<void(Ptr<char> key)> archive_list_unmount{0x001592D0};

/// Returns the record of the mounted archive that holds the path and moves it to the front, or 0.
inline constexpr Original<Ptr<MountedArchive>(Ptr<char> path)> archive_list_find{0x00159350};

}  // namespace title
