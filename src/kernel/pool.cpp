// Small blocks of guest memory: the kernel's pool and the program's own guest objects.
//
// The records of the blocks lie in host memory, so a title that writes past a block damages only its neighbours.
#include <bit>
#include <map>
#include <mutex>
#include <set>

#include "kernel/exports.h"
#include "kernel/memory.h"

namespace kernel {

namespace {

constexpr u32 chunk_size = 64 << 10;  // taken from the page table for small blocks, and kept; larger blocks go back
constexpr u32 block_unit = 16;

class Pool {
  public:
    u32 allocate(u32 size, u32 alignment) {
        if (size > guest::ram_size || !std::has_single_bit(alignment) || alignment > guest::page_size) {
            return 0;
        }
        size = std::max((size + block_unit - 1) & ~(block_unit - 1), block_unit);
        alignment = std::max(alignment, size < guest::page_size ? block_unit : guest::page_size);
        const std::scoped_lock lock(mutex_);
        const u32 address = size < chunk_size ? take_small(size, alignment) : memory_take(size, PageUse::pool);
        if (address) {
            used_[address] = size;
            std::memset(guest::host(address), 0, size);
        }
        return address;
    }

    bool free(u32 address) {
        const std::scoped_lock lock(mutex_);
        const auto block = used_.find(address);
        if (block == used_.end()) {
            return false;
        }
        if (block->second < chunk_size) {
            add_free(address, block->second);
        } else {
            memory_give_back(address, PageUse::pool);
        }
        used_.erase(block);
        return true;
    }

    /// Bytes from an address to the end of its block; 0 when it lies in none.
    u32 size_behind(u32 address) {
        const std::scoped_lock lock(mutex_);
        auto block = used_.upper_bound(address);
        if (block == used_.begin()) {
            return 0;
        }
        --block;
        const u32 offset = address - block->first;
        return offset < block->second ? block->second - offset : 0;
    }

  private:
    u32 take_small(u32 size, u32 alignment) {
        if (const u32 address = take_free(size, alignment)) {
            return address;
        }
        const u32 chunk = memory_take(chunk_size, PageUse::pool);
        if (!chunk) {
            return 0;
        }
        add_free(chunk, chunk_size);
        return take_free(size, alignment);
    }

    /// Cuts a block out of the smallest free part that has room for it.
    u32 take_free(u32 size, u32 alignment) {
        for (auto part = free_by_size_.lower_bound({size, 0}); part != free_by_size_.end(); ++part) {
            const auto [part_size, begin] = *part;
            const u32 address = (begin + alignment - 1) & ~(alignment - 1);
            if (address + size > begin + part_size) {
                continue;
            }
            free_by_size_.erase(part);
            free_.erase(begin);
            insert_free(begin, address - begin);
            insert_free(address + size, begin + part_size - (address + size));
            return address;
        }
        return 0;
    }

    /// Joins a free part with its free neighbours.
    void add_free(u32 begin, u32 size) {
        auto next = free_.lower_bound(begin);
        if (next != free_.end() && next->first == begin + size) {
            size += next->second;
            free_by_size_.erase({next->second, next->first});
            next = free_.erase(next);
        }
        if (next != free_.begin()) {
            const auto previous = std::prev(next);
            if (previous->first + previous->second == begin) {
                begin = previous->first;
                size += previous->second;
                free_by_size_.erase({previous->second, previous->first});
                free_.erase(previous);
            }
        }
        insert_free(begin, size);
    }

    void insert_free(u32 begin, u32 size) {
        if (size != 0) {
            free_[begin] = size;
            free_by_size_.insert({size, begin});
        }
    }

    std::mutex mutex_;
    std::map<u32, u32> used_;  // address to size
    std::map<u32, u32> free_;
    std::set<std::pair<u32, u32>> free_by_size_;  // size, address
};

Pool& pool() {
    static Pool& instance = *new Pool;  // stays: threads may still end while the program does
    return instance;
}

}  // namespace

u32 ExAllocatePoolWithTag(u32 size, u32) {
    return pool().allocate(size, block_unit);
}
KERNEL_FUNCTION(15, ExAllocatePoolWithTag)

u32 ExAllocatePool(u32 size) {
    return pool().allocate(size, block_unit);
}
KERNEL_FUNCTION(14, ExAllocatePool)

void ExFreePool(u32 address) {
    heap_free(address);
}
KERNEL_FUNCTION(17, ExFreePool)

u32 ExQueryPoolBlockSize(u32 address) {
    return pool().size_behind(address);
}
KERNEL_FUNCTION(23, ExQueryPoolBlockSize)

u32 heap_allocate(u32 size, u32 alignment) {
    return pool().allocate(size, alignment);
}

void heap_free(u32 address) {
    if (address && !pool().free(address)) {
        std::fprintf(stderr, "[KERNEL] 0x%08X is freed, but no block begins there\n", address);
    }
}

u32 heap_block_size(u32 address) {
    return pool().size_behind(address);
}

}  // namespace kernel
