// Gives every module of the game its memory and takes it back.
//
// A heap is one stretch of memory, its arena. Ordinary blocks fill it from below, short-lived ones (between
// heap_temporary_begin and _end) from above, so that loading a level leaves no holes. Each block has a
// descriptor outside the arena, whose address lies in front of the caller's memory.
#pragma once

#include "guest/guest.h"

namespace title {

struct HeapBlockDesc {
    Ptr<HeapBlockDesc> next;      // in the list of free, used or spare descriptors
    Ptr<HeapBlockDesc> previous;  // not kept in the spare list
    u32 offset;                   // from the arena's begin
    u32 size;                     // with the four bytes in front and the rounding; 0: describes no block
    u16 slack;                    // what the size exceeds the request by; 0 only for a free block
    u8 tag;
    u8 heap;  // index in the table of heaps
};
static_assert(sizeof(HeapBlockDesc) == 20);

struct HeapBlockList {
    Ptr<HeapBlockDesc> first, last;
};

struct TitleHeap {
    static constexpr u32 pool_limit = 20;

    u32 size;       // of the arena
    u32 alignment;  // the least of every block
    u32 pool_size;  // descriptors that a new pool gets
    u32 pool_count;
    Ptr<u8> arena;  // four bytes below a multiple of 1024, so that callers' memory is aligned
    u32 pool_sizes[pool_limit];
    Ptr<HeapBlockDesc> pools[pool_limit];
    Ptr<HeapBlockDesc> spare;
    HeapBlockList free;  // in the order of their offsets
    HeapBlockList used;  // in the order of their allocation
    u32 bytes_in_use;
    u32 block_count;
    u32 peak_bytes;
    u32 peak_blocks;
    u32 boundary;  // the offset at which the upper region begins
    u32 spare_count;
    Ptr<u8> copy_source;  // during a resize: what the new block begins with
    u32 copy_length;
    u32 index;  // in the table of heaps
};
static_assert(sizeof(TitleHeap) == 236);

/// Allocates a block from the calling thread's current heap; null when nothing fits. Alignments are powers of two.
Ptr<void> heap_allocate(u32 size, u32 alignment = 1, bool clear = true);

/// The same for memory that is filled at once.
inline Ptr<void> heap_allocate_uncleared(u32 size, u32 alignment = 1) {
    return heap_allocate(size, alignment, false);
}

/// Allocates cleared records that lie one after another; null when nothing fits.
template <class T>
Ptr<T> heap_new(u32 count = 1);

/// The same for what lives no longer than a load.
template <class T>
Ptr<T> heap_new_temporary(u32 count = 1);

/// Frees a block; null is ignored, and so, with a log line, is what is no block.
void heap_free(Ptr<void> block);

/// Gives a block another size, keeping its contents, heap, tag and region. When nothing fits the result is null
/// and the old block stays as it is.
Ptr<void> heap_resize(Ptr<void> block, u32 size, u32 alignment = 1, bool clear = true);

/// The same when what is added is filled at once.
inline Ptr<void> heap_resize_uncleared(Ptr<void> block, u32 size, u32 alignment = 1) {
    return heap_resize(block, size, alignment, false);
}

/// Whether the memory is a block in use; what is none is logged.
bool heap_is_block(Ptr<void> memory);

/// The bytes of a block in use; 0 for what is none.
u32 heap_block_size(Ptr<void> memory);

/// Whether the memory is large enough for so many bytes. Only heap blocks are checked: what else there is, its owner
/// must know.
bool heap_has_room(Ptr<void> memory, u64 size);

/// Sends the calling thread's next allocations to the upper region. Brackets nest.
void heap_temporary_begin();
void heap_temporary_end();

/// The same for the length of a scope.
class TemporaryMemory {
  public:
    TemporaryMemory() { heap_temporary_begin(); }
    ~TemporaryMemory() { heap_temporary_end(); }
    TemporaryMemory(const TemporaryMemory&) = delete;
    TemporaryMemory& operator=(const TemporaryMemory&) = delete;
};

/// heap_push makes a heap the calling thread's current one. heap_pop goes back to the one before and returns the new
/// top of the thread's heap stack, -1 when it is empty.
void heap_push(Ptr<TitleHeap> heap);
s32 heap_pop();

/// heap_tag_push makes a tag current, which is noted in every new block. heap_tag_pop goes back to the one before.
void heap_tag_push(u8 tag);
void heap_tag_pop();

/// Returns the bytes in use, with the platform's own when asked.
u32 heap_bytes_in_use(bool include_platform = true);

struct EngineConfig;

/// Starts the heap system with the default heap that the configuration describes.
void heap_system_init(Ptr<EngineConfig> config);

/// Makes another heap inside the current one; null when there is no memory or there are 32 already.
Ptr<TitleHeap> heap_create(u32 size, u32 alignment, u32 descriptor_count);

/// Moves the descriptors together and frees surplus pools; run when a level is torn down.
void heap_compact_descriptors(Ptr<TitleHeap> heap);

// Inner steps that the title's code can also reach, all under the heap's lock.

void heap_add_descriptor_pool(Ptr<TitleHeap> heap);
/// These give `block` a place within a free one, and return that. Its size is 0 when nothing is left of it.
Ptr<HeapBlockDesc> heap_block_place_low(Ptr<TitleHeap> heap, u32 size, u32 alignment, Ptr<HeapBlockDesc> block);
Ptr<HeapBlockDesc> heap_block_place_high(Ptr<TitleHeap> heap, u32 size, u32 alignment, Ptr<HeapBlockDesc> block);
void heap_block_release(Ptr<TitleHeap> heap, Ptr<HeapBlockDesc> block);
void heap_free_list_insert(Ptr<TitleHeap> heap, Ptr<HeapBlockDesc> block, Ptr<HeapBlockDesc> successor);
void heap_free_list_remove(Ptr<TitleHeap> heap, Ptr<HeapBlockDesc> block);

template <class T>
Ptr<T> heap_new(u32 count) {
    const u64 size = u64{count} * sizeof(T);
    return size <= 0xFFFFFFFF ? heap_allocate(static_cast<u32>(size)).as<T>() : nullptr;
}

template <class T>
Ptr<T> heap_new_temporary(u32 count) {
    const TemporaryMemory temporary;
    return heap_new<T>(count);
}

inline constexpr Ptr<Ptr<TitleHeap>> default_heap{0x36D8E8};

}  // namespace title
