// Lets the player say which button of the pad each input of the game reads.
#pragma once

#include "app/pad_state.h"
#include "guest/types.h"

namespace app {

/// The inputs' names in the settings file.
inline constexpr const char* pad_input_names[PadInputCount] = {"A",     "B",    "X",      "Y",     "Black", "White",
                                                               "LT",    "RT",   "Up",     "Down",  "Left",  "Right",
                                                               "Start", "Back", "LThumb", "RThumb"};

/// An input's name for the player.
const char* pad_input_label(u32 input);

/// The button that an input reads.
u32 pad_map_get(u32 input);

/// Lets an input read a button. With `swap`, inputs that read it until now take the input's old button.
void pad_map_set(u32 input, u32 button, bool swap);

/// Lets every input read its own button.
void pad_map_reset();

/// Begins to wait for the player to press and release a button of the first pad.
void pad_capture_start();

/// Shows the pad to the wait. While this returns true the pad is not the game's.
bool pad_capture_feed(const PadState& pad);

/// 0 while the wait lasts, then once 1 with the button, or -1 when it was cancelled: by Escape, by holding B, or after
/// ten seconds without a press.
s32 pad_capture_result(u32& button);

}  // namespace app
