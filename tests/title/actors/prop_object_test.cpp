// Props from the moment when a character brings one out to what the hero makes of it.
#include "title/actors/prop_object.h"

#include <set>

#include "support/hero_course.h"
#include "title/actors/actor_record.h"
#include "title/actors/prop_object_behaviour.h"
#include "title/files/file_stream.h"
#include "title/hero/carrying/carry.h"
#include "title/hero/touching/interaction_tests.h"
#include "title/hero/update.h"
#include "title/hud/context_action.h"
#include "title/input/active_pad.h"
#include "title/objects/level_box_list.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/system/hero_state.h"

using namespace title;

namespace {

// Plays a prop through its life with a real hero on a plain floor. A character standing 60 ahead
// of him brings the prop out, take_up() gets it into his hands, press_action() makes him release
// it, and let_go() waits for the state in which it should end. The helpers depend on that order,
// as each starts from the state that the one before has reached.
class PropObjectTest : public HeroCourseTest {
  protected:
    void SetUp() override {
        HeroCourseTest::SetUp();
        build({floor(-500, 0, 3000, 0)});
        // No marked boxes may be left in the list, or a prop that lands in one would be lost
        // instead of lying there.
        level_box_list_reset();
        object = make_prop();
        character = make_actor("character");
        scene_frame_attach(room->frame, character->frame, 0);
        character->frame->worlds[0].translation() = character->frame->worlds[1].translation() = {0, half_height, 60};
        put_hero({0, 0, 0});
    }

    Ptr<ActorRecord> make_prop() {
        const Ptr<ActorRecord> prop = make_actor(plain_object_type.get());
        prop->half_extents = {10, 20, 10};
        scene_frame_attach(room->frame, prop->frame, 0);
        // This gives the prop its controller, which holds its state. When the places for props are
        // used up the controller stays null.
        prop_object_create(prop);
        return prop;
    }

    u8 state() const { return prop_object_get_state(object); }

    // The prop moves before the hero in each frame, so he acts on its state of the same frame.
    void run(int frames) {
        for (int i = 0; i < frames; ++i) {
            prop_object_update(object);
            hero_update(hero);
        }
    }

    /// Lets the hero take the prop up and carry it.
    void take_up() {
        // A failed ASSERT leaves this helper and not the test that called it, so the test goes on
        // and may report further failures.
        prop_object_bring_out(character);
        run(2);
        ASSERT_EQ(state(), PropStateRecord::can_be_taken_up);
        // The test for an offer also fills carry_offer, which the hero needs once his state is
        // switched to start_carrying by hand.
        ASSERT_TRUE(hero_interaction_test_action_object(hero, controller, object, controller->carry_offer));
        controller->state = HeroState::start_carrying;
        // Three animations lie between the start and walking with the prop. Each gets two frames
        // to begin and is then ended early.
        for (int i = 0; i < 3; ++i) {
            run(2);
            end_animation();
        }
        ASSERT_EQ(controller->scratch<HeroCarryState>().phase, HeroCarryState::walking);
        ASSERT_EQ(state(), PropStateRecord::carried);
    }

    void press_action() {
        // The press lasts one frame. Clearing the control afterwards keeps the following frames
        // from seeing it as a new press.
        pad_control(action_control).press = 1;
        pad_control(action_control).value = 1;
        run(1);
        pad_control(action_control) = {};
    }

    /// Where the prop ends once the hero has let it go. He walks on.
    void let_go(u8 end) {
        push_stick(0, 1);
        // Stops at the first frame in the wanted state. If that state is not reached within 400
        // frames, the expectation below fails.
        for (int i = 0; i < 400 && state() != end; ++i) {
            run(1);
        }
        EXPECT_EQ(state(), end);
        EXPECT_NE(controller->state, HeroState::carrying);
    }

