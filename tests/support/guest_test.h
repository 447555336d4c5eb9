// A test that works on guest memory, with a guest stack for the test's thread.
#pragma once

#include <gtest/gtest.h>

#include <algorithm>

#include "guest/guest.h"
#include "guest/processor.h"
#include "kernel/memory.h"
#include "support/stand_in.h"

class GuestTest : public testing::Test {
  protected:
    static constexpr u32 stack_top = 0x3F0'0000;
    static constexpr u32 stack_size = 0x10'0000;

    /// Members of a test may already lie on the guest stack.
    GuestTest() {
        end_stand_ins();
        guest::memory_create();
        g_xbox_code_lo = title_code_begin;
        g_xbox_code_hi = title_code_end;
        g_esp = stack_top;
        kernel::memory_reserve(stack_top - stack_size, stack_size, kernel::PageUse::stack);
    }

    /// Puts machine code into the title's code range.
    static void put_code(u32 address, std::initializer_list<int> bytes) {
        std::transform(bytes.begin(), bytes.end(), guest::host(address),
                       [](int byte) { return static_cast<u8>(byte); });
        guest::code_loaded();
    }
};
