// Writes the line of numbers about the USB controller.
#include "usb/ohci_statistics.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <vector>

#include "kernel/interrupts.h"
#include "platform/switches.h"
#include "usb/ohci_transfers.h"

namespace usb {

namespace {

/// Logs the endpoints of a list that `shown` does not hold yet, until that has `limit` of them.
void show_endpoints(const char* tag, u32 first, std::size_t limit, bool only_addressed, std::vector<u32>& shown) {
    // Lists can share their last endpoints. Meeting one that has already been shown ends the walk,
    // as does an address outside the console's memory, which includes the 0 at the end of a list.
    for (u32 address = first & descriptor_address; shown.size() < limit;) {
        const auto* const endpoint = reinterpret_cast<const OhciEndpoint*>(guest_ptr(address, sizeof(OhciEndpoint)));
        if (!endpoint || std::ranges::count(shown, address)) {
            return;
        }
        // Device 0 with endpoint 0 is passed over when only addressed ones are wanted, and takes
        // no place in `shown`.
        if (!only_addressed || endpoint->device || endpoint->number) {
            shown.push_back(address);
            std::fprintf(stderr, " %s %08X info=%08X head=%08X tail=%08X", tag, address, rd32(address), endpoint->head,
                         endpoint->tail);
        }
        address = endpoint->next & descriptor_address;
    }
}

}  // namespace

void ohci_show_statistics(const OhciController& controller) {
    using Clock = std::chrono::steady_clock;
    // Both statics are set by the first call, so the first line comes five seconds after it at the
    // earliest.
    static const bool is_on = platform::is_switched_on("RECOMP_USB_STATS");
    static Clock::time_point last = Clock::now();
    if (!is_on || Clock::now() - last < std::chrono::seconds(5)) {
        return;
    }
    last = Clock::now();
    std::fprintf(stderr,
                 "  [OHCI%u] stats: %u periodic transfers; reports %u setups %u out0 %u outN %u; ctl=%08X ien=%08X "
                 "ists=%08X irql-depth=%u cmd=%08X ctlhead=%08X",
                 controller.number, controller.periodic_transfers, controller.reports, controller.setups,
                 controller.control_outputs, controller.other_outputs, controller[HcControl],
                 controller[HcInterruptEnable], controller[HcInterruptStatus], kernel::irql_raised_count(),
                 controller[HcCommandStatus], controller[HcControlHeadED]);
    // Emptied between the two uses, so that control endpoints do not count towards the limit of
    // the interrupt lists.
    std::vector<u32> shown;
    show_endpoints("cED", controller[HcControlHeadED], 4, false, shown);
    shown.clear();
    // The HCCA begins with one word per list, so list 3 starts at the word at offset 12. `shown`
    // is kept from list to list: the limit of 8 holds for all 32 together, and a shared endpoint
    // is printed once.
    for (u32 i = 0; i < hcca_list_count && controller[HcHCCA]; ++i) {
        show_endpoints("| ED", rd32(controller[HcHCCA] + 4 * i), 8, true, shown);
    }
    std::fputc('\n', stderr);
    if (kernel::irql_raised_count() > 0) {
        kernel::irql_log_holders();
    }
}

}  // namespace usb
