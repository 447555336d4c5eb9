// The page table of the console's memory and the kernel's functions for virtual and contiguous memory.
#include "kernel/memory.h"

#include <bit>
#include <mutex>

#include "kernel/exports.h"
#include "kernel/status.h"

namespace kernel {

namespace {

using guest::page_size;
// One entry of the page table stands for one page of RAM. The code below reckons in page numbers
// rather than addresses; they are stored in 16 bits, so there may be at most 65'536 pages.
constexpr u32 page_count = guest::ram_size / page_size;
constexpr u32 reserve_unit = 16;  // pages; reserved addresses are multiples of 64 KB

constexpr u32 worker_stacks_size = 4 * 0x4'0000;  // see worker_stack_allocate

// At the top of the memory the graphics chip keeps its own tables.
constexpr u32 instance_memory_size = 0x2'0000;
constexpr u32 instance_memory_padding = 0x1'0000;

enum Protection : u32 {
    PAGE_NOACCESS = 0x01,
    PAGE_READONLY = 0x02,
    PAGE_READWRITE = 0x04,
    PAGE_EXECUTE_READ = 0x20,
    PAGE_EXECUTE_READWRITE = 0x40,
    PAGE_GUARD = 0x100,
    PAGE_NOCACHE = 0x200,
    PAGE_WRITECOMBINE = 0x400,
};

enum AllocationType : u32 {
    MEM_COMMIT = 0x1000,
    MEM_RESERVE = 0x2000,
    MEM_DECOMMIT = 0x4000,
    MEM_RELEASE = 0x8000,
    MEM_FREE = 0x1'0000,
    MEM_PRIVATE = 0x2'0000,
    MEM_RESET = 0x8'0000,
    MEM_TOP_DOWN = 0x10'0000,
    MEM_NOZERO = 0x80'0000,
};

// A free page is all zero, so its block reads 0 as well. Look at use before relying on block.
struct Page {
    u16 block;  // the first page of the block it belongs to
    u16 protection;
    PageUse use;
    bool committed;
};

// A count of 0 stands for failure; loops over such a range do nothing.
struct PageRange {
    u32 first;
    u32 count;

    u32 end() const { return first + count; }
    u32 address() const { return first * page_size; }
    u32 size() const { return count * page_size; }
};

constexpr u32 pages_for(u32 size) {
    // Rounds up without adding to size first, which could overflow: 0x1001 gives 2 pages,
    // 0xFFFF'FFFF gives 0x10'0000.
    return size / page_size + (size % page_size != 0);
}

/// The pages that a range of addresses touches; empty when it is empty or leaves the memory.
PageRange pages_of(u32 address, u32 size) {
    // Compares size with what is left above address, since address + size could wrap.
    if (size == 0 || address >= guest::ram_size || size > guest::ram_size - address) {
        return {};
    }
    const u32 first = address / page_size;
    // 0x1FFF with 2 bytes touches pages 1 and 2: first is 1, the last byte lies at 0x2000, and the
    // count is 2.
    return {first, (address + size - 1) / page_size - first + 1};
}

// Knows each page's use, block and protection, and whether it is committed. A block is a run of
// pages taken together and named by its first page; from that name the methods find its extent,
// free it, or skip it in a search. They do not lock: callers hold mutex from their first look to
// their last change, so that pages found free are still free when taken. The mutex is not
// recursive, so a function that holds it must not call one that locks it again, such as
// memory_take.
class PageTable {
  public:
    std::mutex mutex;

    PageTable() {
        // Also keeps page 0 from being handed out, so that address 0 can mean failure in
        // memory_take.
        take({0, image_begin / page_size}, PageUse::kernel, PAGE_NOACCESS);
        take(pages_of(image_begin, image_end - image_begin), PageUse::image, PAGE_EXECUTE_READWRITE);
        take(pages_of(stacks_begin, worker_stacks_size), PageUse::stack, PAGE_READWRITE);
        take(pages_of(guest::ram_size - instance_memory_size, instance_memory_size), PageUse::kernel, PAGE_READWRITE);
    }

    // For reading, and for changing the protection alone. Use and commitment must go through put,
    // or the counters go wrong.
    Page& operator[](u32 page) { return pages_[page]; }

    bool all(PageRange range, PageUse use) const {
        // True for an empty range too, so callers have to look at the count.
        return std::all_of(pages_ + range.first, pages_ + range.end(), [=](const Page& p) { return p.use == use; });
    }

