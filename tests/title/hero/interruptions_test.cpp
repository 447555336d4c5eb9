// Whatever happens to the hero, and whatever he is doing then: in the end he stands there and can walk on.
#include <functional>
#include <utility>

#include "support/hero_course.h"
#include "title/actors/actor_record.h"
#include "title/characters/patrols/patrol_signals.h"
#include "title/effects/rays/pulsing_wedges.h"
#include "title/effects/screen/screen_fade.h"
#include "title/files/resource_cache.h"
#include "title/hero/hold.h"
#include "title/hero/hurt/caught.h"
#include "title/hero/hurt/health.h"
#include "title/hero/hurt/knock_down.h"
#include "title/minigames/flight_session.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object.h"
#include "title/models/multi_part_model_control.h"
#include "title/rooms/room_activation.h"
#include "title/script/event_bindings.h"
#include "title/system/frame_clock.h"

using namespace title;

namespace {

// Runs the hero's whole update frame by frame over a plain floor. One actor serves as the object
// of the offers and as the place where he comes back.
class HeroInterruptionTest : public HeroCourseTest {
  protected:
    void SetUp() override {
        HeroCourseTest::SetUp();
        set_rate(30);
        *held_hero = hero;
        *pulsing_wedges_node_type = 1;  // no beam hits him
        ground = build({floor(-3000, 0, 3000, 0, 3000)});
        thing = make_actor("thing");
        scene_frame_attach(room->frame, thing->frame, 0);
        *level_respawn_point = thing;
    }

    /// All that he could do is possible where he stands.
    void begin(HeroState request) {
        // Place, health and message are set anew, since the cases follow each other in one test
        // and the one before may have hurt or moved him.
        put_hero({0, 0, 0});
        player_progress->health = *hero_health_target = 300;
        hero->message = {};
        HeroController& c = *controller;
        // The placements of the offers are where he stands, so that none of the requests fails for
        // want of reach.
        const Mat4 place = scene_frame_world(hero->frame);
        c.ledge_target.placement = c.edge_target.placement = place;
        c.ledge_target.frame_world = c.edge_target.frame_world = identity;
        c.ledge_target.frame = c.edge_target.frame = ground;
        c.held_object_offer.placement = c.card_offer.placement = c.search_offer.placement = place;
        c.held_object_offer.object = c.card_offer.object = thing;
        c.search_offer.frame = c.slide_offer.frame = thing->frame;
        c.reward_offer = {.placement = place, .object = thing};
        c.lift_offer = {thing, {}, place};
        c.slide_offer.placement = place;
        // The state is set after the offers, because it reads them when it starts. The short time
        // that follows, about six frames at a rate of 30, lets the move get under way before it is
        // interrupted.
        c.state = request;
        live(0.2f);
    }

    // Steps the clock by whole frames until the time is over, so even a very short time runs one
    // frame. The end is worked out once, before the clock moves.
    void live(f32 seconds) {
        for (const f64 end = *frame_clock_seconds + seconds; *frame_clock_seconds < end;) {
            *frame_clock_seconds += static_cast<f32>(*frame_duration);
            *fade_is_drawn = room->is_ready = true;
            // The hero goes first and the knock-down after him, so the latter sees the state that
            // this frame has left.
            hero_update(hero);
            hero_knock_down_update();
        }
    }

