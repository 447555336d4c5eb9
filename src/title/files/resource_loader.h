// Loads asset files at once or on a loader thread by priority and unloads them at once or after a delay.
#pragma once

#include <string>

#include "title/files/resource_cache.h"

namespace title {

struct TitleThreadRecord;

/// Returns a file's record with one more reference, and loads it: at once, or on the loader thread. Null when nobody
/// can load such files.
Ptr<ResourceRecord> resource_acquire(Ptr<char> name, bool async = false);

/// Makes an idle reference demand the data, which is loaded when it is not there.
void resource_demand(Ptr<ResourceRecord> record, bool async = true);

/// Makes a reference idle. When all are, the data is unloaded: at once, or after so many pictures, since the
/// graphics card may still draw with it until then.
void resource_drop_demand(Ptr<ResourceRecord> record);
void resource_drop_demand_later(Ptr<ResourceRecord> record, u8 pictures = 2);

/// Counts the delayed unloads down by one tick; returns whether some remain.
bool resource_tick_unloads();

/// Waits until the loader thread has nothing to do.
void resource_queue_wait();

/// Sets the priority of files that are queued from now on; 0: they queue at the end.
void resource_queue_set_priority(u8 priority);

/// Takes a record out of the queue. Returns false when the loader thread is working on it: then it must stay.
bool resource_queue_remove(Ptr<ResourceRecord> record);

/// Runs the type's load handler in the heap of the record and notes the memory that it takes.
Ptr<void> resource_record_load(Ptr<ResourceType> type, Ptr<ResourceRecord> record);

/// Whether this thread is reading the file at the moment: then it must not wait for it. That is so when a file names
/// itself, or another one that does.
bool resource_is_being_read(Ptr<ResourceRecord> record);

/// Folder and name of that file, for messages.
std::string resource_name_being_read();

/// The loader thread; never returns.
void resource_loader_run(u32 argument);

/// How many records wait for the loader thread or are loaded by it.
inline constexpr Ptr<u32> resource_queue_count{0x3698B8};
inline constexpr Ptr<Ptr<TitleThreadRecord>> loader_thread{0x3698A8};
inline constexpr Ptr<Ptr<TitleEvent>> resource_work{0x36A874};  // the loader thread has something to do

}  // namespace title
