// How the hero carries, loses and throws things, is thrown himself, and rides up and down a pole, on real ground.
#include "support/hero_course.h"
#include "title/actors/actor_record.h"
#include "title/actors/prop_object.h"
#include "title/effects/rays/pulsing_wedges.h"
#include "title/files/file_stream.h"
#include "title/hero/animations.h"
#include "title/hero/carrying/carry.h"
#include "title/hero/carrying/follower_slot.h"
#include "title/hero/carrying/object_lift.h"
#include "title/hero/carrying/thrown_object.h"
#include "title/hero/climbing/attachment.h"
#include "title/hero/climbing/vertical_ride.h"
#include "title/hero/touching/interaction_tests.h"
#include "title/hero/update.h"
#include "title/hero/walking/placement.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/system/heap.h"
#include "title/system/hero_state.h"

using namespace title;

namespace {

// Puts the hero on ground made of simple faces and starts him in the middle of a task by writing
// the controller's state and its request or scratch data directly. The tests then update him frame
// by frame and read back his place, state and phase. Animations are moved or ended by hand where a
// phase waits for them. The set-up supplies one creature with a prop record, which serves as the
// thing carried, thrown or received.
class HeroBurdenTest : public HeroCourseTest {
  protected:
    void SetUp() override {
        HeroCourseTest::SetUp();
        object = make_actor("creature");
        prop = heap_new<PropStateRecord>();
        object->controller = prop;
    }

    // Starts him already walking with the object in his hands, so that a test need not go through
    // lifting it first.
    void carry(f32 from) {
        put_hero({0, 0, from});
        // The scratch data is viewed as the type that belongs to the state, so it has to be filled
        // in to match the state set below. The assignment replaces the whole record, including the
        // fields not named.
        auto& carry = controller->scratch<HeroCarryState>();
        carry = {.object = object,
                 .phase = HeroCarryState::walking,
                 .gait_model = HeroModel::carry_standing,
                 .kind = HeroCarryState::plain};
        controller->state = HeroState::carrying;
    }

