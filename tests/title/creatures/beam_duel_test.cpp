// The duel of beams: what the hero does with the beam, and what becomes of the things around the opponent.
#include "support/creature_test.h"
#include "support/level_objects.h"
#include "title/creatures/opponents/beam_opponent.h"
#include "title/creatures/opponents/beam_opponent_parts.h"
#include "title/hud/timed_icon.h"
#include "title/spells/beam_effects.h"
#include "title/spells/effect_spawn.h"

using namespace title;

namespace {

// Plays the duel step by step with an opponent at the origin and the hero at z = 500. The fixture
// fills the opponent's record by hand, with a base and a missile in each slot, and runs one update
// to finish the set-up. Tests then start an action, show a chosen frame of its model and update,
// because beams and throws depend on the frame shown. The global opponent pointer, the pad and the
// hero's pending message are shared between these steps.
class BeamDuelTest : public CreatureTest {
  protected:
    void SetUp() override {
        CreatureTest::SetUp();
        scene_frame_move(hero->frame, {0, 0, 500});
        *beam_opponent = creature;
        hub = heap_new<BeamOpponent>();
        creature->controller = hub;
        for (Ptr<MultiPartModel>& model : hub->models) {
            model = own_models->make();
        }
        for (DuelProp& slot : hub->slots) {
            slot.base = make_at({-800, 0, 0});
            slot.missile = make_at({-800, 50, 0});
            // This is the home to which a renewed missile returns, so it is taken while the
            // missile still rests there.
            slot.missile_placement = scene_frame_world(slot.missile->frame);
            slot.whole_base = add_model(slot.base);
            slot.whole_missile = add_model(slot.missile);
        }
        hub->needs_set_up = true;
        hub->is_active = true;
        update();
    }

    static Ptr<SceneFrame> add_model(Ptr<NamedObject> part) {
        const Ptr<SceneFrame> whole = make_frame("whole");
        scene_frame_attach(part->frame, whole, 0);
        return whole;
    }

    BeamOpponent::State update() {
        beam_opponent_update(creature);
        return hub->state;
    }
    void press(bool pressed) const { (*active_pad)->controls[*let_go_control].value = pressed; }

    /// Lets him fire, and the hero catch the beam and hold it for some time.
    void hold(f32 seconds) {
        press(false);
        beam_opponent_fire(creature, hub);
        own_models->show_frame(20);
        update();
        ASSERT_TRUE(hub->beam_can_be_caught);
        update();
        press(true);
        ASSERT_TRUE(beam_opponent_catch_beam(0));
        for (int i = 0; i < seconds * 60; ++i) {
            update();
        }
    }

