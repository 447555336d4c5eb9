// Reads the game's files, from a mounted archive when one holds them, else from the disc.
//
// A disc that cannot be read ends in the game's disc-error screen, which never returns.
#pragma once

#include <string>

#include "guest/guest.h"

namespace title {

struct ArchiveStream;

/// An open file. Files of the disc are read in blocks of 64 KB, one of which is kept.
struct FileStream {
    u8 is_inert;  // reads, seeks and closing then do nothing
    u8 unknown_1[3];
    u32 handle;
    Ptr<ArchiveStream> in_archive;  // null for a file of the disc, which alone uses the rest
    u32 unknown_12[2];
    u32 position;
    u32 file_pointer;  // of the handle
    s32 block;         // the one in the buffer; -1: none
    u32 block_size;    // what the file had for it
    s32 size;          // -1 until somebody asks
    Ptr<u8> buffer;
};
static_assert(sizeof(FileStream) == 44);

/// Opens a file for reading; null when there is none.
Ptr<FileStream> file_stream_open(Ptr<char> name, bool archive_only = false);
void file_stream_close(Ptr<FileStream> stream);

Ptr<FileStream> file_stream_open_unhooked(Ptr<char> name, bool archive_only);
void file_stream_close_unhooked(Ptr<FileStream> stream);

/// Reads the next bytes and returns how many there were.
u32 file_stream_read(Ptr<FileStream> stream, Ptr<void> buffer, u32 count);

enum SeekOrigin : u32 { from_start, from_position, back_from_end };

/// Moves the position; returns 0.
u32 file_stream_seek(Ptr<FileStream> stream, s32 offset, SeekOrigin origin);
u32 file_stream_tell(Ptr<FileStream> stream);
bool file_stream_at_end(Ptr<FileStream> stream);
u32 file_stream_get_size(Ptr<FileStream> stream);

/// Reads a whole file into a new heap block and returns it with its size; null when it is missing, empty or cut off.
Ptr<void> file_stream_load_file(Ptr<char> name, Ptr<u32> size_out);

inline constexpr u32 no_disc_file = 0xFFFFFFFF;
enum class DiscAccess : u32 { none = 0, read = 0x80000000 };

/// Opens a file of the disc by its full path and returns its handle, or no_disc_file when there is none.
u32 disc_file_open(const std::string& path, DiscAccess access);

}  // namespace title
