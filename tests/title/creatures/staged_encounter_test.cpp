// The large encounter: help for a hero who gets weak, and the opponent's rings.
#include "title/creatures/opponents/staged_encounter.h"

#include "support/creature_test.h"
#include "title/creatures/hopper.h"
#include "title/creatures/opponents/staged_encounter_states.h"
#include "title/effects/effect_class.h"
#include "title/effects/rings/quake_ring.h"
#include "title/hero/hurt/health.h"
#include "title/level_files/level_object_loader.h"
#include "title/maths/curve_path.h"
#include "title/maths/random_numbers.h"
#include "title/progress/item_award.h"

using namespace title;

namespace {

// Creates the encounter through its own staged_encounter_create, then reaches into the data it
// hangs on the creature. The tests call the parts one by one: the health check that chooses a
// stage of help, the flight of the thrown item, and the choice of a mode by strength.
class StagedEncounterTest : public CreatureTest {
  protected:
    void SetUp() override {
        CreatureTest::SetUp();
        start_resource_cache();
        creature->name = Ptr<char>{0x1FAE8C};
        // The list of named objects holds this creature alone, so a search by name has a single
        // candidate.
        named_objects[0] = creature;
        *named_object_count = 1;
        staged_encounter_create(creature);
        // Has to follow staged_encounter_create, because data is read from the controller of the
        // creature.
        data = creature->controller.as<EncounterData>();
        data->item = make_at({0, 0, 0});
    }

    // Makes one check at the given health and returns the stage after it. The stage is kept
    // between calls, so the results depend on their order.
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

    // Health 61 needs no help. At 10 the stage climbs by one with each check, 0 to 1 to 2, but a
    // recovery to 61 takes it straight back to 0.
    EXPECT_EQ(check(61), 0);
    EXPECT_EQ(check(10), 1);  // one stage at a time
    EXPECT_EQ(check(10), 2);
    EXPECT_EQ(check(61), 0);
    // The checks above may have thrown something already, so both counts start afresh.
    int runs = throws = 0;
    // The first 20 rounds leave the choice between a throw and the hopper open, and the last 20
    // rule out the throw because something has landed.
    for (int i = 0; i < 40; ++i) {
        // Switched off again before the check, so a cleared flag afterwards means that the hopper
        // was sent out in this round.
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
    // Each of the 40 checks has to give one kind of help: with 8 throws there must be 32 runs.
    EXPECT_EQ(throws + runs, 40);

    *encounter_object = nullptr;  // the game's own code may not note him
    for (int i = 0; i < 6; ++i) {
        check(0);
    }
    // Six checks at health 0 would reach 6 if the stage grew without a limit. It stops at 4.
    EXPECT_EQ(*encounter_stage, 4);
    staged_encounter_destroy(creature);
    EXPECT_FALSE(*encounter_object);
    check(0);  // nobody is there any more
}

TEST_F(StagedEncounterTest, TheHeroTakesWhatIsThrown) {
    item_award(Item::first_vessel);
    data->throw_phase = EncounterData::thrown;
    // At 500 a second for one second the item comes down near z = 500, which is 100 short of the
    // hero at 600.
    data->item_flight = {.velocity = {0, 0, 500}, .duration = 1};
    scene_frame_move(hero->frame, {0, 0, 600});
    const auto fly = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            staged_encounter_throw_update(creature, data);
        }
    };
    // 30 frames are half a second, and so half the way: z = 250.
    fly(30);
    EXPECT_EQ(data->throw_phase, EncounterData::thrown);
    EXPECT_NEAR(place_of(data->item->frame).z, 250, 1);
    // 70 frames in all are more than the second of flight, so the item lies still. The hero is too
    // far off to take it, and his vessel stays as it was.
    fly(40);
    EXPECT_EQ(data->throw_phase, EncounterData::landed);
    EXPECT_TRUE(item_is_owned(Item::first_vessel));
    // Now he is about 50 from the item. Taking it exchanges the first vessel for the full one, and
    // the item is switched off.
    scene_frame_move(hero->frame, {0, 0, 550});
    fly(1);
    EXPECT_TRUE(item_is_owned(Item::full_first_vessel));
    EXPECT_FALSE(item_is_owned(Item::first_vessel));
    EXPECT_TRUE(data->item->flags & NamedObject::switched_off);
}

TEST_F(StagedEncounterTest, StrengthChoosesTheMode) {
    constexpr struct {
        s32 strength, mode;
        // The rows lie on both sides of each border: 9 and 8, then 5 and 4. As strength falls the
        // mode rises and the wait gets shorter.
        f32 wait;
    } modes[] = {{9, 3, 3}, {8, 4, 2}, {5, 4, 2}, {4, 5, 1.2f}, {1, 5, 1.2f}, {0, 5, 1.2f}};
    for (const auto& [strength, mode, wait] : modes) {
        data->strength = strength;
        staged_encounter_mode_update(data, false);
        EXPECT_EQ(data->mode, mode) << strength;
        EXPECT_EQ(data->wait_limit, wait) << strength;
    }
    staged_encounter_mode_update(data, true);
    // The last row left him in mode 5, and it is the timer at index 2 that gains one frame.
    EXPECT_EQ(data->mode_timers[2].time, *frame_duration);
    // While the partner is near, the same call leaves the timer where it was.
    data->state = EncounterData::partner_is_near;
    staged_encounter_mode_update(data, true);
    EXPECT_EQ(data->mode_timers[2].time, *frame_duration);
    data->mode = EncounterData::exhausted;
    data->strength = 9;
    staged_encounter_mode_update(data, true);
    // By strength alone 9 would give mode 3, as in the table. Coming from exhausted he gets mode 2
    // instead.
    EXPECT_EQ(data->mode, 2);

    *encounter_hits_hero = true;
    data->full_strength = 12.5f;
    staged_encounter_reset();
    // The strength is a whole number, so 12.5 is cut to 12.
    EXPECT_EQ(data->strength, 12);
    EXPECT_EQ(data->mode, 0);
    EXPECT_EQ(data->mode_timers[2].time, 0);
    EXPECT_FALSE(*encounter_hits_hero);
}

