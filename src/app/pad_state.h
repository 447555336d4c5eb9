// The state of the console's controller, as the game reads it.
#pragma once

#include <array>

#include "app/settings.h"
#include "guest/types.h"

namespace app {

/// Right and up are positive.
struct PadStick {
    s16 x, y;

    bool operator==(const PadStick&) const = default;
};

struct PadState {
    u16 buttons;   // a bit for each input from PadUp on
    u8 analog[8];  // how far each input up to PadRightTrigger is pressed
    PadStick left, right;

    bool operator==(const PadState&) const = default;
};
static_assert(sizeof(PadState) == 18);

/// How far each input is pressed, 0 to 255.
using PadInputs = std::array<u8, PadInputCount>;

inline constexpr u8 pad_button_threshold = 30;  // beyond which a digital button is pressed
inline constexpr u8 pad_press_threshold = 128;  // beyond which the player means it

PadInputs get_inputs(const PadState& pad);

/// Sets the inputs and leaves the sticks as they are.
void set_inputs(PadState& pad, const PadInputs& inputs);

/// A stick pushed to a place within -1..1 on both axes.
PadStick stick_at(f32 x, f32 y);

}  // namespace app
