// The console's gamepad as a USB device, as the host controller that it is plugged into sees it.
#pragma once

#include "guest/types.h"

/// The request that begins a control transfer.
struct UsbSetup {
    u8 type;  // bit 7: the device answers with data; bits 5-6: standard, class or vendor
    u8 request;
    u16 value;
    u16 index;
    u16 length;  // of the data, in bytes
};
static_assert(sizeof(UsbSetup) == 8);

// Pads are numbered from 0 to 3.

/// The address that the title has given to a pad; 0 until then.
u32 usb_gamepad_address(u32 pad);

bool usb_gamepad_configured(u32 pad);

/// The bus resets the pad: its address and configuration are 0 again.
void usb_gamepad_reset(u32 pad);

/// Carries out a control request. Returns the length of the answer in `buffer`, or -1 when the pad refuses.
s32 usb_gamepad_control(u32 pad, const UsbSetup& setup, u8* buffer, u32 size);

/// Writes the input report; returns its length, 20, or 0 when the buffer is too small.
u32 usb_gamepad_report(u32 pad, u8* buffer, u32 size);
