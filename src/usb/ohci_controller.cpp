// The registers of the USB host controllers, the thread that gives them time, and their interrupts.
#include "usb/ohci_controller.h"

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <thread>
#include <utility>

#include "guest/devices.h"
#include "guest/memory.h"
#include "kernel/interrupts.h"
#include "kernel/kernel.h"
#include "platform/switches.h"
#include "runtime/crash.h"
#include "runtime/log_limit.h"
#include "usb/ohci_statistics.h"
#include "usb/ohci_transfers.h"

namespace usb {

namespace {

// Imitates the registers of two OHCI host controllers and moves the chosen one forward in time.
// The title's accesses arrive through read_register and write_register, which take the mutex and
// pass them on to ohci_read and ohci_write. A thread of its own ticks one controller: it plugs in
// pads, walks the transfer lists and then calls the title's interrupt routine. The controllers are
// shared between these sides, so functions that take one expect the mutex to be held once the
// thread runs. A counter of acknowledgements tells the thread that the title has reacted.
constexpr u32 base_addresses[] = {0xFED0'0000, 0xFED0'8000};

// HcControl
constexpr u32 runs_periodic = 1 << 2, runs_control = 1 << 4, runs_bulk = 1 << 5;
// Two bits hold the state; lists run and interrupts are raised only while they read 2.
constexpr u32 state_mask = 3 << 6, state_operational = 2 << 6;

// HcCommandStatus
constexpr u32 command_reset = 1 << 0, control_is_filled = 1 << 1, bulk_is_filled = 1 << 2;

// HcRhPortStatus. What changes also sets a bit 16 places above, until the title clears it.
constexpr u32 port_connected = 1 << 0, port_enabled = 1 << 1, port_reset = 1 << 4, port_powered = 1 << 8;
// Bit 0 is reported at bit 16 and bit 4 at bit 20.
constexpr u32 port_connect_changed = port_connected << 16, port_reset_changed = port_reset << 16;
constexpr u32 port_changes = 0xFFFF'0000;
// The same bits mean something else when they are written.
constexpr u32 port_disable = 1 << 0, port_unpower = 1 << 9;

// Places in the memory that a controller shares with the title
constexpr u32 hcca_frame_number = 0x80, hcca_done_head = 0x84;

// Before the title has set HcHCCA there is no shared memory, and the value is dropped.
void write_shared(const OhciController& controller, u32 place, u32 value) {
    if (const u32 shared = controller[HcHCCA]) {
        wr32(shared + place, value);
    }
}

/// The port into which a pad is plugged.
u32 port_of_pad(const OhciController& controller, u32 pad) {
    // Counts on from the first port and wraps round: with first port 1 of 2, pad 0 gets port 1 and
    // pad 1 gets port 0. As ohci_init makes at least as many ports as pads, no two pads share one.
    return (controller.first_port + pad) % controller.port_count;
}

void reset_port(OhciController& controller, u32 port) {
    u32& status = controller[HcRhPortStatus1 + port];
    // The reset is over at once: port_reset itself is never shown, only the bit that says it has
    // finished. An empty port is not enabled.
    status |= (status & port_connected ? port_enabled : 0) | port_reset_changed;
    controller[HcInterruptStatus] |= interrupt_root_hub;
    // A pad on this port loses its address and configuration, so the host has to set it up anew.
    for (u32 pad = 0; pad < controller.plugged_pads; ++pad) {
        if (port_of_pad(controller, pad) == port) {
            usb_gamepad_reset(pad);
        }
    }
}

void write_port(OhciController& controller, u32 port, u32 value) {
    u32& status = controller[HcRhPortStatus1 + port];
    // Writing a 1 clears a change bit: status 0x00010101 written with 0x00010000 becomes
    // 0x00000101. This comes before the reset below, so that a write which both clears and resets
    // still leaves the new change bit set.
    status &= ~(value & port_changes);
    if (value & port_disable) {
        status &= ~port_enabled;
    }
    // Enabling follows disabling, so it wins when both are written, but it needs something in the
    // port.
    if (value & port_enabled && status & port_connected) {
        status |= port_enabled;
    }
    if (value & port_powered) {
        status |= port_powered;
    }
    if (value & port_unpower) {
        status &= ~port_powered;
    }
    if (value & port_reset) {
        reset_port(controller, port);
    }
}

void write_command(OhciController& controller, u32 value) {
    // Zeros in the value change nothing; a title can set one filled bit without losing the other.
    controller[HcCommandStatus] |= value;
    // A reset is carried out within the write, and its bit is gone when the title next reads. It
    // takes the controller out of the operational state but leaves the other registers, such as
    // the list heads, as they are. It counts as an acknowledgement, so a thread that has given up
    // on interrupts wakes.
    if (value & command_reset) {
        controller[HcCommandStatus] &= ~command_reset;
        controller[HcControl] &= ~state_mask;
        controller[HcInterruptStatus] = controller[HcInterruptEnable] = 0;
        ++controller.acknowledgements;
    }
}

void acknowledge(OhciController& controller, u32 value) {
    // Must be tested before the status bits are cleared. Emptying the done head makes room for the
    // next chain, which ohci_tick holds back while this bit is set.
    if (value & controller[HcInterruptStatus] & interrupt_done_head) {
        write_shared(controller, hcca_done_head, 0);
        controller[HcDoneHead] = 0;
    }
    controller[HcInterruptStatus] &= ~value;
    // Counts every write to the status register, even one that clears nothing.
    ++controller.acknowledgements;
}

void plug_in_next_pad(OhciController& controller) {
    // The pad is counted first, so that a later reset of its port finds it in reset_port.
    const u32 pad = controller.plugged_pads++;
    const u32 port = port_of_pad(controller, pad);
    usb_gamepad_reset(pad);
    controller[HcRhPortStatus1 + port] |= port_connected | port_connect_changed;
    controller[HcInterruptStatus] |= interrupt_root_hub;
    std::fprintf(stderr, "  [OHCI%u] pad %u arriving on port %u\n", controller.number, pad + 1, port + 1);
}

/// Pads arrive when the title watches for them: the first at once, others when the one before is in use.
void plug_in_pads(OhciController& controller) {
    // About one second. Ticks count only while the pad before is configured, because the test for
    // that comes first and skips the increment.
    constexpr u32 ticks_between = 1000 / ohci_tick_time;
    if (controller.plugged_pads == controller.pad_count) {
        return;
    }
    // An arrival is told through the root hub interrupt, so the first pad waits until the title
    // has enabled it.
    if (controller.plugged_pads == 0) {
        if (controller[HcInterruptEnable] & interrupt_root_hub) {
            plug_in_next_pad(controller);
        }
    } else if (usb_gamepad_configured(controller.plugged_pads - 1) && ++controller.ticks_since_pad >= ticks_between) {
        controller.ticks_since_pad = 0;
        plug_in_next_pad(controller);
    }
}

/// Interrupt transfers, in lists that the title shares.
void run_periodic_lists(OhciController& controller, u32& done_head) {
    static runtime::LogLimit limit(1);
    const u32 shared = controller[HcHCCA];
    // Every list is walked in each tick, where hardware would take one list per frame.
    for (u32 i = 0; i < hcca_list_count; ++i) {
        // The mask leaves the address alone. An empty slot gives 0 and is not logged.
        const u32 first = rd32(shared + 4 * i) & descriptor_address;
        if (first && limit.passes()) {
            std::fprintf(stderr, "  [OHCI%u] periodic list enabled (HcControl=%08X HCCA=%08X)\n", controller.number,
                         controller[HcControl], shared);
            std::fprintf(stderr, "  [OHCI%u] periodic slot %u -> ED %08X info=%08X\n", controller.number, i, first,
                         rd32(first));
        }
        controller.periodic_transfers += ohci_walk_eds(controller, first, done_head);
    }
}

void run_lists(OhciController& controller) {
    controller.transfers_left = 256;  // as many as the wire has time for
    const u32 control = controller[HcControl];
    // All lists add to this one chain, so the title gets a single done head per tick.
    u32 done_head = 0;
    if (control & runs_periodic && controller[HcHCCA]) {
        run_periodic_lists(controller, done_head);
    }
    // The enabling bit in HcControl alone decides whether a list is walked; the filled bit is not
    // consulted, only cleared when the walk has achieved something.
    if (control & runs_bulk && ohci_walk_eds(controller, controller[HcBulkHeadED], done_head) > 0) {
        controller[HcCommandStatus] &= ~bulk_is_filled;
    }
    if (control & runs_control && ohci_walk_eds(controller, controller[HcControlHeadED], done_head) > 0) {
        controller[HcCommandStatus] &= ~control_is_filled;
    }
    if (done_head) {
        // The status bit comes last: it announces a chain that is already in place.
        write_shared(controller, hcca_done_head, done_head);
        controller[HcDoneHead] = done_head;
        controller[HcInterruptStatus] |= interrupt_done_head;
    }
}

// What the title reaches

guest::DeviceMutex mutex;  // of both controllers
// The variant for any lock type is needed because DeviceMutex is not std::mutex.
std::condition_variable_any changed;
OhciController controllers[2];

// The number is a template argument so that each controller has a plain function for the device
// table, with a log limit of its own.
template <u32 number>
u32 read_register(u32 offset, u32 width) {
    const std::scoped_lock lock(mutex);
    const u32 value = ohci_read(controllers[number], offset, width);
    static runtime::LogLimit limit(600);
    if (ohci_is_traced() && limit.passes()) {
        std::fprintf(stderr, "  [OHCI%u] read  +0x%02X = %08X\n", number, offset, value);
    }
    return value;
}

template <u32 number>
void write_register(u32 offset, u32 value, u32 width) {
    static runtime::LogLimit limit(600);
    if (ohci_is_traced() && limit.passes()) {
        std::fprintf(stderr, "  [OHCI%u] write +0x%02X = %08X\n", number, offset, value);
    }
    const std::scoped_lock lock(mutex);
    ohci_write(controllers[number], offset, value, width);
    // One waiter is enough, since a single thread runs a controller. It tests its own condition
    // again after each write.
    changed.notify_one();
}

// The thread

using Clock = std::chrono::steady_clock;

/// Calls the title's routine while it has not dealt with what happened.
class Interrupts {
  public:
    /// Returns false when the title does not listen any more.
    bool deliver(OhciController& controller, std::unique_lock<guest::DeviceMutex>& lock) {
        // Only events that have happened and are enabled count.
        const u32 enabled = controller[HcInterruptEnable];
        const u32 status = enabled & controller[HcInterruptStatus] & all_interrupts;
        if (!(enabled & interrupt_master) || !status) {
            // Nothing is pending, so a later delay starts counting from its own beginning.
            is_held_off_ = false;
            return true;
        }
        if (must_wait(controller, status)) {
            return true;
        }
        if (has_been_in_vain(controller, status)) {
            std::fprintf(stderr, "  [OHCI%u] status %08X delivered %u times with no acknowledgement; stopping\n",
                         controller.number, status, max_repeats);
            return false;
        }
        // The title's routine reads and writes registers, which takes this mutex, so it is
        // released for the call. Registers may therefore have changed when the lock is back.
        lock.unlock();
        // True only when must_wait has let the interrupt through after the longest delay. Clearing
        // it gives the next delay its full ten seconds.
        const bool is_overdue = std::exchange(is_held_off_, false);
        const auto result = kernel::interrupt_title(kernel::InterruptLine::usb, is_overdue);
        lock.lock();
        static runtime::LogLimit limit(20);
        if (limit.passes()) {
            // The order must match the values of the result, which serves as the index.
            constexpr const char* answers[] = {"not callable", "declined it", "claimed it"};
            std::fprintf(stderr, "  [OHCI%u] raised %08X -> ISR %s\n", controller.number, status,
                         answers[static_cast<u32>(result)]);
        }
        return true;
    }

