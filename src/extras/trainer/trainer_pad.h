// Lets the tool press buttons and push sticks of the first pad.
#pragma once

#include "app/pad_state.h"

namespace extras {

/// Adds to a state what the tool has asked for, as long as it lasts.
void trainer_press(app::PadState& pad);

}  // namespace extras
