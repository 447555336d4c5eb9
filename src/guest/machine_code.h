// Decodes the title's machine code: for the translator, and for reports of who called whom.
#pragma once

#include <Zydis/Zydis.h>

#include <cstddef>

#include "guest/types.h"

namespace guest {

/// What stands before a return address.
struct CallSite {
    bool is_call;
    u32 target;  // 0 when the call went through a pointer
};
CallSite call_before(u32 return_address);

struct Instruction {
    u32 address;
    ZydisDecodedInstruction info;
    ZydisDecodedOperand operands[ZYDIS_MAX_OPERAND_COUNT];
};

/// Decodes an instruction of the title's code as the console's processor reads it; false when it is none.
bool decode(u32 address, Instruction& out);

/// The function that a piece of code calls first, on its straight way; 0 when it calls none. Tells what an entry of a
/// jump table is for.
u32 first_call(u32 address);

/// Writes an instruction of the title's code down: mov eax, [ecx+0x08]
void describe_instruction(u32 address, char* text, std::size_t size);

}  // namespace guest
