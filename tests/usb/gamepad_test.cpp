// The emulated controller answers as the title's USB driver expects it.
#include "usb/gamepad.h"

#include <gtest/gtest.h>

#include "support/input_test.h"
#include "support/virtual_pad.h"

static s32 ask(const usb::SetupPacket& setup, u8 (&reply)[64], u32 pad = 0) {
    return usb_gamepad_control(pad, setup, reply, sizeof(reply));
}

TEST(GamepadTest, AnswersControlRequests) {
    // A reply is as long as the shorter of what is asked for and what there is: the device
    // descriptor gives 18 bytes of 64, the configuration 9 when 9 are asked for and 32 when 255
    // are.
    const struct {
        usb::SetupPacket setup;
        s32 length;
        u8 second_byte;
    } cases[] = {
        {{0x80, 6, 0x100, 0, 64}, 18, 1},        // device
        {{0x80, 6, 0x200, 0, 9}, 9, 2},          // begin of the configuration
        {{0x80, 6, 0x200, 0, 255}, 32, 2},       // all of it
        {{0x80, 6, 0x300, 0, 255}, usb::stall},  // texts
        {{0x80, 0, 0, 0, 2}, 2, 0},              // status
        {{0x00, 0, 0, 0, 2}, usb::stall},
        {{0x80, 8, 0, 0, 1}, 1},   // configuration
        {{0x01, 11, 0, 0, 0}, 0},  // interface
        {{0x80, 10, 0, 0, 1}, usb::stall},
        {{0xA1, 1, 0x100, 0, 20}, 20, 20},  // report
        {{0x21, 9, 0x200, 0, 6}, usb::stall},
        {{0xC1, 6, 0x4200, 0, 16}, 16, 0x42},
        {{0xC1, 1, 0x100, 0, 20}, 20, 20},  // capabilities
        {{0xC1, 1, 0x200, 0, 6}, 6, 6},
        {{0xC1, 1, 0x300, 0, 6}, usb::stall},
        {{0x41, 77, 0, 0, 0}, 0},
        {{0xE0, 0, 0, 0, 0}, usb::stall},
    };
    for (const auto& [setup, length, second_byte] : cases) {
        // A fresh, cleared buffer keeps the second byte of one reply from passing for that of the
        // next.
        u8 reply[64] = {};
        // The plus signs turn bytes into integers, which would otherwise be printed as characters.
        EXPECT_EQ(ask(setup, reply), length) << std::hex << +setup.type << ' ' << +setup.request << ' ' << setup.value;
        if (length > 1) {
            EXPECT_EQ(reply[1], second_byte);
        }
    }
}

TEST(GamepadTest, EachPadKeepsItsAddressAndConfiguration) {
    u8 reply[64];
    // An address has seven bits, so 0x85 becomes 5.
    ask({0, 5, 0x85, 0, 0}, reply, 1);
    ask({0, 9, 1, 0, 0}, reply, 1);
    EXPECT_EQ(usb_gamepad_address(1), 5);
    EXPECT_TRUE(usb_gamepad_configured(1));
    EXPECT_EQ(ask({0x80, 8, 0, 0, 1}, reply, 1), 1);
    EXPECT_EQ(reply[0], 1);
    // Pad 0 is asked after pad 1 was set up, to show that the two share no state.
    EXPECT_EQ(usb_gamepad_address(0), 0);
    EXPECT_FALSE(usb_gamepad_configured(0));
}

TEST(GamepadTest, ReportsTheHostPad) {
    const InputDesk desk;  // whose time is later than that of all presses in other tests
    u8 report[32];
    // A buffer one byte short of the 20 of a report gets nothing at all, not a part of it.
    EXPECT_EQ(usb_gamepad_report(0, report, 19), 0u);
    VirtualPad hand;
    hand.set(SDL_CONTROLLER_BUTTON_DPAD_DOWN, true);
    hand.set(SDL_CONTROLLER_BUTTON_Y, true);
    hand.set(SDL_CONTROLLER_AXIS_RIGHTX, 0x1234);
    ASSERT_EQ(usb_gamepad_report(0, report, sizeof(report)), 20u);
    // Byte 1 is the report's length, byte 2 has the bit for down, and byte 7 is Y, whose pressure
    // is full because the host's button knows no degrees. The right stick's 0x1234 lies in bytes
    // 16 and 17, low byte first.
    const u8 expected[20] = {0, 20, 2, 0, 0, 0, 0, 255, 0, 0, 0, 0, 0, 0, 0, 0, 0x34, 0x12, 0, 0};
    EXPECT_TRUE(std::equal(std::begin(expected), std::end(expected), report));
}
