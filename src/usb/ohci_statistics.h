// Tells developers how a title uses the USB controller.
#pragma once

#include "usb/ohci_controller.h"

namespace usb {

/// Logs counts, registers and queues every five seconds, when RECOMP_USB_STATS is set.
void ohci_show_statistics(const OhciController& controller);

}  // namespace usb
