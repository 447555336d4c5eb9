// Game controllers through SDL.
#include "platform/pads.h"

#include <SDL.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <mutex>
#include <string>
#include <utility>

#include "platform/sdl.h"

namespace platform {

namespace {

// The console's black and white buttons are the shoulders of a PC's pad. The triggers have no buttons.
constexpr SDL_GameControllerButton buttons[pad_inputs] = {
    SDL_CONTROLLER_BUTTON_A,
    SDL_CONTROLLER_BUTTON_B,
    SDL_CONTROLLER_BUTTON_X,
    SDL_CONTROLLER_BUTTON_Y,
    SDL_CONTROLLER_BUTTON_RIGHTSHOULDER,
    SDL_CONTROLLER_BUTTON_LEFTSHOULDER,
    SDL_CONTROLLER_BUTTON_INVALID,
    SDL_CONTROLLER_BUTTON_INVALID,
    SDL_CONTROLLER_BUTTON_DPAD_UP,
    SDL_CONTROLLER_BUTTON_DPAD_DOWN,
    SDL_CONTROLLER_BUTTON_DPAD_LEFT,
    SDL_CONTROLLER_BUTTON_DPAD_RIGHT,
    SDL_CONTROLLER_BUTTON_START,
    SDL_CONTROLLER_BUTTON_BACK,
    SDL_CONTROLLER_BUTTON_LEFTSTICK,
    SDL_CONTROLLER_BUTTON_RIGHTSTICK,
};

std::mutex pads_mutex;
SDL_GameController* pads[pad_limit];

// What was pressed may be released again before a slow game looks. When a button was pressed that nobody has read
// since, in SDL's ms; else 0.
u32 taps[pad_limit][SDL_CONTROLLER_BUTTON_MAX];
constexpr u32 longest_wait = 500;  // ms; what was pressed while the game loaded is over

/// How far a trigger is pulled, and to which point it went since somebody has read it.
struct Pull {
    u8 now, greatest;
    u32 time;
};
Pull pulls[pad_limit][2];
constexpr SDL_GameControllerAxis triggers[] = {SDL_CONTROLLER_AXIS_TRIGGERLEFT, SDL_CONTROLLER_AXIS_TRIGGERRIGHT};
constexpr u32 first_trigger = 6;  // its place among a pad's inputs

// Many pads say nothing until they are touched. Meanwhile SDL takes their sticks for pushed into a corner.
bool were_touched[pad_limit];

// SDL tells of pads that come and go while anybody updates it.
std::atomic<bool> pads_have_changed = true;

u8 pressure_of(SDL_GameController* pad, SDL_GameControllerAxis trigger) {
    return static_cast<u8>(std::max<s16>(SDL_GameControllerGetAxis(pad, trigger), 0) >> 7);
}

void note_pulls(u32 place, u32 time) {
    for (u32 i = 0; i < std::size(triggers); ++i) {
        Pull& pull = pulls[place][i];
        const u8 before = std::exchange(pull.now, pressure_of(pads[place], triggers[i]));
        if (pull.now > before) {
            pull.greatest = std::max(pull.greatest, pull.now);
            pull.time = time;
        }
    }
}

/// Events of pads come with an update, and so with the lock.
int SDLCALL watch_events(void*, SDL_Event* event) {
    const auto place_of = [](SDL_JoystickID id) {
        return static_cast<u32>(std::ranges::find(pads, SDL_GameControllerFromInstanceID(id)) - pads);
    };
    // SDL3 below SDL2 also tells of buttons that SDL2 does not know.
    if (event->type == SDL_CONTROLLERBUTTONDOWN && event->cbutton.button < SDL_CONTROLLER_BUTTON_MAX) {
        if (const u32 place = place_of(event->cbutton.which); place < pad_limit) {
            taps[place][event->cbutton.button] = event->cbutton.timestamp;
        }
    }
    if (event->type == SDL_JOYAXISMOTION || event->type == SDL_JOYHATMOTION || event->type == SDL_JOYBUTTONDOWN) {
        if (const u32 place = place_of(event->jaxis.which); place < pad_limit) {  // all three have that there
            were_touched[place] = true;
            note_pulls(place, event->jaxis.timestamp);
        }
    }
    if (event->type == SDL_JOYDEVICEADDED || event->type == SDL_JOYDEVICEREMOVED) {
        pads_have_changed = true;
    }
    return 0;
}

bool start() {
    sdl_set_hint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, true);  // the settings decide
    sdl_set_hint(SDL_HINT_AUTO_UPDATE_JOYSTICKS, false);            // who reads pads updates them
    if (!sdl_start(SDL_INIT_GAMECONTROLLER)) {
        std::fprintf(stderr, "[INPUT] no game controllers: %s\n", SDL_GetError());
        return false;
    }
    SDL_AddEventWatch(watch_events, nullptr);
    for (const u32 type : {SDL_JOYBUTTONUP, SDL_CONTROLLERAXISMOTION, SDL_CONTROLLERBUTTONUP}) {
        SDL_EventState(type, SDL_IGNORE);
    }
    return true;
}

bool is_open(int device) {
    const SDL_JoystickID id = SDL_JoystickGetDeviceInstanceID(device);
    return std::any_of(std::begin(pads), std::end(pads), [&](SDL_GameController* pad) {
        return pad && SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(pad)) == id;
    });
}

