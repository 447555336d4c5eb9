// Reads the four controller ports once per frame, turns their state into the controls of the game and drives the rumble
// motors.
#pragma once

#include "guest/guest.h"
#include "hle/input/xinput_calls.h"
#include "title/records.h"

namespace title {

namespace PadControls {
/// In the order in which a pad has them. Two more are never set.
enum PadControl : u32 {
    left_stick_x,
    left_stick_y,
    right_stick_x,
    right_stick_y,
    start,
    back,
    white,
    left_trigger,
    black,
    right_trigger,
    up,
    down,
    left,
    right,
    a,
    b,
    y,
    x,
    left_stick,  // pressed like a button
    right_stick,
    count = 22
};
}  // namespace PadControls
using PadControls::PadControl;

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
    enum Flag : u32 { is_connected = 1, plays_recording = 2, records = 4 };

    u32 flags;
    u32 type;                    // 3 and 4 are no pads and get no port
    u32 port;                    // 0 to 3
    u32 control_count;           // PadControl::count
    Ptr<InputControl> controls;  // by PadControl
    u32 channel_count;           // 1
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

    enum Pressure { a, b, x, y, black, white, left_trigger, right_trigger, pressure_count };

    u16 buttons;
    u8 pressures[pressure_count];  // less than 32 is stored as 0
    s16 left_x;
    s16 left_y;
    s16 right_x;
    s16 right_y;
    u8 unknown_18[70];
    u16 unknown_88[2];  // cleared when the pad is pulled out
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
    b8 is_endless;   // does not stop after its duration
    f32 strength;    // 0 to 1; 0: off
    f32 duration;    // seconds
    f32 start_time;  // frame time
};
static_assert(sizeof(RumbleChannel) == 20);

/// Initialises the input devices and opens the connected pads; called once.
void pad_port_start();

/// Forgets what was known of the ports and opens the connected pads; returns 0.
u32 pad_port_open_all();

/// Notes pads plugged in and removed and reads the state of the open ones.
void pad_port_poll();

/// The same; frame end calls it once per frame.
void pad_port_poll_frame();

/// Claims the device's port and creates its controls. The port stays without them when another device has it.
void pad_device_bind(Ptr<InputDevice> device);

/// Converts the port's last state into the device's controls.
void pad_device_read(Ptr<InputDevice> device);

/// Sets both motors of the device's pad to one strength; the channel is not read.
void pad_device_set_rumble(Ptr<InputDevice> device, u32 channel, f32 strength);

/// Stops both motors of the device's pad.
void pad_device_stop_rumble(Ptr<InputDevice> device);

/// Sets both rumble motors of a port, 0 to 1 each, and waits until the request is done.
void pad_port_set_rumble(Ptr<PadPort> port, f32 left, f32 right);

inline constexpr Array<PadPort, 4> pad_ports{0x369680};
inline constexpr Ptr<b8> pads_are_ready{0x3698A0};

}  // namespace title