/// The opponent with his four rings, which grow as they do in a level.
class LargeEncounterTest : public StagedEncounterTest {
  protected:
    void SetUp() override {
        StagedEncounterTest::SetUp();
        for (Ptr<QuakeRing>& ring : data->rings) {
            ring = heap_new<QuakeRing>();
            ring->worlds[0] = ring->worlds[1] = identity;
            // These rings are bare heap blocks, so the functions that would report their state and
            // take commands are filled in by hand.
            ring->get_state = phased_effect_get_state;
            ring->command = phased_effect_command_start;
        }
        give_models(data->models);
    }

    // Runs whole frames with the hero at a fixed distance and notes what happened in between.
    // Animations are put at their end after each update, so he does not have to wait for them, and
    // the rings grow here because the encounter's update is the only game code that runs.
    void update(int frames, f32 distance) {
        scene_frame_move(hero->frame, {0, 0, distance});
        for (int i = 0; i < frames; ++i) {
            staged_encounter_update(creature);
            own_models->end();
            for (u32 ring = 0; ring < std::size(data->rings); ++ring) {
                QuakeRing& growing = *data->rings[ring];
                // One bit for each ring that was seen running: rings 0 and 2 give 1 + 4 = 5.
                rings_seen |= growing.state == EffectState::running ? 1 << ring : 0;
                growing.progress += static_cast<f32>(growing.rate * *frame_duration);
                if (growing.progress > 1) {
                    growing.state = EffectState::idle;
                }
            }
            states_seen |= 1 << data->state;
            hits += hero->message.is_pending;
            // Cleared after counting, so a hit is counted in one frame and not again in the next.
            hero->message = {};
        }
    }

    u32 rings_seen = 0, states_seen = 0;
    int hits = 0;
};

TEST_F(LargeEncounterTest, FightsInRoundsThatEndWithAllRings) {
    constexpr int second = 60;
    update(10 * second, 10000);
    EXPECT_FALSE(data->engagement);
    EXPECT_TRUE(states_seen & 1 << EncounterData::greeting);
    EXPECT_EQ(rings_seen, 0);
    EXPECT_FALSE(creature->flags & NamedObject::no_focus_target);

    update(10 * second, 700);  // beyond what he strikes at when somebody comes near
    EXPECT_EQ(hits, 0);
    // 15 is 1 + 2 + 4 + 8, the bits of all four rings. He gets up to 60 more seconds to use them.
    for (int i = 0; i < 60 && rings_seen != 15; ++i) {
        update(second, 700);
    }
    EXPECT_EQ(rings_seen, 15);
    EXPECT_TRUE(states_seen & 1 << EncounterData::mode_steps_are_over);

    bool was_target = false, was_none = false;
    for (int i = 0; i < 60 * second; ++i) {
        // One frame at a time, since the flag may change back within a longer run.
        update(1, 700);
        (creature->flags & NamedObject::no_focus_target ? was_none : was_target) = true;
    }
    EXPECT_TRUE(was_target && was_none);  // he can be hit between two rounds

    update(5 * second, 100);
    EXPECT_GT(hits, 0);
    update(10 * second, 10000);
    EXPECT_FALSE(data->engagement);
    EXPECT_FALSE(data->watches_first_ring);  // or he would wait for its end before all rings
}

TEST_F(LargeEncounterTest, FallsAfterAsManyHitsAsHeCanBear) {
    data->strength = 2;
    update(1, 10000);
    // With a strength of 2 the first hit costs him his animation and the second begins the end.
    for (const auto state : {EncounterData::without_animation, EncounterData::ending}) {
        creature->message.kind = ActorMessage::hit;
        update(2, 10000);  // he staggers, and then it counts
        EXPECT_EQ(data->state, state);
        EXPECT_EQ(creature->message.kind, 0);
    }
    update(3, 10000);
    EXPECT_EQ(data->state, EncounterData::over);
    // over is final: 600 more hits do not bring him out of it.
    for (int i = 0; i < 600; ++i) {
        creature->message.kind = ActorMessage::hit;
        update(1, 10000);
        EXPECT_EQ(data->state, EncounterData::over);
    }
}

TEST_F(LargeEncounterTest, ForgetsWhatHeWasAboutToDoWhenTheHeroUsesAnItem) {
    data->state = EncounterData::greeting;
    controller->state = HeroState::using_item;
    // A single update is enough, because the hero's state is looked at before the greeting can go
    // on.
    update(1, 10000);
    EXPECT_EQ(data->state, EncounterData::standing);
}

}  // namespace
