// The player's own buttons and sticks go on to work, except for a stick that the tool pushes.
#include "extras/trainer/trainer_pad.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <iterator>

#include "app/input_clock.h"
#include "extras/trainer/trainer_block.h"

namespace extras {

// A press outlives the call that notices it: end is kept between calls, and until then each state
// gets the tool's input added. A new press sets end afresh from now, so 200 ms asked for while 500
// ms remain leaves 200. Buttons and sticks are read from the block each time, so changes during a
// press count at once.
void trainer_press(app::PadState& pad) {
    static std::chrono::nanoseconds end{};
    const TrainerBlock* const block = trainer_block;
    if (!block) {
        return;
    }
    const std::chrono::nanoseconds now = app::input_time();
    const u8(&analog)[8] = block->pressed_analog;
    if (trainer_asks(block->press)) {
        end = now + std::chrono::milliseconds(block->press_duration);
        std::fprintf(stderr, "[TRAINER] input %04X analog %02X%02X%02X%02X%02X%02X%02X%02X for %u ms\n",
                     block->pressed_buttons, analog[0], analog[1], analog[2], analog[3], analog[4], analog[5],
                     analog[6], analog[7], block->press_duration);
    }
    if (now >= end) {
        return;
    }
    pad.buttons |= block->pressed_buttons;
    for (u32 i = 0; i < std::size(analog); ++i) {
        // The stronger push wins: 80 from the player and 200 from the tool give 200.
        pad.analog[i] = std::max(pad.analog[i], analog[i]);
    }
    constexpr app::PadStick centred{};
    pad.left = block->left == centred ? pad.left : block->left;
    pad.right = block->right == centred ? pad.right : block->right;
}

}  // namespace extras
