// The opponent who casts spells: how he idles, swaps his objects, walks and takes hits.
#include "title/creatures/opponents/spell_opponent.h"

#include <map>
#include <optional>

#include "support/heap_test.h"
#include "support/test_models.h"
#include "title/actors/actor_record.h"
#include "title/effects/spells/fire_spell_ball.h"
#include "title/hud/timed_icon.h"
#include "title/maths/scalar_math.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/nav_grid.h"
#include "title/objects/named_object_switching.h"
#include "title/scene/scene_frame.h"
#include "title/spells/bolt_slots.h"
#include "title/spells/effect_flight.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/current_play.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Sets up one opponent by hand and drives his state machine through spell_opponent_update. The
// tests move him on in three ways: they run updates, which use up his timers, they put the shown
// animation at a frame or at its end through models, or they write the state and a message
// straight into his records. SetUp has to link the record, the control and the models before the
// first update.
class SpellOpponentTest : public HeapTest {
  protected:
    using Control = OpponentControl;

    void SetUp() override {
        HeapTest::SetUp();
        math_set_up();
        opponent = make();
        *hero_actor = make();
        control = heap_new<Control>();
        opponent->controller = control;
        models.emplace(opponent->models);
        for (Ptr<MultiPartModel>& model : control->models) {
            model = models->make();
        }
        // The first model is left shown and at its end, so a test begins with a finished
        // animation.
        models->show(control->models[0]);
        models->end();
        control->alternating_objects[0] = make();
        control->alternating_objects[1] = make();
        // Starts at 2, so the first swap has to bring it to 1 and hide alternating_objects[0], as
        // the swap test expects.
        control->current_object = 2;
        control->obstacle_index = -1;
        control->cast_step = -1;
        // In seconds: the swap test finds him idle for about this long before he swaps.
        control->idle_limit = 1;
        control->up.y = 1;
        control->idle_object = make();
    }

    // Both worlds are the identity, so the actor stands at the origin whichever of the two is
    // read. The hero, the opponent and the other objects therefore share one place until a test
    // moves them.
    static Ptr<ActorRecord> make() {
        const Ptr<ActorRecord> actor = heap_new<ActorRecord>();
        actor->frame = heap_new<SceneFrame>();
        actor->frame->worlds[0] = actor->frame->worlds[1] = identity;
        actor->name = heap_new<char>(8);
        return actor;
    }

    // Runs one frame and returns the state it left behind, so that a test can check a step and its
    // result in one line.
    s32 update() {
        spell_opponent_update(opponent);
        return control->state;
    }

    // Compares pointers, which tells the models apart because SetUp makes a separate one for each
    // place in control->models.
    bool plays(Control::Model model) const { return opponent->models.last_played == control->models[model]; }

    Ptr<ActorRecord> opponent;
    Ptr<Control> control;
    std::optional<TestModels> models;
};

TEST_F(SpellOpponentTest, SwapsHisObjectsWhenHeHasIdledLongEnough) {
    EXPECT_EQ(update(), Control::starting);
    EXPECT_TRUE(plays(Control::start));
    models->end();
    EXPECT_EQ(update(), Control::idling);
    EXPECT_TRUE(plays(Control::idle));

    *opponent_round = 1;
    int frames = 0;
    // The update that leaves idling is not counted. The limit of 100 ends the test if he idles for
    // ever.
    while (update() == Control::idling) {
        ASSERT_LT(++frames, 100);
    }
    // Frames times seconds per frame gives the idle time, which has to match the idle_limit of 1
    // within a tenth of a second.
    EXPECT_NEAR(frames * *frame_duration, 1, 0.1);
    EXPECT_EQ(control->state, Control::swapping);
    EXPECT_TRUE(*opponent_idle_is_over);

    // One frame past the swap frame is enough: the swap takes effect here without the animation
    // being brought to its end.
    models->show_frame(static_cast<f32>(opponent_swap_frame + 1));
    EXPECT_EQ(update(), Control::swapped);
    EXPECT_TRUE(control->alternating_objects[0]->frame->is(SceneFrame::hidden));
    EXPECT_EQ(control->current_object, 1);
    EXPECT_EQ(*opponent_round, 2u);
    EXPECT_TRUE(timed_icon->pinned);

    // The hit waits to be dealt with, the other object's first when there are two.
    std::vector<Ptr<NamedObject>> handled;
    stand_in(spell_opponent_handle_hit, [&](Ptr<ActorRecord> object, Ptr<Control>) { handled.push_back(object); });
    update();
    control->pending_hits = 2;
    update();
    control->pending_hits = 3;
    update();
    const Ptr<NamedObject> first = control->alternating_objects[0], second = control->alternating_objects[1];
    // Fixes both the number and the order of the calls over the three updates: the first object,
    // the second, then the first again.
    EXPECT_EQ(handled, (std::vector{first, second, first}));
    // With nothing pending any more, the next update has to clear has_hits by itself.
    control->pending_hits = 0;
    update();
    EXPECT_FALSE(control->has_hits);
}

