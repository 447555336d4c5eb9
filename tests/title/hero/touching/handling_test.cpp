// What the hero pushes, carries, throws, picks up and searches.
#include "support/hero_test.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_record.h"
#include "title/actors/prop_object.h"
#include "title/drawing/sprite_batch.h"
#include "title/files/file_stream.h"
#include "title/hero/body_size.h"
#include "title/hero/carrying/carry.h"
#include "title/hero/carrying/carry_goals.h"
#include "title/hero/carrying/follower_slot.h"
#include "title/hero/carrying/follower_throw.h"
#include "title/hero/carrying/thrown_object.h"
#include "title/hero/controller_setup.h"
#include "title/hero/touching/grip_push.h"
#include "title/hero/touching/notice.h"
#include "title/hero/touching/pickup.h"
#include "title/hero/touching/usable_places.h"
#include "title/hero/walking/movement_step.h"
#include "title/hud/caption_line.h"
#include "title/hud/context_action.h"
#include "title/input/active_pad.h"
#include "title/level_files/level_object_loader.h"
#include "title/lights/scene_lights.h"
#include "title/objects/level_box_list.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/colliders.h"
#include "title/progress/item_award.h"
#include "title/progress/progress_block.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/object_sound.h"
#include "title/sound/speech.h"
#include "title/system/frame_clock.h"
#include "title/system/heap.h"
#include "title/system/hero_state.h"
#include "title/system/player_progress.h"

using namespace title;

namespace {

class HeroPushTest : public HeroTest {
  protected:
    void SetUp() override {
        HeroTest::SetUp();
        object = make_actor("box");
        object->half_extents = {30, 30, 30};
        // Both worlds of the frame get the same place, so a reader of either one finds the box at
        // z 60. Its half height of 30 puts its bottom at height 0.
        object->frame->worlds[0].translation() = object->frame->worlds[1].translation() = {0, 30, 60};
        // The flag is read at each call, so a test can block the way between two steps by changing
        // is_free.
        stand_in(collider_body_resolve, [this](BodyMoveRecord&) { return is_free; });
        // The query reports a hit each time and only the height varies. A test makes the floor
        // uneven by changing ground.
        stand_in(collider_segment_query, [this](const SegmentQuery&, SegmentHit& hit) {
            hit.point = {0, ground, 0};
            return true;
        });
        const GuestLocal<GripRequest> request({identity, object, 80, 70});
        hero_grip_push_enter(hero, grip(), *request);
        // The grip has an animation of its own. It is ended and followed by one update, or the
        // first step of a test would still meet the entering phase.
        end_animation();
        act();
    }

    GripMoveState& grip() { return controller->scratch<GripMoveState>(); }
    // True means that he has let go and the state is over; false means that the grip goes on.
    bool act() { return hero_grip_push_update(hero, grip()); }

    /// Pushes or pulls until the hero stands again. Returns how far the object has moved.
    f32 step(f32 stick) {
        const f32 start = place_of(object->frame).z;
        // The stick is pushed for a single update and then centred, so that one step does not run
        // on into the next.
        pad_control(move_vertical_control).value = stick;
        act();
        pad_control(move_vertical_control).value = 0;
        // A step passes through several phases that wait for animations, so these are ended one by
        // one. The limit of 10 turns a phase that never returns to holding into a failure below
        // instead of an endless loop.
        for (int i = 0; i < 10 && grip().phase != GripMoveState::holding; ++i) {
            end_animation();
            act();
        }
        EXPECT_EQ(grip().phase, GripMoveState::holding);
        return place_of(object->frame).z - start;
    }

