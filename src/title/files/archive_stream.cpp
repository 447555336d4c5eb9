// Plain files are read where they lie; packed ones block by block.
#include "title/files/archive_stream.h"

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <span>

#include "title/files/file_stream.h"
#include "title/system/heap.h"
#include "title/system/title_lock.h"

namespace title {

namespace {

constexpr u32 block_size = 128 << 10;  // unpacked; the last block of a file is shorter

/// The blocks that must be loaded to stand at a position: at a block's first byte it is not loaded yet.
u32 blocks_before(u32 position) {
    return static_cast<u32>((u64{position} + block_size - 1) / block_size);
}

struct Unpacked {
    std::size_t size;
    bool is_whole;  // the block has come to its end, or filled its room
};

/// Unpacks commands, each of which copies some bytes of the input and then some of what was unpacked before.
Unpacked decode(std::span<const u8> in, std::span<u8> out) {
    std::size_t read = 0, written = 0;
    bool is_last = false;
    while (!is_last && written < out.size()) {
        if (read == in.size()) {
            return {written, false};
        }
        const u32 b0 = in[read];
        const u32 command_size = b0 < 0x80 ? 2 : b0 < 0xC0 ? 3 : b0 < 0xE0 ? 4 : 1;
        if (command_size > in.size() - read) {
            return {written, false};
        }
        const auto byte = [&](u32 i) { return u32{in[read + i]}; };
        std::size_t literals = b0 & 3, length = 0, distance = 0;
        if (b0 < 0x80) {
            length = (b0 >> 2 & 7) + 3;
            distance = ((b0 & 0x60) << 3) + byte(1) + 1;
        } else if (b0 < 0xC0) {
            literals = byte(1) >> 6;
            length = (b0 & 0x3F) + 4;
            distance = ((byte(1) & 0x3F) << 8) + byte(2) + 1;
        } else if (b0 < 0xE0) {
            length = ((b0 & 0x0C) << 6) + byte(3) + 5;
            distance = ((b0 & 0x10) << 12) + (byte(1) << 8) + byte(2) + 1;
        } else if (b0 < 0xFC) {
            literals = ((b0 & 0x1F) << 2) + 4;
        } else {
            is_last = true;
        }
        read += command_size;
        literals = std::min(literals, out.size() - written);
        if (literals > in.size() - read) {
            return {written, false};
        }
        std::copy_n(in.data() + read, literals, out.data() + written);
        read += literals;
        written += literals;
        length = std::min(length, out.size() - written);
        if (length && distance > written) {
            return {written, false};
        }
        // Byte by byte: a distance shorter than the length repeats what was just copied.
        for (std::size_t i = 0; i < length; ++i, ++written) {
            out[written] = out[written - distance];
        }
    }
    return {written, true};
}

/// Loads the next packed block; false when it is damaged. The last one may be shorter than the file is told to be.
bool load_block(Ptr<ArchiveStream> stream, u32 index) {
    Ptr<u8> packed;
    u32 packed_size = 0;
    {
        const TitleLockScope lock(stream->archive->lock);
        const Ptr<FileStream> file = stream->archive->file;
        const GuestLocal<u32> size;
        file_stream_seek(file, static_cast<s32>(stream->next_block), from_start);
        // No command makes less than a byte out of two, so a longer block is damaged.
        if (file_stream_read(file, size.ptr(), 4) != 4 || *size > 2 * block_size) {
            return false;
        }
        packed_size = *size;
        {
            const TemporaryMemory temporary;
            packed = heap_allocate_uncleared(packed_size).as<u8>();
        }
        if (!packed || file_stream_read(file, packed, packed_size) != packed_size) {
            heap_free(packed);
            return false;
        }
        stream->next_block += 4 + packed_size;
    }
    const u32 rest = stream->entry->size() - index * block_size;
    const std::span<u8> block = items(stream->block, std::min(rest, block_size));
    const Unpacked unpacked = decode({packed.get(), packed_size}, block);
    heap_free(packed);
    const std::span<u8> missing = block.subspan(unpacked.size);
    if (missing.empty()) {
        return true;
    }
    const bool is_usable = unpacked.is_whole && rest <= block_size;
    std::fprintf(stderr, "[FILE] %s%s %s\n", stream->entry->path.get(), stream->entry->name.get(),
                 is_usable ? "is shorter than its archive says" : "is damaged");
    std::ranges::fill(missing, u8{0});
    return is_usable;
}

constexpr u32 nowhere = 0;  // the next block of a stream that has met a damaged one

/// Behind a damaged block there is nothing to read.
void end_at_damage(Ptr<ArchiveStream> stream) {
    stream->position = stream->entry->size();
    stream->next_block = nowhere;
}

/// Has the blocks before the new position loaded when those before the present one are.
bool move_packed(Ptr<ArchiveStream> stream, u32 position) {
    const u32 wanted = blocks_before(std::min(position, stream->entry->size()));
    u32 loaded = blocks_before(std::min(stream->position, stream->entry->size()));
    if (wanted < loaded || stream->next_block == nowhere) {
        stream->next_block = stream->entry->data_offset;
        loaded = 0;
    }
    for (; loaded < wanted; ++loaded) {
        if (!load_block(stream, loaded)) {
            return false;
        }
    }
    return true;
}

u32 read_packed(Ptr<ArchiveStream> stream, Ptr<u8> out, u32 size) {
    u32 total = 0;
    while (total < size) {
        const u32 offset = stream->position % block_size;
        if (offset == 0 && !load_block(stream, stream->position / block_size)) {
            end_at_damage(stream);
            break;
        }
        const u32 part = std::min(block_size - offset, size - total);
        std::memcpy((out + total).get(), (stream->block + offset).get(), part);
        stream->position += part;
        total += part;
    }
    return total;
}

u32 read_plain(Ptr<ArchiveStream> stream, Ptr<u8> out, u32 size) {
    const TitleLockScope lock(stream->archive->lock);
    const Ptr<FileStream> file = stream->archive->file;
    file_stream_seek(file, static_cast<s32>(stream->entry->data_offset + stream->position), from_start);
    const u32 count = file_stream_read(file, out, size);
    stream->position += count;
    return count;
}

}  // namespace

GUEST_FUNCTION(sub_00184AF0, archive_stream_open);
Ptr<ArchiveStream> archive_stream_open(Ptr<Archive> archive, Ptr<char> name) {
    const TitleLockScope lock(archive->lock);
    const Ptr<ArchiveEntry> entry = archive_file_find(archive, name);
    const Ptr<ArchiveStream> stream = entry ? heap_new<ArchiveStream>() : nullptr;
    if (!stream) {
        return nullptr;
    }
    *stream = {.entry = entry, .archive = archive, .next_block = entry->data_offset};
    if (entry->is_packed()) {
        stream->block = heap_allocate_uncleared(std::min(entry->size(), block_size)).as<u8>();
        if (!stream->block) {
            heap_free(stream);
            return nullptr;
        }
    }
    file_stream_seek(archive->file, static_cast<s32>(entry->data_offset), from_start);
    return stream;
}

GUEST_FUNCTION(sub_00184EC0, archive_stream_close);
void archive_stream_close(Ptr<ArchiveStream> stream) {
    heap_free(stream->block);
    heap_free(stream);
}

GUEST_FUNCTION(sub_00184BB0, archive_stream_read);
u32 archive_stream_read(Ptr<ArchiveStream> stream, Ptr<void> destination, u32 size) {
    const u32 file_size = stream->entry->size();
    if (stream->position >= file_size) {
        return 0;
    }
    size = std::min(size, file_size - stream->position);
    return stream->block ? read_packed(stream, destination.as<u8>(), size)
                         : read_plain(stream, destination.as<u8>(), size);
}

GUEST_FUNCTION(sub_00184D50, archive_stream_seek);
u32 archive_stream_seek(Ptr<ArchiveStream> stream, s32 offset, SeekOrigin origin) {
    const u32 size = stream->entry->size();
    const u32 distance = static_cast<u32>(offset);
    u32 position = stream->position;
    switch (origin) {
        case from_start:
            position = distance;
            break;
        case from_position:
            position = std::min(position + distance, size);
            break;
        case back_from_end:
            position = size - distance;
            break;
    }
    if (!stream->block || move_packed(stream, position)) {
        stream->position = position;
    } else {
        end_at_damage(stream);
    }
    return 0;
}

GUEST_FUNCTION(sub_00184E90, archive_stream_tell);
u32 archive_stream_tell(Ptr<ArchiveStream> stream) {
    return stream->position;
}

GUEST_FUNCTION(sub_00184EA0, archive_stream_at_end);
bool archive_stream_at_end(Ptr<ArchiveStream> stream) {
    return stream->position >= stream->entry->size();
}

GUEST_FUNCTION(sub_00184430, archive_block_decode);
void archive_block_decode(Ptr<void> source, Ptr<void> destination) {
    const auto to_end_of_region = [](Ptr<void> begin) -> std::size_t {
        const guest::Region* region = guest::memory_region(begin.address);
        return region ? region->size - (begin.address - region->address) : 0;
    };
    decode({source.as<u8>().get(), to_end_of_region(source)},
           {destination.as<u8>().get(), to_end_of_region(destination)});
}

}  // namespace title
