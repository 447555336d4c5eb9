// The lists in memory through which a title's USB driver orders transfers.
#pragma once

#include "usb/ohci_controller.h"

namespace usb {

/// Memory that the title names to the controller; null when it does not lie in the console's memory.
u8* guest_ptr(u32 address, u32 size);

/// Words of such memory. Elsewhere 0 is read, and nothing written.
u32 rd32(u32 address);
void wr32(u32 address, u32 value);

/// An endpoint descriptor (ED): a queue of transfers with one endpoint of a device.
struct OhciEndpoint {
    u32 device : 7, number : 4;
    u32 direction : 2;  // 0 and 3: each transfer has its own
    u32 : 1, is_skipped : 1;
    u32 is_isochronous : 1, : 16;
    u32 tail;  // the transfer behind the last one
    u32 head;  // with the two bits below
    u32 next;  // endpoint in the list
};
static_assert(sizeof(OhciEndpoint) == 16);
inline constexpr u32 head_is_halted = 1, head_toggle = 2;
inline constexpr u32 descriptor_address = ~15u;

/// Carries out the transfers of a list of endpoints. They are linked in front of `done_head`, the latest first.
/// Returns how many there were.
u32 ohci_walk_eds(OhciController& controller, u32 first, u32& done_head);

}  // namespace usb
