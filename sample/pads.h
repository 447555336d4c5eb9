// The console's controller library, as far as the sample uses it, and what the player does with it.
// src/hle/input explains its functions and records.
#pragma once

#include "kernel.h"

typedef struct {
    u32 packet;  // counts the changes
    u16 buttons;
    u8 analog[8];
    s16 left_x, left_y, right_x, right_y;
} __attribute__((packed)) PadReport;

enum { BACK_BUTTON = 0x20 };

extern struct DeviceType gamepad_type;

STDCALL u32 xinput_devices_init_entry(u32 unused_1, u32 unused_2);
STDCALL u32 xinput_get_devices(struct DeviceType* type);
STDCALL u32 xinput_get_device_changes(struct DeviceType* type, u32* insertions, u32* removals);
STDCALL Handle xinput_open(struct DeviceType* type, u32 port, u32 slot, void* polling);
STDCALL void xinput_close(Handle pad);
STDCALL u32 xinput_get_state(Handle pad, PadReport* report);

// How fast the player turns the sample's ring now, in degrees a second from -90 to 90: with the right stick of the
// first pad, the mouse, the arrow keys, or a pad script. 0 while there is no pad.
s32 turn_of_player(void);

// Whether the player presses back (Tab).
int player_ends(void);
