// Patrols of both kinds: what they do all day, and what the hero has to fear from them.
#include "title/characters/patrols/patrol.h"

#include <random>

#include "support/creature_test.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_step.h"
#include "title/actors/hero_awareness.h"
#include "title/characters/action_steps.h"
#include "title/characters/attackers/guarding_character.h"
#include "title/characters/hit_reaction.h"
#include "title/characters/patrols/contact_patrol.h"
#include "title/characters/patrols/patrol_captions.h"
#include "title/characters/patrols/patrol_music.h"
#include "title/characters/patrols/patrol_path.h"
#include "title/characters/patrols/patrol_signals.h"
#include "title/characters/patrols/reach_patrol.h"
#include "title/creatures/patrolling_creature.h"
#include "title/hero/hurt/knock_down.h"
#include "title/hud/caption_line.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/curve_path.h"
#include "title/maths/random_numbers.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_record.h"
#include "title/objects/named_object_switching.h"
#include "title/rooms/level_slots.h"
#include "title/sound/music_cue.h"
#include "title/sound/music_track.h"
#include "title/sound/speech.h"

using namespace title;

namespace {

// Sets up a grid, a closed path and a hero who is out of the way, and then runs either kind of
// patrol through step() and act_until. begin() makes the record after grid and path are in the
// creature's fields. The hero's state, the caught flag, the knock-down and the captions are shared
// globals, so tests with several rounds set them back themselves.
class PatrolTest : public CreatureTest {
  protected:
    static constexpr s32 cells = 41;
    // 41 cells of 50 units make 2050, so the grid reaches 1025 units from the origin each way. A
    // hero at 2000 or 5000 is off it.
    static constexpr f32 cell_size = 50;

    void SetUp() override {
        CreatureTest::SetUp();
        random_seed();
        make_grid();
        make_path({{-300, 0, 0}, {300, 0, 0}}, true);
        creature->state_grid = grid;
        creature->state_path = path;
        controller->state = HeroState::on_foot;
        place_hero({0, 0, 900});
        patrol_captions_load_contact_kind();
        patrol_captions_load_reach_kind();
    }

    /// Open cells around the origin
    void make_grid() {
        grid = heap_new<NavGrid>();
        grid->columns = grid->rows = cells;
        grid->cell_size = cell_size;
        grid->cells_per_unit = 1 / cell_size;
        // Half the count puts the origin in the middle of a cell: x 0 gives 20.5, which is column
        // 20, and x -300 gives 14.5, column 14.
        grid->column_offset = grid->row_offset = cells / 2.0f;
        grid->placement = identity;
        grid->cells = heap_new<u8>(cells * cells);
        std::ranges::fill(items(grid->cells, cells * cells), u8{NavGrid::open});
        // The creature becomes obstacle 0, which the tests read to see whether the grid keeps up
        // with it.
        nav_grid_add_obstacle(grid, creature, 1);
    }

    // Replaces the fixture's path only. A test has to store it in creature->state_path as well,
    // before it calls begin().
    void make_path(std::initializer_list<Vec4> points, bool is_closed) {
        path = heap_new<CurvePath>();
        *path = {static_cast<u32>(points.size()), heap_new<Vec4>(static_cast<u32>(points.size())), is_closed};
        std::ranges::copy(points, path->points.get());
    }

    void place_hero(const Vec3& place) const {
        scene_frame_move(hero->frame, place);
        scene_frame_skip_blend(hero->frame);
    }

    /// Begins to patrol, with eyes and ears as good as the test needs them.
    Ptr<ActionRecord> begin(ActionKind kind) {
        // Makes a new record on each call, so a test may begin several times and change the kind.
        patrolling_creature_create(creature);
        const auto data = creature->controller.as<PatrollingCreature>();
        // The action lies inside the creature's record and is no heap block of its own, so it goes
        // when that record is freed.
        action = Ptr<ActionRecord>::of(data->action);
        action->walk_speed = make_number(100);
        action->run_speed = make_number(300);
        action->turn_radius = 30;
        action->awareness = heap_new<AwarenessSettings>();
        action->awareness->side_range = action->awareness->front_range = 600;
        action->awareness->hearing_range = 500;
        // The kind decides which update step() calls from now on.
        action->kind = kind;
        return action;
    }

    /// A guard on its rounds.
    GuardingCharacter& begin_guard() {
        // Enters in the usual way and then writes the phase and state, so that a test starts with
        // a guard already walking its path.
        guarding_character_enter(creature);
        GuardingCharacter& guard = *creature->controller.as<GuardingCharacter>();
        guard.phase = GuardingCharacter::acting;
        guard.action.kind = ActionKind::path_guard;
        guard.action.state = ActionState::guard_walking;
        guard.action.walk_speed = make_number(100);
        guard.action.run_speed = make_number(300);
        return guard;
    }

