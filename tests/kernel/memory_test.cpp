// The console's memory: pages, virtual and contiguous blocks, and the program's own small blocks.
#include "kernel/memory.h"

#include <set>
#include <thread>

#include "kernel/exports.h"
#include "kernel/status.h"
#include "support/guest_test.h"

using namespace kernel;

namespace {

// Reserves, commits and frees guest memory in the ways a title can, and checks addresses,
// rounding, refusals and the amount of memory left. Virtual memory goes through call(), which
// builds the guest stack by hand, with base_ and size_ as words that the kernel both reads and
// rewrites; contiguous and small blocks use the kernel's functions directly. The fixture notes the
// available memory before each test and compares it afterwards, so a test has to free what it
// takes or note the amount anew.
constexpr u32 commit = 0x1000, reserve = 0x2000, decommit = 0x4000, release = 0x8000;
constexpr u32 read_write = 4;

class MemoryTest : public GuestTest {
  protected:
    /// Calls an export as the title does.
    template <class... Words>
    static u32 call(u32 ordinal, Words... words) {
        const Export* target = find_export(ordinal);
        const u32 stack = g_esp;
        // The leading 0 stands where the return address would be. The export takes its arguments
        // off the stack itself, so g_esp must end where it began; a wrong number of words shows up
        // in that check.
        const u32 arguments[] = {0, static_cast<u32>(words)...};
        g_esp -= sizeof(arguments);
        std::memcpy(guest::host(g_esp), arguments, sizeof(arguments));
        target->function();
        EXPECT_EQ(g_esp, stack) << target->name;
        return g_eax;
    }

    // Passes the addresses of base_ and size_, not their values: on success the kernel writes the
    // rounded range back, so a test has to set both words again before it asks for something else.
    u32 allocate(u32 type, u32 protection = read_write) {
        return call(184, base_.address, 0, size_.address, type, protection);
    }
    u32 free(u32 type) { return call(199, base_.address, size_.address, type); }

    void SetUp() override {
        GuestTest::SetUp();
        *base_ = 0;
        *size_ = 0;
        available_ = memory_available();
    }
    /// More may have come back from the threads of earlier tests.
    void TearDown() override { EXPECT_GE(memory_available(), available_) << "everything has been given back"; }

