// Turns raw pad state into shaped stick and button values with presses and repeats, and times the rumble.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// 256 entries; of the device that is updated, as they were in the last frame.
inline constexpr Ptr<InputControl> previous_controls{0x372498};

inline constexpr Ptr<u32> controller_use_count{0x373C98};  // calls of controller_mapping_start

inline constexpr Ptr<const f32> double_press_time{0x31CF80};  // seconds in which a second press counts as a double one

/// Opens the pads on the first call and counts every call.
inline constexpr Original<void()> controller_mapping_start{0x0017CE10};

/// Creates the controller record of a pad port and binds it to the port.
inline constexpr Original<Ptr<InputDevice>(u32 type, u32 port)> controller_create{0x0017CE30};

/// Starts a feedback channel (rumble) with a strength and a duration; an unknown channel is ignored.
inline constexpr Original<void(Ptr<InputDevice> controller, u32 channel, f32 strength, f32 duration)>
    controller_set_channel{0x0017CE60};

/// Stops every feedback channel of a controller; a null controller does nothing.
inline constexpr Original<void(Ptr<InputDevice> controller)> controller_stop_channels{0x0017CEC0};

/// Per-frame update: reads or plays back the controls, shapes dead zones, finds presses and ends timed-out channels.
inline constexpr Original<void(Ptr<InputDevice> controller)> controller_update{0x0017CF00};

}  // namespace title
