// The enemy that fires and strikes from where it stands.
#include "title/creatures/standing_attacker.h"

#include "support/creature_test.h"
#include "support/level_objects.h"
#include "title/actors/actor_strike.h"

using namespace title;

namespace {

using StandingAttackerTest = CreatureTest;

// Takes one attacker through its whole round, waiting, firing, striking and waiting again, and
// then lets a hit end it. Time ends the waiting, while the end of an animation ends the other
// steps.
TEST_F(StandingAttackerTest, FiresStrikesAndVanishesWhenHit) {
    add_to_level(creature, make_text("attacker one"));
    standing_attacker_create(creature);
    const auto attacker = creature->controller.as<StandingAttackerRecord>();
    give_models(attacker->action.models->slots);
    EXPECT_EQ(attacker->shot_interval, 5);
    EXPECT_EQ(attacker->sound_number, 1);
    const auto update = [&] {
        standing_attacker_update(creature);
        return attacker->state;
    };
    EXPECT_EQ(update(), StandingAttackerRecord::waiting);
    int frames = 0;
    while (update() == StandingAttackerRecord::waiting) {
        ASSERT_LT(++frames, 1000);
    }
    // The wait has to last the shot_interval of 5 seconds.
    EXPECT_NEAR(frames * *frame_duration, 5, 0.1);
    EXPECT_EQ(attacker->state, StandingAttackerRecord::firing);
    own_models->end();
    EXPECT_EQ(update(), StandingAttackerRecord::striking);

    int strikes = 0;
    // Counts the strikes and reports each as a success. Of the next three updates only the first
    // may strike: in the second the hero is 1 beyond strike_distance, and in the third he is near
    // but already being hit.
    stand_in(actor_strike_hero, [&](Ptr<ActorRecord>, const Mat4&, Ptr<char>) { return ++strikes > 0; });
    attacker->action.strike_volume = heap_new<Ptr<char>>();
    update();
    scene_frame_move(hero->frame, {attacker->strike_distance + 1, 0, 0});
    update();
    scene_frame_move(hero->frame, {0, 0, 0});
    controller->state = HeroState::hit;
    update();
    EXPECT_EQ(strikes, 1);

    own_models->end();
    EXPECT_EQ(update(), StandingAttackerRecord::waiting);
    // A first_double_hit leaves it waiting; a plain hit makes it vanish.
    creature->message = {.kind = ActorMessage::first_double_hit, .is_pending = true};
    EXPECT_EQ(update(), StandingAttackerRecord::waiting);
    creature->message = {.kind = ActorMessage::hit, .is_pending = true};
    EXPECT_EQ(update(), StandingAttackerRecord::vanishing);
    own_models->end();
    update();
    EXPECT_TRUE(creature->flags & NamedObject::switched_off);
}

}  // namespace
