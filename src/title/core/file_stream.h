// Finds and reads the game's files in mounted archives or on the disc.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Opens a file for reading from an archive or the disc and returns the stream, or 0 when there is none.
inline constexpr Original<Ptr<FileStream>(Ptr<char> name, bool archive_only)> file_stream_open{0x00159620};

/// Closes the file and frees the stream.
inline constexpr Original<void(Ptr<FileStream> stream)> file_stream_close{0x001597E0};

/// Reads the next bytes of the file and returns how many arrived.
inline constexpr Original<u32(Ptr<FileStream> stream, Ptr<void> buffer, u32 count)> file_stream_read{0x00159830};

/// Moves the position from the start (0), the present place (1) or back from the end (2); returns 0.
inline constexpr Original<u32(Ptr<FileStream> stream, s32 offset, u32 origin)> file_stream_seek{0x00159980};

/// Returns the position in the file.
inline constexpr Original<u32(Ptr<FileStream> stream)> file_stream_tell{0x00159A80};

/// Returns whether the position has reached the end of the file.
inline constexpr Original<bool(Ptr<FileStream> stream)> file_stream_at_end{0x00159AA0};

/// Reads a whole file into a new heap block and returns it with its size, or 0.
inline constexpr Original<Ptr<void>(Ptr<char> name, Ptr<u32> size_out)> file_stream_load_file{0x00159AE0};

}  // namespace title
