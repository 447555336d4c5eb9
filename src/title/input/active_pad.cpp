// Lets the player take any of the four controllers, and pauses when he pulls his out.
#include "title/input/active_pad.h"

#include "title/input/controller_mapping.h"
#include "title/input/pad_port.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

namespace {

constexpr s32 no_port = -1;
constexpr u32 swallowed_inputs = 10;  // the press that chooses a pad shall do nothing else

/// Here the first pad that is touched plays, and nobody asks for one.
bool is_before_play() {
    return *current_level == Level::opening || *current_level == Level::frontend ||
           *current_level == Level::first_cutscene;
}

bool is_connected(Ptr<InputDevice> pad) {
    return pad && pad->flags & InputDevice::is_connected;
}

bool is_touched(Ptr<InputDevice> pad) {
    const auto has_value = [](const InputControl& control) { return control.value != 0; };
    return is_connected(pad) && std::ranges::any_of(items(pad->controls, pad->control_count), has_value);
}

s32 find_touched_port() {
    const auto pads = pad_controllers;
    const auto touched = std::ranges::find_if(pads, is_touched);
    return touched == pads.end() ? no_port : static_cast<s32>(touched - pads.begin());
}

Ptr<InputDevice> pad_at(s32 port) {
    return port == no_port ? nullptr : pad_controllers[port];
}

}  // namespace

GUEST_FUNCTION(sub_00149260, active_pad_update);
Ptr<InputDevice> active_pad_update() {
    heap_tag_push(0);
    for (int port = 0; port < pad_controllers.size(); ++port) {
        Ptr<InputDevice>& pad = pad_controllers[port];
        if (!pad) {
            pad = controller_create(0, port);
        }
        if (pad) {
            controller_update(pad);
        }
    }
    active_pad_set_button_layout();
    *selected_pad = active_pad_select();
    heap_tag_pop();
    return *selected_pad;
}

constexpr Ptr<u32> pad_was_active{0x356CE4};         // some pad has been chosen since the game began
constexpr Ptr<u32> swallowed_input_count{0x356CE0};  // further updates in which the newly chosen pad's input is dropped

GUEST_FUNCTION(sub_00148FB0, active_pad_select);
Ptr<InputDevice> active_pad_select() {
    *pad_message_is_shown = false;
    if (is_before_play() && *active_port == no_port) {
        *active_port = find_touched_port();
    }
    if (const Ptr<InputDevice> pad = pad_at(*active_port); is_connected(pad)) {
        *pad_was_active = true;
        if (*swallowed_input_count) {
            active_pad_clear_inputs(pad);
            --*swallowed_input_count;
        }
        return pad;
    }
    *active_port = find_touched_port();
    if (const Ptr<InputDevice> pad = pad_at(*active_port)) {
        *pad_was_active = true;
        *swallowed_input_count = swallowed_inputs;
        active_pad_clear_inputs(pad);
        return pad;
    }
    *pad_message_is_shown = *pad_was_active && !is_before_play();
    active_pad_pause_level();
    active_pad_clear_inputs(pad_controllers[0]);
    return pad_controllers[0];
}

GUEST_FUNCTION(sub_00148F60, active_pad_clear_inputs);
void active_pad_clear_inputs(Ptr<InputDevice> pad) {
    if (!pad) {
        return;
    }
    for (InputControl& control : items(pad->controls, pad->control_count)) {
        control.value = 0;
        control.press = 0;
        control.is_double_press = 0;
    }
}

InputControl& pad_control(Ptr<PadControl> control) {
    return (*active_pad)->controls[*control];
}

}  // namespace title
