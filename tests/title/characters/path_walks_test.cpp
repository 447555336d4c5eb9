// Characters on their paths: strollers, and guides who go ahead of the hero.
#include "support/creature_test.h"
#include "title/actors/action_record.h"
#include "title/characters/bystanders/path_stroll.h"
#include "title/characters/bystanders/scripted_path_walk.h"
#include "title/characters/bystanders/single_path_walk.h"
#include "title/maths/curve_path.h"
#include "title/maths/random_numbers.h"

using namespace title;

namespace {

// Gives a character a straight path of four points, speeds for walking and running, and a hero who
// is far away. The tests pass the enter and update functions of one kind of walk to the same
// helpers, and act_until drives them through their states. Where a test needs a state in the
// middle, it writes it into the record instead of playing up to it.
class PathWalkTest : public CreatureTest {
  protected:
    void SetUp() override {
        CreatureTest::SetUp();
        random_seed();
        controller->state = HeroState::on_foot;
        path = heap_new<CurvePath>();
        *path = {4, heap_new<Vec4>(4), false};
        // The points lie at x 200, 500, 800 and 1100, all at z 200. The tests compare their ends
        // with the 1100 and the joined line with the 200.
        for (u32 i = 0; i < 4; ++i) {
            path->points[i] = {200 + 300.0f * static_cast<f32>(i), 0, 200, 0};
        }
        action = heap_new<ActionRecord>();
        creature->controller = action;
        action_record_construct(creature, *action);
        action->path = path;
        action->walk_speed = make_number(100);
        action->run_speed = make_number(250);
        // So long a pause time keeps chance pauses out of the tests; the one that needs a pause
        // sets pause_end itself.
        action->shortest_pause = 1e6f;
        place_hero({0, 0, 5000});
    }

    // The record holds its speeds as pointers, so each needs a number of its own on the heap.
    static Ptr<f32> make_number(f32 value) {
        const auto number = heap_new<f32>();
        *number = value;
        return number;
    }

    void place_hero(const Vec3& place) const {
        scene_frame_move(hero->frame, place);
        // The hero is to stand at the new place at once, without a blend from the old one.
        scene_frame_skip_blend(hero->frame);
    }
    void place_hero_before_it() const {
        // 50 units along the character's own forward axis, so it works whichever way the path has
        // turned it.
        place_hero(action->position + scene_frame_world(creature->frame).axis(2) * 50);
    }

    /// Lets it act until it is in a state. Animations that do not begin anew end every second.
    int act_until(auto update, ActionState state, int most = 3000) {
        // The state is looked at before the first update, so a character already there takes 0
        // frames, and a limit of 1 asks that a single update is enough. A miss is noted but does
        // not stop the test; the limit is returned then.
        int frame = 0;
        for (; action->state != state && frame < most; ++frame) {
            // The first end comes before the 60th update and then once in 60 frames. Looping
            // animations are left alone.
            if (frame % 60 == 59 && creature->models.play_mode == PlayMode::once) {
                own_models->end();
            }
            *game_clock += *frame_duration;
            update(creature, action);
        }
        EXPECT_EQ(action->state, state);
        return frame;
    }

    bool shows_model(CharacterModel model) const {
        // Tells which model was played last, not whether it still runs.
        return creature->models.last_played == character_model(*action, model).model;
    }

