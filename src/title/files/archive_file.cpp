// Reads an archive's directory, believing nothing in it, and finds files by hashed names.
#include "title/files/archive_file.h"

#include <cstdio>
#include <cstring>

#include "title/files/file_stream.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"
#include "title/system/title_lock.h"

namespace title {

namespace {

constexpr Ptr<const char> archive_magic{0x20FEA0};
constexpr u32 entry_limit = 32768;

/// An entry as the file has it.
struct StoredEntry {
    u32 data_offset;
    u32 is_packed;
    u32 size;
    u32 unknown_12;
    u32 name;  // offsets in the two blocks of strings
    u32 path;
};
static_assert(sizeof(StoredEntry) == 24);

template <class T>
bool read(Ptr<FileStream> file, Ptr<T> out, u32 size) {
    return out && file_stream_read(file, out, size) == size;
}

/// Whether the parts that the header names lie in the file.
bool is_sound(const ArchiveHeader& header, u64 file_size) {
    return std::memcmp(header.magic, archive_magic.get(), sizeof(header.magic)) == 0 &&
           header.entry_count < entry_limit &&
           sizeof(ArchiveHeader) + u64{header.entry_count} * sizeof(StoredEntry) <= file_size &&
           u64{header.strings_offset} + header.names_size + header.paths_size <= file_size;
}

u32 bucket_of(u32 hash) {
    return (hash + (hash >> 8) + (hash >> 16) + (hash >> 24)) % Archive::bucket_count;
}

u32 continue_hash(u32 hash, const char* text) {
    for (; *text; ++text) {
        hash = hash * 16 + static_cast<u32>(static_cast<s32>(static_cast<s8>(*text)));
        if (const u32 high = hash & 0xF0000000) {
            hash = (hash ^ high >> 24) & 0x0FFFFFFF;
        }
    }
    return hash;
}

u32 bucket_of(const ArchiveEntry& entry) {
    return bucket_of(continue_hash(continue_hash(0, entry.path.get()), entry.name.get()));
}

ArchiveEntry make_entry(Ptr<Archive> archive, const StoredEntry& stored) {
    return {archive->names + stored.name, archive->paths + stored.path, stored.data_offset,
            stored.size | (stored.is_packed ? ArchiveEntry::packed_flag : 0)};
}

bool is_sound(Ptr<Archive> archive, const StoredEntry& stored, u64 file_size) {
    return stored.name < archive->header.names_size && stored.path < archive->header.paths_size &&
           stored.size < ArchiveEntry::packed_flag &&
           u64{stored.data_offset} + (stored.is_packed ? 0 : stored.size) <= file_size;
}

/// Sorts the stored entries into buckets, keeping their order.
bool sort_entries(Ptr<Archive> archive, Ptr<StoredEntry> stored, u64 file_size) {
    const u32 count = archive->header.entry_count;
    for (u32 i = 0; i < count; ++i) {
        if (!is_sound(archive, stored[i], file_size)) {
            return false;
        }
        ++archive->bucket_sizes[bucket_of(make_entry(archive, stored[i]))];
    }
    Ptr<ArchiveEntry> begin = archive->entries;
    for (u32 i = 0; i < Archive::bucket_count; ++i) {
        archive->buckets[i] = begin;
        begin += std::exchange(archive->bucket_sizes[i], 0);
    }
    for (u32 i = 0; i < count; ++i) {
        const ArchiveEntry entry = make_entry(archive, stored[i]);
        const u32 bucket = bucket_of(entry);
        archive->buckets[bucket][archive->bucket_sizes[bucket]++] = entry;
    }
    return true;
}

/// Reads the directory of an open archive file; false when it is damaged or memory is short.
bool read_directory(Ptr<Archive> archive) {
    const Ptr<FileStream> file = archive->file;
    if (!read(file, Ptr<ArchiveHeader>::of(archive->header), sizeof(ArchiveHeader))) {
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

    file_stream_seek(file, sizeof(ArchiveHeader), from_start);
    bool is_read = archive->entries && read(file, stored, stored_size);
    file_stream_seek(file, static_cast<s32>(header.strings_offset), from_start);
    is_read = is_read && read(file, archive->paths, header.paths_size) &&
              read(file, archive->names, header.names_size) && sort_entries(archive, stored, file_size);
    heap_free(stored);
    return is_read;
}

bool has_name(const ArchiveEntry& entry, Ptr<char> name) {
    const u32 path_size = static_cast<u32>(std::strlen(entry.path.get()));
    return text_compare_start(name, entry.path, path_size) == 0 && text_compare(name + path_size, entry.name) == 0;
}

}  // namespace

GUEST_FUNCTION(sub_00184590, archive_file_mount);
Ptr<Archive> archive_file_mount(Ptr<char> file_name) {
    const Ptr<FileStream> file = file_stream_open(file_name, false);
    if (!file) {
        return nullptr;
    }
    const Ptr<Archive> archive = heap_new<Archive>();
    if (!archive) {
        file_stream_close(file);
        return nullptr;
    }
    archive->file = file;
    if (!read_directory(archive)) {
        std::fprintf(stderr, "[FILE] %s is damaged or no archive\n", file_name.get());
        archive_file_unmount(archive);
        return nullptr;
    }
    archive->last_found = -1;
    archive->lock = title_lock_create();
    return archive;
}

GUEST_FUNCTION(sub_001848F0, archive_file_unmount);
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
    return entry ? entry->size() : 0;
}

GUEST_FUNCTION(sub_00185200, archive_name_hash);
u32 archive_name_hash(Ptr<const char> name) {
    return continue_hash(0, name.get());
}

}  // namespace title
