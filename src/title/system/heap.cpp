// The title's heap: where blocks are placed decides how memory splits up, so placement follows the title's rule.
#include "title/system/heap.h"

#include <algorithm>
#include <bit>
#include <cstdio>
#include <utility>

#include "title/system/engine_config.h"
#include "title/system/free_blocks.h"
#include "title/system/game_state.h"
#include "title/system/log_once.h"
#include "title/system/system_status.h"
#include "title/system/title_lock.h"
#include "title/system/title_thread.h"

namespace title {

namespace {

constexpr u32 heap_limit = 32;
constexpr Ptr<Ptr<TitleHeap>> heaps{0x36D7F8};
constexpr Ptr<Ptr<TitleLock>> heap_lock{0x36D87C};  // guards all records here; null until it is made
constexpr Ptr<b8> is_initialised{0x36D8EC};
constexpr Ptr<Callback<void()>> out_of_memory{0x36D8F0};

constexpr s32 tag_limit = 100;
constexpr Ptr<s32> tag_depth{0x36D878};
constexpr Ptr<u8> tags{0x36D880};  // tag_limit entries, the first one the base tag 0
constexpr Ptr<u8> current_tag{0x36D8E4};

constexpr u32 header_size = 4;  // in front of the caller's memory: the address of the block's descriptor
constexpr u32 arena_alignment = 1024;

// Descriptors
constexpr u32 fewest_spares = 20;  // when there are fewer, the next allocation adds a pool
constexpr u32 most_needed = 2;     // for a new block, and for what it leaves of a free one
constexpr u32 greatest_pool = 5000;

// Frees and allocations are recorded only while freed_here is set. heap_block_release enters the
// whole block, header included, and open_block takes it out again through note_taken.
void note_freed(u32 begin, u32 size) {
    if (freed_here) {
        freed_here->push_back({begin, begin + size});
    }
}

// Removes a newly used stretch from the recorded ones. With 100 to 200 recorded and 120 to 150
// taken, the entry shrinks to 100 to 120, and 150 to 200 is appended. An entry covered from its
// start is left with length zero.
void note_taken(u32 begin, u32 size) {
    const u32 end = begin + size;
    // Counts down by index because the body appends: the added pieces lie behind i and are not
    // visited, and growth of the container cannot invalidate an index. The entry is copied for the
    // same reason.
    for (std::size_t i = freed_here ? freed_here->size() : 0; i-- > 0;) {
        const FreedStretch freed = (*freed_here)[i];
        if (freed.begin < end && begin < freed.end) {
            (*freed_here)[i].end = std::max(freed.begin, begin);
            if (end < freed.end) {
                freed_here->push_back({end, freed.end});
            }
        }
    }
}

void log(const char* message, u32 value) {
    char line[128];
    std::snprintf(line, sizeof(line), "[HEAP] %s (0x%08X)", message, value);
    log_once(line);
}

// The alignment must be a power of two, since the mask clears only the low bits: round_up(13, 8)
// is 20 with its low three bits cleared, so 16. The arithmetic has 64 bits, so a u32 near its
// limit does not wrap to a small size.
constexpr u64 round_up(u64 value, u64 alignment) {
    return (value + alignment - 1) & ~(alignment - 1);
}

Ptr<TitleHeap> current_heap(Ptr<ThreadDataBlock> thread) {
    return thread && thread->heap_stack_top >= 0 ? thread->heap_stack[thread->heap_stack_top] : *default_heap;
}

// Null is turned away first, because empty entries of the table are null and would match it.
bool is_heap(Ptr<TitleHeap> heap) {
    return heap && std::find(heaps.get(), heaps.get() + heap_limit, heap) != heaps.get() + heap_limit;
}

void report_out_of_memory() {
    if (*out_of_memory) {
        (*out_of_memory)();
    }
}

/// Files that find no memory look damaged or missing: the log says once for each level what is the matter.
void log_shortage(Ptr<TitleHeap> heap, u32 size) {
    static u32 last_level = ~0u;
    // exchange stores the present level and hands back the one seen last, so a line is written
    // only when the level has changed since the last shortage.
    if (std::exchange(last_level, static_cast<u32>(*current_level)) == *current_level) {
        return;
    }
    u32 largest_gap = 0;
    for (Ptr<HeapBlockDesc> free = heap->free.first; free; free = free->next) {
        largest_gap = std::max(largest_gap, free->size);
    }
    std::fprintf(stderr,
                 "[HEAP] The memory is full: %u bytes are asked for, %u of %u are in use, the largest gap has %u\n",
                 size, heap->bytes_in_use, heap->size, largest_gap);
}

// The boundary belongs to the upper region. When it equals the heap's size the region is empty,
// and no block lies in it.
bool is_in_upper_region(Ptr<TitleHeap> heap, Ptr<HeapBlockDesc> block) {
    return block->offset >= heap->boundary;
}

// Takes the first spare, wiped, so its size and slack are 0 until the caller fills them in. It
// returns null when there is none; allocate and move_block check the count beforehand, so they use
// the result untested.
Ptr<HeapBlockDesc> take_spare(Ptr<TitleHeap> heap) {
    const Ptr<HeapBlockDesc> spare = heap->spare;
    if (spare) {
        heap->spare = spare->next;
        --heap->spare_count;
        *spare = {};
    }
    return spare;
}

// Overwrites the whole descriptor, so anything still needed from it has to be read before, and it
// must already be out of the free or used list.
void give_spare(Ptr<TitleHeap> heap, Ptr<HeapBlockDesc> block) {
    *block = {.next = heap->spare};
    heap->spare = block;
    ++heap->spare_count;
}

// Changes only the neighbours and the ends of the list; the block's own two links stay as they
// were until the caller overwrites them.
void unlink(HeapBlockList& list, Ptr<HeapBlockDesc> block) {
    (block->previous ? block->previous->next : list.first) = block->next;
    (block->next ? block->next->previous : list.last) = block->previous;
}

/// Links a block before its successor, or at the end.
void link(HeapBlockList& list, Ptr<HeapBlockDesc> block, Ptr<HeapBlockDesc> successor) {
    block->next = successor;
    block->previous = successor ? successor->previous : list.last;
    (block->previous ? block->previous->next : list.first) = block;
    (successor ? successor->previous : list.last) = block;
}

/// Adds what a block leaves of a free one as a free block of its own.
void add_remainder(Ptr<TitleHeap> heap, u32 offset, u32 size, Ptr<HeapBlockDesc> successor) {
    // An exact fit leaves nothing over. A free block of size 0 would cost a descriptor and
    // describe no memory.
    if (size == 0) {
        return;
    }
    if (const Ptr<HeapBlockDesc> rest = take_spare(heap)) {
        rest->offset = offset;
        rest->size = size;
        heap_free_list_insert(heap, rest, successor);
    } else {
        log("a heap without spare descriptors loses memory", size);
    }
}

/// Cuts a block out of a free one, which keeps what lies above it.
void place_at(Ptr<TitleHeap> heap, Ptr<HeapBlockDesc> from, u32 offset, u32 size, Ptr<HeapBlockDesc> block) {
    block->offset = offset;
    link(heap->used, block, nullptr);
    // Both values are read before the move, which gives the free block a new offset and size.
    // Example: a free block at 100 with 200 bytes gives 64 bytes at 128. It moves to 192 and keeps
    // 108, and the 28 bytes from 100 to 128 become a block of their own, linked before it.
    const u32 below = offset - from->offset;
    const u32 begin = from->offset;
    FreeBlocks::of(heap).move(from, offset + size, from->size - below - size);
    add_remainder(heap, begin, below, from);
}

/// Gives up a free block of which nothing is left.
void drop_when_empty(Ptr<TitleHeap> heap, Ptr<HeapBlockDesc> free) {
    if (free->size == 0) {
        heap_free_list_remove(heap, free);
        give_spare(heap, free);
    }
}

struct Request {
    u32 size;
    u32 alignment;
    bool clear;
    bool temporary;  // sought in the upper region first
    u8 tag;
    Ptr<u8> contents;  // what the block begins with
    u32 contents_size;
};

/// Finishes a placed block: its header, contents and the heap's statistics. Returns the caller's memory.
Ptr<void> open_block(Ptr<TitleHeap> heap, Ptr<HeapBlockDesc> block, const Request& request) {
    FreeBlocks& free_blocks = FreeBlocks::of(heap);
    const Ptr<u8> begin = heap->arena + block->offset;
    const Ptr<u8> memory = begin + header_size;
    if (request.contents_size) {
        // memmove, because a resize frees the old block first and the new one may overlap it. The
        // header is written and the rest cleared only afterwards: either could otherwise destroy
        // old contents that are still to be copied.
        std::memmove(memory.get(), request.contents.get(), request.contents_size);
    }
    // Only the bytes between the kept contents and the requested size are cleared: a request for
    // 100 with 40 kept clears 60. Bytes added by rounding are left as they are.
    if (request.clear && request.size > request.contents_size) {
        std::memset(memory.get() + request.contents_size, 0, request.size - request.contents_size);
    }
    *begin.as<Ptr<HeapBlockDesc>>() = block;
    note_taken(begin.address, block->size);

    heap->bytes_in_use += block->size;
    heap->peak_bytes = std::max(heap->peak_bytes, heap->bytes_in_use);
    heap->peak_blocks = std::max(heap->peak_blocks, ++heap->block_count);
    free_blocks.keep_up();
    return memory;
}

// Places one block in the given heap without adding pools or calling the out-of-memory callback;
// both are the callers' affair. The lock must be held. On failure the result is null and the free
// list, the used list and the boundary are unchanged.
Ptr<void> allocate(Ptr<TitleHeap> heap, const Request& request) {
    const u32 alignment = std::max(request.alignment, heap->alignment);
    if (!std::has_single_bit(alignment)) {
        log("an alignment must be a power of two", request.alignment);
        return nullptr;
    }
    // The header is counted before rounding: 10 bytes at alignment 16 need 14, become 16, and
    // leave a slack of 6. The sum has 64 bits, so a huge request fails the next test instead of
    // wrapping.
    const u64 size = round_up(u64{request.size} + header_size, alignment);
    // Two spares are demanded before anything is changed: one becomes the block, the other may
    // describe a remainder that the free block's own descriptor cannot cover.
    if (size > heap->size || heap->spare_count < most_needed) {
        log_shortage(heap, request.size);
        return nullptr;
    }
    const Ptr<HeapBlockDesc> block = take_spare(heap);
    block->size = static_cast<u32>(size);
    // Never below 4, because the header counts as slack. find_block relies on this to tell a block
    // in use from a free one. The field has 16 bits, hence the upper limit.
    block->slack = static_cast<u16>(std::min(size - request.size, u64{0xFFFF}));
    block->tag = request.tag;
    block->heap = static_cast<u8>(heap->index);

    // Both kinds of request fall back on the other region before they fail. A placing function
    // that finds nothing leaves the descriptor and the heap untouched, so the second can be tried
    // with the same block.
    const auto first = request.temporary ? heap_block_place_high : heap_block_place_low;
    const auto second = request.temporary ? heap_block_place_low : heap_block_place_high;
    Ptr<HeapBlockDesc> from = first(heap, block->size, alignment, block);
    if (!from) {
        from = second(heap, block->size, alignment, block);
    }
    if (!from) {
        give_spare(heap, block);
        log_shortage(heap, request.size);
        return nullptr;
    }
    drop_when_empty(heap, from);
    return open_block(heap, block, request);
}

// Called before allocate, while spares remain: the new pool is itself a block and needs
// descriptors. If no pool can be made, the allocation goes on with what is left.
void keep_spares(Ptr<TitleHeap> heap) {
    if (heap->spare_count < fewest_spares) {
        heap_add_descriptor_pool(heap);
    }
}

/// The descriptor of a caller's memory, or null when it is no block or free already.
Ptr<HeapBlockDesc> find_block(Ptr<void> memory) {
    const u32 header = memory.address - header_size;
    // The header is read only once it is known to be mapped, so a stray address gives a log line
    // and not a fault.
    if (!guest::memory_is_mapped(header, header_size)) {
        log("not a block", memory.address);
        return nullptr;
    }
    const Ptr<HeapBlockDesc> block = *Ptr<Ptr<HeapBlockDesc>>{header};
    // heap_free writes null here, which is how a second free of the same memory is noticed.
    if (!block) {
        log("this block is free already", memory.address);
        return nullptr;
    }
    // The order matters: the descriptor must be mapped before its fields are read, and its heap
    // index in range before it selects a table entry. A free descriptor fails on slack 0; one
    // reused for another block fails because its offset does not lead back to this header.
    const bool is_descriptor = guest::memory_is_mapped(block.address, sizeof(HeapBlockDesc)) && block->slack &&
                               block->heap < heap_limit && heaps[block->heap] &&
                               (heaps[block->heap]->arena + block->offset).address == header;
    if (!is_descriptor) {
        log("not a block, or damaged", memory.address);
        return nullptr;
    }
    return block;
}

}  // namespace

GUEST_FUNCTION(sub_0016BE50, heap_allocate);
Ptr<void> heap_allocate(u32 size, u32 alignment, bool clear) {
    const Ptr<ThreadDataBlock> thread = title_thread_get_data();
    const Ptr<TitleHeap> heap = current_heap(thread);
    if (!heap) {
        log("there is no heap yet", size);
        return nullptr;
    }
    Ptr<void> memory;
    {
        // The lock must admit a thread that holds it already: keep_spares reaches
        // heap_add_descriptor_pool, which takes it again, and heap_create calls this method while
        // holding it.
        const TitleLockScope lock(*heap_lock);
        keep_spares(heap);
        const bool temporary = thread && thread->temporary_depth != 0;
        memory = allocate(
            heap, {.size = size, .alignment = alignment, .clear = clear, .temporary = temporary, .tag = *current_tag});
    }
    // Reported after the scope has closed, so this call no longer holds the lock while the
    // callback runs.
    if (!memory) {
        report_out_of_memory();
    }
    return memory;
}

GUEST_FUNCTION(sub_0016C360, heap_free);
void heap_free(Ptr<void> memory) {
    if (!memory) {
        return;
    }
    // The environment is asked once, at the first free of a block that is not null; later changes
    // to the variable have no effect.
    static const bool fills = std::getenv("RECOMP_FILL_FREED") != nullptr;
    const TitleLockScope lock(*heap_lock);
    if (const Ptr<HeapBlockDesc> block = find_block(memory)) {
        // Read before the release, which may join the block to its neighbours and change or
        // recycle the descriptor.
        const u32 size = block->size - header_size;
        heap_block_release(heaps[block->heap], block);
        (memory.as<Ptr<HeapBlockDesc>>())[-1] = nullptr;
        if (fills) {
            // Filled while the lock is held: once it is let go, another thread could be given this
            // memory, and the fill would overwrite its data.
            std::memset(memory.get(), 0x7F, size);
        }
    }
}

bool heap_is_block(Ptr<void> memory) {
    const TitleLockScope lock(*heap_lock);
    return find_block(memory) != nullptr;
}

u32 heap_block_size(Ptr<void> memory) {
    // Without the lock: only its user changes what is read of a block in use.
    const Ptr<HeapBlockDesc> block = memory ? find_block(memory) : nullptr;
    // Size less slack is what was asked for: a request for 10 bytes stored as 16 with slack 6
    // gives 10 again.
    return block ? block->size - block->slack : 0;
}

bool heap_has_room(Ptr<void> memory, u64 size) {
    if (!memory) {
        return false;
    }
    const TitleLockScope lock(*heap_lock);
    const Ptr<HeapBlockDesc> block = find_block(memory);
    // What is no block counts as large enough. A block is measured by its requested bytes; the
    // rounding behind them is not offered.
    return !block || size <= block->size - block->slack;
}

/// Frees a block and allocates one that may lie across its old place; null, with the block where it was, when
/// nothing fits.
static Ptr<void> move_block(Ptr<TitleHeap> heap, Ptr<HeapBlockDesc> block, const Request& request) {
    // Checked before the old block is given up. Should the allocation fail, putting the block back
    // takes one descriptor and perhaps a second for the part below it, and both must be there.
    if (heap->spare_count < most_needed) {
        return nullptr;
    }
    // The release wipes the descriptor and may raise the boundary, so both are saved for the way
    // back.
    const HeapBlockDesc old = *block;
    const u32 old_boundary = heap->boundary;
    // The release touches only descriptors. The old bytes stay in the arena, where open_block
    // copies them from, or where they still lie if the block is put back.
    heap_block_release(heap, block);
    if (const Ptr<void> memory = allocate(heap, request)) {
        return memory;
    }
    const Ptr<HeapBlockDesc> restored = take_spare(heap);
    *restored = {.size = old.size, .slack = old.slack, .tag = old.tag, .heap = old.heap};
    // The old place has just been freed and joined to its neighbours, so the free block found here
    // contains it.
    const Ptr<HeapBlockDesc> from = FreeBlocks::of(heap).at_or_before(old.offset);
    place_at(heap, from, old.offset, old.size, restored);
    drop_when_empty(heap, from);
    heap->boundary = old_boundary;
    // The empty request copies and clears nothing. It rewrites the header, since the restored
    // block may have another descriptor, and adds the block to the statistics again.
    open_block(heap, restored, {});
    return nullptr;
}

GUEST_FUNCTION(sub_0016C200, heap_resize);
Ptr<void> heap_resize(Ptr<void> memory, u32 size, u32 alignment, bool clear) {
    if (!memory) {
        return heap_allocate(size, alignment, clear);
    }
    Ptr<void> resized;
    {
        const TitleLockScope lock(*heap_lock);
        const Ptr<HeapBlockDesc> block = find_block(memory);
        if (!block) {
            return nullptr;
        }
        // The block stays in its own heap, whatever heap is current for the calling thread.
        const Ptr<TitleHeap> heap = heaps[block->heap];
        keep_spares(heap);
        const u32 old_size = block->size - block->slack;
        resized = move_block(heap, block,
                             {.size = size,
                              .alignment = alignment,
                              .clear = clear,
                              .temporary = is_in_upper_region(heap, block),
                              .tag = block->tag,
                              .contents = memory.as<u8>(),
                              .contents_size = std::min(size, old_size)});
    }
    if (!resized) {
        report_out_of_memory();
    }
    return resized;
}

GUEST_FUNCTION(sub_0016BBF0, heap_block_place_low);
Ptr<HeapBlockDesc> heap_block_place_low(Ptr<TitleHeap> heap, u32 size, u32 alignment, Ptr<HeapBlockDesc> block) {
    const Ptr<HeapBlockDesc> best = FreeBlocks::of(heap).best_low(size, alignment);
    if (best) {
        // Offsets are aligned, not addresses. The arena starts four bytes below a multiple of
        // 1024, so a block at offset 32 hands out an address 32 above such a multiple, and this
        // holds for alignments up to 1024.
        place_at(heap, best, static_cast<u32>(round_up(best->offset, alignment)), size, block);
    }
    return best;
}

GUEST_FUNCTION(sub_0016BD20, heap_block_place_high);
Ptr<HeapBlockDesc> heap_block_place_high(Ptr<TitleHeap> heap, u32 size, u32 alignment, Ptr<HeapBlockDesc> block) {
    Ptr<HeapBlockDesc> best = nullptr;
    // One more than the largest possible room, so the first free block that fits is accepted even
    // if it is the whole arena.
    s64 best_room = s64{heap->size} + 1;
    // The list is in order of offsets, so the walk from the end can stop at the first free block
    // that ends below the boundary. Of several with equal room the highest wins, as the comparison
    // is strict.
    for (auto free = heap->free.last; free && free->offset + free->size >= heap->boundary; free = free->previous) {
        const s64 room = room_in(free, alignment);
        if (room >= size && room < best_room) {
            best = free;
            best_room = room;
        }
    }
    if (!best) {
        return nullptr;
    }
    const u32 end = best->offset + best->size;
    // The block goes to the upper end, rounded down. In a free block from 100 to 300, 64 bytes at
    // alignment 16 start at 224, not 236. The free block keeps 100 to 224, and 288 to 300 becomes
    // a remainder.
    block->offset = (end - size) & ~(alignment - 1);
    // The region grows downwards to take in the new block; only heap_block_release moves the
    // boundary up again.
    heap->boundary = std::min(heap->boundary, block->offset);
    link(heap->used, block, nullptr);
    FreeBlocks::of(heap).move(best, best->offset, block->offset - best->offset);
    // This remainder lies above the free block, so it is linked before that one's successor;
    // place_at has its remainder below and links it before the free block itself.
    add_remainder(heap, block->offset + size, end - (block->offset + size), best->next);
    return best;
}

/// Joins a free block with the next one when they touch.
static void join_next(Ptr<TitleHeap> heap, Ptr<HeapBlockDesc> block) {
    const Ptr<HeapBlockDesc> next = block->next;
    if (next && block->offset + block->size == next->offset) {
        // Saved because give_spare wipes the descriptor. The lower descriptor survives: 0 to 64
        // and 64 to 96 become 0 to 96.
        const u32 size = next->size;
        heap_free_list_remove(heap, next);
        give_spare(heap, next);
        FreeBlocks::of(heap).move(block, block->offset, block->size + size);
    }
}

GUEST_FUNCTION(sub_0016C070, heap_block_release);
// Turns a block in use into a free one and joins it with free neighbours on both sides. It needs
// no spare descriptor, as the block keeps its own, but that one may end up among the spares, so
// callers must not use it afterwards.
void heap_block_release(Ptr<TitleHeap> heap, Ptr<HeapBlockDesc> block) {
    FreeBlocks& free_blocks = FreeBlocks::of(heap);
    const bool was_in_upper_region = is_in_upper_region(heap, block);
    --heap->block_count;
    heap->bytes_in_use -= block->size;
    free_blocks.keep_up();
    note_freed(heap->arena.address + block->offset, block->size);

    unlink(heap->used, block);
    *block = {.offset = block->offset, .size = block->size};
    // Looked up before the block itself is inserted; afterwards the search would find the block
    // and not its predecessor.
    const Ptr<HeapBlockDesc> before = free_blocks.at_or_before(block->offset);
    heap_free_list_insert(heap, block, before ? before->next : heap->free.first);
    // The upper neighbour comes first. With 0 to 32 and 64 to 96 free, releasing 32 to 64 gives 32
    // to 96 and then 0 to 96. The other way round, this descriptor would be a spare already when
    // its successor is joined.
    join_next(heap, block);
    if (before) {
        join_next(heap, before);
    }

    if (was_in_upper_region) {
        const u32 old_boundary = heap->boundary;
        heap->boundary = heap->size;
        // Ends at the lowest free block that reaches the old boundary. With blocks at 800 to 900
        // and 900 to 1000 and the boundary at 800, freeing the first moves it to 900; freeing the
        // second moves it to 1000, the heap's size, and the region is empty.
        for (auto free = heap->free.last; free && free->offset + free->size >= old_boundary; free = free->previous) {
            heap->boundary = free->offset + free->size;
        }
    }
}

GUEST_FUNCTION(sub_0016BA90, heap_free_list_insert);
// The successor must be the next free block by offset, or null at the end. It is not checked here,
// yet joining neighbours and the walks from the end depend on that order.
void heap_free_list_insert(Ptr<TitleHeap> heap, Ptr<HeapBlockDesc> block, Ptr<HeapBlockDesc> successor) {
    FreeBlocks& free_blocks = FreeBlocks::of(heap);
    link(heap->free, block, successor);
    free_blocks.insert(block);
    free_blocks.keep_up();
}

GUEST_FUNCTION(sub_0016BB00, heap_free_list_remove);
void heap_free_list_remove(Ptr<TitleHeap> heap, Ptr<HeapBlockDesc> block) {
    FreeBlocks& free_blocks = FreeBlocks::of(heap);
    unlink(heap->free, block);
    free_blocks.remove(block);
    free_blocks.keep_up();
}

/// Makes a chain of the descriptors in a pool and puts it behind the last spare one.
static void add_spares(Ptr<TitleHeap> heap, Ptr<HeapBlockDesc> first, u32 count) {
    // New descriptors go to the end while take_spare takes from the front, so older spares are
    // used before those of a new pool.
    Ptr<HeapBlockDesc> last = heap->spare;
    while (last && last->next) {
        last = last->next;
    }
    for (u32 i = 0; i < count; ++i) {
        (last ? last->next : heap->spare) = first + i;
        last = first + i;
        *last = {};
    }
    heap->spare_count += count;
}

GUEST_FUNCTION(sub_0016BA00, heap_add_descriptor_pool);
void heap_add_descriptor_pool(Ptr<TitleHeap> heap) {
    const TitleLockScope lock(*heap_lock);
    if (heap->pool_count >= TitleHeap::pool_limit) {
        return;  // the heap goes on with the spares it has
    }
    // A heap made with 4 descriptors still gets pools of 20, and one made with 8000 gets pools of
    // 5000.
    const u32 count = std::clamp(heap->pool_size, fewest_spares, greatest_pool);
    const Ptr<ThreadDataBlock> thread = title_thread_get_data();
    // allocate is called directly: heap_allocate would find too few spares again and come back
    // here without end. The pool is an ordinary block of this heap and counts as bytes in use. It
    // need not be cleared, as add_spares resets each descriptor.
    const Ptr<HeapBlockDesc> pool = allocate(heap, {.size = count * static_cast<u32>(sizeof(HeapBlockDesc)),
                                                    .alignment = 1,
                                                    .temporary = thread && thread->temporary_depth != 0,
                                                    .tag = *current_tag})
                                        .as<HeapBlockDesc>();
    if (pool) {
        add_spares(heap, pool, count);
        heap->pool_sizes[heap->pool_count] = count;
        heap->pools[heap->pool_count] = pool;
        ++heap->pool_count;
    }
}

GUEST_FUNCTION(sub_0016C8C0, heap_system_init);
void heap_system_init(Ptr<EngineConfig> config) {
    // Old entries must go before heap_create runs: it looks for an empty entry, and only without a
    // default heap does it take its memory from system_allocate_heap_block. The lock is still null
    // during that call and is made afterwards.
    std::fill_n(heaps.get(), heap_limit, nullptr);
    *default_heap = nullptr;
    *heap_lock = nullptr;
    *default_heap = heap_create(config->heap_size, config->heap_alignment, config->heap_descriptors);
    std::fill_n(tags.get(), tag_limit, u8{0});
    *tag_depth = 0;
    *current_tag = 0;
    *heap_lock = title_lock_create();
    *is_initialised = true;
}

GUEST_FUNCTION(sub_0016C6E0, heap_create);
Ptr<TitleHeap> heap_create(u32 size, u32 alignment, u32 descriptor_count) {
    const TitleLockScope lock(*heap_lock);
    u32 index = 0;
    while (index < heap_limit && heaps[index]) {
        ++index;
    }
    if (index == heap_limit) {
        log("there are 32 heaps already", size);
        return nullptr;
    }
    // A heap inside the default one is never aligned less strictly than that one.
    if (*default_heap) {
        alignment = std::max(alignment, (*default_heap)->alignment);
    }
    constexpr u32 fewest_descriptors = 4;  // with fewer, the first allocation could not make a pool
    descriptor_count = std::max(descriptor_count, fewest_descriptors);
    const u64 pool_bytes = u64{descriptor_count} * sizeof(HeapBlockDesc);
    // The sum allows for the worst case of aligning the arena. An alignment that is no power of
    // two makes it meaningless, but the next test rejects that before the sum is used.
    const u64 total = pool_bytes + round_up(size, alignment) + sizeof(TitleHeap) + arena_alignment + header_size;
    if (!std::has_single_bit(alignment) || total > guest::ram_size) {
        log("a heap of this size or alignment is impossible", size);
        return nullptr;
    }
    const u32 total_size = static_cast<u32>(total);
    const Ptr<TitleHeap> heap =
        (*default_heap ? heap_allocate(total_size) : system_allocate_heap_block(total_size)).as<TitleHeap>();
    if (!heap) {
        return nullptr;
    }

    const Ptr<HeapBlockDesc> pool = (heap + 1).as<HeapBlockDesc>();
    // The memory holds the TitleHeap, then the first pool, then the arena. If the pool ends at
    // 0x1234, the arena starts at 0x13FC, and the first caller's memory at 0x1400.
    const u32 arena =
        static_cast<u32>(round_up((pool + descriptor_count).address + header_size, arena_alignment)) - header_size;
    *heap = {};
    // Space that aligning the arena did not need is added to it, so the heap may be somewhat
    // larger than asked for, never smaller.
    heap->size = (heap.address + total_size - arena) & ~(alignment - 1);
    heap->alignment = alignment;
    heap->pool_size = descriptor_count;
    heap->pool_count = 1;
    heap->arena = Ptr<u8>{arena};
    heap->pool_sizes[0] = descriptor_count;
    // This first pool lies in front of the arena and is no block, so it must never be passed to
    // heap_free. Later pools are blocks.
    heap->pools[0] = pool;
    heap->boundary = heap->size;
    heap->index = index;
    add_spares(heap, pool, descriptor_count);

    // The heap begins as a single free block over the whole arena, which takes one of the first
    // descriptors.
    const Ptr<HeapBlockDesc> all = take_spare(heap);
    all->size = heap->size;
    heap_free_list_insert(heap, all, nullptr);
    heaps[index] = heap;
    return heap;
}

GUEST_FUNCTION(sub_0016BBC0, heap_push);
void heap_push(Ptr<TitleHeap> heap) {
    if (!is_heap(heap)) {
        log("not a heap; the default one stands in", heap.address);
        heap = *default_heap;
    }
    const Ptr<ThreadDataBlock> thread = title_thread_get_data();
    // The top is -1 for an empty stack, so the first push fills entry 0. A heap that finds no
    // place is logged, and the current one stays.
    if (thread && thread->heap_stack_top + 1 < static_cast<s32>(std::size(thread->heap_stack))) {
        thread->heap_stack[++thread->heap_stack_top] = heap;
    } else {
        log("no place on the thread's heap stack", heap.address);
    }
}

GUEST_FUNCTION(sub_0016BBE0, heap_pop);
s32 heap_pop() {
    const Ptr<ThreadDataBlock> thread = title_thread_get_data();
    if (!thread || thread->heap_stack_top < 0) {
        log("the thread's heap stack is empty", 0);
        return -1;
    }
    // The entry itself remains and is overwritten by the next push. At -1 current_heap uses the
    // default heap again.
    return --thread->heap_stack_top;
}

static void change_temporary_depth(s32 change) {
    const TitleLockScope lock(*heap_lock);
    const Ptr<ThreadDataBlock> thread = title_thread_get_data();
    // The depth does not fall below zero: an end without a beginning is ignored and does not
    // cancel a later beginning.
    if (thread && thread->temporary_depth + change >= 0) {
        thread->temporary_depth += change;
    }
}

GUEST_FUNCTION(sub_0016C460, heap_temporary_begin);
void heap_temporary_begin() {
    change_temporary_depth(1);
}

GUEST_FUNCTION(sub_0016C490, heap_temporary_end);
void heap_temporary_end() {
    change_temporary_depth(-1);
}

GUEST_FUNCTION(sub_0016BB40, heap_tag_push);
void heap_tag_push(u8 tag) {
    const TitleLockScope lock(*heap_lock);
    // Entry 0 holds the base tag and is not pushed, so 99 tags fit.
    if (*tag_depth + 1 < tag_limit) {
        tags[++*tag_depth] = tag;
        *current_tag = tag;
    } else {
        log("no place on the tag stack", tag);
    }
}

GUEST_FUNCTION(sub_0016BB80, heap_tag_pop);
void heap_tag_pop() {
    const TitleLockScope lock(*heap_lock);
    if (*tag_depth > 0) {
        *current_tag = tags[--*tag_depth];
    } else {
        log("the tag stack is empty", 0);
    }
}

GUEST_FUNCTION(sub_0016C3B0, heap_bytes_in_use);
u32 heap_bytes_in_use(bool include_platform) {
    const TitleLockScope lock(*heap_lock);
    u32 bytes = 0;
    for (u32 i = 0; i < heap_limit; ++i) {
        const Ptr<TitleHeap> heap = heaps[i];
        // Example: the default heap has 1000 bytes in use, among them a heap of size 400 that uses
        // 100 itself. The sum is 1000 + 100 - 400 = 700. The difference may wrap below zero in
        // u32, but the sum comes out right.
        if (heap) {
            // The default heap counts each other heap as one block.
            bytes += heap->bytes_in_use - (heap == *default_heap ? 0 : heap->size);
        }
    }
    return include_platform ? bytes + system_get_memory_used() : bytes;
}

namespace {

/// Walks through the descriptors of all pools.
struct DescriptorCursor {
    Ptr<TitleHeap> heap;
    u32 pool = 0;
    u32 slot = 0;

