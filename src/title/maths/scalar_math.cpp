// The title's scalar mathematics, bit for bit: other code compares and stores these results.
#include "title/maths/scalar_math.h"

#include <bit>

#include "title/maths/random_numbers.h"
#include "title/system/heap.h"

namespace title {

namespace {

// Computes angles and whole numbers from floats. Sine and cosine are worked out in double
// precision and then rounded to single, while both arctangents read a table that math_set_up has
// to build first. The table covers only quotients from 0 to 1; swapped quotients, signs and
// offsets of half_pi or pi extend it to the other angles. Each index comes from math_round_to_int,
// which rests on the bit arithmetic of math_floor_to_int.
constexpr u32 arctangent_steps = 4096;
constexpr Array<Ptr<f32>, 1> arctangent_table{0x359FEC};  // arctangent_steps + from 0 to 1

constexpr f64 half_pi = 1.57079637f;  // as the title holds them, in single precision
constexpr f64 pi = 3.14159274f;

}  // namespace

GUEST_FUNCTION(sub_00159C70, math_absolute);
GUEST_FUNCTION(sub_00159C80, math_square_root);

GUEST_FUNCTION(sub_00159C90, math_sine);
f64 math_sine(f32 angle) {
    return static_cast<f32>(std::sin(f64{angle}));
}

GUEST_FUNCTION(sub_00159CB0, math_cosine);
f64 math_cosine(f32 angle) {
    return static_cast<f32>(std::cos(f64{angle}));
}

GUEST_RETURNING(sub_00159CD0, math_sine_cosine, 1);
void math_sine_cosine(f32 angle, f32& sine, f32& cosine) {
    sine = static_cast<f32>(math_sine(angle));
    cosine = static_cast<f32>(math_cosine(angle));
}

f64 math_tangent(f32) {
    return 1.0;
}

// Original code also gets the tangent, beneath the 1 on the x87 stack.
static f64 tangent_pair(f32 angle) {
    guest::x87_push(std::tan(f64{angle}));
    return math_tangent(angle);
}
GUEST_FUNCTION(sub_00159CF0, tangent_pair);

GUEST_FUNCTION(sub_00159CA0, math_arcsine);
f64 math_arcsine(f32 x) {
    return std::atan2(f64{x}, std::sqrt(1 - f64{x} * x));
}

GUEST_FUNCTION(sub_00159CC0, math_arccosine);
f64 math_arccosine(f32 x) {
    return std::atan2(std::sqrt((1 + f64{x}) * (1 - f64{x})), f64{x});
}

GUEST_FUNCTION(sub_00159ED0, math_arctangent);
f64 math_arctangent(f32 x) {
    const Ptr<f32> table = arctangent_table[0];
    constexpr f32 steps = arctangent_steps;
    if (x > 1) {
        // Above 1, pi / 2 - atan(1 / x) keeps the index inside the table: x = 2 reads entry 2048,
        // about 0.4636, and gives about 1.1071.
        return half_pi - table[math_round_to_int(steps / x)];
    }
    if (x > 0) {
        return table[math_round_to_int(x * steps)];
    }
    if (x < -1) {
        return table[math_round_to_int(-steps / x)] - half_pi;
    }
    return -f64{table[math_round_to_int(x * -steps)]};
}

GUEST_FUNCTION(sub_00159F90, math_arctangent_2);
f64 math_arctangent_2(f32 y, f32 x) {
    const Ptr<f32> table = arctangent_table[0];
    constexpr f32 steps = arctangent_steps;
    if (std::fabs(y) < std::fabs(x)) {
        // Lies between -4096 and 4096; it is negative only where y and x differ in sign, which
        // together with the sign of x tells the quadrant.
        const s32 step = math_round_to_int(y * steps / x);
        const f64 angle = table[std::abs(step)];
        if (step >= 0) {
            return x >= 0 ? angle : angle - pi;
        }
        return x >= 0 ? -angle : pi - angle;
    }
    // The smaller quotient is now x / y, so the angle counts from the y axis: y = 1, x = -1 gives
    // step -4096 and pi / 2 + pi / 4.
    const s32 step = math_round_to_int(x * steps / y);
    const f64 angle = table[std::abs(step)];
    const f64 from_axis = y >= 0 ? half_pi : -half_pi;
    return step >= 0 ? from_axis - angle : from_axis + angle;
}

GUEST_FUNCTION(sub_00159D60, math_floor_to_int);
s32 math_floor_to_int(f32 x) {
    const u32 bits = std::bit_cast<u32>(x);
    const u32 exponent = bits >> 23 & 0xFF;
    const s32 mantissa = static_cast<s32>(((bits & 0x7FFFFF) | 0x800000) << 7);
    // The mantissa is scaled by 2^30, so this shift drops just the fraction. Exponents below 126
    // wrap round in the unsigned subtraction and, like those above 157, take 31, which leaves only
    // the sign: 0 or -1.
    const u32 shift = exponent - 126 <= 31 ? 157 - exponent : 31;
    // Negating before the arithmetic shift rounds downward: -2.5 is -1.25 * 2^30, and shifted by
    // 29 it gives -3.
    return (x < 0 ? -mantissa : mantissa) >> shift;
}

GUEST_FUNCTION(sub_00159DA0, math_ceiling_to_int);
s32 math_ceiling_to_int(f32 x) {
    return static_cast<s32>(0 - static_cast<u32>(math_floor_to_int(0 - x)));
}

GUEST_FUNCTION(sub_00159DF0, math_round_to_int);
s32 math_round_to_int(f32 x) {
    return math_floor_to_int(x + 0.5f);
}

GUEST_FUNCTION(sub_00159E40, math_set_up);
void math_set_up() {
    // One entry more than the steps, since a quotient of exactly 1 reads entry 4096.
    const Ptr<f32> table = heap_new<f32>(arctangent_steps + 1);
    arctangent_table[0] = table;
    for (u32 i = 0; table && i <= arctangent_steps; ++i) {
        table[i] = static_cast<f32>(std::atan2(static_cast<f64>(i) / arctangent_steps, 1.0));
    }
    random_seed();
}

}  // namespace title