    // Both words lie in the last 16 bytes below image_end, where the export can reach them by
    // guest address.
    static constexpr Ptr<u32> base_{image_end - 16};
    static constexpr Ptr<u32> size_{image_end - 12};
    u32 available_ = 0;
};

TEST_F(MemoryTest, VirtualMemoryIsReservedCommittedAndFreed) {
    *size_ = 100'000;
    ASSERT_EQ(allocate(reserve), STATUS_SUCCESS);
    // 100,000 bytes round up to 25 pages of 4096, or 102,400, and the reservation starts on a 64
    // KiB boundary.
    const u32 begin = *base_;
    EXPECT_EQ(begin % 0x1'0000, 0u);
    EXPECT_EQ(*size_, 102'400u);
    EXPECT_EQ(memory_available(), available_) << "reserved memory costs nothing yet";

    *base_ = begin + 4100;
    *size_ = 10;
    // Bytes 4100 to 4109 lie in the second page. The base rounds down to 4096 and the size up to
    // one page, and only this page is charged.
    ASSERT_EQ(allocate(commit), STATUS_SUCCESS);
    EXPECT_EQ(*base_, begin + 4096);
    EXPECT_EQ(*size_, 4096u);
    EXPECT_EQ(memory_available(), available_ - 4096);
    *guest::host<u32>(begin + 4096) = 7;

    *base_ = begin + 4096;
    // size_ still holds the 4096 written back by the commit. The 7 stored before must be gone once
    // the page is committed again.
    ASSERT_EQ(free(decommit), STATUS_SUCCESS);
    ASSERT_EQ(allocate(commit), STATUS_SUCCESS);
    EXPECT_EQ(*guest::host<u32>(begin + 4096), 0u) << "committed again, it is empty";

    *base_ = begin;
    *size_ = 0;
    // Size 0 with release means the whole reservation, and its full size is written back.
    ASSERT_EQ(free(release), STATUS_SUCCESS);
    EXPECT_EQ(*size_, 102'400u);
    EXPECT_EQ(free(release), STATUS_MEMORY_NOT_ALLOCATED);
}

TEST_F(MemoryTest, OddRequestsAreRefused) {
    // The rows cover an empty size, no type, no protection and a protection of two bits at once
    // (6), then sizes too large to reserve or commit, then ranges that are taken, not reserved or
    // outside what a title may have. In the last row base plus size exceeds 32 bits.
    const struct {
        u32 base, size, type, protection, status;
    } cases[] = {
        {0, 0, reserve, read_write, STATUS_INVALID_PARAMETER},
        {0, 4096, 0, read_write, STATUS_INVALID_PARAMETER},
        {0, 4096, reserve, 0, STATUS_INVALID_PAGE_PROTECTION},
        {0, 4096, reserve, 6, STATUS_INVALID_PAGE_PROTECTION},
        {0, 0xFFFF'FFFF, reserve, read_write, STATUS_NO_MEMORY},
        {0, 0x0400'0000, commit, read_write, STATUS_NO_MEMORY},
        {0x1'0000, 4096, reserve, read_write, STATUS_CONFLICTING_ADDRESSES},
        {0x1'0000, 4096, commit, read_write, STATUS_CONFLICTING_ADDRESSES},
        {0x5000'0000, 4096, reserve, read_write, STATUS_CONFLICTING_ADDRESSES},
        {0xFFFF'FFFF, 0xFFFF'FFFF, reserve, read_write, STATUS_CONFLICTING_ADDRESSES},
    };
    for (const auto& odd : cases) {
        *base_ = odd.base;
        *size_ = odd.size;
        EXPECT_EQ(allocate(odd.type, odd.protection), odd.status) << std::hex << odd.base << " " << odd.size;
    }
    testing::internal::CaptureStderr();
    // Addresses that start no block must be reported and otherwise ignored by both ways of
    // freeing.
    for (const u32 foreign : {0x1'0000u, 0x8001'0000u, 0x8000'0004u, 0xFFFF'FFFFu}) {
        MmFreeContiguousMemory(Ptr<void>{foreign});
        heap_free(foreign);
    }
    EXPECT_FALSE(testing::internal::GetCapturedStderr().empty());
    // 3 is no power of two; 0x80000000 is one, but no block can be placed on it.
    for (const u32 alignment : {3u, 0x8000'0000u}) {
        EXPECT_FALSE(MmAllocateContiguousMemoryEx(4096, 0, 0xFFFF'FFFF, alignment, read_write));
    }
    // Rounded up to whole pages, this size would wrap around to 0 in 32 bits.
    EXPECT_FALSE(MmAllocateContiguousMemoryEx(0xFFFF'F001, 0, 0xFFFF'FFFF, 0, read_write));
    // The range between the limits holds a single page, and the request needs two.
    EXPECT_FALSE(MmAllocateContiguousMemoryEx(8192, 0x100'0000, 0x100'0FFF, 0, read_write));
}

TEST_F(MemoryTest, ContiguousBlocksKeepTheirLimits) {
    const Ptr<void> high = MmAllocateContiguousMemoryEx(5000, 0, 0xFFFF'FFFF, 0, 0x404);
    const Ptr<void> aligned = MmAllocateContiguousMemoryEx(0x3000, 0, 0xFFFF'FFFF, 0x1'0000, 0x404);
    const Ptr<void> low = MmAllocateContiguousMemoryEx(4096, 0x100'0000, 0x1FF'FFFF, 0, 4);
    // Blocks are taken from the top of the permitted range. Physical memory appears at 0x80000000,
    // so the highest page below 0x2000000 is 0x1FFF000, seen at 0x81FFF000.
    EXPECT_GT(high.address, 0x8300'0000u);
    EXPECT_EQ(aligned.address % 0x1'0000, 0u);
    EXPECT_EQ(low.address, 0x81FF'F000u);
    EXPECT_EQ(call(173, low.address + 5), 0x1FF'F005u);
    EXPECT_EQ(call(180, high.address), 8192u);

    u32 start = 0, size = 0;
    // An address inside the block finds its start and its size, which is 5000 rounded up to two
    // pages.
    EXPECT_TRUE(contiguous_block_of(high.address + 4999, start, size));
    EXPECT_EQ(start, high.address);
    EXPECT_EQ(size, 8192u);
    for (const Ptr<void> block : {high, aligned, low}) {
        MmFreeContiguousMemory(block);
    }
    EXPECT_FALSE(contiguous_block_of(high.address, start, size));
}

TEST_F(MemoryTest, AllMemoryCanBeUsedAndComesBack) {
    std::vector<Ptr<void>> blocks;
    while (const Ptr<void> block = MmAllocateContiguousMemoryEx(0x8'0000, 0, 0xFFFF'FFFF, 0, 4)) {
        blocks.push_back(block);
    }
    // Less than four blocks' worth, 2 MiB, may remain, since the loop ends when no single gap
    // holds 512 KiB.
    EXPECT_LT(memory_available(), 4u * 0x8'0000);
    for (std::size_t i = 0; i < blocks.size(); i += 2) {  // leaves holes
        MmFreeContiguousMemory(blocks[i]);
    }
    // Only a hole can hold this block. It takes over entry 0, so the loop that clears the freed
    // entries starts at 2.
    EXPECT_TRUE(blocks[0] = MmAllocateContiguousMemoryEx(0x8'0000, 0, 0xFFFF'FFFF, 0, 4));
    for (std::size_t i = 2; i < blocks.size(); i += 2) {
        blocks[i] = nullptr;
    }
    for (const Ptr<void> block : blocks) {
        MmFreeContiguousMemory(block);
    }
}

TEST_F(MemoryTest, SmallBlocksOfSeveralThreadsNeverOverlap) {
    const u32 warm_up = heap_allocate(16, 16);
    const auto work = [](u32 seed) {
        std::vector<u32> blocks;
        for (u32 i = 0; i < 3000; ++i) {
            // A simple generator, so that each thread repeats its own sequence for its seed. Sizes
            // run from 1 to 3000 and alignments from 1 to 4096, as % binds tighter than the shift.
            seed = seed * 1664525 + 1013904223;
            const u32 size = 1 + (seed >> 16) % 3000;
            const u32 alignment = 1u << (seed >> 8) % 13;
            const u32 block = heap_allocate(size, alignment);
            ASSERT_NE(block, 0u);
            ASSERT_EQ(block % alignment, 0u);
            ASSERT_GE(heap_block_size(block), size);
            // New blocks must be zero although used ones are filled with 0xAA, so another value
            // here also betrays an overlap.
            ASSERT_EQ(*guest::host<u8>(block + size - 1), 0) << "another thread has written here";
            std::memset(guest::host(block), 0xAA, size);
            blocks.push_back(block);
            // Two rounds in three free a block picked by the seed, and one keeps its own, which
            // leaves 1000 blocks per thread for the final loop. The swap lets the picked block
            // leave from the end of the vector.
            if (i % 3 != 0) {
                std::swap(blocks[seed % blocks.size()], blocks.back());
                heap_free(blocks.back());
                blocks.pop_back();
            }
        }
        for (const u32 block : blocks) {
            heap_free(block);
        }
    };
    std::thread first(work, 1), second(work, 2);
    work(3);
    first.join();
    second.join();

    const u32 large = heap_allocate(1 << 20, 16);
    // For an address inside a block the result is what remains from there to its end.
    EXPECT_EQ(heap_block_size(large + 1000), (1u << 20) - 1000);
    heap_free(large);
    EXPECT_EQ(heap_block_size(large), 0u);
    EXPECT_EQ(heap_allocate(16, 3), 0u);
    EXPECT_EQ(heap_allocate(0xFFFF'FFFF, 16), 0u);
    heap_free(warm_up);
    available_ = memory_available();  // chunks for small blocks are kept
}

}  // namespace
