// Turns raw pad state into shaped stick and button values with presses and repeats, and times the rumble.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Opens the pads on the first call and counts every call.
void controller_mapping_start();

/// Creates the controller record of a pad port and binds it to the port; null when memory is short.
Ptr<InputDevice> controller_create(u32 type, u32 port);

/// Per-frame update: reads or plays back the controls, shapes dead zones, finds presses and ends timed-out channels.
void controller_update(Ptr<InputDevice> controller);

/// Starts a feedback channel (rumble) with a strength and a duration; an unknown channel is ignored.
void controller_set_channel(Ptr<InputDevice> controller, u32 channel, f32 strength, f32 duration);

/// Stops every feedback channel of a controller; a null controller does nothing.
void controller_stop_channels(Ptr<InputDevice> controller);

inline constexpr Ptr<const f32> double_press_time{0x31CF80};  // seconds in which a second press counts as a double one

}  // namespace title