    // Must hold before the cursor is read: behind the last pool there is no entry to look at.
    explicit operator bool() const { return pool < heap->pool_count; }
    Ptr<HeapBlockDesc> operator*() const { return heap->pools[pool] + slot; }
    void operator++() {
        if (++slot == heap->pool_sizes[pool]) {
            ++pool;
            slot = 0;
        }
    }
};

/// Moves the descriptor of a free or used block, with everything that points to it.
void move_descriptor(Ptr<TitleHeap> heap, bool is_free, Ptr<HeapBlockDesc> from, Ptr<HeapBlockDesc> to) {
    // Computed before the source is wiped, as it needs its offset.
    const Ptr<Ptr<HeapBlockDesc>> header = (heap->arena + from->offset).as<Ptr<HeapBlockDesc>>();
    HeapBlockList& list = is_free ? heap->free : heap->used;
    *to = *from;
    *from = {};
    (to->previous ? to->previous->next : list.first) = to;
    (to->next ? to->next->previous : list.last) = to;
    // find_block reaches the descriptor through the header, so a used block would be lost without
    // this. A free block has no header, and its memory is left alone.
    if (!is_free) {
        *header = to;
    }
}

}  // namespace

GUEST_FUNCTION(sub_0016C4C0, heap_compact_descriptors);
void heap_compact_descriptors(Ptr<TitleHeap> heap) {
    // More than fewest_spares, so a heap left with this many does not add a pool at its next
    // allocation.
    constexpr u32 enough_spares = 50;
    const TitleLockScope lock(*heap_lock);
    if (!is_heap(heap)) {
        log("not a heap", heap.address);
        return;
    }

    FreeBlocks& free_blocks = FreeBlocks::of(heap);
    DescriptorCursor to{heap};
    // Descriptors with a size close up towards the first pool, in the same order. The target never
    // overtakes the source, and what lies between them is spare, so nothing in use is overwritten.
    // The spare chain is broken by this and is built anew below.
    for (DescriptorCursor from{heap}; from; ++from) {
        if ((*from)->size) {
            if (*from != *to) {
                // Nothing in the descriptor is asked for its state: a block is free when the
                // search at its own offset finds that very descriptor.
                const bool is_free = free_blocks.at_or_before((*from)->offset) == *from;
                move_descriptor(heap, is_free, *from, *to);
            }
            ++to;
        }
    }
    // Free descriptors may have new addresses now, so the index is made again before heap_free
    // below searches it.
    free_blocks.rebuild(heap);

    // What is behind the last block is spare, pool by pool until there are enough.
    heap->spare = nullptr;
    heap->spare_count = 0;
    u32 kept_pools = to.pool;
    // At slot 0 the target pool holds nothing in use, or there is no such pool, so the cursor is
    // not read; the loop below takes whole pools.
    if (to.slot) {
        add_spares(heap, *to, heap->pool_sizes[to.pool] - to.slot);
        ++kept_pools;
    }
    while (heap->spare_count < enough_spares && kept_pools < heap->pool_count) {
        add_spares(heap, heap->pools[kept_pools], heap->pool_sizes[kept_pools]);
        ++kept_pools;
    }

    // By now all used, free and chained spare descriptors lie in the kept pools, also those that
    // describe the pools given back here. The first pool is always kept, since the loop above
    // takes it even when nothing else does.
    const u32 old_count = std::exchange(heap->pool_count, kept_pools);
    for (u32 i = kept_pools; i < old_count; ++i) {
        heap_free(std::exchange(heap->pools[i], nullptr));
    }
}

}  // namespace title
