// Starts the title's heap for a test, as the engine does.
#include "support/heap_test.h"

#include <unistd.h>

#include <atomic>
#include <chrono>
#include <thread>

#include "hle/system_calls.h"
#include "title/files/resource_loader.h"
#include "title/system/engine_config.h"
#include "title/system/title_event.h"
#include "title/system/title_thread.h"

static std::atomic<bool> is_parked;

/// Loads for ever. The loader thread never ends, and must not touch the next test's memory.
static Ptr<void> park_loader(Ptr<char>) {
    is_parked = true;
    for (;;) {
        pause();
    }
}
GUEST_FUNCTION(sub_001EC9D0, park_loader)

void HeapTest::SetUp() {
    TitleTest::SetUp();
    title::main_thread_record_register();
    title::EngineConfig config{};
    config.heap_size = 16 << 20;
    config.heap_descriptors = 1000;
    config.heap_alignment = 16;
    const GuestLocal<title::EngineConfig> guest_config(config);
    title::heap_system_init(guest_config);
    ASSERT_TRUE(heap());
}

void HeapTest::start_resource_cache() {
    title::resource_cache_start();
    const auto let_others_run = [] { std::this_thread::sleep_for(std::chrono::milliseconds(1)); };
    bool is_ready = false;
    for (int i = 0; i < 10'000 && !is_ready; ++i) {
        title::title_event_set(*title::resource_work, true);
        let_others_run();
        is_ready = title::title_event_wait(*title::resource_work, 0) != 0;  // the loader thread took the signal
    }
    ASSERT_TRUE(is_ready);
    let_others_run();
}

void HeapTest::TearDown() {
    using namespace std::chrono_literals;
    if (*title::loader_thread) {
        is_parked = false;
        title::resource_type_register(GuestText("end"), park_loader, nullptr);
        title::resource_acquire(GuestText("the.end"), true);
        for (int i = 0; i < 5000 && !is_parked; ++i) {
            std::this_thread::sleep_for(1ms);
        }
        EXPECT_TRUE(is_parked);
    }
    hle::sdk_contiguous_free(heap());
}
