// Reads the four controller ports once per frame, turns their state into the controls of the game and drives the rumble
// motors.
#pragma once

#include "guest/guest.h"
#include "hle/input/xinput_calls.h"
#include "title/records.h"

namespace title {

/// One stick axis or button with its value, edge and repeat.
struct InputControl {
    f32 value;      // -1 to 1 for sticks, 0 to 1 for buttons
    u32 axis;       // 1 of the two x axes, 2 of the two y axes, else 0
    f32 dead_zone;  // smaller values count as 0
    f32 press_threshold;
    s16 press;            // 1: pressed in this frame; -1: an axis went below its negative threshold; 0: neither
    s16 is_double_press;  // this press came before repeat_deadline
    f32 repeat_deadline;  // frame time
};
static_assert(sizeof(InputControl) == 24);

/// A controller as the game reads it, with an array of InputControl.
struct InputDevice {
    u32 flags;          // bit 0: a pad is connected
    u32 type;           // 3 and 4 are no pads and get no port
    u32 port;           // 0 to 3
    u32 control_count;  // 22
    /// Left stick x, y; right stick x, y; start; back; white; left trigger; black; right trigger; up; down; left;
    /// right; A; B; Y; X; left stick; right stick; two that are not set.
    Ptr<InputControl> controls;
    u32 channel_count;  // 1
    Ptr<RumbleChannel> rumble_channels;
    u32 recording_capacity;  // bytes
    u32 recording_offset;    // of the next word to write or play
    Ptr<u8> recording;       // for each frame a mask of the controls that are not 0, then their values
    Ptr<PadPort> pad;        // null when another device has claimed the port
};
static_assert(sizeof(InputDevice) == 44);

/// State of one of the four controller ports.
struct PadPort {
    enum Button : u16 {
        up = 0x1,
        down = 0x2,
        left = 0x4,
        right = 0x8,
        start = 0x10,
        back = 0x20,
        left_stick = 0x40,
        right_stick = 0x80,
    };

    u16 buttons;
    u8 pressures[8];  // A, B, X, Y, black, white, left trigger, right trigger; less than 32 is stored as 0
    s16 left_x;
    s16 left_y;
    s16 right_x;
    s16 right_y;
    u8 unknown_18[74];
    hle::PadCapabilities capabilities;
    u32 handle;       // of the open pad, 0 without one
    u32 is_inserted;  // in this frame
    u32 is_removed;   // in this frame
    u32 is_claimed;   // by an InputDevice, for good
};
static_assert(sizeof(PadPort) == 136);

/// Rumble of a controller with its time.
struct RumbleChannel {
    u8 unknown_0[4];
    bool is_endless;  // does not stop after its duration
    f32 strength;     // 0 to 1; 0: off
    f32 duration;     // seconds
    f32 start_time;   // frame time
};
static_assert(sizeof(RumbleChannel) == 20);

inline constexpr Ptr<hle::PadReport> pad_reports{0x369628};  // 4 entries
inline constexpr Ptr<PadPort> pad_ports{0x369680};           // 4 entries
inline constexpr Ptr<bool> pads_are_ready{0x3698A0};

inline constexpr Ptr<const f32> full_motor_speed{0x20F01C};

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
