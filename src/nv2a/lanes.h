// Numbers of sixteen pixels that are worked on together, with the processor's vector instructions. They are used like
// single numbers:
//
//     const Lanes mixed = a * part + b * (1 - part);
//     const Lanes positive = choose(mixed > 0, mixed, 0);
#pragma once

#include <array>

#include "guest/types.h"

namespace nv2a {

inline constexpr u32 lane_count = 16;

template <class Number>
struct LanesOf;
using Lanes = LanesOf<f32>;
using ColourLanes = std::array<Lanes, 4>;  // red, green, blue, alpha
using Flags = LanesOf<s32>;                // all bits set for yes, none for no

template <class Number>
struct LanesOf {
    // Four numbers, as every processor can take at once.
    typedef Number Part __attribute__((vector_size(16)));
    static constexpr u32 part_count = lane_count / 4;
    Part parts[part_count];

    LanesOf() = default;
    LanesOf(Number number) {
        for (Part& part : parts) {
            part = Part{number, number, number, number};
        }
    }

    Number& operator[](u32 lane) { return reinterpret_cast<Number*>(parts)[lane]; }
    const Number& operator[](u32 lane) const { return reinterpret_cast<const Number*>(parts)[lane]; }

    /// What `function` returns for each part.
    template <class Function>
    [[gnu::always_inline]] static LanesOf make(const Function& function) {
        LanesOf result;
        for (u32 i = 0; i < part_count; ++i) {
            result.parts[i] = function(i);
        }
        return result;
    }

    friend LanesOf operator+(const LanesOf& a, const LanesOf& b) {
        return make([&](u32 i) { return a.parts[i] + b.parts[i]; });
    }
    friend LanesOf operator-(const LanesOf& a, const LanesOf& b) {
        return make([&](u32 i) { return a.parts[i] - b.parts[i]; });
    }
    friend LanesOf operator*(const LanesOf& a, const LanesOf& b) {
        return make([&](u32 i) { return a.parts[i] * b.parts[i]; });
    }
    friend LanesOf operator/(const LanesOf& a, const LanesOf& b) {
        return make([&](u32 i) { return a.parts[i] / b.parts[i]; });
    }
    friend LanesOf operator&(const LanesOf& a, const LanesOf& b) {
        return make([&](u32 i) { return a.parts[i] & b.parts[i]; });
    }
    friend LanesOf operator|(const LanesOf& a, const LanesOf& b) {
        return make([&](u32 i) { return a.parts[i] | b.parts[i]; });
    }
    friend LanesOf operator~(const LanesOf& a) {
        return make([&](u32 i) { return ~a.parts[i]; });
    }
    friend LanesOf operator<<(const LanesOf& a, u32 bits) {
        return make([&](u32 i) { return a.parts[i] << bits; });
    }
    friend LanesOf operator>>(const LanesOf& a, u32 bits) {
        return make([&](u32 i) { return a.parts[i] >> bits; });
    }

    friend Flags operator<(const LanesOf& a, const LanesOf& b) {
        return Flags::make([&](u32 i) { return a.parts[i] < b.parts[i]; });
    }
    friend Flags operator>(const LanesOf& a, const LanesOf& b) { return b < a; }
    friend Flags operator==(const LanesOf& a, const LanesOf& b) {
        return Flags::make([&](u32 i) { return a.parts[i] == b.parts[i]; });
    }
    friend Flags operator>=(const LanesOf& a, const LanesOf& b) {
        return Flags::make([&](u32 i) { return a.parts[i] >= b.parts[i]; });
    }

    friend LanesOf choose(const Flags& flags, const LanesOf& yes, const LanesOf& no) {
        return make([&](u32 i) { return flags.parts[i] ? yes.parts[i] : no.parts[i]; });
    }
    friend LanesOf maximum(const LanesOf& a, const LanesOf& b) {
        return make([&](u32 i) { return a.parts[i] > b.parts[i] ? a.parts[i] : b.parts[i]; });
    }
    friend LanesOf minimum(const LanesOf& a, const LanesOf& b) {
        return make([&](u32 i) { return a.parts[i] < b.parts[i] ? a.parts[i] : b.parts[i]; });
    }
    /// Within a range; what is no number becomes its lowest one.
    friend LanesOf limited(const LanesOf& a, const LanesOf& low, const LanesOf& high) {
        return minimum(maximum(a, low), high);
    }

    /// The same numbers as another type; fractions are dropped.
    template <class Other>
    LanesOf<Other> as() const {
        using OtherPart = typename LanesOf<Other>::Part;
        return LanesOf<Other>::make([this](u32 i) { return __builtin_convertvector(parts[i], OtherPart); });
    }
};

inline const LanesOf<s32> lane_numbers = [] {
    LanesOf<s32> numbers;
    for (u32 lane = 0; lane < lane_count; ++lane) {
        numbers[lane] = static_cast<s32>(lane);
    }
    return numbers;
}();

/// The whole numbers at or below, of numbers that s32 can hold.
inline LanesOf<s32> rounded_down(const Lanes& numbers) {
    const LanesOf<s32> whole = numbers.as<s32>();
    return whole + (whole.as<f32>() > numbers);  // a flag counts as -1
}

inline bool any(const Flags& flags) {
    const Flags::Part found = flags.parts[0] | flags.parts[1] | flags.parts[2] | flags.parts[3];
    return (found[0] | found[1] | found[2] | found[3]) != 0;
}

inline u32 count(const Flags& flags) {
    const Flags::Part sums = flags.parts[0] + flags.parts[1] + flags.parts[2] + flags.parts[3];
    return static_cast<u32>(-(sums[0] + sums[1] + sums[2] + sums[3]));
}

/// What `function` returns for each lane, one after the other.
template <class Function>
[[gnu::always_inline]] inline auto each_lane(const Function& function) {
    LanesOf<decltype(function(0u))> result;
    for (u32 lane = 0; lane < lane_count; ++lane) {
        result[lane] = function(lane);
    }
    return result;
}

}  // namespace nv2a