    Ptr<ActorRecord> object;
    bool is_free = true;
    f32 ground = 0;
};

// Each step is all or nothing: 100 units, or none if the stick is pushed too little, the way is
// blocked or the ground differs too much in height. A difference of 2 is accepted and one of 3 is
// refused.
TEST_F(HeroPushTest, MovesTheObjectByWholeSteps) {
    EXPECT_EQ(step(1), 100);
    EXPECT_EQ(step(-1), -100);
    EXPECT_EQ(step(0.4f), 0);
    is_free = false;  // something is in the way
    EXPECT_EQ(step(1), 0);
    is_free = true;
    ground = -3;  // the ground is uneven
    EXPECT_EQ(step(1), 0);
    ground = -2;
    EXPECT_EQ(step(1), 100);
    // The centre counts when the bottom is worked out: 30 + 20 - 50 = 0, which is within 2 of the
    // ground at -2. Without the centre the bottom would be at -20 and the step would be refused.
    object->half_extents.y = 50;
    object->centre.y = 20;  // a larger one
    EXPECT_EQ(step(1), 100);
}

TEST_F(HeroPushTest, GoesOnWhileTheStickIsHeld) {
    constexpr int rate = 60;
    // The frame duration is read-only to ordinary code, so the cast is needed to fix it at 1/60
    // second, in line with the clock that the loop advances.
    const_cast<f32&>(*frame_duration.get()) = 1.0f / rate;
    pad_control(move_vertical_control).value = 1;
    f32 before = place_of(object->frame).z;
    // Nine seconds of frames with no animation ended by hand, so the steps have to follow each
    // other by the clock alone.
    for (int frame = 0; frame < 9 * rate; ++frame) {
        *frame_clock_seconds += 1.0f / rate;
        act();
        const f32 now = place_of(object->frame).z;
        // Allows a change from -0.1 to 1.7 units per frame. A whole step of 100 taken at once, or
        // a snap back at the seam between two steps, falls outside.
        EXPECT_NEAR(now - before, 0.8, 0.9) << "it neither jumps nor goes back";
        before = now;
    }
    // The box began at z 60, so it has gone more than 300 units, which takes more than three steps
    // in a row.
    EXPECT_GT(before, 360);
    EXPECT_NE(grip().phase, GripMoveState::holding);
}

TEST_F(HeroPushTest, LetsGoByButtonOrWithoutHealth) {
    // Letting go by button takes an animation: the update returns false until that has ended, and
    // true after it.
    pad_control(let_go_control).press = 1;
    EXPECT_FALSE(act());
    EXPECT_FALSE(act());
    end_animation();
    EXPECT_TRUE(act());

    // Puts the grip back by hand, so that the second way of letting go starts from the same phase.
    grip().phase = GripMoveState::holding;
    pad_control(let_go_control).press = 0;
    EXPECT_FALSE(act());
    // Without health he lets go in the very next update, with no animation to wait for.
    player_progress->health = 0;
    EXPECT_TRUE(act());
}

// For the carry tests, SetUp fills the offer that a scan would have made and enters the state. It
// sets the state to carrying itself, as no hero_update runs here to do it.
class HeroCarryTest : public HeroTest {
  protected:
    void SetUp() override {
        HeroTest::SetUp();
        object = make_actor("creature");
        prop = heap_new<PropStateRecord>();
        // The object's own state record is how hero and object talk: the carry code writes its
        // state, and the object's behaviour answers through the same field.
        object->controller = prop;
        controller->carry_offer.object = object;
        controller->carry_offer.hero_pose = identity;
        controller->carry_offer.object_place = identity;
        *upright_half_extents = {30, 90, 30};
        controller->state = HeroState::start_carrying;
        hero_carry_enter(hero, controller);
        controller->state = HeroState::carrying;
    }

    HeroCarryState& carry() { return controller->scratch<HeroCarryState>(); }
    void act() { hero_carry_update(hero, controller); }

