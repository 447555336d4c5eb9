// The hero's frame: his states, what he is offered, what others do to him.
#include "title/hero/update.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_record.h"
#include "title/actors/prop_object.h"
#include "title/effects/rays/pulsing_wedges.h"
#include "title/files/file_stream.h"
#include "title/hero/carrying/carry.h"
#include "title/hero/carrying/held_object.h"
#include "title/hero/climbing/ledge_hang.h"
#include "title/hero/controller.h"
#include "title/hero/controller_setup.h"
#include "title/hero/hold.h"
#include "title/hero/idle.h"
#include "title/hero/touching/grip_push.h"
#include "title/hero/walking/animated_moves.h"
#include "title/hud/context_action.h"
#include "title/input/active_pad.h"
#include "title/menus/pause_menu.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_objects.h"
#include "title/rooms/door_link.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/object_sound.h"
#include "title/system/hero_state.h"
#include "title/system/linked_list.h"
#include "title/system/player_progress.h"

#include <functional>

#include "support/hero_test.h"

using namespace title;

namespace {

// Drives the hero's whole frame through hero_update and checks which state he is in afterwards. A
// test sets the state and what it depends on, runs a frame and compares; some need two frames,
// since the update notices a change only against the frame before. Offers are made inside the
// frame, by the routine of the current state, and hero_update then turns them into an action on
// the screen or, with the button pressed, into a new state. The last tests hold him for a script
// and give him back, which must restore what he was doing but not undo what has gone on without
// him.
class HeroUpdateTest : public HeroTest {
  protected:
    /// The hero's frame while he idles, in which the routine of that state finds something.
    HeroState find(std::function<void(HeroController&)> offer, bool pressed) {
        stand_in(hero_idle_update,
                 [=](Ptr<ActorRecord>, Ptr<HeroController> hero_controller) { offer(*hero_controller); });
        // Only the press is set, and it is set in either case, so an earlier press does not last
        // into this frame.
        pad_control(action_control).press = pressed;
        controller->state = HeroState::idling;
        hero_update(hero);
        return controller->state;
    }
};

// A request is a state that lasts one frame: 1 becomes 2, for example. States such as 29 and 34 go
// on as they are, and those that miss their animations fall back to 1, except 23, which falls back
// to 21.
TEST_F(HeroUpdateTest, RequestsStartTheirStates) {
    const struct {
        s32 before, after;
    } cases[] = {
        {1, 2},
        {17, 18},
        {19, 20},
        {21, 22},
        {27, 28},
        {29, 29},
        {34, 34},
        {53, 53},
        {68, 68},
        {73, 73},
        {0, 0},
        // These end at once, since the animations that they wait for are not there.
        {5, 1},
        {7, 1},
        {11, 1},
        {23, 21},
        {32, 1},
        {33, 1},
        {49, 1},
        {51, 1},
        {59, 1},
        {63, 1},
    };
    for (const auto& [before, after] : cases) {
        // The hero's own frame serves as ledge and edge. Any frame will do, but without one the
        // states would end because their ledge is gone.
        controller->ledge_hang.frame = controller->ledge_target.frame = controller->edge_target.frame = hero->frame;
        controller->slide_offer.frame = hero->frame;
        controller->reward_offer.object = hero;
        controller->state = HeroState(before);
        play_all();
        hero_update(hero);
        EXPECT_EQ(controller->state, after) << before;
    }
}

TEST_F(HeroUpdateTest, StopsWhenALevelHasReleasedWhatHeIsBusyWith) {
    // The routine of the state does nothing here, so a change of state can only come from
    // hero_update's own check.
    stand_in(hero_held_object_update, [](Ptr<ActorRecord>, Ptr<HeroController>) {});
    const auto state_after_frame = [&](Ptr<NamedObject> source) {
        controller->scratch<HeroHeldObjectState>().source = source;
        hero_update(hero);
        return controller->state;
    };
    controller->state = HeroState::taking_object;
    // The three calls build on each other. Having no source is no reason to stop in itself; only a
    // source that was there in the frame before and is now gone ends the state.
    EXPECT_EQ(state_after_frame(nullptr), HeroState::taking_object) << "he began without one";
    EXPECT_EQ(state_after_frame(hero), HeroState::taking_object);
    EXPECT_EQ(state_after_frame(nullptr), HeroState::start_on_foot);
}

TEST_F(HeroUpdateTest, FallsWhenALevelHasReleasedWhatHeHangsFrom) {
    const auto state_after_frame = [&](HeroState state) {
        controller->state = state;
        play_all();
        hero_update(hero);
        return controller->state;
    };
    // Refers to the state's own storage, so clearing it later is what the hero sees when the level
    // lets go of the ledge.
    Ptr<SceneFrame>& ledge = controller->scratch<HeroHangState>().frame;
    ledge = hero->frame;
    EXPECT_EQ(state_after_frame(HeroState::hanging), HeroState::hanging);
    ledge = nullptr;
    // A frame caught in the middle of a turn may have an axis that is too short, here 0.1. The
    // fall has to bring it back to length 1, or he would stay out of shape.
    hero->frame->worlds[0].axis(2) = hero->frame->worlds[1].axis(2) = {0.1f, 0, 0};  // while he turns to it
    EXPECT_EQ(state_after_frame(HeroState::hanging), HeroState::start_airborne);
    EXPECT_EQ(scene_frame_world(hero->frame).axis(2).x, 1);

    // It may also go before he gets there.
    EXPECT_EQ(state_after_frame(HeroState::start_hanging), HeroState::start_airborne);
    // The state he falls back to depends on what he was doing: reaching for an object he stands on
    // the ground, so he does not fall.
    EXPECT_EQ(state_after_frame(HeroState::start_taking_object), HeroState::start_on_foot);
}

/// Else his jump over a gap would go on where it began, in a room that may be gone.
TEST_F(HeroUpdateTest, StaysWhereAScriptPutsHim) {
    *held_hero = hero;
    *hero_models_room = room->frame;  // he has his animations
    const auto put_at = [&](f32 x) {
        Mat4 place = identity;
        place.translation() = {x, 0, 0};
        scene_frame_place(hero->frame, place);
    };
    // He is moved once while free and once while a script holds him. The result has to be the
    // same.
    for (const bool is_held : {false, true}) {
        // Back to the start of the jump, since the first pass leaves him at 3000.
        put_at(0);
        hero_update(hero);
        controller->scratch<HeroGapJumpState>() = {
            .start = identity, .target = identity, .delta = {}, .frame = room->frame, .frame_world = identity};
        controller->state = HeroState::crossing;
        play_all();
        hero_update(hero);
        // The frame above also records where the jump has left him. Without it there would be
        // nothing to compare the new place with.
        ASSERT_EQ(controller->state, HeroState::crossing);
        if (is_held) {
            hero_hold_start();
        }
        // Moves him from outside, far from both ends of the jump, which are at 0.
        put_at(3000);
        hero_update(hero);
        // While he is held the jump does not run, so the move has to be noticed in the first frame
        // after he is given back.
        if (is_held) {
            hero_hold_end();
            hero_update(hero);
        }
        EXPECT_EQ(place_of(hero->frame).x, 3000) << is_held;
        EXPECT_EQ(controller->state, HeroState::on_foot) << is_held;
    }
}

TEST_F(HeroUpdateTest, LetsGoOfEverythingWhenHeIsCaught) {
    // The first frame makes the state known as the one he is in; being caught in the next is then
    // seen as leaving it. A failed ASSERT returns only from this lambda, so the test itself would
    // go on.
    const auto be_caught = [&](HeroState state) {
        controller->state = state;
        play_all();
        hero_update(hero);
        ASSERT_EQ(controller->state, state);
        controller->state = HeroState::caught;
        hero_update(hero);
    };
    *drain_time = -1;  // he stays in health
    const auto sound = heap_new<ObjectSound>();
    list_node_insert(*playing_object_sounds, sound->sound_node, sound);
    // The sound is both in the list of playing sounds and in the grip, as while he pushes. Leaving
    // the state has to take it out of the list.
    controller->scratch<GripMoveState>() = {.phase = GripMoveState::holding, .object = hero, .sound = sound};
    be_caught(HeroState::pushing);
    EXPECT_FALSE(playing_object_sounds->first);

    const Ptr<ActorRecord> object = make_actor("thing");
    const auto prop = heap_new<PropStateRecord>();
    prop->state = PropStateRecord::carried;
    object->controller = prop;
    // Caught in the middle of a throw, before the object has left his hands.
    controller->scratch<HeroCarryState>() = {.object = object, .phase = HeroCarryState::throwing};
    object->frame->set(SceneFrame::hidden, true);  // as while a script holds him
    be_caught(HeroState::carrying);
    // The object is told that it is free and becomes visible again. Otherwise it would remain
    // carried by no one.
    EXPECT_EQ(prop->state, PropStateRecord::leaving_hands);
    EXPECT_FALSE(object->frame->is(SceneFrame::hidden));
}

TEST_F(HeroUpdateTest, OffersWhatTheStatesFind) {
    const struct {
        std::function<void(HeroController&)> offer;
        ContextAction action;
        HeroState next;
    } cases[] = {
        {[](HeroController& c) { c.push_offer.is_found = true; }, ContextAction::push, HeroState::start_pushing},
        {[](HeroController& c) { c.travel_offer.is_allowed = true; }, ContextAction::ride, HeroState::start_riding},
        {[](HeroController& c) { c.held_object_offer.is_found = true; }, ContextAction::search,
         HeroState::start_taking_object},
        {[](HeroController& c) { c.search_offer.is_found = true; }, ContextAction::search, HeroState::start_searching},
        {[](HeroController& c) { c.reward_offer.is_found = true; }, ContextAction::reward, HeroState::start_reward},
        {[](HeroController& c) { c.push_offer.is_found = c.reward_offer.is_found = true; }, ContextAction::push,
         HeroState::start_pushing},
    };
    for (const auto& [offer, action, next] : cases) {
        EXPECT_EQ(find(offer, true), next);
        EXPECT_EQ(*context_action, action);
        *context_action = ContextAction::none;
        // Without the button he stays as he is, but the action is still shown.
        EXPECT_EQ(find(offer, false), HeroState::idling);
        EXPECT_NE(*context_action, ContextAction::none);
        // Here the button is pressed and nothing is found. Neither the offer nor the action of the
        // frame before may last into this one.
        EXPECT_EQ(find([](HeroController&) {}, true), HeroState::idling);
        EXPECT_EQ(*context_action, ContextAction::none);
    }
    // A ledge needs no button.
    EXPECT_EQ(find([](HeroController& c) { c.ledge_target.is_found = true; }, false), HeroState::start_mounting);
}

TEST_F(HeroUpdateTest, LosesNothingFromHisBagToAnotherOffer) {
    for (const HeroState use : {HeroState::start_throwing, HeroState::start_using_item}) {
        // The routine of the state has already chosen to use something from the bag. A door, a
        // push and a ledge offered in the same frame, with the button pressed, must not replace
        // that choice.
        const auto offer = [=](HeroController& c) {
            c.state = use;
            door_offer->is_offered = c.push_offer.is_found = c.ledge_target.is_found = true;
        };
        EXPECT_EQ(find(offer, true), use);
    }
}

TEST_F(HeroUpdateTest, SomeObjectsWantTenBeans) {
    const Ptr<ActorRecord> object = make_actor("door");
    object->class_number = ObjectClass::paid_card_place;
    const auto offer = [=](HeroController& c) {
        c.card_offer.is_found = true;
        c.card_offer.object = object;
    };
    // With 9 beans the button does nothing and none are taken. With 10 he starts at once and pays
    // them all: 10 - 10 = 0.
    player_progress->bean_count = 9;
    EXPECT_EQ(find(offer, true), HeroState::idling);
    EXPECT_EQ(player_progress->bean_count, 9);
    player_progress->bean_count = 10;
    EXPECT_EQ(find(offer, true), HeroState::start_taking_card);
    EXPECT_EQ(player_progress->bean_count, 0);
}

TEST_F(HeroUpdateTest, MenusHoldTheActionButtonBack) {
    *icon_pause_time = 1;
    EXPECT_EQ(find([](HeroController& c) { c.push_offer.is_found = true; }, true), HeroState::idling);

    InputControl& button = pad_control(action_control);
    button = {.value = 1, .press = 1};
    hero_update(hero);
    // Only the press is taken away. The value stays, since a press is a change from not held to
    // held.
    EXPECT_EQ(button.press, 0);
    EXPECT_EQ(button.value, 1) << "in the next tick it would be pressed anew for all but him";
}

TEST_F(HeroUpdateTest, ReelsFromHitsWhereHeCan) {
    const struct {
        HeroState before, after;
    } cases[] = {{HeroState::on_foot, HeroState::hit}, {HeroState::hanging, HeroState::hanging}};
    *pulsing_wedges_node_type = 1;  // no beam hits him
    // Without a frame to hang from he would fall, and the second row would fail for another reason
    // than the hit.
    controller->scratch<HeroHangState>().frame = hero->frame;
    for (const auto& [before, after] : cases) {
        controller->state = before;
        play_all();
        hero->message.is_pending = true;
        hero->message.damage = 10;
        hero_update(hero);
        EXPECT_EQ(controller->state, after);
        // The message is used up even where he does not reel, so the hit does not come back when
        // he has let go.
        EXPECT_FALSE(hero->message.is_pending);
    }
}

TEST_F(HeroUpdateTest, IsHeldAndGivenBack) {
    *held_hero = hero;
    controller->state = HeroState::crossing;
    // Stands for the rest of the controller: 5 is kept when the hold begins, and the 6 written
    // meanwhile is thrown away at its end.
    controller->push_step = 5;
    controller->notice_is_pending = true;
    hero_hold_start();
    EXPECT_EQ(controller->state, HeroState::held);
    controller->push_step = 6;
    controller->thrown.is_flying = true;
    controller->notice_is_pending = false;
    hero_hold_start();  // once more changes nothing
    hero_hold_end();
    EXPECT_EQ(controller->state, HeroState::crossing);
    EXPECT_EQ(controller->push_step, 5);
    EXPECT_TRUE(controller->thrown.is_flying) << "what he has thrown does not wait for him";
    EXPECT_FALSE(controller->notice_is_pending) << "nor does the text about what he has found";

    // His animation goes on only once.
    show(hero_models[HeroModel::hanging].model);
    // No hold is in force any more, so this call must leave the animation he shows now alone.
    hero_hold_end();
    EXPECT_TRUE(shows(HeroModel::hanging));

    // A spell is released first.
    controller->state = HeroState::releasing_spell;
    // The hold is not lost but put off. As soon as he is in another state, the next frame carries
    // it out.
    hero_hold_start();
    EXPECT_EQ(controller->state, HeroState::releasing_spell);
    controller->state = HeroState::crossing;
    hero_update(hero);
    EXPECT_EQ(controller->state, HeroState::held);

    // What he showed may have gone with the room.
    Ptr<MultiPartModel>& shown = hero_models[HeroModel::standing].model;
    // Makes sure that the hold has kept this very model, or releasing it would prove nothing.
    ASSERT_EQ(*kept_model, shown);
    multi_part_model_release(shown);
    hero_hold_end();
    // A kept model that has been released must not be played again, so he is left with none.
    EXPECT_FALSE(hero->models.last_played);
}

TEST_F(HeroUpdateTest, GoesOnWithWhatHeDidBeforeAScriptLetHimAct) {
    *held_hero = hero;
    Ptr<MultiPartModel>& climbing = hero_models[HeroModel::mounting_low_ledge].model;
    // The pass that releases the model comes last, since there is nothing left to show after it.
    for (const bool is_gone : {false, true}) {
        controller->state = HeroState::mounting;
        show(climbing);
        hero_hold_start();
        // The script gives him an animation of its own while he is held.
        multi_part_model_play_whole(hero_models[HeroModel::standing].model, PlayMode::loop, 30, 0);
        // A second start within the hold must not keep what he shows now, or he would go on
        // mounting with the standing animation.
        hero_hold_start();  // for a camera shot
        if (is_gone) {
            multi_part_model_release(climbing);
        }
        hero_hold_end();
        EXPECT_EQ(controller->state, HeroState::mounting);
        EXPECT_EQ(hero->models.last_played == climbing, !is_gone);
        // The state comes back in both passes. Without its model he must not count as animated,
        // since mounting waits for the animation to end.
        EXPECT_EQ(actor_is_animated(hero), !is_gone) << "he would climb for ever";
    }
}

}  // namespace
