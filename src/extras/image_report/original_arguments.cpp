// Follows the first instructions of a function, and notes which registers and words of the stack it has set by then.
#include "extras/image_report/original_arguments.h"

#include <algorithm>
#include <cstdio>
#include <iterator>
#include <optional>
#include <string>

#include "guest/machine_code.h"

namespace extras {

namespace {

using Operand = ZydisDecodedOperand;

// In the order of Register.
constexpr ZydisRegister argument_registers[] = {
    ZYDIS_REGISTER_EAX, ZYDIS_REGISTER_ECX, ZYDIS_REGISTER_EDX, ZYDIS_REGISTER_EBX, ZYDIS_REGISTER_ESI,
    ZYDIS_REGISTER_EDI, ZYDIS_REGISTER_EBP, ZYDIS_REGISTER_ST0, ZYDIS_REGISTER_ST1, ZYDIS_REGISTER_XMM0};
// By the usual x86 conventions a function has to give these back unchanged, so storing one on the
// stack at the start is a way to save it and no sign of an argument.
constexpr u32 kept_registers = 1u << EBX | 1u << ESI | 1u << EDI | 1u << EBP;
// Both are treated as one, because a push or pop of the floating-point stack changes which value
// each name means.
constexpr u32 float_stack = 1u << ST0 | 1u << ST1;

/// The bit of a register, or of the one that it is a part of; 0 when it never holds an argument.
u32 bit_of(ZydisRegister each) {
    // A part such as al counts as eax. For other kinds the register itself is looked up, since the
    // enclosing one of xmm0 may be a wider register that the table lacks. esp is not in the table
    // and gives 0.
    const ZydisRegister enclosing = ZydisRegisterGetLargestEnclosing(ZYDIS_MACHINE_MODE_LEGACY_32, each);
    const bool is_general = ZydisRegisterGetClass(enclosing) == ZYDIS_REGCLASS_GPR32;
    const auto* const found = std::ranges::find(argument_registers, is_general ? enclosing : each);
    return found == std::end(argument_registers) ? 0 : 1u << (found - argument_registers);
}

// The mask also covers conditional reads, so an operand that is read under a condition counts.
bool reads(const Operand& operand) {
    return operand.actions & ZYDIS_OPERAND_ACTION_MASK_READ;
}

bool writes(const Operand& operand) {
    return operand.actions & ZYDIS_OPERAND_ACTION_MASK_WRITE;
}

/// Whether an instruction only fills a gap, as mov edi, edi and lea ecx, [ecx] do.
bool does_nothing(const guest::Instruction& instruction) {
    // Without this check, a mov edi, edi at the start would look like a read of edi and make it an
    // argument. Two operands of the same type are registers here, as mov has no form with two
    // memory operands.
    const Operand &to = instruction.operands[0], &from = instruction.operands[1];
    switch (instruction.info.mnemonic) {
        case ZYDIS_MNEMONIC_MOV:
            return to.type == from.type && to.reg.value == from.reg.value;
        case ZYDIS_MNEMONIC_LEA:
            return to.reg.value == from.mem.base && from.mem.index == ZYDIS_REGISTER_NONE && from.mem.disp.value == 0;
        default:
            return false;
    }
}

/// Whether an instruction sets its register whatever that held, as xor eax, eax and or eax, -1 do.
bool only_sets(const guest::Instruction& instruction) {
    const Operand &to = instruction.operands[0], &from = instruction.operands[1];
    const bool is_constant = from.type == ZYDIS_OPERAND_TYPE_IMMEDIATE;
    switch (instruction.info.mnemonic) {
        case ZYDIS_MNEMONIC_XOR:
        case ZYDIS_MNEMONIC_SUB:
        // Taking a register from itself with borrow leaves 0 or -1 by the carry flag alone, so its
        // old value does not matter.
        case ZYDIS_MNEMONIC_SBB:
        case ZYDIS_MNEMONIC_XORPS:
            return to.type == ZYDIS_OPERAND_TYPE_REGISTER && to.type == from.type && to.reg.value == from.reg.value;
        case ZYDIS_MNEMONIC_OR:
            return is_constant && from.imm.value.s == -1;
        case ZYDIS_MNEMONIC_AND:
            return is_constant && from.imm.value.s == 0;
        default:
            return false;
    }
}

/// What a function has read and set since it began.
class FirstInstructions {
  public:
    GivenArguments arguments;