    Ptr<CurvePath> path;
    Ptr<ActionRecord> action;
};

TEST_F(PathWalkTest, AStrollerJoinsItsPathAndWalksToItsEnd) {
    path_stroll_enter(creature, action);
    act_until(path_stroll_update, ActionState::stroll_joining);
    Vec3 last = action->position;
    for (int frame = 0; action->state == ActionState::stroll_joining && frame < 1000; ++frame) {
        path_stroll_update(creature, action);
        // Walking at 100 units a second makes under 2 units a frame, so 5 leaves room for a turn
        // but not for a jump to the path.
        EXPECT_LT(distance(action->position, last), 5) << "it jumps";
        last = action->position;
    }
    EXPECT_EQ(action->state, ActionState::strolling);
    EXPECT_NEAR(action->position.z, 200, 1);
    act_until(path_stroll_update, ActionState::stroll_at_end);
    EXPECT_NEAR(action->position.x, 1100, 20);
    EXPECT_TRUE(shows_model(CharacterModel::stand));
}

TEST_F(PathWalkTest, AStrollerWalksOnFromWhereItWasHit) {
    path_stroll_enter(creature, action);
    act_until(path_stroll_update, ActionState::stroll_joining);
    const Vec3 place = action->position;
    // Puts it into the state after a hit by hand. The first update leaves that state once the
    // animation is over, the second has to go on from the same place.
    action->state = ActionState::stroll_hit;
    own_models->end();
    path_stroll_update(creature, action);
    path_stroll_update(creature, action);
    EXPECT_LT(distance(action->position, place), 5) << "it jumps onto its path";
    EXPECT_TRUE(shows_model(CharacterModel::walk));
    // The right model alone is not enough: a walk chosen but not started would let it slide.
    EXPECT_TRUE(multi_part_model_is_playing(creature->models.last_played));
    act_until(path_stroll_update, ActionState::strolling);
}

TEST_F(PathWalkTest, AStrollerStopsForTheHeroAndForPauses) {
    path_stroll_enter(creature, action);
    act_until(path_stroll_update, ActionState::strolling);
    place_hero_before_it();
    act_until(path_stroll_update, ActionState::stroll_idling, 1);
    const f32 place = action->position.x;
    for (int frame = 0; frame < 200; ++frame) {
        // Ends the animation in every frame, to show that its end alone does not send the stroller
        // on while the hero is in the way.
        own_models->end();
        path_stroll_update(creature, action);
    }
    EXPECT_EQ(action->position.x, place) << "he is still there";
    place_hero({0, 0, 5000});
    act_until(path_stroll_update, ActionState::strolling, 100);

    action->pause_end = 0.5f;
    // 0.5 seconds are 30 frames at 60 a second.
    EXPECT_NEAR(act_until(path_stroll_update, ActionState::stroll_idling), 30, 2);
    act_until(path_stroll_update, ActionState::strolling);
    action->is_running = true;
    const f32 before = action->position.x;
    path_stroll_update(creature, action);
    // Running covers 250 / 60, about 4.2 units a frame, and walking about 1.7, so the tolerance of
    // 0.5 tells them apart.
    EXPECT_NEAR(action->position.x - before, 250 * *frame_duration, 0.5);
}

TEST_F(PathWalkTest, AStrollerWalksOnThoughAPlatformHeldItWhileItStood) {
    path_stroll_enter(creature, action);
    act_until(path_stroll_update, ActionState::strolling);
    for (const ActionState state : {ActionState::stroll_idling, ActionState::stroll_hit}) {
        // Fills in what the hold notes when it begins: the state and the model to go back to. Both
        // states tried here show the standing model, so getting free must also lead back to
        // walking.
        action->state_before_hold = state;
        action->model_before_hold = character_model(*action, CharacterModel::stand).model;
        action->state = ActionState::stroll_held;  // the platform has come
        path_stroll_update(creature, action);
        act_until(path_stroll_update, ActionState::strolling, 100);
    }
}

TEST_F(PathWalkTest, APathWithoutAPointToJoinDoesNoHarm) {
    const u32 counts[] = {0, 1};
    for (const u32 count : counts) {
        // Only the count changes; the array keeps its four points, so the memory stays valid in
        // both rounds.
        path->point_count = count;
        path->points[0] = {};
        path_stroll_enter(creature, action);
        path_stroll_update(creature, action);
        // Without a point it stays at the start and tries again; a single point is enough to walk
        // to.
        EXPECT_EQ(action->state, count ? ActionState::stroll_joining : ActionState::stroll_start);
        action->state = ActionState::strolling;  // as after a hit
        path_stroll_update(creature, action);
        // Checks both rounds at once: with no point it falls back to the start, with one point it
        // must not.
        EXPECT_EQ(action->state == ActionState::stroll_start, count == 0);
        scripted_path_walk_enter(creature, action);
        action->state = ActionState::walk_start;
        scripted_path_walk_update(creature, action);
        EXPECT_EQ(action->state, count ? ActionState::walk_joining : ActionState::walk_start);
        // A path of one point has no length, and dividing by it would give a place that is no
        // number.
        EXPECT_TRUE(std::isfinite(action->position.x));
    }
}

TEST_F(PathWalkTest, AGuideWaitsForItsSignalAndForTheHero) {
    const auto update = scripted_path_walk_update;
    scripted_path_walk_enter(creature, action);
    // Without this flag the guide sleeps. Setting it wakes the guide, which then stands ready
    // until the script's go; each of these steps takes one update.
    creature->flags &= static_cast<u8>(~NamedObject::placed);
    for (int frame = 0; frame < 10; ++frame) {
        update(creature, action);
    }
    EXPECT_EQ(action->state, ActionState::walk_asleep);
    creature->flags |= NamedObject::placed;
    act_until(update, ActionState::walk_ready, 1);
    for (int frame = 0; frame < 10; ++frame) {
        update(creature, action);
    }
    EXPECT_EQ(action->state, ActionState::walk_ready);
    action_record_set_go(creature);
    act_until(update, ActionState::walk_start, 1);
    act_until(update, ActionState::walk_joining, 1);
}

TEST_F(PathWalkTest, AGuideRunsWhileTheHeroIsNearAndWaitsForHim) {
    const auto update = scripted_path_walk_update;
    scripted_path_walk_enter(creature, action);
    // Skips the sleep and the wait for the signal, which have a test of their own.
    action->state = ActionState::walk_start;
    act_until(update, ActionState::walking);
    // The path runs towards positive x, so the hero is 80 units behind the guide.
    place_hero(action->position - Vec3{80, 0, 0});
    *game_clock += 1;
    update(creature, action);
    EXPECT_TRUE(shows_model(CharacterModel::run));

    // Now he is thousands of units back, and the guide has to stop within 5 updates and stay
    // exactly where it is.
    place_hero({-5000, 0, 200});
    act_until(update, ActionState::walk_stopped, 5);
    const f32 place = action->position.x;
    for (int frame = 0; frame < 300; ++frame) {
        update(creature, action);
    }
    EXPECT_EQ(action->position.x, place);

    // A script sends it on: it turns to him first.
    place_hero(action->position - Vec3{150, 0, 0});
    action_record_set_hero_near(creature);
    act_until(update, ActionState::walk_turning, 300);
    act_until(update, ActionState::walk_resuming, 100);
    act_until(update, ActionState::walking, 2);
    // Has the signature of an update function so that act_until can call it. It moves the hero
    // along 150 units behind in every frame; left behind, he would make the guide stop again
    // before the end.
    const auto with_hero = [&](Ptr<ActorRecord> guide, Ptr<ActionRecord> own) {
        place_hero(own->position - Vec3{150, 0, 0});
        update(guide, own);
    };
    act_until(with_hero, ActionState::walk_at_end);
}

TEST_F(PathWalkTest, NobodyJumpsWhenItsPathGoesWithItsLevel) {
    const struct {
        void (*enter)(Ptr<ActorRecord>, Ptr<ActionRecord>);
        void (*update)(Ptr<ActorRecord>, Ptr<ActionRecord>);
        ActionState start, last;
    } cases[] = {
        {path_stroll_enter, path_stroll_update, ActionState::stroll_start, ActionState::stroll_joining},
        {path_stroll_enter, path_stroll_update, ActionState::stroll_start, ActionState::strolling},
        {scripted_path_walk_enter, scripted_path_walk_update, ActionState::walk_start, ActionState::walk_joining},
        {scripted_path_walk_enter, scripted_path_walk_update, ActionState::walk_start, ActionState::walking}};
    for (const auto& [enter, update, start, last] : cases) {
        // The round before has taken the path away, so it is put back before the character enters.
        action->path = path;
        enter(creature, action);
        action->state = start;
        act_until(update, last);
        action->path = nullptr;
        for (int frame = 0; frame < 600; ++frame) {
            const Vec3 before = action->position;
            update(creature, action);
            // Running makes about 4 units a frame, so 10 allows for any ordinary step. A place
            // worked out from the lost path would be much further off.
            ASSERT_LT(distance(action->position, before), 10) << last << " in frame " << frame;
        }
    }
}

TEST_F(PathWalkTest, WalksOnceToTheEnd) {
    single_path_walk_enter(creature, action);
    single_path_walk_update(creature, action);
    // Unlike the other walks it has no way to join: the first update puts it on the first point.
    EXPECT_EQ(place_of(creature->frame).x, 200);
    act_until(single_path_walk_update, single_walk_over);
    EXPECT_NEAR(place_of(creature->frame).x, 1100, 5);
}

}  // namespace
