// Supplies the title's locks, threads with their per-thread data, events and interval timers.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes a recursive lock in title heap memory.
inline constexpr Original<Ptr<TitleLock>()> title_lock_create{0x00162750};

/// Frees a lock's memory; null is accepted.
inline constexpr Original<void(Ptr<TitleLock> lock)> title_lock_destroy{0x00162780};

/// Enters a lock; does nothing for null or while the bypass byte is set.
inline constexpr Original<void(Ptr<TitleLock> lock)> title_lock_enter{0x001627A0};

/// Leaves a lock; does nothing for null or while the bypass byte is set.
inline constexpr Original<void(Ptr<TitleLock> lock)> title_lock_leave{0x001627C0};

}  // namespace title
