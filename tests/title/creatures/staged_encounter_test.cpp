// The large encounter: help for a hero who gets weak, and the opponent's rings.
#include "title/creatures/staged_encounter.h"

#include "support/creature_test.h"
#include "title/creatures/hopper.h"
#include "title/creatures/staged_encounter_states.h"
#include "title/effects/effect_class.h"
#include "title/effects/rings/quake_ring.h"
#include "title/hero/hurt/health.h"
#include "title/maths/curve_path.h"
#include "title/maths/random_numbers.h"
#include "title/objects/level_object_loader.h"
#include "title/progress/item_award.h"

using namespace title;

namespace {

class StagedEncounterTest : public CreatureTest {
  protected:
    void SetUp() override {
        CreatureTest::SetUp();
        start_resource_cache();
        staged_encounter_create(creature);
        data = creature->controller.as<EncounterData>();
        data->item = make_at({0, 0, 0});
    }

    s32 check(f32 health) {
        *hero_health_target = health;
        staged_encounter_check_health();
        return *encounter_stage;
    }

    Ptr<EncounterData> data;
};

TEST_F(StagedEncounterTest, HelpsTheHeroAtEachStage) {
    int throws = 0;
    stand_in(staged_encounter_throw_start, [&](Ptr<ActorRecord>, Ptr<EncounterData>) { ++throws; });
    const auto hopper = make_at({0, 0, 0});
    hopper->controller = heap_new<HopperBlock>();
    const auto path = heap_new<CurvePath>();
    *path = {2, heap_new<Vec4>(2), false};
    hopper->controller.as<HopperBlock>()->run_path = path;
    data->hopper = hopper;

    EXPECT_EQ(check(61), 0);
    EXPECT_EQ(check(10), 1);  // one stage at a time
    EXPECT_EQ(check(10), 2);
    EXPECT_EQ(check(61), 0);
    int runs = throws = 0;
    for (int i = 0; i < 40; ++i) {
        hopper->flags |= NamedObject::switched_off;
        data->throw_phase = i < 20 ? EncounterData::nothing_thrown : EncounterData::landed;
        *encounter_stage = 0;
        check(50);
        runs += !(hopper->flags & NamedObject::switched_off);
        if (i == 19) {
            EXPECT_GT(throws, 0);
            EXPECT_GT(runs, 0);
        }
    }
    EXPECT_GE(runs, 20);  // nothing is thrown while the last thing lies there
    EXPECT_EQ(throws + runs, 40);

    for (int i = 0; i < 6; ++i) {
        check(0);
    }
    EXPECT_EQ(*encounter_stage, 4);
    staged_encounter_destroy(creature);
    EXPECT_FALSE(*encounter_object);
    check(0);  // nobody is there any more
}

TEST_F(StagedEncounterTest, TheHeroTakesWhatIsThrown) {
    item_award(Items::first_vessel);
    data->throw_phase = EncounterData::thrown;
    data->item_flight = {.velocity = {0, 0, 500}, .duration = 1};
    scene_frame_move(hero->frame, {0, 0, 600});
    const auto fly = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            staged_encounter_throw_update(creature, data);
        }
    };
    fly(30);
    EXPECT_EQ(data->throw_phase, EncounterData::thrown);
    EXPECT_NEAR(place_of(data->item->frame).z, 250, 1);
    fly(40);
    EXPECT_EQ(data->throw_phase, EncounterData::landed);
    EXPECT_TRUE(item_is_owned(Items::first_vessel));
    scene_frame_move(hero->frame, {0, 0, 550});
    fly(1);
    EXPECT_TRUE(item_is_owned(Items::full_first_vessel));
    EXPECT_FALSE(item_is_owned(Items::first_vessel));
    EXPECT_TRUE(data->item->flags & NamedObject::switched_off);
}

TEST_F(StagedEncounterTest, StrengthChoosesTheMode) {
    constexpr Ptr<char> encounter_name{0x1FAE8C};
    constexpr struct {
        s32 strength, mode;
        f32 wait;
    } modes[] = {{9, 3, 3}, {8, 4, 2}, {5, 4, 2}, {4, 5, 1.2f}, {1, 5, 1.2f}, {0, 5, 1.2f}};
    for (const auto& [strength, mode, wait] : modes) {
        data->strength = strength;
        staged_encounter_mode_update(data, false);
        EXPECT_EQ(data->mode, mode) << strength;
        EXPECT_EQ(data->wait_limit, wait) << strength;
    }
    staged_encounter_mode_update(data, true);
    EXPECT_EQ(data->mode_timers[2].time, *frame_duration);
    data->state = EncounterData::partner_is_near;
    staged_encounter_mode_update(data, true);
    EXPECT_EQ(data->mode_timers[2].time, *frame_duration);
    data->mode = 2;
    data->strength = 9;
    staged_encounter_mode_update(data, true);
    EXPECT_EQ(data->mode, 2);

    creature->name = encounter_name;
    named_objects[0] = creature;
    *named_object_count = 1;
    *encounter_hits_hero = true;
    data->full_strength = 12.5f;
    staged_encounter_reset();
    EXPECT_EQ(data->strength, 12);
    EXPECT_EQ(data->mode, 0);
    EXPECT_EQ(data->mode_timers[2].time, 0);
    EXPECT_FALSE(*encounter_hits_hero);
}

TEST_F(StagedEncounterTest, SendsRingsAgainstAHeroWhoIsNear) {
    const auto ring = heap_new<QuakeRing>();
    ring->worlds[0] = ring->worlds[1] = identity;
    ring->get_state = phased_effect_get_state;
    data->rings[0] = ring;
    const auto update = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            staged_encounter_update(creature);
        }
    };
    scene_frame_move(hero->frame, {0, 0, 2000});
    update(30);
    EXPECT_FALSE(data->is_engaged);
    scene_frame_move(hero->frame, {0, 0, 100});
    for (int frames = 0; !data->rings_are_running && frames < 1000; ++frames) {
        update(1);
        ring->state = data->rings_are_running ? EffectState::running : EffectState::idle;
    }
    ASSERT_TRUE(data->rings_are_running);
    ring->scale = 1;
    ring->progress = 0.4f;  // 80 of 200 units
    update(1);
    EXPECT_FALSE(hero->message.is_pending);
    ring->progress = 0.6f;
    update(1);
    EXPECT_TRUE(hero->message.is_pending);
    hero->message = {};
    update(1);
    EXPECT_FALSE(hero->message.is_pending);

    data->strength = 1;
    creature->message.kind = ActorMessage::hit;
    update(1);
    EXPECT_EQ(data->state, EncounterData::ending);
    own_models->end();
    update(1);
    EXPECT_EQ(data->state, EncounterData::over);
}

}  // namespace
