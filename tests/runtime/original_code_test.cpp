// The switch that leaves functions of the game to the image's own code.
#include "runtime/original_code.h"

#include <algorithm>
#include <cstring>

#include "support/title_test.h"
#include "title/cutscenes/cutscene_timeline.h"
#include "title/maths/random_numbers.h"
#include "title/system/heap.h"

namespace {

// Plants a body that returns 42 in the image for a chosen function, passes lists of words to
// leave_to_image, and then sees whether a call or a binding lookup still reaches the program's own
// function. The choice outlives a single call, so TearDown resets it before the title itself is
// taken down.
class OriginalCodeTest : public TitleTest {
  protected:
    void TearDown() override {
        runtime::leave_to_image("");
        TitleTest::TearDown();
    }

    /// Gives the image a body for a function: one that returns 42.
    template <class Result, class... Parameters>
    static Callback<u32()> give_body(Result (*function)(Parameters...)) {
        constexpr u8 code[] = {0xB8, 42, 0, 0, 0, 0xC3};  // mov eax,42; ret
        const u32 address = Callback<Result(Parameters...)>(function).address;
        // The bytes go to the address that title records hold for the function, so 42 comes back
        // only when the call is left to the image.
        std::memcpy(guest::host(address), code, sizeof(code));
        return Callback<u32()>{address};
    }
};

// Words count from left to right. With "all,-maths/,random_u32" the function is left to the image,
// taken back with its folder, and left again by its own name. "random" is only part of a name and
// matches nothing.
TEST_F(OriginalCodeTest, TheLastWordThatFitsLeavesAFunctionToTheImage) {
    const Callback<u32()> random = give_body(title::random_u32);
    const struct {
        const char* words;
        bool is_left;
    } cases[] = {
        {"", false},
        {"all", true},
        {"maths/", true},
        {"maths/random_numbers.cpp", true},
        {"random_u32", true},
        {"random", false},
        {"hud/,,", false},
        {"all,-maths/", false},
        {"all,-maths/,random_u32", true},
        {"random_u32,-all", false},
    };
    for (const auto& c : cases) {
        const u32 count = runtime::leave_to_image(c.words);
        EXPECT_EQ(random() == 42, c.is_left) << c.words;
        EXPECT_EQ(count > 0, c.is_left) << c.words;
        // The address stays the same whichever body runs, so records made before a switch stay
        // good.
        EXPECT_EQ(Callback<u32()>(title::random_u32), random) << "records still name it";
    }
}

TEST_F(OriginalCodeTest, WhatKeepsThingsInTheProgramsMemoryStaysTogether) {
    const Callback<u32()> allocate = give_body(title::heap_allocate);
    const Callback<u32()> set = give_body(title::cutscene_animation_set);
    const Callback<u32()> restore = give_body(title::cutscene_animation_restore_all);
    // Neither "all" nor its own name gives the allocator to the image: its binding must remain.
    runtime::leave_to_image("all,heap_allocate");
    EXPECT_TRUE(guest::find_binding(allocate.address));
    // Naming one of the two animation functions must unbind both.
    runtime::leave_to_image("cutscene_animation_restore_all");
    EXPECT_FALSE(guest::find_binding(set.address));
    EXPECT_FALSE(guest::find_binding(restore.address));
}

}  // namespace
