// Reads binary data files that hold many items, chunk by chunk, and hands out the items in order.
//
// A file is 12 bytes that nobody reads, and chunks: the number of items, the size of their data, the size of each
// item, and the data, where they lie one behind the other. All items of a chunk share one heap block, which begins
// with the first of them and belongs to whoever takes them.
#pragma once

#include <vector>

#include "guest/guest.h"

namespace title {

struct FileStream;

struct DataFileBuffer {
    Ptr<FileStream> file;
    u32 item_count;       // of the chunk
    Ptr<u32> item_sizes;  // null while no chunk is loaded
    u32 data_size;
    Ptr<u8> data;
    u32 next_item;
    u32 next_offset;  // in the data
    u32 mode;         // the caller's own
};
static_assert(sizeof(DataFileBuffer) == 32);

/// Opens a data file; null when there is none.
Ptr<DataFileBuffer> data_file_buffer_open(Ptr<char> file_name);

/// Closes the file and frees the buffer; the items stay.
void data_file_buffer_close(Ptr<DataFileBuffer> buffer);

/// Returns the next item; null for an empty one, at the end of the file and in a damaged chunk, which ends the file.
Ptr<void> data_file_buffer_next(Ptr<DataFileBuffer> buffer);

/// The same, with the chunk's data at an aligned address.
Ptr<void> data_file_buffer_next_aligned(Ptr<DataFileBuffer> buffer, u32 alignment);

/// Keeps a number for the caller and returns it.
u32 data_file_buffer_set_mode(Ptr<DataFileBuffer> buffer, u32 mode);

/// An item and its size, for readers that believe no count.
struct DataItem {
    Ptr<void> data;
    u32 size;

    /// The item as an array of so many records; null when it is too short for them.
    template <class T>
    Ptr<T> records(u64 count = 1) const {
        return count * sizeof(T) <= size ? data.as<T>() : nullptr;
    }
};

/// Returns the next item with its size, as data_file_buffer_next_aligned does.
DataItem data_file_buffer_take(Ptr<DataFileBuffer> buffer, u32 alignment);

/// Takes items and keeps count of the heap blocks in which they lie.
struct DataItemReader {
    Ptr<DataFileBuffer> buffer;
    std::vector<Ptr<void>> blocks;  // of the chunks that it began
    bool is_lost = false;           // the file has ended too early, or does not tell how many items belong together
    u32 alignment = 1;              // of the blocks

    /// Returns the next item; an empty one when the reader is lost.
    DataItem take();

    /// Takes an item without which nobody can tell what the next ones are.
    template <class T>
    Ptr<T> take_needed(u64 count = 1) {
        const Ptr<T> records = take().records<T>(count);
        is_lost |= !records;
        return records;
    }

    /// The index of the block in which the next item lies.
    std::size_t next_block() const { return blocks.size() - (buffer->item_sizes != nullptr); }

    /// Frees the blocks behind the first `kept` ones, but for the last one when more items come from it.
    void free_blocks(std::size_t kept);
};

}  // namespace title