    // The order matters: reads are noted before writes, so that add eax, ecx still counts the eax
    // it was given. The stack moves last, because an operand such as that of push [esp+4] is
    // reached with esp as it was before.
    void run(const guest::Instruction& instruction) {
        const std::span operands(instruction.operands, instruction.info.operand_count);
        if (does_nothing(instruction)) {
            return;
        }
        if (!only_sets(instruction)) {
            std::ranges::for_each(operands, [&](const Operand& each) { read(instruction, each); });
        }
        for (const Operand& operand : operands) {
            if (operand.type == ZYDIS_OPERAND_TYPE_REGISTER) {
                const u32 bit = bit_of(operand.reg.value);
                // The first use of st0 or st1 marks both as set, even if it just reads. That read
                // has been noted above; later ones may concern values the function has loaded
                // itself.
                set_registers_ |= bit & float_stack ? float_stack : writes(operand) ? bit : 0;
            } else if (operand.type == ZYDIS_OPERAND_TYPE_MEMORY && writes(operand)) {
                set_words_ |= words_of(operand);
            }
        }
        move_stack(instruction);
    }

  private:
    void read(const guest::Instruction& instruction, const Operand& operand) {
        u32 registers = 0;
        if (operand.type == ZYDIS_OPERAND_TYPE_MEMORY) {
            // The registers that form an address are read even when the operand itself is written
            // or, as with lea, not accessed.
            registers = bit_of(operand.mem.base) | bit_of(operand.mem.index);
            const u32 words = reads(operand) ? words_of(operand) & ~set_words_ : 0;
            // The highest word read decides the count, as those below it must be there too. At the
            // start, mov eax, [esp+12] reaches word 2, whose bit is 4, and so gives three words.
            arguments.words = std::max<u32>(arguments.words, std::bit_width(words));
        } else if (operand.type == ZYDIS_OPERAND_TYPE_REGISTER && reads(operand)) {
            registers = bit_of(operand.reg.value) & ~saved_by(instruction);
        }
        arguments.registers |= registers & ~set_registers_;
    }

    /// The registers that an instruction only puts aside. A push may also just make room.
    u32 saved_by(const guest::Instruction& instruction) const {
        // A push exempts every register, a mov to the stack just those that a function has to
        // keep. A mov of ecx to the stack therefore still counts as a read of an argument.
        const Operand& to = instruction.operands[0];
        const bool is_store = instruction.info.mnemonic == ZYDIS_MNEMONIC_MOV && to.type == ZYDIS_OPERAND_TYPE_MEMORY &&
                              place_of(to.mem.base);
        return instruction.info.mnemonic == ZYDIS_MNEMONIC_PUSH ? ~0u : is_store ? kept_registers : 0;
    }

    /// How far a register leads from the return address, if it leads to the stack.
    std::optional<s32> place_of(ZydisRegister each) const {
        // Empty means that the place is unknown; accesses through such a register are then left
        // out.
        return each == ZYDIS_REGISTER_ESP ? stack_ : each == ZYDIS_REGISTER_EBP ? frame_ : std::nullopt;
    }

    /// A bit for each of the caller's words that an operand reaches.
    u32 words_of(const Operand& operand) const {
        constexpr s64 most_words = 32;
        const std::optional<s32> place = place_of(operand.mem.base);
        if (!place || operand.mem.index != ZYDIS_REGISTER_NONE) {
            return 0;
        }
        // The return address lies at 0 and the first argument at 4, hence the minus 1. Sizes are
        // in bits: a double at [esp+8] begins at word 1 and covers two, which gives the bits 110.
        // Places below the first argument are the function's own and give 0.
        const s64 first = (*place + operand.mem.disp.value) / 4 - 1, count = (operand.size + 31) / 32;
        return first < 0 || first + count > most_words ? 0 : static_cast<u32>(((u64{1} << count) - 1) << first);
    }

