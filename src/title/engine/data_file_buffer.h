// Reads binary data files that hold many items, chunk by chunk, and hands out the items in order.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Opens a binary data file for reading item by item; returns 0 when it cannot be opened.
inline constexpr Original<Ptr<DataFileBuffer>(Ptr<char> file_name)> data_file_buffer_open{0x0017FF90};

/// Stores the caller's word in the buffer and returns it.
inline constexpr Original<u32(Ptr<DataFileBuffer> buffer, u32 mode)> data_file_buffer_set_mode{0x0017FFE0};

/// Returns the next item, or 0 for an empty one; loads the file's next chunk when the current one is used up.
inline constexpr Original<Ptr<void>(Ptr<DataFileBuffer> buffer)> data_file_buffer_next{0x0017FFF0};

/// As data_file_buffer_next, with the chunk's data allocated at an alignment.
inline constexpr Original<Ptr<void>(Ptr<DataFileBuffer> buffer, u32 alignment)> data_file_buffer_next_aligned{
    0x001800B0};

/// Closes the file and frees the buffer; the loaded items stay.
inline constexpr Original<void(Ptr<DataFileBuffer> buffer)> data_file_buffer_close{0x00180170};

}  // namespace title