    Ptr<BeamOpponent> hub;
};

// Three holds follow one another on the same record: 3 seconds sends the beam back, 1 second is
// too short and the hero is hit, and 4.1 seconds is too long.
TEST_F(BeamDuelTest, TheHeroReturnsABeamThatHeHoldsForTheRightTime) {
    EXPECT_EQ(beam_opponent_get_hold_time(), -1);
    hold(3);
    EXPECT_NEAR(beam_opponent_get_hold_time(), 3, 0.1);
    press(false);
    update();
    EXPECT_EQ(hub->hold_time, -1);
    EXPECT_EQ(*beam_layout_mode, 1u);
    EXPECT_NE(controller->state, HeroState::start_hit);

    hold(1);
    press(false);
    update();
    EXPECT_EQ(controller->state, HeroState::start_hit);
    EXPECT_FALSE(hero->message.is_pending);

    hold(4.1f);
    // Here nobody let go: the hold ended by itself, and the hero gets a message with himself as
    // its source.
    EXPECT_EQ(hub->hold_time, -1);
    EXPECT_TRUE(hero->message.is_pending);
    EXPECT_EQ(hero->message.source, hero);
}

TEST_F(BeamDuelTest, ThePressMustComeAfterTheBeam) {
    press(true);
    beam_opponent_fire(creature, hub);
    own_models->show_frame(20);
    update();
    update();
    // A control that was already down when the beam came does not catch it.
    EXPECT_FALSE(beam_opponent_catch_beam(0));
    press(false);
    update();
    press(true);
    EXPECT_FALSE(beam_opponent_catch_beam(0));  // too late
    *beam_opponent = nullptr;
    // Without an opponent these calls must still return, the first two with false and the others
    // without doing anything that is checked.
    EXPECT_FALSE(beam_opponent_catch_beam(0));
    EXPECT_FALSE(beam_opponent_is_active());
    beam_opponent_break_missile(hub->slots[0].missile);
    beam_opponent_reset();
}

TEST_F(BeamDuelTest, BlocksSpellsOfWhoLooksAtHim) {
    hub->state = BeamOpponent::standing;
    beam_opponent_block_cast();  // the hero looks away
    EXPECT_EQ(hub->state, BeamOpponent::standing);
    // The hero is not turned, only moved to the other side, which puts the opponent in front of
    // him.
    scene_frame_move(hero->frame, {0, 0, -500});
    beam_opponent_block_cast();
    EXPECT_EQ(hub->state, BeamOpponent::has_blocked);
    EXPECT_EQ(hub->block_side, 1);
    EXPECT_EQ(*aim_point_owner, creature);
    // The side that was chosen also selects the block point at which the spell is aimed.
    EXPECT_EQ(aim_point->z, hub->block_points[1].z);
}

TEST_F(BeamDuelTest, ThingsBreakAndAreWholeAfterAReset) {
    DuelProp &first = hub->slots[0], &second = hub->slots[1];
    hub->state = BeamOpponent::throwing;
    hub->slot = Ptr<DuelProp>::of(first);
    // Breaking the missile that is being thrown also ends the throw, so he goes back to standing.
    // Only the whole model is hidden; the missile's own frame stays visible.
    beam_opponent_break_missile(first.missile);
    EXPECT_EQ(first.missile_state, DuelProp::broken);
    EXPECT_TRUE(first.whole_missile->is(SceneFrame::hidden));
    EXPECT_FALSE(first.missile->frame->is(SceneFrame::hidden));
    EXPECT_EQ(hub->state, BeamOpponent::standing);

    // A broken base takes its missile with it, under a state of its own that tells the two cases
    // apart.
    beam_opponent_break_base(second.base);
    EXPECT_TRUE(second.base_is_broken);
    EXPECT_EQ(second.missile_state, DuelProp::broken_with_base);
    EXPECT_TRUE(second.whole_base->is(SceneFrame::hidden));
    EXPECT_TRUE(second.whole_missile->is(SceneFrame::hidden));

    // Launching passes over what is already broken and marks the resting missile in the third
    // slot.
    beam_opponent_launch_parts(hub);
    EXPECT_EQ(first.missile_state, DuelProp::broken);
    EXPECT_EQ(hub->slots[2].missile_state, DuelProp::launch_is_asked);

    *root_object = creature;
    scene_frame_move(creature->frame, {70, 0, 0});
    beam_opponent_reset();
    for (const DuelProp& slot : hub->slots) {
        EXPECT_EQ(slot.missile_state, DuelProp::at_rest);
        EXPECT_FALSE(slot.base_is_broken);
        EXPECT_FALSE(slot.whole_base->is(SceneFrame::hidden));
        EXPECT_FALSE(slot.whole_missile->is(SceneFrame::hidden));
    }
    EXPECT_EQ(place_of(creature->frame).x, 0);
    EXPECT_TRUE(timed_icon_is_up());

    // The name sits on the second slot's base, so finding that slot after the reset shows that it
    // is searched for by name and not simply taken first.
    add_to_level(second.base.as<ActorRecord>(), first_thrown_part_name);
    hub->resets_to_throw = true;
    beam_opponent_reset();
    EXPECT_EQ(hub->state, BeamOpponent::throwing);
    EXPECT_EQ(hub->slot, Ptr<DuelProp>::of(second));
}

TEST_F(BeamDuelTest, WhatHeThrowsFliesAtTheHero) {
    DuelProp& slot = hub->slots[3];
    beam_opponent_throw(creature, hub, Ptr<DuelProp>::of(slot));
    own_models->show_frame(40);
    update();
    // The count ends the loop if the missile never lands; the check after it then fails instead of
    // hanging.
    for (int i = 0; i < 1000 && slot.missile_state == DuelProp::thrown; ++i) {
        update();
    }
    EXPECT_EQ(slot.missile_state, DuelProp::broken);
    EXPECT_TRUE(hero->message.is_pending);
    EXPECT_EQ(hero->message.source, creature);

    beam_opponent_renew_parts();
    EXPECT_TRUE(slot.missile->frame->is(SceneFrame::hidden));
    // Only the slots are updated, so he does nothing else meanwhile. At sixty a second, 310
    // updates are a little over five seconds, enough for the missile to come back.
    for (int i = 0; i < 310; ++i) {
        beam_opponent_update_slots(creature, hub);
    }
    EXPECT_FALSE(slot.missile->frame->is(SceneFrame::hidden));
    EXPECT_EQ(place_of(slot.missile->frame).x, -800);

    beam_opponent_take_hit();
    EXPECT_EQ(hub->state, BeamOpponent::reeling);
    beam_opponent_release(creature);
    EXPECT_FALSE(*beam_opponent);
    EXPECT_FALSE(heap_is_block(hub));
}

TEST_F(BeamDuelTest, WhoStepsAsideIsMissed) {
    DuelProp& slot = hub->slots[3];
    beam_opponent_throw(creature, hub, Ptr<DuelProp>::of(slot));
    own_models->show_frame(10);
    update();
    EXPECT_GT(hub->lift, 0);
    // At frame 10 he is lifting but the missile still rests; by frame 40 it has left him.
    EXPECT_EQ(slot.missile_state, DuelProp::at_rest);
    own_models->show_frame(40);
    update();
    ASSERT_EQ(slot.missile_state, DuelProp::thrown);
    // The hero must move after the throw, or he would be aimed at in his new place. The missile
    // does not follow him 400 units aside.
    scene_frame_move(hero->frame, {400, 0, 500});
    for (int i = 0; i < 1000 && slot.missile_state == DuelProp::thrown; ++i) {
        update();
    }
    EXPECT_EQ(slot.missile_state, DuelProp::broken);
    EXPECT_FALSE(hero->message.is_pending);
}

TEST_F(BeamDuelTest, AHitThrowsHimAwayFromTheHero) {
    beam_opponent_throw(creature, hub, Ptr<DuelProp>::of(hub->slots[3]));
    own_models->show_frame(10);
    update();
    beam_opponent_take_hit();
    EXPECT_EQ(hub->slots[3].missile_state, DuelProp::broken) << "it was still in his hands";
    for (int i = 0; i < 60; ++i) {
        update();
    }
    // The hero is at z = 500, so away from him is towards negative z, and one second carries the
    // opponent 200 units.
    EXPECT_NEAR(place_of(creature->frame).z, -200, 1);
}

TEST_F(BeamDuelTest, FightsForAsLongAsItTakes) {
    hub->grid = make_open_grid();
    hub->walker = walker_table_add(*level_walkers, 25, hub->grid, creature);
    hub->state = BeamOpponent::standing;
    u32 states = 0, flights = 0, hits = 0;
    // This makes 18000 frames, five minutes at sixty a second.
    for (int frame = 0; frame < 5 * 60 * 60; ++frame) {
        // The hero changes place every 1200 frames, so both near and far behaviour get their turn.
        const bool is_away = frame / 1200 % 2;
        scene_frame_move(hero->frame, {is_away ? 900.0f : 100, 0, 500});
        *game_clock += *frame_duration;
        // States are gathered as bits, since the test asks whether each was ever reached and not
        // when.
        states |= 1 << update();
        if (frame % 60 == 0) {
            // Models do not end by themselves here, so without this he would stay in the first
            // action that waits for an end.
            own_models->end();
        }
        for (const DuelProp& slot : hub->slots) {
            flights |= 1 << slot.missile_state;
        }
        hits += hero->message.is_pending;
        // The message is cleared each frame so that the next hit can be told from an old one.
        hero->message = {};
        if (frame % 6000 == 0) {
            // Broken things are renewed from time to time, so that the renewed and hidden states
            // can occur and there is something left to throw.
            beam_opponent_renew_parts();
        }
    }
    for (const auto state : {BeamOpponent::standing, BeamOpponent::walking, BeamOpponent::firing_beam,
                             BeamOpponent::throwing, BeamOpponent::walking_to_slot}) {
        // The shift binds tighter than the &, so this tests the single bit of the state.
        EXPECT_TRUE(states & 1 << state) << int{state};
    }
    for (const auto state : {DuelProp::rising, DuelProp::thrown, DuelProp::flying_by_itself, DuelProp::broken,
                             DuelProp::renewed, DuelProp::hidden}) {
        EXPECT_TRUE(flights & 1 << state) << int{state};
    }
    EXPECT_GT(hits, 0);
}

TEST_F(BeamDuelTest, FindsWhatBelongsToHim) {
    add_to_level(creature, make_text("duellist"));
    // Parts are found by the owner's name and a number that counts from 1, so missile 2 belongs in
    // slots[1].
    const std::string name = "duellist.missile 2";
    const Ptr<NamedObject> part = add_to_level(make_at({1, 2, 3}), make_text(name));
    beam_opponent_create(creature);
    const DuelProp& slot = creature->controller.as<BeamOpponent>()->slots[1];
    EXPECT_EQ(slot.missile, part);
    EXPECT_EQ(slot.missile_placement.translation().z, 3);
    // Creating him does not start the duel; the fixture set that flag by hand on its own record.
    EXPECT_FALSE(beam_opponent_is_active());
    beam_opponent_release(creature);
}

}  // namespace
