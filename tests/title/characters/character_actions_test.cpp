// What characters do when the hero comes near: they flee, chase him, strike, and find home again.
#include <bit>

#include "support/creature_test.h"
#include "title/actors/hero_awareness.h"
#include "title/characters/action_steps.h"
#include "title/characters/attackers/bobbing_chaser.h"
#include "title/characters/attackers/hero_follow_action.h"
#include "title/characters/attackers/waypoint_follow.h"
#include "title/characters/begin_only_action.h"
#include "title/characters/bystanders/linked_grid_character.h"
#include "title/characters/character_action.h"
#include "title/characters/hit_reaction.h"
#include "title/characters/patrols/dash_patrol.h"
#include "title/characters/patrols/path_guard_action.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/curve_path.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_record.h"
#include "title/script/event_bindings.h"

using namespace title;

namespace {

/// A character on a yard of 2000 x 2000 units, whose one-shot animations last 20 frames.
class CharacterActionsTest : public CreatureTest {
  protected:
    static constexpr Vec3 far_away{5000, 0, 5000};

    void SetUp() override {
        CreatureTest::SetUp();
        constexpr u32 cells = 40;
        grid = heap_new<NavGrid>();
        grid->columns = grid->rows = cells;
        grid->cell_size = 50;
        grid->placement = identity;
        grid->cells = heap_new<u8>(cells * cells);
        std::ranges::fill(items(grid->cells, cells * cells), u8{NavGrid::open});
        grid->obstacles = heap_new<GridObstacle>(2);
        // Entry 0 stays without the creature, so finding it must give index 1, which cannot be
        // mistaken for a plain zero.
        grid->obstacles[1].object = creature;
        grid->obstacle_count = 2;

        path = heap_new<CurvePath>();
        *path = {4, heap_new<Vec4>(4), true};
        // The corners of a square 600 units wide about the origin, where begin() sets the
        // character down; following the path therefore takes it well away from its start.
        path->points[0] = {-300, 0, -300, 0};
        path->points[1] = {300, 0, -300, 0};
        path->points[2] = {300, 0, 300, 0};
        path->points[3] = {-300, 0, 300, 0};

        controller->state = HeroState::on_foot;
        creature->frame->worlds[0] = creature->frame->worlds[1] = identity;
    }

    // Builds a fresh record for one kind and starts it. The tests call it again in their loops, so
    // it also takes the hero away, brings the creature back to the origin and drops a message left
    // by the kind before. What the record points to is filled in before character_action_begin()
    // sees it. shown_for and the creature's definition are kept.
    void begin(ActionKind kind) {
        action = heap_new<ActionRecord>();
        action->kind = kind;
        action->models = heap_new<CharacterModelSet>();
        for (CharacterModelSlot& slot : action->models->slots) {
            slot = {own_models->make(), 30};
        }
        action->walk_speed = heap_new<f32>();
        action->run_speed = heap_new<f32>();
        *action->walk_speed = 100;
        *action->run_speed = 200;
        // The tests choose their distances by these numbers: a hero 250, 300 or 340 units ahead is
        // beyond the front range of 100 but inside the hearing range of 350.
        action->awareness = heap_new<AwarenessSettings>();
        *action->awareness = {.side_range = 350, .hearing_range = 350, .front_range = 100};
        action->path = path;
        action->turn_radius = 20;
        action->shortest_pause = 1;
        action->stands_on_ground = action->plays_idle_animations = true;
        action->walker = walker_table_add(*level_walkers, 25, grid, creature);
        scene_frame_move(hero->frame, far_away);
        scene_frame_move(creature->frame, {0, 0, 0});
        creature->message = {};
        character_action_begin(creature, *action);
    }

    // Runs whole frames: first the clock, then the character, then the animation. A one-shot
    // counts up while it is shown and is ended in the frame where the count reaches 21; after
    // that, or as soon as something loops, the count is 0 again. A one-shot that takes over from
    // another in between inherits its count and so ends sooner.
    void live(int frames) {
        for (; frames > 0; --frames) {
            *game_clock += *frame_duration;
            character_action_update(creature, *action);
            const bool ends = creature->models.play_mode == PlayMode::once && ++shown_for > 20;
            if (ends) {
                own_models->end();
            }
            shown_for = ends || creature->models.play_mode != PlayMode::once ? 0 : shown_for;
        }
    }
    // Lives until the state comes up, for at most 3000 frames. If the character is already in it
    // no frame passes, so a test that wants a state entered anew must first see it leave.
    bool reaches(ActionState state) {
        for (int frame = 0; frame < 3000 && action->state != state; ++frame) {
            live(1);
        }
        return action->state == state;
    }

