// Locks over the kernel functions behind the title's import slots.
#include "title/system/title_lock.h"

#include "title/system/heap.h"

namespace title {

using KernelLockCall = Callback<void(Ptr<TitleLock>), Stdcall>;

static constexpr Ptr<KernelLockCall> kernel_leave{0x1FA4C0};
static constexpr Ptr<KernelLockCall> kernel_enter{0x1FA4C4};
static constexpr Ptr<KernelLockCall> kernel_initialise{0x1FA5B0};

GUEST_FUNCTION(sub_00162750, title_lock_create);
Ptr<TitleLock> title_lock_create() {
    const Ptr<TitleLock> lock = heap_new<TitleLock>();
    if (lock) {
        title_lock_initialise(lock);
    }
    return lock;
}

GUEST_FUNCTION(sub_00162780, title_lock_destroy);
void title_lock_destroy(Ptr<TitleLock> lock) {
    heap_free(lock);
}

/// While it is set, no lock is entered or left. Nothing sets it any more: making a lock needs no exception from the
/// heap's own lock, which is recursive, and other threads must stay guarded.
constexpr Ptr<b8> title_lock_bypass{0x35ABE1};

GUEST_FUNCTION(sub_001627A0, title_lock_enter);
void title_lock_enter(Ptr<TitleLock> lock) {
    if (lock && !*title_lock_bypass) {
        (*kernel_enter)(lock);
    }
}

GUEST_FUNCTION(sub_001627C0, title_lock_leave);
void title_lock_leave(Ptr<TitleLock> lock) {
    if (lock && !*title_lock_bypass) {
        (*kernel_leave)(lock);
    }
}

void title_lock_initialise(Ptr<TitleLock> lock) {
    (*kernel_initialise)(lock);
}

TitleLockScope::TitleLockScope(Ptr<TitleLock> lock) : lock_(*title_lock_bypass ? nullptr : lock) {
    title_lock_enter(lock_);
}

TitleLockScope::~TitleLockScope() {
    title_lock_leave(lock_);
}

}  // namespace title
