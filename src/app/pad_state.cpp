// Reads and writes the state of the console's controller.
#include "app/pad_state.h"

#include <algorithm>
#include <cmath>

namespace app {

// The analog bytes fill the first eight inputs, PadA to PadRightTrigger, and each bit from PadUp
// on becomes 0 or 255: PadStart, input 12, reads bit 4.
PadInputs get_inputs(const PadState& pad) {
    PadInputs inputs;
    std::copy(std::begin(pad.analog), std::end(pad.analog), inputs.begin());
    for (u32 input = PadUp; input < PadInputCount; ++input) {
        inputs[input] = pad.buttons >> (input - PadUp) & 1 ? 255 : 0;
    }
    return inputs;
}

void set_inputs(PadState& pad, const PadInputs& inputs) {
    std::copy_n(inputs.begin(), std::size(pad.analog), pad.analog);
    // The loop below only sets bits, so the low eight start at zero; the high byte stays.
    pad.buttons &= 0xFF00;
    for (u32 input = PadUp; input < PadInputCount; ++input) {
        pad.buttons |= (inputs[input] > pad_button_threshold) << (input - PadUp);
    }
}

PadStick stick_at(f32 x, f32 y) {
    constexpr f32 full_tilt = 32767;
    // Clamped before scaling, so 1.5 gives 32767 and -1 gives -32767.
    const auto axis = [](f32 value) {
        return static_cast<s16>(std::lrint(full_tilt * std::clamp(value, -1.0f, 1.0f)));
    };
    return {axis(x), axis(y)};
}

}  // namespace app
