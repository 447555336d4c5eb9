// A test that works on guest memory, with a guest stack for the test's thread.
#pragma once

#include <gtest/gtest.h>

#include <algorithm>

#include "guest/guest.h"
#include "guest/processor.h"
#include "kernel/memory.h"
#include "support/sample_title.h"
#include "support/stand_in.h"

class GuestTest : public testing::Test {
  protected:
    /// Members of a test may already lie on the guest stack.
    GuestTest() {
        end_stand_ins();
        start_guest();
    }

    /// Puts machine code into the title's code range.
    static void put_code(u32 address, std::initializer_list<int> bytes) {
        std::transform(bytes.begin(), bytes.end(), guest::host(address),
                       [](int byte) { return static_cast<u8>(byte); });
        guest::code_loaded();
    }
};
