// What reports read from original code.
#include "guest/machine_code.h"

#include <gtest/gtest.h>

#include "support/guest_test.h"

namespace {

constexpr u32 code = 0x1EC000;

class MachineCodeTest : public GuestTest {};

TEST_F(MachineCodeTest, ReturnAddressesFollowCalls) {
    put_code(code, {0xE8, 0xFB, 0xFF, 0xFF, 0xFF, 0xFF, 0xD0, 0xFF, 0x54, 0x24, 0x08, 0xFF, 0xE0, 0x90});
    EXPECT_EQ(guest::call_before(code + 5).target, code);
    EXPECT_TRUE(guest::call_before(code + 7).is_call);    // call eax
    EXPECT_TRUE(guest::call_before(code + 11).is_call);   // call [esp+8]
    EXPECT_FALSE(guest::call_before(code + 13).is_call);  // jmp eax
    EXPECT_FALSE(guest::call_before(code + 14).is_call);
    EXPECT_FALSE(guest::call_before(0).is_call);
    EXPECT_FALSE(guest::call_before(0xFFFF'FFFF).is_call);
}

TEST_F(MachineCodeTest, FindsWhatAPieceOfCodeCalls) {
    // mov eax, [esp+8]; push eax; jmp +1; ret; call code + 0x100
    put_code(code, {0x8B, 0x44, 0x24, 0x08, 0x50, 0xEB, 0x01, 0xC3, 0xE8, 0xF3, 0x00, 0x00, 0x00,
                    0xC3, 0xFF, 0xD0, 0xFF, 0x24, 0x85, 0,    0,    0,    0,    0xEB, 0xFE});
    EXPECT_EQ(guest::first_call(code), code + 0x100);
    EXPECT_EQ(guest::first_call(code + 7), 0);   // ret
    EXPECT_EQ(guest::first_call(code + 14), 0);  // call eax
    EXPECT_EQ(guest::first_call(code + 16), 0);  // jmp [eax*4]
    EXPECT_EQ(guest::first_call(code + 23), 0);  // jmp to itself
    EXPECT_EQ(guest::first_call(0), 0);
}

}  // namespace
