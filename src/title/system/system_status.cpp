// Asks the host's clock and the console's memory on the title's behalf.
#include "title/system/system_status.h"

#include <ctime>

#include "hle/system_calls.h"

namespace title {

namespace {

// Keeps a snapshot of the memory counters from the moment the heap block is allocated, and later
// subtracts fresh counters from it to tell what has been used since. The allocation must therefore
// run first, or the difference has no starting point. The clock functions share no state with
// this: one hands the host's time to the other, which splits it into local calendar fields.
struct MemoryStatus {
    u32 length, load;
    u32 total_memory, free_memory;
    u32 total_page_file, free_page_file;
    u32 total_addresses, free_addresses;
};
static_assert(sizeof(MemoryStatus) == 32);

constexpr Ptr<MemoryStatus> status_at_start{0x35A8F0};
constexpr Ptr<Ptr<void>> heap_block{0x35A990};

constexpr u32 any_address = 0xFFFFFFFF;
constexpr u32 page_read_write = 4;

}  // namespace

GUEST_FUNCTION(sub_0015AEA0, system_allocate_heap_block);
Ptr<void> system_allocate_heap_block(const u32& size) {
    *heap_block = hle::sdk_contiguous_allocate(size, any_address, 0, page_read_write);
    // Read after the allocation, so the block itself does not count as used.
    hle::sdk_get_memory_status(status_at_start);
    return *heap_block;
}

GUEST_FUNCTION(sub_0015AED0, system_get_memory_used);
u32 system_get_memory_used() {
    const GuestLocal<MemoryStatus> now;
    hle::sdk_get_memory_status(now.ptr());
    return (status_at_start->free_addresses - now->free_addresses) + (status_at_start->free_memory - now->free_memory) +
           (status_at_start->free_page_file - now->free_page_file);
}

GUEST_FUNCTION(sub_0015B600, system_read_clock);
void system_read_clock(DateTime& out) {
    out = system_local_time(std::time(nullptr));
}

DateTime system_local_time(s64 seconds) {
    const std::time_t time = seconds;
    std::tm local{};
    localtime_r(&time, &local);
    const auto part = [](int value) { return static_cast<u16>(value); };
    // tm_mon counts from 0 and tm_year from 1900, so 0 and 99 become 1 and 1999.
    return {part(local.tm_sec),  part(local.tm_min),     part(local.tm_hour),
            part(local.tm_mday), part(local.tm_mon + 1), part(local.tm_year + 1900)};
}

}  // namespace title