    /// Free pages within [low, high), from below or from the top; count 0 when there are none.
    PageRange find(u32 count, u32 low, u32 high, u32 alignment, bool from_top) const {
        // The order matters: count > high is asked first, so that high - count cannot wrap.
        if (count == 0 || high > page_count || count > high || high - count < low) {
            return {};
        }
        // Starts at the lowest or highest multiple of alignment that fits: with low 5, high 100,
        // count 4 and alignment 16 that is 16 from below and 96 from the top.
        u32 first = from_top ? (high - count) / alignment * alignment : (low + alignment - 1) / alignment * alignment;
        while (first >= low && first + count <= high) {
            const u32 obstacle = last_used({first, count});
            if (obstacle == page_count) {
                return {first, count};
            }
            if (!from_top) {
                // The next multiple above the obstacle. last_used gives the highest used page of
                // the place, so one step passes all obstacles in it: page 20 with alignment 16
                // leads to 32.
                first = (obstacle + alignment) / alignment * alignment;
            } else if (const u32 block = pages_[obstacle].block; block >= count) {
                // Skips the obstacle's whole block: if that begins at page 100 and 4 pages are
                // wanted, the next try is at 96.
                first = (block - count) / alignment * alignment;
            } else {
                break;
            }
        }
        return {};
    }

    void take(PageRange range, PageUse use, u32 protection, bool committed = true) {
        // Also overwrites pages that are in use, so callers must check them first. An empty range
        // changes nothing.
        for (u32 i = range.first; i < range.end(); ++i) {
            put(i, {static_cast<u16>(range.first), static_cast<u16>(protection), use, committed});
        }
    }

    /// Frees pages of one block; what lies behind them becomes a block of its own.
    void release(PageRange range) {
        const u32 old_block = pages_[range.first].block;
        for (u32 i = range.first; i < range.end(); ++i) {
            put(i, {});
        }
        // Without this, the pages behind would name a block that ends before them. Freeing pages
        // 20 to 23 of a block from 16 to 31 leaves the block 16 to 19 and a new one, 24 to 31.
        for (u32 i = range.end(); i < page_count && pages_[i].use != PageUse::none && pages_[i].block == old_block;
             ++i) {
            pages_[i].block = static_cast<u16>(range.end());
        }
    }

    /// The whole block that holds a page.
    PageRange block_of(u32 page) const {
        const u32 first = pages_[page].block;
        u32 end = page + 1;
        // The use is asked because free pages carry block 0 and would otherwise seem to belong to
        // a block that begins at page 0.
        while (end < page_count && pages_[end].use != PageUse::none && pages_[end].block == first) {
            ++end;
        }
        return {first, end - first};
    }

    /// The block of a use that begins at an address; count 0 when none does.
    PageRange block_at(u32 address, PageUse use) const {
        const u32 page = address / page_size;
        // An address inside a block is refused: only the one where the block begins will do.
        if (address % page_size != 0 || page >= page_count || pages_[page].use != use || pages_[page].block != page) {
            return {};
        }
        return block_of(page);
    }

    u32 count(PageUse use) const {
        return static_cast<u32>(
            std::count_if(pages_, pages_ + page_count, [=](const Page& p) { return p.use == use && p.committed; }));
    }

    void set_committed(u32 page, bool committed) {
        Page changed = pages_[page];
        changed.committed = committed;
        put(page, changed);
    }

    u32 reserved() const { return reserved_; }

    /// Pages that are free or only reserved. (Reserved ones have no memory behind them on the console.)
    u32 available() const { return page_count - committed_; }

  private:
    /// Keeps count, since the title asks before and after each file that it loads.
    void put(u32 page, const Page& changed) {
        const auto is_virtual = [](const Page& p) { return p.use == PageUse::virtual_memory; };
        Page& current = pages_[page];
        // Takes the old state out and puts the new one in, so setting a page to the same state
        // twice counts it once.
        committed_ = committed_ - current.committed + changed.committed;
        reserved_ = reserved_ - is_virtual(current) + is_virtual(changed);
        current = changed;
    }

    u32 last_used(PageRange range) const {
        // Goes from the end downwards and tests before it steps, which also ends properly when
        // first is 0.
        for (u32 i = range.end(); i-- > range.first;) {
            if (pages_[i].use != PageUse::none) {
                return i;
            }
        }
        return page_count;
    }

