// The console's controller library on the pads of the PC.
#include "hle/input/xinput_calls.h"

#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <mutex>
#include <thread>

#include "app/host_pads.h"
#include "app/keyboard_mouse.h"
#include "app/menu_input.h"
#include "app/menu_state.h"
#include "app/pad_bindings.h"
#include "app/pad_mapping.h"
#include "hle/extras.h"
#include "hle/input/pad_trace.h"
#include "kernel/dispatcher.h"

namespace hle {

namespace {

// Gives the title handles to four controller ports and answers its reads from the host. A poller
// thread compares the ports with the host every 250 ms and collects changes in gamepad_type, where
// the title fetches them. A read goes from xinput_get_state through read_open_pad to read_port,
// which maps the host's state and adjusts the sticks. One mutex guards the open pads, the port
// bits and the last state. It is not recursive, so functions that take it must not be called with
// it held.
constexpr u32 port_count = 4;

struct OpenPad {
    bool is_open;
    u32 port;
    u32 packet;
    app::PadState state;  // the last one that was told
};

// Handles are made from the index in open_pads: index 2 is 0x5ADE0030. None of them is 0, which
// xinput_open returns for a failure.
constexpr u32 first_handle = 0x5ADE0010;
constexpr u32 handle_step = 16;

std::mutex mutex;  // guards the port bits and what follows
OpenPad open_pads[32];
app::PadState last_state;  // of the leading port

/// The open pad behind a handle, or null.
OpenPad* find_pad(u32 handle) {
    // A handle below the first wraps to a huge offset, so the one index test refuses it as well.
    const u32 offset = handle - first_handle;
    const u32 index = offset / handle_step;
    return offset % handle_step == 0 && index < std::size(open_pads) && open_pads[index].is_open ? &open_pads[index]
                                                                                                 : nullptr;
}

/// Whether somebody plays on a port. The keyboard steps in for a missing pad that leads.
bool is_played(u32 port, bool has_pad) {
    if (port == 0) {
        app::note_first_pad(has_pad);
    }
    return has_pad || (port == leading_port() && app::keyboard_steps_in());
}

/// Notes which ports have a pad. To be called with the lock.
void set_ports(u32 connected) {
    if (connected != gamepad_type->connected) {
        std::fprintf(stderr, "[INPUT] controller ports now %X (was %X)\n", connected, gamepad_type->connected);
        // Changes are added up and not cancelled, so a pad that leaves and returns between two
        // questions of the title still shows as changed.
        gamepad_type->changed |= connected ^ gamepad_type->connected;
        gamepad_type->connected = connected;
    }
}

// Unset or empty means 0.65. Text that is no number, or a value outside 0.05 to 1, gives 1, which
// turns the compensation off.
f32 stick_range() {
    const char* const value = std::getenv("RECOMP_STICK_RANGE");
    if (!value || !*value) {
        return 0.65f;
    }
    const f32 range = std::strtof(value, nullptr);
    return range > 0.05f && range <= 1 ? range : 1;
}

/// Makes up for the short way of the console's sticks: a tilt of RECOMP_STICK_RANGE (0.65) is already a full one.
void stick_compensate(app::PadStick& stick) {
    static const f32 range = stick_range();
    const f32 x = static_cast<f32>(stick.x) / 32767, y = static_cast<f32>(stick.y) / 32767;
    const f32 tilt = std::hypot(x, y);
    if (range < 1 && tilt > 0) {
        // Both axes get the same factor, so the direction stays. At a range of 0.65 a tilt of 0.5
        // grows to about 0.77, while 0.8 is held at 1 by the second limit. A diagonal beyond 1 is
        // drawn back to 1.
        const f32 scale = std::min(1 / range, 1 / tilt);
        stick = app::stick_at(x * scale, y * scale);
    }
}

/// What the game is to see of a port; false when nobody plays there.
bool read_port(u32 port, app::PadState& state) {
    if (!is_played(port, app::read_pad(port, state) == app::PadSuccess)) {
        return false;
    }
    // The title sees a pad at rest and not a missing one while the menu is open, because the port
    // still counts as played.
    if (app::menu_is_open) {
        state = {};
    }
    // Kept from before the mapping: the last steps need what the player really pressed, not what
    // the title is to see.
    app::PadState host_state = state;
    lead_by_used_pad(port, state);
    // Asked only after lead_by_used_pad, so that a new leader would already count in this read.
    const bool leads = port == leading_port();
    if (leads) {
        note_game_state();
    }
    app::map_pad(leads, state);
    stick_compensate(state.left);
    stick_compensate(state.right);
    if (leads) {
        change_leading_pad(state, host_state);
        if (app::pad_capture_feed(host_state)) {
            state = {};
        }
    }
    return true;
}

u32 read_open_pad(u32 handle, PadReport& report) {
    const std::lock_guard lock(mutex);
    OpenPad* const pad = find_pad(handle);
    if (!pad) {
        return xinput_invalid_handle;
    }
    app::PadState state;
    if (!read_port(pad->port, state)) {
        // A title that gives up the pad now waits for another one, however soon it comes.
        set_ports(gamepad_type->connected & ~(1u << pad->port));
        return xinput_not_connected;
    }
    // The packet number rises only with a change, so a title can skip equal states. A pad opened
    // anew starts with packet 0 and a state at rest; if the first read finds it at rest, the
    // number stays 0.
    if (state != pad->state) {
        pad->state = state;
        ++pad->packet;
    }
    if (pad->port == leading_port()) {
        last_state = state;
    }
    report = {pad->packet, state};
    return xinput_success;
}

// Takes the lock through xinput_last_state, so it must not be called by code that holds it.
void read_last_state(u16& buttons, u8& a, u8& b) {
    const app::PadState pad = xinput_last_state();
    buttons = pad.buttons;
    a = pad.analog[app::PadA];
    b = pad.analog[app::PadB];
}

void start_port_poller() {
    // The exchange lets only the first caller start the thread, even when two come at once. The
    // thread sleeps before its first look and runs until the process ends.
    if (!port_poller_started.exchange(true)) {
        std::thread([] {
            for (;;) {
                std::this_thread::sleep_for(std::chrono::milliseconds(250));
                update_ports();
            }
        }).detach();
    }
}

}  // namespace

void update_ports() {
    u32 connected = 0;
    for (u32 port = 0; port < port_count; ++port) {
        // Bit n stands for port n, so ports 0 and 2 give 5. The host is asked before the lock is
        // taken, which keeps title calls from waiting for it.
        connected |= u32{is_played(port, app::pad_is_connected(port))} << port;
    }
    const std::lock_guard lock(mutex);
    set_ports(connected);
}

GUEST_STDCALL(sub_001F4543, xinput_devices_init);
void xinput_devices_init(u32, Ptr<void>) {
    struct TypeEntry {
        u32 unknown_0;
        Ptr<DeviceType> type;
    };
    constexpr Ptr<Ptr<TypeEntry>> other_types{0x1F4204};

    // The host pads have to run before the poller asks for them.
    app::start_pads();
    app::read_game_pad = read_last_state;
    {
        const std::lock_guard lock(mutex);
        for (const u32 i : {0, 1}) {
            if (other_types[i] && other_types[i]->type) {
                *other_types[i]->type = {};
            }
        }
        *gamepad_type = {};
    }
    start_port_poller();
}

GUEST_STDCALL(sub_001F52E4, xinput_devices_init_entry);
u32 xinput_devices_init_entry(u32, u32) {
    xinput_devices_init(0, nullptr);
    return 0;
}

GUEST_STDCALL(sub_001F52E9, xinput_get_devices);
u32 xinput_get_devices(Ptr<DeviceType> type) {
    const std::lock_guard lock(mutex);
    // These ports are known now: they are no changes later.
    type->changed = 0;
    // Remembers what the title now knows; xinput_get_device_changes finds removals by it.
    type->previous = type->connected;
    trace_pads("XGetDevices(type %08X) = %08X\n", type.address, type->connected);
    return type->connected;
}

GUEST_STDCALL(sub_001F530B, xinput_get_device_changes);
u32 xinput_get_device_changes(Ptr<DeviceType> type, u32& insertions, u32& removals) {
    const std::lock_guard lock(mutex);
    // A pad that was pulled out and put back is both.
    insertions = type->changed & type->connected;
    // Say ports 0 and 1 were known (3) and port 1 went and came back: changed is 2 and connected
    // is 3 again, so both results are 2. A pad that came and went in between was never known, and
    // gives neither.
    removals = type->changed & type->previous;
    type->changed = 0;
    type->previous = type->connected;
    if (insertions | removals) {
        trace_pads("XGetDeviceChanges(type %08X): insertions %08X removals %08X\n", type.address, insertions, removals);
    }
    return (insertions | removals) != 0;
}

GUEST_STDCALL(sub_001F4FE2, xinput_open);
u32 xinput_open(Ptr<DeviceType> type, u32 port, u32 slot, Ptr<void>) {
    const std::lock_guard lock(mutex);
    u32 handle = 0;
    if (type == gamepad_type && port < port_count) {
        for (u32 i = 0; i < std::size(open_pads) && !handle; ++i) {
            if (!open_pads[i].is_open) {
                // Takes the first free place and clears its packet and state. A port without a pad
                // can be opened too, and one port can be open several times, each with its own
                // packet count.
                open_pads[i] = {.is_open = true, .port = port};
                handle = first_handle + i * handle_step;
            }
        }
    }
    trace_pads("XInputOpen(type %08X, port %u, slot %u) = %08X\n", type.address, port, slot, handle);
    return handle;
}

GUEST_STDCALL(sub_001F5038, xinput_close);
void xinput_close(u32 handle) {
    const std::lock_guard lock(mutex);
    if (OpenPad* const pad = find_pad(handle)) {
        pad->is_open = false;
    }
    trace_pads("XInputClose(%08X)\n", handle);
}

GUEST_STDCALL(sub_001F5044, xinput_get_capabilities);
u32 xinput_get_capabilities(u32 handle, Ptr<PadCapabilities> capabilities) {
    const std::lock_guard lock(mutex);
    const OpenPad* const pad = find_pad(handle);
    if (!pad) {
        return xinput_invalid_handle;
    }
    if (!is_played(pad->port, app::pad_is_connected(pad->port))) {
        return xinput_not_connected;
    }
    // Without a record to fill, the call only tells whether the pad is there.
    if (!capabilities) {
        return xinput_success;
    }
    // Full bits mean that a control is reported, so everything starts set, the motors included;
    // the type, the unknown bytes and the buttons are then corrected.
    std::memset(capabilities.get(), 0xFF, sizeof(PadCapabilities));
    capabilities->type = 1;
    std::memset(capabilities->unknown_1, 0, sizeof(capabilities->unknown_1));
    capabilities->inputs.buttons = 0x00FF;
    return xinput_success;
}

app::PadState xinput_last_state() {
    const std::lock_guard lock(mutex);
    return last_state;
}

GUEST_STDCALL(sub_001F521C, xinput_get_state);
u32 xinput_get_state(u32 handle, Ptr<PadReport> report) {
    PadReport current{};
    const u32 result = read_open_pad(handle, current);
    if (result == xinput_success && report) {
        *report = current;
    }
    // Traced on failure too, with the zeroed report, and after the lock is released.
    trace_state(handle, result, current);
    return result;
}

GUEST_STDCALL(sub_001F528F, xinput_set_rumble);
u32 xinput_set_rumble(u32 handle, Ptr<PadFeedback> feedback) {
    if (!feedback) {
        return xinput_pending;
    }
    u32 port = 0;
    {
        // The lock covers only the lookup, so the host's rumble call does not hold up other
        // threads.
        const std::lock_guard lock(mutex);
        if (const OpenPad* const pad = find_pad(handle)) {
            port = pad->port;
        }
    }
    // Scaling works on copies; the title's request and the trace keep the speeds it asked for.
    u16 left = feedback->left_motor, right = feedback->right_motor;
    app::scale_rumble(left, right);
    const u32 result = app::rumble_pad(port, left, right);
    trace_rumble(handle, *feedback, result);
    // Written before the event is signalled, so that a thread that wakes up finds the finished
    // status.
    feedback->status = xinput_success;
    if (feedback->event) {
        kernel::event_set(feedback->event);
    }
    return xinput_pending;
}

}  // namespace hle
