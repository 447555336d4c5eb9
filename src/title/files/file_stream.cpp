// Opens, reads and loads files: what an archive holds is left to it, disc files are read block by block.
#include "title/files/file_stream.h"

#include <algorithm>
#include <cstring>

#include "hle/system_calls.h"
#include "title/files/archive_file.h"
#include "title/files/archive_list.h"
#include "title/files/archive_stream.h"
#include "title/files/file_path.h"
#include "title/system/extras.h"
#include "title/system/heap.h"

namespace title {

namespace {

constexpr u32 block_size = 64 << 10;
// Size and seek calls answer this when they fail. As a file_pointer it means that the handle's
// place is unknown: blocks begin at multiples of 65536, so it never equals a begin and the next
// load seeks.
constexpr u32 failed = 0xFFFFFFFF;

enum Error : u32 {
    file_missing = 2,
    folder_missing = 3,
    access_denied = 5,  // what a folder answers
    end_of_file = 38,
    invalid_name = 123,
};

constexpr Ptr<u32> disc_error{0x359FE0};               // 0, or bad_disc while the error screen is up
constexpr Ptr<Ptr<char>> path_being_opened{0x359FE4};  // for the error screen
constexpr u32 bad_disc = 5;

// disc_error_screen_run, which drawing has, far above the files.
constexpr Callback<void()> show_error_screen{0x0015C530u};

/// Nobody reads on while the error screen is up.
void wait_for_disc() {
    constexpr u32 milliseconds = 10;
    while (*disc_error) {
        hle::sdk_thread_sleep(milliseconds);
    }
}

// The flag goes up before the screen is shown, so that other threads stop in wait_for_disc
// meanwhile. The player is told only while the flag is still down, not again for a second failure.
void report_bad_disc() {
    if (!*disc_error) {
        tell_player(
            "The game cannot go on, as one of its files cannot be read: the end of vexa_run.log tells which, and why. "
            "Close the game, look after the disk that it lies on, and start again.");
    }
    *disc_error = bad_disc;
    show_error_screen();
}

/// Whether a file could not be opened because there is none: the disc is sound then.
bool is_missing(u32 error) {
    return error == file_missing || error == folder_missing || error == access_denied || error == invalid_name;
}

/// A stream lives as long as a load, so it lies in the heap's upper region.
Ptr<FileStream> allocate_stream(bool with_buffer) {
    // The caller gets a stream with all it asked for or null: when the buffer cannot be had, the
    // stream is freed again. Streams in archives need no buffer.
    const Ptr<FileStream> stream = heap_new_temporary<FileStream>();
    if (stream && with_buffer) {
        stream->buffer = heap_new_temporary<u8>(block_size);
        if (!stream->buffer) {
            heap_free(stream);
            return nullptr;
        }
    }
    return stream;
}

// The entry belongs to the stream from here on and is closed with it. When no stream can be
// allocated, the entry is closed here, as nobody else knows it.
Ptr<FileStream> open_in_archive(Ptr<Archive> archive, Ptr<char> path) {
    const Ptr<ArchiveStream> entry = archive_stream_open(archive, path);
    const Ptr<FileStream> stream = entry ? allocate_stream(false) : nullptr;
    if (stream) {
        stream->in_archive = entry;
    } else if (entry) {
        archive_stream_close(entry);
    }
    return stream;
}

s32 size_of(Ptr<FileStream> stream) {
    // The size is asked for once and then kept. A failed query is also -1 as a signed number, so
    // it would not pass for a known size.
    if (stream->size == -1) {
        const u32 size = hle::sdk_file_get_size(stream->handle, nullptr);
        if (size == failed) {
            report_bad_disc();
        }
        stream->size = static_cast<s32>(size);
    }
    return stream->size;
}

/// Brings the block of the present position into the buffer; false at the end of the file.
bool load_block(Ptr<FileStream> stream) {
    // Position 70000 lies in block 1, which begins at 65536; the byte is then at offset 4464 of
    // the buffer.
    const s32 block = static_cast<s32>(stream->position / block_size);
    if (block == stream->block) {
        return true;
    }
    const u32 begin = static_cast<u32>(block) * block_size;
    // Reading in order needs no seek: after a full block 0 the handle already stands at 65536,
    // where block 1 begins.
    if (stream->file_pointer != begin &&
        hle::sdk_file_seek(stream->handle, static_cast<s32>(begin), nullptr, 0) == failed) {
        report_bad_disc();
    }
    const GuestLocal<u32> count;
    // Both marks are cleared before the read, since a failed one leaves the buffer and the
    // handle's place uncertain. The next call then seeks and reads anew instead of believing old
    // bytes.
    stream->block = -1;
    stream->file_pointer = failed;
    if (!hle::sdk_file_read(stream->handle, stream->buffer, block_size, count, nullptr)) {
        if (hle::sdk_get_last_error() != end_of_file) {
            report_bad_disc();
        }
        return false;
    }
    stream->block = block;
    // The last block of a file is usually shorter than 64 KB, and read_from_disc must not go
    // beyond this count.
    stream->block_size = *count;
    stream->file_pointer = begin + *count;
    return true;
}

u32 read_from_disc(Ptr<FileStream> stream, Ptr<u8> out, u32 count) {
    // The title counts in signed numbers: nothing is read before the file's begin, nor a negative count.
    constexpr u32 greatest = 0x7FFFFFFF;
    u32 total = 0;
    // Each round copies what one block can give. Ten bytes from position 65530 take 6 from block 0
    // and, after the next load, 4 from block 1.
    while (total < count && count <= greatest && stream->position <= greatest && load_block(stream)) {
        const u32 offset = stream->position % block_size;
        // The position is at or behind the end of a short block. Without this stop the subtraction
        // below would wrap around and copy stale bytes.
        if (offset >= stream->block_size) {
            break;
        }
        const u32 part = std::min(count - total, stream->block_size - offset);
        std::memcpy((out + total).get(), (stream->buffer + offset).get(), part);
        stream->position += part;
        total += part;
    }
    return total;
}

/// Fills a new heap block by `read`; null when the size is 0, memory is short or fewer bytes arrive.
template <class Read>
Ptr<void> load(u32 size, const Read& read) {
    // A failed size query is refused here like an empty file, before the heap is asked for 4 GB.
    const Ptr<void> block = size && size != failed ? heap_allocate(size) : nullptr;
    // `read` must return how many bytes it delivered. A short count frees the block, so no
    // half-filled file reaches a caller.
    if (block && read(block) != size) {
        heap_free(block);
        return nullptr;
    }
    return block;
}

}  // namespace

u32 disc_file_open(const std::string& path, DiscAccess access) {
    wait_for_disc();
    // join gives an empty path for one that is too long, so it counts as a missing file and not as
    // a bad disc.
    if (path.empty()) {
        return no_disc_file;
    }
    constexpr u32 open_existing = 3;
    constexpr u32 sequential = 0x08000000;
    // This text must outlive the open call and the error screen, as path_being_opened points to
    // it; the pointer is cleared before the text goes.
    const GuestText guest_path(path);
    *path_being_opened = guest_path;
    const u32 handle =
        hle::sdk_file_open(guest_path, static_cast<u32>(access), 0, nullptr, open_existing, sequential, 0);
    // The error code has to be read before another system call can replace it. Any code outside
    // is_missing counts as a bad disc.
    if (handle == no_disc_file && !is_missing(hle::sdk_get_last_error())) {
        report_bad_disc();
    }
    *path_being_opened = nullptr;
    return handle;
}

Ptr<FileStream> file_stream_open_unhooked(Ptr<char> name, bool archive_only) {
    wait_for_disc();
    const GuestText path(archive_path_of(name));
    // An archive that lists the path decides: when its entry cannot be opened, the result is null
    // and the disc is not tried.
    if (const Ptr<MountedArchive> mounted = archive_list_find(path)) {
        return open_in_archive(mounted->archive, path);
    }
    const u32 handle = archive_only ? no_disc_file : disc_file_open(disc_path_of(name), DiscAccess::read);
    if (handle == no_disc_file) {
        return nullptr;
    }
    const Ptr<FileStream> stream = allocate_stream(true);
    // No stream owns the handle yet, so it must be closed here.
    if (!stream) {
        hle::sdk_handle_close(handle);
        return nullptr;
    }
    stream->handle = handle;
    // Zero would mean that block 0 is loaded already and that the file is empty. The fields not
    // set here, such as position and in_archive, have to start as zero.
    stream->block = -1;
    stream->size = -1;
    return stream;
}

void file_stream_close_unhooked(Ptr<FileStream> stream) {
    if (!stream || stream->is_inert) {
        return;
    }
    // The parts are released before the stream, since they are found through it. An inert stream
    // is not even freed.
    if (stream->in_archive) {
        archive_stream_close(stream->in_archive);
    } else {
        if (stream->handle != no_disc_file) {
            hle::sdk_handle_close(stream->handle);
        }
        heap_free(stream->buffer);
    }
    heap_free(stream);
}

GUEST_FUNCTION(sub_00159830, file_stream_read);
u32 file_stream_read(Ptr<FileStream> stream, Ptr<void> buffer, u32 count) {
    wait_for_disc();
    // Zero bytes look like the end of the file to a caller that reads in a loop.
    if (!stream || stream->is_inert) {
        return 0;
    }
    return stream->in_archive ? archive_stream_read(stream->in_archive, buffer, count)
                              : read_from_disc(stream, buffer.as<u8>(), count);
}

GUEST_FUNCTION(sub_00159980, file_stream_seek);
u32 file_stream_seek(Ptr<FileStream> stream, s32 offset, SeekOrigin origin) {
    wait_for_disc();
    if (!stream || stream->is_inert) {
        return 0;
    }
    if (stream->in_archive) {
        return archive_stream_seek(stream->in_archive, offset, origin);
    }
    // Unsigned sums wrap, so negative offsets work: from position 100, an offset of -30 adds
    // 0xFFFFFFE2 and gives 70. Only the position changes here; the handle follows in load_block,
    // when a read needs another block.
    const u32 distance = static_cast<u32>(offset);
    switch (origin) {
        case from_start:
            stream->position = distance;
            break;
        case from_position:
            stream->position += distance;
            break;
        case back_from_end:
            // The offset counts backwards: 100 in a file of 1000 bytes gives position 900.
            stream->position = static_cast<u32>(size_of(stream)) - distance;
            break;
    }
    return 0;
}

GUEST_FUNCTION(sub_00159A80, file_stream_tell);
// Unlike reading and seeking, this needs a stream that is not null.
u32 file_stream_tell(Ptr<FileStream> stream) {
    return stream->in_archive ? archive_stream_tell(stream->in_archive) : stream->position;
}

GUEST_FUNCTION(sub_00159AA0, file_stream_at_end);
bool file_stream_at_end(Ptr<FileStream> stream) {
    wait_for_disc();
    return stream->in_archive ? archive_stream_at_end(stream->in_archive)
                              : static_cast<s32>(stream->position) >= size_of(stream);
}

u32 file_stream_get_size(Ptr<FileStream> stream) {
    return stream->in_archive ? stream->in_archive->entry->size() : static_cast<u32>(size_of(stream));
}

GUEST_FUNCTION(sub_00159AE0, file_stream_load_file);
Ptr<void> file_stream_load_file(Ptr<char> name, Ptr<u32> size_out) {
    std::string path = disc_path_of(name);
    std::replace(path.begin(), path.end(), '\\', '/');
    const GuestText archive_path(path);  // archives may know whole files by their place on the disc

    u32 size = 0;
    Ptr<void> block;
    // The first search uses the file's place on the disc. Failing that, file_stream_open searches
    // the archives again by archive_path_of, then the disc.
    if (const Ptr<MountedArchive> mounted = archive_list_find(archive_path)) {
        size = archive_file_entry_size(mounted->archive, archive_path);
        const Ptr<ArchiveStream> entry = archive_stream_open(mounted->archive, archive_path);
        if (!entry) {
            return nullptr;
        }
        block = load(size, [&](Ptr<void> out) { return archive_stream_read(entry, out, size); });
        archive_stream_close(entry);
    } else {
        const Ptr<FileStream> stream = file_stream_open(name);
        if (!stream) {
            return nullptr;
        }
        size = file_stream_get_size(stream);
        block = load(size, [&](Ptr<void> out) { return file_stream_read(stream, out, size); });
        file_stream_close(stream);
    }
    // The size is written only on success; otherwise the caller's variable keeps its old value.
    if (block && size_out) {
        *size_out = size;
    }
    return block;
}

}  // namespace title
