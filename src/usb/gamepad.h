// The console's controller as a USB device: what it answers to the title's own USB driver.
#pragma once

#include "guest/types.h"

namespace usb {

inline constexpr u32 gamepad_limit = 4;

/// The first packet of a control transfer.
struct SetupPacket {
    u8 type;  // bits 5 and 6: a standard, class or vendor request
    u8 request;
    u16 value;
    u16 index;
    u16 length;  // that the host takes at most

    bool is_question() const { return type & 0x80; }  // the device sends data
};
static_assert(sizeof(SetupPacket) == 8);

inline constexpr s32 stall = -1;

}  // namespace usb

/// The address that the host has given to a pad, 0 at first.
u8 usb_gamepad_address(u32 pad);

/// Whether the host has chosen a configuration, which it does last.
bool usb_gamepad_configured(u32 pad);

/// The bus makes the pad forget both, as when it has just been plugged in.
void usb_gamepad_reset(u32 pad);

/// Writes the pad's input report; returns its length, or 0 when it does not fit.
u32 usb_gamepad_report(u32 pad, u8* buffer, u32 size);

/// Answers a control request: returns the length of the reply, or usb::stall when the pad refuses.
s32 usb_gamepad_control(u32 pad, const usb::SetupPacket& setup, u8* buffer, u32 size);
