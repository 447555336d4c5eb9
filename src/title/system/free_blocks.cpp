// The index of free blocks: a set of offsets, a set of sizes, and the blocks of each size in order.
#include "title/system/free_blocks.h"

#include <algorithm>
#include <bit>

namespace title {

// Answers which free block lies at a place and which one fits a size, by searching bitmaps instead
// of walking the heap's list. A caller gets the index from of, which rebuilds it when the heap's
// stamp differs, then changes blocks through insert, remove or move and ends with keep_up. The
// bitmaps tell which offsets and sizes exist; the map and the block table lead from there to the
// records.
NumberSet::NumberSet(u32 limit) {
    do {
        limit = limit / 64 + 1;
        levels_.emplace_back(limit);
    } while (limit > 1);
}

void NumberSet::insert(u32 number) {
    for (std::vector<u64>& level : levels_) {
        level[number / 64] |= u64{1} << number % 64;
        number /= 64;
    }
}

// A parent bit stands for a whole word, so clearing stops at the first word that still has
// members.
void NumberSet::erase(u32 number) {
    for (std::vector<u64>& level : levels_) {
        level[number / 64] &= ~(u64{1} << number % 64);
        number /= 64;
        if (level[number]) {
            return;
        }
    }
}

// Climbs until a word has a bit at or after the number, then descends by lowest bits. With members
// 5 and 200, a search from 6 finds word 0 empty, bit 3 one level up, then 3 * 64 + 8 = 200.
u32 NumberSet::first_from(u32 number) const {
    for (std::size_t level = 0; level < levels_.size() && number / 64 < levels_[level].size(); ++level) {
        if (const u64 bits = levels_[level][number / 64] & ~u64{0} << number % 64) {
            number = number / 64 * 64 + static_cast<u32>(std::countr_zero(bits));
            while (level-- > 0) {
                number = number * 64 + static_cast<u32>(std::countr_zero(levels_[level][number]));
            }
            return number;
        }
        // The next word may lie past the end of the level, which the loop condition catches.
        number = number / 64 + 1;
    }
    return none;
}

// Mirror of first_from, but without a bounds check: the number must lie within the set's limit.
u32 NumberSet::last_up_to(u32 number) const {
    for (std::size_t level = 0; level < levels_.size(); ++level) {
        if (const u64 bits = levels_[level][number / 64] & ~u64{0} >> (63 - number % 64)) {
            number = number / 64 * 64 + 63 - static_cast<u32>(std::countl_zero(bits));
            while (level-- > 0) {
                number = number * 64 + 63 - static_cast<u32>(std::countl_zero(levels_[level][number]));
            }
            return number;
        }
        if (number < 64) {
            break;
        }
        number = number / 64 - 1;
    }
    return none;
}

// Heaps whose numbers are equal modulo 32 share a slot; the stamp holds the heap, so switching
// between them rebuilds the index.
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

void FreeBlocks::keep_up() {
    stamp_ = stamp_of(stamp_.heap);
}

void FreeBlocks::rebuild(Ptr<TitleHeap> heap) {
    unit_ = heap->alignment;
    // One more than the units in the heap, so that a block filling the whole heap still has a
    // valid size number.
    unit_count_ = heap->size / unit_ + 1;
    offsets_ = NumberSet(unit_count_);
    sizes_ = NumberSet(unit_count_);
    offsets_of_size_.clear();
    blocks_.assign(unit_count_, nullptr);
    for (Ptr<HeapBlockDesc> block = heap->free.first; block; block = block->next) {
        insert(block);
    }
    stamp_ = stamp_of(heap);
}

void FreeBlocks::insert(Ptr<HeapBlockDesc> block) {
    const u32 offset = block->offset / unit_, size = block->size / unit_;
    if (size && offset < unit_count_ && size < unit_count_) {
        offsets_.insert(offset);
        blocks_[offset] = block;
        sizes_.insert(size);
        std::vector<u32>& equals = offsets_of_size_[size];
        equals.insert(std::ranges::lower_bound(equals, offset), offset);
    }
}

// Finds the entry by the block's present offset and size, so it must run before either changes.
// The entry in blocks_ stays, but is reached only through the sets.
void FreeBlocks::remove(Ptr<HeapBlockDesc> block) {
    const u32 offset = block->offset / unit_, size = block->size / unit_;
    const auto known = offsets_of_size_.find(size);
    if (known == offsets_of_size_.end()) {
        return;
    }
    std::vector<u32>& equals = known->second;
    const auto place = std::ranges::lower_bound(equals, offset);
    if (place != equals.end() && *place == offset) {
        offsets_.erase(offset);
        equals.erase(place);
        // best_low looks up each size in sizes_ with at(), which throws for a missing key, so both
        // must go together.
        if (equals.empty()) {
            sizes_.erase(size);
            offsets_of_size_.erase(known);
        }
    }
}

void FreeBlocks::move(Ptr<HeapBlockDesc> block, u32 offset, u32 size) {
    remove(block);
    block->offset = offset;
    block->size = size;
    insert(block);
}

Ptr<HeapBlockDesc> FreeBlocks::at_or_before(u32 offset) const {
    const u32 found = offsets_.last_up_to(offset / unit_);
    return found == NumberSet::none ? nullptr : blocks_[found];
}

Ptr<HeapBlockDesc> FreeBlocks::best_low(u32 size, u32 alignment) const {
    const u32 boundary = stamp_.heap->boundary;
    const Ptr<HeapBlockDesc> middle = boundary ? at_or_before(boundary - 1) : nullptr;
    const u32 middle_offset = middle ? middle->offset : 0;
    // Offsets are multiples of the heap's alignment: a greater one may cost this much of a block.
    const s64 greatest_loss = s64{alignment} - unit_;

    Ptr<HeapBlockDesc> best = nullptr;
    s64 best_room = 0;
    // Rounding down may start at a size that is too small; the test of room rejects it.
    for (u32 units = sizes_.first_from(size / unit_); units != NumberSet::none; units = sizes_.first_from(units + 1)) {
        // With units of 16 and alignment 64 the loss is up to 48. If the best room is 80, blocks
        // of 144 bytes leave at least 96 and end the search, while 128 could still tie.
        if (best && s64{units} * unit_ - greatest_loss > best_room) {
            break;
        }
        for (const u32 offset : offsets_of_size_.at(units)) {
            if (offset * unit_ >= middle_offset) {
                break;  // the middle itself, and the upper region
            }
            const Ptr<HeapBlockDesc> block = blocks_[offset];
            const s64 room = greatest_loss ? room_in(block, alignment) : s64{units} * unit_;
            if (room >= size && (!best || room < best_room || (room == best_room && block->offset < best->offset))) {
                best = block;
                best_room = room;
            }
            // Without alignment loss, ascending sizes and sorted offsets make the first fit the
            // best.
            if (best && !greatest_loss) {
                return best;
            }
        }
    }
    return best || !middle || room_in(middle, alignment) < size ? best : middle;
}

}  // namespace title
