// The table of the title's threads.
#include "title/system/title_thread.h"

#include <cstdio>
#include <cstring>

#include "hle/system_calls.h"
#include "title/system/title_lock.h"

namespace title {

namespace {

constexpr u32 thread_limit = 20;
constexpr Ptr<TitleThreadRecord> main_thread{0x35AA58};
constexpr Ptr<Ptr<TitleThreadRecord>> threads{0x35AB70};  // thread_limit entries, the first ones used
constexpr Ptr<u32> thread_count{0x35ABC0};
constexpr Ptr<TitleLock> table_lock{0x35ABC4};

void add(Ptr<TitleThreadRecord> record) {
    threads[*thread_count] = record;
    ++*thread_count;
}

}  // namespace

GUEST_FUNCTION(sub_00162710, main_thread_record_register);
void main_thread_record_register() {
    *thread_count = 0;
    add(main_thread);
    main_thread->id = hle::sdk_thread_get_id();
    std::memset(main_thread->data.text, 0, sizeof(u32));
    main_thread->data.temporary_depth = 0;
    main_thread->data.heap_stack_top = -1;
    title_lock_initialise(table_lock);
}

/// Runs the record's function; returning ends the thread.
static u32 title_thread_entry(Ptr<TitleThreadRecord> record) {
    record->function(record->argument);
    return 0;
}
GUEST_STDCALL(sub_001627E0, title_thread_entry);

/// Starts the thread of a record and enters it in the table; false when the table is full or the thread cannot start.
static bool start(Ptr<TitleThreadRecord> record, u32 stack_size) {
    const TitleLockScope lock(table_lock);
    if (*thread_count >= thread_limit) {
        std::fprintf(stderr, "[THREAD] the title's thread table is full\n");
        return false;
    }
    // The new thread runs at once, but finds its record only when the table's lock is left.
    record->handle = hle::sdk_thread_create(nullptr, stack_size, title_thread_entry, record, 0, &record->id);
    if (record->handle) {
        add(record);
    }
    return record->handle;
}

// The heap asks for the calling thread's record under its own lock, so nothing here uses the heap under the table's.

GUEST_FUNCTION(sub_00162800, title_thread_create);
Ptr<TitleThreadRecord> title_thread_create(Callback<void(u32)> function, u32 argument, u32 stack_size) {
    const Ptr<TitleThreadRecord> record = heap_new<TitleThreadRecord>();
    if (!record) {
        return nullptr;
    }
    record->function = function;
    record->argument = argument;
    record->data.heap_stack_top = -1;
    if (!start(record, stack_size)) {
        heap_free(record);
        return nullptr;
    }
    return record;
}

GUEST_FUNCTION(sub_00162980, title_thread_remove);
void title_thread_remove(Ptr<TitleThreadRecord> record) {
    if (!record) {
        return;  // it could not be started
    }
    hle::sdk_handle_close(record->handle);
    {
        const TitleLockScope lock(table_lock);
        const Ptr<Ptr<TitleThreadRecord>> end = threads + *thread_count;
        const auto last = std::remove(threads.get(), end.get(), record);
        std::fill(last, end.get(), nullptr);
        *thread_count = static_cast<u32>(last - threads.get());
    }
    heap_free(record);
}

GUEST_FUNCTION(sub_001628F0, title_thread_set_priority);
u32 title_thread_set_priority(Ptr<TitleThreadRecord> record, s32 level) {
    constexpr s32 highest = 15, lowest = -15;
    const s32 priority = level < -2 ? highest : level > 2 ? lowest : -level;
    return record ? hle::sdk_thread_set_priority(record->handle, priority) : 0;
}

static Ptr<TitleThreadRecord> find_current() {
    const u32 id = hle::sdk_thread_get_id();
    for (u32 i = 0; i < *thread_count; ++i) {
        if (threads[i]->id == id) {
            return threads[i];
        }
    }
    return nullptr;
}

GUEST_FUNCTION(sub_00162890, title_thread_get_current);
Ptr<TitleThreadRecord> title_thread_get_current() {
    const TitleLockScope lock(table_lock);
    return find_current();
}

GUEST_FUNCTION(sub_00162A20, title_thread_get_data);
Ptr<ThreadDataBlock> title_thread_get_data() {
    const Ptr<TitleThreadRecord> record = title_thread_get_current();
    return record ? Ptr<ThreadDataBlock>::of(record->data) : nullptr;
}

}  // namespace title