    Ptr<ActorRecord> object, character;
};

TEST_F(PropObjectTest, IsThrownAndLiesWhereItFalls) {
    EXPECT_TRUE(object->frame->is(SceneFrame::hidden));
    take_up();
    press_action();
    let_go(PropStateRecord::lying);
    // A prop that was just dropped would lie near the hero's start. More than 200 ahead means that
    // it has flown.
    EXPECT_GT(place_of(object->frame).z, 200);
    EXPECT_NEAR(place_of(object->frame).y, 0, 2);

    const GuestLocal<Ptr<ActorRecord>> holder(object);
    prop_object_put_away(*holder);
    EXPECT_TRUE(object->frame->is(SceneFrame::hidden));
    EXPECT_EQ(prop_object_bring_out(character), object) << "it can be used again";
}

TEST_F(PropObjectTest, IsLostInMarkedBoxesAndBelowTheWorld) {
    const auto box = heap_new<VolumeDef>();
    // The box covers the whole floor and reaches 50 above it, so the prop ends inside wherever it
    // comes down.
    box->half_extents = {10000, 50, 10000};
    level_box_list_add(box);
    take_up();
    press_action();
    let_go(PropStateRecord::lost);
    EXPECT_EQ(prop_object_bring_out(character), nullptr);

    // A lost prop is not brought out again, so the second part needs a new one.
    object = make_prop();
    put_hero({0, 0, 2900});
    character->frame->worlds[0].translation() = character->frame->worlds[1].translation() = {0, half_height, 2960};
    take_up();
    press_action();
    let_go(PropStateRecord::lost);
}

// "Basket" finds the instance called "basket", so names are compared without regard to case. A
// name that no instance has, such as "nothing", is accepted by the list with the same result of 1.
TEST_F(PropObjectTest, ReachesThePlaceWhereItIsSetDown) {
    const auto basket = heap_new<RoomInstance>();
    basket->name = make_text("basket");
    basket->frame = heap_new<ModelInstance>();
    basket->frame->name = make_text("basket");
    basket->frame->worlds[0] = basket->frame->worlds[1] = identity;
    basket->frame->worlds[0].translation() = basket->frame->worlds[1].translation() = {0, 0, 125};
    // The room gets a copy of the instance, so its name and frame must be complete before this
    // line.
    room->instances[room->instance_count++] = *basket;
    EXPECT_EQ(set_down_list_add(make_text("Basket")), 1);
    EXPECT_EQ(set_down_list_add(make_text("nothing")), 1);
    take_up();
    press_action();
    let_go(PropStateRecord::at_place);
    EXPECT_NEAR(place_of(object->frame).z, 125, 30);
}

TEST_F(PropObjectTest, LiesForItsCharacterAfterItHasFreedItself) {
    take_up();
    // Written directly, so that the test starts at the moment when the prop has left the hero's
    // hands by itself.
    object->controller.as<PropStateRecord>()->state = PropStateRecord::slipped_away;
    run(2);
    EXPECT_EQ(state(), PropStateRecord::lying);
}

TEST_F(PropObjectTest, PassesItsTimeInASocket) {
    prop_object_bring_out(character);
    prop_object_enter_socket(object, make_actor("socket"));
    std::set<u8> states;
    for (int i = 0; i < 200; ++i) {
        prop_object_update(object);
        states.insert(state());
    }
    // The sets must be equal: each of the three states has to come up within 200 updates, and no
    // other may.
    EXPECT_EQ(states, (std::set<u8>{PropStateRecord::resting, PropStateRecord::choosing_variant,
                                    PropStateRecord::playing_variant}));
}

TEST_F(PropObjectTest, TwentyHaveRoomInALevel) {
    // SetUp has already made one prop, so 19 more fill the twenty places and the next one goes
    // without a controller.
    for (int i = 1; i < 20; ++i) {
        EXPECT_TRUE(make_prop()->controller);
    }
    const Ptr<ActorRecord> last = make_prop();
    EXPECT_FALSE(last->controller);
    EXPECT_EQ(prop_object_get_state(last), 0);
    // A null prop is not treated like one without a controller: it counts as ready to be taken up,
    // while the other has state 0.
    EXPECT_EQ(prop_object_get_state(nullptr), PropStateRecord::can_be_taken_up);

    for (int i = 0; i < 25; ++i) {  // the list of boxes lies behind
        level_rooms[0]->instances->name = make_text("place");
        set_down_list_add(make_text("place"));
    }
    // Five of the 25 additions are refused. Had they been written past the end, the pointer to the
    // boxes would no longer be null.
    EXPECT_EQ(*set_down_place_count, 20);
    EXPECT_FALSE(*level_boxes);
}

}  // namespace
