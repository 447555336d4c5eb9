// Gives every module of the game its memory and takes it back.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Allocates more block descriptors and adds them to the heap's spare list.
inline constexpr Original<void(Ptr<TitleHeap> heap)> heap_add_descriptor_pool{0x0016BA00};

/// Links a free block before its successor, or at the end of the free list when that is 0.
inline constexpr Original<void(Ptr<TitleHeap> heap, Ptr<HeapBlockDesc> block, Ptr<HeapBlockDesc> successor)>
    heap_free_list_insert{0x0016BA90};

/// Takes a block out of the free list.
inline constexpr Original<void(Ptr<TitleHeap> heap, Ptr<HeapBlockDesc> block)> heap_free_list_remove{0x0016BB00};

/// Makes a tag current that is stamped into every new block.
inline constexpr Original<void(u8 tag)> heap_tag_push{0x0016BB40};

/// Makes the allocation tag before the current one current again.
inline constexpr Original<void()> heap_tag_pop{0x0016BB80};

/// Makes a heap the calling thread's current heap.
inline constexpr Original<void(Ptr<TitleHeap> heap)> heap_push{0x0016BBC0};

/// Gives the calling thread its previous heap back and returns the new top index.
inline constexpr Original<s32()> heap_pop{0x0016BBE0};

/// Places a new block in the lower part and returns the free block it was cut from, or 0.
inline constexpr Original<Ptr<HeapBlockDesc>(Ptr<TitleHeap> heap, u32 size, u32 alignment, Ptr<HeapBlockDesc> block)>
    heap_block_place_low{0x0016BBF0};

/// Places a new block at the upper end and returns the free block it was cut from, or 0.
inline constexpr Original<Ptr<HeapBlockDesc>(Ptr<TitleHeap> heap, u32 size, u32 alignment, Ptr<HeapBlockDesc> block)>
    heap_block_place_high{0x0016BD20};

/// Allocates a block from the calling thread's current heap, zero-filled when asked, and returns it, or 0.
inline constexpr Original<Ptr<void>(u32 size, u32 alignment, bool clear)> heap_allocate{0x0016BE50};

/// Returns a live block to the free list and joins it with free neighbours.
inline constexpr Original<void(Ptr<TitleHeap> heap, Ptr<HeapBlockDesc> block)> heap_block_release{0x0016C070};

/// Gives a block another size, keeping its contents, and returns its new address, or 0.
inline constexpr Original<Ptr<void>(Ptr<void> block, u32 size, u32 alignment, bool clear)> heap_resize{0x0016C200};

/// Frees a block; 0 is ignored.
inline constexpr Original<void(Ptr<void> block)> heap_free{0x0016C360};

/// Returns the bytes the title uses, with the platform's own figure when asked.
inline constexpr Original<u32(bool include_platform)> heap_bytes_in_use{0x0016C3B0};

/// Sends the calling thread's next allocations to the upper end of the heap, for short-lived data.
inline constexpr Original<void()> heap_temporary_begin{0x0016C460};

/// Ends one heap_temporary_begin of the calling thread.
inline constexpr Original<void()> heap_temporary_end{0x0016C490};

/// Moves the block descriptors together and frees surplus pools; run when a level is torn down.
inline constexpr Original<void(Ptr<TitleHeap> heap)> heap_compact_descriptors{0x0016C4C0};

/// Creates a heap, enters it in the heap table and returns it.
inline constexpr Original<Ptr<TitleHeap>(u32 size, u32 alignment, u32 descriptor_count)> heap_create{0x0016C6E0};

/// Creates the default heap and the heap lock from the engine configuration.
inline constexpr Original<void(Ptr<EngineConfig> config)> heap_system_init{0x0016C8C0};

}  // namespace title