/// What most pads for PCs have, in this order.
constexpr char usual_inputs[] =
    "a:b2,b:b1,x:b3,y:b0,leftshoulder:b4,rightshoulder:b5,lefttrigger:b6,righttrigger:b7,back:b8,start:b9,"
    "leftstick:b10,rightstick:b11,dpup:h0.1,dpright:h0.2,dpdown:h0.4,dpleft:h0.8,leftx:a0,lefty:a1,rightx:a2,"
    "righty:a3,";

/// Tells the player how a pad can play whose buttons SDL does not know.
void explain_unknown_pad(int device) {
    static SDL_JoystickID newest = -1;
    if (const SDL_JoystickID id = SDL_JoystickGetDeviceInstanceID(device); id > newest) {
        newest = id;
        char kind[33];
        SDL_JoystickGetGUIDString(SDL_JoystickGetDeviceGUID(device), kind, sizeof(kind));
        const char* const name = SDL_JoystickNameForIndex(device);
        std::fprintf(stderr,
                     "[INPUT] SDL does not know the buttons of \"%s\". If it is a game controller, start the program "
                     "with SDL_GAMECONTROLLERCONFIG='%s,pad,%s'\n",
                     name ? name : "", kind, usual_inputs);
    }
}

/// Where SDL does not know a pad it guesses, and takes the right stick of many for the triggers: these would always be
/// half pulled.
SDL_GameController* open_pad(int device) {
    SDL_GameController* const pad = SDL_GameControllerOpen(device);
    char* const text = SDL_GameControllerMapping(pad);
    std::string inputs = text ? text : "";
    SDL_free(text);
    const std::string wrong_guess = "lefttrigger:a2,righttrigger:a3,";  // no pad that SDL knows has these side by side
    const std::size_t place = inputs.find(wrong_guess);
    if (place == inputs.npos) {
        return pad;
    }
    if (inputs.find("rightstick:") == inputs.npos) {
        inputs.replace(inputs.find(",a:") + 1, inputs.npos, usual_inputs);
    } else {  // made for phones: all else is as SDL guesses
        const bool has_analog_triggers = SDL_JoystickNumAxes(SDL_GameControllerGetJoystick(pad)) > 5;
        inputs.replace(place, wrong_guess.size(),
                       has_analog_triggers ? "rightx:a2,righty:a3,lefttrigger:a5,righttrigger:a4,"
                                           : "rightx:a2,righty:a3,lefttrigger:b8,righttrigger:b9,");
    }
    SDL_GameControllerAddMapping(inputs.c_str());
    SDL_GameControllerClose(pad);
    return SDL_GameControllerOpen(device);
}

void find_pads() {
    SDL_LockJoysticks();  // the window's thread may be finding further ones
    for (SDL_GameController*& pad : pads) {
        if (pad && !SDL_GameControllerGetAttached(pad)) {
            SDL_GameControllerClose(pad);
            pad = nullptr;
        }
    }
    for (int device = 0; device < SDL_NumJoysticks(); ++device) {
        const auto place = std::find(std::begin(pads), std::end(pads), nullptr);
        if (!SDL_IsGameController(device)) {
            explain_unknown_pad(device);
        } else if (place != std::end(pads) && !is_open(device)) {
            *place = open_pad(device);
            std::ranges::fill(taps[place - std::begin(pads)], 0);  // of the one that was here before
            std::ranges::fill(pulls[place - std::begin(pads)], Pull{});
            were_touched[place - std::begin(pads)] = false;
        }
    }
    SDL_UnlockJoysticks();
}

