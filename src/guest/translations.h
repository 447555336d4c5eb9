// Where the translation of each original instruction is.
//
// Whoever translates or runs translated code has the turn (see turns.h).
#pragma once

#include "guest/code_writer.h"
#include "guest/types.h"

namespace guest {

/// The translation of an instruction of the title, made when it is first asked for.
const u8* translation_of(u32 address);

/// The same for the first instruction of a function that a C++ function stands before: only who asks for it gets there.
const u8* unhooked_translation_of(u32 address);

/// Runs translated code with the guest's registers until it leaves for an address without original code.
u32 run_translation(const u8* code);

/// Forgets all translations, since other code has been loaded. Never to be called while original code runs.
void forget_translations();

/// The original instruction behind one of the host; 0 when that is no translated code.
u32 original_instruction(const void* instruction);

/// How far the title's stack pointer is from rsp at an instruction of translated code.
s32 stack_move_at(const void* instruction);

/// Whether a fault at a host address means that translated code jumps to a place that never has code.
bool is_jump_to_nowhere(const void* address);

/// Where translated code leaves for the address in r10.
const u8* way_out();

// For the translator

/// Where the translation of an instruction is to be written. It counts as known from now on. The title's stack pointer
/// is `stack_move` bytes from rsp when it begins.
CodeWriter& begin_translation(u32 address, s32 stack_move);
inline constexpr s32 longest_stack_move = 1000;

/// Where to write further code that belongs to an instruction.
CodeWriter& continue_translation(u32 address, s32 stack_move);

/// The latest translation of an instruction, for jumps within the title's code.
struct Translation {
    const u8* code;  // null when there is none
    s32 stack_move;
};
Translation known_translation(u32 address);

}  // namespace guest