    Ptr<ActorRecord> object;
    Ptr<PropStateRecord> prop;
};

TEST_F(HeroCarryTest, TakesUpWalksAndPutsDown) {
    EXPECT_EQ(prop->state, 6);
    // While he carries, he asks for a body 60 wide to each side instead of the 30 of his upright
    // size.
    EXPECT_EQ(requested_half_extents->x, 60);
    // An update alone does not end the taking up; the phase changes only once its animation is
    // over.
    act();
    EXPECT_EQ(carry().phase, HeroCarryState::taking_up);
    end_animation();
    act();
    EXPECT_EQ(carry().phase, HeroCarryState::standing);
    end_animation();
    act();
    EXPECT_EQ(carry().phase, HeroCarryState::walking);

    // The action button throws it. The object's own behaviour then frees the hero.
    pad_control(action_control).press = 1;
    act();
    EXPECT_EQ(carry().phase, HeroCarryState::throw_start);
    // The throw begins in one update and reaches the object in the next, when its state becomes
    // 10.
    act();
    EXPECT_EQ(prop->state, 10);
    // Pushing the stick does not free him while the object is still in state 10.
    pad_control(move_vertical_control).value = 1;
    act();
    EXPECT_EQ(controller->state, HeroState::carrying);
    // Plays the part of the object's behaviour. State 11 is the answer that the hero waits for.
    prop->state = 11;
    act();
    EXPECT_EQ(controller->state, HeroState::start_on_foot);
}

TEST_F(HeroCarryTest, FitsIntoEmptySocketsOnly) {
    const Ptr<ActorRecord> socket = make_actor("socket");
    socket->class_number = ObjectClass::socket;
    socket->frame->worlds[0].translation() = socket->frame->worlds[1].translation() = {0, 0, 100};
    // The socket is the second entry, so the search has to go on past a first one that is no
    // socket.
    controller->colliders.count = 2;
    controller->colliders.entries[1].owner = socket;
    EXPECT_EQ(hero_carry_goals_find_socket(hero, controller), socket);
    // The pose that he is to end in looks along +z, to where the socket lies.
    EXPECT_EQ(carry().end_pose.axis(2).z, 1);

    const auto sound = heap_new<ObjectSound>();
    sound->kind = NamedObject::sound;
    // The sound is named as a child of the socket, the socket's name coming before the separator,
    // and that is how it can be found in the table of named objects.
    sound->name = make_text(std::string("socket") + name_separator.get() + "socket sound");
    named_objects[0] = socket;
    named_objects[1] = sound;
    *named_object_count = 2;
    // With no offset the object comes to rest exactly at the socket's place, which is why z 100 is
    // expected below.
    prop->resting_offset = identity;
    pad_control(action_control).press = 1;
    // Skips the taking up, so that the button acts at once as it would on a walking hero.
    carry().phase = HeroCarryState::walking;
    for (int step = 0; step < 2; ++step) {
        act();
    }
    end_animation();
    act();
    EXPECT_EQ(controller->state, HeroState::start_on_foot);
    EXPECT_EQ(place_of(object->frame).z, 100);
    EXPECT_EQ(place_of(hero->frame).z, 0);
    EXPECT_FALSE(playing_object_sounds->first) << "it lands with a sound, but once";

    socket->frame->worlds[0].translation() = socket->frame->worlds[1].translation() = {0, 0, -100};
    EXPECT_FALSE(hero_carry_goals_find_socket(hero, controller));
}

TEST_F(HeroCarryTest, SetsDownAtPlacesBeforeHim) {
    const auto place = heap_new<RoomInstance>();
    place->frame = make_frame("basket");
    set_down_places[(*set_down_place_count)++] = place;
    // Places at a distance of 120 straight ahead are accepted, while 99 is too near and 151 too
    // far. Behind him or square to his side the same 120 does not count. The last place is also
    // 120 away, since 72 and 96 are the sides of a right triangle with that hypotenuse.
    const struct {
        Vec3 place;
        bool is_in_reach;
    } cases[] = {{{0, 0, 120}, true},   {{0, 0, 99}, false},  {{0, 0, 151}, false},
                 {{0, 0, -120}, false}, {{120, 0, 0}, false}, {{72, 0, 96}, true}};
    for (const auto& [at, is_in_reach] : cases) {
        place->frame->worlds[0].translation() = place->frame->worlds[1].translation() = at;
        // Clears the action of the case before, or a success would still show in a case that finds
        // nothing.
        context_action_offer(ContextAction::none);
        const bool is_found = hero_carry_goals_find_set_down(hero, controller, object, prop->set_down_place);
        EXPECT_EQ(is_found, is_in_reach) << at.x << ' ' << at.z;
        EXPECT_EQ(*context_action, is_in_reach ? ContextAction::set_down : ContextAction::none);
    }
    EXPECT_EQ(prop->set_down_place.z, 96);
    // The place at (72, 96) is 120 away, so the direction to it has an x of 72 / 120 = 0.6.
    EXPECT_NEAR(carry().end_pose.axis(2).x, 0.6, 1e-5) << "he turns to it";
    // He only turns on the spot; the pose does not carry him towards the place.
    EXPECT_EQ(carry().end_pose.translation().z, 0);
}

using HeroThrowTest = HeroTest;

TEST_F(HeroThrowTest, ItemFliesAndIsTakenBack) {
    // Takes the place of real collision: the move is applied in full and stopped at height 0. With
    // the first corner at the origin, the cross product of the two others is (0, 1, 0), so the
    // ground faces up.
    stand_in(movement_step_run, [](Ptr<ActorRecord>, Mat4& place, CharacterMoveRecord& move) {
        place.translation() += move.move;
        if (place.translation().y < 0) {
            place.translation().y = 0;
            move.result_flags = 0x200;
            move.ground_triangle.corners[1] = {0, 0, 1, 0};
            move.ground_triangle.corners[2] = {1, 0, 0, 0};
        }
    });
    Mat4 start = identity;
    start.translation().y = 100;
    scene_frame_place(hero->frame, start);
    const Ptr<ActorRecord> item = make_actor("item");
    *hero_follower = item;
    controller->state = HeroState::throwing_follower;
    FollowerThrow& thrown = controller->follower_throw;
    follower_throw_enter(hero, thrown);
    EXPECT_FALSE(follower_throw_step(hero, thrown));
    EXPECT_EQ(*follower_phase, FollowerPhase::with_hero);
    // The item leaves his hand at a point of the animation, not after a number of calls. By frame
    // 16 it flies, though the throw itself is not over yet.
    show_frame(16);
    EXPECT_FALSE(follower_throw_step(hero, thrown));
    EXPECT_EQ(*follower_phase, FollowerPhase::flying);

    // The flight is driven by the slot's own update and no longer by the throw. The limit of 600
    // keeps an item that never lands from hanging the test.
    for (int i = 0; i < 600 && *follower_phase != FollowerPhase::lying; ++i) {
        follower_slot_update();
    }
    EXPECT_EQ(*follower_phase, FollowerPhase::lying);
    EXPECT_GT(place_of(item->frame).z, 100);
    // While it lies there it is not his. Ownership comes back only when he stands where it is.
    EXPECT_FALSE(item_is_owned(Item::follower));
    scene_frame_place(hero->frame, scene_frame_world(item->frame));
    follower_slot_update();
    EXPECT_TRUE(item_is_owned(Item::follower));
    EXPECT_EQ(*follower_phase, FollowerPhase::with_hero);
}

TEST_F(HeroThrowTest, EffectOfAThrownObjectEnds) {
    *thrown_effect_is_running = *thrown_object_has_landed = true;
    *thrown_effect_time = 0.02f;
    // An effect time of 0.02 outlasts this step but not the next one.
    thrown_object_timer_step();
    EXPECT_TRUE(thrown_object_effect_running());
    thrown_object_timer_step();
    EXPECT_FALSE(thrown_object_effect_running());
    EXPECT_FALSE(thrown_object_effect_active());
}

using HeroSearchTest = HeroTest;

TEST_F(HeroSearchTest, ShowsEachMovementBeforeHeReceivesWhatHeHasFound) {
    constexpr Item item_18{18};
    auto& search = controller->scratch<HeroSearchState>();
    // Clears the list of models, so that the movements not filled in below count as missing.
    search = {};
    search.object = make_actor(item_18_prize_name.get());
    controller->state = HeroState::searching;
    // The reference is bound to the offer's placement itself, so moving it on the next line moves
    // the offer.
    Mat4& place = controller->search_offer.placement = identity;
    place.translation() = {0, 0, 80};
    show(hero_models[HeroModel::searching].model);
    hero_pickup_search_update(hero, controller);
    // Halfway through the animation he is halfway to the place, at 40 of 80 units: his path
    // follows the animation.
    show_frame(TestModels::last_frame / 2.0f);
    hero_pickup_search_update(hero, controller);
    EXPECT_NEAR(place_of(hero->frame).z, 40, 1) << "he steps up to it";
    end_animation();
    for (const int movement : {0, 4}) {  // the others are missing
        search.models[movement] = models->make();
        // Two updates per movement show that it stays until its end and is not skipped after the
        // first frame.
        for (int frame = 0; frame < 2; ++frame) {
            hero_pickup_search_update(hero, controller);
            EXPECT_EQ(hero->models.last_played, search.models[movement]);
            EXPECT_TRUE(actor_is_animated(hero));
        }
        EXPECT_FALSE(item_is_owned(item_18));
        end_animation();
    }
    EXPECT_EQ(*lid_phase, PlaceMotion::start) << "the lid opens";
    hero_pickup_search_update(hero, controller);
    EXPECT_TRUE(item_is_owned(item_18));
    EXPECT_EQ(controller->state, HeroState::start_on_foot);
}

using HeroNoticeTest = HeroTest;

TEST_F(HeroNoticeTest, StaysUntilItIsReadOrReplaced) {
    // Counts the speech without playing it. The count is how a notice tells its own speech from a
    // later one.
    stand_in(speech_speak, [](Ptr<ActorRecord>, Ptr<char>) { ++*speech_count; });

    hero_notice_show_pickup(hero, make_actor("nothing known"));
    EXPECT_FALSE(controller->notice_is_pending);
    hero_notice_show_pickup(hero, make_actor("ITEM 18"));
    EXPECT_TRUE(controller->notice_is_pending);
    *speech_state = SpeechState::speaking;
    *caption_text = 'a';
    // Time alone does not take the text away while the speech goes on; the first update in silence
    // does.
    for (int i = 0; i < 180; ++i) {
        hero_notice_update(controller);
    }
    EXPECT_TRUE(*caption_text);
    *speech_state = SpeechState::silent;
    hero_notice_update(controller);
    EXPECT_FALSE(*caption_text);

    hero_notice_arm(controller);
    *caption_text = 'b';
    // Another speech has begun, so the text on the screen is no longer that of the notice. The
    // notice gives up and leaves the text alone.
    ++*speech_count;
    hero_notice_update(controller);
    EXPECT_FALSE(controller->notice_is_pending);
    EXPECT_TRUE(*caption_text);

    hero_notice_arm(controller);
    ++*speech_count;  // a bean is named aloud
    for (int i = 0; i < 180; ++i) {
        // Accepts the changed count in each frame, so the notice survives the other speech and
        // still clears its text in the end.
        hero_notice_outlast_speech(*controller);
        hero_notice_update(controller);
    }
    EXPECT_FALSE(*caption_text);
}

using HeroPlacesTest = HeroTest;

TEST_F(HeroPlacesTest, LightsShineNearTheHero) {
    for (const char* name : {"lamp", "candle"}) {
        std::strcpy(named_lights[(*named_light_count)++].name, name);
    }
    const auto shine = [](u32 light) { return (named_lights[light].flags & NamedLight::is_on) != 0; };
    hero_places_clear();
    const auto instance = heap_new<RoomInstance>();
    instance->frame = make_frame("shelf");
    // With this half width, the lights change somewhere between 119 and 121 units from the shelf.
    instance->frame->half_extents.x = 30;
    hero_places_add_slider(instance, 0, make_text("lamp"), make_text("candle"));

    const auto stand_at = [&](f32 x) {
        Mat4 place = identity;
        place.translation().x = x;
        scene_frame_place(hero->frame, place);
        hero_places_update(hero, controller);
        hero_places_update(hero, controller);
    };
    stand_at(121);
    EXPECT_FALSE(shine(0) || shine(1));
    stand_at(119);
    EXPECT_TRUE(shine(0) && shine(1));
    stand_at(121);
    EXPECT_FALSE(shine(0) || shine(1));

    // The list stops at 10 entries and further ones are dropped. No lights are named here, which
    // is allowed.
    for (int i = 0; i < 20; ++i) {  // more than fit
        hero_places_add_slider(instance, 0, nullptr, nullptr);
    }
    EXPECT_EQ(*sliding_place_count, 10);
    const auto other = heap_new<RoomInstance>();
    hero_places_add_slider(other, 0, nullptr, nullptr);
    EXPECT_EQ(std::ranges::count(sliding_places, other), 1) << "what is listed twice makes room";
    hero_places_release();
}

TEST_F(HeroPlacesTest, ThingsSlideOnceAndLidsOpen) {
    hero_places_clear();
    const auto chest = heap_new<RoomInstance>(), crate = heap_new<RoomInstance>();
    chest->frame = make_frame("chest");
    crate->frame = make_frame("crate");
    // Half the depth of the crate. It slides by the whole depth, 2 * 60 = 120.
    crate->frame->half_extents.z = 60;
    hero_places_add_search_place(chest, nullptr);
    hero_places_add_slider(crate, 1, nullptr, nullptr);
    *slider_index = 0;
    *slider_phase = *lid_phase = PlaceMotion::start;
    // Adds up the frame duration until the time is reached, so the waits do not depend on the
    // frame rate.
    const auto wait = [&](f32 seconds) {
        for (f32 time = 0; time < seconds; time += static_cast<f32>(*frame_duration)) {
            hero_places_update(hero, controller);
        }
    };
    wait(0.5f);
    EXPECT_NEAR(place_of(crate->frame).z, 50, 5);
    wait(1);
    EXPECT_NEAR(place_of(crate->frame).z, 120, 0.01) << "by its own depth";
    EXPECT_NEAR(scene_frame_world(chest->frame).axis(1).y, 0, 0.01) << "upright";
    // The 1 it was listed with is kept, and the 2 is added once it has slid.
    EXPECT_EQ(sliding_place_flags[0], 1 | 2);
    EXPECT_TRUE(*slider_phase == PlaceMotion::none && *lid_phase == PlaceMotion::none);
}

}  // namespace
