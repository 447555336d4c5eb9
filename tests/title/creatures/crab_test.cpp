// The crab: how it lives, bites, is thrown back, shoots and is freed.
#include "title/creatures/crab.h"
#include "title/actors/actor_record.h"
#include "title/characters/patrols/patrol.h"
#include "title/creatures/crab_movement.h"
#include "title/effects/scenery/effect_launcher.h"
#include "title/models/model_instance.h"
#include "title/models/multi_part_model.h"
#include "title/navigation/walker_record.h"
#include "title/navigation/walker_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/hero_state.h"

#include "support/creature_test.h"

using namespace title;

namespace {

// The tests drive a real creature through its per-frame update and steer it from outside: by
// placing the hero, writing a hit into the creature's message, setting state or step directly, or
// jumping the shown animation with own_models. They then read the result from the controller, so a
// transition shows after the update that follows its cause.
class CrabTest : public CreatureTest {
  protected:
    using Crab = CreatureController;

    void SetUp() override {
        CreatureTest::SetUp();
        controller->state = HeroState::on_foot;
        // He stands far outside the ranges of 300 set below. Tests that want him noticed move him
        // to a distance of 200.
        scene_frame_move(hero->frame, {5000, 0, 0});
        crab_create(creature);
        crab = creature->controller.as<Crab>();
        crab->grid = make_open_grid();
        // crab_create has already entered a walker. It leaves the table before its replacement,
        // built on the open grid, goes in.
        walker_table_remove(*level_walkers, crab->walker);
        crab->walker = walker_table_add(*level_walkers, 25, crab->grid, creature);
        crab->walker->checks = WalkerRecord::stops_at_hero;
        crab->awareness.side_range = crab->awareness.front_range = 300;
        for (Ptr<MultiPartModel>* model :
             {&crab->walk_model, &crab->idle_model, &crab->fidget_model, &crab->hit_model, &crab->tumble_model,
              &crab->second_hit_model, &crab->landing_model, &crab->recover_model, &crab->chase_model, &crab->aim_model,
              &crab->aim_wait_model, &crab->shoot_model}) {
            *model = own_models->make();
        }
        own_models->show(crab->idle_model);
        *crab_bite_damage = 2;
    }

    // Returns the state after the last frame, so a test can step and check in one expression.
    Crab::State update(int frames = 1) {
        for (; frames > 0; --frames) {
            crab_update_unhooked(creature);
        }
        return crab->state;
    }
    // The hit waits in the message until the next update, so strike() has to come before the
    // update under test.
    void strike() {
        creature->message.is_pending = true;
        creature->message.kind = ActorMessage::hit;
    }

