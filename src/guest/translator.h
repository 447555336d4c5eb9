// Copies original 32-bit code, instruction by instruction, into 64-bit code that the processor runs at its own speed.
//
// The title's code is translated when it is first reached, up to the ends of the function. Whoever translates or runs
// translated code has the turn (see processor.h).
#pragma once

#include "guest/code_writer.h"
#include "guest/types.h"

namespace guest {

/// The translation of an instruction; null when the address has none, because C++ has the function or no code is there.
const u8* translation_of(u32 address);

/// Forgets all translations, since the code has changed.
void forget_translations();

/// Runs translated code with the guest's registers until it leaves for an address without a translation.
u32 run_translation(const u8* code);

/// The original instruction behind an instruction of the host; 0 when that is no translated code.
u32 original_instruction(const void* instruction);

/// Whether a fault at a host address means that translated code jumps to a place that never has code.
bool is_jump_to_nowhere(const void* address);

/// Where translated code goes on to leave for the address in r10.
const u8* way_out();

/// Where to write further code that belongs to an original instruction: what a patched translation needs.
CodeWriter& code_for(u32 address);

}  // namespace guest
