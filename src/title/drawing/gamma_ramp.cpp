// The ramp lies between a straight line and a quarter of a sine wave.
#include "title/drawing/gamma_ramp.h"

#include <cmath>

#include "hle/d3d8_calls.h"
#include "title/maths/scalar_math.h"

namespace title {

// Fills the three colour ramps with one curve of 256 steps and hands them to Direct3D. The
// distance of the factor from 1 is the weight of the sine curve against the straight line, and its
// sign picks the curve above or below that line.
GUEST_FUNCTION(sub_000F16F0, gamma_ramp_set);
void gamma_ramp_set(f32 factor) {
    constexpr Number byte_unit{0x201B88, 1 / 255.0};
    const f32 change = factor - 1, weight = std::fabs(change);
    hle::GraphicsGammaRamp ramp;
    for (u32 i = 0; i < 256; ++i) {
        const auto x = static_cast<f32>(i * byte_unit);
        const f64 brighter = math_sine(static_cast<f32>(x * quarter_turn));
        // At x = 0.5 the brighter curve gives 0.707 and the darker one 1 - 0.707 = 0.293; both run
        // from 0 to 1.
        const f64 darker = 1 - math_sine(static_cast<f32>((x + 1) * quarter_turn));
        const auto curve = static_cast<f32>(change > 0 ? brighter : darker);
        // For factors from 0 to 2 the weight is at most 1, which keeps the mix between 0 and 1 and
        // the result within a byte.
        const auto shown = static_cast<u8>(static_cast<s32>((x * (1 - weight) + curve * weight) * 255));
        ramp.red[i] = ramp.green[i] = ramp.blue[i] = shown;
    }
    constexpr u32 flags = 2;
    hle::d3d_set_gamma_ramp(flags, ramp);
}

}  // namespace title
