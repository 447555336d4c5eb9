// Finds free blocks of a title heap by place and by size, so that allocating and freeing never walk its lists.
//
// The heap's records in guest memory hold the truth; this index is made from them and follows every change.
#pragma once

#include <unordered_map>
#include <vector>

#include "title/system/heap.h"

namespace title {

/// A set of whole numbers that finds a member's neighbours in a few steps, however many there are: each bit of a
/// level says whether any of 64 bits below it is set.
class NumberSet {
  public:
    static constexpr u32 none = ~0u;

    explicit NumberSet(u32 limit);

    void insert(u32 number);
    void erase(u32 number);
    u32 first_from(u32 number) const;
    u32 last_up_to(u32 number) const;

  private:
    std::vector<std::vector<u64>> levels_;  // the numbers themselves first
};

class FreeBlocks {
  public:
    /// The index of a heap, made anew when somebody else has changed the heap's records.
    static FreeBlocks& of(Ptr<TitleHeap> heap);

    void insert(Ptr<HeapBlockDesc> block);
    void remove(Ptr<HeapBlockDesc> block);
    /// Changes where a free block lies; it is left out of the index while its size is 0.
    void move(Ptr<HeapBlockDesc> block, u32 offset, u32 size);

    /// The last free block that begins at or before an offset; null when there is none.
    Ptr<HeapBlockDesc> at_or_before(u32 offset) const;

    /// The free block below the boundary that a block fits into most closely, the first one of equals. The block
    /// that borders the middle of the arena is used only when there is no other.
    Ptr<HeapBlockDesc> best_low(u32 size, u32 alignment) const;

    /// Remembers the records as they are now; to be called after each change of the heap.
    void keep_up();

    /// Reads all free blocks of the heap anew.
    void rebuild(Ptr<TitleHeap> heap);

  private:
    struct Stamp {
        Ptr<TitleHeap> heap;
        Ptr<HeapBlockDesc> first, last;
        u32 bytes_in_use, block_count;
        bool operator==(const Stamp&) const = default;
    };
    static Stamp stamp_of(Ptr<TitleHeap> heap);

    // Offsets and sizes are counted in units of the heap's alignment.
    Stamp stamp_{};
    u32 unit_ = 1;
    u32 unit_count_ = 0;
    NumberSet offsets_{0};
    NumberSet sizes_{0};
    std::unordered_map<u32, std::vector<u32>> offsets_of_size_;  // sorted
    std::vector<Ptr<HeapBlockDesc>> blocks_;                     // by offset
};

/// A stretch of memory in which things were freed.
struct FreedStretch {
    u32 begin, end;
};

/// Where the calling thread notes what it frees, without what it has taken again; null: nowhere.
inline thread_local std::vector<FreedStretch>* freed_here = nullptr;

/// The bytes of a free block from its first aligned offset on; negative when it ends before that.
inline s64 room_in(Ptr<HeapBlockDesc> block, u32 alignment) {
    const u64 begin = (u64{block->offset} + alignment - 1) & ~u64{alignment - 1};
    return s64{block->offset} + block->size - static_cast<s64>(begin);
}

}  // namespace title
