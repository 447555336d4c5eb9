// Loads files for whoever demands them, on the thread that asks or on the loader thread.
#include "title/files/resource_loader.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <span>
#include <vector>

#include "title/files/file_path.h"
#include "title/system/heap.h"
#include "title/system/list_records.h"
#include "title/system/title_event.h"
#include "title/system/title_lock.h"
#include "title/system/title_thread.h"

namespace title {

namespace {

constexpr u32 queue_limit = 1000;
constexpr Ptr<Ptr<ResourceRecord>> queue{0x3698D0};  // the loader thread works on the first one
constexpr Ptr<u8> queue_priority{0x3698BC};
constexpr Ptr<ListHead> pending_unloads{0x3698C0};

bool is_first(Ptr<ResourceRecord> record) {
    return *resource_queue_count && queue[0] == record;
}

void erase(u32 index) {
    Ptr<ResourceRecord>* const begin = queue.get();
    std::copy(begin + index + 1, begin + *resource_queue_count, begin + index);
    --*resource_queue_count;
}

/// Leaves a record to the loader thread, before the waiting ones of lower priority. Returns false when the caller must
/// load it: because it is that thread, or when the queue is full.
bool enqueue(Ptr<ResourceRecord> record, u8 priority) {
    const u32 count = *resource_queue_count;
    if (count == queue_limit || title_thread_get_current() == *loader_thread) {
        return false;
    }
    Ptr<ResourceRecord>* const begin = queue.get();
    Ptr<ResourceRecord>* const end = begin + count;
    Ptr<ResourceRecord>* place = end;
    if (priority && count > 1) {
        place = std::find_if(begin + 1, end, [&](Ptr<ResourceRecord> other) { return other->priority < priority; });
    }
    std::copy_backward(place, end, end + 1);
    *place = record;
    ++*resource_queue_count;
    title_event_set(*resource_work);
    return true;
}

/// Loads a record in the folder from which it was asked for. When all references have become idle meanwhile, the data
/// goes at once.
void load_now(Ptr<ResourceRecord> record) {
    const Ptr<void> data = [&] {
        const FileFolder folder(record->folder);
        return resource_record_load(resource_type_of_file(record->name), record);
    }();

    UnloadedData unneeded;
    const TitleLockScope lock(*resource_lock);
    record->data = data;
    // Others look at the state without the lock, and then take the data.
    std::atomic_ref(record->state).store(ResourceRecord::loaded, std::memory_order_release);
    if (record->idle_count >= record->reference_count) {
        unneeded.take_from(record);
    }
    title_event_set(*resource_changed);
}

void demand(Ptr<ResourceRecord> record, bool async, u8 priority) {
    {
        const TitleLockScope lock(*resource_lock);
        if (!record || record->idle_count == 0 || record->state == ResourceRecord::released) {
            return;
        }
        --record->idle_count;
        if (record->state == ResourceRecord::unloading) {
            list_node_unlink(record->pending_link);
            record->state = ResourceRecord::loaded;
        }
        if (record->state != ResourceRecord::unloaded) {
            return;
        }
        record->state = ResourceRecord::loading;
        if (is_first(record) || (async && enqueue(record, priority))) {
            return;
        }
    }
    load_now(record);
}

/// Waits for a file that another thread is reading by itself. The loader thread takes it as it is: others wait for that
/// thread. What is queued comes later.
void await_other_reader(Ptr<ResourceRecord> record) {
    const auto has_other_reader = [&] {
        const TitleLockScope lock(*resource_lock);
        const std::span queued(queue.get(), *resource_queue_count);
        return record->state == ResourceRecord::loading && std::ranges::count(queued, record) == 0;
    };
    if (!resource_is_being_read(record) && title_thread_get_current() != *loader_thread && has_other_reader()) {
        const ResourceUse<void> arrived(record, true);
    }
}

/// Makes a reference idle; returns whether all are, so that the data can go.
bool make_idle(Ptr<ResourceRecord> record) {
    const bool demands_data = record->state == ResourceRecord::loading || record->state == ResourceRecord::loaded;
    if (!demands_data || record->idle_count == record->reference_count) {
        return false;
    }
    return ++record->idle_count == record->reference_count;
}

/// Gives up a load that nobody needs any more.
void stop_loading(Ptr<ResourceRecord> record) {
    resource_queue_remove(record);
    record->state = ResourceRecord::unloaded;
    title_event_set(*resource_changed);
}

/// Loads the first record of the queue, if it is still wanted. Returns false when the queue is empty.
bool load_first() {
    Ptr<ResourceRecord> record;
    {
        const TitleLockScope lock(*resource_lock);
        if (*resource_queue_count == 0) {
            return false;
        }
        record = queue[0];
    }
    if (record->state == ResourceRecord::loading) {
        load_now(record);
    }
    const TitleLockScope lock(*resource_lock);
    if (record->state == ResourceRecord::loading) {
        return true;  // somebody demands it again
    }
    erase(0);
    title_event_set(*resource_changed);
    if (record->reference_count == 0) {
        list_node_unlink(record->link);
        heap_free(record);
    }
    return true;
}

}  // namespace

GUEST_FUNCTION(sub_00168890, resource_acquire);
Ptr<ResourceRecord> resource_acquire(Ptr<char> name, bool async) {
    const Ptr<ResourceType> type = resource_type_of_file(name);
    if (!type) {
        std::fprintf(stderr, "[RESOURCE] nothing can load %s\n", name.get());
        return nullptr;
    }
    Ptr<ResourceRecord> record;
    u8 priority = 0;
    {
        const TitleLockScope lock(*resource_lock);
        record = resource_record_find(type, name);
        if (record && record->state == ResourceRecord::released) {
            record->state = ResourceRecord::loading;  // the loader thread goes on with it
            ++record->reference_count;
            return record;
        }
        if (!record) {
            record = resource_record_create(type, name);
            if (!record) {
                return nullptr;
            }
            record->priority = priority = *queue_priority;
        }
        ++record->reference_count;
        ++record->idle_count;
    }
    demand(record, async, priority);
    if (!async) {
        await_other_reader(record);
    }
    return record;
}

GUEST_FUNCTION(sub_00168560, resource_demand);
void resource_demand(Ptr<ResourceRecord> record, bool async) {
    demand(record, async, 0);
}

GUEST_FUNCTION(sub_001683C0, resource_drop_demand);
void resource_drop_demand(Ptr<ResourceRecord> record) {
    UnloadedData unneeded;
    const TitleLockScope lock(*resource_lock);
    if (!record || !make_idle(record)) {
        return;
    }
    if (record->state == ResourceRecord::loading) {
        stop_loading(record);
    }
    unneeded.take_from(record);
}

GUEST_FUNCTION(sub_001684D0, resource_drop_demand_later);
void resource_drop_demand_later(Ptr<ResourceRecord> record, u8 delay) {
    const TitleLockScope lock(*resource_lock);
    if (!record || !make_idle(record)) {
        return;
    }
    if (record->state == ResourceRecord::loading) {
        stop_loading(record);
        return;
    }
    record->state = ResourceRecord::unloading;
    record->delay = delay;
    list_node_insert(*pending_unloads, record->pending_link, record);
}

GUEST_FUNCTION(sub_00168700, resource_tick_unloads);
bool resource_tick_unloads() {
    UnloadedData unneeded;
    const TitleLockScope lock(*resource_lock);
    for (const Ptr<ResourceRecord> record : records<ResourceRecord>(*pending_unloads)) {
        record->delay -= record->delay != 0;
        if (record->delay == 0) {
            unneeded.take_from(record);
        }
    }
    return pending_unloads->first != nullptr;
}

GUEST_FUNCTION(sub_001687A0, resource_queue_wait);
void resource_queue_wait() {
    const auto is_busy = [] {
        const TitleLockScope lock(*resource_lock);
        return *resource_queue_count != 0;
    };
    while (is_busy()) {
        title_event_wait(*resource_changed, -1);
    }
    title_event_set(*resource_changed);  // for the next one who waits
}

GUEST_FUNCTION(sub_001680D0, resource_queue_set_priority);
void resource_queue_set_priority(u8 priority) {
    *queue_priority = priority;
}

bool resource_queue_remove(Ptr<ResourceRecord> record) {
    const Ptr<ResourceRecord>* const begin = queue.get();
    const Ptr<ResourceRecord>* const end = begin + *resource_queue_count;
    const auto place = std::find(begin, end, record);
    if (place != end && place != begin) {
        erase(static_cast<u32>(place - begin));
    }
    return place != begin || place == end;
}

/// By this thread, each because of the one before it.
static thread_local std::vector<Ptr<ResourceRecord>> files_being_read;

bool resource_is_being_read(Ptr<ResourceRecord> record) {
    return std::ranges::count(files_being_read, record) > 0;
}

std::string resource_name_being_read() {
    if (files_being_read.empty()) {
        return "a file";
    }
    const ResourceRecord& record = *files_being_read.back();
    return std::string(record.folder.get()) + record.name.get();
}

GUEST_FUNCTION(sub_00168020, resource_record_load);
Ptr<void> resource_record_load(Ptr<ResourceType> type, Ptr<ResourceRecord> record) {
    if (record->is_temporary) {
        heap_temporary_begin();
    }
    if (record->heap) {
        heap_push(record->heap);
    }
    // What the handler loads besides counts for those files.
    const auto own_bytes = [] {
        s32 bytes = static_cast<s32>(heap_bytes_in_use());
        for (const Ptr<ResourceType> other : records<ResourceType>(*resource_types)) {
            bytes -= other->bytes;
        }
        return bytes;
    };
    const s32 bytes_before = own_bytes();
    files_being_read.push_back(record);
    const Ptr<void> data = type->load(record->name);
    if (!data) {
        std::fprintf(stderr, "[RESOURCE] %s is missing, or nothing of it can be used\n",
                     resource_name_being_read().c_str());
    }
    files_being_read.pop_back();
    record->bytes = own_bytes() - bytes_before;
    type->bytes += record->bytes;
    if (record->heap) {
        heap_pop();
    }
    if (record->is_temporary) {
        heap_temporary_end();
    }
    return data;
}

GUEST_FUNCTION(sub_00168B20, resource_loader_run);
void resource_loader_run(u32) {
    for (;;) {
        title_event_wait(*resource_work, -1);
        while (load_first()) {
        }
    }
}

}  // namespace title
