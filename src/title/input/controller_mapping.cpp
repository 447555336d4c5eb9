// Shapes, records and plays back the controls of a pad, and measures presses and rumble by the frame's time.
#include "title/input/controller_mapping.h"

#include <algorithm>

#include "title/input/pad_port.h"
#include "title/maths/scalar_math.h"
#include "title/system/frame_clock.h"
#include "title/system/heap.h"

namespace title {

namespace {

/// Of the device that is updated, as they were in the last frame.
constexpr Array<InputControl, 256> previous_controls{0x372498};

// A device without controls gives an empty span, so loops over it do nothing. The cap is the size
// of previous_controls, which keeps the copy in controller_update inside that array.
std::span<InputControl> controls_of(const InputDevice& controller) {
    const u32 count = controller.controls ? std::min<u32>(controller.control_count, previous_controls.size()) : 0;
    return {controller.controls.get(), count};
}

/// How far a value lies beyond its dead zone, of the way that is left.
f64 beyond_dead_zone(f64 value, f64 dead_zone) {
    // Nothing is left beyond such a zone, and at 1 the division below would be by zero.
    if (dead_zone >= 1) {
        return 0;
    }
    // A value inside the zone gives 0, and the rest is stretched to reach 1 again: with a zone of
    // 0.3, 0.65 becomes 0.35 / 0.7 = 0.5.
    const f64 distance = value > 0 ? std::max(value - dead_zone, 0.0) : std::min(value + dead_zone, 0.0);
    return std::clamp(distance / (1 - dead_zone), -1.0, 1.0);
}

/// Keeps the stick's direction.
void shape_stick(InputControl& x, InputControl& y) {
    // Both axes get one factor, taken from the stick's length and the dead zone of x alone. With a
    // zone of 0.3, (0.39, 0.52) has length 0.65 and becomes (0.3, 0.4). A stick at rest is
    // skipped, as its length would divide by zero.
    const f64 squared = f64{x.value} * x.value + f64{y.value} * y.value;
    if (squared > 0) {
        const f64 length = math_square_root(static_cast<f32>(squared));
        const f64 factor = beyond_dead_zone(length, x.dead_zone) / length;
        x.value = static_cast<f32>(x.value * factor);
        y.value = static_cast<f32>(y.value * factor);
    }
}

void shape_controls(const InputDevice& controller) {
    std::span<InputControl> controls = controls_of(controller);
    if (controller.type == 0 && controls.size() > PadControl::right_stick_y) {
        shape_stick(controls[PadControl::left_stick_x], controls[PadControl::left_stick_y]);
        shape_stick(controls[PadControl::right_stick_x], controls[PadControl::right_stick_y]);
        // The sticks are done; the loop below must not take off their dead zone a second time.
        controls = controls.subspan(PadControl::start);
    }
    for (InputControl& control : controls) {
        control.value = static_cast<f32>(beyond_dead_zone(control.value, control.dead_zone));
    }
}

// A recording has for each frame a mask of the controls that were not 0, and their values.

void play_frame(InputDevice& controller) {
    const auto next_word = [&]<class T>(T& word) {
        // When too few bytes are left the word keeps its value, so a missing mask or control value
        // stays 0. The first test keeps the unsigned subtraction from wrapping.
        if (controller.recording_capacity < sizeof(T) ||
            controller.recording_offset > controller.recording_capacity - sizeof(T)) {
            return;
        }
        word = *(controller.recording + controller.recording_offset).as<T>();
        controller.recording_offset += sizeof(T);
    };
    u32 mask = 0;
    next_word(mask);
    for (u32 i = 0; InputControl & control : controls_of(controller)) {
        if (mask >> (i++ % 32) & 1) {
            next_word(control.value);
        }
    }
}

void record_frame(InputDevice& controller) {
    constexpr u32 growth = 1024;
    constexpr u32 reserve = 256;  // of a frame
    // Room is made before writing: the 22 controls of a pad need at most 4 + 22 * 4 = 92 bytes,
    // well within the reserve. A capacity of 1024 grows once the offset reaches 768. If growing
    // fails, this frame is not recorded and the offset stays.
    if (controller.recording_offset + reserve >= controller.recording_capacity) {
        const Ptr<void> larger = heap_resize(controller.recording, controller.recording_capacity + growth);
        if (!larger) {
            return;
        }
        controller.recording = larger.as<u8>();
        controller.recording_capacity += growth;
    }
    // Taken only after the resize, which may have moved the buffer.
    const Ptr<u32> mask = (controller.recording + controller.recording_offset).as<u32>();
    Ptr<f32> end = (mask + 1).as<f32>();
    *mask = 0;
    for (u32 i = 0; const InputControl& control : controls_of(controller)) {
        if (control.value != 0) {
            *mask |= 1u << i % 32;
            *end++ = control.value;
        }
        // Controls at 0 are counted too, because play_frame finds each control by its bit.
        ++i;
    }
    controller.recording_offset = end.address - controller.recording.address;
}

// Only the crossing of the threshold is a press, so a held control gives one press. With a
// threshold of 0.75, going from 0.2 to 0.8 sets 1, and 0.9 in the next frame sets nothing.
void find_press(InputControl& control, f32 previous) {
    const f32 threshold = control.press_threshold;
    if (control.value > threshold && previous <= threshold) {
        control.press = 1;
    } else if (control.value < -threshold && previous >= -threshold) {
        control.press = -1;
    } else {
        return;
    }
    // The old deadline must be compared before it is renewed. Each press renews it, whichever its
    // direction.
    control.is_double_press = control.repeat_deadline > *frame_clock_seconds;
    control.repeat_deadline = *frame_clock_seconds + *double_press_time;
}

// A strength of 0 marks a channel as off, so a channel that ran out is stopped once and then
// passed over.
void end_rumble(Ptr<InputDevice> controller) {
    for (u32 i = 0; i < controller->channel_count; ++i) {
        RumbleChannel& channel = controller->rumble_channels[i];
        if (channel.strength > 0 && !channel.is_endless &&
            f64{channel.start_time} + channel.duration < *frame_clock_seconds) {
            pad_device_stop_rumble(controller);
            channel.strength = 0;
        }
    }
}

}  // namespace

constexpr Ptr<u32> controller_use_count{0x373C98};  // calls of controller_mapping_start

GUEST_FUNCTION(sub_0017CE10, controller_mapping_start);
void controller_mapping_start() {
    if ((*controller_use_count)++ == 0) {
        pad_port_start();
    }
}

GUEST_FUNCTION(sub_0017CE30, controller_create);
Ptr<InputDevice> controller_create(u32 type, u32 port) {
    const Ptr<InputDevice> controller = heap_new<InputDevice>();
    if (controller) {
        controller->type = type;
        controller->port = port;
        // Needs type and port set. The record is returned even if it got no port.
        pad_device_bind(controller);
    }
    return controller;
}

GUEST_FUNCTION(sub_0017CF00, controller_update);
void controller_update(Ptr<InputDevice> controller) {
    const std::span<InputControl> controls = controls_of(*controller);
    // All devices share previous_controls, so it must be filled here and used by find_press before
    // another device is updated.
    std::ranges::copy(controls, previous_controls.begin());
    for (InputControl& control : controls) {
        control.value = 0;
        control.press = 0;
        control.is_double_press = 0;
    }
    if (controller->flags & InputDevice::plays_recording) {
        play_frame(*controller);
    } else {
        // Only fresh input is shaped. Recordings hold values that were shaped already, and shaping
        // them again would shrink them.
        pad_device_read(controller);
        shape_controls(*controller);
    }
    if (controller->flags & InputDevice::records) {
        record_frame(*controller);
    }
    for (std::size_t i = 0; i < controls.size(); ++i) {
        find_press(controls[i], previous_controls[static_cast<std::ptrdiff_t>(i)].value);
    }
    end_rumble(controller);
}

GUEST_FUNCTION(sub_0017CE60, controller_set_channel);
// A new request replaces the running one and restarts its time, from which end_rumble later works
// out the end.
void controller_set_channel(Ptr<InputDevice> controller, u32 channel, f32 strength, f32 duration) {
    if (controller && channel < controller->channel_count) {
        pad_device_set_rumble(controller, channel, strength);
        RumbleChannel& started = controller->rumble_channels[channel];
        started.strength = strength;
        started.duration = duration;
        started.is_endless = false;
        started.start_time = *frame_clock_seconds;
    }
}

GUEST_FUNCTION(sub_0017CEC0, controller_stop_channels);
void controller_stop_channels(Ptr<InputDevice> controller) {
    for (u32 i = 0; controller && i < controller->channel_count; ++i) {
        pad_device_stop_rumble(controller);
        controller->rumble_channels[i].strength = 0;
    }
}

}  // namespace title
