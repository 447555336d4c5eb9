// Recursive locks, kept as the kernel's critical sections in title heap memory.
#pragma once

#include "guest/guest.h"

namespace title {

struct TitleLock {
    u8 critical_section[28];  // the kernel's own
};
static_assert(sizeof(TitleLock) == 28);

/// Makes a lock; null when there is no memory, which enter and leave accept as "no lock".
Ptr<TitleLock> title_lock_create();
void title_lock_destroy(Ptr<TitleLock> lock);

void title_lock_enter(Ptr<TitleLock> lock);
void title_lock_leave(Ptr<TitleLock> lock);

/// Prepares a lock that has its place in the title's data.
void title_lock_initialise(Ptr<TitleLock> lock);

/// Holds a lock for the length of a scope.
class TitleLockScope {
  public:
    explicit TitleLockScope(Ptr<TitleLock> lock);
    ~TitleLockScope();
    TitleLockScope(const TitleLockScope&) = delete;
    TitleLockScope& operator=(const TitleLockScope&) = delete;

  private:
    Ptr<TitleLock> lock_;
};

}  // namespace title
