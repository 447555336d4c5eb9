// The console's two USB host controllers (OHCI), for titles that bring their own USB driver. One of them carries the
// emulated gamepads.
#pragma once

#include <array>

#include "guest/types.h"
#include "usb/gamepad.h"

namespace usb {

/// Registers in their order, four bytes each.
enum OhciRegister : u32 {
    HcRevision,
    HcControl,
    HcCommandStatus,
    HcInterruptStatus,
    HcInterruptEnable,
    HcInterruptDisable,
    HcHCCA,
    HcPeriodCurrentED,
    HcControlHeadED,
    HcControlCurrentED,
    HcBulkHeadED,
    HcBulkCurrentED,
    HcDoneHead,
    HcFmInterval,
    HcFmRemaining,
    HcFmNumber,
    HcPeriodicStart,
    HcLSThreshold,
    HcRhDescriptorA,
    HcRhDescriptorB,
    HcRhStatus,
    HcRhPortStatus1,
    ohci_register_count = HcRhPortStatus1 + 4
};

/// Bits of HcInterruptStatus, HcInterruptEnable and HcInterruptDisable.
enum OhciInterrupt : u32 {
    interrupt_done_head = 1 << 1,
    interrupt_frame = 1 << 2,
    interrupt_root_hub = 1 << 6,
    interrupt_master = 1u << 31  // enables all others
};

/// Lists of interrupt transfers in the memory that the controller shares with the title (HCCA).
inline constexpr u32 hcca_list_count = 32;

/// A control request on its way, in packets.
struct ControlTransfer {
    SetupPacket setup{};
    bool is_pending = false;
    std::array<u8, 64> reply{};
    s32 reply_length = -1;  // -1: the pad has not been asked yet
    u32 sent = 0;           // bytes of the reply
};

struct OhciController {
    u32 number = 0;
    u32 port_count = 2;
    u32 pad_count = 0;   // that will be plugged in, one after the other
    u32 first_port = 0;  // of the first pad

    std::array<u32, ohci_register_count> registers{};
    u32 transfers_left = 0;  // that fit into this tick
    u32 plugged_pads = 0;
    u32 ticks_since_pad = 0;
    std::array<ControlTransfer, gamepad_limit> transfers{};

    u32 reads = 0, writes = 0;
    u32 acknowledgements = 0;  // of interrupts: writes to HcInterruptStatus, and resets
    u32 periodic_transfers = 0, reports = 0, setups = 0, control_outputs = 0, other_outputs = 0;

    u32& operator[](u32 index) { return registers[index]; }
    u32 operator[](u32 index) const { return registers[index]; }
};

/// Gives the registers the values that they have when the console is switched on.
void ohci_reset(OhciController& controller);

u32 ohci_read(OhciController& controller, u32 offset, u32 width);
void ohci_write(OhciController& controller, u32 offset, u32 value, u32 width);

inline constexpr u32 ohci_tick_time = 4;  // milliseconds

/// Whether the title has started the controller.
bool ohci_is_operational(const OhciController& controller);

/// Lets a tick pass for a started controller: pads arrive, and transfers are carried out.
void ohci_tick(OhciController& controller);

/// Whether the developer wants to see what happens (RECOMP_USB_TRACE).
bool ohci_is_traced();

/// Connects both controllers and starts their thread, when RECOMP_USB is set.
void ohci_init();

/// Logs how much each controller has been used.
void ohci_report();

}  // namespace usb
