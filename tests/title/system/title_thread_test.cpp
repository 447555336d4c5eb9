// The title's threads, each with data of its own.
#include "title/system/title_thread.h"

#include "hle/system_calls.h"
#include "support/heap_test.h"

using namespace title;

namespace {

void use_heap(u32 rounds) {
    for (u32 i = 0; i < rounds; ++i) {
        heap_temporary_begin();
        heap_free(heap_allocate_uncleared(100));
        heap_temporary_end();
    }
}
GUEST_FUNCTION(sub_001EC830, use_heap);

using TitleThreadTest = HeapTest;

TEST_F(TitleThreadTest, ThreadsStartAndEndWhileOthersUseTheHeap) {
    const u32 blocks = heap()->block_count;
    constexpr u32 for_ever = ~0u;
    // This makes 48 threads, more than the table holds at once, so places must become free again
    // through title_thread_remove.
    for (int i = 0; i < 12; ++i) {
        std::vector<Ptr<TitleThreadRecord>> threads;
        for (int j = 0; j < 4; ++j) {
            threads.push_back(title_thread_create(use_heap, 500, 64 << 10));
            ASSERT_TRUE(threads.back());
        }
        for (const Ptr<TitleThreadRecord> thread : threads) {
            // The record is looked at and removed after its thread has ended. A temporary_depth
            // other than 0 would mean that begin and end did not pair in the thread's own data.
            hle::sdk_object_wait(thread->handle, for_ever);
            EXPECT_EQ(thread->data.temporary_depth, 0);
            title_thread_remove(thread);
        }
    }
    EXPECT_EQ(heap()->block_count, blocks);
}

TEST_F(TitleThreadTest, TheTableHasAnEnd) {
    std::vector<Ptr<TitleThreadRecord>> threads;
    for (int i = 0; i < 20; ++i) {
        threads.push_back(title_thread_create(use_heap, 0, 64 << 10));
    }
    EXPECT_TRUE(threads[18]);
    EXPECT_FALSE(threads[19]) << "the main thread has a place, too";
    *guest::host<u32>(0) = threads[0]->handle;  // what a missing record seems to hold
    // Address 0 can be read here, so a null record would pass for one with a live handle; the
    // result 0 shows that null itself is recognised.
    EXPECT_EQ(title_thread_set_priority(threads[19], 0), 0u);
    for (const Ptr<TitleThreadRecord> thread : threads) {
        if (thread) {
            hle::sdk_object_wait(thread->handle, ~0u);
        }
        // The null record is passed as well and must do no harm.
        title_thread_remove(thread);
    }
    *guest::host<u32>(0) = 0;
}

}  // namespace
