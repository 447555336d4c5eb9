// Finds instructions by their bytes: decoding all code would take a hundred times as long.
#include "extras/image_report/code_search.h"

#include <algorithm>
#include <cstring>

#include "guest/dispatch.h"
#include "guest/machine_code.h"
#include "guest/memory.h"
#include "guest/substitute.h"

namespace extras {

namespace {

// Goes through the code byte by byte for calls, jumps and the addresses of given words, and
// decodes instructions just around such an address or along one function's way. The targets that
// find_calls returns serve function_around as beginnings of functions, so that a place found by
// either search leads to its function. Words are copied out with memcpy because a hit may stand at
// an address that is not aligned.
u32 word_at(u32 address) {
    u32 word;
    std::memcpy(&word, guest::host(address), sizeof(word));
    return word;
}

/// The use of a word whose address stands at a place, between the other bytes of its instruction.
WordUse use_at(u32 place, u32 word) {
    constexpr u32 longest_begin = 5;        // prefixes, operation and what it works on
    constexpr u8 further_operation = 0x0F;  // begins the operations of two bytes
    // The nearest beginning is tried first. With 89 0D before the address, 0D alone decodes as an
    // or with a constant, which is no memory operand; one byte further back, 89 gives the mov that
    // writes the word.
    for (u32 begin = place - 1; begin >= place - longest_begin; --begin) {
        guest::Instruction instruction;
        if (*guest::host(begin - 1) == further_operation || !guest::decode(begin, instruction)) {
            continue;
        }
        for (const ZydisDecodedOperand& operand : std::span(instruction.operands, instruction.info.operand_count)) {
            if (operand.type == ZYDIS_OPERAND_TYPE_MEMORY && static_cast<u32>(operand.mem.disp.value) == word) {
                return {begin, word, (operand.actions & ZYDIS_OPERAND_ACTION_MASK_WRITE) != 0};
            }
        }
    }
    // A word that no memory operand names, such as an address given as a constant, counts as a
    // read.
    return {place, word, false};
}

}  // namespace

std::vector<CodeCall> find_calls() {
    constexpr u32 length = 5;
    constexpr u8 call = 0xE8, jump = 0xE9;
    std::vector<CodeCall> calls;
    for (u32 place = g_xbox_code_lo; place + length <= g_xbox_code_hi; ++place) {
        if (const u8 operation = *guest::host(place); operation == call || operation == jump) {
            // The distance counts from the next instruction and wraps: at 0x1000, a distance of
            // 0xFFFFFFF0 leads to 0xFF5.
            const u32 target = place + length + word_at(place + 1);
            if (target >= g_xbox_code_lo && target < g_xbox_code_hi) {
                calls.push_back({place, target});
            }
        }
    }
    return calls;
}

std::vector<WordUse> find_uses(std::span<const u32> words) {
    const auto [first, last] = std::ranges::minmax(words);
    std::vector<WordUse> uses;
    for (u32 place = g_xbox_code_lo; place + sizeof(u32) <= g_xbox_code_hi; ++place) {
        const u32 word = word_at(place);
        // One unsigned comparison checks both limits, as a word below the first wraps to a huge
        // number; the slower count then runs for few places. The list must not be empty, or there
        // is no first and last.
        if (word - first <= last - first && std::ranges::count(words, word)) {
            uses.push_back(use_at(place, word));
        }
    }
    return uses;
}

std::optional<u32> bytes_removed_by(u32 function) {
    constexpr int longest_way = 400;  // instructions
    guest::Instruction instruction;
    // Conditional jumps are taken as not followed and calls are stepped over. The limit ends a way
    // that runs in a circle, and the answer is then empty, not 0.
    for (int i = 0; i < longest_way && guest::decode(function, instruction); ++i) {
        const auto& info = instruction.info;
        const ZydisDecodedOperand& operand = instruction.operands[0];
        if (info.meta.category == ZYDIS_CATEGORY_RET) {
            return operand.type == ZYDIS_OPERAND_TYPE_IMMEDIATE ? static_cast<u32>(operand.imm.value.u) : 0;
        }
        if (info.meta.category == ZYDIS_CATEGORY_INTERRUPT) {
            break;  // nothing stands here
        }
        function += info.length;
        if (info.meta.category == ZYDIS_CATEGORY_UNCOND_BR) {
            if (operand.type != ZYDIS_OPERAND_TYPE_IMMEDIATE) {
                break;
            }
            function += static_cast<u32>(operand.imm.value.s);
        }
    }
    return {};
}

u32 function_around(u32 place, std::span<const CodeCall> calls) {
    u32 begin = g_xbox_code_lo;
    const auto take = [&](u32 function) { begin = function <= place ? std::max(begin, function) : begin; };
    std::ranges::for_each(calls, take, &CodeCall::target);
    std::ranges::for_each(guest::bindings(), take, &guest::Binding::address);
    std::ranges::for_each(guest::substitutes(), take, &guest::Binding::address);
    return begin;
}

}  // namespace extras
