// The title's threads, each with a record in a table of 20 and a data block that title code keeps for it.
#pragma once

#include "guest/guest.h"
#include "title/system/heap.h"

namespace title {

/// What title code keeps for each thread.
struct ThreadDataBlock {
    char text[128];       // scratch for paths
    s32 temporary_depth;  // open heap_temporary_begin brackets
    s32 heap_stack_top;   // -1: empty
    Ptr<TitleHeap> heap_stack[32];
};
static_assert(sizeof(ThreadDataBlock) == 264);

struct TitleThreadRecord {
    u32 handle;  // 0 for the main thread
    u32 id;
    Callback<void(u32)> function;
    u32 argument;
    ThreadDataBlock data;
};
static_assert(sizeof(TitleThreadRecord) == 280);

/// Starts a thread and enters it in the table; null when the table is full or the thread cannot start.
Ptr<TitleThreadRecord> title_thread_create(Callback<void(u32)> function, u32 argument, u32 stack_size);

/// Takes an ended thread out of the table, closes its handle and frees its record.
void title_thread_remove(Ptr<TitleThreadRecord> record);

/// Sets a thread's priority from -3 to 3; lower levels run first. Returns the system's result.
u32 title_thread_set_priority(Ptr<TitleThreadRecord> record, s32 level);

/// Returns the calling thread's record or its data block; null when it is not registered.
Ptr<TitleThreadRecord> title_thread_get_current();
Ptr<ThreadDataBlock> title_thread_get_data();

/// Begins the table with the calling thread, the title's main one; called once, before the heap exists.
void main_thread_record_register();

}  // namespace title
