// The character who floats, hits the hero and vanishes when it is struck down.
#include "title/characters/attackers/vanishing_character.h"

#include "support/creature_test.h"
#include "title/actors/hero_awareness.h"
#include "title/navigation/walker_record.h"

using namespace title;

namespace {

// Drives the character's record straight into chosen states and checks what the next update makes
// of it. The fixture creates the character on the creature that the base fixture supplies and
// keeps a typed pointer to its controller, so a test can write a state, call update() and read the
// result. Model ends are triggered by hand, since they are what moves the record on.
class VanishingCharacterTest : public CreatureTest {
  protected:
    void SetUp() override {
        CreatureTest::SetUp();
        vanishing_character_create(creature);
        record = creature->controller.as<VanishingCharacter>();
    }

    void update() { vanishing_character_update(creature); }

    Ptr<VanishingCharacter> record;
};

// The lift is not put back between calls, so the order of the expectations matters: 30 goes to 40,
// then 20, 0, 0 and 15, within the limits of -10 and 40.
TEST_F(VanishingCharacterTest, RisesAndSinksBetweenItsLimits) {
    record->lowest_lift = -10;
    record->highest_lift = 40;
    record->action.lift = 30;
    const auto lift_in = [&](ActionState state) {
        record->action.state = state;
        return vanishing_character_ramp_step(creature)->action.lift;
    };
    EXPECT_EQ(lift_in(ActionState::guard_walking), 40);
    EXPECT_EQ(lift_in(ActionState::guard_chasing), 20);
    EXPECT_EQ(lift_in(ActionState::guard_striking), 0);
    EXPECT_EQ(lift_in(ActionState::guard_lunging), 0);
    EXPECT_EQ(lift_in(ActionState::guard_returning), 15);
}

TEST_F(VanishingCharacterTest, HitsTheHeroUntilItVanishes) {
    scene_frame_move(hero->frame, {0, 0, 1000});
    update();
    EXPECT_EQ(record->state, VanishingCharacter::acting);
    EXPECT_EQ(record->action.hit_class, HitClass::vanishing);
    EXPECT_FALSE(hero->message.is_pending);
    // Ten units away is near enough for a hit, where the hero's first place was not.
    scene_frame_move(hero->frame, place_of(creature->frame) + Vec3{10, 0, 0});
    update();
    EXPECT_TRUE(hero->message.is_pending);
    EXPECT_EQ(hero->message.source, creature);

    record->state = VanishingCharacter::is_hit;
    show(hero_models[0].model);
    // The hit state lasts as long as the defeat model plays; an update before its end must change
    // nothing.
    own_models->show(record->action.models->slots[CharacterModel::defeat].model);
    update();
    EXPECT_EQ(record->state, VanishingCharacter::is_hit);
    own_models->end();
    update();
    EXPECT_EQ(record->state, VanishingCharacter::acting);
    EXPECT_EQ(record->action.state, ActionState::guard_chase_start);

    record->state = VanishingCharacter::reacting;
    own_models->end();
    update();
    EXPECT_EQ(record->state, VanishingCharacter::vanishing);
    EXPECT_TRUE(creature->frame->is(SceneFrame::hidden));
    // Vanishing takes two updates: the first hides the frame, the second switches the object off.
    update();
    EXPECT_EQ(record->state, VanishingCharacter::gone);
    EXPECT_TRUE(creature->flags & NamedObject::switched_off);

    vanishing_character_destroy(creature);
    EXPECT_FALSE(creature->controller);
    EXPECT_FALSE(heap_is_block(record));
}

}  // namespace
