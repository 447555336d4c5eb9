// Numbers and lists that several threads change without a lock.
#include <atomic>
#include <mutex>

#include "kernel/dispatcher.h"
#include "kernel/exports.h"

namespace kernel {

static s32 InterlockedIncrement(s32& number) {
    // The sum is made from the number this call found, since reading it again could show another
    // thread's change.
    return std::atomic_ref(number).fetch_add(1) + 1;
}
KERNEL_FASTCALL(53, InterlockedIncrement)

static s32 InterlockedDecrement(s32& number) {
    return std::atomic_ref(number).fetch_sub(1) - 1;
}
KERNEL_FASTCALL(52, InterlockedDecrement)

static s32 InterlockedExchange(s32& number, s32 value) {
    return std::atomic_ref(number).exchange(value);
}
KERNEL_FASTCALL(54, InterlockedExchange)

static s32 InterlockedExchangeAdd(s32& number, s32 value) {
    // Unlike the increment above, this gives the number before the addition: 5 with 3 added
    // returns 5 and leaves 8.
    return std::atomic_ref(number).fetch_add(value);
}
KERNEL_FASTCALL(55, InterlockedExchangeAdd)

static s32 InterlockedCompareExchange(s32& number, s32 value, s32 expected) {
    // A failed comparison puts the number it found into `expected`, and after a success the two
    // were equal, so the old number is returned either way. The weak form could fail without
    // cause, and the caller would then take an unchanged number for an exchanged one.
    std::atomic_ref(number).compare_exchange_strong(expected, value);
    return expected;
}
KERNEL_FASTCALL(51, InterlockedCompareExchange)

static u64 ExInterlockedCompareExchange64(u64& number, const u64& value, const u64& expected) {
    u64 found = expected;
    std::atomic_ref(number).compare_exchange_strong(found, value);
    return found;
}
KERNEL_FASTCALL(21, ExInterlockedCompareExchange64)

static void ExInterlockedAddLargeStatistic(u64& number, u32 value) {
    std::atomic_ref(number).fetch_add(value);
}
KERNEL_FASTCALL(20, ExInterlockedAddLargeStatistic)

static u64 ExInterlockedAddLargeInteger(u64& number, u64 value, u32) {
    return std::atomic_ref(number).fetch_add(value);
}
KERNEL_FUNCTION(19, ExInterlockedAddLargeInteger)

// Stacks of records that begin with a pointer to the next one. The change count keeps a record that has left and
// come back from being taken for one that stayed.

struct StackState {
    Ptr<ListEntry> first;
    u16 depth;
    u16 changes;
};
// The pointer and both counts are exchanged as one u64, so the sizes must agree.
static_assert(sizeof(StackState) == 8);

/// Replaces the state by what `change` makes of it; returns the old one.
template <class Change>
static StackState change_stack(StackState& stack, Change change) {
    const std::atomic_ref state(reinterpret_cast<u64&>(stack));
    u64 old = state;
    StackState next;
    do {
        // `change` runs again whenever the exchange fails, each time with the state just found in
        // `old`, so it must bear being repeated.
        next = change(std::bit_cast<StackState>(old));
    } while (!state.compare_exchange_weak(old, std::bit_cast<u64>(next)));
    return std::bit_cast<StackState>(old);
}

static Ptr<ListEntry> InterlockedPushEntrySList(StackState& stack, Ptr<ListEntry> entry) {
    return change_stack(
               stack,
               [&](StackState old) {
                   // The link is set before the exchange makes the entry visible to other threads,
                   // and set anew on each attempt. Pushing B on {A, 2, 7} gives {B, 3, 8} and
                   // returns A.
                   entry->next = old.first;
                   return StackState{entry, static_cast<u16>(old.depth + 1), static_cast<u16>(old.changes + 1)};
               })
        .first;
}
KERNEL_FASTCALL(58, InterlockedPushEntrySList)

static Ptr<ListEntry> InterlockedPopEntrySList(StackState& stack) {
    return change_stack(
               stack,
               [](StackState old) {
                   // An empty stack is replaced by itself and gives null. Only a push raises the
                   // change count, which suffices because a record can come back only by a push.
                   return old.first ? StackState{old.first->next, static_cast<u16>(old.depth - 1), old.changes} : old;
               })
        .first;
}
KERNEL_FASTCALL(57, InterlockedPopEntrySList)

static Ptr<ListEntry> InterlockedFlushSList(StackState& stack) {
    // The whole chain leaves in one exchange, its records still linked to each other. The change
    // count goes on, so that earlier states do not recur sooner.
    return change_stack(stack, [](StackState old) { return StackState{nullptr, 0, old.changes}; }).first;
}
KERNEL_FASTCALL(56, InterlockedFlushSList)

// Rings of records, linked both ways. Each returns the record that was first (or last) before, null for an empty
// ring.

static std::mutex ring_mutex;

// In an empty ring the head's links lead to itself, so meeting the head means there was no record.
static Ptr<ListEntry> or_null(Ptr<ListEntry> entry, Ptr<ListEntry> ring) {
    return entry == ring ? nullptr : entry;
}

// In an empty ring `previous` and `next` are both the head, whose two links then lead to the
// entry.
static void insert_between(Ptr<ListEntry> previous, Ptr<ListEntry> entry, Ptr<ListEntry> next) {
    *entry = {next, previous};
    previous->next = entry;
    next->previous = entry;
}

static Ptr<ListEntry> ExfInterlockedInsertHeadList(Ptr<ListEntry> ring, Ptr<ListEntry> entry) {
    // One lock serves all rings, and keeps out only the functions here that take it.
    const std::scoped_lock lock(ring_mutex);
    // Read before the insertion, which overwrites this link.
    const Ptr<ListEntry> first = ring->next;
    insert_between(ring, entry, first);
    return or_null(first, ring);
}
KERNEL_FASTCALL(32, ExfInterlockedInsertHeadList)

static Ptr<ListEntry> ExfInterlockedInsertTailList(Ptr<ListEntry> ring, Ptr<ListEntry> entry) {
    const std::scoped_lock lock(ring_mutex);
    const Ptr<ListEntry> last = ring->previous;
    insert_between(last, entry, ring);
    return or_null(last, ring);
}
KERNEL_FASTCALL(33, ExfInterlockedInsertTailList)

static Ptr<ListEntry> ExfInterlockedRemoveHeadList(Ptr<ListEntry> ring) {
    const std::scoped_lock lock(ring_mutex);
    const Ptr<ListEntry> first = ring->next;
    // For an empty ring `first` is the head itself, and both assignments leave it as it was. The
    // links of a removed record are not cleared.
    ring->next = first->next;
    first->next->previous = ring;
    return or_null(first, ring);
}
KERNEL_FASTCALL(34, ExfInterlockedRemoveHeadList)

}  // namespace kernel