    Ptr<ModelInstance> ground;
    Ptr<ActorRecord> thing;
};

// Tries each of the 18 requests with each of the 4 interruptions, 72 cases in all. None of them
// may leave him stuck in a state or unable to walk.
TEST_F(HeroInterruptionTest, AlwaysWalksOn) {
    constexpr HeroState requests[] = {
        HeroState::start_on_foot,       HeroState::start_mounting,  HeroState::start_crossing,
        HeroState::start_airborne,      HeroState::start_idling,    HeroState::start_hit,
        HeroState::start_taking_object, HeroState::start_searching, HeroState::start_taking_card,
        HeroState::start_using_item,    HeroState::start_throwing,  HeroState::start_sliding_object,
        HeroState::start_unlocking,     HeroState::start_reward,    HeroState::start_throwing_follower,
        HeroState::start_launched,      HeroState::start_lifting,   HeroState::start_retrieving,
    };
    const Ptr<MultiPartModel> talking = models->make();
    const std::pair<const char*, std::function<void()>> interruptions[] = {
        {"hit", [&] { hero->message = {.is_pending = true, .damage = 0.5f}; }},
        {"knocked down", [] { hero_knock_down_start(); }},
        {"caught",
         [&] {
             // He is held for a second and then knocked down, with the finish that patrols use in
             // place of the usual one.
             hero_caught_start();
             live(1);
             hero_knock_down_start(false, patrol_knock_down_finish);
         }},
        {"shown by a script",
         [&] {
             // The hold is started twice but ended once. Holds must not be counted, or he would
             // stay held after the end.
             hero_hold_start();
             live(1);
             // A looping animation does not end by itself, so he has to get free without waiting
             // for it.
             multi_part_model_play_whole(talking, PlayMode::loop, 30, 0);
             hero_hold_start();  // for a camera shot
             live(1);
             hero_hold_end();
         }},
    };
    for (const HeroState request : requests) {
        for (const auto& [name, happen] : interruptions) {
            begin(request);
            happen();
            // Long enough for a knock-down with its darkened picture and the return to be over.
            live(11);
            // Taken after the interruption, so that the way to the respawn point does not count as
            // walking.
            const Vec3 before = feet();
            push_stick(0, 0.5f);
            live(1);
            push_stick(0, 0);
            EXPECT_EQ(controller->state, HeroState::on_foot) << name << " in state " << request + 1;
            EXPECT_GT(distance(before, feet()), 30) << name << " in state " << request + 1;
        }
    }
}

// The knock-down begins first and the spell's state is set after it, as if he were still releasing
// it while the picture darkens.
TEST_F(HeroInterruptionTest, CastsAgainAfterASpellInTheDarkeningPicture) {
    begin(HeroState::start_on_foot);
    hero_knock_down_start();
    controller->cast_phase = CastPhase::releasing;
    controller->state = HeroState::releasing_spell;
    // No hero update runs in this loop, so the knock-down's own update has to end the spell. The
    // limit of 200 frames keeps a failure from running on forever.
    for (int i = 0; i < 200 && controller->state == HeroState::releasing_spell; ++i) {
        *frame_clock_seconds += static_cast<f32>(*frame_duration);
        *fade_is_drawn = true;
        hero_knock_down_update();
    }
    EXPECT_EQ(controller->state, HeroState::start_on_foot);
    // The phase must go back along with the state. Resetting the state alone would leave the cast
    // half done.
    EXPECT_EQ(controller->cast_phase, CastPhase::idle);
}

// A flight works with its own set of models. However it ends, those for walking must be loaded
// again, or he could stand but not walk.
TEST_F(HeroInterruptionTest, WalksHoweverHisFlightEnds) {
    constexpr u32 on_foot = 0x2;
    // The row is limited to use on foot, on all levels that the eight bits cover. That makes the
    // missing walking model during the flight a sign that the set was changed.
    HeroModelRow& walking = Ptr<HeroModelRow>{hero_model_rows.address}[HeroModel::walking];
    walking.uses = on_foot;
    walking.levels = 0xFF;
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"knocked down", [] { hero_knock_down_start(); }},
        {"knocked down before a camera shot",
         [] {
             hero_knock_down_start();
             hero_hold_start();
         }},
        {"ended by a script in a camera shot",
         [&] {
             // The flight ends while he is held, so its end and the end of the hold both have a
             // say in his next state.
             hero_hold_start();
             flight_end(hero, 1);
             hero_hold_end();
         }},
    };
    for (const auto& [name, happen] : ends) {
        begin(HeroState::start_flying);
        EXPECT_FALSE(hero_models[HeroModel::walking].model);
        ASSERT_EQ(controller->state, HeroState::flying);
        happen();
        live(11);
        EXPECT_EQ(controller->state, HeroState::on_foot) << name;
        EXPECT_TRUE(hero_models[HeroModel::walking].model) << name;
    }
}

// He counts as being brought back for as long as an animation that he needs is still loading, even
// if the knock-down itself would be over.
TEST_F(HeroInterruptionTest, IsBackFromAFlightWhenHeCanWalk) {
    // With all uses set, the running model is there during the flight too, and its parts can be
    // changed below before he is knocked down.
    Ptr<HeroModelRow>{hero_model_rows.address}[HeroModel::running].uses = ~0u;
    const auto animation = heap_new<PoseAnimation>();
    const auto file = heap_new<ResourceRecord>();
    animation->file = file;
    begin(HeroState::start_flying);
    hero_models[HeroModel::running].model->parts->part = animation;
    // The part is marked as a skeleton's, to go with the pose animation and the file record that
    // it leads to.
    hero_models[HeroModel::running].model->parts->entry->kind = MultiPartEntry::skeleton;
    file->state = ResourceRecord::loading;
    hero_knock_down_start();
    live(5);
    EXPECT_TRUE(hero_is_brought_back());
    file->state = ResourceRecord::loaded;
    // The time is shorter than a frame, so each call runs exactly one. The state is therefore
    // checked in the very frame in which the return is over.
    while (hero_is_brought_back()) {
        live(0.01f);
    }
    EXPECT_EQ(controller->state, HeroState::on_foot) << "scripts may let him fly again now";
}

}  // namespace
