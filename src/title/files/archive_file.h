// Opens the title's archive files, indexes what they hold and finds a file in them by name.
#pragma once

#include "guest/guest.h"

namespace title {

struct FileStream;
struct TitleLock;

/// A file in an archive. Its full name is the path part followed by the name part.
struct ArchiveEntry {
    static constexpr u32 packed_flag = 0x80000000;

    Ptr<char> name;
    Ptr<char> path;
    u32 data_offset;  // in the archive file
    u32 size_and_flag;

    u32 size() const { return size_and_flag & ~packed_flag; }
    bool is_packed() const { return size_and_flag & packed_flag; }
};
static_assert(sizeof(ArchiveEntry) == 16);

/// What an archive file begins with. The directory follows; the paths and then the names lie at strings_offset.
struct ArchiveHeader {
    char magic[4];
    u32 unknown_4;
    u32 entry_count;
    u32 strings_offset;
    u32 names_size;
    u32 paths_size;
};
static_assert(sizeof(ArchiveHeader) == 24);

struct Archive {
    static constexpr u32 bucket_count = 256;

    Ptr<FileStream> file;  // shared by all who read in the archive; guarded by the lock
    Ptr<char> names;
    Ptr<char> paths;
    ArchiveHeader header;
    u32 bucket_sizes[bucket_count];
    Ptr<ArchiveEntry> buckets[bucket_count];
    Ptr<ArchiveEntry> entries;  // grouped by bucket
    s32 last_found;             // -1: none
    Ptr<TitleLock> lock;
};
static_assert(sizeof(Archive) == 2096);

/// Opens an archive file and builds its directory; null when the file is missing, damaged or no archive.
Ptr<Archive> archive_file_mount(Ptr<char> file_name);
void archive_file_unmount(Ptr<Archive> archive);

/// For when something is missing without which the game cannot go on: tells the player which archive could not be
/// opened last, if there was one.
void archive_file_tell_missing();

/// Finds a file by its full name, without regard to case; null when the archive does not hold it. Of several with
/// one name it takes the one nearest to where the archive was read last.
Ptr<ArchiveEntry> archive_file_find(Ptr<Archive> archive, Ptr<char> name);
bool archive_file_holds(Ptr<Archive> archive, Ptr<char> name);

/// Returns the size of a file's contents, or 0 when the archive does not hold it.
u32 archive_file_entry_size(Ptr<Archive> archive, Ptr<char> name);

/// The 28-bit hash by which archives and the resource cache sort names.
u32 archive_name_hash(Ptr<const char> name);

}  // namespace title