  private:
    static constexpr u32 all_interrupts = 0x7F;
    static constexpr u32 max_repeats = 200;
    static constexpr std::chrono::seconds longest_delay{10};

    /// Threads at a raised interrupt level hold it off, but not for ever.
    bool must_wait(const OhciController& controller, u32 status) {
        if (!kernel::irql_blocks_interrupts()) {
            is_held_off_ = false;
            return false;
        }
        static runtime::LogLimit begin(1), end(1);
        const auto now = Clock::now();
        // Only the first blocked call notes the time; later ones measure from there.
        if (!std::exchange(is_held_off_, true)) {
            held_off_since_ = now;
        }
        if (now - held_off_since_ < longest_delay) {
            if (begin.passes()) {
                std::fprintf(stderr, "  [OHCI%u] irq held off by guest IRQL (depth %u, status=0x%02X)\n",
                             controller.number, kernel::irql_raised_count(), status);
            }
            return true;
        }
        if (end.passes()) {
            std::fprintf(stderr, "  [OHCI%u] guest IRQL never dropped (depth %u); delivering anyway\n",
                         controller.number, kernel::irql_raised_count());
        }
        return false;
    }

    // A delivery is in vain when the same status comes back and the title has not written to the
    // status register or reset the controller since. The first sight of a status counts as 0, and
    // the count of 201 ends the deliveries. Any change starts again at 0.
    bool has_been_in_vain(const OhciController& controller, u32 status) {
        const bool is_repeated = status == last_status_ && controller.acknowledgements == last_acknowledgements_;
        repeats_ = is_repeated ? repeats_ + 1 : 0;
        last_status_ = status;
        last_acknowledgements_ = controller.acknowledgements;
        return repeats_ > max_repeats;
    }

