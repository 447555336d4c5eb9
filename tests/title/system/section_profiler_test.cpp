// The section profiler: who is charged for which time, and which share of a frame that makes.
#include "title/system/section_profiler.h"

#include "support/heap_test.h"
#include "title/system/title_timer.h"

using namespace title;

namespace {

/// The timer stands still between the steps of a test.
class SectionProfilerTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        section_profiler_start();
        (*profile_timer)->is_frozen = true;
        // The root section is open from the start and would be charged for this jump of the timer;
        // its -1000 ticks cancel that, so a test begins at zero.
        title_timer_set(*profile_timer, 1000);
        (*profile_root)->ticks = -1000;
    }

    static void pass(u32 ticks) {
        title_timer_set(*profile_timer, static_cast<u32>(title_timer_read(*profile_timer)) + ticks);
    }
};

TEST_F(SectionProfilerTest, OnlyTheInnermostSectionIsCharged) {
    const Ptr<ProfileSection> outer = profile_section_create(GuestText("outer")),
                              inner = profile_section_create(GuestText(std::string(100, 'x')));
    EXPECT_EQ(std::string(inner->name), std::string(63, 'x'));
    pass(10);
    profile_section_begin(outer);
    pass(20);
    profile_section_begin(inner);
    pass(30);
    profile_section_end(inner);
    pass(40);
    profile_section_end(outer);
    section_profiler_update();
    // 100 ticks have passed: 10 in the root, 20 + 40 in outer and 30 in inner, because the charge
    // to outer pauses while inner is open.
    EXPECT_FLOAT_EQ((*profile_root)->share, 0.1f);
    EXPECT_FLOAT_EQ(outer->share, 0.6f);
    EXPECT_FLOAT_EQ(inner->peak_share, 0.3f);
    // The smoothed share moves a tenth of the way from 0 to 0.3.
    EXPECT_FLOAT_EQ(inner->smooth_share, 0.03f);
    // An update keeps three quarters of the ticks: 60 becomes 45. The root's 10 become 7, and the
    // next 100 make the 107 that is expected below.
    EXPECT_EQ(outer->ticks, 45);

    pass(100);
    section_profiler_update();
    EXPECT_FLOAT_EQ((*profile_root)->time, 0.107f);
}

TEST_F(SectionProfilerTest, SurvivesWhatDoesNotPair) {
    const Ptr<ProfileSection> section = profile_section_create(GuestText("section"));
    for (int i = 0; i < 200; ++i) {
        profile_section_begin(section);
    }
    // The stack of open sections ends at 100, the root included, and further begins are dropped.
    EXPECT_EQ(*open_profile_section_count, 100u);
    profile_section_destroy(section);
    EXPECT_EQ(*open_profile_section_count, 1u);
    for (int i = 0; i < 3; ++i) {
        profile_section_end(*profile_root);
    }
    EXPECT_EQ(*open_profile_section_count, 0u);

    (*profile_root)->ticks = 0;
    // No section has ticks now, so the share must come out as 0 and not as a quotient of zeros.
    section_profiler_update();
    EXPECT_EQ((*profile_root)->share, 0);
    section_profiler_shutdown();
    profile_section_begin(*profile_root);
    section_profiler_update();
    EXPECT_EQ(*open_profile_section_count, 0u);
}

}  // namespace
