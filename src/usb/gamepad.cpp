// Descriptors, reports and requests of the emulated controller.
#include "usb/gamepad.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <optional>
#include <span>
#include <vector>

#include "app/host_pads.h"
#include "app/input_clock.h"
#include "app/keyboard_mouse.h"
#include "platform/switches.h"

namespace usb {

namespace {

// Plays the device side of a USB controller. A control request enters at usb_gamepad_control, is
// sorted by the kind in its type byte and answered from the fixed tables below, from the pad's
// state or with a fresh input report. Each pad remembers the address and the configuration that
// the host gives it, and usb_gamepad_reset clears both. Input reports come from
// usb_gamepad_report, whether they are asked for by a control request or by a direct call.
constexpr u8 device_descriptor[] = {
    18,   1,           // length, type
    0x10, 0x01,        // USB 1.10
    0,    0,    0,     // the interface tells the class
    8,                 // bytes in a packet of endpoint 0
    0x5E, 0x04,        // vendor
    0x89, 0x02,        // product
    0x21, 0x01,        // release
    0,    0,    0, 1,  // no texts, one configuration
};

// The total in the third byte must follow the parts: 9 + 9 + 7 + 7 = 32. Numbers of two bytes have
// their low byte first, and current counts in units of 2 mA, so 50 means 100 mA.
constexpr u8 configuration_descriptor[] = {
    9, 2, 32,   0, 1,  1,    0,    0x80, 50,  // 32 bytes in all, one interface, 100 mA
    9, 4, 0,    0, 2,  0x58, 0x42, 0,    0,   // interface of the console's own class, two endpoints
    7, 5, 0x81, 3, 32, 0,    4,               // input reports every 4 ms
    7, 5, 0x02, 3, 32, 0,    4,               // output reports
};

// The 20 must agree with the size of InputReport, and the 6 with output_capabilities.
constexpr u8 input_device_descriptor[] = {
    16,   0x42, 0,    1,                             // length, type, version 1.00
    1,    2,    20,   6,                             // a gamepad, lengths of its reports
    0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF,  // no other products like it
};

// Reports in which all bits are set that the pad uses.
constexpr u8 input_capabilities[] = {0,    20,   0xFF, 0,    0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF,
                                     0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF};
// The second byte is the length of the report itself, here six bytes.
constexpr u8 output_capabilities[] = {0, 6, 0xFF, 0xFF, 0xFF, 0xFF};

// Copied to the host byte for byte, so the order of the fields and the size are fixed: two bytes
// of header and 18 of pad state.
struct InputReport {
    u8 unknown_0;
    u8 length;
    app::PadState state;
};
static_assert(sizeof(InputReport) == 20);

// Each value can be read on its own without a lock, but the two do not change together.
struct Gamepad {
    std::atomic<u8> address = 0, configuration = 0;
};
Gamepad gamepads[gamepad_limit];

// The remainder keeps the index inside the array; number 4 would reach the state of pad 0.
Gamepad& gamepad(u32 pad) {
    return gamepads[pad % gamepad_limit];
}

/// RECOMP_INPUT_DIAG tells once a second what reaches the first pad.
void show_input(u32 result, const app::PadState& state) {
    using namespace std::chrono_literals;
    // The switch is read once, at the first call; setting it later has no effect.
    static const bool is_on = platform::is_switched_on("RECOMP_INPUT_DIAG");
    static std::chrono::nanoseconds next{};
    if (is_on && app::input_time() >= next) {
        next = app::input_time() + 1s;
        std::fprintf(stderr, "  [INPUT] kbd_env=%d window_has_RETURN=%d InputGetState=%u buttons=0x%04X\n",
                     platform::is_switched_on("RECOMP_KEYBOARD"), app::key_is_down(platform::key::Enter), result,
                     state.buttons);
    }
}

/// The data that answers a request, often none; nothing at all when the pad refuses.
using Reply = std::optional<std::vector<u8>>;

constexpr u8 get_descriptor = 6;  // standard requests and those of the vendor have it

// Copies the table, so that the reply owns its bytes.
Reply reply_with(std::span<const u8> data) {
    return std::vector<u8>(data.begin(), data.end());
}

Reply answer_standard(Gamepad& pad, const SetupPacket& setup) {
    enum : u8 {
        get_status = 0,
        clear_feature = 1,
        set_feature = 3,
        set_address = 5,
        get_configuration = 8,
        set_configuration = 9,
        set_interface = 11,
    };
    switch (setup.request) {
        case get_status:
            // Two zero bytes say that the device is powered by the bus and cannot wake the host,
            // in agreement with the 0x80 in the configuration descriptor.
            return setup.is_question() ? Reply{{0, 0}} : std::nullopt;
        case clear_feature:
        case set_feature:
        case set_interface:
            // An empty reply means success without data and ends as length 0. It must not be
            // confused with nullopt, which ends as a stall.
            return Reply{std::in_place};
        case set_address:
            // USB addresses have seven bits. The new one holds at once, before the host has
            // received the empty reply.
            pad.address = setup.value & 0x7F;
            return Reply{std::in_place};
        case get_descriptor:
            // The high byte is the kind of descriptor: 0x0100 asks for the device, 0x0200 for the
            // configuration. Texts, kind 3, are refused, as the device descriptor announces none.
            switch (setup.value >> 8) {
                case 1:
                    return reply_with(device_descriptor);
                case 2:
                    return reply_with(configuration_descriptor);
                default:
                    return std::nullopt;
            }
        case get_configuration:
            return setup.is_question() ? Reply{{pad.configuration}} : std::nullopt;
        case set_configuration:
            // A value of 0 takes the pad out of use again, and usb_gamepad_configured then returns
            // false.
            pad.configuration = static_cast<u8>(setup.value);
            return Reply{std::in_place};
        default:
            return std::nullopt;
    }
}

// Only the question for an input report is answered; a report sent to the pad by a class request
// is refused.
Reply answer_class(u32 pad, const SetupPacket& setup) {
    constexpr u8 get_report = 1;
    if (setup.request != get_report || !setup.is_question()) {
        return std::nullopt;
    }
    std::vector<u8> report(sizeof(InputReport));
    usb_gamepad_report(pad, report.data(), sizeof(InputReport));
    return report;
}

Reply answer_vendor(const SetupPacket& setup) {
    constexpr u8 get_capabilities = 1;
    // Anything the host sends this way is accepted and dropped.
    if (!setup.is_question()) {
        return Reply{std::in_place};
    }
    // The high byte chooses the table: request 6 with value 0x4200 gets the input device
    // descriptor, request 1 with 0x0100 the input capabilities and with 0x0200 the output ones.
    const u32 what = setup.value >> 8;
    if (setup.request == get_descriptor && what == 0x42) {
        return reply_with(input_device_descriptor);
    }
    if (setup.request == get_capabilities && what == 1) {
        return reply_with(input_capabilities);
    }
    if (setup.request == get_capabilities && what == 2) {
        return reply_with(output_capabilities);
    }
    return std::nullopt;
}

Reply answer(u32 pad, const SetupPacket& setup) {
    // The shift comes before the mask: type 0x80 gives 0, 0xA1 gives 1 and 0xC1 gives 2.
    switch (setup.type >> 5 & 3) {
        case 0:
            return answer_standard(gamepad(pad), setup);
        case 1:
            return answer_class(pad, setup);
        case 2:
            return answer_vendor(setup);
        default:
            return std::nullopt;
    }
}

}  // namespace

}  // namespace usb

