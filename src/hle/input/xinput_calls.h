// Answers the game's controller calls from the PC's pads, keyboard and mouse, and passes rumble back.
#pragma once

#include "guest/guest.h"

namespace hle {

/// Starts the host pads, clears the port bits of all device types and starts the port poller once.
inline constexpr Original<void(u32 count, Ptr<void> table), Stdcall> xinput_devices_init{0x001F4543};

/// Opens the gamepad on a port and returns its handle, or 0 when that is not possible.
inline constexpr Original<u32(Ptr<void> device_type, u32 port, u32 slot, Ptr<void> polling), Stdcall> xinput_open{
    0x001F4FE2};

/// Closes a pad handle; an invalid handle is ignored.
inline constexpr Original<void(u32 handle), Stdcall> xinput_close{0x001F5038};

/// Writes the 26-byte capabilities record of a connected pad and returns 0, 1167 or 6.
inline constexpr Original<u32(u32 handle, Ptr<void> capabilities), Stdcall> xinput_get_capabilities{0x001F5044};

/// Writes the mapped state of the host pad or keyboard as a 22-byte record and returns 0, 1167 or 6.
inline constexpr Original<u32(u32 handle, Ptr<void> state), Stdcall> xinput_get_state{0x001F521C};

/// Sends the rumble speeds to the host pad, completes the request at once and returns 997.
inline constexpr Original<u32(u32 handle, Ptr<void> feedback), Stdcall> xinput_set_rumble{0x001F528F};

/// Second entry of the input-device initialisation, which the pad layer calls; runs xinput_devices_init.
inline constexpr Original<u32(u32 unused_1, u32 unused_2), Stdcall> xinput_devices_init_entry{0x001F52E4};

/// Returns the bits of the ports to which a device of this type is connected.
inline constexpr Original<u32(Ptr<void> device_type), Stdcall> xinput_get_devices{0x001F52E9};

/// Stores the ports plugged in and pulled out since the last call and returns non-zero when there are any.
inline constexpr Original<u32(Ptr<void> device_type, u32& insertions, u32& removals), Stdcall>
    xinput_get_device_changes{0x001F530B};

}  // namespace hle
