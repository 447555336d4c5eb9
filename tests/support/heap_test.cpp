// Starts the title's heap for a test, as the engine does.
#include "support/heap_test.h"

#include "hle/system_calls.h"
#include "title/models/engine_startup.h"
#include "title/platform/title_thread.h"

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

void HeapTest::TearDown() {
    hle::sdk_contiguous_free(heap());
}
