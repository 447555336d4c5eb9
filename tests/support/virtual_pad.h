// A game controller without hardware: plugged in while it lives.
#pragma once

#include <SDL.h>

#include "app/host_pads.h"
#include "platform/pads.h"

class VirtualPad {
  public:
    explicit VirtualPad(u16 kind = 0) {
        platform::Pad pad;
        platform::read_pad(0, pad);  // starts SDL's part for controllers
        SDL_Delay(1);                // nobody presses a button in its first millisecond, the time 0
        SDL_VirtualJoystickDesc description{};
        description.version = SDL_VIRTUAL_JOYSTICK_DESC_VERSION;
        description.type = SDL_JOYSTICK_TYPE_GAMECONTROLLER;
        description.naxes = SDL_CONTROLLER_AXIS_MAX;
        description.nbuttons = SDL_CONTROLLER_BUTTON_MAX;
        description.vendor_id = description.product_id = kind;
        description.userdata = this;
        description.Rumble = [](void* pad_pointer, u16 low, u16 high) {
            auto& self = *static_cast<VirtualPad*>(pad_pointer);
            self.heavy = low;
            self.light = high;
            ++self.rumble_calls;
            return self.success_;
        };
        const int device = SDL_JoystickAttachVirtualEx(&description);
        joystick_ = SDL_JoystickOpen(device);
        id_ = SDL_JoystickInstanceID(joystick_);
        set(SDL_CONTROLLER_AXIS_TRIGGERLEFT, -32768);
        set(SDL_CONTROLLER_AXIS_TRIGGERRIGHT, -32768);
        // SDL2 calls 0 a success, but where it is built upon SDL3, that one gets the answer and wants true.
        success_ = SDL_JoystickRumble(joystick_, 1, 1, 1) == 0 ? 0 : 1;
        SDL_JoystickRumble(joystick_, 0, 0, 0);
        heavy = light = 0;
        rumble_calls = 0;
        platform::has_pad(0);  // the program sees it before anybody touches it
    }

    ~VirtualPad() {
        for (int device = 0; device < SDL_NumJoysticks(); ++device) {
            if (SDL_JoystickGetDeviceInstanceID(device) == id_) {
                SDL_JoystickDetachVirtual(device);
                break;
            }
        }
        SDL_JoystickClose(joystick_);
        for (u32 port = 0; port < platform::pad_limit; ++port) {
            app::pad_is_connected(port);  // the program sees that it has gone, and forgets its last presses
        }
    }

    VirtualPad(const VirtualPad&) = delete;
    VirtualPad& operator=(const VirtualPad&) = delete;

    void set(SDL_GameControllerButton button, bool is_down) {
        SDL_JoystickSetVirtualButton(joystick_, button, is_down);
    }
    void set(SDL_GameControllerAxis axis, s16 value) { SDL_JoystickSetVirtualAxis(joystick_, axis, value); }

    u16 heavy = 0, light = 0;  // as the motors run
    u32 rumble_calls = 0;

  private:
    SDL_Joystick* joystick_;
    SDL_JoystickID id_;
    int success_ = 0;  // what the motors answer
};