    bool is_held_off_ = false;
    Clock::time_point held_off_since_;
    u32 last_status_ = 0, last_acknowledgements_ = 0, repeats_ = 0;
};

// Holds the mutex except while it waits, sleeps or calls the title's routine.
void run_controller(OhciController& controller) {
    constexpr std::chrono::milliseconds tick_time(ohci_tick_time);
    runtime::watch_thread_for_crashes();
    Interrupts interrupts;
    std::unique_lock lock(mutex);
    do {
        if (!ohci_is_operational(controller)) {
            // A write to HcControl wakes this wait through write_register. Until then no time
            // passes for the controller.
            changed.wait(lock, [&] { return ohci_is_operational(controller); });
            static runtime::LogLimit limit(1);
            if (limit.passes()) {
                std::fprintf(stderr, "  [OHCI%u] operational\n", controller.number);
            }
        }
        // Taken before the work, so that the work is part of the tick. After a long tick the sleep
        // ends at once, and lost ticks are not made up.
        const auto next_tick = Clock::now() + tick_time;
        ohci_tick(controller);
        ohci_show_statistics(controller);
        if (!interrupts.deliver(controller, lock)) {
            // The whole controller stands still until the title acknowledges something. The
            // counter is copied while the lock is held, so no acknowledgement slips in between.
            changed.wait(lock, [&, seen = controller.acknowledgements] { return controller.acknowledgements != seen; });
        }
        lock.unlock();
        std::this_thread::sleep_until(next_tick);
        lock.lock();
    } while (true);
}

u32 read_setting(const char* name, u32 fallback, u32 lowest, u32 highest) {
    const char* const text = std::getenv(name);
    // Base 0 also accepts hexadecimal numbers with 0x. Text that is no number gives 0 and is then
    // raised to the lowest value: for RECOMP_USB_PADS, 9 becomes 4 and a word becomes 1.
    const u32 value = text && *text ? static_cast<u32>(std::strtoul(text, nullptr, 0)) : fallback;
    return std::clamp(value, lowest, highest);
}

}  // namespace

// Needs port_count to be set already. Clears the registers but not the counters or the plugged
// pads.
void ohci_reset(OhciController& controller) {
    controller.registers = {};
    controller[HcRevision] = 0x10;
    controller[HcFmInterval] = 0x27782EDF;
    controller[HcPeriodicStart] = 0x3E67;
    controller[HcLSThreshold] = 0x628;
    constexpr u32 ports_are_always_powered = 0x200;
    // The low byte holds the number of ports: 2 ports give 0x202.
    controller[HcRhDescriptorA] = controller.port_count | ports_are_always_powered;
    for (u32 port = 0; port < controller.port_count; ++port) {
        controller[HcRhPortStatus1 + port] = port_powered;
    }
}

u32 ohci_read(OhciController& controller, u32 offset, u32 width) {
    const u32 index = offset / 4;
    if (index >= ohci_register_count) {
        return 0;
    }
    // The count of reads also drives the two frame registers below, so a title that polls them
    // sees movement even when no tick runs.
    const u32 count = ++controller.reads;
    u32 value = controller[index];
    if (index == HcFmNumber) {  // titles wait until these two change
        // Goes up by one every eight reads: reads 8 to 15 give 1. The number kept by ohci_tick
        // reaches the title through shared memory instead.
        value = count >> 3 & 0xFFFF;
    } else if (index == HcFmRemaining) {
        // Jumps about within 14 bits: read 17 gives 16609, of which 225 remains.
        value = count * 977 & 0x3FFF;
    }
    // Two bytes at offset 2 of 0x12345678 give 0x1234. Full width is kept apart because a shift by
    // 32 bits is undefined.
    return width < 4 ? value >> 8 * (offset % 4) & ((1u << 8 * width) - 1) : value;
}

void ohci_write(OhciController& controller, u32 offset, u32 value, u32 width) {
    ++controller.writes;
    const u32 index = offset / 4;
    if (index >= ohci_register_count) {
        return;
    }
    // For narrow writes the value moves to its place in the register: a byte 0xAB at offset 0x49
    // goes to register 18 as 0xAB00, with 0xFF00 as the mask.
    u32 written = ~0u;  // bits of the register
    if (width < 4) {
        const u32 shift = 8 * (offset % 4);
        written = ((1u << 8 * width) - 1) << shift;
        value = value << shift & written;
    }
    u32& target = controller[index];
    switch (index) {
        case HcRevision:
        case HcFmRemaining:
        case HcFmNumber:
            break;
        case HcCommandStatus:
            write_command(controller, value);
            break;
        case HcInterruptStatus:
            acknowledge(controller, value);
            break;
        case HcInterruptEnable:
            // Ones enable and zeros change nothing; HcInterruptDisable is the way to clear bits of
            // this same register.
            target |= value;
            break;
        case HcInterruptDisable:
            controller[HcInterruptEnable] &= ~value;
            break;
        case HcRhDescriptorA:
            written &= ~0xFFu;  // the number of ports stays
            target = (target & ~written) | (value & written);
            break;
        default:
            // The port registers come last, so the distance from the first is the port number.
            if (index >= HcRhPortStatus1) {
                write_port(controller, index - HcRhPortStatus1, value);
            } else {
                // The bytes that were not written keep their old value; the value itself is
                // already masked.
                target = (target & ~written) | value;
            }
            break;
    }
}

bool ohci_is_operational(const OhciController& controller) {
    return (controller[HcControl] & state_mask) == state_operational;
}

void ohci_tick(OhciController& controller) {
    // Without the master bit the title cannot be told of anything, so neither frames nor pads move
    // on.
    if (!(controller[HcInterruptEnable] & interrupt_master)) {
        return;
    }
    plug_in_pads(controller);
    // A frame lasts one millisecond, so the number grows by the length of the tick and wraps at 16
    // bits.
    controller[HcFmNumber] = (controller[HcFmNumber] + ohci_tick_time) & 0xFFFF;
    write_shared(controller, hcca_frame_number, controller[HcFmNumber]);
    controller[HcInterruptStatus] |= interrupt_frame;
    // While the title has not acknowledged the last done head, a new one would overwrite it, so
    // the lists wait.
    if (!(controller[HcInterruptStatus] & interrupt_done_head)) {
        run_lists(controller);
    }
}

bool ohci_is_traced() {
    static const bool is_traced = platform::is_switched_on("RECOMP_USB_TRACE");
    return is_traced;
}

void ohci_init() {
    if (!platform::is_switched_on("RECOMP_USB")) {
        return;
    }
    const u32 pads = read_setting("RECOMP_USB_PADS", 1, 1, gamepad_limit);
    // Raised to the number of pads: 4 pads with the default of 2 ports give 4 ports.
    const u32 ports = std::max(pads, read_setting("RECOMP_USB_NDP", 2, 1, 4));
    for (u32 i = 0; i < std::size(controllers); ++i) {
        controllers[i].number = i;
        controllers[i].port_count = ports;
        ohci_reset(controllers[i]);
    }
    const char* const chosen = std::getenv("RECOMP_USB_HC");
    // Only the number 1 chooses the second controller. The other still answers register accesses
    // but gets no thread and no pads.
    OhciController& controller = controllers[chosen && std::atoi(chosen) == 1 ? 1 : 0];
    controller.pad_count = pads;
    controller.first_port = read_setting("RECOMP_USB_PORT", 0, 0, ports - 1);

    guest::connect_device({"OHCI0", base_addresses[0], guest::page_size, read_register<0>, write_register<0>});
    guest::connect_device({"OHCI1", base_addresses[1], guest::page_size, read_register<1>, write_register<1>});
    // Starts after the registers and settings are ready. The reference stays valid because the
    // controllers live as long as the program.
    std::thread(run_controller, std::ref(controller)).detach();
    if (platform::is_switched_on("RECOMP_USB_STATS")) {
        kernel::at_end(ohci_report);
    }
    std::fprintf(stderr, "  OHCI: two controllers at 0x%08X and 0x%08X, %u ports each\n", base_addresses[0],
                 base_addresses[1], ports);
}

void ohci_report() {
    // The thread and the title may still be at work when this runs.
    const std::scoped_lock lock(mutex);
    for (const OhciController& controller : controllers) {
        std::fprintf(stderr, "  [OHCI%u] %u reads, %u writes; HcControl=%08X HcIntStatus=%08X port1=%08X\n",
                     controller.number, controller.reads, controller.writes, controller[HcControl],
                     controller[HcInterruptStatus], controller[HcRhPortStatus1]);
    }
}

}  // namespace usb
