// In the menus it is their own pad that rumbles.
#include "title/input/pad_feedback.h"

#include "title/input/active_pad.h"
#include "title/input/controller_mapping.h"
#include "title/input/pad_port.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"

namespace title {

// Sends rumble requests and stops to the pad in use, which is chosen anew at each call:
// frontend_pad in the frontend level, otherwise active_pad.
static Ptr<InputDevice> pad_in_use() {
    return *current_level == Level::frontend ? *frontend_pad : *active_pad;
}

GUEST_FUNCTION(sub_0002EBF0, pad_feedback_request);
void pad_feedback_request(u32 channel, f32 strength, f32 duration) {
    const Ptr<InputDevice> pad = pad_in_use();
    if (player_options->has_vibration && pad && pad->flags & InputDevice::is_connected) {
        controller_set_channel(pad, channel, strength, duration);
    }
}

GUEST_FUNCTION(sub_0002EC50, pad_feedback_stop);
// Does not ask for the vibration option, so a running rumble can be stopped even after the option
// was switched off.
void pad_feedback_stop() {
    controller_stop_channels(pad_in_use());
}

}  // namespace title