TEST_F(SpellOpponentTest, OnlyASwapLaysHimOpen) {
    // Puts him into a state with a fresh hit waiting and tells whether the hit animation was the
    // last one played. The message has to be gone even when the hit does nothing, or it could
    // still count in a later state.
    const auto hit = [&](Control::Model model, Control::State state) {
        models->show(control->models[model]);
        control->state = state;
        opponent->message.is_pending = true;
        opponent->message.kind = ActorMessage::hit;
        update();
        EXPECT_FALSE(opponent->message.is_pending);
        return plays(Control::hit);
    };
    EXPECT_FALSE(hit(Control::idle, Control::idling));
    EXPECT_TRUE(hit(Control::swap, Control::swapping));
    EXPECT_EQ(control->state, Control::casting);
    // The same model is shown as in the case before, and yet the hit is refused: the state
    // decides, not the picture.
    EXPECT_FALSE(hit(Control::swap, Control::pausing));
}

TEST_F(SpellOpponentTest, CastsFromTheHandOfTheStep) {
    // The two start frames differ in x, 1 and 2, so the start of a flight later shows which of
    // them it came from.
    for (u32 i = 0; i < 2; ++i) {
        control->cast_starts[i] = make()->frame;
        for (Mat4& world : control->cast_starts[i]->worlds) {
            world.translation().x = static_cast<f32>(i + 1);
        }
        fire_slots[i].effect = heap_new<FireSpellBall>();
        fire_slots[i].state = FlightState::ready;
    }
    control->cast_frames[0] = control->cast_frames[1] = 11;
    // Although this says walking, the end of each cast is seen as starting_swap_on_the_way.
    control->state_after_cast = Control::walking;
    *current_spell = Spell::fire;
    for (const s32 step : {-1, 0, 1}) {
        control->cast_step = step;
        control->state = Control::casting;
        models->show(control->models[0]);
        // Steps over the cast frame, 11, and two frames beyond. He stays in casting until the
        // animation itself has ended.
        for (const f64 now : {11.0, 12.0, 13.0}) {
            models->show_frame(static_cast<f32>(now));
            EXPECT_EQ(update(), Control::casting);
        }
        models->end();
        EXPECT_EQ(update(), Control::starting_swap_on_the_way);
    }
    // Slot 0 started from the frame at x = 2 and slot 1 from the one at x = 1, so the hand does
    // not follow from the number of the slot.
    EXPECT_EQ(fire_slots[0].start.x, 2);
    EXPECT_EQ(fire_slots[1].start.x, 1);
    EXPECT_EQ(fire_slots[1].target, *hero_actor);
    EXPECT_GT(aim_point->y, 0);
    EXPECT_FALSE(*focus_object);
}

TEST_F(SpellOpponentTest, FightsForMinutes) {
    constexpr int rate = 60, minutes = 5;
    std::map<s32, int> visits;
    s32 before = -1;
    int longest = 0;
    *spell_opponent = opponent;
    // 5 * 60 * 60 makes 18000 frames. since counts the frames spent in the present state.
    for (int frame = 0, since = 0; frame < minutes * 60 * rate; ++frame, ++since) {
        *frame_clock_seconds += 1.0f / rate;
        if (frame % (20 * rate) == 0) {
            *opponent_round = 1;  // a new fight
        }
        if (frame % (7 * rate) == 0) {
            opponent->message = {.kind = ActorMessage::hit, .is_pending = true};
        }
        if (const s32 state = update(); state != before) {
            ++visits[state];
            // The length of the state that just ended is taken and the count starts again: a
            // change at frame 100 and the next at frame 190 give 90.
            longest = std::max(longest, std::exchange(since, 0));
            before = state;
        }
    }
    for (const Control::State state : {Control::idling, Control::swapping, Control::casting}) {
        EXPECT_GT(visits[state], 5) << state;
    }
    EXPECT_LT(longest, 10 * rate) << "he never stands still for long";
}

TEST_F(SpellOpponentTest, ForgetsATargetThatIsHidden) {
    control->move_target = make();
    control->position = {3, 0, 4};
    // The target is at the origin and he is at (3, 0, 4), so the distance is the root of 9 + 16,
    // which is 5.
    EXPECT_EQ(spell_opponent_target_distance(control), 5);
    control->move_target->frame->set(SceneFrame::hidden, true);
    // Close to the largest f32, about 3.4e38, so a test for nearness fails. The question also has
    // a side effect: it drops the hidden target.
    EXPECT_GT(spell_opponent_target_distance(control), 1e38);
    EXPECT_FALSE(control->move_target);
}

}  // namespace