    // Follows esp and ebp through the usual beginning: push ebp brings esp to -4, mov ebp, esp
    // copies that, and sub esp, 8 leads to -12. Then [ebp+8] is at 4, the first argument.
    void move_stack(const guest::Instruction& instruction) {
        const Operand &to = instruction.operands[0], &from = instruction.operands[1];
        const auto mnemonic = instruction.info.mnemonic;
        const s32 size = instruction.info.operand_width / 8;
        if (stack_) {
            *stack_ += mnemonic == ZYDIS_MNEMONIC_PUSH ? -size : mnemonic == ZYDIS_MNEMONIC_POP ? size : 0;
        }
        const bool is_pointer = to.type == ZYDIS_OPERAND_TYPE_REGISTER && writes(to) &&
                                (to.reg.value == ZYDIS_REGISTER_ESP || to.reg.value == ZYDIS_REGISTER_EBP);
        if (!is_pointer) {
            return;
        }
        // Stays empty for changes that cannot be followed, such as and esp, -16 or pop ebp, so
        // that the old place is not used any longer.
        std::optional<s32> place;
        s64 distance = 0;
        if (mnemonic == ZYDIS_MNEMONIC_MOV && from.type == ZYDIS_OPERAND_TYPE_REGISTER) {
            place = place_of(from.reg.value);
        } else if (mnemonic == ZYDIS_MNEMONIC_LEA && from.mem.index == ZYDIS_REGISTER_NONE) {
            place = place_of(from.mem.base);
            distance = from.mem.disp.value;
        } else if ((mnemonic == ZYDIS_MNEMONIC_ADD || mnemonic == ZYDIS_MNEMONIC_SUB) &&
                   from.type == ZYDIS_OPERAND_TYPE_IMMEDIATE) {
            place = place_of(to.reg.value);
            distance = mnemonic == ZYDIS_MNEMONIC_ADD ? from.imm.value.s : -from.imm.value.s;
        }
        if (place) {
            *place += static_cast<s32>(distance);
        }
        (to.reg.value == ZYDIS_REGISTER_ESP ? stack_ : frame_) = place;
    }

    u32 set_registers_ = 0, set_words_ = 0;
    // ebp has no place at first, as it still holds the caller's value.
    std::optional<s32> stack_ = 0, frame_;  // where esp and ebp lead, from the return address on
};

}  // namespace

GivenArguments arguments_read_by(u32 function) {
    constexpr int longest_way = 64;  // instructions
    FirstInstructions way;
    guest::Instruction instruction;
    // Conditional jumps are passed as if not taken, so what is read on the other branch is not
    // seen.
    for (int i = 0; i < longest_way && guest::decode(function, instruction); ++i) {
        const auto category = instruction.info.meta.category;
        if (category == ZYDIS_CATEGORY_CALL || category == ZYDIS_CATEGORY_RET || category == ZYDIS_CATEGORY_UNCOND_BR ||
            category == ZYDIS_CATEGORY_INTERRUPT || instruction.info.mnemonic == ZYDIS_MNEMONIC_LEAVE) {
            break;
        }
        way.run(instruction);
        function += instruction.info.length;
    }
    return way.arguments;
}

void report_original_arguments() {
    // The order is that of the bits in GivenArguments, as the index serves for both.
    constexpr const char* names[] = {"eax", "ecx", "edx", "ebx", "esi", "edi", "ebp", "st0", "st1", "xmm0"};
    for (const OriginalFunction& function : original_functions) {
        const auto [words, registers] = arguments_read_by(function.address);
        // Reading fewer words than declared is no difference to report, because the way ends at
        // the first call and the rest may be read later.
        if (words > function.declared.words) {
            std::fprintf(stderr, "[BOOT] 0x%08X %s reads %u words of the stack, not the %u of its declaration\n",
                         function.address, function.name, words, function.declared.words);
        }
        for (u32 i = 0; i < std::size(names); ++i) {
            if (registers & ~function.declared.registers & 1u << i) {
                std::fprintf(stderr, "[BOOT] 0x%08X %s expects an argument in %s, which its declaration lacks\n",
                             function.address, function.name, names[i]);
            }
        }
    }
}

}  // namespace extras
