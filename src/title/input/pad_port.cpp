// A pad is open as long as it is plugged in. Whoever claims its port reads from the port's last state.
#include "title/input/pad_port.h"

#include <algorithm>
#include <cstring>

#include "hle/system_calls.h"
#include "title/system/heap.h"

namespace title {

namespace {

// Keeps the last state of each port in pad_ports and lets input devices read from there. Polling
// does nothing until pads_are_ready is set, which pad_port_start does last; after that each poll
// closes, opens and reads pads. pad_device_bind ties a device to a port, and pad_device_read then
// turns the stored state into control values without asking the system. Rumble goes the other way,
// from the device through its port to the motors.
constexpr u32 port_count = pad_ports.size();

constexpr struct {
    PadControl control;
    PadPort::Button button;
} button_controls[] = {
    {PadControl::start, PadPort::start},
    {PadControl::back, PadPort::back},
    {PadControl::up, PadPort::up},
    {PadControl::down, PadPort::down},
    {PadControl::left, PadPort::left},
    {PadControl::right, PadPort::right},
    {PadControl::left_stick, PadPort::left_stick},
    {PadControl::right_stick, PadPort::right_stick},
};

// The two enums order their members differently, x and y for instance, so the pairs are written
// out and not reckoned from an index.
constexpr struct {
    PadControl control;
    PadPort::Pressure source;
} pressure_controls[] = {
    {PadControl::white, PadPort::white}, {PadControl::left_trigger, PadPort::left_trigger},
    {PadControl::black, PadPort::black}, {PadControl::right_trigger, PadPort::right_trigger},
    {PadControl::a, PadPort::a},         {PadControl::b, PadPort::b},
    {PadControl::y, PadPort::y},         {PadControl::x, PadPort::x},
};

/// Keyboards and the like have no port.
bool is_pad(Ptr<InputDevice> device) {
    return device->type != 3 && device->type != 4;
}

// Changes the connection bit alone, so the recording flags survive. The device must have a port.
void note_connection(InputDevice& device) {
    const u32 others = device.flags & ~u32{InputDevice::is_connected};
    device.flags = device.pad->handle ? others | InputDevice::is_connected : others;
}

void open_pad(u32 port) {
    PadPort& pad = pad_ports[port];
    pad.handle = hle::xinput_open(hle::gamepad_type, port, 0, nullptr);
    if (pad.handle) {
        hle::xinput_get_capabilities(pad.handle, Ptr<hle::PadCapabilities>::of(pad.capabilities));
    }
}

// A handle of 0 marks the port as empty. The claim stays, so the same device goes on with the next
// pad plugged in here.
void close_pad(PadPort& pad) {
    if (pad.handle) {
        hle::xinput_close(pad.handle);
    }
    pad.handle = 0;
    std::ranges::fill(pad.unknown_88, u16{0});
}

constexpr Array<hle::PadReport, 4> pad_reports{0x369628};

void read_pad(u32 port) {
    constexpr u8 least_pressure = 32;
    PadPort& pad = pad_ports[port];
    hle::xinput_get_state(pad.handle, pad_reports + port);
    const auto& state = pad_reports[port].state;
    pad.buttons = state.buttons;
    // Weak pressure is cut off but the rest is not rescaled: 31 becomes 0 and 32 stays 32.
    std::ranges::transform(state.analog, pad.pressures, [](u8 raw) { return raw < least_pressure ? u8{0} : raw; });
    pad.left_x = state.left.x;
    pad.left_y = state.left.y;
    pad.right_x = state.right.x;
    pad.right_y = state.right.y;
}

}  // namespace

GUEST_FUNCTION(sub_00167AD0, pad_port_start);
void pad_port_start() {
    hle::xinput_devices_init_entry(0, 0);
    pad_port_open_all();
    pad_port_poll();
    *pads_are_ready = true;
}

GUEST_FUNCTION(sub_00167830, pad_port_open_all);
u32 pad_port_open_all() {
    const u32 connected = hle::xinput_get_devices(hle::gamepad_type);
    for (u32 port = 0; port < port_count; ++port) {
        // Cleared first, because open_pad writes the handle and capabilities into this record.
        pad_reports[port] = {};
        pad_ports[port] = {};
        // One bit for each port: a mask of 5 opens ports 0 and 2.
        if (connected & 1u << port) {
            open_pad(port);
        }
    }
    return 0;
}

GUEST_FUNCTION(sub_001678D0, pad_port_poll);
void pad_port_poll() {
    if (!*pads_are_ready) {
        return;
    }
    u32 insertions = 0, removals = 0;
    hle::xinput_get_device_changes(hle::gamepad_type, insertions, removals);
    for (u32 port = 0; port < port_count; ++port) {
        PadPort& pad = pad_ports[port];
        // Removal goes before insertion, so that when both are reported in one poll the old handle
        // is closed before the new one takes its place. A pad opened here is also read in the same
        // poll.
        pad.is_removed = removals >> port & 1;
        if (pad.is_removed) {
            close_pad(pad);
        }
        pad.is_inserted = insertions >> port & 1;
        if (pad.is_inserted) {
            open_pad(port);
        }
        if (pad.handle) {
            read_pad(port);
        }
    }
}

GUEST_FUNCTION(sub_00167C60, pad_port_poll_frame);
void pad_port_poll_frame() {
    pad_port_poll();
}

GUEST_FUNCTION(sub_00167AF0, pad_device_bind);
void pad_device_bind(Ptr<InputDevice> device) {
    if (!is_pad(device)) {
        return;
    }
    const Ptr<PadPort> port = pad_ports + device->port;
    // Set before the checks, so each early return below leaves the device without a port.
    device->pad = nullptr;
    if (device->port >= port_count || port->is_claimed) {
        return;
    }
    device->controls = heap_new<InputControl>(PadControl::count);
    device->rumble_channels = heap_new<RumbleChannel>();
    // The port is claimed only after this check, so a lack of memory leaves it free for another
    // device.
    if (!device->controls || !device->rumble_channels) {
        return;
    }
    port->is_claimed = true;
    device->pad = port;
    device->control_count = PadControl::count;
    device->channel_count = 1;
    note_connection(*device);

    constexpr Number dead_zone{0x1FAC38, 0.1}, stick_dead_zone{0x1FB5FC, 0.3};
    constexpr Number press_threshold{0x1FB5F0, 0.75}, face_button_threshold{0x1FAC38, 0.1};
    for (u32 i = 0; i < PadControl::count; ++i) {
        // Relies on the enum's order: the four stick axes come first, and a, b, y and x stand
        // together.
        const bool is_stick = i <= PadControl::right_stick_y;
        const bool is_face_button = i >= PadControl::a && i <= PadControl::x;
        InputControl& control = device->controls[i];
        control.axis = is_stick ? i % 2 + 1 : 0;
        control.dead_zone = is_stick ? f64{stick_dead_zone} : f64{dead_zone};
        // Compared with the value after the dead zone is taken off. A face button at 49 of 255 is
        // 0.192, shaped to 0.102, and counts as pressed; at 48 it does not.
        control.press_threshold = is_face_button ? f64{face_button_threshold} : f64{press_threshold};
    }
}

GUEST_FUNCTION(sub_00167C70, pad_device_read);
void pad_device_read(Ptr<InputDevice> device) {
    constexpr Number byte_unit{0x201B88, 1 / 255.0};
    // Without a port the controls keep the zeros that controller_update has just written.
    if (!is_pad(device) || !device->pad) {
        return;
    }
    constexpr Number stick_unit{0x20D404, 0.00003051851};
    const PadPort& pad = *device->pad;
    const Ptr<InputControl> controls = device->controls;
    note_connection(*device);

    // The unit is about 1 / 32767, so full deflection gives about 1. The slight excess at -32768
    // goes when the stick is shaped.
    controls[PadControl::left_stick_x].value = pad.left_x * stick_unit;
    controls[PadControl::left_stick_y].value = pad.left_y * stick_unit;
    controls[PadControl::right_stick_x].value = pad.right_x * stick_unit;
    controls[PadControl::right_stick_y].value = pad.right_y * stick_unit;
    for (const auto& [control, button] : button_controls) {
        controls[control].value = pad.buttons & button ? 1 : 0;
    }
    for (const auto& [control, source] : pressure_controls) {
        controls[control].value = pad.pressures[source] * byte_unit;
    }
}

GUEST_FUNCTION(sub_00167E70, pad_device_set_rumble);
void pad_device_set_rumble(Ptr<InputDevice> device, u32, f32 strength) {
    constexpr Number strength_scale{0x1FAC10, 50};
    // The scaled speed is capped at 1 further on, so 0.01 runs the motors at about half speed and
    // anything above 0.02 at full speed.
    const f32 speed = strength * strength_scale;
    pad_port_set_rumble(device->pad, speed, speed);
}

GUEST_FUNCTION(sub_00167EA0, pad_device_stop_rumble);
void pad_device_stop_rumble(Ptr<InputDevice> device) {
    pad_port_set_rumble(device->pad, 0, 0);
}

GUEST_REGISTERS(sub_001679F0, pad_port_set_rumble, ESI);
void pad_port_set_rumble(Ptr<PadPort> port, f32 left, f32 right) {
    if (!port || !port->handle) {
        return;
    }
    // Maps 0 to 1 onto 0 to 65535; negative strengths give 0 and larger ones full speed.
    const auto motor_speed = [](f32 strength) {
        constexpr Number full_motor_speed{0x20F01C, 65535};
        return static_cast<u16>(strength > 0 ? std::min(strength, 1.0f) * full_motor_speed : 0);
    };
    const GuestLocal<hle::PadFeedback> request;
    request->event = hle::sdk_event_create();
    request->left_motor = motor_speed(left);
    request->right_motor = motor_speed(right);
    // The request and its event last only as long as this call, so a pending request must be
    // waited for before the event is closed.
    if (hle::xinput_set_rumble(port->handle, request) == hle::xinput_pending) {
        constexpr u32 for_ever = 0xFFFFFFFF;
        hle::sdk_object_wait(request->event, for_ever);
    }
    hle::sdk_handle_close(request->event);
}

}  // namespace title