    static Ptr<f32> make_number(f32 value) {
        const auto number = heap_new<f32>();
        *number = value;
        return number;
    }

    void step() {
        // The reach kind is driven through the whole creature, the contact kind by its own update
        // directly.
        if (action->kind == ActionKind::reach_patrol) {
            patrolling_creature_update(creature);
        } else {
            contact_patrol_update(creature, action);
        }
    }

    /// Lets it act until it is in a state. Animations end every second. Returns the frames that it took.
    int act_until(ActionState state, int most = 3000) {
        // Counts from 0 and tests the state first, so a patrol already there needs no frame. The
        // game clock stands still here, so tests that depend on it advance it themselves. A miss
        // is noted as a failure, the test goes on, and the limit is returned.
        int frame = 0;
        for (; action->state != state && frame < most; ++frame) {
            if (frame % 60 == 59 && creature->models.play_mode == PlayMode::once) {
                own_models->end();
            }
            step();
        }
        EXPECT_EQ(action->state, state);
        return frame;
    }

    bool shows_model(CharacterModel model) const {
        return creature->models.last_played == character_model(*action, model).model;
    }

    Ptr<NavGrid> grid;
    Ptr<CurvePath> path;
    Ptr<ActionRecord> action;
};

TEST_F(PatrolTest, WalksItsPathWithPauses) {
    begin(ActionKind::reach_patrol);
    action->shortest_pause = 1;
    action->pause_spread = 0;
    EXPECT_EQ(act_until(ActionState::reach_walking), 1);
    EXPECT_TRUE(shows_model(CharacterModel::walk));
    // A shortest pause of 1 second without any spread comes after 60 frames.
    EXPECT_NEAR(act_until(ActionState::reach_idling), 60, 2);
    EXPECT_TRUE(shows_model(CharacterModel::stand));
    act_until(ActionState::reach_returning, 200);
    act_until(ActionState::reach_walking);

    // It sees both ends of its path, and others learn from the grid where it is.
    action->shortest_pause = action->pause_end = 1e6f;
    f32 left = 0, right = 0;
    // 2000 frames at 100 units a second make about 3300 units. The closed path is 600 there and
    // 600 back, so both ends are passed more than once.
    for (int frame = 0; frame < 2000; ++frame) {
        step();
        left = std::min(left, action->position.x);
        right = std::max(right, action->position.x);
    }
    EXPECT_NEAR(left, -300, 30);
    EXPECT_NEAR(right, 300, 30);
    EXPECT_EQ(place_of(creature->frame).x, action->position.x);
    EXPECT_EQ(grid->obstacles[0].position.x, action->position.x);
}

TEST_F(PatrolTest, EndsAtTheEndOfAnOpenPath) {
    make_path({{-300, 0, 0}, {0, 0, 0}}, false);
    creature->state_path = path;
    begin(ActionKind::reach_patrol);
    action->shortest_pause = 1e6f;
    // An open path does not lead back to its first point: the patrol stays at the end and stands.
    act_until(ActionState::reach_at_end);
    EXPECT_TRUE(shows_model(CharacterModel::stand));
}

TEST_F(PatrolTest, ChasesAndSeizesTheHero) {
    begin(ActionKind::reach_patrol);
    action->shortest_pause = 1e6f;
    act_until(ActionState::reach_walking);
    // 400 units is within the 600 of its sight, but too far to be seized at once, so it has to
    // chase.
    place_hero({action->position.x + 400, 0, 0});
    act_until(ActionState::reach_chasing, 600);
    EXPECT_TRUE(shows_model(CharacterModel::run));
    EXPECT_EQ(*speaking_patrol, creature);
    act_until(ActionState::reach_caught, 600);
    EXPECT_TRUE(*hero_is_caught);
    EXPECT_EQ(controller->state, HeroState::caught);
    EXPECT_LT(length_squared(place_of(hero->frame) - action->position), catch_distance_squared);

    // The hero goes down when he has been shaken long enough, and only once.
    act_until(ActionState::reach_knocking_down, 1);
    EXPECT_TRUE(shows_model(CharacterModel::catch_hero));
    // Being caught is not yet going down: the knock-down waits for the end of the catching
    // animation.
    EXPECT_EQ(*knock_down_state, KnockDownState::none);
    own_models->end();
    step();
    EXPECT_EQ(*knock_down_state, KnockDownState::darkening);
    // With the knock-down called off, another step shows that the patrol does not start it a
    // second time from the same catch.
    hero_knock_down_cancel();
    step();
    EXPECT_EQ(*knock_down_state, KnockDownState::none);

    // Scripts let it begin anew.
    patrol_knock_down_finish();
    EXPECT_NE(controller->state, HeroState::caught);
    // He has to be away before the restart, or the patrol could notice him again and not get to
    // walking in one step.
    place_hero({0, 0, 900});
    patrol_path_restart_reach_kind(creature, action);
    EXPECT_FALSE(*hero_is_caught);
    act_until(ActionState::reach_walking, 1);
}

TEST_F(PatrolTest, AGuardRunsAfterTheHeroOnceItHasNoticedHim) {
    GuardingCharacter& guard = begin_guard();
    place_hero({0, 0, 150});
    const auto chases_after = [&](GuardingCharacter::Phase phase, ActionState state) {
        guard.phase = phase;
        guard.action.state = state;
        // For a hit the chase time ends 5 seconds ahead, but the loop below gives 120 frames,
        // which are 2 seconds. The guard must therefore take up the chase without waiting for that
        // time to pass.
        guard.chase_end = phase == GuardingCharacter::hit ? *game_clock + 5 : 0;
        action_play(guard.action, CharacterModel::notice, PlayMode::once);
        for (int frame = 0; guard.action.state != ActionState::guard_chasing && frame < 120; ++frame) {
            *game_clock += 1.0f / 60;
            if (frame == 60) {
                own_models->end();
            }
            guarding_character_update(creature);
        }
        return guard.action.state == ActionState::guard_chasing;
    };
    EXPECT_TRUE(chases_after(GuardingCharacter::acting, ActionState::guard_noticing));
    // A hit can break off any of these, and their animations then never finish in the usual way,
    // so the guard must not be left waiting in them.
    for (const ActionState state :
         {ActionState::guard_noticing, ActionState::guard_striking, ActionState::guard_lunging}) {
        EXPECT_TRUE(chases_after(GuardingCharacter::hit, state)) << "a hit has broken off state " << state;
    }

    guard.action.state = ActionState::guard_returning;
    hit_reaction_handle(creature, Ptr<ActionRecord>::of(guard.action));
    EXPECT_EQ(guard.action.state, ActionState::guard_return_start) << "a hit does not bring it back to its path";
}

TEST_F(PatrolTest, AGuardRestsBetweenTwoChases) {
    GuardingCharacter& guard = begin_guard();
    // Forbids a new chase for 5 seconds, although the hero is in plain view.
    guard.chase_time = *game_clock + 5;
    while (guard.action.state == ActionState::guard_walking && *game_clock < 10) {
        *game_clock += 1.0f / 60;
        const Mat4& world = scene_frame_world(creature->frame);
        // Keeps him 100 units ahead in every frame, so the time is the one thing that can hold the
        // guard back. The loop's limit of 10 seconds stops a guard that never notices him.
        place_hero(world.translation() + world.axis(2) * 100);
        guarding_character_update(creature);
    }
    EXPECT_NEAR(*game_clock, 5, 0.1);
    EXPECT_EQ(guard.action.state, ActionState::guard_noticing);

    guard.action.state = ActionState::guard_chasing;
    // He is close on the ground but 300 units up, which breaks off the chase.
    place_hero(scene_frame_world(creature->frame).translation() + Vec3{0, 300, 100});
    guarding_character_update(creature);
    EXPECT_EQ(guard.action.state, ActionState::guard_return_start) << "it has no way up to where he stands";
    // The new rest is longer than 10 seconds, counted from the clock at the moment when it gives
    // up.
    EXPECT_GT(guard.chase_time, *game_clock + 10);
}

TEST_F(PatrolTest, SeizesTheHeroAtAnyDistanceThatTheirBodiesAllow) {
    // The limit is a constant in memory and is overwritten through its address with the square: a
    // reach of 50 gives 2500. The tested reaches must all end in a catch, so the chase may not
    // stop short of the smallest.
    for (const f32 reach : {50, 80, 150}) {
        SCOPED_TRACE(reach);
        *Ptr<f32>{catch_distance_squared.address} = reach * reach;
        begin(ActionKind::reach_patrol);
        action->shortest_pause = 1e6f;
        act_until(ActionState::reach_walking);
        place_hero({action->position.x + 400, 0, 0});
        act_until(ActionState::reach_caught, 1000);
        // begin() renews the patrol but not the hero, so he is moved off and freed before the next
        // round.
        place_hero({0, 0, 900});
        *hero_is_caught = false;
        controller->state = HeroState::on_foot;
    }
}

TEST_F(PatrolTest, StandsBelowAHeroWhomItCannotReach) {
    begin(ActionKind::reach_patrol);
    action->shortest_pause = 1e6f;
    act_until(ActionState::reach_walking);
    // Closes 7 × 7 cells around column 30 and row 20, from x 325 to 675 and z -175 to 175. The
    // hero stands in the middle at x 500, so the nearest open ground is 175 units from him.
    constexpr s32 middle = cells / 2, half_width = 3;  // of what the hero stands on
    for (s32 row = middle - half_width; row <= middle + half_width; ++row) {
        std::fill_n(grid->cells + row * cells + middle + 10 - half_width, 2 * half_width + 1, u8{0});
    }
    place_hero({10 * cell_size, 50, 0});
    act_until(ActionState::reach_chasing, 1000);
    EXPECT_TRUE(shows_model(CharacterModel::run));
    const auto wait = [&](int frames) {
        for (; frames > 0; --frames) {
            step();
        }
    };
    wait(300);
    // It does not give up: it stays in the chase but shows the standing model instead of running
    // on the spot.
    EXPECT_EQ(action->state, ActionState::reach_chasing);
    EXPECT_TRUE(shows_model(CharacterModel::stand));
    // Back on open ground he can be reached again, and the patrol must notice this within 40
    // frames.
    place_hero({5 * cell_size, 0, 8 * cell_size});
    wait(40);
    EXPECT_TRUE(shows_model(CharacterModel::run));
}

TEST_F(PatrolTest, FindsBackWhenItLosesTheHero) {
    begin(ActionKind::reach_patrol);
    action->shortest_pause = 1e6f;
    act_until(ActionState::reach_walking);
    place_hero({action->position.x + 300, 0, 300});
    act_until(ActionState::reach_chasing, 600);
    // Half a second of chasing leads it off its path, so that it really has to find a way back.
    for (int frame = 0; frame < 30; ++frame) {
        step();
    }
    // The grid ends at 1025, so no way leads to him and the chase has to end.
    place_hero({0, 0, 2000});  // not on the grid
    act_until(ActionState::reach_returning, 600);
    act_until(ActionState::reach_walking, 1200);
    EXPECT_NEAR(action->position.z, 0, 60);
}

TEST_F(PatrolTest, VanishesOnlyWhileThereIsNoWayBack) {
    begin(ActionKind::reach_patrol);
    creature->shown = 1;
    // The switched-off round comes last because it leaves the character hidden for good.
    for (const bool is_switched_off : {false, true}) {
        act_until(ActionState::reach_walking);
        // With all cells closed there is no way back to the path. It hides but stays in the same
        // state, so that it looks for a way again in the next step.
        std::ranges::fill(items(grid->cells, cells * cells), u8{0});
        action->state = ActionState::reach_return_start;
        step();
        EXPECT_TRUE(creature->frame->is(SceneFrame::hidden));
        EXPECT_EQ(action->state, ActionState::reach_return_start);

        // Switching off hides it too. When the way opens it must undo only its own hiding, or a
        // character that a script has removed would appear again.
        if (is_switched_off) {
            named_object_switch_off(creature);
        }
        std::ranges::fill(items(grid->cells, cells * cells), u8{NavGrid::open});
        step();
        EXPECT_EQ(action->state, ActionState::reach_returning);
        EXPECT_EQ(creature->frame->is(SceneFrame::hidden), is_switched_off);
    }
}

TEST_F(PatrolTest, FindsBackWhateverTheHeroDoes) {
    // A fixed seed repeats the engine's numbers in every run, though another standard library may
    // turn them into other places.
    std::mt19937 chance(1);
    const auto between = [&](int low, int high) { return std::uniform_int_distribution(low, high)(chance); };
    for (int i = 0; i < 150; ++i) {  // things stand about, but not on the path
        const int column = between(0, cells - 1), row = between(0, cells - 1);
        // Rows 19 to 21 stay open. The path below swings between z -40 and 40, which falls in
        // these rows, so it is never blocked.
        if (std::abs(row - cells / 2) > 1) {
            grid->cells[row * cells + column] = 0;
        }
    }
    make_path({{-300, 0, 0}, {0, 0, 40}, {300, 0, 0}, {0, 0, -40}}, true);
    creature->state_path = path;
    for (const ActionKind kind : {ActionKind::reach_patrol, ActionKind::contact_patrol}) {
        begin(kind);
        action->shortest_pause = 3;
        // The contact kind needs its own enter function after begin(); the reach kind starts
        // without one.
        if (kind == ActionKind::contact_patrol) {
            contact_patrol_enter(creature, action);
        }
        for (int round = 0; round < 60; ++round) {
            for (int frame = 0; frame < 300; ++frame) {
                // Once a second the hero jumps to a chance place, may be heard or not, and the
                // running animation ends. This breaks off chases and searches at many different
                // points.
                if (frame % 60 == 0) {
                    place_hero({static_cast<f32>(between(-900, 900)), 0, static_cast<f32>(between(-900, 900))});
                    *hero_is_audible = between(0, 1);
                    own_models->end();
                }
                // A catch would end the round's play, so the hero is freed and the patrol starts
                // anew on its path.
                if (*hero_is_caught) {
                    controller->state = HeroState::on_foot;
                    kind == ActionKind::reach_patrol ? patrol_path_restart_reach_kind(creature, action)
                                                     : patrol_path_restart_contact_kind(creature, action);
                }
                // Read before the step, because the step leaves the start state. A start puts the
                // patrol on its path at once, and that jump is allowed; any other may not pass 1.5
                // × 50 = 75 units.
                const bool begins_anew =
                    action->state == ActionState::reach_start || action->state == ActionState::contact_start;
                const Vec3 before = action->position;
                step();
                ASSERT_TRUE(begins_anew || distance(action->position, before) < 1.5f * cell_size) << action->state;
                ASSERT_FALSE(creature->frame->is(SceneFrame::hidden));
            }
            // Off the grid and silent, he gives it nothing to chase, so it has 6000 frames to find
            // its path again.
            place_hero({0, 0, 5000});
            *hero_is_audible = false;
            const ActionState walking =
                kind == ActionKind::reach_patrol ? ActionState::reach_walking : ActionState::contact_walking;
            act_until(walking, 6000);
            // act_until notes a miss without stopping, so this ends the test at the first bad
            // round and names it.
            ASSERT_FALSE(HasFailure()) << "round " << round;
        }
    }
}

TEST_F(PatrolTest, ReturnsOnTheSameWayInSightOfAHeroWhomItCannotReach) {
    // Columns 0 to 9 are closed, and row 22 is a wall with one opening in column 10, at about x
    // -500. The path runs in row 20 and the patrol starts in row 24, so its way back leads through
    // the opening.
    constexpr s32 doorway = 10, wall = cells / 2 + 2;  // column, row
    for (s32 i = 0; i < cells; ++i) {
        std::fill_n(grid->cells + i * cells, doorway, u8{0});  // the hero stands beyond a gap
        grid->cells[wall * cells + i] = i == doorway ? u8{NavGrid::open} : u8{0};
    }
    begin(ActionKind::reach_patrol);
    action->awareness->front_range = 100;
    action->shortest_pause = 1e6f;
    act_until(ActionState::reach_walking);
    const auto way_back = [&](const Vec3& hero_place) {
        place_hero(hero_place);
        // Place, heading and speed are set back so that both runs start alike; any difference in
        // the ways then comes from the hero.
        action->position = {0, 0, 200};
        action->heading = 0;
        action->walker->speed_factor = 0;
        action->state = ActionState::reach_return_start;
        std::vector<f32> way;
        // The limit ends the walk of a patrol that turns to and fro in front of the hero. Its way
        // would then also differ from the other one.
        while (action->state != ActionState::reach_walking && way.size() < 2000) {
            step();
            way.push_back(action->position.x);
        }
        return way;
    };
    // The first hero stands at x -800, in the closed columns, and the second is off the grid.
    // Every x on the way has to agree exactly.
    EXPECT_EQ(way_back({-800, 0, 200}), way_back({0, 0, 5000}));
}

TEST_F(PatrolTest, WalksOnWhenItHasRestedBesideSomebody) {
    nav_grid_add_obstacle(grid, make_at({0, 0, 0}), 1);
    begin(ActionKind::reach_patrol);
    action->shortest_pause = 1e6f;
    act_until(ActionState::reach_walking);
    step();
    // The creature is obstacle 0, so this is the other character, put 20 units behind the patrol.
    grid->obstacles[1].position = action->position - scene_frame_world(creature->frame).axis(2) * 20.0f;
    // The rest is set by hand and its animation ended, so the next step has to leave with somebody
    // close by.
    action->state = ActionState::reach_idling;
    own_models->end();
    step();
    act_until(ActionState::reach_walking, 300);
}

TEST_F(PatrolTest, GoesToLookWhereItHearsTheHero) {
    begin(ActionKind::reach_patrol);
    action->shortest_pause = 1e6f;
    act_until(ActionState::reach_walking);
    // 150 frames at 100 units a second are 250 units, so there is path behind it to walk back on.
    // The hero is then placed 250 units behind, within the hearing range of 500.
    for (int frame = 0; frame < 150; ++frame) {
        step();
    }
    const Vec3 behind = action->position - scene_frame_world(creature->frame).axis(2) * 250;
    place_hero(behind);
    *hero_is_audible = true;
    EXPECT_EQ(act_until(ActionState::reach_alerted, 60), 6) << "it does not heed the first five";
    *hero_is_audible = false;
    // The hero is gone before it sets out. It has to go to the noted point, not to wherever he is
    // now.
    place_hero({0, 0, 900});
    EXPECT_LT(distance(*reach_alert_point, behind), 1);
    act_until(ActionState::reach_investigating, 1);
    EXPECT_TRUE(shows_model(CharacterModel::look));
    act_until(ActionState::reach_idling, 1200);
    EXPECT_LT(distance(action->position, behind), 60);
    act_until(ActionState::reach_returning, 200);
    act_until(ActionState::reach_walking, 1200);

    *reach_alert_point = {5000, 0, 0};  // there is no way
    action->state = ActionState::reach_alerted;
    // No way leads to x 5000, which is off the grid. While it is still on its path it simply walks
    // on.
    act_until(ActionState::reach_walking, 1);
    // 200 units beside the path, the same failure must end in a search for the way back, as
    // walking on from here would make it jump.
    action->position.z += 200;
    action->state = ActionState::reach_alerted;
    act_until(ActionState::reach_return_start, 1);
}

TEST_F(PatrolTest, HearsOneNoiseInThreeSeconds) {
    begin(ActionKind::reach_patrol);
    act_until(ActionState::reach_walking);
    ReachPatrolData& data = action->data<ReachPatrolData>();
    // Too soon: the time since the last alert has not reached 3 seconds, so nothing is counted.
    patrol_alert({1, 2, 3}, false, action);
    EXPECT_EQ(data.heard_count, 0);
    data.alert_time = 3.1f;
    patrol_alert({1, 2, 3}, false, action);
    // The noise before has started the time again, so this one is ignored: the count stays at 10
    // and the point keeps y 2.
    patrol_alert({4, 5, 6}, false, action);
    EXPECT_EQ(data.heard_count, 10);
    EXPECT_EQ(reach_alert_point->y, 2);
    data.alert_time = 3.1f;
    // With true the hero's own place is taken instead of the given point, hence z 900 and not 6.
    patrol_alert({4, 5, 6}, true, action);
    EXPECT_EQ(reach_alert_point->z, 900) << "where the hero is";
    // A call without a patrol has to be harmless.
    patrol_alert({}, false, nullptr);
}

TEST_F(PatrolTest, HearsSpellsAlsoWhenTheLastOneToBeginSleeps) {
    begin(ActionKind::reach_patrol);
    step();
    // A record that no one updates, as if its patrol had fallen asleep while it was the one that
    // spells alert.
    const auto other = heap_new<ActionRecord>();
    *alerted_patrol = other;
    *tick_count += 1;
    step();
    // One tick without a sign from the other is not enough to take over. After two more it counts
    // as asleep, and this patrol takes its place.
    EXPECT_EQ(*alerted_patrol, other);
    *tick_count += 2;
    step();
    EXPECT_EQ(*alerted_patrol, action);
}

TEST_F(PatrolTest, ScriptsLureItFromNearby) {
    // Both limits are read from memory, so the test follows their values. The distances at exactly
    // these limits still count as outside.
    constexpr Ptr<const f32> too_near{0x205010}, too_far{0x206884};
    begin(ActionKind::reach_patrol);
    act_until(ActionState::reach_walking);
    const std::pair<f32, ActionState> distances[] = {{*too_near, ActionState::reach_walking},
                                                     {100, ActionState::reach_alerted},
                                                     {*too_far, ActionState::reach_walking}};
    for (const auto& [apart, state] : distances) {
        // State and place are set back for each distance, since a successful lure leaves the
        // patrol alerted. The point lies 1000 units up, and the lure at 100 still works, so height
        // does not count.
        action->state = ActionState::reach_walking;
        action->position = {};
        *reach_alert_point = {apart, 1000, 0};
        patrol_path_lure_reach_kind(creature, action);
        EXPECT_EQ(action->state, state) << apart;
    }
}

TEST_F(PatrolTest, StandsGuardAtASinglePoint) {
    make_path({{100, 0, 100}}, false);
    creature->state_path = path;
    begin(ActionKind::contact_patrol);
    // A single point gives no direction to walk in, so the facing has to be set, and before the
    // patrol enters.
    patrol_path_set_facing(action, {1, 0, 0, 0});
    contact_patrol_enter(creature, action);
    EXPECT_EQ(place_of(creature->frame).z, 100);
    act_until(ActionState::contact_walking);
    for (int frame = 0; frame < 100; ++frame) {
        step();
    }
    // It stays in the walking state and stands in it, without drifting from its point.
    EXPECT_TRUE(shows_model(CharacterModel::stand));
    EXPECT_EQ(action->position.x, 100);

    // It casts at a hero who comes near before it, and catches him with what it casts.
    const Vec3 ahead = scene_frame_world(creature->frame).axis(2);
    place_hero(action->position + ahead * 450);
    act_until(ActionState::contact_effect, 300);
    EXPECT_TRUE(shows_model(CharacterModel::launch));
    *Ptr<f32>{patrol_launch_frame.address} = 1000;
    // The launch frame is now 1000, but the animation ends once in 60 frames and never gets there.
    // The patrol must go on at its end, and a result of 200 would mean that it hung.
    EXPECT_LT(act_until(ActionState::contact_chase_start, 200), 200) << "with a gesture that ends before this frame";
    act_until(ActionState::contact_effect, 300);
    // What it casts may touch anything: touching the patrol itself or a flying hero catches
    // nobody, touching the hero on foot does.
    patrol_catch_on_contact(0, creature, action);
    EXPECT_FALSE(*hero_is_caught);
    controller->state = HeroState::flying;
    patrol_catch_on_contact(0, hero, action);
    EXPECT_FALSE(*hero_is_caught);
    controller->state = HeroState::on_foot;
    patrol_catch_on_contact(0, hero, action);
    EXPECT_TRUE(*hero_is_caught);
    act_until(ActionState::contact_knocking_down, 2);
}

TEST_F(PatrolTest, OnlyOneSpeaksAtATime) {
    *patrol_line_time = 1;
    EXPECT_TRUE(patrol_take_word(creature));
    EXPECT_FALSE(patrol_take_word(hero));
    // A line without a text still keeps the word for its time: 1 second, so it is held after 55
    // frames and free after 115.
    patrol_note_line(nullptr);
    const auto wait = [](int frames) {
        for (; frames > 0; --frames) {
            patrol_follow_line();
        }
    };
    wait(55);
    EXPECT_EQ(*speaking_patrol, creature);
    wait(60);
    EXPECT_FALSE(*speaking_patrol);
    patrol_take_word(creature);
    patrol_note_line(nullptr);
    // The count of speeches rises when anybody speaks. The patrol's claim ends in the next frame
    // instead of lasting its full time.
    ++*speech_count;
    wait(1);
    EXPECT_FALSE(*speaking_patrol) << "somebody else speaks";
}

TEST_F(PatrolTest, WhatItSaysGoesAwayAlsoWhenItSleeps) {
    const GuestText line("Who is there?");
    // All captions get the same line, so it does not matter which one is picked.
    std::ranges::fill(reach_search_captions, line);
    begin(ActionKind::reach_patrol);
    act_until(ActionState::reach_walking);
    *patrol_line_time = 1;
    // Calls only the follow-up and not step(), as when the patrol sleeps. 70 frames are more than
    // the 1 second of the line.
    const auto wait = [] {
        for (int frame = 0; frame < 70; ++frame) {
            patrol_follow_line();
        }
    };
    const auto pick_up_bean = [] { ++*speech_count; };  // which is named aloud
    const auto shout_without_words = [] { patrol_note_line(nullptr); };
    // The plus signs turn the lambdas into plain function pointers, which gives the three one type
    // for the list.
    for (void (*const meanwhile)() : {+[] {}, +pick_up_bean, +shout_without_words}) {
        action->state = ActionState::reach_alerted;
        // Acting on the alert shows the line, and whatever happens meanwhile, it has to be gone
        // after the wait. Neither another voice nor a wordless shout may make the patrol forget
        // its caption.
        step();
        EXPECT_NE(*caption_text, 0);
        meanwhile();
        wait();
        EXPECT_EQ(*caption_text, 0);
    }

    // A script may show something else meanwhile.
    action->state = ActionState::reach_alerted;
    step();
    // This text is not the patrol's, so the follow-up must leave it on the screen when the
    // patrol's own time is over.
    caption_line_show(GuestText("Here I am again!"));
    wait();
    EXPECT_NE(*caption_text, 0);
}

TEST_F(PatrolTest, CatchesNobodyWhoWouldLoseSomething) {
    // Tries both ways to be caught in one state: the reach of a chasing patrol in step() and a
    // direct contact. The first result is the catch, the second whether it turned back, read
    // before the contact can change anything. The exchange also clears the flag for the next
    // state.
    const auto is_caught = [&](HeroState state) {
        begin(ActionKind::reach_patrol);
        act_until(ActionState::reach_walking);
        const Vec3 ahead = scene_frame_world(creature->frame).axis(2);
        place_hero(action->position + ahead * 50);
        action->state = ActionState::reach_chasing;
        controller->state = state;
        step();
        const bool gives_up = action->state == ActionState::reach_return_start;
        patrol_catch_on_contact(0, hero, action);
        return std::pair<bool, bool>(std::exchange(*hero_is_caught, false), gives_up);
    };
    for (const HeroState state : {HeroState::lifting, HeroState::reward, HeroState::start_throwing}) {
        EXPECT_EQ(is_caught(state), std::pair(false, false)) << state << ": it stays at his heels";
    }
    EXPECT_EQ(is_caught(HeroState::collapsing), std::pair(false, true)) << "he would come back without health";
    // The same setup does catch a hero on foot, which shows that the states above, and not the
    // distance, prevented it.
    EXPECT_EQ(is_caught(HeroState::on_foot).first, true);
}

TEST_F(PatrolTest, WaitsForNoAnimationThatItLacks) {
    begin(ActionKind::contact_patrol);
    contact_patrol_enter(creature, action);
    act_until(ActionState::contact_walking);
    // With no model there is no animation whose end could move it on, so the effect has to be left
    // without waiting for one.
    action->models->slots[CharacterModel::launch].model = nullptr;
    patrol_effect_start(creature, action);
    act_until(ActionState::contact_chase_start, 2);
}

TEST_F(PatrolTest, LetsTheHeroGoWhenItFallsAsleep) {
    controller->state = HeroState::caught;
    // 590 frames stay just short of 10 seconds and 20 more pass them. The hero is let go by a
    // knock-down that needs no step of the patrol.
    for (int frame = 0; frame < 590; ++frame) {
        patrol_release_forgotten_hero();
    }
    EXPECT_EQ(*knock_down_state, KnockDownState::none);
    for (int frame = 0; frame < 20; ++frame) {
        patrol_release_forgotten_hero();
    }
    EXPECT_EQ(*knock_down_state, KnockDownState::darkening);
    EXPECT_TRUE(*reach_has_knocked_down);
    hero_knock_down_start();  // by a script
    (*knock_down_callback)();
    EXPECT_NE(controller->state, HeroState::caught);
}

TEST_F(PatrolTest, KeysOfVoicesFitTheirSlots) {
    const GuestText key(std::string(40, 'x'));
    // Writes a key of 40 characters over the stored one. Loading has to cut it to 31, which with
    // the closing zero makes 32 bytes, so that it does not run into the next voice.
    std::ranges::copy(std::string_view(Ptr<char>(key).get()), Ptr<char>{reach_caught_key_1.address}.get());
    patrol_captions_load_reach_kind();
    EXPECT_EQ(std::string_view(reach_caught_voices[0]), std::string(31, 'x'));
}

TEST_F(PatrolTest, MusicFollowsThemInSomeRooms) {
    begin(ActionKind::contact_patrol);
    // Adding the same patrol twice must take one slot.
    for (int i = 0; i < 2; ++i) {
        patrol_music_add(creature);
    }
    EXPECT_EQ(watched_characters[0], creature);
    EXPECT_FALSE(watched_characters[1]);

    // It is forgotten when it goes.
    patrol_take_word(creature);
    *alerted_patrol = action;
    {
        const Release release;
        // The controller goes first, since its pointer is read from the creature. The alerted
        // action lies inside this record, so freeing the record has to clear a pointer into it as
        // well.
        heap_free(creature->controller);
        heap_free(creature);
    }
    EXPECT_FALSE(watched_characters[0]);
    EXPECT_FALSE(*speaking_patrol);
    EXPECT_FALSE(*alerted_patrol);
}

TEST_F(PatrolTest, MusicOfAChaseEndsWhenItFallsAsleep) {
    const GuestText room_name("gate"), track_name("chase");
    room->frame->name = room_name;
    // The room's name and the track both have to exist before the update, which then finds the
    // track to cue.
    const s32 track = music_track_add(track_name, MusicTrack::sampled);
    music_cue_clear_global();
    begin(ActionKind::contact_patrol);
    patrol_music_add(creature);
    action->state = ActionState::contact_chasing;
    patrol_music_update();
    EXPECT_EQ(global_cue->first_track, track);
    // The state still says chasing, but a frozen patrol no longer acts and could never end the
    // music itself, so the update has to look at the flag too.
    creature->flags |= NamedObject::frozen;
    patrol_music_update();
    EXPECT_EQ(global_cue->first_track, no_music);
}

}  // namespace