    Ptr<Crab> crab;
};

TEST_F(CrabTest, WandersWhileNobodyIsNear) {
    bool has_walked = false, has_fidgeted = false;
    for (int frames = 0; frames < 20'000 && !(has_walked && has_fidgeted); ++frames) {
        update();
        has_walked |= crab->state == Crab::walking;
        // Step 1 of idling is the fidget. Its animation has to be ended by hand, or the crab would
        // stay in it and might not walk within the limit.
        if (crab->state == Crab::idle && crab->step == 1) {
            has_fidgeted = true;
            own_models->end();
        }
    }
    EXPECT_TRUE(has_walked);
    EXPECT_TRUE(has_fidgeted);
    update(100);
    EXPECT_GT(length(crab->position), 1);
    EXPECT_EQ(place_of(creature->frame).x, crab->position.x);
}

TEST_F(CrabTest, RunsAtTheHeroAndBitesHimOnce) {
    scene_frame_move(hero->frame, {0, 0, 200});
    // At 60 updates a second, 29 frames are just short of half a second.
    update(29);
    EXPECT_EQ(crab->state, Crab::idle) << "it needs half a second to notice him";
    // The limit makes a crab that does not bite fail the test instead of hanging it.
    for (int frames = 0; !hero->message.is_pending; ++frames) {
        update();
        ASSERT_LT(frames, 600);
    }
    EXPECT_EQ(hero->message.source, creature);
    EXPECT_EQ(hero->message.damage, 2);
    EXPECT_EQ(crab->state, Crab::moved_by_others) << "it backs off";
    hero->message = {};
    const f32 place = crab->position.z;
    // The crab came up to the hero at z 200 from a smaller z, so backing off lowers its z.
    update(60);
    EXPECT_LT(crab->position.z, place);
}

TEST_F(CrabTest, AHitThrowsItBackUntilItHasRecovered) {
    scene_frame_move(hero->frame, {0, 0, 200});
    strike();
    EXPECT_EQ(update(), Crab::thrown_back);
    EXPECT_FALSE(creature->message.is_pending);
    strike();
    EXPECT_EQ(update(), Crab::thrown_back) << "a hit in this state counts for nothing";
    own_models->end();
    EXPECT_EQ(update(), Crab::tumbling);
    // A copy, so that start and end are still those of the first tumbling frame after the 200
    // updates below.
    const CrabTumbleState tumble = crab->data<CrabTumbleState>();
    update(200);
    EXPECT_NEAR(distance(crab->position, tumble.end), 0, 1);
    // The hero stands at a larger z, so a throw away from him ends at a smaller one.
    EXPECT_LT(tumble.end.z, tumble.start.z);

    // Puts the state's clock forward, so that the next update goes on to the turn without a wait.
    crab->state_time = 15;
    EXPECT_EQ(update(), Crab::turning_to_hero);
    own_models->show_frame(23);
    own_models->end();
    EXPECT_EQ(update(), Crab::recovering);
    // Axis 2 is the one that points ahead, and the hero lies along positive z.
    EXPECT_NEAR(scene_frame_world(creature->frame).axis(2).z, 1, 0.01) << "it looks at the hero";
    own_models->end();
    EXPECT_EQ(update(), Crab::idle);
}

TEST_F(CrabTest, ASecondHitThrowsItThroughTheAir) {
    // A fixed landing place replaces the game's own choice, so the end of the flight can be
    // checked.
    stand_in(crab_movement_choose_throw, [](Ptr<ActorRecord>, Ptr<Crab>, CrabThrowTarget& target) {
        target.place = {0, 0, -300};
        return 1;
    });
    // Unlike the thrown-back state, tumbling does take a hit.
    crab->state = Crab::tumbling;
    strike();
    EXPECT_EQ(update(), Crab::flying);
    int frames = 0;
    // The condition itself runs the update, so frames counts the updates that left the crab in the
    // air.
    for (; update() == Crab::flying; ++frames) {
        ASSERT_LT(frames, 600);
    }
    EXPECT_GT(frames, 10);
    EXPECT_EQ(crab->state, Crab::tumbling);
    EXPECT_NEAR(distance(crab->position, {0, 0, -300}), 0, 60);
}

TEST_F(CrabTest, ShootsFromAfar) {
    crab->state = Crab::shooting;
    crab->step = CrabShotState::beginning;
    // A reference, not a copy: has_fired must be read as the updates change it.
    const auto& shot = crab->data<CrabShotState>();
    update();
    EXPECT_EQ(crab->step, CrabShotState::aiming);
    own_models->end();
    update();
    EXPECT_EQ(crab->step, CrabShotState::waiting);
    for (int frames = 0; crab->step != CrabShotState::firing; ++frames) {
        update();
        ASSERT_LT(frames, 2000);
    }
    // Frames 3 and 4 lie on either side of the moment of firing: nothing leaves at 3, the shot
    // does at 4.
    own_models->show_frame(3);
    update();
    EXPECT_FALSE(shot.has_fired);
    own_models->show_frame(4);
    update();
    EXPECT_TRUE(shot.has_fired);
    own_models->end();
    update();
    EXPECT_EQ(crab->step, CrabShotState::waiting) << "one shot for each animation";
}

TEST_F(CrabTest, ItsReleaseFreesWhatItsSetUpTook) {
    const Ptr<ActorRecord> other = make_at({0, 0, 0});
    // Counted after the second actor is made, so the difference covers the crab's set-up and
    // release alone.
    const u32 blocks = heap()->block_count;
    crab_create(other);
    EXPECT_TRUE(other->controller);
    crab_release(other);
    EXPECT_FALSE(other->controller);
    constexpr u32 models_left = 11;  // they go with the object
    EXPECT_EQ(heap()->block_count, blocks + models_left);
}

}  // namespace
