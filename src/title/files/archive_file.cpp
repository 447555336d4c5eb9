// Reads an archive's directory, believing nothing in it, and finds files by hashed names.
#include "title/files/archive_file.h"

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <span>
#include <string>
#include <utility>

#include "title/files/file_stream.h"
#include "title/system/extras.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"
#include "title/system/title_lock.h"

namespace title {

namespace {

// Mounting reads the header, measures the file, and loads the two blocks of texts and the stored
// entries. Entries that point outside the file or the texts are dropped, and a counting sort then
// groups the rest into 256 buckets by the hash of path and name. A lookup hashes the wanted name
// in the same way and compares only the entries of one bucket. It also uses the position of the
// shared file, to choose between entries of one name.
constexpr Ptr<const char> archive_magic{0x20FEA0};
// The count in the header must stay below this, so the size of the stored directory fits easily in
// 32 bits: 32767 * 24 is 786408 bytes.
constexpr u32 entry_limit = 32768;

/// An entry as the file has it.
struct StoredEntry {
    // Counted from the start of the archive file.
    u32 data_offset;
    u32 is_packed;
    // The unpacked size. It must stay below 0x80000000, since ArchiveEntry keeps its packed flag
    // in the top bit.
    u32 size;
    u32 unknown_12;
    u32 name;  // offsets in the two blocks of strings
    u32 path;
};
// The directory is read from the file straight into an array of these, so the layout must not
// change.
static_assert(sizeof(StoredEntry) == 24);

// A null destination counts as a failed read, so callers can pass on a fresh allocation without
// checking it first.
template <class T>
bool read(Ptr<FileStream> file, Ptr<T> out, u32 size) {
    return out && file_stream_read(file, out, size) == size;
}

/// Whether the parts that the header names lie in the file.
bool is_sound(const ArchiveHeader& header, u64 file_size) {
    // The sums are made in 64 bits. In 32 bits an offset of 0xFFFFFFFF plus a size of 1 would wrap
    // to 0 and pass.
    return std::memcmp(header.magic, archive_magic.get(), sizeof(header.magic)) == 0 &&
           header.entry_count < entry_limit &&
           sizeof(ArchiveHeader) + u64{header.entry_count} * sizeof(StoredEntry) <= file_size &&
           u64{header.strings_offset} + header.names_size + header.paths_size <= file_size;
}

// In effect this adds the four bytes of the hash and keeps the low byte of the sum: 0x01020304
// gives bucket 10.
u32 bucket_of(u32 hash) {
    return (hash + (hash >> 8) + (hash >> 16) + (hash >> 24)) % Archive::bucket_count;
}

// Takes up a hash where another text left off, so hashing the path and then the name gives the
// same as hashing the joined text. Characters from 0x80 up count as negative numbers. "ab" gives
// 0x61 * 16 + 0x62 = 0x672.
u32 continue_hash(u32 hash, const char* text) {
    for (; *text; ++text) {
        hash = hash * 16 + static_cast<u32>(static_cast<s32>(static_cast<s8>(*text)));
        // Folds the top four bits back into bits 4 to 7 and clears them, which keeps the hash at
        // 28 bits: 0x12345678 becomes 0x02345668.
        if (const u32 high = hash & 0xF0000000) {
            hash = (hash ^ high >> 24) & 0x0FFFFFFF;
        }
    }
    return hash;
}

// The path must come before the name, as in the full name that a lookup hashes, or the lookup
// would search another bucket.
u32 bucket_of(const ArchiveEntry& entry) {
    return bucket_of(continue_hash(continue_hash(0, entry.path.get()), entry.name.get()));
}

// Turns text offsets into pointers, so both blocks of texts must be allocated and the offsets
// checked before the result is followed.
ArchiveEntry make_entry(Ptr<Archive> archive, const StoredEntry& stored) {
    return {archive->names + stored.name, archive->paths + stored.path, stored.data_offset,
            stored.size | (stored.is_packed ? ArchiveEntry::packed_flag : 0)};
}

/// Leaves out the entries that lie outside the archive. An offset at the end of the texts is an empty one.
void drop_odd_entries(Archive& archive, std::span<StoredEntry> stored, u64 file_size, Ptr<char> file_name) {
    const ArchiveHeader& header = archive.header;
    const auto is_odd = [&](const StoredEntry& entry) {
        const bool has_name = entry.name <= header.names_size, has_path = entry.path <= header.paths_size;
        // For a packed entry only the start is checked, because its size is the unpacked one. A
        // plain entry of 500 bytes at 1000 needs a file of at least 1500 bytes, a packed one only
        // 1000.
        if (has_name && has_path && entry.size < ArchiveEntry::packed_flag &&
            u64{entry.data_offset} + (entry.is_packed ? 0 : entry.size) <= file_size) {
            return false;
        }
        std::fprintf(stderr, "[FILE] %s: an entry is left out: \"%s%s\" at %u, %u bytes, texts at %u and %u\n",
                     file_name.get(), has_path ? (archive.paths + entry.path).get() : "",
                     has_name ? (archive.names + entry.name).get() : "", entry.data_offset, entry.size, entry.path,
                     entry.name);
        return true;
    };
    // The kept entries move to the front in their old order, and the count shrinks by the length
    // of the tail that is left over.
    archive.header.entry_count -= static_cast<u32>(std::ranges::remove_if(stored, is_odd).size());
}

/// Sorts the stored entries into buckets, keeping their order.
void sort_entries(Ptr<Archive> archive, Ptr<StoredEntry> stored) {
    const u32 count = archive->header.entry_count;
    for (u32 i = 0; i < count; ++i) {
        // The first pass only counts how many entries each bucket gets.
        ++archive->bucket_sizes[bucket_of(make_entry(archive, stored[i]))];
    }
    Ptr<ArchiveEntry> begin = archive->entries;
    for (u32 i = 0; i < Archive::bucket_count; ++i) {
        archive->buckets[i] = begin;
        // The size goes back to 0 here because the next pass uses it as the fill index. Sizes of
        // 2, 0 and 3 give buckets that begin at entries 0, 2 and 2.
        begin += std::exchange(archive->bucket_sizes[i], 0);
    }
    for (u32 i = 0; i < count; ++i) {
        const ArchiveEntry entry = make_entry(archive, stored[i]);
        const u32 bucket = bucket_of(entry);
        archive->buckets[bucket][archive->bucket_sizes[bucket]++] = entry;
    }
}

/// Reads the directory of an open archive file; false when it is damaged or memory is short.
bool read_directory(Ptr<Archive> archive, Ptr<char> file_name) {
    const Ptr<FileStream> file = archive->file;
    if (!read(file, Ptr<ArchiveHeader>::of(archive->header), sizeof(ArchiveHeader))) {
        // What was allocated before a failure stays in the archive, and the caller frees it by
        // unmounting.
        return false;
    }
    file_stream_seek(file, 0, back_from_end);
    const u64 file_size = file_stream_tell(file);
    const ArchiveHeader& header = archive->header;
    if (!is_sound(header, file_size)) {
        return false;
    }
    // One byte more, so that a text that is not ended stops there.
    archive->entries = heap_new<ArchiveEntry>(header.entry_count);
    archive->paths = heap_new<char>(header.paths_size + 1);
    archive->names = heap_new<char>(header.names_size + 1);
    const u32 stored_size = header.entry_count * static_cast<u32>(sizeof(StoredEntry));
    const Ptr<StoredEntry> stored = heap_new_temporary<StoredEntry>(header.entry_count);

    // Measuring the size has left the position at the end of the file.
    file_stream_seek(file, sizeof(ArchiveHeader), from_start);
    bool is_read = archive->entries && read(file, stored, stored_size);
    // The paths lie first and the names right behind them, so the two reads must keep this order.
    file_stream_seek(file, static_cast<s32>(header.strings_offset), from_start);
    is_read = is_read && read(file, archive->paths, header.paths_size) && read(file, archive->names, header.names_size);
    if (is_read) {
        // This must come before the sorting, which follows the text pointers of every entry left.
        drop_odd_entries(*archive, items(stored, header.entry_count), file_size, file_name);
        sort_entries(archive, stored);
    }
    heap_free(stored);
    return is_read;
}

bool has_name(const ArchiveEntry& entry, Ptr<char> name) {
    const u32 path_size = static_cast<u32>(std::strlen(entry.path.get()));
    // The rest of the name is looked at only after the path part has matched, so name + path_size
    // cannot lie beyond the end of name.
    return text_compare_start(name, entry.path, path_size) == 0 && text_equals(name + path_size, entry.name);
}

}  // namespace

// Each failure noted by miss replaces the name, and telling the player empties it.
static std::string missing_archive;

/// An archive that cannot be opened. What it should hold is looked for outside, so the game goes on.
static Ptr<Archive> miss(const Ptr<char> file_name, const char* fault) {
    missing_archive = file_name.get();
    std::fprintf(stderr, "[FILE] %s %s\n", file_name.get(), fault);
    return nullptr;
}

GUEST_FUNCTION(sub_00184590, archive_file_mount);
Ptr<Archive> archive_file_mount(Ptr<char> file_name) {
    const Ptr<FileStream> file = file_stream_open(file_name);
    if (!file) {
        return miss(file_name, "is missing");
    }
    const Ptr<Archive> archive = heap_new<Archive>();
    if (!archive) {
        file_stream_close(file);
        // Here memory is short and the file is not at fault, so its name is not noted as missing.
        return nullptr;
    }
    // Set before the directory is read, so that unmounting after a failure closes the file.
    archive->file = file;
    if (!read_directory(archive, file_name)) {
        archive_file_unmount(archive);
        return miss(file_name, "is damaged or no archive");
    }
    archive->last_found = -1;
    archive->lock = title_lock_create();
    return archive;
}

void archive_file_tell_missing() {
    if (!missing_archive.empty()) {
        // The exchange empties the name, so one failure is told only once.
        tell_player("The game cannot go on without its file " + std::exchange(missing_archive, {}) +
                    ", which is missing or damaged.");
    }
}

GUEST_FUNCTION(sub_001848F0, archive_file_unmount);
// Null is allowed. Entries and open streams point into the archive, so none of them may be used
// afterwards.
void archive_file_unmount(Ptr<Archive> archive) {
    if (archive) {
        title_lock_destroy(archive->lock);
        file_stream_close(archive->file);
        heap_free(archive->entries);
        heap_free(archive->paths);
        heap_free(archive->names);
        heap_free(archive);
    }
}

GUEST_FUNCTION(sub_00184940, archive_file_find);
Ptr<ArchiveEntry> archive_file_find(Ptr<Archive> archive, Ptr<char> name) {
    // Files are often read in the order in which they lie.
    const s32 next = archive->last_found + 1;
    // Tries the entry behind last_found first; with -1 that is entry 0.
    if (next < static_cast<s32>(archive->header.entry_count) && has_name(archive->entries[next], name)) {
        return archive->entries + next;
    }
    const s64 last_position = file_stream_tell(archive->file);
    const u32 bucket = bucket_of(archive_name_hash(name));
    Ptr<ArchiveEntry> nearest;
    s64 least_distance = 0;
    for (u32 i = 0; i < archive->bucket_sizes[bucket]; ++i) {
        const Ptr<ArchiveEntry> entry = archive->buckets[bucket] + i;
        const s64 distance = std::abs(s64{entry->data_offset} - last_position);
        // The cheap distance test spares needless text comparisons. With the file at 5000 and
        // copies at 1000 and 6000, the one at 6000 wins; on a tie the earlier entry stays.
        if ((!nearest || distance < least_distance) && has_name(*entry, name)) {
            nearest = entry;
            least_distance = distance;
        }
    }
    return nearest;
}

GUEST_FUNCTION(sub_00184AA0, archive_file_holds);
bool archive_file_holds(Ptr<Archive> archive, Ptr<char> name) {
    return archive_file_find(archive, name) != nullptr;
}

GUEST_FUNCTION(sub_00184AC0, archive_file_entry_size);
u32 archive_file_entry_size(Ptr<Archive> archive, Ptr<char> name) {
    const Ptr<ArchiveEntry> entry = archive_file_find(archive, name);
    // An empty file gives 0 too, so use archive_file_holds to tell whether it exists.
    return entry ? entry->size() : 0;
}

GUEST_FUNCTION(sub_00185200, archive_name_hash);
u32 archive_name_hash(Ptr<const char> name) {
    return continue_hash(0, name.get());
}

}  // namespace title
