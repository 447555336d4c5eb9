// The guest's 32-bit address space, reserved as one block of host memory.
//
// Guest address `a` always lies at host address `guest::base + a`, so reaching guest memory costs one
// addition of a constant. The 64 MB of console memory are seen through three windows; whatever is not
// mapped traps, so a wild address ends in a crash report and never in the host's own data.
#pragma once

#include <span>

#include "guest/types.h"

namespace guest {

#ifdef __SANITIZE_ADDRESS__
inline constexpr u64 base = 0x2000'0000'0000;  // below it the sanitizer keeps its shadow
#else
inline constexpr u64 base = 0x8'0000'0000;
#endif

inline constexpr u32 ram_size = 64 << 20;

// The windows show the same memory; the lower 26 bits of an address are its physical address.
inline constexpr u32 ram_window = 0;
inline constexpr u32 contiguous_window = 0x8000'0000;
inline constexpr u32 tiled_window = 0xF000'0000;

// One page of traps: the kernel's exports, four bytes each, and behind them the address to which
// original code returns when C++ has called it.
inline constexpr u32 trap_page = 0xFE00'0000;
inline constexpr u32 kernel_slot_count = 378;
inline constexpr u32 return_trap = trap_page + 0xFF0;

// What the kernel shares with the title (tick count, hardware information, launch data).
inline constexpr u32 kernel_data = 0xFE00'1000;
inline constexpr u32 kernel_data_size = 0x8000;

inline constexpr u32 page_size = 4096;

/// A mapped part of the address space.
struct Region {
    u32 address;
    u32 size;
    const char* name;
};

/// All regions.
std::span<const Region> memory_regions();

/// Reserves the address space and maps its regions, once; they stay until the process ends.
/// Ends the program with a message when the host refuses.
void memory_create();

/// Whether all bytes of a range lie in one mapped region.
bool memory_is_mapped(u32 address, u32 size);

/// Makes a page of the console's memory trap on writes, as the end of a stack does, or lets it be written again.
void memory_guard(u32 page, bool is_guarded);

/// The region that holds an address; null when the address is not mapped.
const Region* memory_region(u32 address);

/// The host address of a guest address; guest address 0 has one too.
template <class T = u8>
T* host(u32 address) {
    return reinterpret_cast<T*>(base + address);
}

/// Whether a host address lies in the guest's address space.
inline bool is_guest(const void* pointer) {
    return reinterpret_cast<u64>(pointer) - base <= 0xFFFF'FFFF;
}

/// The guest address of an object that lies in the guest's address space.
inline u32 address_of(const void* pointer) {
    return static_cast<u32>(reinterpret_cast<u64>(pointer) - base);
}

}  // namespace guest
