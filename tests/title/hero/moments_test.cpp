// What the hero does for a moment: he idles, is caught, and is moved by others.
#include "support/hero_course.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_record.h"
#include "title/actors/glance_table.h"
#include "title/effects/commanded_effect.h"
#include "title/hero/controller_setup.h"
#include "title/hero/hurt/caught.h"
#include "title/hero/idle.h"
#include "title/hero/states.h"
#include "title/hero/touching/contact_registry.h"
#include "title/hero/walking/forced_move.h"
#include "title/hud/focus_target.h"
#include "title/input/active_pad.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/models/animation/pose_object.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/colliders.h"

using namespace title;

namespace {

// Outside the test class because the noting function is a plain one that gets no test object. The
// test that uses it clears it first.
std::vector<EffectCommand> commands;
void note_command(Ptr<EffectObject>, EffectCommand command, f32) {
    commands.push_back(command);
}
GUEST_FUNCTION(sub_001EDC00, note_command);

class HeroMomentTest : public HeroCourseTest {
  protected:
    // Runs one step, so that the starting state has done its work before a test looks at anything.
    void begin(HeroState state) {
        controller->state = state;
        hero_state_run(hero, controller);
    }
    // One step of the state alone, without the rest of the hero's update. Gives the state that it
    // leads to.
    HeroState act() {
        hero_state_run(hero, controller);
        return controller->state;
    }
};

TEST_F(HeroMomentTest, IdlesUntilHisAnimationIsOver) {
    begin(HeroState::start_idling);
    const auto model = hero->models.models.first->owner.as<MultiPartModel>();
    // The idle model gets a part of its own, so that there is something to play and an end to wait
    // for.
    model->parts = models->make()->parts;
    model->part_count = 1;
    // As long as nothing plays, the next step has to start the animation and must not take it for
    // finished.
    controller->scratch<HeroIdleState>().plays = false;
    EXPECT_EQ(act(), HeroState::idling);
    EXPECT_EQ(hero->models.last_played, model);
    end_animation();
    EXPECT_EQ(act(), HeroState::start_on_foot);
}

// The first step, without a press, shows that idling by itself does not hold the focus. With a
// press he has to go over to aiming in the same step.
TEST_F(HeroMomentTest, AimsAtOnceAlsoWhileHeIdles) {
    *focus_hold_time = 0;
    controller->state = HeroState::idling;
    act();
    EXPECT_EQ(*focus_hold_time, 0) << "he aims at nobody before the player does";
    controller->state = HeroState::idling;
    pad_control(cast_control).press = 1;
    EXPECT_EQ(act(), HeroState::start_aiming);
    EXPECT_GT(*focus_hold_time, 0);
}

// The one at -50 is the closest of all but stands behind him. Among those in front, 200 wins over
// 300 and 900, whatever their order in the list.
TEST_F(HeroMomentTest, LooksAtTheNearestBeforeHim) {
    for (const f32 z : {-50, 300, 200, 900}) {
        const Ptr<ActorRecord> other = make_actor("other");
        other->models.pose = heap_new<PoseObject>();
        // A frame keeps two world matrices. Both get the place, so it does not matter which of
        // them is current.
        other->frame->worlds[0].translation().z = other->frame->worlds[1].translation().z = z;
        character_colliders[(*character_collider_count)++].object = other;
    }
    hero_glance_update(hero, controller);
    ASSERT_EQ(*glance_count, 1);
    EXPECT_EQ(place_of((*glances)[0]->target->frame).z, 200);
    *character_collider_count = 0;
    hero_glance_update(hero, controller);
    EXPECT_FALSE((*glances)[0]->target) << "his head turns back";
}

// The effect is found by its name among the named objects. It hangs below the hero while he is
// caught and goes back to the room's frame afterwards.
TEST_F(HeroMomentTest, IsHeldByAnEffect) {
    commands.clear();
    const auto effect = heap_new<CommandedEffect>();
    effect->worlds[0] = effect->worlds[1] = identity;
    effect->command = note_command;
    const Ptr<ActorRecord> object = make_actor(second_shock_effect_name.get());
    object->frame = effect;
    named_objects[(*named_object_count)++] = object;
    put_hero({100, 0, 0});
    hero_caught_start();
    EXPECT_EQ(act(), HeroState::caught);
    EXPECT_EQ(effect->parent_link()->frame, hero->frame);
    EXPECT_EQ(place_of(effect).x, 100);
    hero_caught_end();
    EXPECT_EQ(controller->state, HeroState::start_on_foot);
    EXPECT_EQ(effect->parent_link()->frame, room->frame);
    // One start and one stop, in this order: holding him on in the caught state must not give the
    // effect another command.
    EXPECT_EQ(commands, (std::vector<EffectCommand>{EffectCommand::start, EffectCommand::stop}));
}

TEST_F(HeroMomentTest, PlayerMovesAQueuedAnimationOn) {
    *menu_up_control = PadControl::up;
    *menu_down_control = PadControl::down;
    const Ptr<MultiPartModel> queued = hero->models.queued = models->make();
    hero->models.current = models->make();
    begin(HeroState::start_queued_move);
    EXPECT_EQ(hero->models.last_played, queued);
    // Holds a control for one second of steps and tells which frame the animation has reached. The
    // control is let go afterwards, so that the next call works against no other.
    const auto hold = [&](Ptr<PadControl> control) {
        pad_control(control).value = 1;
        for (f32 time = 0; time < 1; time += static_cast<f32>(*frame_duration)) {
            act();
        }
        pad_control(control).value = 0;
        return actor_animation_frame(hero);
    };
    // A second moves the animation by 30 frames, forwards with up and back again with down. The
    // margin of 2 allows for the size of a step.
    EXPECT_NEAR(hold(menu_up_control), 30, 2);
    EXPECT_NEAR(hold(menu_down_control), 0, 2);
    pad_control(action_control).press = 1;
    EXPECT_EQ(act(), HeroState::start_on_foot);
}

TEST_F(HeroMomentTest, RoomMovesHimToItsGoal) {
    build({floor(-500, 0, 1000, 0), wall(600, 0, 300)});
    const Ptr<ActorRecord> goal = make_actor("room goal");
    named_objects[(*named_object_count)++] = goal;
    // The goal at 400 is reached. The one at 900 lies behind the wall at 600, where he stops at
    // 570, and being blocked has to end the move as well.
    for (const auto& [to, reached] : {std::pair{400, 400}, {900, 570}}) {
        goal->frame->worlds[0].translation().z = goal->frame->worlds[1].translation().z = static_cast<f32>(to);
        put_hero({});
        begin(HeroState::start_forced_move);
        for (int i = 0; i < 600 && controller->state == HeroState::forced_move; ++i) {
            // The colliders have to be gathered around his new place before each step, since no
            // full update does it here.
            collider_gather(place_of(hero->frame), 400, controller->colliders, hero);
            act();
        }
        EXPECT_EQ(controller->state, HeroState::start_on_foot);
        EXPECT_NEAR(feet().z, reached, 10);
    }
}

TEST_F(HeroMomentTest, ForgetsWhomHeTouchedWhenTheyAreReleased) {
    const Ptr<ActorRecord> other = make_actor("other");
    hero_contact_registry_add(other, false);
    // The table is filled from its end: the first contact takes the last slot.
    EXPECT_EQ(touching_objects[touching_object_limit - 1], other);
    {
        const Release release;
        heap_free(other);
    }
    // Freeing the actor has to clear the slot, or it would still point to memory that is no longer
    // his.
    EXPECT_FALSE(touching_objects[touching_object_limit - 1]);
}

}  // namespace
