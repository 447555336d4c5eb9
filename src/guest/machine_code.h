// What reports need to know about original code: which instruction did something, and who called whom.
#pragma once

#include "guest/types.h"

namespace guest {

/// What stands before a return address.
struct CallSite {
    bool is_call;
    u32 target;  // 0 when the call went through a pointer
};
CallSite call_before(u32 return_address);

/// Finds the instruction of a block of code that accessed an address, with the guest registers as it left them.
/// Returns the block's own address when none fits.
u32 find_access(u32 block, u32 address);

}  // namespace guest
