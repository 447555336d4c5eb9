// Loads a data file's chunks as their items are asked for.
#include "title/files/data_file_buffer.h"

#include <algorithm>
#include <cstdio>
#include <numeric>
#include <span>
#include <string>

#include "title/files/file_path.h"
#include "title/files/file_stream.h"
#include "title/system/heap.h"

namespace title {

namespace {

// Reads a data file as a row of chunks, each made of an item count, a data size, the item sizes
// and the data. Taking an item loads a chunk when none is open and closes it after its last item.
// The data blocks are not freed on closing, since the items handed out point into them;
// DataItemReader collects these blocks so that they can be freed later.
constexpr s32 header_size = 12;

/// The data file that this thread has opened last, for the log.
thread_local std::string file_being_read;

bool read(Ptr<FileStream> file, Ptr<void> out, u32 size) {
    return out && file_stream_read(file, out, size) == size;
}

/// Leaves of a chunk's items what the file has of them.
void cut_items(std::span<u32> sizes, u32 rest) {
    // With 100 bytes left, sizes of 60, 50 and 30 become 60, 40 and 0.
    for (u32& size : sizes) {
        size = std::min(size, rest);
        rest -= size;
    }
}

/// Reads sizes and data of the chunk that the buffer's counts describe; false when they cannot be right. The data may
/// end too early.
bool read_items(Ptr<DataFileBuffer> buffer, u32 alignment) {
    const u64 sizes_size = u64{buffer->item_count} * sizeof(u32);
    // What the file still has behind the two counts.
    const u32 rest = file_stream_get_size(buffer->file) - file_stream_tell(buffer->file);
    if (buffer->item_count == 0 || sizes_size > rest) {
        return false;
    }
    buffer->item_sizes = heap_new_temporary<u32>(buffer->item_count);
    if (!read(buffer->file, buffer->item_sizes, static_cast<u32>(sizes_size))) {
        return false;
    }
    const std::span<u32> sizes = items(buffer->item_sizes, buffer->item_count);
    // With this, no item reaches beyond the data block. The sum is made in 64 bits so that it
    // cannot wrap.
    if (std::accumulate(sizes.begin(), sizes.end(), u64{0}) > buffer->data_size) {
        return false;
    }
    if (const u32 present = rest - static_cast<u32>(sizes_size); buffer->data_size > present) {
        std::fprintf(stderr, "[FILE] %s ends %u bytes too early\n", file_being_read.c_str(),
                     buffer->data_size - present);
        // Sizes and data size are cut together, so the items still fit the shorter block.
        cut_items(sizes, present);
        buffer->data_size = present;
    }
    // A chunk of only empty items is valid but has no block; going on would risk taking a null
    // block for a failure.
    if (buffer->data_size == 0) {
        return true;
    }
    buffer->data = heap_allocate_uncleared(buffer->data_size, alignment).as<u8>();
    return read(buffer->file, buffer->data, buffer->data_size);
}

// A null item_sizes is the mark that no chunk is open. The data pointer is left alone, as its
// items may be in use.
void end_chunk(Ptr<DataFileBuffer> buffer) {
    heap_free(buffer->item_sizes);
    buffer->item_sizes = nullptr;
    buffer->item_count = buffer->data_size = buffer->next_item = buffer->next_offset = 0;
}

/// Loads the next chunk; false at the end of the file, which a damaged chunk is too.
bool load_chunk(Ptr<DataFileBuffer> buffer, u32 alignment) {
    // The block before this one is let go, not freed.
    buffer->data = nullptr;
    const GuestLocal<u32[2]> counts;
    const u32 count = file_stream_read(buffer->file, counts.ptr(), sizeof(*counts));
    // No bytes at all is the regular end and is not logged; 1 to 7 bytes are a damaged chunk.
    if (count == 0) {
        return false;
    }
    buffer->item_count = (*counts)[0];
    buffer->data_size = (*counts)[1];
    if (count == sizeof(*counts) && read_items(buffer, alignment)) {
        return true;
    }
    std::fprintf(stderr, "[FILE] %s is damaged or cut off\n", file_being_read.c_str());
    // No item of this chunk has been handed out yet, so its block can go.
    heap_free(buffer->data);
    buffer->data = nullptr;
    end_chunk(buffer);
    // From the end, the next attempt reads 0 bytes and stops quietly.
    file_stream_seek(buffer->file, 0, back_from_end);
    return false;
}

}  // namespace

DataItem data_file_buffer_take(Ptr<DataFileBuffer> buffer, u32 alignment) {
    if (!buffer || (!buffer->item_sizes && !load_chunk(buffer, alignment))) {
        return {};
    }
    const u32 size = buffer->item_sizes[buffer->next_item];
    // An empty item has null data, just like the end of the file.
    const DataItem item{size ? buffer->data + buffer->next_offset : nullptr, size};
    buffer->next_offset += size;
    if (++buffer->next_item == buffer->item_count) {
        // The item was worked out before this, which resets the index and offset.
        end_chunk(buffer);
    }
    return item;
}

GUEST_FUNCTION(sub_0017FF90, data_file_buffer_open);
Ptr<DataFileBuffer> data_file_buffer_open(Ptr<char> file_name) {
    const Ptr<FileStream> file = file_stream_open(file_name);
    const Ptr<DataFileBuffer> buffer = file ? heap_new_temporary<DataFileBuffer>() : nullptr;
    if (!buffer) {
        file_stream_close(file);
        return nullptr;
    }
    buffer->file = file;
    file_being_read = archive_path_of(file_name);
    file_stream_seek(file, header_size, from_start);
    return buffer;
}

GUEST_FUNCTION(sub_00180170, data_file_buffer_close);
// Blocks of items already taken outlive the buffer.
void data_file_buffer_close(Ptr<DataFileBuffer> buffer) {
    if (buffer) {
        file_stream_close(buffer->file);
        heap_free(buffer->item_sizes);
        heap_free(buffer);
    }
}

GUEST_FUNCTION(sub_0017FFF0, data_file_buffer_next);
Ptr<void> data_file_buffer_next(Ptr<DataFileBuffer> buffer) {
    return data_file_buffer_take(buffer, 1).data;
}

GUEST_FUNCTION(sub_001800B0, data_file_buffer_next_aligned);
// The alignment applies to a chunk's block when it is loaded; later items follow without padding.
Ptr<void> data_file_buffer_next_aligned(Ptr<DataFileBuffer> buffer, u32 alignment) {
    return data_file_buffer_take(buffer, alignment).data;
}

GUEST_FUNCTION(sub_0017FFE0, data_file_buffer_set_mode);
u32 data_file_buffer_set_mode(Ptr<DataFileBuffer> buffer, u32 mode) {
    return buffer->mode = mode;
}

DataItem DataItemReader::take() {
    if (!is_lost && !buffer->item_sizes) {
        // Loads the chunk itself, rather than leaving it to data_file_buffer_take, so that it can
        // note the new block. Once loading fails, every later call gives an empty item.
        is_lost = !load_chunk(buffer, alignment);
        if (buffer->data) {
            blocks.push_back(buffer->data);
        }
    }
    return is_lost ? DataItem{} : data_file_buffer_take(buffer, alignment);
}

void DataItemReader::free_blocks(std::size_t kept) {
    // The newest block stays while its chunk has items to take. Of four blocks with kept at 1, the
    // second and third are freed then. kept must not exceed the number of blocks.
    const bool has_more_items = buffer->item_sizes && blocks.size() > kept;
    const auto begin = blocks.begin() + static_cast<std::ptrdiff_t>(kept), end = blocks.end() - has_more_items;
    std::for_each(begin, end, heap_free);
    blocks.erase(begin, end);
}

}  // namespace title