/// Brings all pads up to date; returns the one at a place, or null. To be called with the lock.
SDL_GameController* update(u32 place) {
    static const bool has_started = start();
    if (!has_started || place >= pad_limit) {
        return nullptr;
    }
    SDL_GameControllerUpdate();
    for (const u32 type : {SDL_JOYAXISMOTION, SDL_JOYHATMOTION, SDL_JOYBUTTONDOWN, SDL_CONTROLLERBUTTONDOWN}) {
        SDL_FlushEvent(type);  // nobody else takes them when there is no window
    }
    if (pads_have_changed.exchange(false)) {
        find_pads();
    }
    return pads[place];
}

void take_button(u32 place, SDL_GameControllerButton button, u8& input, bool& is_new) {
    const bool exists = button != SDL_CONTROLLER_BUTTON_INVALID;
    const u32 tap = exists ? std::exchange(taps[place][button], 0) : 0;
    is_new = tap != 0 && SDL_GetTicks() - tap < longest_wait;
    input = is_new || (exists && SDL_GameControllerGetButton(pads[place], button)) ? 255 : 0;
}

u8 take_trigger(u32 place, u32 trigger) {
    const u8 pressure = pressure_of(pads[place], triggers[trigger]);
    Pull& pull = pulls[place][trigger];
    const u8 greatest = std::exchange(pull.greatest, u8{0});
    return SDL_GetTicks() - pull.time < longest_wait ? std::max(pressure, greatest) : pressure;
}

/// SDL counts downwards.
s16 upwards(SDL_GameController* pad, SDL_GameControllerAxis axis) {
    return static_cast<s16>(std::min(-SDL_GameControllerGetAxis(pad, axis), 32767));
}

}  // namespace

bool has_pad(u32 place) {
    const std::lock_guard lock(pads_mutex);
    return update(place);
}

bool read_pad(u32 place, Pad& pad) {
    const std::lock_guard lock(pads_mutex);
    SDL_GameController* const source = update(place);
    if (!source) {
        return false;
    }
    pad = {};
    if (!were_touched[place]) {
        return true;
    }
    for (u32 i = 0; i < std::size(buttons); ++i) {
        take_button(place, buttons[i], pad.inputs[i], pad.are_new[i]);
    }
    for (u32 i = 0; i < std::size(triggers); ++i) {
        pad.inputs[first_trigger + i] = take_trigger(place, i);
    }
    pad.left_x = SDL_GameControllerGetAxis(source, SDL_CONTROLLER_AXIS_LEFTX);
    pad.left_y = upwards(source, SDL_CONTROLLER_AXIS_LEFTY);
    pad.right_x = SDL_GameControllerGetAxis(source, SDL_CONTROLLER_AXIS_RIGHTX);
    pad.right_y = upwards(source, SDL_CONTROLLER_AXIS_RIGHTY);
    return true;
}

bool a_button_is_new() {
    bool is_new = false;
    for (u32 place = 0; place < pad_limit; ++place) {
        Pad pad;
        is_new |= read_pad(place, pad) && std::ranges::count(pad.are_new, true) != 0;
    }
    return is_new;
}

bool rumble_pad(u32 place, u16 heavy, u16 light) {
    constexpr u32 longest = 0xFFFF;  // ms that SDL allows
    const std::lock_guard lock(pads_mutex);
    SDL_GameController* const pad = update(place);
    return pad && SDL_GameControllerRumble(pad, heavy, light, longest) == 0;
}

void release_pads() {
    const std::lock_guard lock(pads_mutex);
    for (SDL_GameController*& pad : pads) {
        if (pad) {
            SDL_GameControllerRumble(pad, 0, 0, 0);
            SDL_GameControllerClose(pad);
            pad = nullptr;
        }
    }
}

}  // namespace platform
