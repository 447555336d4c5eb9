// Instructions that C++ carries out for original code: 64-bit code has not got them, or the console's processor answers
// otherwise than the host's.
#pragma once

#include <Zydis/Mnemonic.h>

#include "guest/crossing.h"

namespace guest {

struct SpecialRequest : Request {
    u32 constant;  // in the instruction
};

/// What carries out an instruction; null when the processor does it by itself.
void (*special_instruction(ZydisMnemonic mnemonic))(const Request& request, WaitingRegisters& registers);

/// The console's time-stamp counter; set by the kernel.
inline u64 (*time_stamp_counter)() = nullptr;

}  // namespace guest
