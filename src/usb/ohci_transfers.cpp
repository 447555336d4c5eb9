// Carries out transfers between the title's memory and the gamepads.
#include "usb/ohci_transfers.h"

#include <emmintrin.h>

#include <algorithm>
#include <atomic>
#include <bit>
#include <cstdio>
#include <cstring>
#include <optional>
#include <utility>

#include "guest/memory.h"
#include "runtime/log_limit.h"

namespace usb {

namespace {

// Lists that lead back to themselves end here.
constexpr u32 max_endpoints = 63, max_transfers = 63;

// The values are those in the descriptors' direction fields. The remaining value, 3, ends up in
// the default branch of carry_out.
enum Direction : u32 { direction_setup, direction_out, direction_in };

// Completion codes as the title's driver reads them from the descriptor, so the numbers are fixed
// by OHCI.
enum class Condition : u32 { no_error = 0, stall = 4, data_underrun = 9 };

/// A transfer descriptor (TD).
struct Transfer {
    // The unnamed fields keep the others in place: direction lies in bits 19-20 and condition in
    // bits 28-31.
    u32 : 18, may_be_short : 1, direction : 2, : 7, condition : 4;
    u32 buffer;  // its next byte; 0: none is left
    u32 next;
    u32 buffer_end;  // its last byte

