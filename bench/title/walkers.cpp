// Actors that walk over a level's grid: a frame of a hundred, and the search for a way.
#include <benchmark/benchmark.h>

#include <random>

#include "start_title.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_transform.h"
#include "title/maths/scalar_math.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/path_grid.h"
#include "title/navigation/path_grid_search.h"
#include "title/navigation/walker_motion_block.h"
#include "title/navigation/walker_movement.h"
#include "title/navigation/walker_path_search.h"
#include "title/navigation/walker_placement.h"
#include "title/navigation/walker_record.h"
#include "title/navigation/walker_table.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

using namespace title;

namespace {

// Measures three things: a frame of a hundred walkers, one walker's search for a way, and a path
// across a whole path grid. The first two share make_grid and make_walkers, and hold their walkers
// in a small struct whose set_off gives them a new goal. Each benchmark starts the title anew and
// builds its data before the timed loop. The random numbers come from generators with the default
// seed, so walls and goals are drawn in the same order on each run.
void start_walkers() {
    start_title();
    math_set_up();
}

/// A grid of 256 x 256 cells with a wall in every tenth.
Ptr<NavGrid> make_grid() {
    constexpr s32 size = 256;
    const auto grid = heap_new<NavGrid>();
    grid->columns = grid->rows = size;
    grid->cell_size = 20;
    grid->placement = identity;
    grid->cells = heap_new<u8>(size * size);
    std::minstd_rand random;
    for (u8& cell : items(grid->cells, size * size)) {
        // A remainder of 0, about one draw in ten, makes a wall.
        cell = random() % 10 ? NavGrid::open : 0;
    }
    return grid;
}

struct Walker {
    Ptr<WalkerRecord> record;
    Vec3 position;
    f32 heading;

    // Sends the walker to a new goal. The window is centred on the present position and rebuilt
    // before the search, and the heading is set last, once there is a way to follow.
    void set_off(const Vec3& goal) {
        walker_set_window_centre(record, position);
        walker_set_grid_position(record, position);
        walker_rebuild_window(record, 0);
        walker_path_near_point(record, goal, 1000);
        walker_motion_set_heading(record, 60, *frame_duration, 10, 1e9f, nullptr);
    }
};

std::vector<Walker> make_walkers(Ptr<NavGrid> grid, u32 count) {
    const Ptr<WalkerTable> table = walker_table_create();
    grid->obstacles = heap_new<GridObstacle>(count);
    std::vector<Walker> walkers;
    for (u32 i = 0; i < count; ++i) {
        const auto actor = heap_new<ActorRecord>();
        actor->frame = heap_new<SceneFrame>();
        actor->volume.half_extents = {5, 20, 5};
        // Rows of ten, 100 units or five cells apart: walker 37 stands at x = 700, z = 300.
        const Vec3 position{static_cast<f32>(i % 10) * 100, 0, static_cast<f32>(i / 10) * 100};
        // The cell may have been drawn as a wall, in which the walker would start.
        grid->cells[nav_grid_get_cell_index(grid, position)] = NavGrid::open;
        walkers.push_back({walker_table_add(table, 25, grid, actor), position, 0});
        walkers.back().record->checks = WalkerRecord::stops_at_actors;
        // Obstacle i belongs to walker i; the benchmark below relies on this order when it moves
        // them.
        grid->obstacles[i] = {.object = actor, .value = 1, .position = position};
        ++grid->obstacle_count;
    }
    return walkers;
}

void FrameOf100Walkers(benchmark::State& state) {
    start_walkers();
    const Ptr<NavGrid> grid = make_grid();
    std::vector<Walker> walkers = make_walkers(grid, 100);
    std::minstd_rand random;
    // From -200 to 199, for x and z alike.
    const auto aside = [&] { return static_cast<f32>(random() % 400) - 200; };
    for (auto _ : state) {
        for (std::size_t i = 0; i < walkers.size(); ++i) {
            Walker& walker = walkers[i];
            const u32 result = walker_movement_update(walker.record, walker.position, walker.heading, 0);
            if (result == WalkerRecord::blocked) {
                const Vec3& away = walker.record->push_direction;
                walker.heading = static_cast<f32>(actor_heading_from_direction(away.x, away.z));
            }
            // This includes the blocked ones, which have just been turned, so walkers that stop
            // get a new goal at once and the load goes on.
            if (result != WalkerRecord::moving) {
                walker.set_off(walker.position + Vec3{aside(), 0, aside()});
            }
            // Moves the obstacle along with its walker, before the next one is updated on the same
            // grid.
            grid->obstacles[static_cast<std::ptrdiff_t>(i)].position = walker.position;
        }
    }
}
BENCHMARK(FrameOf100Walkers)->Unit(benchmark::kMicrosecond);

void WayOverTheWindowOfAWalker(benchmark::State& state) {
    start_walkers();
    Walker walker = make_walkers(make_grid(), 1).front();
    for (auto _ : state) {
        walker.set_off({220, 0, 220});
    }
}
BENCHMARK(WayOverTheWindowOfAWalker)->Unit(benchmark::kMicrosecond);

void WayOver255x255Cells(benchmark::State& state) {
    start_walkers();
    constexpr u32 size = 255, count = size * size;
    const Ptr<PathGrid> grid = path_grid_create(size);
    const auto path = heap_new<s32>(count);
    for (auto _ : state) {
        // Search results would otherwise stay in the cells, so each pass begins with the same
        // fresh grid.
        std::ranges::fill(items(grid->cells, count), PathCell{0xFFFF, PathCell::open | 1, 0});
        path_grid_fill_four_way(grid, 0, 0);
        // The goal is cell 65,024, the corner opposite to 0, where the filling began.
        const s32 length = path_grid_find_path(grid, count - 1, path, 0xFFFF);
        benchmark::DoNotOptimize(path_grid_shorten_path(grid, path, length));
    }
}
BENCHMARK(WayOver255x255Cells)->Unit(benchmark::kMicrosecond);

}  // namespace
