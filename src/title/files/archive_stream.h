// Reads a file inside an archive, plain or packed in compressed blocks, as if it were a file of its own.
#pragma once

#include "title/files/archive_file.h"
#include "title/files/file_stream.h"

namespace title {

struct ArchiveStream {
    Ptr<ArchiveEntry> entry;
    Ptr<Archive> archive;
    Ptr<u8> block;   // the unpacked one that holds the byte before the position; null for a plain file
    u32 position;    // in the file's contents
    u32 next_block;  // offset in the archive file
};
static_assert(sizeof(ArchiveStream) == 20);

/// Opens a file of an archive; null when the archive does not hold it.
Ptr<ArchiveStream> archive_stream_open(Ptr<Archive> archive, Ptr<char> name);
void archive_stream_close(Ptr<ArchiveStream> stream);

/// Reads the next bytes and returns how many there were; a damaged block ends the file.
u32 archive_stream_read(Ptr<ArchiveStream> stream, Ptr<void> destination, u32 size);

/// Moves the position; returns 0.
u32 archive_stream_seek(Ptr<ArchiveStream> stream, s32 offset, SeekOrigin origin);
u32 archive_stream_tell(Ptr<ArchiveStream> stream);
bool archive_stream_at_end(Ptr<ArchiveStream> stream);

/// Unpacks one block.
void archive_block_decode(Ptr<void> source, Ptr<void> destination);

}  // namespace title
