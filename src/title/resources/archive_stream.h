// Reads a file inside an archive, plain or packed in compressed blocks, as if it were a file of its own.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Decompresses one packed block; the native code behind it takes the lengths of both buffers and stops at them.
inline constexpr Original<void(Ptr<void> source, Ptr<void> destination)> archive_block_decode{0x00184430};

/// Opens the named entry of an archive for reading; returns 0 when the archive does not hold it.
inline constexpr Original<Ptr<ArchiveStream>(Ptr<Archive> archive, Ptr<char> name)> archive_stream_open{0x00184AF0};

/// Reads bytes of the entry at the current position, unpacking blocks as needed; returns the number of bytes delivered.
inline constexpr Original<u32(Ptr<ArchiveStream> stream, Ptr<void> destination, u32 size)> archive_stream_read{
    0x00184BB0};

/// Moves the read position from the start (0), the current position (1) or back from the end (2); returns 0.
inline constexpr Original<u32(Ptr<ArchiveStream> stream, s32 offset, u32 origin)> archive_stream_seek{0x00184D50};

/// Returns the read position within the entry.
inline constexpr Original<u32(Ptr<ArchiveStream> stream)> archive_stream_tell{0x00184E90};

/// Tells whether the read position has reached the entry's size.
inline constexpr Original<bool(Ptr<ArchiveStream> stream)> archive_stream_at_end{0x00184EA0};

/// Frees the stream and its decode buffer.
inline constexpr Original<void(Ptr<ArchiveStream> stream)> archive_stream_close{0x00184EC0};

}  // namespace title
