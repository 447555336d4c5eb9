// The PC's game controllers, up to four. They may come and go at any time.
#pragma once

#include "guest/types.h"

namespace platform {

inline constexpr u32 pad_limit = 4;

inline constexpr u32 pad_inputs = 16;  // in the order of app::PadInput

struct Pad {
    u8 inputs[pad_inputs];                 // how far each is pressed, 0..255
    bool are_new[pad_inputs];              // buttons that were pressed since the last reading
    s16 left_x, left_y, right_x, right_y;  // right and up are positive
};

/// Whether there is a pad at this place. It keeps its place until it is pulled out.
bool has_pad(u32 place);

/// Reads a pad; false when there is none. Buttons that were pressed since the last reading count as held, however short
/// that was.
bool read_pad(u32 place, Pad& pad);

/// Whether a button of any pad was pressed since the last reading.
bool a_button_is_new();

/// Sets the speeds of a pad's motors, the heavy one first, until the next call. False when it cannot rumble.
bool rumble_pad(u32 place, u16 heavy, u16 light);

/// Lets go of the pads when the program ends; one that rumbled would go on.
void release_pads();

}  // namespace platform
