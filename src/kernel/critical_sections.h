// The lock that titles use most: one thread at a time, which may enter it again and again.
#pragma once

#include "kernel/dispatcher.h"

namespace kernel {

struct CriticalSection {
    DispatcherHeader event;  // wakes the next thread
    s32 lock_count;
    s32 recursion_count;
    u32 owner;  // the thread's record
};
static_assert(sizeof(CriticalSection) == 28);

void RtlInitializeCriticalSection(Ptr<CriticalSection> section);
void RtlEnterCriticalSection(Ptr<CriticalSection> section);
void RtlLeaveCriticalSection(Ptr<CriticalSection> section);
bool RtlTryEnterCriticalSection(Ptr<CriticalSection> section);  // does not wait

}  // namespace kernel
