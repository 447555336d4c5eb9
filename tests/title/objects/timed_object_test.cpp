// Scenery that scripts show and hide, timers that end effects, and objects that fall.
#include "support/hero_course.h"
#include "title/effects/commanded_effect.h"
#include "title/hero/controller.h"
#include "title/lights/object_glow.h"
#include "title/objects/named_objects.h"
#include "title/objects/timed_object_list.h"
#include "title/rooms/level_slots.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Starts with an empty list of timed objects and a current level slot, which each new entry is
// filed under. The switches, timers and falling objects all stand in that one list, and
// timed_object_list_update advances them together.
class TimedObjectTest : public HeroCourseTest {
  protected:
    void SetUp() override {
        HeroCourseTest::SetUp();
        timed_object_list_reset();
        *current_level_slot = level_slots;
    }

    /// Adds a bridge that scripts can show.
    Ptr<InstanceSwitch> add_bridge() {
        // Takes the next unused entry of the room. The part is named before the switch is added,
        // because a switch is made only for a part that is found.
        RoomInstance& bridge = room->instances[room->instance_count++];
        bridge.name = make_text("bridge");
        bridge.frame = make_frame("bridge");
        // The capital letter is deliberate: the name is matched without regard to case.
        timed_object_add_switch(nullptr, nullptr, make_text("Bridge"));
        // Reads entry 0, so the bridge has to be the first thing a test adds to the list.
        return Ptr<InstanceSwitch>::of((*timed_objects)[0]->as<InstanceSwitch>());
    }
};

TEST_F(TimedObjectTest, SceneryShowsAndHidesOnRequest) {
    timed_object_add_switch(nullptr, nullptr, make_text("nothing"));
    EXPECT_EQ(*timed_object_count, 0);

    const Ptr<InstanceSwitch> part = add_bridge();
    const Ptr<SceneFrame> bridge = part->instance->frame;
    // Adding the switch hides the part at once, before any request.
    EXPECT_TRUE(bridge->is(SceneFrame::hidden));
    EXPECT_TRUE(timed_object_is_switched(bridge));
    EXPECT_FALSE(timed_object_is_switched(room->frame));

    part->requests = InstanceSwitch::show;
    timed_object_list_update();
    EXPECT_FALSE(bridge->is(SceneFrame::hidden));
    // The change is also kept in the instance, not just in the frame that is on the scene now.
    EXPECT_FALSE(part->instance->frame_flags & SceneFrame::hidden);

    part->requests = InstanceSwitch::hide;
    // A request to hide is put off while the hero is in the air, and stays pending until a frame
    // in which he is not.
    controller->state = HeroState::airborne;
    timed_object_list_update();
    EXPECT_FALSE(bridge->is(SceneFrame::hidden)) << "it waits for the hero";
    controller->state = HeroState::on_foot;
    *hero_support = bridge;
    timed_object_list_update();
    EXPECT_TRUE(bridge->is(SceneFrame::hidden));
    // The hero stood on the part that vanished, so he is handed over to the attached state with
    // that part as its frame.
    EXPECT_EQ(controller->state, HeroState::start_attached);
    EXPECT_EQ(controller->attach_request.frame, bridge);
    EXPECT_EQ(part->requests, 0);
}

TEST_F(TimedObjectTest, GlowsAreFoundWhereverTheyHaveMoved) {
    std::vector<u32> lit;
    // Writes the index and the on flag into one number: 31 is glow 3 switched on, and 11 is glow
    // 1.
    stand_in(object_glow_update_object, [&](u32 index, u32 on) { lit.push_back(index * 10 + on); });
    const Ptr<InstanceSwitch> part = add_bridge();
    part->requests = InstanceSwitch::show;
    // Moves the glow to another slot after the switch was made, so an index remembered from then
    // would be wrong. The switch has to look for its instance each time.
    object_glows[3] = std::exchange(object_glows[0], {});
    *glow_count = 4;
    timed_object_list_update();
    object_glows[3] = {};
    object_glows[1].instance = part->instance;
    timed_object_list_update();
    EXPECT_EQ(lit, (std::vector<u32>{31, 11}));
}

TEST_F(TimedObjectTest, TimersEndBelowZero) {
    // At four frames a second each update takes 0.25 off the timer, a number without rounding, so
    // exact comparison works.
    set_rate(4);
    const Ptr<ActorRecord> trap = make_actor("trap");
    timed_object_add_effect_timer(trap, 1);
    const Ptr<EffectTimer> timer = timed_object_find_effect_timer(trap);
    ASSERT_TRUE(timer);
    EXPECT_FALSE(timed_object_find_effect_timer(hero));
    timer->time_left = 0.5f;
    timer->launch = 2;
    timer->is_paused = true;
    timed_object_list_update();
    EXPECT_EQ(timer->time_left, 0.5f);
    timer->is_paused = false;
    timed_object_list_update();
    timed_object_list_update();
    // Two updates use up the 0.5 seconds exactly. Zero is not yet the end, so launch keeps its
    // value.
    EXPECT_EQ(timer->time_left, 0);
    EXPECT_EQ(timer->launch, 2);
    timed_object_list_update();
    // The third update goes below zero and ends the effect. It leaves -0.5 here, not the -0.25
    // that counting down would give.
    EXPECT_EQ(timer->time_left, -0.5f);
    EXPECT_EQ(timer->launch, 0);
}

TEST_F(TimedObjectTest, ObjectsFallToTheGround) {
    // The floor lies at height 20 and ends at z = 500. With a half height of 10 the stone comes to
    // rest at 30, while the lost one, at z = 9000, has nothing below it.
    build({floor(-500, 20, 500, 20)});
    const Ptr<ActorRecord> stone = make_actor("stone"), lost = make_actor("lost");
    stone->half_extents = lost->half_extents = {10, 10, 10};
    // Both world matrices of the frame get the same place, so it does not matter which one is
    // read.
    stone->frame->worlds[0].translation() = stone->frame->worlds[1].translation() = {0, 500, 0};
    lost->frame->worlds[0].translation() = lost->frame->worlds[1].translation() = {0, 500, 9000};
    timed_object_add_motion(stone);
    timed_object_add_motion(lost);
    for (int i = 0; i < 120; ++i) {
        timed_object_list_update();
    }
    EXPECT_NEAR(place_of(stone->frame).y, 30, 0.1);
    // The stone has left the list after landing, and the lost one is still falling.
    EXPECT_EQ(*timed_object_count, 1);
    for (int i = 0; i < 600; ++i) {
        timed_object_list_update();
    }
    EXPECT_EQ(*timed_object_count, 0) << "what leaves the world does not fall for ever";
}

TEST_F(TimedObjectTest, EndWithTheirLevel) {
    const u32 blocks_before = heap()->block_count;
    // Two entries belong to level 0 and three to level 1, mixed so that the release has to take
    // them from between others.
    for (const int level : {0, 1, 1, 0, 1}) {
        *current_level_slot = level_slots + level;
        timed_object_add_effect_timer(hero, 0);
    }
    timed_object_list_release_level(level_slots + 1);
    EXPECT_EQ(*timed_object_count, 2);
    // The remaining entries have closed up: the second one of level 0 was at index 3.
    EXPECT_EQ((*timed_objects)[1]->level, level_slots);
    timed_object_list_release();
    EXPECT_EQ(heap()->block_count, blocks_before);
    EXPECT_FALSE(timed_object_find_effect_timer(hero));
}

}  // namespace
