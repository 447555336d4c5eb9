// Two characters with models of their own: one goes to and fro on a script's word, the other fouls the air.
#include "support/creature_test.h"
#include "support/level_objects.h"
#include "title/actors/behaviour_state.h"
#include "title/characters/attackers/cloud_puffer.h"
#include "title/characters/bystanders/gliding_character.h"
#include "title/maths/curve_path.h"
#include "title/objects/borrowed_objects.h"

using namespace title;

namespace {

using ModelActorsTest = CreatureTest;

TEST_F(ModelActorsTest, GoesToTheOtherPointOfItsPath) {
    const auto path = heap_new<CurvePath>();
    // Only the second point is written; the character has to travel the 100 units to it.
    path->points = heap_new<Vec4>(2);
    path->points[1] = {0, 0, 100, 1};
    creature->pacing_path = path;
    gliding_character_create(creature);
    const auto character = creature->controller.as<GlidingCharacter>();
    give_models(character->models);
    const auto update = [&] {
        gliding_character_update(creature);
        return character->state;
    };
    // The first update brings the new character to rest, so its result is not checked.
    update();
    EXPECT_EQ(update(), GlidingCharacter::resting);

    // This just asks for the journey. The next update begins it, and setting_off lasts until its
    // animation ends, however many updates pass.
    gliding_character_move_start(creature, 50);
    EXPECT_EQ(update(), GlidingCharacter::setting_off);
    EXPECT_EQ(update(), GlidingCharacter::setting_off);
    own_models->end();
    EXPECT_EQ(update(), GlidingCharacter::moving);
    int frames = 0;
    while (update() == GlidingCharacter::moving) {
        ASSERT_LT(++frames, 1000);
    }
    // 100 units at a speed of 50 take 2 seconds. The tolerance covers the frame that was already
    // counted as moving before the loop.
    EXPECT_NEAR(frames * *frame_duration, 2, 0.1);
    // Compared exactly, because the last step must land on the point and not pass it.
    EXPECT_EQ(place_of(creature->frame).z, 100);
    own_models->end();
    EXPECT_EQ(update(), GlidingCharacter::resting);
    // One request makes one journey: it does not set off again by itself.
    EXPECT_EQ(update(), GlidingCharacter::resting);
}

TEST_F(ModelActorsTest, FallsFromOneHit) {
    const auto record = heap_new<CloudPuffer>();
    creature->controller = record;
    for (Ptr<MultiPartModel>& model : record->models) {
        model = own_models->make();
    }
    const auto update = [&] {
        cloud_puffer_update(creature);
        return record->state;
    };
    // The message has to be taken even in a state that ignores hits. Left pending, it would strike
    // as soon as the character could be hurt.
    const auto hit = [&] {
        creature->message = {.kind = ActorMessage::hit, .is_pending = true};
        const auto state = update();
        EXPECT_FALSE(creature->message.is_pending);
        return state;
    };
    EXPECT_EQ(hit(), CloudPuffer::waking);  // nothing hurts it before it is there
    update();
    own_models->end();
    EXPECT_EQ(update(), CloudPuffer::resting);
    own_models->end();
    *game_clock = 1;
    EXPECT_EQ(update(), CloudPuffer::puffing);
    update();
    // The end of the puffing is set ahead of the clock, so it goes on for a while and the next hit
    // meets it in the middle.
    EXPECT_GT(record->state_end, *game_clock);

    EXPECT_EQ(hit(), CloudPuffer::falling);
    own_models->end();
    EXPECT_EQ(update(), CloudPuffer::lying);
    // A further hit is taken but does not make it fall a second time.
    EXPECT_EQ(hit(), CloudPuffer::lying);
}

// The tint is shared by all puffers, so destroying one may clear it only when no other is left,
// and one whose object is borrowed still counts.
TEST_F(ModelActorsTest, ViewsAreTintedUntilTheLastOneIsGone) {
    constexpr Behaviour puffing{60};
    // The exit function is all that ties behaviour 60 to the puffers here, as the entry gets
    // nothing else.
    behaviour_states.as<BehaviourState>()[puffing].exit = cloud_puffer_destroy;
    const Ptr<ActorRecord> other = make_at({}), borrowed = make_at({});
    for (const Ptr<ActorRecord> actor : {creature, other, borrowed}) {
        add_to_level(actor, nullptr);
        actor->behaviour_state = puffing;
        actor->controller = heap_new<CloudPuffer>();
    }
    // The exchange moves the puffing state into parked_state and marks the actor as borrowed in
    // one step. From then on its own state no longer tells that it is a puffer.
    borrowed_objects[0] = {.object = borrowed,
                           .parked_state = std::exchange(borrowed->behaviour_state, Behaviour::borrowed)};
    *cloud_puffer_tints_view = true;
    cloud_puffer_destroy(creature);
    cloud_puffer_destroy(other);
    // Only the borrowed one is left now, and it has to be found through its parked state.
    EXPECT_TRUE(*cloud_puffer_tints_view);
    cloud_puffer_destroy(borrowed);
    EXPECT_FALSE(*cloud_puffer_tints_view);
}

}  // namespace
