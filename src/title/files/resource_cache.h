// Shares every loaded asset file by name among its users and frees it after the last one.
//
// Who uses a file holds a reference to its record. A reference either demands the file's data or is idle; the data
// is loaded when the first reference demands it and can go when all are idle (see resource_loader.h).
#pragma once

#include <string>
#include <vector>

#include "guest/guest.h"
#include "title/system/linked_list.h"

namespace title {

struct TitleEvent;
struct TitleHeap;
struct TitleLock;

/// A kind of file, known by its extension.
struct ResourceType {
    struct Bucket {
        ListHead records;
        u32 unknown_4[2];
    };

    ListNode link;      // in the list of types
    char extension[4];  // without the dot
    Callback<Ptr<void>(Ptr<char> name)> load;
    Callback<void(Ptr<char> name, Ptr<void> data)> release;
    s32 bytes;  // of the heap, for all its files
    Bucket buckets[256];
};
static_assert(sizeof(ResourceType) == 3100);

struct ResourceRecord {
    enum State : u8 {
        released = 0,  // nobody wants it any more, but the loader thread still works on it
        loading = 1,   // or waits for the loader thread
        loaded = 2,    // also when the file could not be read: then there is no data
        unloaded = 3,
        unloading = 4,  // loaded, but will be unloaded soon when nobody demands it
    };

    ListNode link;          // in its bucket
    ListNode pending_link;  // among the records that are unloading
    State state;
    u8 delay;         // ticks until it is unloaded
    u8 is_temporary;  // its data goes to the heap's upper region
    u8 priority;
    Ptr<char> name;
    Ptr<char> folder;  // that the thread had which asked first
    Ptr<void> data;
    u16 reference_count;
    u16 fetch_count;
    u16 idle_count;  // of the references
    u16 unknown_46;
    Ptr<TitleHeap> heap;  // for the data; null: the loading thread's own
    s32 bytes;            // of the heap, for the data
};
static_assert(sizeof(ResourceRecord) == 56);

/// Makes the cache and starts the loader thread on its first call; counts every call.
void resource_cache_start();

/// Registers what loads and releases the files with an extension of up to three characters. Of two equal extensions
/// the newer one counts.
Ptr<ResourceType> resource_type_register(Ptr<char> extension, AnyCallback load, AnyCallback release);

/// Releases all files of a type and the type itself.
void resource_type_unregister(Ptr<char> extension);

/// Find the type with an extension, and the one of a file; null when there is none.
Ptr<ResourceType> resource_type_find(Ptr<char> extension);
Ptr<ResourceType> resource_type_of_file(Ptr<char> path);

/// Returns a file's record with one more reference, which is idle; null when nobody can load such files.
Ptr<ResourceRecord> resource_acquire_idle(Ptr<char> name);

/// Gives a reference back that demands the data, or one that is idle.
void resource_release(Ptr<ResourceRecord> record);
void resource_release_idle(Ptr<ResourceRecord> record);

/// Whether there is nothing to wait for: the file is loaded, or it could not be read, or there is none.
bool resource_has_arrived(Ptr<ResourceRecord> record);

/// Returns a file's data and counts the fetch; null when it is not loaded. Can wait while it is loading.
Ptr<void> resource_fetch(Ptr<ResourceRecord> record, bool wait = false);

/// Counts a fetch when the file is loaded, also when it could not be read and has no data; returns whether it did.
bool resource_count_fetch(Ptr<ResourceRecord> record, bool wait = false);

/// A file's data, fetched for the length of a scope: ResourceUse<TextureRecord> picture(file); if (picture) ...
/// Null while it is not loaded, unless it waits for that.
template <class Data>
class ResourceUse {
  public:
    explicit ResourceUse(Ptr<ResourceRecord> record, bool wait = false)
        : record_(resource_count_fetch(record, wait) ? record : nullptr) {}
    ~ResourceUse() {
        if (record_) {
            --record_->fetch_count;
        }
    }
    ResourceUse(const ResourceUse&) = delete;
    ResourceUse& operator=(const ResourceUse&) = delete;

    operator Ptr<Data>() const { return record_ ? record_->data.template as<Data>() : nullptr; }
    Data* operator->() const { return Ptr<Data>{*this}.get(); }
    explicit operator bool() const { return static_cast<bool>(Ptr<Data>{*this}); }

  private:
    Ptr<ResourceRecord> record_;
};

// What cache and loader share. The lock guards all records and lists; it is not held while files are loaded or
// released, because that takes other locks.

Ptr<ResourceRecord> resource_record_find(Ptr<ResourceType> type, Ptr<char> name);

/// Makes an unloaded record without references and puts it into its bucket; null when there is no memory.
Ptr<ResourceRecord> resource_record_create(Ptr<ResourceType> type, Ptr<char> name);

/// Data that nobody needs. It is released at the end of its scope, which begins before the lock is taken.
class UnloadedData {
  public:
    UnloadedData() = default;
    ~UnloadedData();
    UnloadedData(const UnloadedData&) = delete;
    UnloadedData& operator=(const UnloadedData&) = delete;

    /// Takes the data of a loaded record, which is unloaded then.
    void take_from(Ptr<ResourceRecord> record);

  private:
    struct Item {
        Callback<void(Ptr<char> name, Ptr<void> data)> release;
        std::string name;
        Ptr<void> data;
    };
    std::vector<Item> items_;
};

inline constexpr Ptr<Ptr<TitleLock>> resource_lock{0x36A878};
inline constexpr Ptr<Ptr<TitleEvent>> resource_changed{0x36A870};  // some record has another state
inline constexpr Ptr<ListHead> resource_types{0x3698AC};

}  // namespace title
