// The title's heap: where blocks lie, what their descriptors say, and that no request harms it.
#include "title/system/heap.h"

#include <malloc.h>

#include <random>

#include "support/heap_test.h"
#include "title/system/game_state.h"
#include "title/system/title_thread.h"

using namespace title;

namespace {

u32 shortages = 0;
void count_shortage() {
    ++shortages;
}
GUEST_FUNCTION(sub_001EC820, count_shortage);

// Looks at the heap's own lists after each kind of request. A block is found in them through its
// descriptor, and expect_sound compares those lists with the arena they describe.
class HeapBlocksTest : public HeapTest {
  protected:
    // The word just before a block points to its descriptor.
    static Ptr<HeapBlockDesc> desc(Ptr<void> block) { return block.as<Ptr<HeapBlockDesc>>()[-1]; }

    /// Checks that free and used blocks together fill the arena, that neighbours are joined and the counts are right.
    static void expect_sound() { expect_sound(heap()); }
    static void expect_sound(Ptr<TitleHeap> heap) {
        // Sorted by offset, so that used and free blocks can be walked together in the order in
        // which they lie.
        std::map<u32, Ptr<HeapBlockDesc>> blocks;
        u32 bytes = 0, count = 0;
        for (auto block = heap->used.first; block; block = block->next) {
            blocks[block->offset] = block;
            bytes += block->size;
            ++count;
            ASSERT_EQ(*(heap->arena + block->offset).as<Ptr<HeapBlockDesc>>(), block);
        }
        EXPECT_EQ(heap->bytes_in_use, bytes);
        EXPECT_EQ(heap->block_count, count);
        u32 last_end = 0;
        for (auto block = heap->free.first; block; block = block->next) {
            // The free list must rise by offset. A block that starts exactly where the last one
            // ended should have been joined with it; offset 0 is let through because last_end
            // begins at 0.
            ASSERT_TRUE(block->offset > last_end || block->offset == 0) << "neighbours are not joined";
            last_end = block->offset + block->size;
            blocks[block->offset] = block;
        }
        u32 end = 0;
        for (const auto& [offset, block] : blocks) {
            // Each block starts where the one before ended, so a gap or an overlap fails here.
            ASSERT_EQ(offset, end);
            end += block->size;
        }
        EXPECT_EQ(end, heap->size);
    }
};

TEST_F(HeapBlocksTest, BlocksAreAlignedAndDescribed) {
    // The first word of the arena is the pointer to a descriptor, so it is the address after it
    // that is aligned.
    EXPECT_EQ((heap()->arena + 4).address % 1024, 0u);
    const Ptr<void> block = heap_allocate(100, 64);
    EXPECT_EQ(block.address % 64, 0u);
    // 100 bytes and the pointer of 4 make 104, rounded up to 128. The slack is what the caller did
    // not ask for: 128 - 100 = 28.
    EXPECT_EQ(desc(block)->size, 128u);
    EXPECT_EQ(desc(block)->slack, 28u);
    expect_sound();
}

TEST_F(HeapBlocksTest, TheClosestFitWinsAndTheMiddleComesLast) {
    std::vector<Ptr<void>> blocks;
    // The blocks of 4 stay in use and keep the three gaps from being joined when the others are
    // freed.
    for (const u32 size : {60, 4, 44, 4, 44, 4}) {
        blocks.push_back(heap_allocate_uncleared(size));
    }
    for (const int i : {0, 2, 4}) {
        heap_free(blocks[i]);
    }
    // 40 passes by the larger first gap and takes the first of the two closest ones, 44 the other.
    // 30 then has only the gap of 60 left, so the last request goes to the middle, above all the
    // blocks.
    EXPECT_EQ(heap_allocate_uncleared(40), blocks[2]);
    EXPECT_EQ(heap_allocate_uncleared(44), blocks[4]);
    EXPECT_EQ(heap_allocate_uncleared(30), blocks[0]);
    EXPECT_GT(heap_allocate_uncleared(60), blocks[5]);
    expect_sound();
}

TEST_F(HeapBlocksTest, TemporaryBlocksFillTheArenaFromAbove) {
    heap_temporary_begin();
    const Ptr<void> first = heap_allocate_uncleared(100);
    const Ptr<void> second = heap_allocate_uncleared(100);
    heap_temporary_end();
    EXPECT_EQ(desc(first)->offset + desc(first)->size, heap()->size);
    EXPECT_LT(second, first);
    // The boundary is the lower end of the temporary blocks and moves back up as the lowest of
    // them is freed.
    EXPECT_EQ(heap()->boundary, desc(second)->offset);
    heap_free(second);
    EXPECT_EQ(heap()->boundary, desc(first)->offset);
    heap_free(first);
    EXPECT_EQ(heap()->boundary, heap()->size);
    expect_sound();
}

TEST_F(HeapBlocksTest, ResizingKeepsContentsTagAndRegion) {
    heap_tag_push(7);
    const Ptr<u32> block = heap_allocate_uncleared(8).as<u32>();
    heap_tag_pop();
    // Lies right behind the block, so it cannot grow where it is and has to move.
    heap_allocate_uncleared(4);
    block[0] = 11;
    block[1] = 12;
    const Ptr<u32> larger = heap_resize(block, 4000).as<u32>();
    EXPECT_NE(larger, block);
    EXPECT_EQ(larger[0], 11u);
    EXPECT_EQ(larger[1], 12u);
    // 4000 bytes are 1000 words. The last of them is new and must be zero, as heap_resize clears
    // what it adds.
    EXPECT_EQ(larger[999], 0u);
    EXPECT_EQ(desc(larger)->tag, 7);
    EXPECT_EQ(heap_resize_uncleared(larger, 4).as<u32>()[0], 11u);
    expect_sound();
}

TEST_F(HeapBlocksTest, ARefusedResizeLeavesTheBlock) {
    const Ptr<u32> block = heap_allocate_uncleared(64).as<u32>();
    heap_allocate_uncleared(4);
    block[0] = 5;
    // Not even an empty heap could hold this much. The old block must survive the null result,
    // because the caller still owns it.
    EXPECT_EQ(heap_resize(block, heap()->size), nullptr);
    EXPECT_EQ(block[0], 5u);
    expect_sound();
    heap_free(block);
    expect_sound();
}

TEST_F(HeapBlocksTest, TheLogTellsOnceForEachLevelThatItIsFull) {
    testing::internal::CaptureStderr();
    // Three refusals, but day_1 comes twice in a row and is reported once, so the log has two
    // lines.
    for (const Level level : {Level::day_1, Level::day_1, Level::day_2}) {
        *current_level = level;
        heap_allocate_uncleared(heap()->size);
    }
    const std::string log = testing::internal::GetCapturedStderr();
    EXPECT_EQ(std::ranges::count(log, '\n'), 2) << log;
}

TEST_F(HeapBlocksTest, OddRequestsHarmNothing) {
    const Ptr<void> block = heap_allocate(16);
    heap_allocate(16);
    const u32 used = heap()->bytes_in_use;
    testing::internal::CaptureStderr();
    // With its pointer added, such a size would wrap around to a tiny one, so it has to be refused
    // before the sum is used.
    EXPECT_EQ(heap_allocate_uncleared(0xFFFFFFFF), nullptr);
    EXPECT_EQ(heap_allocate(0xFFFFFFF0, 16), nullptr);
    EXPECT_EQ(heap_allocate_uncleared(16, 48), nullptr);
    EXPECT_EQ(heap_allocate_uncleared(16, 0x80000000), nullptr);
    heap_free(nullptr);
    // A pointer into the middle of a block, then two that lie in no block at all: none of them may
    // change the count of used bytes.
    heap_free(block.as<u8>() + 4);
    heap_free(Ptr<void>{0x50000000});
    heap_free(Ptr<void>{2});
    EXPECT_EQ(heap()->bytes_in_use, used);
    heap_free(heap_resize_uncleared(block, 4000));
    // The resize has moved the block and its new place is already freed, so this address is stale.
    heap_free(block);
    heap_compact_descriptors(nullptr);
    heap_temporary_end();
    heap_push(nullptr);
    EXPECT_NE(heap_allocate(16), nullptr);
    for (int i = 0; i < 200; ++i) {
        heap_push(heap());
        heap_tag_push(1);
    }
    // More pops than pushes: the surplus must leave a heap in place for the allocation below.
    for (int i = 0; i < 300; ++i) {
        heap_pop();
        heap_tag_pop();
    }
    testing::internal::GetCapturedStderr();
    EXPECT_NE(heap_allocate(16), nullptr);
    expect_sound();
}

TEST_F(HeapBlocksTest, AFullHeapRefusesAndLosesNothing) {
    // Few descriptors for many bytes, so that small blocks use up the descriptors first.
    const Ptr<TitleHeap> small = heap_create(20000, 16, 4);
    heap_push(small);
    std::vector<Ptr<u32>> blocks;
    // Its descriptors end before its memory does; the last two go into one aligned block.
    while (const Ptr<u32> block = heap_allocate_uncleared(4, small->spare_count == 2 ? 1024 : 1).as<u32>()) {
        *block = block.address;
        blocks.push_back(block);
    }
    *Ptr<Callback<void()>>{0x36D8F0u} = count_shortage;
    EXPECT_EQ(small->spare_count, 0u);
    shortages = 0;
    // Each block holds its own address, so a refused resize that moved or overwrote anything would
    // show.
    for (const Ptr<u32> block : blocks) {
        EXPECT_FALSE(heap_resize_uncleared(block, 20000));
        EXPECT_EQ(*block, block.address);
    }
    // Each refusal calls the routine exactly once.
    EXPECT_EQ(shortages, blocks.size());
    expect_sound(small);
}

TEST_F(HeapBlocksTest, ALongLevelTakesNoMoreAndMoreOfThePcsMemory) {
    constexpr std::size_t little = 10'000;
    const std::size_t before = mallinfo2().uordblks;
    // Nearly 2000 different sizes pass through. Anything kept for each size, even 10 bytes, would
    // go beyond the limit.
    for (u32 size = 4; size < 8'000; size += 4) {
        heap_free(heap_allocate_uncleared(size));  // meanwhile the middle has a size that it never had
    }
    EXPECT_LT(mallinfo2().uordblks, before + little);
}

TEST_F(HeapBlocksTest, AHeapInsideAHeap) {
    const u32 used_before = heap_bytes_in_use(false);
    const Ptr<TitleHeap> inner = heap_create(10000, 16, 50);
    ASSERT_TRUE(inner);
    heap_push(inner);
    const Ptr<void> block = heap_allocate_uncleared(100);
    heap_pop();
    EXPECT_EQ(desc(block)->heap, inner->index);
    EXPECT_GE(block, inner->arena);
    // The inner heap reserves 10000 bytes, yet the count rises by less than 4000: its unused space
    // is not taken as in use.
    EXPECT_LT(heap_bytes_in_use(false) - used_before, 4000u);
    // The inner heap is no longer the current one. The descriptor names the heap that the block
    // goes back to.
    heap_free(block);
    EXPECT_EQ(inner->block_count, 0u);
}

TEST_F(HeapBlocksTest, SurvivesAnyOrderOfCallsAndCompaction) {
    // A fixed seed gives the same sequence in every run, so a failure can be repeated.
    std::mt19937 random(1);
    std::vector<Ptr<u8>> blocks;
    for (int i = 0; i < 20000; ++i) {
        const u32 dice = random() % 100;
        // Slightly more blocks come than go, so the heap fills up slowly while gaps of many sizes
        // arise.
        if (dice < 55 || blocks.empty()) {
            const u32 size = 4 + random() % 900;
            const bool temporary = dice < 5;
            if (temporary) {
                heap_temporary_begin();
            }
            const Ptr<u8> block = heap_allocate(size, 1u << random() % 9, dice % 2).as<u8>();
            if (temporary) {
                heap_temporary_end();
            }
            ASSERT_TRUE(block);
            // Marks both ends with bits of the address; a later block that overlaps the start
            // would spoil the mark checked before the free.
            block[0] = block[size - 1] = static_cast<u8>(block.address >> 4);
            blocks.push_back(block);
        } else {
            // Swapping a random block to the end lets it be removed without moving the others, and
            // frees them in no particular order.
            std::swap(blocks[random() % blocks.size()], blocks.back());
            ASSERT_EQ(blocks.back()[0], static_cast<u8>(blocks.back().address >> 4));
            heap_free(blocks.back());
            blocks.pop_back();
        }
        if (i % 5000 == 0) {
            heap_compact_descriptors(heap());
            expect_sound();
        }
    }
    for (const Ptr<u8> block : blocks) {
        heap_free(block);
    }
    heap_compact_descriptors(heap());
    expect_sound();
    // With all blocks freed, compaction must give back the additional pools of descriptors and
    // keep one.
    EXPECT_EQ(heap()->pool_count, 1u);
    EXPECT_GE(heap()->spare_count, 50u);
}

}  // namespace