    Page pages_[page_count] = {};
    u32 committed_ = 0, reserved_ = 0;
};

PageTable& table() {
    // Made at the first call, so that code running before main can use it as well.
    static PageTable pages;
    return pages;
}

void clear(PageRange range) {
    std::memset(guest::host(range.address()), 0, range.size());
}

/// One kind of access, with at most one kind of caching.
bool is_protection(u32 protection) {
    constexpr u32 modifiers = PAGE_GUARD | PAGE_NOCACHE | PAGE_WRITECOMBINE;
    const u32 access = protection & ~modifiers;
    const bool both_cachings = (protection & PAGE_NOCACHE) && (protection & PAGE_WRITECOMBINE);
    // 0x204 is read-write without cache and passes; 0x06 has two kinds of access, 0x100 has none,
    // and 0x604 asks for both cachings.
    return std::has_single_bit(access) && access <= 0x80 && !both_cachings;
}

/// The physical address behind an address in one of the memory's windows; ram_size for any other.
u32 physical_address(u32 address) {
    const guest::Region* region = guest::memory_region(address);
    return region && region->size == guest::ram_size ? address - region->address : guest::ram_size;
}

}  // namespace

bool memory_reserve(u32 address, u32 size, PageUse use) {
    PageTable& pages = table();
    const std::scoped_lock lock(pages.mutex);
    const PageRange range = pages_of(address, size);
    for (u32 i = range.first; i < range.end(); ++i) {
        // Pages that already have this use are accepted, and taken again as part of the new block.
        // The loop is over before anything is changed, so a refusal leaves the table as it was.
        if (pages[i].use != PageUse::none && pages[i].use != use) {
            return false;
        }
    }
    pages.take(range, use, PAGE_EXECUTE_READWRITE);
    return range.count != 0;
}

u32 memory_take(u32 size, PageUse use) {
    PageTable& pages = table();
    const std::scoped_lock lock(pages.mutex);
    // With no room, or a size of 0, the range is empty: take and clear do nothing, and the address
    // returned is 0.
    const PageRange range = pages.find(pages_for(size), 0, page_count, 1, false);
    pages.take(range, use, PAGE_READWRITE);
    clear(range);
    return range.address();
}

bool memory_give_back(u32 address, PageUse use) {
    PageTable& pages = table();
    const std::scoped_lock lock(pages.mutex);
    const PageRange block = pages.block_at(address, use);
    if (block.count != 0) {
        pages.release(block);
    }
    return block.count != 0;
}

u32 memory_available() {
    PageTable& pages = table();
    const std::scoped_lock lock(pages.mutex);
    return pages.available() * page_size;
}

u32 memory_reserved() {
    PageTable& pages = table();
    const std::scoped_lock lock(pages.mutex);
    return pages.reserved() * page_size;
}

// Virtual memory

namespace {

/// Finds or checks the place of a new reservation.
PageRange place_reservation(PageTable& pages, u32 base, u32 size, bool from_top) {
    if (base == 0) {
        return pages.find(pages_for(size), 0, page_count, reserve_unit, from_top);
    }
    const u32 begin = base / (reserve_unit * page_size) * (reserve_unit * page_size);
    // Reservations begin at multiples of 64 KB, and the size grows by what is added in front: base
    // 0x1'3000 with 0x2000 bytes begins at 0x1'0000 and has 5 pages. The check of size keeps the
    // sum from wrapping.
    const PageRange range = size <= guest::ram_size ? pages_of(begin, base - begin + size) : PageRange{};
    return pages.all(range, PageUse::none) ? range : PageRange{};
}

void commit(PageTable& pages, PageRange range, u32 protection, bool zero) {
    for (u32 i = range.first; i < range.end(); ++i) {
        // Pages committed before keep their contents; only new ones are cleared. This must be
        // asked before set_committed changes the answer.
        if (!pages[i].committed && zero) {
            clear({i, 1});
        }
        pages.set_committed(i, true);
        pages[i].protection = static_cast<u16>(protection);
    }
}

/// Whether a range lies in one block of virtual memory.
bool in_one_block(PageTable& pages, PageRange range) {
    if (range.count == 0 || pages[range.first].use != PageUse::virtual_memory) {
        return false;
    }
    return range.end() <= pages.block_of(range.first).end();
}

bool all_committed(PageTable& pages, PageRange range) {
    for (u32 i = range.first; i < range.end(); ++i) {
        if (!pages[i].committed) {
            return false;
        }
    }
    return true;
}

}  // namespace

u32 NtAllocateVirtualMemory(u32& base, u32, u32& size, u32 type, u32 protection) {
    constexpr u32 known = MEM_COMMIT | MEM_RESERVE | MEM_RESET | MEM_TOP_DOWN | MEM_NOZERO;
    // At least one of commit, reserve and reset is needed; the other two flags only modify these.
    if ((type & ~known) || !(type & (MEM_COMMIT | MEM_RESERVE | MEM_RESET)) || size == 0) {
        return STATUS_INVALID_PARAMETER;
    }
    if (!is_protection(protection)) {
        return STATUS_INVALID_PAGE_PROTECTION;
    }
    PageTable& pages = table();
    const std::scoped_lock lock(pages.mutex);
    PageRange range = pages_of(base, size);
    // A commit without a base reserves its own place as well. With a base, the pages must lie in a
    // block reserved earlier.
    if ((type & MEM_RESERVE) || base == 0) {
        range = place_reservation(pages, base, size, type & MEM_TOP_DOWN);
        if (range.count == 0) {
            return base ? STATUS_CONFLICTING_ADDRESSES : STATUS_NO_MEMORY;
        }
        // Only reserved so far: until commit marks them, these pages still count as available.
        pages.take(range, PageUse::virtual_memory, protection, false);
    } else if (!in_one_block(pages, range)) {
        return STATUS_CONFLICTING_ADDRESSES;
    }
    if (type & MEM_COMMIT) {
        commit(pages, range, protection, !(type & MEM_NOZERO));
    }
    // The title gets the rounded range back: committing 0x10 bytes at 0x1'3004 in a reserved block
    // returns 0x1'3000 and 0x1000.
    base = range.address();
    size = range.size();
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(184, NtAllocateVirtualMemory)

u32 NtFreeVirtualMemory(u32& base, u32& size, u32 type) {
    if (type != MEM_DECOMMIT && type != MEM_RELEASE) {
        return STATUS_INVALID_PARAMETER;
    }
    PageTable& pages = table();
    const std::scoped_lock lock(pages.mutex);
    const u32 first = base / page_size;
    if (first >= page_count || pages[first].use != PageUse::virtual_memory) {
        return STATUS_MEMORY_NOT_ALLOCATED;
    }
    PageRange range = pages.block_of(first);
    if (size == 0) {  // the whole block
        // With a size of 0 the base must lie in the block's first page, as the whole block is
        // meant.
        if (range.first != first) {
            return STATUS_FREE_VM_NOT_AT_BASE;
        }
    } else {
        range = pages_of(base, size);
        if (!in_one_block(pages, range)) {
            return STATUS_UNABLE_TO_FREE_VM;
        }
    }
    if (type == MEM_RELEASE) {
        pages.release(range);
    } else {
        for (u32 i = range.first; i < range.end(); ++i) {
            // Decommitted pages stay in their block, and are cleared when they are committed
            // again, unless MEM_NOZERO is given.
            pages.set_committed(i, false);
        }
    }
    base = range.address();
    size = range.size();
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(199, NtFreeVirtualMemory)

u32 NtProtectVirtualMemory(u32& base, u32& size, u32 protection, u32& previous) {
    if (!is_protection(protection)) {
        return STATUS_INVALID_PAGE_PROTECTION;
    }
    PageTable& pages = table();
    const std::scoped_lock lock(pages.mutex);
    const PageRange range = pages_of(base, size);
    if (!in_one_block(pages, range)) {
        return STATUS_CONFLICTING_ADDRESSES;
    }
    if (!all_committed(pages, range)) {
        return STATUS_NOT_COMMITTED;
    }
    // Only the first page's old protection is reported, and it is read before commit overwrites
    // it.
    previous = pages[range.first].protection;
    commit(pages, range, protection, false);
    base = range.address();
    size = range.size();
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(204, NtProtectVirtualMemory)

struct MemoryInformation {
    u32 base;
    u32 allocation_base;
    u32 allocation_protection;
    u32 size;
    u32 state;
    u32 protection;
    u32 type;
};

/// Describes the pages from an address on that are in the same state.
u32 NtQueryVirtualMemory(u32 address, MemoryInformation& out) {
    const u32 first = address / page_size;
    if (first >= page_count) {
        return STATUS_INVALID_PARAMETER;
    }
    PageTable& pages = table();
    const std::scoped_lock lock(pages.mutex);
    const Page& page = pages[first];
    u32 end = first + 1;
    // The block is compared too, so that two neighbouring blocks in the same state are told apart.
    while (end < page_count && pages[end].use == page.use && pages[end].block == page.block &&
           pages[end].committed == page.committed && pages[end].protection == page.protection) {
        ++end;
    }
    // Fields not named here become 0, which stays so for a free page: it has no allocation to
    // report.
    out = {.base = first * page_size, .size = (end - first) * page_size, .state = MEM_FREE};
    if (page.use != PageUse::none) {
        out.allocation_base = page.block * page_size;
        out.allocation_protection = pages[page.block].protection;
        out.state = page.committed ? MEM_COMMIT : MEM_RESERVE;
        out.protection = page.committed ? page.protection : 0;
        out.type = MEM_PRIVATE;
    } else {
        out.protection = PAGE_NOACCESS;
    }
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(217, NtQueryVirtualMemory)

// Contiguous memory

Ptr<void> MmAllocateContiguousMemoryEx(u32 size, u32 lowest, u32 highest, u32 alignment, u32 protection) {
    if (size == 0 || size > guest::ram_size || lowest >= guest::ram_size || !is_protection(protection) ||
        (alignment != 0 && !std::has_single_bit(alignment))) {
        return nullptr;
    }
    // Cut before 1 is added, so that 0xFFFF'FFFF does not wrap to 0.
    const u32 high = std::min(highest, guest::ram_size - 1) + 1;
    PageTable& pages = table();
    const std::scoped_lock lock(pages.mutex);
    // The lower limit is rounded up and the upper one down, so the block stays within both: 0x1234
    // and 0x7FFE allow pages 2 to 6.
    const PageRange range =
        pages.find(pages_for(size), pages_for(lowest), high / page_size, std::max(alignment / page_size, 1u), true);
    if (range.count == 0) {
        return nullptr;
    }
    pages.take(range, PageUse::contiguous, protection);
    clear(range);
    return Ptr<void>{guest::contiguous_window + range.address()};
}
KERNEL_FUNCTION(166, MmAllocateContiguousMemoryEx)

Ptr<void> MmAllocateContiguousMemory(u32 size) {
    return MmAllocateContiguousMemoryEx(size, 0, 0xFFFF'FFFF, 0, PAGE_READWRITE);
}
KERNEL_FUNCTION(165, MmAllocateContiguousMemory)

void MmFreeContiguousMemory(Ptr<void> block) {
    // A null block is ignored. An address below the window wraps to a large number, and block_at
    // refuses one beyond the table.
    if (block && !memory_give_back(block.address - guest::contiguous_window, PageUse::contiguous)) {
        std::fprintf(stderr, "[KERNEL] MmFreeContiguousMemory: 0x%08X is no contiguous block\n", block.address);
    }
}
KERNEL_FUNCTION(171, MmFreeContiguousMemory)

/// Contiguous blocks that outlive a restart of the title: here the whole program restarts.
void MmPersistContiguousMemory(Ptr<void>, u32, bool) {}
KERNEL_FUNCTION(178, MmPersistContiguousMemory)

/// Returns the end of the memory that the graphics chip uses for its tables.
Ptr<void> MmClaimGpuInstanceMemory(u32, u32& padding) {
    padding = instance_memory_padding;
    return Ptr<void>{guest::contiguous_window + guest::ram_size - instance_memory_padding};
}
KERNEL_FUNCTION(168, MmClaimGpuInstanceMemory)

// System memory and stacks

Ptr<void> MmAllocateSystemMemory(u32 size, u32 protection) {
    return is_protection(protection) ? Ptr<void>{memory_take(size, PageUse::system)} : nullptr;
}
KERNEL_FUNCTION(167, MmAllocateSystemMemory)

/// Returns the number of pages that became free.
u32 MmFreeSystemMemory(u32 address, u32 size) {
    return memory_give_back(address, PageUse::system) ? pages_for(size) : 0;
}
KERNEL_FUNCTION(172, MmFreeSystemMemory)

/// Returns the end of the new stack, where it begins to grow down.
u32 MmCreateKernelStack(u32 size, bool) {
    const u32 stack = memory_take(size, PageUse::stack);
    // Whole pages were taken, so the end is rounded up too: 0x3001 bytes give an end 0x4000 above
    // the start.
    return stack ? stack + pages_for(size) * page_size : 0;
}
KERNEL_FUNCTION(169, MmCreateKernelStack)

void MmDeleteKernelStack(u32, u32 limit) {
    // limit must be the stack's lowest address, because memory_give_back wants the beginning of a
    // block.
    memory_give_back(limit, PageUse::stack);
}
KERNEL_FUNCTION(170, MmDeleteKernelStack)

// Questions about addresses

u32 MmGetPhysicalAddress(u32 address) {
    const u32 physical = physical_address(address);
    return physical < guest::ram_size ? physical : 0;
}
KERNEL_FUNCTION(173, MmGetPhysicalAddress)

bool MmIsAddressValid(u32 address) {
    return guest::memory_is_mapped(address, 1);
}
KERNEL_FUNCTION(174, MmIsAddressValid)

void MmLockUnlockBufferPages(u32, u32, bool) {}
KERNEL_FUNCTION(175, MmLockUnlockBufferPages)

void MmLockUnlockPhysicalPage(u32, bool) {}
KERNEL_FUNCTION(176, MmLockUnlockPhysicalPage)

u32 MmMapIoSpace(u32 physical, u32 size, u32) {
    // RAM is reached through the contiguous window, and everything else at its own address.
    // Nothing is recorded, so MmUnmapIoSpace has nothing to undo.
    const u32 address = physical < guest::ram_size ? guest::contiguous_window + physical : physical;
    return guest::memory_is_mapped(address, size) ? address : 0;
}
KERNEL_FUNCTION(177, MmMapIoSpace)

void MmUnmapIoSpace(u32, u32) {}
KERNEL_FUNCTION(183, MmUnmapIoSpace)

u32 MmQueryAddressProtect(u32 address) {
    const u32 physical = physical_address(address);
    // ram_size marks an address outside the windows, and would lead to an index past the table.
    if (physical == guest::ram_size) {
        return 0;
    }
    PageTable& pages = table();
    const std::scoped_lock lock(pages.mutex);
    const Page& page = pages[physical / page_size];
    return page.committed ? page.protection : 0;
}
KERNEL_FUNCTION(179, MmQueryAddressProtect)

void MmSetAddressProtect(u32 address, u32 size, u32 protection) {
    // Outside the windows physical_address gives ram_size, for which pages_of returns an empty
    // range, so nothing changes.
    const PageRange range = pages_of(physical_address(address), size);
    if (!is_protection(protection)) {
        return;
    }
    PageTable& pages = table();
    const std::scoped_lock lock(pages.mutex);
    for (u32 i = range.first; i < range.end(); ++i) {
        pages[i].protection = static_cast<u16>(protection);
    }
}
KERNEL_FUNCTION(182, MmSetAddressProtect)

/// The size of the block that begins at an address.
u32 MmQueryAllocationSize(u32 address) {
    const u32 physical = physical_address(address);
    PageTable& pages = table();
    const std::scoped_lock lock(pages.mutex);
    if (physical == guest::ram_size || pages[physical / page_size].use == PageUse::none) {
        return 0;
    }
    return pages.block_of(physical / page_size).size();
}
KERNEL_FUNCTION(180, MmQueryAllocationSize)

struct MemoryStatistics {
    u32 length;
    u32 total_pages;
    u32 available_pages;
    u32 virtual_bytes_committed;
    u32 virtual_bytes_reserved;
    u32 cache_pages;
    u32 pool_pages;
    u32 stack_pages;
    u32 image_pages;
};

u32 MmQueryStatistics(MemoryStatistics& out) {
    // The caller sets length before the call, which shows that both sides mean the same record.
    if (out.length != sizeof(MemoryStatistics)) {
        return STATUS_INVALID_PARAMETER;
    }
    PageTable& pages = table();
    const std::scoped_lock lock(pages.mutex);
    out.total_pages = page_count;
    out.available_pages = pages.available();
    out.virtual_bytes_committed = pages.count(PageUse::virtual_memory) * page_size;
    // Committed pages of virtual memory are in this sum too, so it is never below
    // virtual_bytes_committed.
    out.virtual_bytes_reserved = pages.reserved() * page_size;
    out.cache_pages = 0;
    out.pool_pages = pages.count(PageUse::pool);
    out.stack_pages = pages.count(PageUse::stack);
    out.image_pages = pages.count(PageUse::image);
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(181, MmQueryStatistics)

bool contiguous_block_of(u32 address, u32& start, u32& size) {
    const u32 page = (address - guest::contiguous_window) / guest::page_size;
    PageTable& pages = table();
    const std::scoped_lock lock(pages.mutex);
    // An address below the window has wrapped to a large page number, which the first test catches
    // before the table is read. start and size stay unchanged then.
    if (page >= page_count || pages[page].use != PageUse::contiguous) {
        return false;
    }
    const PageRange block = pages.block_of(page);
    start = guest::contiguous_window + block.address();
    size = block.size();
    return true;
}

}  // namespace kernel
