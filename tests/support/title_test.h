// A test of title code, on the image of the sample title: the constants, tables and texts that the code reads are
// there, and everything else is zero, as when the title starts. What a test needs besides goes into sample/title.
#pragma once

#include <string>

#include "support/guest_test.h"

class TitleTest : public GuestTest {
  protected:
    void SetUp() override;

    /// A file that was made for the sample's archive.
    static std::string read_sample(const std::string& name);
};
