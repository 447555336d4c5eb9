// The console's 64 MB, shared out in pages of 4 KB: virtual memory from below, contiguous memory from the
// top. One table knows the use of every page, so no two owners ever get the same one.
#pragma once

#include "guest/guest.h"

namespace kernel {

/// What a page is used for.
enum class PageUse : u8 { none, kernel, image, stack, virtual_memory, contiguous, system, pool };

// The parts that are taken from the start: the title's image, and the stacks of host threads that call the title (see
// worker_stack_top).
inline constexpr u32 image_begin = 0x1'0000;
inline constexpr u32 image_end = 0x3C'0000;
inline constexpr u32 stacks_begin = 0x78'0000;

/// Keeps a fixed part of the memory for the caller; false when somebody else uses a page of it. Pages that
/// already have this use are fine.
bool memory_reserve(u32 address, u32 size, PageUse use);

/// Whether a list that the title hands over can be read.
template <class T>
bool is_readable(const T* list, u32 count) {
    return list && (!guest::is_guest(list) ||
                    guest::memory_is_mapped(guest::address_of(list), count * static_cast<u32>(sizeof(T))));
}

/// Takes zeroed pages for the kernel's own needs; 0 when there is no room.
u32 memory_take(u32 size, PageUse use);

/// Gives back a block that memory_take returned; false when there is none.
bool memory_give_back(u32 address, PageUse use);

/// Bytes in pages that nobody uses.
u32 memory_available();

/// Bytes of virtual memory that titles have reserved.
u32 memory_reserved();

Ptr<void> MmAllocateContiguousMemoryEx(u32 size, u32 lowest, u32 highest, u32 alignment, u32 protection);
void MmFreeContiguousMemory(Ptr<void> block);

/// A zeroed block of guest memory for the program's own use, alignment a power of two; 0 when there is no room.
u32 heap_allocate(u32 size, u32 alignment);

/// Frees such a block. Addresses that are none are ignored and logged.
void heap_free(u32 address);

/// Bytes from an address to the end of the block that holds it; 0 when none does.
u32 heap_block_size(u32 address);

/// Finds the contiguous block that holds an address in the window at 0x80000000.
bool contiguous_block_of(u32 address, u32& start, u32& size);

}  // namespace kernel
