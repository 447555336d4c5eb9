// Answers the game's controller calls from the PC's pads, keyboard and mouse, and passes rumble back.
#pragma once

#include <atomic>

#include "app/pad_state.h"
#include "guest/guest.h"

namespace hle {

enum XInputResult : u32 {
    xinput_success = 0,
    xinput_invalid_handle = 6,
    xinput_pending = 997,
    xinput_not_connected = 1167,
};

/// The ports that have a device of one type, a bit for each.
struct DeviceType {
    u32 connected;
    u32 changed;   // since the title last asked
    u32 previous;  // connected when it did
};

inline constexpr Ptr<DeviceType> gamepad_type{0x1F422C};

#pragma pack(push, 1)
struct PadReport {
    u32 packet;  // counts the changes of the state
    app::PadState state;
};
static_assert(sizeof(PadReport) == 22);

struct PadCapabilities {
    u8 type;  // 1: an ordinary pad
    u8 unknown_1[3];
    app::PadState inputs;  // has all bits of what the pad can report
    u16 left_motor, right_motor;
};
static_assert(sizeof(PadCapabilities) == 26);

struct PadFeedback {
    u32 status;
    u32 event;  // signalled when the request is done
    u8 unknown_8[58];
    u16 left_motor, right_motor;  // speeds
};
static_assert(sizeof(PadFeedback) == 70);
#pragma pack(pop)

/// Starts the host pads, clears the port bits of all device types and starts the port poller once.
void xinput_devices_init(u32 count, Ptr<void> table);

/// Second entry of the input-device initialisation, which the pad layer calls; runs xinput_devices_init.
u32 xinput_devices_init_entry(u32 unused_1, u32 unused_2);

/// Returns the bits of the ports to which a device of this type is connected.
u32 xinput_get_devices(Ptr<DeviceType> type);

/// Stores the ports plugged in and pulled out since the last call and returns non-zero when there are any.
u32 xinput_get_device_changes(Ptr<DeviceType> type, u32& insertions, u32& removals);

/// Opens the gamepad on a port and returns its handle, or 0 when that is not possible.
u32 xinput_open(Ptr<DeviceType> type, u32 port, u32 slot, Ptr<void> polling);

/// Closes a pad handle; an invalid handle is ignored.
void xinput_close(u32 handle);

/// Tells what a connected pad has; returns an XInputResult.
u32 xinput_get_capabilities(u32 handle, Ptr<PadCapabilities> capabilities);

/// Reads the mapped state of the host pad or keyboard; returns an XInputResult.
u32 xinput_get_state(u32 handle, Ptr<PadReport> report);

/// What the title was told last of the pad that it obeys.
app::PadState xinput_last_state();

/// Sends the rumble speeds to the host pad, completes the request at once and returns xinput_pending.
u32 xinput_set_rumble(u32 handle, Ptr<PadFeedback> feedback);

/// Brings the port bits up to date; the port poller calls it every 250 ms.
void update_ports();

/// Set when the port poller runs. Tests set it to keep it away.
inline std::atomic<bool> port_poller_started = false;

}  // namespace hle
