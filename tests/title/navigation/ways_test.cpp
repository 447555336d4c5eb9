// Ways over a grid of cells, and smooth ways for what cannot turn on the spot.
#include <cmath>
#include <limits>
#include <random>

#include "support/heap_test.h"
#include "title/navigation/path_grid.h"
#include "title/navigation/path_grid_search.h"
#include "title/navigation/turn_and_run_segment.h"
#include "title/navigation/turning_circle_route.h"

using namespace title;

namespace {

// Checks two kinds of ways: cell paths over a grid with costs, and smooth ways that begin in a
// given direction. The grid test fills costs outward from one cell, then reads paths back from
// those costs and shortens them, so each call builds on what the one before left in the grid or
// the path buffer. The other tests plan a way from a request and evaluate it at fractions from 0
// to 1. The generator keeps its default seed, so a failing round comes back under the same number
// on the next run.
class WaysTest : public HeapTest {
  protected:
    f32 number(f32 begin, f32 end) { return std::uniform_real_distribution<f32>(begin, end)(random); }
    Vec2 point(f32 size) { return {number(-size, size), number(-size, size)}; }
    Vec2 direction() {
        const f32 angle = number(0, 6.28f);
        return {std::cos(angle), std::sin(angle)};
    }

    std::minstd_rand random;
};

TEST_F(WaysTest, TakesTheCheapestWayOverTheGrid) {
    // # is a wall, 4 a cell that costs 4. The only free way into the right column leads around the wall.
    const std::string_view map =
        "..#.."
        "..4.."
        "..#.."
        "..#.#"
        ".....";
    // The call writes the size back: 4 comes out as 5, which must match the map, since a cell's
    // index is row * 5 + column.
    u8 size = 4;
    const Ptr<PathGrid> grid = path_grid_create_centred(size);
    ASSERT_EQ(size, 5);
    for (u32 i = 0; i < map.size(); ++i) {
        // Cost starts at 0xFFFF and stays there for cells the fill cannot enter. A wall lacks the
        // open bit, so its whole second value is 0.
        grid->cells[i] = {0xFFFF, static_cast<u8>(map[i] == '#' ? 0 : PathCell::open | (map[i] == '4' ? 4 : 1)), 0};
    }
    EXPECT_FALSE(path_grid_fill_four_way(grid, 2, 0)) << "begins in a wall";
    EXPECT_FALSE(path_grid_fill_four_way(grid, 0, 5)) << "begins outside";
    ASSERT_TRUE(path_grid_fill_four_way(grid, 0, 0));
    // Two steps of 1 lead to cell 6 and the gap itself costs 4, which makes 6. Two more free cells
    // bring cell 9 to 8.
    EXPECT_EQ(grid->cells[7].cost, 6);
    EXPECT_EQ(grid->cells[9].cost, 8);
    // Four steps down the left column and four along the bottom row make 8. Through the gap it
    // would be 6 + 5 = 11.
    EXPECT_EQ(grid->cells[24].cost, 8);
    EXPECT_EQ(grid->cells[2].cost, 0xFFFF);

    const Ptr<s32> path = heap_new<s32>(300);
    // The result counts both ends, so 8 steps give 9 entries, and a buffer of 8 is refused below.
    EXPECT_EQ(path_grid_find_path(grid, 24, path, 300), 9);
    EXPECT_EQ(path[0], 0);
    EXPECT_EQ(path[8], 24);
    EXPECT_EQ(path_grid_find_path(grid, 24, path, 8), 0) << "no room";
    EXPECT_EQ(path_grid_find_path(grid, 2, path, 300), 0);
    EXPECT_EQ(path_grid_find_path(grid, 25, path, 300), 0) << "outside";
    // The path is found again so that shortening starts from a complete one, whatever the refused
    // calls left in the buffer.
    path_grid_find_path(grid, 24, path, 300);
    EXPECT_EQ(path_grid_shorten_path(grid, path, 9), 3);
    EXPECT_EQ(path[1], 21) << "as far as the line is clear";
    EXPECT_EQ(path_grid_shorten_path(grid, path, 0), 0);
    EXPECT_FALSE(path_grid_line_is_clear(grid, 10, 13));
    path_grid_release(grid);
}

TEST_F(WaysTest, RunsAndTurnsWithoutABreak) {
    const GuestLocal<TurnAndRunSegment> segment;
    const GuestLocal<TurningCircleRoute> route;
    for (int i = 0; i < 2000; ++i) {
        // Every fifth round puts the end within 3 of the start on each axis, where the turning
        // circles are large compared with the distance.
        const Vec2 start = point(100), end = point(i % 5 ? 100 : 3) + (i % 5 ? Vec2{} : start);
        const Vec2 first = direction(), last = direction();
        const f32 radius = number(0, 40);
        // Evaluates a way at 0 and then in 50 equal steps. No step may be longer than its share of
        // the length, which reveals jumps where one piece meets the next. Only the route promises
        // a direction at its end, hence the flag.
        const auto check = [&](const auto& evaluate, auto& way, bool turns_at_end) {
            PoseFrame pose{};
            evaluate(way, 0, pose);
            EXPECT_LT(distance(pose.position, start), 0.05) << i;
            EXPECT_GT(dot(pose.direction, first), 0.99) << i;
            for (int step = 1; step <= 50; ++step) {
                const Vec2 before = pose.position;
                evaluate(way, static_cast<f32>(step) / 50, pose);
                ASSERT_LT(distance(pose.position, before), way.length / 50 + 0.05f) << i;
            }
            EXPECT_LT(distance(pose.position, end), 0.05) << i;
            EXPECT_TRUE(!turns_at_end || dot(pose.direction, last) > 0.99) << i;
        };
        TurningCircleRequest whole{start, end, first, last, radius};
        turning_circle_route_plan(*route, whole);
        check(turning_circle_route_evaluate, *route, true);
        // The segment is tried only when the ends lie apart, while the route has to cope with ends
        // that nearly meet.
        if (distance(start, end) > 0.5) {
            TurnAndRunRequest request{start, end, radius, first};
            turn_and_run_segment_build_fitted(*segment, request);
            check(turn_and_run_segment_evaluate, *segment, false);
        }
    }
}

TEST_F(WaysTest, PlansATurnForWhatCannotTurnAtAll) {
    const GuestLocal<TurnAndRunSegment> segment;
    TurnAndRunRequest request{{0, 0}, {10, 0}, std::numeric_limits<f32>::infinity(), {0, 1}};
    turn_and_run_segment_build_fitted(*segment, request);
    // The request is changed in place. Starting at a right angle to the goal, a circle of radius r
    // reaches 2r towards it, so a goal 10 away lies outside the circle only if r is below 5.
    EXPECT_LT(request.turn_radius, 5);
    EXPECT_GE(segment->length, 10);

    const GuestLocal<TurningCircleRoute> route;
    TurningCircleRequest whole{{0, 0}, {10, 0}, {0, 1}, {0, 1}, std::numeric_limits<f32>::infinity()};
    turning_circle_route_plan(*route, whole);
    EXPECT_GE(route->length, 10);

    whole = {{0, 0}, {500, 0}, {0, 1}, {0, 1}, 10};
    turning_circle_route_build_line(*route, whole);
    EXPECT_EQ(route->length, 500);
    turning_circle_route_build_blend(*route, whole);
    EXPECT_EQ(route->length, 100) << "the game's own code finds the same number for every blended route";

    // Neighbouring floats lie 2 apart at this size, so adding less than 1 changes nothing. Start
    // and end coincide, and the test passes if the call returns at all.
    constexpr f32 far_out = 3e7f;  // here a step of the nudge is lost in rounding
    request = {{far_out, far_out}, {far_out, far_out}, 10, {0, 1}};
    turn_and_run_segment_build_fitted(*segment, request);  // comes back
}

}  // namespace
