// The hopper: about its home, along its path, and how the hero catches it.
#include "title/creatures/hopper.h"

#include <bit>

#include "support/creature_test.h"
#include "title/maths/curve_path.h"
#include "title/progress/item_award.h"

using namespace title;

namespace {

// Sets up a hopper whose home is at x 1000 and gives it models that the tests can move to a frame
// or to their end. The tests call hopper_update once a frame, and either let a state run out with
// leave() or write state, step and time into the block to begin in the middle of a sequence.
class HopperTest : public CreatureTest {
  protected:
    void SetUp() override {
        CreatureTest::SetUp();
        // The place comes before hopper_create, which takes it as the home that the hop points lie
        // around. The radius property must be there by then too.
        scene_frame_move(creature->frame, {1000, 0, 0});
        creature->definition->property_count = 1;
        // Property values are stored as raw 32-bit words, so the float 100 is put in by its bits.
        creature->definition->properties = heap_new<TypeProperty>();
        *creature->definition->properties = {.name = hop_radius_property, .value = {{std::bit_cast<u32>(100.0f)}}};
        start_resource_cache();
        hopper_create(creature);
        block = creature->controller.as<HopperBlock>();
        for (Ptr<MultiPartModel>* model : {&block->idle_model, &block->moving_model, &block->presentation_start_model,
                                           &block->presentation_model, &block->presentation_end_model}) {
            *model = own_models->make();
        }
    }

    void update() { hopper_update(creature); }
    /// Updates in the middle of the animation until it has left a state.
    HopperBlock::State leave(HopperBlock::State state) {
        for (int frames = 0; block->state == state && frames < 2000; ++frames) {
            own_models->show_frame(10);
            update();
        }
        return block->state;
    }
    void give_path() {
        const auto path = heap_new<CurvePath>();
        *path = {2, heap_new<Vec4>(2), false};
        path->points[0] = {1000, 0, 0, 0};
        path->points[1] = {1500, 0, 0, 0};
        block->run_path = path;
    }

    Ptr<HopperBlock> block;
    static constexpr Item prize{16};
};

TEST_F(HopperTest, HopsFromPointToPointAboutItsHome) {
    for (const Vec3& point : block->hop_points) {
        EXPECT_NEAR(distance(point, {1000, 0, 0}), 100, 0.01);
    }
    // Many hops in a row, because one that happened to pick another point would prove little. The
    // index stays within 0 to 6 and differs from the one before.
    for (int i = 0; i < 50; ++i) {
        const u8 before = block->hop_point;
        hopper_start_hop(creature, *block);
        EXPECT_NE(block->hop_point, before);
        EXPECT_LT(block->hop_point, 7);
    }

    update();
    EXPECT_EQ(creature->models.last_played, block->idle_model);
    EXPECT_EQ(leave(HopperBlock::idle), HopperBlock::hopping);
    EXPECT_EQ(block->state_time, 0);
    // The hop does not move the creature during the first frames of its animation, so it is still
    // at x 1000.
    own_models->show_frame(3);  // still on the ground
    update();
    EXPECT_EQ(place_of(creature->frame).x, 1000);
    EXPECT_EQ(leave(HopperBlock::hopping), HopperBlock::idle);
    const f64 way = distance(place_of(creature->frame), {1000, 0, 0});
    // Loose bounds about the radius of 100, since the hop leads from home towards one of the
    // points.
    EXPECT_GT(way, 20);
    EXPECT_LT(way, 150);
}

TEST_F(HopperTest, WaitsForItsModels) {
    // A bare model stands for one that is not loaded. Though idling does not show it, the update
    // does nothing: neither time nor animation starts.
    block->moving_model = heap_new<MultiPartModel>();
    update();
    EXPECT_EQ(block->state_time, 0);
    EXPECT_FALSE(block->animation_is_started);
}

TEST_F(HopperTest, RunsToTheEndOfItsPath) {
    // Without a path the request is ignored and the hopper stays idle.
    hopper_start_run(creature);  // it has none
    EXPECT_EQ(block->state, HopperBlock::idle);
    give_path();
    hopper_start_run(creature);
    update();
    EXPECT_EQ(creature->models.last_played, block->moving_model);
    EXPECT_EQ(leave(HopperBlock::running), HopperBlock::landing);
    EXPECT_NEAR(place_of(creature->frame).x, 1500, 1);
    own_models->end();
    update();
    EXPECT_EQ(block->state, HopperBlock::idle);
}

TEST_F(HopperTest, IsCaughtInThePresentation) {
    update();
    // The hero is 40 away, near enough to catch it, but an idle hopper of the ordinary class
    // cannot be caught.
    scene_frame_move(hero->frame, {1040, 0, 0});
    update();
    EXPECT_FALSE(item_is_owned(prize));
    block->state = HopperBlock::presenting;
    // The first end leads out of the idle animation still shown and the second out of the opening
    // one, which brings up the presentation itself.
    for (int step = 0; step < 2; ++step) {
        own_models->end();
        update();
    }
    EXPECT_EQ(creature->models.last_played, block->presentation_model);
    update();
    EXPECT_TRUE(item_is_owned(prize));
    EXPECT_TRUE(creature->flags & NamedObject::switched_off);
}

TEST_F(HopperTest, IsNotCaughtInTimeOrAtOnce) {
    update();
    block->state = HopperBlock::presenting;
    // Begins at the last step with its time run out and the hero not near, so the closing
    // animation follows instead of a catch.
    block->presentation_step = 2;
    block->state_time = 5;
    update();
    EXPECT_EQ(creature->models.last_played, block->presentation_end_model);
    own_models->end();
    update();
    EXPECT_EQ(block->state, HopperBlock::idle);
    EXPECT_FALSE(creature->flags & NamedObject::no_focus_target);

    // This class is caught while idle, without a presentation.
    creature->class_number = ObjectClass::easy_hopper;
    // The reach is 50 and does not include its limit: from x 1000, the hero at 1050 is too far and
    // at 1049 near enough.
    scene_frame_move(hero->frame, {1050, 0, 0});
    update();
    EXPECT_FALSE(item_is_owned(prize));  // just out of reach
    scene_frame_move(hero->frame, {1049, 0, 0});
    update();
    EXPECT_TRUE(item_is_owned(prize));

    hopper_destroy(creature);
    EXPECT_FALSE(creature->controller);
}

}  // namespace
