// Numbers of sixteen pixels that are worked on together. The loops have a fixed length, so that the compiler turns them
// into vector instructions.
#pragma once

#include <array>

#include "guest/types.h"

namespace nv2a {

inline constexpr u32 lane_count = 16;

template <class Number>
struct alignas(64) LanesOf {
    Number numbers[lane_count];

    Number& operator[](u32 lane) { return numbers[lane]; }
    const Number& operator[](u32 lane) const { return numbers[lane]; }
};
using Lanes = LanesOf<f32>;
using ColourLanes = std::array<Lanes, 4>;  // red, green, blue, alpha

/// What `function` returns for each lane.
template <class Function>
[[gnu::always_inline]] inline auto each_lane(const Function& function) {
    LanesOf<decltype(function(0u))> result;
    for (u32 lane = 0; lane < lane_count; ++lane) {
        result[lane] = function(lane);
    }
    return result;
}

inline Lanes all_lanes(f32 number) {
    return each_lane([=](u32) { return number; });
}

/// Within a range; what is no number becomes its lowest one.
constexpr f32 limited(f32 number, f32 low, f32 high) {
    const f32 raised = number > low ? number : low;
    return raised < high ? raised : high;
}

}  // namespace nv2a
