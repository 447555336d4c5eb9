// Carries out RDTSC, CPUID and decimal arithmetic.
#include "guest/special_instructions.h"

#include <bit>

namespace guest {

namespace {

// Numbered as in machine code, where ebx comes after edx.
constexpr u32 eax = 0, ecx = 1, edx = 2, ebx = 3;
// Each constant is the flag's own bit in EFLAGS, so it can be tested and set in the saved flags
// directly.
constexpr u64 carry = 1, parity = 4, half_carry = 0x10, zero = 0x40, sign = 0x80;

void set_flag(WaitingRegisters& registers, u64 flag, bool is_set) {
    registers.flags = is_set ? registers.flags | flag : registers.flags & ~flag;
}

/// AL and AH after decimal arithmetic, with the flags that tell of AL.
void set_result(WaitingRegisters& registers, u32 low, u32 high) {
    // Callers hand over sums that may have run past a byte or below zero; only the lowest eight
    // bits count, for AL as for the flags.
    low &= 0xFF;
    registers.value[eax] = (registers[eax] & 0xFFFF'0000) | (high & 0xFF) << 8 | low;
    set_flag(registers, sign, low & 0x80);
    set_flag(registers, zero, low == 0);
    set_flag(registers, parity, std::popcount(low) % 2 == 0);
}

void read_time_stamp(const Request&, WaitingRegisters& registers) {
    // Reads 0 as long as no counter has been set.
    const u64 ticks = time_stamp_counter ? time_stamp_counter() : 0;
    registers.value[eax] = static_cast<u32>(ticks);
    registers.value[edx] = ticks >> 32;
}

/// Describes the console's processor, so that the title's libraries choose the same ways as there.
void identify(const Request&, WaitingRegisters& registers) {
    constexpr u32 leaves[3][4] = {
        // eax, ebx, ecx, edx
        {2, 0x756E'6547, 0x6C65'746E, 0x4965'6E69},  // highest leaf, "GenuineIntel"
        {0x68A, 0, 0, 0x0383'F9FF},                  // model, abilities: MMX and SSE are the latest
        {0x0302'0101, 0, 0, 0x0C04'0841},            // caches
    };
    const u32 leaf = registers[eax];
    // A leaf above 2 gets the answer of leaf 2. Asking for 0x80000000 thus yields 0x03020101 in
    // eax, which is lower and so announces no extended leaves.
    const auto& answer = leaves[leaf < 3 ? leaf : 2];
    registers.value[eax] = answer[0];
    registers.value[ebx] = answer[1];
    registers.value[ecx] = answer[2];
    registers.value[edx] = answer[3];
}

/// DAA and DAS: `direction` is 1 or -1.
template <int direction>
void adjust_packed(const Request&, WaitingRegisters& registers) {
    const u32 low = registers[eax] & 0xFF, high = registers[eax] >> 8;
    // Both tests need AL and the flags from before the correction. After 0x79 + 0x35 = 0xAE both
    // hold: 0xAE + 0x66 = 0x114 leaves 0x14 and a carry, for 114.
    const bool lower = (low & 0xF) > 9 || registers.flags & half_carry;
    const bool upper = low > 0x99 || registers.flags & carry;
    // Taking 6 from less than 6 borrows, which sets carry even without `upper`. Adding 6 overflows
    // only from 0xFA on, where `upper` holds anyway.
    const bool borrows = direction < 0 && lower && low < 6;
    set_result(registers, low + static_cast<u32>(direction) * ((lower ? 6 : 0) + (upper ? 0x60 : 0)), high);
    set_flag(registers, half_carry, lower);
    set_flag(registers, carry, upper || borrows);
}

/// AAA and AAS
template <int direction>
void adjust_unpacked(const Request&, WaitingRegisters& registers) {
    const bool adjusts = (registers[eax] & 0xF) > 9 || registers.flags & half_carry;
    // Moves AL by 6 and AH by 1 in one step. For AAA, 0x006D + 0x106 = 0x0173 gives AL 3 and AH 1,
    // the digits of 13.
    const u32 both = registers[eax] + (adjusts ? static_cast<u32>(direction * 0x106) : 0);
    set_result(registers, both & 0xF, both >> 8);
    set_flag(registers, half_carry | carry, adjusts);
}

u32 number_base(const Request& request) {
    // The cast is unchecked: AAM and AAD must be sent with a SpecialRequest.
    return static_cast<const SpecialRequest&>(request).constant;
}

void divide_digits(const Request& request, WaitingRegisters& registers) {
    const u32 low = registers[eax] & 0xFF;
    // With base 10, 63 becomes 3 in AL and 6 in AH. The base must not be 0.
    set_result(registers, low % number_base(request), low / number_base(request));
}

void join_digits(const Request& request, WaitingRegisters& registers) {
    // The reverse: AH 6 and AL 3 give 63, and AH is cleared.
    set_result(registers, registers[eax] + (registers[eax] >> 8 & 0xFF) * number_base(request), 0);
}

}  // namespace

void (*special_instruction(ZydisMnemonic mnemonic))(const Request&, WaitingRegisters&) {
    switch (mnemonic) {
        case ZYDIS_MNEMONIC_RDTSC:
            return read_time_stamp;
        case ZYDIS_MNEMONIC_CPUID:
            return identify;
        case ZYDIS_MNEMONIC_DAA:
            return adjust_packed<1>;
        case ZYDIS_MNEMONIC_DAS:
            return adjust_packed<-1>;
        case ZYDIS_MNEMONIC_AAA:
            return adjust_unpacked<1>;
        case ZYDIS_MNEMONIC_AAS:
            return adjust_unpacked<-1>;
        case ZYDIS_MNEMONIC_AAM:
            return divide_digits;
        case ZYDIS_MNEMONIC_AAD:
            return join_digits;
        default:
            return nullptr;
    }
}

}  // namespace guest
