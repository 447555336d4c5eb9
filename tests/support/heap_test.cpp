// Starts the title's heap for a test, as the engine does.
#include "support/heap_test.h"

#include <chrono>
#include <thread>

#include "title/files/resource_loader.h"
#include "title/system/title_event.h"

void HeapTest::SetUp() {
    TitleTest::SetUp();
    start_title_heap(16 << 20, 1000);
    ASSERT_TRUE(heap());
}

void HeapTest::start_resource_cache() {
    title::resource_cache_start();
    const auto let_others_run = [] { std::this_thread::sleep_for(std::chrono::milliseconds(1)); };
    bool is_ready = false;
    for (int i = 0; i < 10'000 && !is_ready; ++i) {
        title::title_event_set(*title::resource_work);
        let_others_run();
        is_ready = title::title_event_wait(*title::resource_work, 0) != 0;  // the loader thread took the signal
    }
    ASSERT_TRUE(is_ready);
    let_others_run();
}

void HeapTest::TearDown() {
    EXPECT_TRUE(end_title());
}
