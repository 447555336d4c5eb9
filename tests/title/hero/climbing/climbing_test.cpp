// How the hero finds ledges, walls and places to jump to on real ground.
#include <array>
#include <cmath>
#include <random>

#include "support/hero_course.h"
#include "title/files/file_stream.h"
#include "title/hero/animations.h"
#include "title/hero/climbing/back_to_wall.h"
#include "title/hero/climbing/hang_placement.h"
#include "title/hero/climbing/ledge_hang.h"
#include "title/hero/climbing/wall_placement.h"
#include "title/hero/controller.h"
#include "title/hero/controller_setup.h"
#include "title/hero/update.h"
#include "title/hero/walking/airborne.h"
#include "title/hero/walking/dodge.h"
#include "title/hero/walking/edge_probe.h"
#include "title/hero/walking/edge_target.h"
#include "title/hud/context_action.h"
#include "title/input/active_pad.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/matrix.h"
#include "title/models/model_instance.h"
#include "title/objects/movers/object_motion.h"
#include "title/obstacles/colliders.h"
#include "title/rooms/level_slots.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_pass.h"
#include "title/script/event_volumes.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/hero_state.h"

using namespace title;

namespace {

/// A platform that ends at z = 0, with a wall below its edge and ground far below.
class HeroClimbTest : public HeroCourseTest {
  protected:
    // The height of the wall below the edge. Tests that add ground at its foot place it at y =
    // -depth.
    static constexpr f32 depth = 300;

    void SetUp() override {
        HeroCourseTest::SetUp();
        controller->hand_grips[0] = {10, -100, 0};
        controller->hand_grips[1] = {-10, -100, 0};
        controller->climb_up_offset = {0, 0, 40};
        controller->drop_probe_offset = {0, 0, 10};
        // Two lengths of jump: 400 comes down on the ground that tests build beyond the gap, while
        // 4000 leads far past it.
        controller->gap_jump_offsets[0] = {0, 0, 400};
        controller->gap_jump_offsets[1] = {0, 0, 4000};
        controller->gap_jump_frames[1] = controller->gap_jump_frames[3] = TestModels::last_frame;
        *drop_control = PadControl::b;
        // The second face is the wall, from -depth up to the platform's edge at z = 0. The order
        // of its corners decides which way it faces.
        platform =
            build({floor(-600, 0, 0, 0), {{{1000, -depth, 0}, {1000, 0, 0}, {-1000, 0, 0}, {-1000, -depth, 0}}}});
    }

    // The probes read the colliders gathered here and not the scene, so this has to be called
    // again whenever the ground or the hero has moved.
    void look_around() { collider_gather(place_of(hero->frame), 1000, controller->colliders, hero); }

    // Finds the edge from a point 5 behind it and then asks whether he can hang there. The edge
    // has its own checks, so a false result means that the placement was refused. A placement that
    // is found stays in controller->ledge_hang, where hang() needs it.
    bool finds_hang(bool lenient) {
        look_around();
        Mat4 feet = identity;
        feet.translation() = {0, 0, -5};
        LedgeEdge edge{};
        EXPECT_TRUE(hero_edge_probe_find(feet, {40, 45, 30}, controller->colliders, 25, 20, 20, edge));
        EXPECT_GT(edge.outward.z, 0.99);
        return hero_hang_placement_test(hero, controller, edge, identity, controller->ledge_hang, lenient);
    }

    /// Wherever there is one he can stand with his back to it, and cast a spell.
    void allow_walls() {
        const auto volume = heap_new<VolumeDef>();
        *volume = {.shape = VolumeDef::box, .half_extents = {5000, 5000, 5000}};
        // The initialiser leaves the axes of the box at zero, so they are filled in here with
        // those of the world.
        for (int i = 0; i < 3; ++i) {
            volume->axes[i] = identity.axis(i);
        }
        *ledge_volume = volume;
        // One step along the wall leads 60 to either side, measured along his own first axis.
        controller->wall_step_offsets[0] = {60, 0, 0};
        controller->wall_step_offsets[1] = {-60, 0, 0};
        *first_spell_control = PadControl::x;
        player_progress->spell_buttons[0] = Spell::knock_back;
        *first_spell_gate = heap_new<f32>();
        **first_spell_gate = 1;
    }

