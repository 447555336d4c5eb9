// Short names of the number types, as the console has them: little-endian, 32-bit addresses.
#pragma once

#include <cstdint>

using u8 = std::uint8_t;
using u16 = std::uint16_t;
using u32 = std::uint32_t;
using u64 = std::uint64_t;
using s8 = std::int8_t;
using s16 = std::int16_t;
using s32 = std::int32_t;
using s64 = std::int64_t;
using f32 = float;
using f64 = double;

/// A truth value in the title's memory: any number but 0 is true, whoever has written it.
struct b8 {
    u8 number;

    b8() = default;
    constexpr b8(bool value) : number(value) {}
    constexpr operator bool() const { return number != 0; }
};
