// Opens the title's archive files, indexes what they hold and finds a file in them by name.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Opens an archive file and builds its hashed directory in memory; returns the archive, or 0 when the file is no
/// archive.
inline constexpr Original<Ptr<Archive>(Ptr<char> file_name)> archive_file_mount{0x00184590};

/// Closes the archive file and frees its lock, directory, name blocks and record; a null archive does nothing.
inline constexpr Original<void(Ptr<Archive> archive)> archive_file_unmount{0x001848F0};

/// Finds the entry of a full file name in the archive; of several it takes the one nearest to the file position; 0 when
/// there is none.
inline constexpr Original<Ptr<ArchiveEntry>(Ptr<Archive> archive, Ptr<char> name)> archive_file_find{0x00184940};

/// Tells whether the archive holds the name.
inline constexpr Original<bool(Ptr<Archive> archive, Ptr<char> name)> archive_file_holds{0x00184AA0};

/// Returns the size in bytes of the named entry's contents, or 0 when the archive does not hold it.
inline constexpr Original<u32(Ptr<Archive> archive, Ptr<char> name)> archive_file_entry_size{0x00184AC0};

/// Returns the 28-bit hash of a name, which the archives and the resource cache use to choose a bucket.
inline constexpr Original<u32(Ptr<char> name)> archive_name_hash{0x00185200};

}  // namespace title