    // Brings him into the hanging phase by the usual way: a placement that has been found, the
    // start state, and the end of the animation that catches the edge.
    void hang() {
        put_hero({0, 0, -10});
        ASSERT_TRUE(finds_hang(false));
        controller->state = HeroState::start_hanging;
        hero_update(hero);
        end_animation();
        hero_update(hero);
        EXPECT_EQ(controller->scratch<HeroHangState>().phase, HeroHangState::hanging);
    }
    // Ends one animation after another until he is no longer hanging. Five rounds are the limit,
    // so a state that does not end shows up in the caller's checks.
    void end_state() {
        for (int i = 0; i < 5 && controller->state == HeroState::hanging; ++i) {
            end_animation();
            hero_update(hero);
        }
    }

    Ptr<ModelInstance> platform;
};

TEST_F(HeroClimbTest, HangsWhereHeFindsHoldAndRoom) {
    EXPECT_TRUE(finds_hang(false));
    EXPECT_NEAR(controller->ledge_hang.placement.translation().y, 90, 0.01) << "his hands are at the edge";
    *current_level = Level::staged_encounter;
    // In this level even the lenient test is refused, so the level is set back before the other
    // cases are tried.
    EXPECT_FALSE(finds_hang(true));
    *current_level = Level::day_1;

    // Both walls stand on the platform, where he would climb up to. The lenient test passes over
    // them, the strict one does not.
    const Ptr<ModelInstance> obstacle = build({wall(-60, 0, 200), wall(-30, 0, 200)});
    EXPECT_FALSE(finds_hang(false)) << "there is no room to climb up to";
    EXPECT_TRUE(finds_hang(true));
    // Hiding a model takes its faces out of the search. That the strict test passes again shows
    // that these walls were the reason.
    obstacle->set(SceneFrame::hidden, true);
    EXPECT_TRUE(finds_hang(false));
    // This wall stands 60 out from the edge, where his body would hang, and so it counts for the
    // lenient test too.
    build({wall(60, -depth, 0)});
    EXPECT_FALSE(finds_hang(true)) << "there is no room for his body";
}

TEST_F(HeroClimbTest, HangsFromTheEdgeOffWhichHeWalks) {
    // With no jumps to offer he has to go over the edge instead of leaping from it.
    std::ranges::fill(controller->gap_jump_offsets, Vec3{});
    build({floor(-600, -depth, 900, -depth)});
    // Three widths of body, because the point at which he loses his footing depends on how far he
    // reaches beyond the edge.
    for (const f32 width : {12.0f, 20.0f, half_width}) {
        *upright_half_extents = hero->volume.half_extents = {width, half_height, width};
        put_hero({0, 0, -150});
        push_stick(0, 0.5f);
        for (int frame = 0; frame < 300 && controller->state != HeroState::hanging; ++frame) {
            hero_update(hero);
        }
        EXPECT_EQ(controller->state, HeroState::hanging) << width << " " << feet().z << " " << feet().y;
    }
}

TEST_F(HeroClimbTest, ClimbsBackUp) {
    hang();
    push_stick(0, 1);
    hero_update(hero);
    EXPECT_TRUE(shows(HeroModel::climbing_up));
    // The push is needed for one update only: once the climb has begun it goes on without the
    // stick.
    push_stick(0, 0);
    end_state();
    EXPECT_NEAR(feet().y, 0, 0.01);
    EXPECT_EQ(controller->state, HeroState::start_on_foot);
}

TEST_F(HeroClimbTest, IsCarriedByAPlatformThatMovesOff) {
    *current_level_slot = level_slots;
    // Sideways, up and back, about 187 in all.
    const Vec3 way{50, 100, -150};  // farther in one frame, and he would have been put elsewhere
    for (const f32 rate : {30.0f, 60.0f, 144.0f}) {
        set_rate(rate);
        // The round before has moved the platform, so every rate has to start with it back in its
        // place.
        scene_frame_place(platform, identity);
        put_hero({0, 0, -150});
        push_stick(0, 0.6f);
        int frame = 0;
        for (; frame < 4 * rate && controller->state != HeroState::hanging; ++frame) {
            hero_update(hero);
        }
        EXPECT_EQ(controller->state, HeroState::hanging) << "he walks off the edge";
        push_stick(0, 0);
        end_animation();
        hero_update(hero);

        const Vec3 before = place_of(hero->frame);
        // The same order as in the long run at the end: a new frame stamp, the move, then
        // object_motion_update. That last call has to carry him along, since hero_update does not
        // run before the check.
        ++*frame_stamp;
        scene_frame_move(platform, way);
        object_motion_update();
        EXPECT_LT(distance(place_of(hero->frame), before + way), 0.01);
        push_stick(0, 1);
        hero_update(hero);
        push_stick(0, 0);
        end_state();
        // He climbs up onto the platform where it is now, 100 higher than it was built.
        EXPECT_NEAR(feet().y, way.y, 0.01);
    }
}

TEST_F(HeroClimbTest, DropsOnlyOntoGround) {
    hang();
    // There is no ground below yet, so the press is neither offered as an action nor obeyed.
    pad_control(drop_control).press = 1;
    hero_update(hero);
    EXPECT_EQ(*context_action, ContextAction::none);
    // This ground lies at the right depth but carries the flag 0x400, and with the button still
    // held he does not drop onto it.
    const Ptr<ModelInstance> forbidden = build({floor(0, -depth, 500, -depth)}, 0x400);
    hero_update(hero);
    EXPECT_EQ(controller->scratch<HeroHangState>().phase, HeroHangState::hanging);
    forbidden->set(SceneFrame::hidden, true);
    const Ptr<ModelInstance> ground = build({floor(0, -depth, 500, -depth)});
    // Released, so that the loop tests only whether the drop is offered and he stays where he is.
    pad_control(drop_control).press = 0;
    // On, off and on again, because the offer has to follow the ground from one update to the
    // next.
    for (const bool is_below : {true, false, true}) {
        ground->set(SceneFrame::hidden, !is_below);
        hero_update(hero);
        EXPECT_EQ(*context_action, is_below ? ContextAction::drop : ContextAction::none);
    }
    pad_control(drop_control).press = 1;
    hero_update(hero);
    EXPECT_EQ(controller->scratch<HeroHangState>().phase, HeroHangState::dropping);
    // The landing is the place of his body's centre, so it lies half_height above the ground.
    EXPECT_NEAR(controller->scratch<HeroHangState>().landing.translation().y, half_height - depth, 0.01);
}

TEST_F(HeroClimbTest, FallsFromAWallWhenHitAndGetsBack) {
    // A wall that stands on the platform 50 behind its edge, which leaves him a narrow strip.
    build({{{{-1000, 0, -50}, {1000, 0, -50}, {1000, 300, -50}, {-1000, 300, -50}}}});
    put_hero({0, 0, -18});
    // Written directly instead of being found by a probe, so that he starts exactly where he
    // stands.
    controller->wall_placement.placement = scene_frame_world(hero->frame);
    controller->state = HeroState::start_at_wall;
    hero_update(hero);
    // A pending message counts as a hit. He falls over the edge and catches it, which puts him at
    // z = 2, just outside the wall.
    hero->message.is_pending = true;
    hero_update(hero);
    ASSERT_EQ(controller->state, HeroState::hanging);
    EXPECT_NEAR(place_of(hero->frame).z, 2, 0.1);
    end_animation();
    hero_update(hero);

    push_stick(0, 1);  // there is no room to climb up to
    hero_update(hero);
    EXPECT_TRUE(shows(HeroModel::shifting_to_wall));
    push_stick(0, 0);
    // Each round ends an animation and updates once, until the shift has brought him back to the
    // wall.
    for (int i = 0; i < 100 && controller->state != HeroState::at_wall; ++i) {
        end_animation();
        hero_update(hero);
    }
    EXPECT_EQ(controller->state, HeroState::at_wall);
    // He has to end where he stood before the hit, not just somewhere on the strip.
    EXPECT_LT(distance(feet(), {0, 0, -18}), 0.1);
}

TEST_F(HeroClimbTest, MountsALedgeThatHeRunsInto) {
    constexpr f32 height = 100;
    const Ptr<ModelInstance> block = build({wall(-200, 0, height), floor(-200, height, 0, height)});
    // Two ways of mounting with the same model. They differ in where the hands have to find an
    // edge, and only the first fits this block.
    controller->mount_models[0] = controller->mount_models[1] = HeroModel::mounting_low_ledge;
    // The mount starts 40 before the wall at z = -200, so at -240. The 80 given here then lead to
    // -160, which is checked below.
    controller->mount_offsets[0] = {0, height, 80};
    controller->mount_hand_offsets[0] = {0, height - half_height, 40};
    controller->mount_distances[0] = controller->mount_distances[1] = 40;
    controller->mount_hand_offsets[1] = {0, 500, 0};  // nothing is that high
    put_hero({0, 0, -400});
    push_stick(0, 1);
    for (int frame = 0; frame < 240 && controller->state != HeroState::mounting; ++frame) {
        hero_update(hero);
    }
    ASSERT_EQ(controller->state, HeroState::mounting);
    // The block counts as his support from the start of the mount, before his feet are on it.
    EXPECT_EQ(*hero_support, block);
    push_stick(0, 0);
    end_animation();
    hero_update(hero);
    EXPECT_NEAR(feet().z, -160, 0.01);
    // Another 60 frames without the stick show that he stays on top.
    for (int frame = 0; frame < 60; ++frame) {
        hero_update(hero);
    }
    EXPECT_NEAR(feet().y, height, 1);
}

TEST_F(HeroClimbTest, CrossesToWhatHeCanReach) {
    put_hero({0, 0, -100});
    // The edge is given by hand, so the search for a target is tested without the probe that finds
    // edges.
    LedgeEdge edge{.outward = {0, 0, 1}, .is_found = true};
    EdgeTarget target{};
    const auto finds = [&] {
        look_around();
        return hero_edge_target_search(hero, controller, target, edge);
    };
    EXPECT_FALSE(finds());
    // Ground beyond a gap of 250 and 10 higher than the platform, so the target's centre is
    // expected at 10 + half_height.
    const Ptr<ModelInstance> beyond = build({floor(250, 10, 600, 10, 60)});
    ASSERT_TRUE(finds());
    EXPECT_NEAR(target.placement.translation().z, 350, 0.1);
    EXPECT_NEAR(target.placement.translation().y, 10 + half_height, 0.1);
    EXPECT_EQ(target.frame, beyond);
    EXPECT_EQ(target.mode, 0u);

    // When he looks aslant, he turns straight out from the edge.
    Mat4 aslant = scene_frame_world(hero->frame);
    // Turned aside by about 39 degrees.
    place_face(aslant, normalised(Vec3{0.8f, 0, 1}));
    scene_frame_place(hero->frame, aslant);
    EXPECT_TRUE(finds());
    EXPECT_NEAR(target.placement.axis(2).z, 1, 0.001);
    // The target has just been found, so the missing edge is the one reason left for a refusal.
    edge.is_found = false;
    EXPECT_FALSE(finds());

    edge.is_found = true;
    // A wall between the edge and the target, high enough to cross his path.
    build({wall(200, -100, 300)});
    EXPECT_FALSE(finds()) << "the way is not free";
}

TEST_F(HeroClimbTest, StandsWithHisBackToAWall) {
    put_hero({0, 0, -200});
    const Ptr<ModelInstance> barrier = build({wall(-100, -50, 300)});
    const auto volume = heap_new<VolumeDef>();
    *volume = {.shape = VolumeDef::box, .centre = {0, 100, -150}, .half_extents = {100, 100, 100}};
    for (int i = 0; i < 3; ++i) {
        volume->axes[i] = identity.axis(i);
    }
    WallPlacement wall{};
    const auto finds = [&] {
        look_around();
        return hero_wall_placement_probe(hero, controller, wall, 1, scene_frame_world(hero->frame));
    };
    EXPECT_FALSE(finds()) << "only in a volume";
    *ledge_volume = volume;
    ASSERT_TRUE(finds());
    // He stands 30 before the wall at -100 and looks along -z, away from it.
    EXPECT_NEAR(wall.placement.translation().z, -130, 0.01);
    EXPECT_NEAR(wall.placement.translation().y, half_height, 0.01);
    EXPECT_NEAR(wall.placement.axis(2).z, -1, 0.01);
    constexpr Ptr<char> no_wall_name{0x20591C};
    // The wall and his place stay as they are, so the name alone decides.
    for (const Ptr<char> name : {slippery_wall_name, no_wall_name}) {
        barrier->name = name;
        EXPECT_FALSE(finds()) << &*name;
    }
    // With a harmless name the wall can be refused only because it is on the list of ignored
    // walls.
    barrier->name = make_text("wall");
    // The second entry is used, so it is not enough to look at the first one.
    ignored_walls[1] = barrier;
    EXPECT_FALSE(finds());
    ignored_walls[1] = nullptr;
    // A face across the wall, 10 to his side. The list has been cleared before, so this corner is
    // the one reason left.
    build({{{{10, 0, -180}, {10, 200, -180}, {10, 200, -100}, {10, 0, -100}}}});
    EXPECT_FALSE(finds()) << "a corner is in his way";
}

TEST_F(HeroClimbTest, GoesAlongAWallAndCastsRoundItsEnd) {
    build({wall(-100, -50, 300, 150)});  // he will look along -z, so that his first axis leads along -x
    allow_walls();

    put_hero({0, 0, -150});
    look_around();
    // The placement goes straight into the controller, where the state that starts below takes it
    // from.
    ASSERT_TRUE(
        hero_wall_placement_probe(hero, controller, controller->wall_placement, 1, scene_frame_world(hero->frame)));
    controller->state = HeroState::start_at_wall;
    const auto& at_wall = controller->scratch<HeroWallState>();
    // Ends an animation and updates until the phase is reached, at most 100 times. The result is
    // false if it was not reached or if he has left the wall altogether.
    const auto run_to = [&](HeroWallState::Phase phase) {
        for (int frame = 0; frame < 100 && at_wall.phase != phase; ++frame) {
            end_animation();
            hero_update(hero);
        }
        return at_wall.phase == phase && controller->state == HeroState::at_wall;
    };
    hero_update(hero);
    EXPECT_LT(scene_frame_world(hero->frame).axis(2).z, 1) << "he turns";
    ASSERT_TRUE(run_to(HeroWallState::standing));
    EXPECT_NEAR(scene_frame_world(hero->frame).axis(2).z, -1, 0.01);
    EXPECT_NEAR(feet().z, -130, 0.01);

    push_stick(1, 0);
    // He looks along -z, so his first axis is -x and the second offset of -60 leads him 60 towards
    // +x.
    ASSERT_TRUE(run_to(HeroWallState::stepping));
    EXPECT_TRUE(shows(HeroModel::second_wall_step));
    // Halfway through the step his place is still the old one. It changes by the whole 60 when the
    // animation ends.
    show_frame(TestModels::last_frame / 2.0f);
    hero_update(hero);
    EXPECT_NEAR(feet().x, 0, 1) << "so far his animation carries him";
    end_animation();
    hero_update(hero);
    EXPECT_NEAR(feet().x, 60, 1);
    ASSERT_TRUE(run_to(HeroWallState::leaning_out)) << "the wall ends";
    // Steps of 60 bring him to 120, and the wall ends at 150, so the range allowed is 120 to 150.
    EXPECT_NEAR(feet().x, 135, 15);
    EXPECT_EQ(at_wall.peek_side, HeroWallState::first_side);
    ASSERT_TRUE(run_to(HeroWallState::watching));

    *current_spell = Spell::light;
    pad_control(first_spell_control).press = 1;
    ASSERT_TRUE(run_to(HeroWallState::casting));
    // Released as soon as the cast has begun, so that he goes back to watching instead of casting
    // again.
    pad_control(first_spell_control).press = 0;
    ASSERT_TRUE(run_to(HeroWallState::watching));
    EXPECT_EQ(*current_spell, Spell::knock_back);

    push_stick(0, 0);
    ASSERT_TRUE(run_to(HeroWallState::standing));
    // The side is cleared in the update after he has come to stand, not in the same one.
    hero_update(hero);
    EXPECT_EQ(at_wall.peek_side, HeroWallState::no_side);
    push_stick(0, -1);
    // The wall at z = -180 stands where he would step away to, so all the rounds of run_to pass
    // without his leaving.
    const Ptr<ModelInstance> obstacle = build({wall(-180, 0, 300)});
    EXPECT_FALSE(run_to(HeroWallState::leaving)) << "there is no room";
    obstacle->set(SceneFrame::hidden, true);
    ASSERT_TRUE(run_to(HeroWallState::leaving));
    end_animation();
    hero_update(hero);
    EXPECT_EQ(controller->state, HeroState::start_on_foot);
    // Leaving takes him 30 away from the wall, from -130 to -160.
    EXPECT_NEAR(feet().z, -160, 1);
}

TEST_F(HeroClimbTest, DodgesOnlyOverFreeGround) {
    // The dodge under test leads 150 along z, so from -300 it ends at -150.
    controller->dodge_offsets[1] = {0, 0, 150};
    DodgeOffer move{};
    const auto finds = [&](f32 from) {
        put_hero({0, 0, from});
        look_around();
        return hero_dodge_test(hero, controller, move, 1);
    };
    ASSERT_TRUE(finds(-300));
    EXPECT_NEAR(move.target.translation().z, -150, 0.01);
    EXPECT_NEAR(move.target.translation().y, half_height, 0.01);
    EXPECT_EQ(move.entry, 1);
    // From -100 the dodge would end at 50, beyond the platform's edge.
    EXPECT_FALSE(finds(-100)) << "there is no ground";
    build({wall(-220, 0, 300)});
    EXPECT_FALSE(finds(-300)) << "the way is not free";
    // Ground with the flag 0x400, 5 above the platform. From -550 the dodge ends on it at -400,
    // well before the wall at -220, so the flag is what rules it out.
    build({floor(-600, 5, -300, 5)}, 0x400);
    EXPECT_FALSE(finds(-550));
}

/// Minutes of a player at a free wall, who leaves it and comes back.
TEST_F(HeroClimbTest, NeverSticksAtAWall) {
    build({floor(-1500, 0, 1500, 0, 1500), wall(-100, 0, 300, 150)});
    allow_walls();
    *second_ledge_test = true;
    const auto& at_wall = controller->scratch<HeroWallState>();
    // A fixed seed, so that a failure can be repeated.
    std::mt19937 random(5);
    std::array<u32, 14> frames{};  // in each phase
    for (const f32 rate : {30.0f, 60.0f, 144.0f}) {
        set_rate(rate);
        const u32 second = static_cast<u32>(rate);
        // Three minutes at every rate. All the intervals are counted in seconds, so the player
        // acts equally often at each of them.
        for (u32 frame = 0; frame < 180 * second; ++frame) {
            const bool was_there = controller->state == HeroState::at_wall;
            // Away from the wall he is put before it again every three seconds, with the stick
            // pushed towards it.
            if (!was_there && frame % (3 * second) == 0) {
                put_hero({0, 0, -150});
                push_stick(0, 1);
            } else if (was_there && frame % second == 0) {
                // Gives -1, 0 or 1. The conversion comes before the subtraction, because the
                // random number is unsigned.
                const f32 aside = static_cast<f32>(random() % 3) - 1;
                // One time in eight he pulls away from the wall, so he stays long enough for the
                // other phases.
                push_stick(aside, random() % 8 ? 0.0f : -1.0f);
            }
            // On average one press a second at every rate.
            pad_control(first_spell_control).press = was_there && random() % second == 0;
            *frame_clock_seconds += 1 / rate;
            const Vec3 before = feet();
            // A step along the wall moves his place by 60 in a single frame, so the limit is 61
            // there and 40 elsewhere.
            const bool may_follow = was_there && at_wall.phase == HeroWallState::stepping;  // where a step has led
            hero_update(hero);
            // Counts a frame only if he was at the wall before and after the update, since
            // otherwise the scratch data may belong to another state.
            if (was_there && controller->state == HeroState::at_wall) {
                ++frames[at_wall.phase];
            }
            ASSERT_LT(distance(before, feet()), may_follow ? 61 : 40) << "leaps in phase " << at_wall.phase;
            ASSERT_NEAR(feet().y, 0, 5);
        }
    }
    // Every phase has to come up at least three times, or the run would prove nothing about it.
    for (u32 phase = 0; phase < frames.size(); ++phase) {
        EXPECT_GT(frames[phase], 2u) << "has not been tried: " << phase;
    }
}

/// Minutes of a player who pushes the stick wherever he likes, aims and dodges, between ledges, gaps, walls and a lift.
TEST_F(HeroClimbTest, NeverFallsThroughOrSticks) {
    // Reversing the corners turns a face round, so that a wall can be made to face the other way.
    const auto turned = [](std::array<Vec3, 4> side) {
        std::ranges::reverse(side);
        return side;
    };
    // The ground at the bottom, with walls at both ends that reach far above everything else and
    // keep him inside.
    build({floor(-2000, -depth, 2000, -depth, 2000), turned(wall(-1900, -depth, 2000, 2000)),
           wall(1900, -depth, 2000, 2000)});
    // The two remaining sides of the enclosure, at x = 1900 and x = -1900.
    build({{{{1900, -depth, -2000}, {1900, 2000, -2000}, {1900, 2000, 2000}, {1900, -depth, 2000}}},
           {{{-1900, -depth, 2000}, {-1900, 2000, 2000}, {-1900, 2000, -2000}, {-1900, -depth, -2000}}}});
    // A block across a gap of 250 from the platform, with a wall on each of its two long sides.
    build({floor(250, 10, 600, 10), wall(250, -depth, 10), turned(wall(600, -depth, 10))});
    // The lift stands 100 beyond the block, with a rim of 20 below its floor.
    const Ptr<ModelInstance> lift =
        build({floor(700, 0, 1000, 0, 200), wall(700, -20, 0, 200), turned(wall(1000, -20, 0, 200))});
    *current_level_slot = level_slots;
    *jumps_are_allowed = true;
    *body_depth_unit = half_width;
    *safe_fall = 5000;
    // One dodge to each side, forwards and back, all of 150.
    const Vec3 dodges[] = {{-150, 0, 0}, {150, 0, 0}, {0, 0, 150}, {0, 0, -150}};
    std::ranges::copy(dodges, controller->dodge_offsets);

    std::mt19937 random(5);
    std::array<u32, 73> frames{};  // in each state
    for (const f32 rate : {30.0f, 60.0f, 144.0f}) {
        set_rate(rate);
        const u32 second = static_cast<u32>(rate);
        u32 frames_in_state = 0;
        bool aims = false;
        for (u32 frame = 0; frame < 180 * second; ++frame) {
            const HeroState state = controller->state;
            // Every seven seconds he is put back on the platform or the block, so that he does not
            // spend the run on the ground below. While he hangs he is left alone.
            if (frame % (7 * second) == 0 && state != HeroState::hanging) {
                put_hero(random() % 2 ? Vec3{0, 0, -40} : Vec3{0, 10, 280});
            }
            if (frame % second == 0) {
                // Any direction in steps of a hundredth of a radian, with the stick at rest, at a
                // third, at two thirds or pushed fully.
                const f32 angle = static_cast<f32>(random() % 628) / 100, push = static_cast<f32>(random() % 4) / 3;
                push_stick(std::sin(angle) * push, std::cos(angle) * push);
            }
            pad_control(drop_control).press = random() % 100 == 0;
            // Aiming is decided half a second after the stick changes and then lasts a second, so
            // both overlap in different ways.
            if (frame % second == second / 2) {
                aims = random() % 4 == 0;
            }
            pad_control(cast_control).value = aims;
            pad_control(cast_control).press = aims;
            pad_control(action_control).press = random() % (2 * second) == 0;
            ++*frame_stamp;
            *frame_clock_seconds += 1 / rate;
            scene_frame_move(lift, {0, 100 * std::sin(*frame_clock_seconds), 0});
            object_motion_update();
            // Taken after the lift has moved, so that being carried along is not counted as a leap
            // of his own.
            const Vec3 before = feet();
            hero_update(hero);

            const Vec3 after = feet();
            // Crossing and dodging may move him farther than 100 in one frame, as with the dodges
            // of 150 above, so the limit is lifted for them.
            const bool is_led_by_animation = state == HeroState::crossing || state == HeroState::dodging;
            ++frames[controller->state];
            // Counts the updates in a row that have left the state unchanged.
            frames_in_state = controller->state == state ? frames_in_state + 1 : 0;
            ASSERT_GT(after.y, -depth - 1)
                << "falls through in state " << state << ", frame " << frame << " at " << rate;
            ASSERT_TRUE(is_led_by_animation || distance(before, after) < 100) << "leaps in state " << state;
            // He may be on foot for as long as he likes, but any other state has to end within a
            // minute.
            ASSERT_TRUE(state == HeroState::on_foot || frames_in_state < 60 * second) << "sticks in state " << state;
        }
    }
    // The states that this ground is built to bring about. Each has to be seen in more than 100
    // frames, or the checks above would say little about it.
    for (const HeroState state : {HeroState::on_foot, HeroState::crossing, HeroState::airborne, HeroState::hanging,
                                  HeroState::aiming, HeroState::dodging}) {
        EXPECT_GT(frames[state], 100u) << "has not been tried: " << state;
    }
}

}  // namespace
