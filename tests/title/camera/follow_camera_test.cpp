// The camera behind the hero: where it goes while he walks, and what the player, scripts and walls do to it.
#include "title/camera/follow_camera.h"

#include "support/camera_test.h"
#include "title/camera/camera_bounds.h"
#include "title/camera/camera_colliders.h"
#include "title/camera/camera_distance.h"
#include "title/camera/camera_drift_path.h"
#include "title/camera/camera_goals.h"
#include "title/camera/camera_push_out.h"
#include "title/camera/camera_sight.h"
#include "title/camera/camera_stick.h"
#include "title/camera/camera_trail.h"
#include "title/camera/camera_triangle.h"
#include "title/camera/follow_camera_view.h"
#include "title/camera/scripted_camera_table.h"
#include "title/camera/shot_camera.h"
#include "title/hero/acting.h"
#include "title/hero/climbing/back_to_wall.h"
#include "title/hero/hurt/knock_down.h"
#include "title/hud/focus_marker.h"
#include "title/maths/matrix_builders.h"
#include "title/models/animation/pose_object.h"
#include "title/script/commands/script_camera_shots.h"
#include "title/system/current_play.h"
#include "title/system/engine_config.h"

using namespace title;

namespace {

using FollowCameraTest = CameraTest;

// The nearest point is sought from the origin, so the expected values can be read off the corners.
// For the first case the plane z = 5 lies over the origin and (0, 0, 5) is inside the triangle.
// Both windings must give the same answer, for the nearest point and for the crossing.
TEST_F(FollowCameraTest, FindsTheNearestPointOfATriangle) {
    const struct {
        Vec3 corners[3], nearest;
    } cases[] = {
        {{{-9, -9, 5}, {9, -9, 5}, {0, 9, 5}}, {0, 0, 5}},  // over the triangle
        {{{-9, -9, 5}, {0, 9, 5}, {9, -9, 5}}, {0, 0, 5}},  // wound the other way
        {{{-9, 2, 0}, {9, 2, 0}, {0, 9, 0}}, {0, 2, 0}},    // beside an edge
        {{{3, 4, 0}, {9, 4, 0}, {3, 9, 0}}, {3, 4, 0}},     // beyond a corner
    };
    for (const auto& [corners, nearest] : cases) {
        // The triangle holds a pointer to its corners, not the corners themselves, so this array
        // has to outlive the calls below.
        const GuestLocal<Vec4[3]> vertices;
        for (int i = 0; i < 3; ++i) {
            (*vertices)[i].xyz() = corners[i];
        }
        CameraTriangle triangle{};
        triangle.vertices = vertices.ptr().as<Vec4>();
        Vec3 point;
        camera_triangle_get_nearest(triangle, point);
        EXPECT_LT(distance(point, nearest), 1e-4) << nearest.x << " " << nearest.y;

        Vec4 crossing;
        const Vec3 middle = (corners[0] + corners[1] + corners[2]) * (1.0f / 3);
        // The segment runs along z from 1 above the middle to 3 below it.
        EXPECT_TRUE(camera_triangle_crosses_segment(corners[0], corners[1], corners[2], middle + Vec3{0, 0, 1},
                                                    middle - Vec3{0, 0, 3}, crossing));
        // The w of the crossing is the fraction of the segment covered before the hit: 1 of 4
        // units, so 0.25.
        EXPECT_FLOAT_EQ(crossing.w, 0.25f);
        // This segment points at the triangle but ends 1 short of it, so a test of the endless
        // line would wrongly report a hit.
        EXPECT_FALSE(camera_triangle_crosses_segment(corners[0], corners[1], corners[2], middle + Vec3{0, 0, 3},
                                                     middle + Vec3{0, 0, 1}, crossing));
    }
}

// He walks 300 steps of 6 along z and ends at 1800. The limits are wide on purpose of the numbers:
// 200 to 800 behind him, at most 20 to the side, and a view within about 45 degrees of his way,
// since the cosine of that is about 0.7.
TEST_F(FollowCameraTest, StaysBehindTheHero) {
    start_camera();
    for (int i = 1; i <= 300; ++i) {
        step({0, 0, 6.0f * static_cast<f32>(i)});
    }
    const Vec3 behind = Vec3{0, 0, 1800} - eye();
    EXPECT_GT(behind.z, 200);
    EXPECT_LT(behind.z, 800);
    EXPECT_NEAR(behind.x, 0, 20);
    EXPECT_GT(scene_frame_world(*view_camera).axis(2).z, 0.7f);

    // It comes to rest with him.
    for (int i = 0; i < 60; ++i) {
        step({0, 0, 1800});
    }
    const Vec3 place = eye();
    // Sixty steps are allowed for settling before one more step may move the eye by less than 0.5.
    step({0, 0, 1800});
    EXPECT_LT(distance(eye(), place), 0.5);
}

// Taking over after a picture must leave the position exactly as the step left it. If it moved the
// camera as well, the speed would depend on how many pictures are drawn for one step.
TEST_F(FollowCameraTest, MovesInStepsHoweverFastPicturesFollow) {
    start_camera();
    for (int i = 1; i <= 30; ++i) {
        step({0, 0, 6.0f * static_cast<f32>(i)});
        const Vec3 place = camera_position->xyz();
        camera_manager_take_over();  // as after a picture
        ASSERT_EQ(distance(camera_position->xyz(), place), 0);
    }
    // A camera that stood still from the start would pass the loop as well, so this asks that it
    // has come along while he walked 180.
    EXPECT_GT(camera_position->z, -250);
}

// The block fills x from 120 and z up to 900. He passes its side to z = 1020, which is 120 beyond
// its end, then turns and walks 1800 along x behind it. The straight way from camera to hero cuts
// through the block at the turn, so the camera has to go round the edge.
TEST_F(FollowCameraTest, FollowsTheHeroRoundACorner) {
    const Vec3 low{120, -200, -2000}, high{3000, 1500, 900};
    add_block(low, high);
    start_camera();
    // Height is left out, so a camera that climbed over the block would count as inside it too.
    const auto is_in_block = [&] {
        const Vec3 at = eye();
        return at.x > low.x && at.x < high.x && at.z > low.z && at.z < high.z;
    };
    Vec3 hero_place{0, 0, 0};
    f64 greatest_jump = 0;
    Vec3 last = eye();
    // A failed ASSERT leaves this lambda and not the test, so the second walk and the checks after
    // it would still run.
    const auto walk = [&](const Vec3& way, int steps) {
        for (int i = 0; i < steps; ++i) {
            hero_place += way;
            step(hero_place);
            ASSERT_FALSE(is_in_block()) << hero_place.x << " " << hero_place.z;
            ASSERT_LT(distance(eye(), hero_place), 1000);
            // The greatest jump and the last eye live outside the lambda, so the step at which he
            // turns is measured like the others.
            greatest_jump = std::max(greatest_jump, distance(eye(), last));
            last = eye();
        }
    };
    walk({0, 0, 6}, 170);
    walk({6, 0, 0}, 300);
    EXPECT_LT(greatest_jump, 100);
    // By now the camera has to be past the end of the block and behind him along his new way, not
    // still looking along the old one.
    EXPECT_GT(eye().z, high.z);
    EXPECT_GT(hero_place.x - eye().x, 150);
}

// The face of the block is at z = -100 and the camera stands 5 before it with a radius of 15. It
// therefore has to be moved 10 outwards, to -85. A second run finds nothing left to move and says
// so by returning false.
TEST_F(FollowCameraTest, LeavesWalls) {
    add_block({-1000, -1000, -600}, {1000, 1000, -100});
    start_camera();
    *camera_position = {0, 100, -95, 1};
    *camera_radius = 15;
    // Position and radius are set before the colliders are gathered, and the count checks that the
    // block is among them. The release at the end belongs to this call.
    camera_colliders_gather();
    ASSERT_EQ(*camera_collider_count, 1u);
    EXPECT_TRUE(camera_push_out_run());
    EXPECT_NEAR(camera_position->z, -85, 0.1);
    EXPECT_FALSE(camera_push_out_run());

    Vec3 end{0, 0, -500};
    EXPECT_TRUE(camera_sight_is_blocked({0, 0, 0}, end));
    // This end is 1 short of the face, so nothing lies between.
    EXPECT_FALSE(camera_sight_is_blocked({0, 0, 0}, {0, 0, -99}));
    // The end is changed in place: from -500 it is drawn back to the face at -100.
    EXPECT_TRUE(camera_sight_shorten({0, 0, 0}, end));
    EXPECT_NEAR(end.z, -100, 0.1);
    // The result is a fraction of the way from the second point to the third. The face at -100
    // lies a quarter of the way to -400, and the answer may be off by 1/128.
    EXPECT_NEAR(camera_sight_recovery_search({0, 0, 0}, {0, 0, 0}, {0, 0, -400}), 0.25, 1 / 128.0);
    camera_colliders_release();
}

// The hero stands at the origin, so the length of the eye's x and z is its level distance from
// him. Swinging has to change the side from which he is seen by more than 100 while that distance
// stays within 60.
TEST_F(FollowCameraTest, ThePlayerTurnsAndZoomsIt) {
    start_camera();
    for (int i = 0; i < 30; ++i) {
        step({0, 0, 0});
    }
    const Vec3 before = eye();
    stick(camera_swing_control) = 1;
    for (int i = 0; i < 30; ++i) {
        step({0, 0, 0});
    }
    EXPECT_GT(std::fabs(eye().x - before.x), 100);
    EXPECT_NEAR(length(Vec3{eye().x, 0, eye().z}), length(Vec3{before.x, 0, before.z}), 60);

    stick(camera_swing_control) = 0;
    // The level is unsigned and is compared with level - 1 below, so it must not start at zero.
    const u32 level = *zoom_level;
    stick(camera_zoom_control) = 1;
    step({0, 0, 0});
    // The stick is still held in this second step, yet the level may fall by one and no more: a
    // push counts once however long it lasts.
    step({0, 0, 0});
    EXPECT_EQ(*zoom_level, level - 1);
    EXPECT_EQ(*zoom_value, zoom_values[level - 1]);
}

TEST_F(FollowCameraTest, GoesBackBehindTheHeroOnRequest) {
    start_camera();
    stick(camera_swing_control) = 1;
    for (int i = 0; i < 40; ++i) {
        step({0, 0, 0});
    }
    stick(camera_swing_control) = 0;
    // These steps without the stick let the swing run out. The camera has to stay at his side
    // meanwhile, or the request below would have nothing to do.
    for (int i = 0; i < 40; ++i) {
        step({0, 0, 0});
    }
    InputControl& centre = (*active_pad)->controls[*camera_centre_control];
    centre.press = 1;
    centre.value = 1;
    step({0, 0, 0});
    // In the step of the press itself the camera is still at the side. It arrives within the two
    // steps after it, though the button is already released.
    EXPECT_GT(std::fabs(eye().x), 60);
    centre = {};
    step({0, 0, 0});
    step({0, 0, 0});
    EXPECT_NEAR(eye().x, 0, 20);
    EXPECT_LT(eye().z, -150);
}

// The shortest way back behind him would lead through him. Keeping more than 200 from the anchor
// forces the camera round him instead, and the limit of 30 a step forbids a leap to the other
// side.
TEST_F(FollowCameraTest, GoesRoundAHeroWhoStandsBeforeIt) {
    start_camera();
    camera_position->z = 300;  // he has come towards it
    for (int i = 0; i < 600; ++i) {
        const Vec3 before = camera_position->xyz();
        step({0, 0, 0});
        ASSERT_GT(distance(camera_position->xyz(), camera_anchor->xyz()), 200) << "after " << i << " steps";
        ASSERT_LT(distance(camera_position->xyz(), before), 30) << "after " << i << " steps";
    }
    EXPECT_LT(eye().z, -150);
    const Vec3 place = eye();
    step({0, 0, 0});
    EXPECT_LT(distance(eye(), place), 0.5);
}

TEST_F(FollowCameraTest, StaysWhereItIsPlacedOnItsWayRoundTheHero) {
    start_camera();
    camera_position->z = 300;
    // The way round does not begin at once, so steps are made until it does. If it never began,
    // this loop would not end.
    while (!*drift_is_running) {
        step({0, 0, 0});
    }
    step({0, 0, 0});
    Mat4 elsewhere = identity;
    elsewhere.translation() = {2000, 0, 0};
    // He is moved without a step, so the path round him still belongs to his former place. Placing
    // the camera has to drop that path and go straight behind him at x = 2000.
    scene_frame_place(hero->frame, elsewhere);
    follow_camera_place();
    EXPECT_NEAR(eye().x, 2000, 1);
    EXPECT_LT(eye().z, -150);
}

TEST_F(FollowCameraTest, StaysInItsPlaceWhileTheHeroStands) {
    for (u32 level = 0; level < u32{zoom_values.size()}; ++level) {
        start_camera();
        *zoom_level = level;
        // The walk goes on from where his frame is now, so that a later zoom level does not begin
        // with a leap back to the origin.
        f32 z = scene_frame_world(hero->frame).translation().z;
        for (int i = 0; i < 300; ++i) {
            step({0, 0, z += 10});
        }
        for (int i = 0; i < 100; ++i) {
            step({0, 0, z});
        }
        const Vec3 place = eye();
        for (int i = 0; i < 300; ++i) {
            step({0, 0, z});
            // The eye is compared with one fixed place and not with the step before, so a slow
            // creep fails as surely as a shake.
            ASSERT_LT(distance(eye(), place), 2) << "zoom " << level << ", step " << i;
        }
    }
}

// The wall's face is at z = -700, behind the camera. He backs up to -606, only 94 from it, which
// leaves no room for the usual distance, and the wall is too high to see over. The camera has to
// go up instead and then hold still there.
TEST_F(FollowCameraTest, IsCalmAboveAHeroWhoStandsBeforeAWall) {
    add_block({-3000, -200, -900}, {3000, 3000, -700});
    start_camera();
    f32 z = 0;
    while (z > -606) {
        step({0, 0, z -= 6});  // he presses it to the wall, and it rises above him
    }
    for (int i = 0; i < 60; ++i) {
        step({0, 0, z});
    }
    const Vec3 place = eye();
    EXPECT_GT(place.y, 200);
    for (int i = 0; i < 300; ++i) {
        step({0, 0, z});
        ASSERT_LT(distance(eye(), place), 2) << "after " << i << " steps";
    }
}

// The stick is read relative to the camera. If the camera swung round him as he came near, the
// same pull on the stick would suddenly send him another way, so its direction has to stay along
// -z for the whole approach.
TEST_F(FollowCameraTest, LetsTheHeroWalkTowardsItUpToAWall) {
    add_block({-3000, -200, -900}, {3000, 3000, -700});
    start_camera();
    const f32 wall = -670;
    f32 z = 0;
    for (int i = 0; i < 300; ++i) {
        stick(move_vertical_control) = -1;
        const f32 way = stick_direction().z;
        ASSERT_LT(way, -0.99f) << "turns him round at " << z;
        // He is stopped at -670, which is 30 before the face. At about 7 a step he gets there in
        // roughly 96 steps, and for the rest he keeps pushing against the wall while the direction
        // is still checked.
        step({0, 0, z = std::max(z + 7 * way, wall)});
    }
    EXPECT_EQ(z, wall);
}

// He walks slantwise at an even pace, so the camera should end up moving evenly too. The check
// compares one step's move with the next, which catches jerks that would be lost in the distance
// to him.
TEST_F(FollowCameraTest, FollowsEvenlyAfterThePlayerHasTurnedIt) {
    start_camera();
    *zoom_level = 0;
    *zoom_value = 0;
    stick(camera_swing_control) = 1;
    Vec3 place{0, 0, 0}, last_eye = eye(), last_move{};
    for (int i = 0; i < 600; ++i) {
        step(place += Vec3{4, 0, 5});
        // The stick is set after the step and works from the next one on. It is let go after about
        // 20 steps, which leaves some 70 for the motion to become even before step 90.
        stick(camera_swing_control) = i < 20 ? 1 : 0;
        const Vec3 move = eye() - last_eye;
        ASSERT_TRUE(i < 90 || distance(move, last_move) < 0.2) << "after " << i << " steps";
        last_eye = eye();
        last_move = move;
    }
}

// He is suddenly at z = 2000 with a wall from 1000 to 1200 between him and the camera. Until the
// camera is brought to him it should wait quietly, and in the end it has to be on his side of the
// wall.
TEST_F(FollowCameraTest, IsCalmUntilItIsBroughtToAHeroWhoHasGone) {
    add_block({-3000, -200, 1000}, {3000, 3000, 1200});
    start_camera();
    const Vec3 there{0, 0, 2000};  // where a script puts him, behind a wall
    const f32 seen_from = 1200;
    Vec3 last = eye();
    f64 shaking = 0;
    for (int i = 0; i < 150; ++i) {
        step(there);
        // The moves are added up, so many tiny ones count as well. The leap to his side is left
        // out, because the eye is then already beyond 1200.
        shaking += i > 30 && eye().z < seen_from ? distance(eye(), last) : 0;
        last = eye();
    }
    EXPECT_LT(shaking, 1);
    EXPECT_GT(last.z, seen_from);
}

TEST_F(FollowCameraTest, FollowsAlsoWhoSneaks) {
    start_camera();
    f32 z = 0;
    // One walk runs through the three paces without a new start, so the camera also has to cope
    // with his slowing down.
    for (const f32 pace : {6.0f, 0.9f, 0.2f}) {
        for (int i = 0; i < 600; ++i) {
            step({0, 0, z += pace});
        }
        EXPECT_LT(z - eye().z, 950) << pace;
        const f32 before = eye().z, way = 100 * pace;
        for (int i = 0; i < 100; ++i) {
            step({0, 0, z += pace});
        }
        // In 100 steps the camera has to gain as much as he does: 600, 90 and 20. If it ignored
        // very small moves, it would fall short at the last pace.
        EXPECT_NEAR(eye().z - before, way, 1) << pace;
    }
}

// The pillar is 40 wide and he starts beyond it, so the camera has to pass it from behind while
// the stick keeps pushing from step 21 on. Caught against the pillar, it would be left behind as
// he walks 1200 in all.
TEST_F(FollowCameraTest, ComesAlongWhileThePlayerTurnsItAgainstAPillar) {
    add_block({-20, -10, -20}, {20, 900, 20});
    Mat4 place = identity;
    place.translation() = {-75, 0, 200};
    scene_frame_place(hero->frame, place);
    start_camera();
    *zoom_level = 2;
    for (int i = 0; i < 200; ++i) {
        step(place.translation() += Vec3{0, 0, 6});
        stick(camera_swing_control) = i > 20 ? 1 : 0;
    }
    EXPECT_LT(distance(eye(), place.translation()), 900);
}

TEST_F(FollowCameraTest, SinksAtOneSpeedForTheGamesOwnCode) {
    start_camera();
    // The camera is put 31 above the height it should have. One call asks for a move of 5 down,
    // not for the whole 31.
    camera_position->y = camera_trail_point().y + *trail_height + 31;
    camera_trail_set_height();
    EXPECT_EQ(camera_displacement->y, -5);
}

/// Through a doorway and on to one side, where its edges hide him.
TEST_F(FollowCameraTest, IsCalmAtADoorway) {
    // The opening is 90 wide in a wall 60 thick, and he starts 400 before its far face.
    constexpr f32 half_width = 45;
    add_block({-3000, -10, -60}, {-half_width, 900, 0});
    add_block({half_width, -10, -60}, {3000, 900, 0});
    const struct {
        f32 radians, pace;
        int steps;
    } ways[] = {{0.6f, 4, 60}, {0.8f, 6, 40}, {1.05f, 9, 40}, {1.2f, 6, 60}};
    for (const auto& [radians, pace, steps] : ways) {
        Mat4 place = identity;
        place.translation() = {0, 0, -400};
        scene_frame_place(hero->frame, place);
        start_camera();
        *zoom_level = 0;
        const auto farthest_move = [&](const Vec3& way, int count) {
            f64 farthest = 0;
            for (int i = 0; i < count; ++i) {
                const Vec3 before = eye();
                step(place.translation() += way);
                farthest = std::max(farthest, distance(eye(), before));
            }
            return farthest;
        };
        // He walks straight on until he is just past the far face: at pace 4 that is 101 steps,
        // from -400 to 4. How far the camera moves meanwhile is not checked.
        farthest_move({0, 0, pace}, static_cast<int>(400 / pace) + 1);
        // From here he walks off at an angle from straight ahead, and the edge of the opening
        // comes between him and the camera.
        EXPECT_LT(farthest_move(Vec3{std::sin(radians), 0, std::cos(radians)} * pace, steps), 50) << radians;
        EXPECT_LT(farthest_move({}, 100), 50) << radians;
        // The hundred steps before gave the camera time to get to its place. Now that he has stood
        // for so long, it has to be at rest.
        EXPECT_LT(farthest_move({}, 100), 0.5) << radians;
    }
}

// Looking straight down, the view is parallel to the upward direction, and their cross product,
// from which a sideways axis is usually made, is zero. The length of that axis is therefore
// checked in every step of the way back, not just at the end.
TEST_F(FollowCameraTest, ShowsTheHeroOnItsWayBackFromStraightAbove) {
    const Vec3 place = scene_frame_world(hero->frame).translation();
    start_camera();
    const auto area = heap_new<VolumeDef>();
    area->half_extents = {1000, 1000, 1000};
    camera_bounds_start(area, 4, 600);
    for (int i = 0; i < 60; ++i) {
        step(place);
    }
    camera_bounds_end();
    for (int i = 0; i < 200; ++i) {
        step(place);
        ASSERT_NEAR(length(scene_frame_world(*view_camera).axis(0)), 1, 0.01) << "a black picture in step " << i;
    }
    EXPECT_LT(eye().z, place.z - 200);
}

// The way is 100 wide and he is turned towards its walls. A camera placed 300 straight behind him
// would be 144 to the side at 0.5 radians, far beyond the face at 50. No steps follow, so the
// placing itself has to find room.
TEST_F(FollowCameraTest, IsPlacedBetweenTheWallsOfANarrowWay) {
    constexpr f32 half_width = 50;
    add_block({-300, -10, -2000}, {-half_width, 900, 2000});
    add_block({half_width, -10, -2000}, {300, 900, 2000});
    for (const f32 angle : {0.5f, 1.0f, 1.5f}) {
        Mat4 place = identity;
        mat4_rotate_y(place, angle);
        scene_frame_place(hero->frame, place);
        start_camera();
        EXPECT_LT(std::fabs(eye().x), half_width) << angle;
    }
}

/// In a narrow way along walls of two blocks, each with a side that the other one hides.
TEST_F(FollowCameraTest, RestsWhereTwoBlocksMeet) {
    // Four blocks of 240 in a row on either side leave a way from x = 0 to 240. Their ends touch
    // at z = -240, 0 and 240, and he stands first level with a joint and then 48 past it.
    for (const f32 z : {-480.0f, -240.0f, 0.0f, 240.0f}) {
        add_block({-240, -100, z}, {0, 500, z + 240});
        add_block({240, -100, z}, {480, 500, z + 240});
    }
    for (const auto& [z, angle] : {std::pair{0.0f, 1.0f}, std::pair{48.0f, 5.0f}}) {
        Mat4 place = identity;
        mat4_rotate_y(place, angle);
        place.translation() = {87, 0, z};
        scene_frame_place(hero->frame, place);
        start_camera();
        for (int i = 0; i < 400; ++i) {
            step(place.translation());
        }
        const Vec3 rest = eye();
        // Several steps are compared with the same resting place, so swinging to and fro between
        // two places shows up even if it returns to the first one every other step.
        for (int i = 0; i < 6; ++i) {
            step(place.translation());
            EXPECT_LT(distance(eye(), rest), 1) << "shakes at " << z;
        }
    }
}

// The wall's face is 70 before him. The camera has to fit between him and the wall, at z from 40
// to 70, and stay still there.
TEST_F(FollowCameraTest, ShowsAHangingHeroFromTheFront) {
    add_block({-1000, -1000, 70}, {1000, 1000, 400});
    for (const HeroState state : {HeroState::hanging, HeroState::riding}) {
        // He is put back on foot before the camera starts, so that both states are entered from
        // the same ordinary place.
        controller().state = HeroState::on_foot;
        start_camera();
        controller().state = state;
        Vec3 before{};
        for (int i = 0; i < 400; ++i) {
            before = eye();
            step({0, 0, 0});
        }
        EXPECT_LT(distance(eye(), before), 0.1) << "shakes in state " << state;
        EXPECT_GT(eye().z, 40);
        EXPECT_LT(eye().z, 70);
    }
}

// The walls leave a way 700 wide, and a held stick presses the camera to one of them. It may slide
// along the wall, but it must not rock between being pushed on by the stick and back by the wall.
TEST_F(FollowCameraTest, StaysBesideAWallToWhichItIsTurned) {
    constexpr f32 least = 1e-3f;  // radians
    for (const f32 side : {-1.0f, 1.0f}) {
        add_block({side > 0 ? 350.0f : -550.0f, -1000, -1000}, {side > 0 ? 550.0f : -350.0f, 1000, 9000});
    }
    start_camera();
    f32 place_z = 0;
    for (const f32 push : {-1.0f, -0.3f, 0.3f, 1.0f}) {
        f32 before = 0, last_turn = 0;
        int turns_back = 0;
        for (int i = 0; i < 300; ++i) {
            stick(camera_swing_control) = push;
            place_z += 8;
            step({0, 0, place_z});
            const Vec3& view = scene_frame_world(*view_camera).axis(2);
            const f32 yaw = std::atan2(view.x, view.z), turn = yaw - before;
            // A turn counts as a turn back if it goes against the one before and the product of
            // the two exceeds a millionth, as with 0.001 radians each way. The first steps of a
            // push are left out while the view settles.
            turns_back += i > 100 && turn * last_turn < -least * least;
            before = yaw;
            last_turn = turn;
        }
        // When the angle passes from one end of its range to the other, that looks like a huge
        // turn and can count twice, which is still within this limit.
        EXPECT_LT(turns_back, 3) << "rocks when the stick is at " << push;
    }
}

// Walls stand at x = -530 and z = -530. He walks 30 steps away from where they meet, so the camera
// behind him is driven towards the corner.
TEST_F(FollowCameraTest, CanBeTurnedOutOfACorner) {
    add_block({-900, -1000, -9000}, {-530, 1000, 9000});
    add_block({-9000, -1000, -900}, {9000, 1000, -530});
    for (const auto& [push, pace] : {std::pair{-1.0f, 0}, {1.0f, 0}, {-1.0f, 2}}) {
        // This step brings him back to the origin before the camera starts, since the round before
        // left him elsewhere.
        step({0, 0, 0});
        start_camera();
        for (int i = 0; i < 400; ++i) {
            const f32 place = static_cast<f32>(std::min(i, 30));
            step({place, 0, place});
        }
        // The rest proves something only if both ways of turning really are blocked at this point.
        ASSERT_TRUE(*negative_swing_is_blocked && *positive_swing_is_blocked) << "it is in no corner";
        const Vec3 before = scene_frame_world(*view_camera).axis(2);
        for (int i = 0; i < 100; ++i) {
            stick(camera_swing_control) = push;
            step({static_cast<f32>(30 - pace * i), 0, 30});
        }
        // Below 0.95 the view has turned by more than about 18 degrees.
        EXPECT_LT(dot(scene_frame_world(*view_camera).axis(2), before), 0.95) << push << " while he walks " << pace;
        stick(camera_swing_control) = 0;
    }
}

TEST_F(FollowCameraTest, CanBeTurnedAboveAHeroWhoPushesAgainstAWall) {
    add_block({-3000, -200, -900}, {3000, 3000, -700});
    for (const f32 push : {-1.0f, 1.0f}) {
        step({0, 0, 0});
        start_camera();
        for (f32 z = 0; z > -606; z -= 6) {
            step({0, 0, z});
        }
        // The camera is above him and looks steeply down, so turning it hardly changes the view
        // direction. The sideways axis turns with it in full and is compared instead.
        const Vec3 before = scene_frame_world(*view_camera).axis(0);
        *move_horizontal_control = PadControl::left_stick_x;
        stick(move_horizontal_control) = 0.1f;
        for (int i = 0; i < 60; ++i) {
            stick(camera_swing_control) = push;
            step({0, 0, -606});
        }
        EXPECT_LT(dot(scene_frame_world(*view_camera).axis(0), before), 0.95) << push;
        stick(camera_swing_control) = stick(move_horizontal_control) = 0;
    }
}

// Two posts stand behind him to the left and right. As the stick turns the camera, one of them
// comes between it and him, and it has to stop there without bouncing.
TEST_F(FollowCameraTest, IsCalmWhereTurningItOnWouldHideTheHero) {
    add_block({100, -10, -200}, {160, 900, -150});
    add_block({-160, -10, -200}, {-100, 900, -150});
    for (const f32 push : {-1.0f, 1.0f}) {
        start_camera();
        Vec3 before = eye(), last_way{};
        for (int i = 0; i < 200; ++i) {
            stick(camera_swing_control) = push;
            step({0, 0, 0});
            const Vec3 way = eye() - before;
            // A negative product means that the camera went back on its last move. Going on by 0.3
            // and back by 0.3 gives -0.09 and still passes.
            ASSERT_TRUE(i < 60 || dot(way, last_way) > -0.1f) << "shakes when the stick is at " << push;
            before = eye();
            last_way = way;
        }
    }
}

// The wall is 120 before him. For 60 steps the camera takes its place without the stick, and after
// that it may turn but not go back and forth between him and the wall.
TEST_F(FollowCameraTest, TurnsCalmlyBetweenARidingHeroAndAWall) {
    add_block({-1000, -1000, 120}, {1000, 1000, 400});
    start_camera();
    controller().state = HeroState::riding;
    Vec3 before{}, last_way{};
    for (int i = 0; i < 300; ++i) {
        stick(camera_swing_control) = i < 60 ? 0 : 1;
        step({0, 0, 0});
        const Vec3 way = eye() - before;
        ASSERT_TRUE(i < 60 || dot(way, last_way) > -0.1f) << "shakes";
        before = eye();
        last_way = way;
    }
}

TEST_F(FollowCameraTest, GoesInFrontOfAHeroWhoLooksRoundACorner) {
    hero->models.pose = heap_new<PoseObject>();
    start_camera();
    controller().state = HeroState::at_wall;
    controller().scratch<HeroWallState>().peek_side = HeroWallState::first_side;
    const Vec3 start = eye();
    // His state has just changed, and the camera has to set out for the other side of him without
    // being there in one step.
    step({0, 0, 0});
    EXPECT_LT(distance(eye(), start), 150) << "leaps";
    for (int i = 0; i < 60; ++i) {
        step({0, 0, 0});
    }
    EXPECT_GT(eye().z, 150);
}

TEST_F(FollowCameraTest, ShowsAnObjectBeyondTheHeroWithoutShaking) {
    start_camera();
    const auto opponent = heap_new<NamedObject>();
    opponent->frame = scene_frame_create(GuestText("opponent"), 0, sizeof(SceneFrame));
    // Both worlds of the frame get the same place, so that it makes no difference which of them is
    // read.
    opponent->frame->worlds[0].translation() = opponent->frame->worlds[1].translation() = {800, 0, 0};
    *camera_goal_object = opponent;
    *camera_goal_distance = 400;
    *camera_goal_is_active = true;
    Vec3 before{};
    for (int i = 0; i < 400; ++i) {
        before = eye();
        step({0, 0, 0});
    }
    // The object is at x = 800, so the camera belongs on the other side of him, where both are in
    // view.
    EXPECT_LT(eye().x, -300);
    EXPECT_LT(distance(eye(), before), 0.1);

    add_block({-900, -200, -3000}, {-600, 3000, 3000});
    Vec3 place{0, 0, 0};
    // He walks to -564, only 36 from the wall's face at -600. The distance of 400 no longer fits
    // behind him, so the camera must find another place and keep it as he walks along the wall.
    while (place.x > -560) {
        step(place -= {6, 0, 0});
    }
    for (int i = 0; i < 200; ++i) {
        before = eye();
        step(place += {0, 0, 6});
        ASSERT_LT(distance(eye(), before), 20) << "leaps along a wall, after " << i << " steps";
    }
}

// Backing to the wall sets the flag for blocked space behind. While an object is shown the flag
// still has to be renewed, or it would stay set when he is nearly 700 from the wall.
TEST_F(FollowCameraTest, LetsTheHeroWalkTowardsItWhileItShowsAnObject) {
    add_block({-3000, -200, -900}, {3000, 3000, -700});
    start_camera();
    for (f32 z = 0; z > -670; z -= 7) {
        step({0, 0, z});
    }
    ASSERT_TRUE(*space_behind_is_blocked);
    *camera_goal_object = heap_new<NamedObject>();
    (*camera_goal_object)->frame = scene_frame_create(GuestText("opponent"), 0, sizeof(SceneFrame));
    *camera_goal_is_active = true;
    for (f32 z = -670; z < 0; z += 7) {
        step({300, 0, z});
    }
    EXPECT_FALSE(*space_behind_is_blocked) << "who is far from all walls by now";
}

// The second speed starts where the first ended, so he comes to a sudden stop. The last hundred
// steps have to be even in both cases, with the view slightly downwards.
TEST_F(FollowCameraTest, IsCalmBehindAFlyingHero) {
    start_camera();
    controller().state = HeroState::flying;
    controller().flight.flags = FlightRecord::flies_freely;
    for (const f32 speed : {12.0f, 0.0f}) {
        Vec3 place = scene_frame_world(hero->frame).translation(), before{}, last_way{};
        for (int i = 0; i < 400; ++i) {
            step(place += {0, 0, speed});
            const Vec3 way = eye() - before;
            if (i > 300) {
                EXPECT_LT(distance(way, last_way), 0.1) << "shakes at speed " << speed;
            }
            before = eye();
            last_way = way;
        }
        EXPECT_LT(scene_frame_world(*view_camera).axis(2).y, -0.05) << "he hides what lies ahead";
    }
}

// He rises 4 a step to 1196 along a wall that is much higher, and the camera has to rise with him.
TEST_F(FollowCameraTest, GoesUpAWallWithTheHero) {
    add_block({-1000, -1000, 70}, {1000, 9000, 400});
    start_camera();
    controller().state = HeroState::riding;
    for (int i = 0; i < 300; ++i) {
        step({0, 4.0f * static_cast<f32>(i), 0});
    }
    EXPECT_NEAR(eye().y, 1200, 200);
}

// Placing must start from the hero and not from where the camera was, or a small difference would
// add up over the six calls.
TEST_F(FollowCameraTest, KeepsItsDistanceHoweverOftenItIsPlaced) {
    start_camera();
    for (int i = 0; i < 6; ++i) {
        follow_camera_place(true);
    }
    EXPECT_NEAR(distance(camera_position->xyz(), camera_anchor->xyz()), 300, 20);
}

// The wall reaches only to y = 60, but it stands between him and the usual place 300 behind him.
// The camera has to start on his side of it.
TEST_F(FollowCameraTest, DoesNotStartBehindALowWall) {
    add_block({-1000, -1000, -70}, {1000, 60, -50});
    start_camera();
    EXPECT_GT(eye().z, -50);
}

TEST_F(FollowCameraTest, LooksUpToWhatTheHeroAimsAt) {
    start_camera();
    const GuestLocal<NamedObject> target;
    *focus_object = target.ptr();
    *view_tilts_to_focus = true;
    engine_config->height = 480;
    constexpr Vec3 high{0, 900, 600};
    const auto marker = [&] {
        const Vec3 seen = untransform(high, scene_frame_world(*view_camera));
        // The point is turned into a row of a screen 480 high: 240 is its middle and rows count
        // downwards. A larger value therefore means that the view has tilted further up.
        return 240 * (1 - seen.y * (*view_camera)->y_scale / seen.z);
    };
    const f32 before = marker();
    for (int i = 0; i < 90; ++i) {
        if (i % 3 == 0) {  // pictures may be rare
            *focus_marker_screen_y = marker();
        }
        step({0, 0, 0});
    }
    const f32 after = marker();
    EXPECT_GT(after, before + 50);
    step({0, 0, 0});
    EXPECT_NEAR(marker(), after, 1) << "shakes";
}

// The expected profile shows that the room's 9 is not an index into the table: it leads to the
// third entry.
TEST_F(FollowCameraTest, ChoosesItsDistance) {
    start_camera();
    room->camera_profile = 9;
    camera_distance_select_profile();
    EXPECT_EQ(*current_camera_profile, camera_profiles + 2);

    *zoom_value = 2;
    *distance_blend = 1;
    camera_position->xyz() = camera_anchor->xyz() + Vec3{600, 0, 0};  // half way from 300 to 900
    camera_distance_blend_lower_to_anchor();
    // The blend fell from 1 to the share that fits the real distance: (600 - 300) / (900 - 300) =
    // 0.5.
    EXPECT_FLOAT_EQ(*distance_blend, 0.5f);
    EXPECT_FLOAT_EQ(camera_distance_offset().distance, 600);
    *game_clock = *blend_fall_time + 3;
    camera_distance_blend_raise();
    // Exactly 3 after the fall the blend still waits. A little later it rises, by 0.01 a call.
    EXPECT_FLOAT_EQ(*distance_blend, 0.5f);
    *game_clock += 0.1f;
    camera_distance_blend_raise();
    EXPECT_FLOAT_EQ(*distance_blend, 0.51f);
    *blend_fall_time = *game_clock + 100;  // of the level before
    // A fall time ahead of the clock must not hold the blend for another 100, so it goes on
    // rising.
    camera_distance_blend_raise();
    EXPECT_FLOAT_EQ(*distance_blend, 0.52f);
}

// Starting the camera turns the type's paths into rows, so they have to be in place before it. Of
// the two names only one gives a row, and "cam" reaches it below in spite of the other case and
// the longer name.
TEST_F(FollowCameraTest, TakesThePathsOfTheLevel) {
    const auto type = heap_new<ObjectTypeDef>();
    const auto paths = type->paths = heap_new<TypePath>(2);
    const GuestText other("way"), name("CAM_gate");
    paths[0].name = other;
    paths[1].name = name;
    paths[1].path = {2, heap_new<Vec4>(2), false, {}};
    paths[1].path.points[0] = {0, 500, 2000, 1};
    paths[1].path.points[1] = {400, 500, 2000, 1};
    type->path_count = 2;
    (*root_object)->definition = type;
    start_camera();
    ASSERT_EQ(*scripted_camera_row_count, 1u);
    scripted_camera_table_set_range(GuestText("cam"), 700, 100);

    for (int i = 1; i <= 250; ++i) {
        step({0, 0, 7.0f * static_cast<f32>(i)});
    }
    EXPECT_TRUE(*scripted_point_in_use);
    EXPECT_LT(distance(eye(), {0, 500, 2000}), 100);

    // Wherever a path leads, the camera can keep its distance from the hero on it.
    scripted_camera_table_set_keep_distance(GuestText("cam"), 1);
    scripted_camera_table_set_minimum(GuestText("cam"), 500);
    const Vec4 ends[][2] = {{{0, 300, 1750, 1}, {1000, 300, 1750, 1}}, {{0, 300, 1750, 1}, {0, 300, 2750, 1}}};
    for (const auto& [start, end] : ends) {
        // The points are handed over in reverse, so that the end close to him comes last. The row
        // reads them from the path itself, and the new ones count without another start.
        paths[1].path.points[0] = end;
        paths[1].path.points[1] = start;
        scripted_camera_table_place_point({0, 0, 1750});
        // The near end is 300 straight above him. Going 400 along the path gives a distance of
        // 500, as in a triangle with sides 300, 400 and 500.
        EXPECT_NEAR(distance(scripted_camera_point->xyz(), {0, 0, 1750}), 500, 10);
    }

    scripted_camera_table_set_enabled(GuestText("cam"), 0);
    step({0, 0, 1750});
    EXPECT_FALSE(*scripted_point_in_use);
}

TEST_F(FollowCameraTest, PlaysShotsOneAfterTheOther) {
    start_camera();
    const auto path = heap_new<TypePath>();
    path->path = {2, heap_new<Vec4>(2), false, {}};
    path->path.points[0] = {0, 100, 1000, 1};
    path->path.points[1] = {100, 100, 1000, 1};
    shot_camera_queue_shot(path, hero, hero, 1, 1);
    shot_camera_set_zoom(1, 3, 0.5f);
    shot_camera_queue_shot(path, hero, hero, 1, 1);
    // The second shot was given no zoom of its own and begins with 3, where the zoom of the first
    // one ends.
    EXPECT_EQ(camera_shots[1].zoom_from, 3);
    step({0, 0, 0});
    EXPECT_EQ(*camera_mode, CameraMode::timed_shot);
    EXPECT_LT(distance(eye(), {0, 100, 1000}), 5);
    EXPECT_LT(scene_frame_world(*view_camera).axis(2).z, -0.9f);
    // Over a distance of about 1000, 0.03 to the side is some 30 units.
    EXPECT_NEAR(scene_frame_world(*view_camera).axis(2).x, 0.03, 1e-3) << "looks half his width past the hero";

    *game_clock += 1.5f;
    step({0, 0, 0});
    // The shots last 1 each, so after 1.5 the first is over and this step takes it off the queue.
    EXPECT_EQ(*camera_shot_count, 1u);
    EXPECT_EQ(shot_camera_is_running(), 1u);
    *game_clock += 1.5f;
    EXPECT_EQ(shot_camera_is_running(), 0u);
    shot_camera_queue_shot(nullptr, hero, hero, 1, 0);
    for (int i = 0; i < 30; ++i) {
        shot_camera_queue_shot(path, hero, hero, 1, 0);
    }
    // After 31 requests the queue holds 20, so it refuses more without writing past its end.
    EXPECT_EQ(*camera_shot_count, 20u);

    camera_manager_request_mode(CameraMode::follow);
    step({0, 0, 0});
    // Asking for the follow mode empties the queue as well, or the waiting shots would take the
    // camera back.
    EXPECT_EQ(*camera_shot_count, 0u);
    EXPECT_LT(eye().z, -150);

    *cutscene_is_running = true;  // until it ends, the camera does not begin with shots
    shot_camera_queue_shot(path, hero, hero, 1, 1);
    script_camera_shots_end();
    *cutscene_is_running = false;
    step({0, 0, 0});
    EXPECT_EQ(*camera_mode, CameraMode::follow);
}

TEST_F(FollowCameraTest, ShowsWhatTheHeroSees) {
    start_camera();
    InputControl& look = (*active_pad)->controls[*look_start_control];
    look.value = 1;
    for (int i = 0; i < 11; ++i) {
        step({0, 0, 0});
    }
    ASSERT_EQ(*camera_mode, CameraMode::look_around);
    EXPECT_TRUE(hero->frame->is(SceneFrame::hidden));
    EXPECT_NEAR(eye().y, 60 * 1.8, 0.1);
    EXPECT_NEAR(eye().z, 0, 0.1);
    // The position is moved aside while he looks around, so that coming back has to choose a new
    // view. Its direction must be the same in the present and the previous world, because a
    // picture between the two would show one in the middle.
    camera_position->x = 100;
    look.value = 0;
    step({0, 0, 0});
    step({0, 0, 0});
    EXPECT_EQ(*camera_mode, CameraMode::follow);
    EXPECT_EQ(distance(scene_frame_world(*view_camera).axis(2), (*view_camera)->previous_world().axis(2)), 0)
        << "no picture looks past him";
    EXPECT_FALSE(hero->frame->is(SceneFrame::hidden));
}

/// Also when the player sees through the hero's eyes while a lift carries him, and when a script turns the view.
TEST_F(FollowCameraTest, IsWithTheHeroAtOnce) {
    start_camera();
    InputControl& look = (*active_pad)->controls[*look_start_control];
    look.value = 1;
    // He rises by 890 while the camera is in his eyes. If it went back to where it had stood
    // before, it would be far below him.
    for (int height = 0; height < 900; height += 10) {
        step({0, static_cast<f32>(height), 0});
    }
    ASSERT_EQ(*camera_mode, CameraMode::look_around);
    look.value = 0;
    step({0, 900, 0});
    step({0, 900, 0});
    EXPECT_LT(distance(eye(), {0, 900, 0}), 500);

    const Ptr<SceneFrame> yard = scene_frame_create(GuestText("yard"), 0, sizeof(SceneFrame));
    // The view hangs in another frame now. The next step has to bring it back to the room's frame,
    // and both worlds must agree so that no picture shows the change.
    scene_frame_change_parent(*view_camera, yard);
    const auto bounds = heap_new<VolumeDef>();
    bounds->half_extents = {1000, 1000, 1000};
    camera_bounds_start(bounds, 1, 500);
    step({0, 900, 0});
    EXPECT_GT(eye().y, 1300);
    EXPECT_EQ(distance(eye(), (*view_camera)->previous_world().translation()), 0) << "no picture comes from half way";
    EXPECT_EQ((*view_camera)->parent_link()->frame, room->frame);
}

TEST_F(FollowCameraTest, ShowsTheHeroWhenHeIsBroughtBack) {
    start_camera();
    (*active_pad)->controls[*look_start_control].value = 1;
    for (int i = 0; i < 11; ++i) {
        step({0, 0, 0});
    }
    ASSERT_TRUE(hero->frame->is(SceneFrame::hidden));
    room->is_ready = true;
    *knock_down_state = KnockDownState::moved;
    // No camera step follows the call, so it has to show him itself even though the look control
    // is still held.
    hero_knock_down_update();
    EXPECT_EQ(*knock_down_state, KnockDownState::none);
    EXPECT_FALSE(hero->frame->is(SceneFrame::hidden)) << "a hidden one gets no events";
}

}  // namespace
