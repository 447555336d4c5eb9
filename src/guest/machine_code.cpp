// Decodes original code.
#include "guest/machine_code.h"

#include <cstdio>
#include <cstring>

#include "guest/dispatch.h"
#include "guest/memory.h"

namespace guest {

// Turns the title's code into Zydis instructions and follows its calls, backward from a return
// address or forward from an entry. The other functions rest on decode, which accepts only
// addresses from g_xbox_code_lo up to but not including g_xbox_code_hi and lets Zydis read no
// further than that end, so an instruction cut off there counts as none. One decoder is built on
// the first call and then shared. After a false result only the address in `out` may be relied on.
bool decode(u32 address, Instruction& out) {
    static const ZydisDecoder decoder = [] {
        ZydisDecoder made;
        ZydisDecoderInit(&made, ZYDIS_MACHINE_MODE_LEGACY_32, ZYDIS_STACK_WIDTH_32);
        // Younger processors read these prefixes of BSF and BSR as other instructions.
        ZydisDecoderEnableMode(&made, ZYDIS_DECODER_MODE_TZCNT, ZYAN_FALSE);
        ZydisDecoderEnableMode(&made, ZYDIS_DECODER_MODE_LZCNT, ZYAN_FALSE);
        return made;
    }();
    out.address = address;
    return address >= g_xbox_code_lo && address < g_xbox_code_hi &&
           ZYAN_SUCCESS(
               ZydisDecoderDecodeFull(&decoder, host(address), g_xbox_code_hi - address, &out.info, out.operands));
}

void describe_instruction(u32 address, char* text, std::size_t size) {
    Instruction instruction;
    ZydisFormatter formatter;
    ZydisFormatterInit(&formatter, ZYDIS_FORMATTER_STYLE_INTEL);
    if (!decode(address, instruction) || !ZYAN_SUCCESS(ZydisFormatterFormatInstruction(
                                             &formatter, &instruction.info, instruction.operands,
                                             instruction.info.operand_count_visible, text, size, address, nullptr))) {
        std::snprintf(text, size, "no instruction");
    }
}

CallSite call_before(u32 return_address) {
    constexpr u32 longest_call = 7;
    // The lower bound keeps the reads before `end` inside the code. The upper one is inclusive,
    // since a call may be the last instruction.
    if (return_address < g_xbox_code_lo + longest_call || return_address > g_xbox_code_hi) {
        return {};
    }
    const u8* const end = host(return_address);
    // E8 takes a 32-bit distance counted from the return address: with 0x10 before 0x20005, the
    // target is 0x20015. Unsigned wrapping covers backward calls.
    if (end[-5] == 0xE8) {
        s32 distance;
        std::memcpy(&distance, end - 4, 4);
        const u32 target = return_address + static_cast<u32>(distance);
        if (target >= g_xbox_code_lo && target < g_xbox_code_hi) {
            return {true, target};
        }
    }
    // FF also begins jumps, pushes and increments, so the category must match, and the length too,
    // or the instruction would not end at the return address.
    for (u32 length = 2; length <= longest_call; ++length) {
        Instruction instruction;
        if (end[-static_cast<s32>(length)] == 0xFF && decode(return_address - length, instruction) &&
            instruction.info.length == length && instruction.info.meta.category == ZYDIS_CATEGORY_CALL) {
            return {true, 0};
        }
    }
    return {};
}

u32 first_call(u32 address) {
    // The limit also ends code that jumps in a circle.
    constexpr int longest_way = 32;  // instructions
    Instruction instruction;
    for (int i = 0; i < longest_way && decode(address, instruction); ++i) {
        const auto& info = instruction.info;
        const bool is_call = info.meta.category == ZYDIS_CATEGORY_CALL;
        const bool leaves = is_call || info.meta.category == ZYDIS_CATEGORY_UNCOND_BR;
        if (info.meta.category == ZYDIS_CATEGORY_RET ||
            (leaves && instruction.operands[0].type != ZYDIS_OPERAND_TYPE_IMMEDIATE)) {
            return 0;
        }
        address += info.length;
        if (leaves) {
            // Distances count from the next instruction, so the length is added first. Conditional
            // branches are passed over as if not taken.
            address += static_cast<u32>(instruction.operands[0].imm.value.s);
        }
        if (is_call) {
            return address;
        }
    }
    return 0;
}

}  // namespace guest
