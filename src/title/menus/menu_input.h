// What the player presses in a menu.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// True only in the frame in which the player presses the button, or pushes the stick.
struct MenuInput {
    bool up, down, left, right;
    bool confirm, back;
};

/// Reads the menu buttons of a pad; nothing is pressed on one that is not there.
MenuInput menu_input_read(Ptr<InputDevice> pad);

}  // namespace title
