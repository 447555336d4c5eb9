// Directional pad and stick do the same in menus.
#include "title/menus/menu_input.h"

#include "title/input/active_pad.h"
#include "title/input/pad_port.h"

namespace title {

// Turns the presses of one pad into menu directions and two buttons, and reports nothing pressed
// if the pad or its controls are null.
MenuInput menu_input_read(Ptr<InputDevice> pad) {
    if (!pad || !pad->controls) {
        return {};
    }
    const auto press = [&](Ptr<PadControl> control) { return pad->controls[*control].press; };
    // Axis presses carry a sign: vertical 1 means up, horizontal 1 means right, and -1 the
    // opposite.
    const s16 vertical = press(menu_vertical_control), horizontal = press(menu_horizontal_control);
    return {
        .up = press(menu_up_control) || vertical == 1,
        .down = press(menu_down_control) || vertical == -1,
        .left = press(menu_left_control) || horizontal == -1,
        .right = press(menu_right_control) || horizontal == 1,
        .confirm = press(confirm_control) != 0,
        .back = press(back_control) != 0,
    };
}

}  // namespace title
