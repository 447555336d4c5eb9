// Reads the four controller ports once per frame, turns their state into the controls of the game and drives the rumble
// motors.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Clears the four port records and opens the connected pads; returns 0.
inline constexpr Original<u32()> pad_port_open_all{0x00167830};

/// Notes pads plugged in and removed and reads the state of the open ones.
inline constexpr Original<void()> pad_port_poll{0x001678D0};

/// Sets both rumble motors of a port, 0 to 1 each, and waits until the request is done.
inline constexpr Original<void(Ptr<PadPort> port, f32 left, f32 right), Registers<ESI>> pad_port_set_rumble{0x001679F0};

/// Initialises the input devices and opens the connected pads; called once.
inline constexpr Original<void()> pad_port_start{0x00167AD0};

/// Claims the device's port and creates its 22 controls.
inline constexpr Original<void(Ptr<InputDevice> device)> pad_device_bind{0x00167AF0};

/// Polls all pad ports; frame end calls it once per frame.
inline constexpr Original<void()> pad_port_poll_frame{0x00167C60};

/// Converts the port's last state into the device's controls.
inline constexpr Original<void(Ptr<InputDevice> device)> pad_device_read{0x00167C70};

/// Sets both motors of the device's pad to one strength; the channel is not read.
inline constexpr Original<void(Ptr<InputDevice> device, u32 channel, f32 strength)> pad_device_set_rumble{0x00167E70};

/// Stops both motors of the device's pad.
inline constexpr Original<void(Ptr<InputDevice> device)> pad_device_stop_rumble{0x00167EA0};

}  // namespace title
