// The sample title's image as title code finds it.
#include <cstring>

#include "support/title_test.h"

namespace {

// Reads a number and a text at fixed addresses of the sample image, and checks that SetUp undoes
// what a test wrote there.
constexpr Ptr<f32> one{0x1FAA0C};
constexpr Ptr<char> path_format{0x20F1B4};
constexpr Ptr<u32> global{0x3565B0};

using SampleImage = TitleTest;

TEST_F(SampleImage, HoldsConstantsAndTextsAtTheirAddresses) {
    EXPECT_EQ(*one, 1.0f);
    EXPECT_STREQ(path_format.get(), "D:\\%s%s");
}

TEST_F(SampleImage, IsNewForEachTest) {
    for (int i = 0; i < 2; ++i) {
        // The second round must not find the 5 and 7 of the first.
        SetUp();
        EXPECT_EQ(*one, 1.0f);
        EXPECT_EQ(*global, 0u);
        *one = 5;
        *global = 7;
    }
}

}  // namespace
