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

TEST_F(MachineCodeTest, AccessesAreFoundByTheirAddress) {
    g_ecx = 0x5000'0000;
    g_edx = 4;
    g_esp = 0x6000'0000;
    // mov eax,[ecx]; push eax; mov [ecx+edx*4+8],al; lea eax,[ecx+30h]; cmp dword [ecx+30h],1; ret; inc dword [ecx+40h]
    put_code(code, {0x8B, 1, 0x50, 0x88, 0x44, 0x91, 8, 0x8D, 0x41, 0x30, 0x83, 0x79, 0x30, 1, 0xC3, 0xFF, 0x41, 0x40});
    EXPECT_EQ(guest::find_access(code, 0x5000'0003), code);
    EXPECT_EQ(guest::find_access(code, 0x5FFF'FFFC), code + 2);
    EXPECT_EQ(guest::find_access(code, 0x5000'0018), code + 3);
    EXPECT_EQ(guest::find_access(code, 0x5000'0030), code + 10);
    EXPECT_EQ(guest::find_access(code, 0x5000'0040), code) << "another block";

    // mov eax,[ecx]; mov ecx,[eax]; mov eax,[ecx]: the first one has read through another ecx
    put_code(code, {0x8B, 1, 0x8B, 8, 0x8B, 1, 0xC3});
    g_eax = 0x300000;
    EXPECT_EQ(guest::find_access(code, 0x5000'0000), code + 4);
}

}  // namespace