    f32 distance_to_hero() const { return distance(action->position, place_of(hero->frame)); }

    /// Puts the hero before the character.
    void meet(f32 apart) {
        // The level part of the direction is used, so the hero stands at the character's own
        // height. For one at the origin facing +z, meet(300) puts him at (0, 0, 300).
        const Vec3 ahead = scene_frame_world(creature->frame).axis(2);
        scene_frame_move(hero->frame, action->position + Vec3{ahead.x, 0, ahead.z} * apart);
    }

    Ptr<NavGrid> grid;
    Ptr<CurvePath> path;
    Ptr<ActionRecord> action;
    int shown_for = 0;
};

TEST_F(CharacterActionsTest, TheShyFleeAndOthersCome) {
    const struct {
        ActionKind kind;
        bool flees;
    } kinds[] = {{ActionKind::group_flee, true},   {ActionKind::hero_flee, true},      {ActionKind::wander_flee, true},
                 {ActionKind::hero_follow, false}, {ActionKind::path_guard, false},    {ActionKind::timed_chase, false},
                 {ActionKind::dash_patrol, false}, {ActionKind::bobbing_chaser, false}};
    for (const auto& [kind, flees] : kinds) {
        SCOPED_TRACE(kind);
        begin(kind);
        // With the hero far away this shows that a character stays on open cells when left to
        // itself, and that its entry among the obstacles moves with it; hero_flee is left out of
        // the second check.
        live(300);
        ASSERT_TRUE(nav_grid_is_open(grid, action->position)) << action->position.x << " " << action->position.z;
        if (kind != ActionKind::hero_flee) {
            EXPECT_EQ(grid->obstacles[1].position.x, action->position.x) << "others do not know where it is";
        }
        meet(250);
        // Both extremes start at the 250 units at which he is met. He then stands still, so just
        // the character changes them: one that flees must at some time be over 400 away, one that
        // comes under 200.
        f32 nearest = 250, farthest = 250;
        for (int i = 0; i < 600; ++i) {
            live(1);
            nearest = std::min(nearest, distance_to_hero());
            farthest = std::max(farthest, distance_to_hero());
        }
        EXPECT_TRUE(nav_grid_is_open(grid, action->position));
        if (flees) {
            EXPECT_GT(farthest, 400);
        } else {
            EXPECT_LT(nearest, 200);
        }
    }
}

TEST_F(CharacterActionsTest, NobodyGetsStuckBesideAHeroWhoComesAndGoes) {
    creature->definition->property_count = 1;
    // Health 1000 outlasts the test: eight kinds with twenty visits of one point take 160 at most.
    // The number is stored as the bits of a float.
    creature->definition->properties = heap_new<TypeProperty>();
    *creature->definition->properties = {.name = health_property, .value = {{std::bit_cast<u32>(1000.0f)}}};
    const struct {
        ActionKind kind;
        ActionState calm;
    } kinds[] = {{ActionKind::group_flee, ActionState::group_waiting},
                 {ActionKind::hero_flee, ActionState::flee_waiting},
                 {ActionKind::wander_flee, ActionState::wander_walking},
                 {ActionKind::hero_follow, ActionState::follow_waiting},
                 {ActionKind::path_guard, ActionState::guard_walking},
                 {ActionKind::timed_chase, ActionState::chase_walking},
                 {ActionKind::roam_chase, ActionState::roam_walking},
                 {ActionKind::bobbing_chaser, ActionState::bobbing_roaming}};
    for (const auto& [kind, calm] : kinds) {
        SCOPED_TRACE(kind);
        begin(kind);
        for (int visit = 0; visit < 20; ++visit) {
            meet(visit % 2 ? 90 : 300);
            // The hit comes after 0, 30, 60 and so on up to 570 frames, so that it can fall into
            // different states of the chase or flight; the hero then stays for another 200 frames.
            live(visit * 30);
            creature->message = {.is_pending = true, .damage = 1};
            live(200);
            ASSERT_TRUE(nav_grid_is_open(grid, action->position));
            scene_frame_move(hero->frame, far_away);
            ASSERT_TRUE(reaches(calm)) << "visit " << visit << ", state " << action->state;
        }
    }
}

TEST_F(CharacterActionsTest, AChaserNoticesTheHeroFromWhereItFirstStands) {
    begin(ActionKind::timed_chase);
    // The place is changed after the start. The hero will be 200 units from it but at least 700
    // from the origin, so with a range of 350 he is noticed only if the chaser measures from where
    // it stands now.
    action->position = {900, 0, 0};
    live(1);
    meet(200);
    live(1);
    EXPECT_EQ(action->state, ActionState::chase_run_start);
}

TEST_F(CharacterActionsTest, AShyCharacterRestsWhenItHasEscaped) {
    begin(ActionKind::hero_flee);
    live(100);
    meet(250);
    ASSERT_TRUE(reaches(ActionState::flee_running));
    scene_frame_move(hero->frame, far_away);
    EXPECT_TRUE(reaches(ActionState::flee_waiting));
}

TEST_F(CharacterActionsTest, WhoIsHitMovesOnInStep) {
    for (const ActionKind kind : {ActionKind::waypoint_follow, ActionKind::hero_flee, ActionKind::bobbing_chaser}) {
        for (const bool has_hit_model : {true, false}) {
            SCOPED_TRACE(kind);
            begin(kind);
            if (!has_hit_model) {
                action->models->slots[CharacterModel::hit] = {};
            }
            live(60);
            // This kind waits until somebody comes; without the hero it would stand still, and
            // there would be no movement to check.
            if (kind == ActionKind::hero_flee) {
                meet(250);
                live(60);
            }
            creature->message.is_pending = true;
            // gliding counts frames in a row in which the character moves by more than 0.1 units
            // while its last model is not playing. Two are allowed for the change from one model
            // to the next; a third means that it slides along without an animation.
            for (int frame = 0, gliding = 0; frame < 300; ++frame) {
                const Vec3 before = action->position;
                live(1);
                const bool glides = distance(action->position, before) > 0.1 &&
                                    !multi_part_model_is_playing(creature->models.last_played);
                gliding = glides ? gliding + 1 : 0;
                ASSERT_LT(gliding, 3);
            }
        }
    }
}

TEST_F(CharacterActionsTest, WhoRoamsRestsOnItsWay) {
    const struct {
        ActionKind kind;
        ActionState walking, idling;
    } kinds[] = {{ActionKind::wander_flee, ActionState::wander_walking, ActionState::wander_idling},
                 {ActionKind::timed_chase, ActionState::chase_walking, ActionState::chase_idling},
                 {ActionKind::roam_chase, ActionState::roam_walking, ActionState::roam_idling}};
    for (const auto& [kind, walking, idling] : kinds) {
        SCOPED_TRACE(kind);
        begin(kind);
        ASSERT_TRUE(reaches(walking));
        // reaches() would not do here, as it passes over other states on the way: the first state
        // after walking has to be the idle one.
        for (int frame = 0; frame < 3000 && action->state == walking; ++frame) {
            live(1);
        }
        EXPECT_EQ(action->state, idling);
    }
}

TEST_F(CharacterActionsTest, AFollowerStrikesAndGoesHome) {
    begin(ActionKind::hero_follow);
    live(10);
    meet(300);
    ASSERT_TRUE(reaches(ActionState::follow_noticing));
    ASSERT_TRUE(reaches(ActionState::follow_striking));
    EXPECT_LT(distance_to_hero(), 110);
    // The hero stood some 300 units from home and is struck from less than 110, so the follower
    // has come about 190 units; 100 leaves room.
    EXPECT_GT(length(action->position), 100);
    scene_frame_move(hero->frame, far_away);
    ASSERT_TRUE(reaches(ActionState::follow_waiting));
    EXPECT_LT(length(action->position), 30);
}

TEST_F(CharacterActionsTest, AGuardComesBackToItsPath) {
    begin(ActionKind::path_guard);
    live(100);
    const f32 left_at = action->data<PathGuardData>().path_parameter;
    EXPECT_GT(left_at, 0);
    meet(300);
    ASSERT_TRUE(reaches(ActionState::guard_striking));
    scene_frame_move(hero->frame, far_away);
    ASSERT_TRUE(reaches(ActionState::guard_walking));
    // Checked in the first frame of walking, before it has gone far: it takes the path up where it
    // left it, and not at its beginning.
    EXPECT_NEAR(action->data<PathGuardData>().path_parameter, left_at, 0.1);
}

TEST_F(CharacterActionsTest, ARoamingHunterStrikesUntilTheHeroIsAwayOrBusy) {
    begin(ActionKind::roam_chase);
    live(100);
    for (int visit = 0; visit < 5; ++visit) {
        meet(340);
        ASSERT_TRUE(reaches(ActionState::roam_striking)) << visit;
        // A held hero counts as busy, and the hunter lets him be although he stands where he
        // stood; set free, he is struck again without a new meeting.
        hero->message.is_held = true;
        ASSERT_TRUE(reaches(ActionState::roam_walking)) << visit;
        hero->message.is_held = false;
        ASSERT_TRUE(reaches(ActionState::roam_striking)) << visit;
        scene_frame_move(hero->frame, far_away);
        ASSERT_TRUE(reaches(ActionState::roam_idling)) << visit;
        ASSERT_TRUE(reaches(ActionState::roam_walking)) << visit;
    }
    action_turn_away(*action, 0);
    ASSERT_TRUE(reaches(ActionState::roam_returning));
    EXPECT_TRUE(reaches(ActionState::roam_walking));
}

TEST_F(CharacterActionsTest, APatrolDashesToWhereItSawTheHero) {
    begin(ActionKind::dash_patrol);
    live(1);
    scene_frame_move(hero->frame, {0, 90, 0});
    live(100);
    EXPECT_EQ(action->state, ActionState::dash_walking) << "it takes three seconds before it notices anybody";
    ASSERT_TRUE(reaches(ActionState::dash_running));
    scene_frame_move(hero->frame, far_away);
    ASSERT_TRUE(reaches(ActionState::dash_return_start));
    // The hero left as soon as it ran, yet it comes within 50 units of the origin: it runs to the
    // place where it saw him and does not follow. Height is left out, as he was seen 90 units up.
    EXPECT_LT(length(Vec2{action->position.x, action->position.z}), 50);
    ASSERT_TRUE(reaches(ActionState::dash_walking));
    EXPECT_GT(length(Vec2{action->position.x, action->position.z}), 250);
}

TEST_F(CharacterActionsTest, AFloatingCharacterStaysNearItsHeightAndHurtsByTouch) {
    begin(ActionKind::bobbing_chaser);
    const f32 base = action->data<BobbingChaserData>().base_height;
    f32 lowest = base, highest = base;
    for (int i = 0; i < 1000; ++i) {
        live(1);
        lowest = std::min(lowest, action->position.y);
        highest = std::max(highest, action->position.y);
    }
    EXPECT_GT(highest - lowest, 5);
    EXPECT_LE(std::max(highest - base, base - lowest), 30);

    scene_frame_move(hero->frame, action->position);
    hero->message = {.is_held = true};
    live(1);
    EXPECT_FALSE(hero->message.is_pending);
    hero->message = {};
    // The state is set back by hand, since the first touch may have changed it; the hero being
    // held should be the difference between the two frames.
    action->state = ActionState::bobbing_roaming;
    live(1);
    EXPECT_TRUE(hero->message.is_pending);
    EXPECT_EQ(hero->message.source, creature);
}

TEST_F(CharacterActionsTest, TheDefeatedVanishWhenTheyHaveFallen) {
    const struct {
        ActionKind kind;
        ActionState defeated, over;
    } kinds[] = {{ActionKind::group_flee, ActionState::group_defeated, ActionState::group_over},
                 {ActionKind::hero_flee, ActionState::flee_defeated, ActionState::flee_over},
                 {ActionKind::wander_flee, ActionState::wander_defeated, ActionState::wander_over},
                 {ActionKind::hero_follow, ActionState::follow_defeated, ActionState::follow_over},
                 {ActionKind::path_guard, ActionState::guard_defeated, ActionState::guard_over},
                 {ActionKind::waypoint_follow, ActionState::waypoint_defeated, ActionState::waypoint_over},
                 {ActionKind::timed_chase, ActionState::chase_defeated, ActionState::chase_over},
                 {ActionKind::roam_chase, ActionState::roam_defeated, ActionState::roam_over},
                 {ActionKind::dash_patrol, ActionState::dash_defeated, ActionState::dash_over}};
    for (const auto& [kind, defeated, over] : kinds) {
        SCOPED_TRACE(kind);
        begin(kind);
        // The kind before has left the creature hidden, and it has to be seen to stay visible
        // until its hold is over.
        scene_frame_set_visible(creature->frame, true);
        action->state = defeated;
        live(5);
        EXPECT_TRUE(creature->message.is_held);
        EXPECT_GT(creature->message.hold_time, 0);
        EXPECT_FALSE(creature->frame->is(SceneFrame::hidden));
        // The test lifts the hold by hand instead of waiting for its time to pass; the very next
        // frame then hides the creature.
        creature->message.is_held = false;
        live(1);
        EXPECT_EQ(action->state, over);
        EXPECT_TRUE(creature->frame->is(SceneFrame::hidden));
    }
}

TEST_F(CharacterActionsTest, AWaypointWalkerTakesHitsUntilItsHealthIsGone) {
    creature->definition->property_count = 1;
    // Two points of health: hit() names no damage, the first hit is survived and the second
    // defeats it.
    creature->definition->properties = heap_new<TypeProperty>();
    *creature->definition->properties = {.name = health_property, .value = {{std::bit_cast<u32>(2.0f)}}};
    begin(ActionKind::waypoint_follow);
    live(50);
    ASSERT_EQ(action->state, ActionState::waypoint_walking);
    const Vec3 before = action->position;
    live(10);
    EXPECT_GT(distance(action->position, before), 10);

    // Makes one update directly, without live(), so the state returned is the one the hit leads to
    // at once; the message must be used up in that same update.
    const auto hit = [&] {
        creature->message.is_pending = true;
        waypoint_follow_update(creature, action);
        EXPECT_FALSE(creature->message.is_pending);
        return action->state;
    };
    EXPECT_EQ(hit(), ActionState::waypoint_hit);
    ASSERT_TRUE(reaches(ActionState::waypoint_recovering));
    ASSERT_TRUE(reaches(ActionState::waypoint_walking));
    EXPECT_FALSE(creature->message.is_held);
    EXPECT_EQ(hit(), ActionState::waypoint_defeated);
}

TEST_F(CharacterActionsTest, KnowsItselfAmongThoseOnItsGrid) {
    begin(ActionKind::wander_flee);
    EXPECT_EQ(action->obstacle_index, 1);
    grid->obstacles = heap_new<GridObstacle>(200);
    grid->obstacle_count = 200;
    // Index 150 is above 127, the highest a signed byte holds, so the creature counts as not
    // found, which is -1.
    grid->obstacles[150].object = creature;
    action_join_grid(creature, *action);
    EXPECT_EQ(action->obstacle_index, -1) << "an index has one byte";
    action->walker = nullptr;
    action_join_grid(creature, *action);
    EXPECT_EQ(action->obstacle_index, -1);
}

TEST_F(CharacterActionsTest, StandsStillWithoutWalkerSpeedOrPath) {
    for (const ActionKind kind : {ActionKind::group_flee, ActionKind::hero_flee, ActionKind::wander_flee,
                                  ActionKind::hero_follow, ActionKind::path_guard, ActionKind::waypoint_follow,
                                  ActionKind::timed_chase, ActionKind::roam_chase, ActionKind::bobbing_chaser}) {
        SCOPED_TRACE(kind);
        begin(kind);
        // The walker is kept because the loop below gives it back for its first round and takes it
        // away for the second. Both rounds start the action again, as begin() still had speeds and
        // a path.
        const Ptr<WalkerRecord> walker = action->walker;
        action->walk_speed = action->run_speed = nullptr;
        action->path = nullptr;
        for (const Ptr<WalkerRecord> given : {walker, Ptr<WalkerRecord>{}}) {
            action->walker = given;
            character_action_begin(creature, *action);
            live(100);
            meet(200);
            live(300);
            // Height does not count, since a floating character may still go up and down.
            EXPECT_LT(length(Vec2{action->position.x, action->position.z}), 1);
        }
    }
}

TEST_F(CharacterActionsTest, ATiedCharacterGivesItsMemoryBack) {
    const u32 blocks = heap()->block_count;
    linked_grid_character_create(creature);
    const auto record = creature->controller.as<LinkedGridCharacter>();
    ASSERT_TRUE(record);
    EXPECT_EQ(record->start_direction.z, 1);
    linked_grid_character_release(creature);
    EXPECT_FALSE(creature->controller);
    EXPECT_EQ(heap()->block_count, blocks);
}

}  // namespace
