// Decodes machine code: original code, and instructions of C++ code that reached for a device.
#include "guest/machine_code.h"

#include <Zydis/Zydis.h>

#include <cstring>

#include "guest/dispatch.h"
#include "guest/memory.h"
#include "guest/registers.h"

namespace guest {

namespace {

struct Instruction {
    ZydisDecodedInstruction info;
    ZydisDecodedOperand operands[ZYDIS_MAX_OPERAND_COUNT];
};

bool decode(u32 address, Instruction& out) {
    static const ZydisDecoder decoder = [] {
        ZydisDecoder made;
        ZydisDecoderInit(&made, ZYDIS_MACHINE_MODE_LEGACY_32, ZYDIS_STACK_WIDTH_32);
        return made;
    }();
    return address >= g_xbox_code_lo && address < g_xbox_code_hi &&
           ZYAN_SUCCESS(
               ZydisDecoderDecodeFull(&decoder, host(address), g_xbox_code_hi - address, &out.info, out.operands));
}

u32 register_value(ZydisRegister name) {
    switch (name) {
        case ZYDIS_REGISTER_EAX:
            return g_eax;
        case ZYDIS_REGISTER_ECX:
            return g_ecx;
        case ZYDIS_REGISTER_EDX:
            return g_edx;
        case ZYDIS_REGISTER_EBX:
            return g_ebx;
        case ZYDIS_REGISTER_ESP:
            return g_esp;
        case ZYDIS_REGISTER_EBP:
            return g_ebp;
        case ZYDIS_REGISTER_ESI:
            return g_esi;
        case ZYDIS_REGISTER_EDI:
            return g_edi;
        default:
            return 0;
    }
}

MemoryAccess access_of(const ZydisDecodedOperand& operand) {
    const u32 size = operand.size / 8;
    u32 begin = register_value(operand.mem.base) + register_value(operand.mem.index) * operand.mem.scale +
                static_cast<u32>(operand.mem.disp.value);
    if (operand.mem.segment == ZYDIS_REGISTER_FS) {
        begin += g_fs_base;
    }
    const bool is_push = operand.visibility == ZYDIS_OPERAND_VISIBILITY_HIDDEN &&
                         operand.mem.base == ZYDIS_REGISTER_ESP && operand.actions & ZYDIS_OPERAND_ACTION_MASK_WRITE;
    if (is_push) {
        begin -= size;
    }
    return {begin, size};
}

template <class Condition>
const ZydisDecodedOperand* find_operand(const Instruction& instruction, const Condition& is_wanted) {
    for (u32 i = 0; i < instruction.info.operand_count; ++i) {
        const ZydisDecodedOperand& operand = instruction.operands[i];
        if (operand.type == ZYDIS_OPERAND_TYPE_MEMORY && operand.mem.type != ZYDIS_MEMOP_TYPE_AGEN &&
            is_wanted(operand)) {
            return &operand;
        }
    }
    return nullptr;
}

/// Whether an instruction changes a register that the address of a memory operand is made of.
bool changes_address(const Instruction& instruction, const ZydisDecodedOperand& memory) {
    for (u32 i = 0; i < instruction.info.operand_count; ++i) {
        const ZydisDecodedOperand& operand = instruction.operands[i];
        if (operand.type == ZYDIS_OPERAND_TYPE_REGISTER && operand.actions & ZYDIS_OPERAND_ACTION_MASK_WRITE) {
            const ZydisRegister changed =
                ZydisRegisterGetLargestEnclosing(ZYDIS_MACHINE_MODE_LEGACY_32, operand.reg.value);
            if (changed == memory.mem.base || changed == memory.mem.index) {
                return true;
            }
        }
    }
    return false;
}

bool ends_block(const Instruction& instruction) {
    switch (instruction.info.meta.category) {
        case ZYDIS_CATEGORY_CALL:
        case ZYDIS_CATEGORY_COND_BR:
        case ZYDIS_CATEGORY_RET:
        case ZYDIS_CATEGORY_UNCOND_BR:
            return true;
        default:
            return false;
    }
}

/// Whether an access begins with a part: with all of it, when it has not been divided.
bool begins_with(MemoryAccess access, MemoryAccess part, bool is_write) {
    constexpr u32 largest = 8;
    if (access == part) {
        return true;
    }
    if (access.size == 0 || access.size > largest || access.address % access.size == 0) {
        return false;
    }
    return is_write ? part == MemoryAccess{access.address, 1}
                    : access.size == part.size && access.address - part.address < part.size;
}

}  // namespace

CallSite call_before(u32 return_address) {
    constexpr u32 longest_call = 7;
    if (return_address < g_xbox_code_lo + longest_call || return_address > g_xbox_code_hi) {
        return {};
    }
    const u8* const end = host(return_address);
    if (end[-5] == 0xE8) {
        s32 distance;
        std::memcpy(&distance, end - 4, 4);
        const u32 target = return_address + static_cast<u32>(distance);
        if (target >= g_xbox_code_lo && target < g_xbox_code_hi) {
            return {true, target};
        }
    }
    for (u32 length = 2; length <= longest_call; ++length) {
        Instruction instruction;
        if (end[-static_cast<s32>(length)] == 0xFF && decode(return_address - length, instruction) &&
            instruction.info.length == length && instruction.info.meta.category == ZYDIS_CATEGORY_CALL) {
            return {true, 0};
        }
    }
    return {};
}

MemoryAccess find_whole_access(u32& instruction, MemoryAccess first_part, bool is_write) {
    const ZydisOperandActions action = is_write ? ZYDIS_OPERAND_ACTION_MASK_WRITE : ZYDIS_OPERAND_ACTION_MASK_READ;
    Instruction decoded;
    for (u32 at = instruction; decode(at, decoded) && !ends_block(decoded);) {
        const ZydisDecodedOperand* const operand = find_operand(decoded, [&](const ZydisDecodedOperand& candidate) {
            return candidate.actions & action && begins_with(access_of(candidate), first_part, is_write);
        });
        at += decoded.info.length;
        if (operand) {
            instruction = at;
            return access_of(*operand);
        }
    }
    return first_part;
}

MemoryAccess find_whole_access(const void* instruction, u32 address, MemoryAccess first_part, bool is_write) {
    ZydisDecoder decoder;
    ZydisDecoderInit(&decoder, ZYDIS_MACHINE_MODE_LONG_64, ZYDIS_STACK_WIDTH_64);
    Instruction decoded;
    if (!ZYAN_SUCCESS(ZydisDecoderDecodeFull(&decoder, instruction, ZYDIS_MAX_INSTRUCTION_LENGTH, &decoded.info,
                                             decoded.operands))) {
        return first_part;
    }
    const ZydisDecodedOperand* const operand = find_operand(decoded, [&](const ZydisDecodedOperand& candidate) {
        return begins_with({address, candidate.size / 8u}, first_part, is_write);
    });
    return operand ? MemoryAccess{address, operand->size / 8u} : first_part;
}

u32 find_access(u32 block, u32 address) {
    u32 found = 0;
    ZydisDecodedOperand memory{};
    bool is_changed = false;  // the found instruction could only see another address
    Instruction instruction;
    for (u32 at = block; decode(at, instruction); at += instruction.info.length) {
        const ZydisDecodedOperand* operand = find_operand(instruction, [&](const ZydisDecodedOperand& candidate) {
            const MemoryAccess access = access_of(candidate);
            return address - access.address < access.size;
        });
        if (operand && (!found || is_changed)) {
            found = at;
            memory = *operand;
            is_changed = false;
        }
        if (found && changes_address(instruction, memory)) {
            is_changed = true;
        }
        if (ends_block(instruction)) {
            break;
        }
    }
    return found ? found : block;
}

}  // namespace guest
