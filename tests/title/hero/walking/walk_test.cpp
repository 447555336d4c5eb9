// How the hero walks over real ground: the same way at every rate, along walls and slopes, up to edges and off them.
#include "support/hero_course.h"
#include "title/hero/walking/focus_stance.h"
#include "title/hero/walking/locomotion.h"
#include "title/hero/walking/placement.h"
#include "title/input/active_pad.h"
#include "title/maths/matrix_builders.h"
#include "title/sound/footsteps.h"
#include "title/system/current_play.h"

using namespace title;

namespace {

class HeroWalkTest : public HeroCourseTest {
  protected:
    /// Where he is after each frame.
    std::vector<Vec3> run(f32 rate, f32 seconds) {
        set_rate(rate);
        std::vector<Vec3> way{feet()};
        for (int frame = 0; frame < static_cast<int>(seconds * rate); ++frame) {
            hero_update(hero);
            way.push_back(feet());
        }
        return way;
    }

    static constexpr f32 rates[] = {30, 60, 144};  // frames in a second
};

// He walks about 300 a second, also measured along z on the slope: from 246 after one second to
// 546 after two. The first second is shorter because he has to gain speed. At z 546 the slope has
// risen by (546 - 400) / 4, about 36.
TEST_F(HeroWalkTest, WalksTheSameWayAtEveryRate) {
    // Level ground, a slope, a platform with a step in it, a step down, and a wall.
    build({floor(-500, 0, 400, 0), floor(400, 0, 800, 100), floor(800, 100, 1200, 100), wall(1200, 100, 108),
           floor(1200, 108, 1400, 108), floor(1400, 100, 1700, 100), wall(1600, 0, 600)});
    const struct {
        f32 seconds, z, height;
    } course[] = {{1, 246, 0}, {2, 546, 36}, {3, 846, 100}, {4.5f, 1296, 108}, {5.2f, 1506, 100}};

    for (const f32 rate : rates) {
        put_hero({0, 0, 0});
        push_stick(0, 1);
        const std::vector<Vec3> way = run(rate, 8);
        for (const auto& [seconds, z, height] : course) {
            const Vec3& place = way[static_cast<std::size_t>(seconds * rate)];
            EXPECT_NEAR(place.z, z, 5) << rate;
            EXPECT_NEAR(place.y, height, 2) << rate;
        }
        for (std::size_t i = 1; i < way.size(); ++i) {
            // He may fall back by half a unit in a frame, but not more, as he would when caught at
            // a step.
            ASSERT_GE(way[i].z, way[i - 1].z - 0.5f) << "sticks or shakes at rate " << rate << ", frame " << i;
            // The slope lifts him by about 75 a second. The steps of 8 have to be spread over
            // frames: taken at once they would count as 8 * 30 = 240 even at the lowest rate.
            ASSERT_LT(std::abs(way[i].y - way[i - 1].y) * rate, 151) << "jumps at rate " << rate << ", frame " << i;
        }
        // He stops 30.5 before the wall at 1600. The way takes less than 6 of the 8 seconds, so he
        // has been at rest for the whole last second, and the next check can ask for exactly the
        // same number.
        EXPECT_NEAR(way.back().z, 1569.5f, 0.1f) << rate;
        EXPECT_EQ(way.back().z, way[way.size() - static_cast<std::size_t>(rate)].z) << "shakes at rate " << rate;
        EXPECT_EQ(controller->state, HeroState::on_foot);
    }
}

/// At a wall the camera stands above him, and some scripts let it look straight down.
TEST_F(HeroWalkTest, GoesWhereTheStickPointsInAPictureFromAbove) {
    build({floor(-1000, 0, 1000, 0)});
    // The last pitch is a quarter turn as nearly as an f32 holds it. The view then has next to no
    // direction along the ground, so the way ahead cannot be taken from it alone.
    for (const f32 pitch : {0.0f, 1.52f, 1.5707964f}) {
        Mat4 view = identity;
        mat4_rotate_x(view, pitch);
        scene_frame_place((*view_camera).as<SceneFrame>(), view);
        put_hero({0, 0, 0});
        push_stick(0.6f, 0.8f);
        const Vec3 way = run(60, 2).back();
        // The stick is at 0.6 and 0.8, so the way must keep the ratio 0.6 / 0.8 = 0.75.
        EXPECT_NEAR(way.x / way.z, 0.75, 0.1) << pitch;
        EXPECT_GT(way.z, 100) << pitch;
    }
}

// He meets the wall at z 300 first and slides along it until the one at x 400 stops him too. In
// the corner he keeps 30.5 from both, which gives 369.5 and 269.5.
TEST_F(HeroWalkTest, SlidesAlongWallsIntoCorners) {
    // A wall that he meets at an angle, and one beside it.
    build({floor(-500, 0, 2000, 0), wall(300, 0, 500)});
    // Built by a call of its own, so the corner lies between two separate pieces of the course.
    build({{{{400, 0, -500}, {400, 500, -500}, {400, 500, 2000}, {400, 0, 2000}}}});
    for (const f32 rate : rates) {
        put_hero({0, 0, 0});
        push_stick(0.7f, 0.7f);
        const std::vector<Vec3> way = run(rate, 5);
        EXPECT_NEAR(way.back().x, 369.5f, 0.1f) << rate;
        EXPECT_NEAR(way.back().z, 269.5f, 0.1f) << rate;
        const Vec3& before = way[way.size() - static_cast<std::size_t>(rate)];
        EXPECT_LT(distance(before, way.back()), 0.01) << "shakes at rate " << rate;
    }
}

TEST_F(HeroWalkTest, SlidesPastTheSeamsOfAWall) {
    std::vector<std::array<Vec3, 4>> sides{floor(-500, 0, 2000, 0)};
    // Six pieces of 250 make one flat wall, with a seam at x 250. He starts at 150 and has to get
    // beyond 260, so a seam that catches him is noticed, even with the stick turned mostly into
    // the wall.
    for (f32 x = -500; x < 1000; x += 250) {
        sides.push_back({{{x, 0, 300}, {x, 500, 300}, {x + 250, 500, 300}, {x + 250, 0, 300}}});
    }
    build(sides);
    for (const f32 rate : rates) {
        for (const f32 x : {0.7f, 0.5f, 0.3f}) {
            put_hero({150, 0, 250});
            push_stick(x, 0.9f);
            run(rate, 4);
            EXPECT_GT(feet().x, 260) << rate << " " << x;
            EXPECT_NEAR(feet().z, 269.5f, 0.5f) << rate << " " << x;
        }
    }
}

TEST_F(HeroWalkTest, SlidesRoundAPillar) {
    // 51 and 16 have no common divisor, so the starts meet the sides at many different points,
    // near their middles and near their corners.
    constexpr int side_count = 16, start_count = 51;
    const auto at = [](f32 turns, f32 height, f32 radius) {
        const f32 angle = turns * 6.2831853f;
        return Vec3{radius * std::cos(angle), height, radius * std::sin(angle)};
    };
    std::vector<std::array<Vec3, 4>> sides{floor(-1000, 0, 1000, 0)};
    for (int side = 0; side < side_count; ++side) {
        const f32 begin = static_cast<f32>(side) / side_count, end = static_cast<f32>(side + 1) / side_count;
        // The sides lean inwards, from 290 at the foot to 280 at a height of 40.
        sides.push_back({at(end, 0, 290), at(begin, 0, 290), at(begin, 40, 280), at(end, 40, 280)});
    }
    build(sides);
    for (int start = 0; start < start_count; ++start) {
        const f32 turns = static_cast<f32>(start) / start_count;
        for (const f32 aside : {-0.07f, 0.07f}) {
            put_hero(at(turns, 0, 360));
            // Half a turn on from his own place points at the middle of the pillar, and 0.07 of a
            // turn, about 25 degrees, to either side of that tells him which way to slide.
            const Vec3 stick = at(turns + 0.5f + aside, 0, 0.5f);
            push_stick(stick.x, stick.z);
            run(60, 3);
            const Vec3 before = feet();
            // The second run goes on from where the first ended. After three seconds at the pillar
            // he must still move by more than 10 in half a second.
            EXPECT_GT(distance(before, run(60, 0.5f).back()), 10) << "stays at " << before.x << " " << before.z;
        }
    }
}

TEST_F(HeroWalkTest, PassesWhereHeJustFits) {
    // This leaves him 0.2 on either side. The stick pushes him into one wall as much as forwards,
    // yet he must neither stick nor be thrown from wall to wall.
    constexpr f32 side = half_width + 0.2f;
    build({floor(-500, 0, 2000, 0)});
    // The left wall lists its corners the other way along z, so that both walls face the passage.
    build({{{{side, 0, -500}, {side, 500, -500}, {side, 500, 2000}, {side, 0, 2000}}},
           {{{-side, 0, 2000}, {-side, 500, 2000}, {-side, 500, -500}, {-side, 0, -500}}}});
    for (const f32 rate : rates) {
        put_hero({0, 0, 0});
        push_stick(0.7f, 0.7f);
        EXPECT_NEAR(run(rate, 3).back().z, 260, 5) << rate;
        EXPECT_NEAR(feet().x, 0, 0.2) << rate;
    }
}

TEST_F(HeroWalkTest, ClimbsNoSteepSlope) {
    // The slope rises 500 over 200, about 68 degrees, and has to act like a wall: he stops some 30
    // before its foot and is not lifted.
    build({floor(-500, 0, 300, 0), floor(300, 0, 500, 500)});
    for (const f32 rate : rates) {
        put_hero({0, 0, 0});
        push_stick(0, 1);
        const std::vector<Vec3> way = run(rate, 4);
        EXPECT_NEAR(way.back().z, 270, 8) << rate;
        EXPECT_NEAR(way.back().y, 0, 1) << rate;
    }
}

TEST_F(HeroWalkTest, GetsOffARail) {
    // It rises before him, as that of a boat does, so that he touches it whichever way he goes.
    const std::array<Vec3, 4> side{{{0, -160, -500}, {0, -200, -500}, {0, -200, 500}, {0, 240, 500}}};
    // The side is given in both orders of its corners, so that it faces both ways. At z 0 its
    // upper edge is halfway between -160 and 240, at 40, which is the height he is put at.
    build({floor(-500, -160, 500, 240, 1), side, {side[3], side[2], side[1], side[0]}, floor(-500, 0, 500, 0)});
    for (const f32 rate : rates) {
        put_hero({0, 40, 0});
        push_stick(1, 0);
        EXPECT_GT(run(rate, 2).back().x, 100) << rate;
    }
}

// The same edge at z 300 is tried twice, since the room and the permission to jump decide whether
// he stops at it or leaves the ground.
TEST_F(HeroWalkTest, EndsAtEdgesOrJumps) {
    build({floor(-500, 0, 300, 0), wall(300, -1000, 0)});
    for (const f32 rate : rates) {
        // In a guarded room he does not leave the ground at all.
        *guarded_room = room;
        *jumps_are_allowed = false;
        put_hero({0, 0, 0});
        push_stick(0, 1);
        const std::vector<Vec3> way = run(rate, 4);
        EXPECT_NEAR(way.back().z, 280, 30) << rate;
        EXPECT_NEAR(way.back().y, 0, 5) << rate;

        *guarded_room = nullptr;
        *jumps_are_allowed = true;
        put_hero({0, 0, 0});
        int frame = 0;
        for (; frame < 4 * rate && controller->state != HeroState::start_airborne; ++frame) {
            hero_update(hero);
        }
        EXPECT_EQ(controller->state, HeroState::start_airborne) << rate;
        // After one second he is at 246, and 0.2 seconds at 300 a second bring him to 306, just
        // past the edge.
        EXPECT_NEAR(frame / rate, 1.2, 0.05) << rate;
    }
}

// Here the guard alone keeps him on the floor, and there is no wall below the edge.
TEST_F(HeroWalkTest, StandsOnlyWhereHeIsHeld) {
    *edge_guard_is_on = true;
    build({floor(-500, 0, 300, 0)});
    for (const f32 rate : rates) {
        put_hero({0, 0, 0});
        push_stick(0, 1);
        EXPECT_NEAR(run(rate, 4).back().z, 295, 10) << rate;
        EXPECT_NEAR(feet().y, 0, 1) << rate;
    }
}

TEST_F(HeroWalkTest, TellsWhatStepsSoundOf) {
    constexpr u16 stone = 1, wood = 2, cannot_block = 0x100;
    build({floor(-500, 0, 200, 0)}, stone);
    // The surface number shares its value with a flag: 0x102 has to be read as 2, without the
    // flag.
    build({floor(200, 0, 900, 0)}, wood | cannot_block);
    put_hero({0, 0, 0});
    push_stick(0, 1);
    run(30, 0.2f);
    EXPECT_EQ(*ground_surface, stone);
    // He goes on from the first run, and after 1.7 seconds in all he is well past z 200, where the
    // wood begins.
    run(30, 1.5f);
    EXPECT_EQ(*ground_surface, wood);
}

TEST_F(HeroWalkTest, StepsAroundItsTarget) {
    build({floor(-500, 0, 900, 0)});
    const Ptr<ActorRecord> target = make_actor("target");
    target->frame->worlds[0].translation() = target->frame->worlds[1].translation() = {0, 50, 400};
    for (const f32 rate : rates) {
        put_hero({0, 0, 0});
        push_stick(0.8f, 0);
        controller->state = HeroState::start_aiming;
        pad_control(cast_control).value = 1;
        *focus_object = target;
        run(rate, 2);
        EXPECT_EQ(controller->state, HeroState::aiming);
        // The height is left out, since the target lies 50 above the floor and he only turns about
        // the upright axis.
        const Vec3 to_target = normalised(Vec3{-feet().x, 0, 400 - feet().z});
        EXPECT_GT(dot(to_target, scene_frame_world(hero->frame).axis(2)), 0.99) << rate;
        EXPECT_NEAR(feet().x, 230, 15) << rate;

        pad_control(cast_control).value = 0;
        // Letting go does not end the aim at once: it outlasts four frames and ends with the
        // fifth. The times are divided by the rate so that they mean frames at each rate, and 1.5
        // is cut down to one.
        run(rate, 4 / rate);
        EXPECT_EQ(controller->state, HeroState::aiming);
        run(rate, 1.5f / rate);
        EXPECT_EQ(controller->state, HeroState::start_on_foot);
    }
}

// The wall is 35 away. A body that turned with him could reach it with a corner and be pushed off,
// so neither his place nor the way he faces may change.
TEST_F(HeroWalkTest, StandsBesideAWallHoweverHeIsTurned) {
    build({floor(-500, 0, 500, 0), wall(35, 0, 300)});
    put_hero({0, 0, 0});
    Mat4 place = scene_frame_world(hero->frame);
    mat4_rotate_y(place, 0.8f);
    scene_frame_place(hero->frame, place);
    // The placement step is called by itself here, so the colliders it looks at have to be
    // gathered first, around the place he already has.
    collider_gather(place_of(hero->frame), 360, controller->colliders, hero);
    hero_placement_step(hero, controller);
    EXPECT_NEAR(feet().z, 0, 0.01);
    EXPECT_NEAR(scene_frame_world(hero->frame).axis(2).z, place.axis(2).z, 0.001);
}

}  // namespace
