// A test of title code, on the image of the sample title: the constants, tables and texts that the code reads are
// there, and everything else is zero, as when the title starts. What a test needs besides goes into sample/title.
#pragma once

#include "support/guest_test.h"

class TitleTest : public GuestTest {
  protected:
    void SetUp() override { start_sample_title(); }
};
