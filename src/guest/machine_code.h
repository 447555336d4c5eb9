// What reports and devices need to know about machine code: which instruction did something, and who called whom.
#pragma once

#include "guest/types.h"

namespace guest {

/// What stands before a return address.
struct CallSite {
    bool is_call;
    u32 target;  // 0 when the call went through a pointer
};
CallSite call_before(u32 return_address);

/// Memory that an instruction reads or writes.
struct MemoryAccess {
    u32 address, size;
    bool operator==(const MemoryAccess&) const = default;
};

/// The processor library divides accesses that are not aligned: reads into two, writes into bytes. Returns the whole
/// access that begins with `first_part`. The search goes through a block of code from `instruction` on, and leaves
/// there the address behind the instruction that it found.
MemoryAccess find_whole_access(u32& instruction, MemoryAccess first_part, bool is_write);

/// The same for one instruction of C++ code, which reached for `address`.
MemoryAccess find_whole_access(const void* instruction, u32 address, MemoryAccess first_part, bool is_write);

/// Finds the instruction of a block of code that accessed an address, with the guest registers as it left them.
/// Returns the block's own address when none fits.
u32 find_access(u32 block, u32 address);

}  // namespace guest
