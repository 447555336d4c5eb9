// Finds and counts the records of asset files.
#include "title/files/resource_cache.h"

#include <cstdio>
#include <cstring>

#include "title/files/archive_file.h"
#include "title/files/resource_loader.h"
#include "title/system/heap.h"
#include "title/system/list_records.h"
#include "title/system/text_compare.h"
#include "title/system/title_event.h"
#include "title/system/title_lock.h"
#include "title/system/title_thread.h"

namespace title {

namespace {

constexpr Ptr<u32> start_count{0x36A87C};

// Adds up the four bytes of the hash; with 256 buckets the remainder is the low byte of the sum,
// so a hash of 0x01020304 gives 4 + 3 + 2 + 1 = bucket 10. Names that text_equals takes as equal
// must have the same hash, or resource_record_find looks in the wrong bucket.
ListHead& bucket_of(Ptr<ResourceType> type, Ptr<char> name) {
    const u32 hash = archive_name_hash(name);
    const u32 index = (hash + (hash >> 8) + (hash >> 16) + (hash >> 24)) % std::size(type->buckets);
    return type->buckets[index].records;
}

}  // namespace

GUEST_FUNCTION(sub_00168C90, resource_cache_start);
void resource_cache_start() {
    if ((*start_count)++ != 0) {
        return;
    }
    constexpr u32 stack_size = 8192;
    // Empties the list of types, so types can be registered only after the first start. The thread
    // comes last because resource_loader_run uses the event, the lock and the queue count set up
    // before it.
    resource_types->first = nullptr;
    *resource_queue_count = 0;
    *resource_lock = title_lock_create();
    *resource_work = title_event_create();
    *resource_changed = title_event_create();
    *loader_thread = title_thread_create(resource_loader_run, 0, stack_size);
}

GUEST_FUNCTION(sub_00167F00, resource_type_register);
Ptr<ResourceType> resource_type_register(Ptr<char> extension, AnyCallback load, AnyCallback release) {
    const Ptr<ResourceType> type = heap_new<ResourceType>();
    if (type) {
        // Keeps three characters and the terminating zero; a longer extension is cut.
        std::snprintf(type->extension, sizeof(type->extension), "%s", extension.get());
        type->load = load.as<Ptr<void>(Ptr<char>)>();
        type->release = release.as<void(Ptr<char>, Ptr<void>)>();
        list_node_insert(*resource_types, type->link, type);
    }
    return type;
}

GUEST_FUNCTION(sub_00168810, resource_type_unregister);
void resource_type_unregister(Ptr<char> extension) {
    const Ptr<ResourceType> type = resource_type_find(extension);
    if (!type) {
        return;
    }
    // Without this wait the loader thread could still hold records that are freed below. The lock
    // must not be held here, since the loader thread needs it to empty the queue.
    resource_queue_wait();
    for (const ResourceType::Bucket& bucket : type->buckets) {
        // Each pass unlinks the first record, so the loop starts again from the head instead of
        // following a freed node.
        while (bucket.records.first) {
            const auto record = bucket.records.first->owner.as<ResourceRecord>();
            // Runs for records without data too, so a release handler must accept null.
            type->release(record->name, record->data);
            list_node_unlink(record->link);
            list_node_unlink(record->pending_link);
            heap_free(record);
        }
    }
    list_node_unlink(type->link);
    heap_free(type);
}

GUEST_FUNCTION(sub_00167EC0, resource_type_find);
Ptr<ResourceType> resource_type_find(Ptr<char> extension) {
    for (const Ptr<ResourceType> type : records<ResourceType>(*resource_types)) {
        if (text_equals(type->extension, extension)) {
            return type;
        }
    }
    return nullptr;
}

GUEST_FUNCTION(sub_00167F50, resource_type_of_file);
Ptr<ResourceType> resource_type_of_file(Ptr<char> path) {
    // The last dot counts: "car.tga" has it at 3, and path + 4 is "tga". Without a dot the whole
    // path is looked up as an extension.
    const char* const dot = std::strrchr(path.get(), '.');
    return resource_type_find(dot ? path + (dot + 1 - path.get()) : path);
}

GUEST_FUNCTION(sub_001680E0, resource_acquire_idle);
Ptr<ResourceRecord> resource_acquire_idle(Ptr<char> name) {
    const Ptr<ResourceType> type = resource_type_of_file(name);
    if (!type) {
        std::fprintf(stderr, "[RESOURCE] nothing can load %s\n", name.get());
        return nullptr;
    }
    // One lock covers both search and creation, so two threads cannot make two records for one
    // name.
    const TitleLockScope lock(*resource_lock);
    Ptr<ResourceRecord> record = resource_record_find(type, name);
    // A released record is still the first in the loader's queue and cannot be freed here.
    // Unlinking it makes room for a new record of the same name; resource_acquire, which wants the
    // data, revives the old one instead.
    if (record && record->state == ResourceRecord::released) {
        list_node_unlink(record->link);  // the loader thread frees it
        record = nullptr;
    }
    if (!record) {
        record = resource_record_create(type, name);
        title_event_set(*resource_changed);
    }
    if (record) {
        // Both counts rise, since the new reference is idle. The difference is the number of
        // references that demand the data: 3 references with 2 idle leave one.
        ++record->reference_count;
        ++record->idle_count;
    }
    return record;
}

static void release(Ptr<ResourceRecord> record, bool is_idle) {
    // Stands before the lock because locals are destroyed in reverse order: the lock is let go
    // first, then the release handler runs.
    UnloadedData data;
    const TitleLockScope lock(*resource_lock);
    if (!record || record->reference_count == 0) {
        return;
    }
    if (is_idle && record->idle_count != 0) {
        --record->idle_count;
    }
    if (--record->reference_count != 0) {
        return;
    }
    // Must come before heap_free, as it takes name and data out of the record. A record that is
    // still loading is left as it is.
    data.take_from(record);
    // True also for a record that was not queued. False means that the loader thread has it;
    // load_first then frees it once it finds no references.
    if (resource_queue_remove(record)) {
        list_node_unlink(record->link);
        heap_free(record);
    } else {
        record->state = ResourceRecord::released;
    }
}

GUEST_FUNCTION(sub_00168250, resource_release);
void resource_release(Ptr<ResourceRecord> record) {
    release(record, false);
}

GUEST_FUNCTION(sub_001683A0, resource_release_idle);
void resource_release_idle(Ptr<ResourceRecord> record) {
    release(record, true);
}

// A record that is unloading has not arrived, though its data is still there; a new demand makes
// it loaded again.
bool resource_has_arrived(Ptr<ResourceRecord> record) {
    return !record || record->state == ResourceRecord::loaded;
}

bool resource_count_fetch(Ptr<ResourceRecord> record, bool wait) {
    if (!record) {
        return false;
    }
    if (wait && record->state == ResourceRecord::loading && !resource_is_being_read(record)) {
        // The event is shared by all records, so a wake-up may concern another file and the state
        // is checked again. A load that was given up ends the loop as well, and the fetch then
        // fails.
        while (record->state == ResourceRecord::loading) {
            title_event_wait(*resource_changed, -1);
        }
        title_event_set(*resource_changed);  // for the next one who waits
    }
    if (record->state != ResourceRecord::loaded) {
        return false;
    }
    // ResourceUse takes this back at the end of its scope; resource_fetch leaves it raised.
    ++record->fetch_count;
    return true;
}

GUEST_FUNCTION(sub_001686A0, resource_fetch);
Ptr<void> resource_fetch(Ptr<ResourceRecord> record, bool wait) {
    // Null can also mean a loaded file without data; resource_count_fetch tells the two cases
    // apart.
    return resource_count_fetch(record, wait) ? record->data : nullptr;
}

GUEST_FUNCTION(sub_00167FC0, resource_record_find);
// The caller holds resource_lock and checks the state, since released records are found too.
Ptr<ResourceRecord> resource_record_find(Ptr<ResourceType> type, Ptr<char> name) {
    for (const Ptr<ResourceRecord> record : records<ResourceRecord>(bucket_of(type, name))) {
        if (text_equals(record->name, name)) {
            return record;
        }
    }
    return nullptr;
}

Ptr<ResourceRecord> resource_record_create(Ptr<ResourceType> type, Ptr<char> name) {
    const Ptr<ThreadDataBlock> thread = title_thread_get_data();
    const u32 name_size = static_cast<u32>(std::strlen(name.get())) + 1;
    const u32 folder_size = static_cast<u32>(std::strlen(thread->text)) + 1;
    // Record, name and folder share one block, so one heap_free releases them all. "car.tga" in
    // "cars/" takes 56 + 8 + 6 = 70 bytes.
    const u32 size = static_cast<u32>(sizeof(ResourceRecord)) + name_size + folder_size;
    const Ptr<ResourceRecord> record = heap_allocate(size).as<ResourceRecord>();
    if (!record) {
        return nullptr;
    }
    record->name = (record + 1).as<char>();
    record->folder = record->name + name_size;
    std::memcpy(record->name.get(), name.get(), name_size);
    std::memcpy(record->folder.get(), thread->text, folder_size);
    record->state = ResourceRecord::unloaded;
    // Region and heap are noted now because the load may run later on the loader thread, which has
    // its own settings. A negative top means an empty heap stack.
    record->is_temporary = thread->temporary_depth ? 0xFF : 0;
    record->heap = thread->heap_stack_top >= 0 ? thread->heap_stack[thread->heap_stack_top] : nullptr;
    list_node_insert(bucket_of(type, name), record->link, record);
    return record;
}

// Needs resource_lock held. Only loaded and unloading records have something to take; for the
// others nothing changes.
void UnloadedData::take_from(Ptr<ResourceRecord> record) {
    if (record->state != ResourceRecord::loaded && record->state != ResourceRecord::unloading) {
        return;
    }
    list_node_unlink(record->pending_link);
    if (const Ptr<ResourceType> type = resource_type_of_file(record->name)) {
        // Keeps the type's sum in step with its loaded files; resource_record_load subtracts these
        // sums to measure a single file.
        type->bytes -= record->bytes;
        // The name is copied because the record may be freed before the destructor passes it to
        // the handler.
        items_.push_back({type->release, record->name.get(), record->data});
    }
    record->bytes = 0;
    record->data = nullptr;
    record->state = ResourceRecord::unloaded;
}

UnloadedData::~UnloadedData() {
    for (const Item& item : items_) {
        item.release(GuestText(item.name), item.data);
    }
}

}  // namespace title
