// Keeps the index of free blocks: by place, and by size.
#include "title/core/free_blocks.h"

namespace title {

// Indexes a heap's free list twice, by offset to find neighbours and by size to find the best fit.
// Callers enter through the lookup here, which rebuilds the index from the list when the heap's
// stamp differs. Heaps whose numbers agree modulo 32 share a slot and displace each other.
FreeBlocks& FreeBlocks::of(Ptr<TitleHeap> heap) {
    static FreeBlocks indices[32];
    FreeBlocks& index = indices[heap->index % std::size(indices)];
    if (index.stamp_ != stamp_of(heap)) {
        index.rebuild(heap);
    }
    return index;
}

FreeBlocks::Stamp FreeBlocks::stamp_of(Ptr<TitleHeap> heap) {
    return {heap, heap->free.first, heap->free.last, heap->bytes_in_use, heap->block_count};
}

// Takes a new stamp once heap and index have changed together; otherwise the next lookup would
// rebuild everything.
void FreeBlocks::keep_up() {
    stamp_ = stamp_of(stamp_.heap);
}

void FreeBlocks::rebuild(Ptr<TitleHeap> heap) {
    by_offset_.clear();
    by_size_.clear();
    for (Ptr<HeapBlockDesc> block = heap->free.first; block; block = block->next) {
        insert(block);
    }
    stamp_ = stamp_of(heap);
}

void FreeBlocks::insert(Ptr<HeapBlockDesc> block) {
    if (block->size) {
        by_offset_.insert_or_assign(block->offset, block);
        by_size_.insert({block->size, block->offset});
    }
}

void FreeBlocks::remove(Ptr<HeapBlockDesc> block) {
    if (block->size) {
        by_offset_.erase(block->offset);
        by_size_.erase({block->size, block->offset});
    }
}

void FreeBlocks::move(Ptr<HeapBlockDesc> block, u32 offset, u32 size) {
    // Both keys come from the block's fields, so it must leave the index before they change.
    remove(block);
    block->offset = offset;
    block->size = size;
    insert(block);
}

Ptr<HeapBlockDesc> FreeBlocks::at_or_before(u32 offset) const {
    auto after = by_offset_.upper_bound(offset);
    // With blocks at 0, 64 and 128, offset 100 gives the one at 64.
    return after == by_offset_.begin() ? nullptr : std::prev(after)->second;
}

Ptr<HeapBlockDesc> FreeBlocks::best_low(u32 size, u32 alignment) const {
    const Ptr<TitleHeap> heap = stamp_.heap;
    const Ptr<HeapBlockDesc> middle = heap->boundary ? at_or_before(heap->boundary - 1) : nullptr;
    // Offsets are multiples of the heap's alignment: a greater one may cost this much of a block.
    const s64 greatest_loss = s64{alignment} - heap->alignment;

    Ptr<HeapBlockDesc> best = nullptr;
    s64 best_room = 0;
    for (auto extent = by_size_.lower_bound({size, 0}); extent != by_size_.end(); ++extent) {
        // Sizes ascend, so no later block can have less room. With alignment 64 over 16 the loss
        // is at most 48: a best room of 112 ends the search at size 161, while 160 could still tie
        // at a lower offset.
        if (best && extent->size - greatest_loss > best_room) {
            break;
        }
        const Ptr<HeapBlockDesc> block = by_offset_.at(extent->offset);
        const s64 room = room_in(block, alignment);
        if (block == middle || block->offset >= heap->boundary || room < size) {
            continue;
        }
        if (!best || room < best_room || (room == best_room && block->offset < best->offset)) {
            best = block;
            best_room = room;
        }
    }
    // The last free block starting below the boundary serves only when no other fits.
    return best || !middle || room_in(middle, alignment) < size ? best : middle;
}

}  // namespace title