u8 usb_gamepad_address(u32 pad) {
    return usb::gamepad(pad).address;
}

bool usb_gamepad_configured(u32 pad) {
    return usb::gamepad(pad).configuration != 0;
}

void usb_gamepad_reset(u32 pad) {
    usb::gamepad(pad).address = usb::gamepad(pad).configuration = 0;
}

u32 usb_gamepad_report(u32 pad, u8* buffer, u32 size) {
    usb::InputReport report{.length = sizeof(usb::InputReport)};
    // A buffer that is too small is left untouched; there are no partial reports.
    if (size < sizeof(report)) {
        return 0;
    }
    // The result goes only to the diagnosis; the report is sent whatever it says.
    const u32 result = app::read_pad(pad, report.state);
    if (pad == 0) {
        usb::show_input(result, report.state);
    }
    std::memcpy(buffer, &report, sizeof(report));
    return sizeof(report);
}

s32 usb_gamepad_control(u32 pad, const usb::SetupPacket& setup, u8* buffer, u32 size) {
    const usb::Reply reply = usb::answer(pad, setup);
    if (!reply) {
        return usb::stall;
    }
    // The shortest of the three wins. A host that asks for the first 8 bytes of the device
    // descriptor gets 8 of its 18, and that counts as success.
    const u32 length = std::min({size, u32{setup.length}, static_cast<u32>(reply->size())});
    std::copy_n(reply->begin(), length, buffer);
    return static_cast<s32>(length);
}