    // Both ends are inclusive: a buffer from 0x1000 to 0x1007 holds 8 bytes. A buffer of 0 is a
    // packet without data.
    u32 length() const { return buffer != 0 && buffer <= buffer_end ? buffer_end - buffer + 1 : 0; }
};
// The struct is laid directly over the title's memory, so its size and the order of its fields
// must not change.
static_assert(sizeof(Transfer) == 16);

// Untraced calls do not use up the limit, because it is asked second.
template <class... Values>
void trace(runtime::LogLimit& limit, const char* format, Values... values) {
    if (ohci_is_traced() && limit.passes()) {
        std::fprintf(stderr, format, values...);
    }
}

/// The plugged pad that listens to an address. New ones listen to 0, one after the other.
std::optional<u32> find_pad(const OhciController& controller, u32 address) {
    // Pads that are not plugged in yet also have address 0, so only the plugged ones are searched.
    // If several share an address, the lowest number answers.
    for (u32 pad = 0; pad < controller.plugged_pads; ++pad) {
        if (usb_gamepad_address(pad) == address) {
            return pad;
        }
    }
    return {};
}

// Only stores the request. The pad hears of it in continue_request, when the first IN transfer
// arrives.
Condition begin_request(OhciController& controller, ControlTransfer& control, Transfer& transfer) {
    constexpr u32 size = sizeof(SetupPacket);
    const u32 length = transfer.length();
    if (length < size) {
        return Condition::no_error;
    }
    // Replaces the whole state, so an unfinished earlier request is dropped and `reply_length` is
    // -1 again. This has to come before the packet is copied in.
    control = {.is_pending = true};
    if (const u8* const packet = guest_ptr(transfer.buffer, size)) {
        std::memcpy(&control.setup, packet, size);
    }
    transfer.buffer = length > size ? transfer.buffer + size : 0;
    ++controller.setups;
    static runtime::LogLimit limit(100);
    const SetupPacket& setup = control.setup;
    trace(limit, "  [OHCI%u] SETUP %02X %02X value %04X index %04X len %u\n", controller.number, setup.type,
          setup.request, setup.value, setup.index, setup.length);
    return Condition::no_error;
}

/// Puts data of the pad into the buffer; less than it holds may be a fault.
Condition send(Transfer& transfer, const u8* data, u32 size) {
    const u32 length = transfer.length();
    const u32 count = std::min(length, size);
    if (u8* const buffer = guest_ptr(transfer.buffer, count); buffer && count > 0) {
        std::memcpy(buffer, data, count);
    }
    // A full buffer is a success even if data is left over; the caller keeps count of the rest.
    if (count == length) {
        transfer.buffer = 0;
        return Condition::no_error;
    }
    // With 20 bytes for a buffer of 32, the position moves on by 20 and stays nonzero, which shows
    // the driver how much arrived. Unless the transfer may be short, this is an underrun, and
    // serve_endpoint halts the endpoint.
    transfer.buffer += count;
    return transfer.may_be_short ? Condition::no_error : Condition::data_underrun;
}

/// Sends the next part of a request's answer, which the pad gives when the first part is wanted.
Condition continue_request(const OhciController& controller, u32 pad, ControlTransfer& control, Transfer& transfer) {
    if (!control.is_pending) {
        return Condition::no_error;
    }
    // The pad is asked once per request. A request without data is thus carried out by the empty
    // IN packet that concludes it. A new address counts from the next transfer on, since the pad
    // for this one has already been found.
    if (control.reply_length < 0) {
        const SetupPacket& setup = control.setup;
        control.reply_length = usb_gamepad_control(pad, setup, control.reply.data(), control.reply.size());
        if (control.reply_length < 0) {
            static runtime::LogLimit limit(20);
            if (limit.passes()) {
                std::fprintf(stderr,
                             "  [OHCI%u] STALL: unhandled control request %02X %02X value %04X index %04X len %u\n",
                             controller.number, setup.type, setup.request, setup.value, setup.index, setup.length);
            }
            control.is_pending = false;
            return Condition::stall;
        }
    }
    const u32 rest = static_cast<u32>(control.reply_length) - control.sent;
    const u32 count = std::min(rest, transfer.length());
    // Gets all that is left, not `count`, and cuts it to the buffer itself. An answer of 18 bytes
    // read through buffers of 8 brings `sent` to 8, 16 and 18, and only the last transfer is
    // short.
    const Condition condition = send(transfer, control.reply.data() + control.sent, rest);
    control.sent += count;
    static runtime::LogLimit limit(100);
    trace(limit, "  [OHCI%u] IN ep0 %u bytes (%u/%d)\n", controller.number, count, control.sent, control.reply_length);
    return condition;
}

// The report is written while the arguments are evaluated, so it is complete before send copies
// it.
Condition receive_report(OhciController& controller, u32 pad, Transfer& transfer) {
    u8 report[32];
    ++controller.reports;
    return send(transfer, report, usb_gamepad_report(pad, report, sizeof(report)));
}

Condition carry_out(OhciController& controller, const OhciEndpoint& endpoint, Transfer& transfer) {
    const std::optional<u32> pad = find_pad(controller, endpoint.device);
    if (!pad || endpoint.is_isochronous) {
        return Condition::no_error;
    }
    ControlTransfer& control = controller.transfers[*pad];
    // A direction of the endpoint takes precedence over that of the transfer. Control endpoints
    // leave it open, because their queue mixes SETUP, IN and OUT.
    const bool has_own_direction = endpoint.direction == direction_out || endpoint.direction == direction_in;
    switch (has_own_direction ? endpoint.direction : transfer.direction) {
        case direction_setup:
            return begin_request(controller, control, transfer);
        case direction_in:
            return endpoint.number == 0 ? continue_request(controller, *pad, control, transfer)
                                        : receive_report(controller, *pad, transfer);
        case direction_out:
            if (endpoint.number == 0) {
                control.is_pending = false;  // the host has taken the answer
                ++controller.control_outputs;
            } else {
                ++controller.other_outputs;
            }
            // Marks all bytes as taken; the data itself is not read.
            transfer.buffer = 0;
            return Condition::no_error;
        default:
            return Condition::no_error;
    }
}

/// The title can change an endpoint at any time. Like the controller, this reads all of it at once.
OhciEndpoint read_whole(const OhciEndpoint& endpoint) {
    // One aligned 16-byte load, so head and tail come from the same moment. Volatile keeps the
    // compiler from splitting or dropping it. The address must be a multiple of 16, which masking
    // with `descriptor_address` provides.
    return std::bit_cast<OhciEndpoint>(__m128i{*reinterpret_cast<const volatile __m128i*>(&endpoint)});
}

u32 serve_endpoint(OhciController& controller, OhciEndpoint& shared, u32& done_head) {
    u32 count = 0;
    // `transfers_left` is shared by all endpoints of the controller, so a long queue here leaves
    // less for those behind it.
    for (; count < max_transfers && controller.transfers_left > 0; ++count) {
        // Read anew for each transfer, since the title may have moved the tail, and the last round
        // may have set the halt bit.
        const OhciEndpoint endpoint = read_whole(shared);
        const u32 address = endpoint.head & descriptor_address;
        auto* const transfer = reinterpret_cast<Transfer*>(guest_ptr(address, sizeof(Transfer)));
        // Equal head and tail mean an empty queue: the descriptor at the tail is a placeholder and
        // is not carried out.
        if (endpoint.head & head_is_halted || address == (endpoint.tail & descriptor_address) || !transfer) {
            break;
        }
        static runtime::LogLimit limit(80);
        trace(limit, "  [OHCI%u] TD %08X dp=%u ep=%u cbp=%08X be=%08X len=%u\n", controller.number, address,
              u32{transfer->direction}, u32{endpoint.number}, transfer->buffer, transfer->buffer_end,
              transfer->length());
        --controller.transfers_left;
        const Condition condition = carry_out(controller, endpoint, *transfer);
        transfer->condition = static_cast<u32>(condition);
        // Must be read before the next line reuses the field for the done list. If A and then B
        // finish on an empty list, A links to 0, B links to A, and `done_head` is B.
        const u32 next = transfer->next & descriptor_address;
        transfer->next = std::exchange(done_head, address);
        // Last, since the title may use the transfer again as soon as the endpoint has left it.
        const u32 halt = condition == Condition::no_error ? 0 : head_is_halted;
        // The head moves past a failed transfer too, but the halt bit stops the queue until it is
        // cleared. The toggle bit is carried over. Release order makes the descriptor's condition
        // and link visible before the new head.
        std::atomic_ref(shared.head).store(next | (endpoint.head & head_toggle) | halt, std::memory_order_release);
    }
    return count;
}

}  // namespace

u8* guest_ptr(u32 address, u32 size) {
    // An address below the chosen window wraps round to a huge offset, which the comparison with
    // the RAM size rejects.
    const u32 window = address >= guest::contiguous_window ? guest::contiguous_window : guest::ram_window;
    const u32 physical = address - window;
    // Subtracting instead of adding avoids overflow: 4 bytes before the end of RAM, a size of 4
    // passes and 8 does not.
    const bool is_inside = address != 0 && physical < guest::ram_size && size <= guest::ram_size - physical;
    // In this window nothing guards the ends of stacks.
    return is_inside ? guest::host(guest::contiguous_window + physical) : nullptr;
}

u32 rd32(u32 address) {
    const u8* const word = guest_ptr(address, 4);
    u32 value = 0;
    if (word) {
        std::memcpy(&value, word, 4);
    }
    return value;
}

void wr32(u32 address, u32 value) {
    if (u8* const word = guest_ptr(address, 4)) {
        std::memcpy(word, &value, 4);
    }
}

u32 ohci_walk_eds(OhciController& controller, u32 first, u32& done_head) {
    u32 transfers = 0;
    u32 address = first & descriptor_address;
    // The limit also ends circular lists, whose endpoints may be served several times until then.
    for (u32 i = 0; i < max_endpoints; ++i) {
        auto* const endpoint = reinterpret_cast<OhciEndpoint*>(guest_ptr(address, sizeof(OhciEndpoint)));
        if (!endpoint) {
            break;
        }
        static runtime::LogLimit limit(60);
        trace(limit, "  [OHCI%u] ED %08X info=%08X head=%08X tail=%08X next=%08X\n", controller.number, address,
              rd32(address), endpoint->head, endpoint->tail, endpoint->next);
        // A skipped endpoint keeps its queue untouched, but the walk goes on to those behind it.
        if (!endpoint->is_skipped) {
            transfers += serve_endpoint(controller, *endpoint, done_head);
        }
        address = endpoint->next & descriptor_address;
    }
    return transfers;
}

}  // namespace usb