    Ptr<ActorRecord> object;
    Ptr<PropStateRecord> prop;
};

TEST_F(HeroBurdenTest, WalksTheSameWayAtEveryRateAndStopsAtEdges) {
    // Level ground, then a ramp that rises 60 between z = 300 and z = 600, then level ground that
    // breaks off at z = 900.
    build({floor(-500, 0, 300, 0), floor(300, 0, 600, 60), floor(600, 60, 900, 60)});
    for (const f32 rate : {30.0f, 60.0f, 144.0f}) {
        set_rate(rate);
        carry(0);
        push_stick(0, 1);
        // Eight seconds at every rate, which is 240, 480 and 1152 frames, so the distance covered
        // can be compared.
        for (int frame = 0; frame < 8 * rate; ++frame) {
            hero_update(hero);
        }
        // A height of 60 shows that he has come up the ramp, and a place near 890 that he has
        // stopped just before the edge at 900 although the stick is still pushed.
        EXPECT_NEAR(feet().y, 60, 2) << rate;
        EXPECT_NEAR(feet().z, 890, 20) << rate;
    }
}

TEST_F(HeroBurdenTest, LosesWhatFreesItselfHoweverThePlayerPushesTheStick) {
    build({floor(-500, 0, 3000, 0)});
    carry(0);
    // A reference into the controller, so the changes below reach the state that carry() has just
    // written. They have to come after it, because it replaces the whole record.
    auto& carried = controller->scratch<HeroCarryState>();
    carried.kind = HeroCarryState::living;
    carried.hold_time = 6;
    const TestModels object_models(object->models);
    // The creature changes its model while it struggles, so every model it may need has to exist
    // before the first update.
    for (Ptr<MultiPartModel>* model :
         {&prop->carried_model, &prop->carried_gait_1_model, &prop->carried_gait_2_model, &prop->carried_gait_3_model,
          &prop->restless_model, &prop->struggling_model, &prop->escaping_model, &prop->escaped_model}) {
        *model = object_models.make();
    }
    for (int frame = 0; frame < 300; ++frame) {
        // Ten frames pushed and ten released, over and over, so that he keeps changing between
        // walking and standing.
        push_stick(0, frame % 20 < 10 ? 1 : 0);
        hero_update(hero);
        // Ends the creature's animation after every 60 frames, five times in all, so that phases
        // which wait for its end can go on.
        if (frame % 60 == 59) {
            object_models.end();
        }
    }
    // Losing the creature is still part of carrying: the state changes only in the update after
    // the animation has ended.
    EXPECT_TRUE(shows(HeroModel::carry_losing));
    EXPECT_EQ(controller->state, HeroState::carrying);
    end_animation();
    hero_update(hero);
    EXPECT_EQ(controller->state, HeroState::start_on_foot);
}

TEST_F(HeroBurdenTest, TakesAThingUpAsItsAnimationTells) {
    build({floor(-500, 0, 500, 0)});
    put_hero({0, 0, 0});
    // The offer holds the pose in which he already stands, so he has no way to go before he lifts.
    controller->lift_offer = {object, {}, scene_frame_world(hero->frame)};
    controller->state = HeroState::start_lifting;
    hero_update(hero);
    // The frames tested below are read from the table's first row, so the test follows the table
    // if its numbers change.
    const LiftVariantRow& row = lift_variants[0];
    EXPECT_TRUE(shows(row.model));
    const auto& lift = controller->scratch<LiftCarryState>();
    // Sets the animation to a frame, lets one update react to it and returns the phase that
    // results.
    const auto phase_at = [&](int frame) {
        show_frame(static_cast<f32>(frame));
        hero_update(hero);
        return lift.phase;
    };
    // The grip begins after its frame: on grip_frame itself he is still reaching, and one frame
    // later he holds the object.
    EXPECT_EQ(phase_at(row.grip_frame), LiftCarryState::reaching);
    EXPECT_EQ(phase_at(row.grip_frame + 1), LiftCarryState::carrying);
    EXPECT_FALSE(object->flags & NamedObject::switched_off);
    // Letting go already counts on its own frame, unlike the grip, and it is here that the object
    // is switched off.
    EXPECT_EQ(phase_at(row.release_frame), LiftCarryState::let_go);
    EXPECT_TRUE(object->flags & NamedObject::switched_off);
    push_stick(0, 1);
    // The free frame is exclusive like the grip frame, so he is still lifting on it and leaves one
    // frame later.
    phase_at(row.free_frame);
    EXPECT_EQ(controller->state, HeroState::lifting);
    phase_at(row.free_frame + 1);
    EXPECT_EQ(controller->state, HeroState::start_on_foot);
}

TEST_F(HeroBurdenTest, ThrownObjectSpinsAndRollsToRest) {
    build({floor(-500, 0, 5000, 0)});
    put_hero({0, 0, 0});
    // Starts in full flight, 90 above the ground and moving along z, with a spin about the x axis.
    controller->thrown = {.object = object,
                          .is_flying = true,
                          .position = {0, 90, 0},
                          .velocity = {0, 0, 1500},
                          .spin_axis = {1, 0, 0},
                          .spin_speed = 6};
    thrown_object_update(hero, controller->thrown);
    // One update turns the object by its spin speed times the frame's duration, and the z part of
    // its third axis is the cosine of that angle. At 60 frames a second that would be 0.1 radians
    // and about 0.995.
    EXPECT_NEAR(scene_frame_world(object->frame).axis(2).z, std::cos(6 * *frame_duration), 0.001);
    // The limit of 400 lets the test fail below instead of running on if the object does not come
    // to rest.
    for (int frame = 0; frame < 400 && controller->thrown.is_flying; ++frame) {
        thrown_object_update(hero, controller->thrown);
    }
    EXPECT_FALSE(controller->thrown.is_flying);
    EXPECT_TRUE(*thrown_object_has_landed);
    EXPECT_NEAR(place_of(object->frame).y, 0, 5);
}

// No ground is built here, so nothing can stop the fall. The flight still has to end, with the
// object switched off and without counting as landed.
TEST_F(HeroBurdenTest, ThrownObjectIsGoneOnceItHasLeftTheWorld) {
    put_hero({0, 0, 0});
    controller->thrown = {.object = object, .is_flying = true, .position = {0, 90, 0}, .velocity = {0, 0, 1500}};
    for (int frame = 0; frame < 600; ++frame) {
        thrown_object_update(hero, controller->thrown);
    }
    EXPECT_FALSE(controller->thrown.is_flying);
    EXPECT_FALSE(*thrown_object_has_landed);
    EXPECT_TRUE(object->flags & NamedObject::switched_off);
}

// Starting a throw while the last object is still in the air settles that one first. It counts as
// landed where it is, at z = 700, because the record is needed for the next object.
TEST_F(HeroBurdenTest, ThrownObjectTakesEffectBeforeTheNextOneLeavesTheHand) {
    controller->thrown = {.object = object, .is_flying = true, .position = {0, 90, 700}};
    controller->state = HeroState::start_throwing;
    hero_update(hero);
    EXPECT_FALSE(controller->thrown.is_flying);
    EXPECT_TRUE(*thrown_object_has_landed);
    EXPECT_EQ(thrown_landing_place->z, 700);
}

TEST_F(HeroBurdenTest, ThrownItemLiesWhereItHasFallen) {
    build({floor(-500, 0, 5000, 0)});
    put_hero({0, 0, 0});
    // With half extents of 5 the object's centre has to come to rest 5 above the ground, which is
    // what the last check expects.
    object->volume.half_extents = {5, 5, 5};
    // Both world matrices get the same place, so it makes no difference which of them is read.
    object->frame->worlds[0].translation() = object->frame->worlds[1].translation() = {0, 150, 0};
    *hero_follower = object;
    *follower_phase = FollowerPhase::flying;
    *follower_velocity = {0, 0, 750};
    *follower_place = {900, 0, 0};  // of the throw before
    // The effect starts in mid-flight, so the place has to be taken from the object's frame at
    // height 150 and not from the stale value set above.
    follower_slot_effect_start();
    EXPECT_EQ(follower_place->y, 150) << "struck in its flight";
    *follower_phase = FollowerPhase::flying;
    // Lets it fall for at most 120 updates. The x of 0 at the end shows that nothing is left of
    // the 900 from the earlier throw.
    for (int frame = 0; frame < 120 && *follower_phase == FollowerPhase::flying; ++frame) {
        follower_slot_update();
    }
    EXPECT_EQ(*follower_phase, FollowerPhase::lying);
    EXPECT_EQ(follower_place->x, 0);
    EXPECT_NEAR(follower_place->y, 5, 1);
}

TEST_F(HeroBurdenTest, FliesAndLandsBetweenSlopesTooSteepToStandOn) {
    // Two slopes that rise 500 over 300, about 59 degrees, and meet in a valley at z = 0. He
    // starts 400 above its bottom, where neither side lets him stand.
    build({floor(-300, 500, 0, 0), floor(0, 0, 300, 500)});
    put_hero({-300, 400, 0});
    controller->state = HeroState::start_launched;
    for (int frame = 0; frame < 400 && controller->state != HeroState::on_foot; ++frame) {
        hero_update(hero);
        // Ends his animation after every 60 frames, so that phases which wait for one can go on.
        if (frame % 60 == 59) {
            end_animation();
        }
    }
    EXPECT_EQ(controller->state, HeroState::on_foot);
    EXPECT_GT(feet().y, -5);
}

TEST_F(HeroBurdenTest, ReceivesThingsAtHisPlaceBeforeTheGiver) {
    build({floor(-1000, 0, 1000, 0)});
    InteractionCandidate offer{true, 0, {}, identity, object, {}};
    // The placement is that of his body's centre, hence half_height for a place whose ground is at
    // 0. He has to walk 60 along z to reach it.
    offer.placement.translation() = {0, half_height, 60};
    controller->held_object_offer = controller->card_offer = offer;
    // Both ways of receiving are tried with a card place as the giver, and the card also with a
    // giver of another class.
    const struct {
        HeroState start;
        ObjectClass giver;
    } cases[] = {{HeroState::start_taking_object, ObjectClass::card_place},
                 {HeroState::start_taking_card, ObjectClass::card_place},
                 {HeroState::start_taking_card, ObjectClass(0)}};
    for (const auto& [start, giver] : cases) {
        // Puts him back to the start for each case, so that every one of them has to cover the 60
        // again.
        put_hero({0, 0, 0});
        object->class_number = giver;
        controller->state = start;
        int frames = 0;
        for (; frames < 400 && controller->state != HeroState::on_foot; ++frames) {
            hero_update(hero);
            if (frames % 20 == 19) {
                end_animation();
            }
        }
        EXPECT_EQ(controller->state, HeroState::on_foot) << start;
        // More than 20 frames show that he has gone through the act and not just dropped out of it
        // at once.
        EXPECT_GT(frames, 20) << start;
        EXPECT_NEAR(feet().z, 60, 1) << start;
    }
}

TEST_F(HeroBurdenTest, HoldsOnToWhatCarriesHimAway) {
    build({floor(-1000, 0, 1000, 0)});
    const Ptr<SceneFrame> boat = make_frame("boat");
    // Hangs the boat under the room's frame, so that it belongs to the same scene as the hero.
    scene_frame_attach(room->frame, boat, 0);
    put_hero({0, 0, 0});
    // The place he is to reach lies 300 along z, seen from the boat, which is still at the origin.
    controller->attach_request = {false, boat, {0, 0, 300}, 0.5f};
    controller->state = HeroState::start_attached;
    // Runs until he leaves the free phase, at most 200 updates. The rest of the test makes sense
    // only if he has caught hold, so that is asserted.
    for (int frame = 0; frame < 200 && controller->scratch<HeroAttachState>().phase == HeroAttachState::free; ++frame) {
        hero_update(hero);
    }
    ASSERT_EQ(controller->scratch<HeroAttachState>().phase, HeroAttachState::catching_hold);
    EXPECT_NEAR(feet().z, 300, 1);
    // The boat moves after he has caught hold, and a single update has to take him the same 100
    // along x.
    scene_frame_move(boat, {100, 0, 0});
    hero_update(hero);
    EXPECT_NEAR(feet().x, 100, 1);
    end_animation();
    hero_update(hero);
    EXPECT_EQ(controller->state, HeroState::start_on_foot);
}

TEST_F(HeroBurdenTest, IsThrownBackByAHit) {
    build({floor(-1000, 0, 1000, 0)});
    put_hero({0, 0, 0});
    *pulsing_wedges_node_type = 99;
    object->class_number = ObjectClass::other_head;
    // The source stands in front of him at z = 200, so the blow has to drive him towards negative
    // z.
    object->frame->worlds[0].translation() = object->frame->worlds[1].translation() = {0, 90, 200};
    hero->message.source = object;
    controller->state = HeroState::start_hit;
    for (int frame = 0; frame < 90; ++frame) {
        hero_update(hero);
    }
    // The way back is measured by his own width: four times half_width, with his feet still on the
    // ground.
    EXPECT_NEAR(feet().z, -4 * half_width, 1);
    EXPECT_NEAR(feet().y, 0, 1);
}

TEST_F(HeroBurdenTest, StaysOnTheGroundOnWhichHeJustStands) {
    build({floor(-500, 0, 500, 0)});
    // Standing exactly on the ground and being sunk 10 into it both have to end at height 0.
    for (const f32 height : {0.0f, -10.0f}) {
        put_hero({50, height, 0});
        hero_placement_move(nullptr);
        EXPECT_NEAR(feet().y, 0, 1) << height;
    }
}

TEST_F(HeroBurdenTest, RidesAPoleToItsEnds) {
    build({floor(-500, 0, 500, 0)});
    const Ptr<SceneFrame> pole = make_frame("pole");
    // The half height of 300 and the centre at 300 make the pole reach from the ground up to 600.
    pole->half_extents = {10, 300, 10, 0};
    pole->worlds[0].translation() = pole->worlds[1].translation() = {0, 300, 0};
    TravelPose offer{};
    // The game's own function works out where he has to stand, so the test does not depend on the
    // distance from the pole.
    hero_vertical_travel_pose_beside(hero, controller, pole, offer);
    offer.kind = TravelPose::beside;
    controller->course_step_height = 10;
    // The pose gives the centre of his body while put_hero takes the place of his feet, so
    // half_height is taken off.
    put_hero(offer.pose.translation() - Vec3{0, half_height, 0});
    controller->travel_offer = offer;
    controller->state = HeroState::start_riding;
    hero_update(hero);
    // Pushes the stick one way until he leaves the riding state. Each round updates twice: once so
    // that the ride can begin an animation, and again after that animation has been set to its end
    // and stopped.
    const auto ride = [&](f32 stick) {
        push_stick(0, stick);
        for (int i = 0; i < 100 && controller->state == HeroState::riding; ++i) {
            hero_update(hero);
            show_frame(stick > 0 ? 0 : TestModels::last_frame);  // he rides up in the animation of riding down
            multi_part_model_stop(hero->models.last_played);
            hero_update(hero);
        }
    };
    controller->course_exit_offset = {0, 100, 30};
    ride(1);
    // Copied, because the scratch data is used again by the next ride. He has to leave at the exit
    // offset taken from this upper pose.
    const Mat4 top = controller->scratch<HeroTravelState>().upper_pose;
    EXPECT_NEAR(distance(place_of(hero->frame), transform({0, 100, 30}, top)), 0, 0.1);
    // The second ride starts from the top of the pole, and the height above 400 confirms it before
    // he rides down to the ground.
    hero_vertical_travel_pose_on_top(hero, controller, pole, controller->travel_offer);
    controller->state = HeroState::start_riding;
    hero_update(hero);
    EXPECT_GT(feet().y, 400);
    ride(-1);
    EXPECT_NEAR(feet().y, 0, 0.1);
}

}  // namespace
