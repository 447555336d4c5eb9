// What a frame asks of the objects of a level: names, events, and where actors may walk.
#include <benchmark/benchmark.h>
#include <string>

#include "start_title.h"
#include "title/level_files/level_object_loader.h"
#include "title/navigation/nav_window.h"
#include "title/navigation/path_grid.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame_placement.h"

using namespace title;

namespace {

void FindOneOf2000Objects(benchmark::State& state) {
    start_title();
    constexpr u32 count = 2000, name_size = 16;
    *named_object_count = count;
    for (u32 i = 0; i < count; ++i) {
        named_objects[i] = heap_new<NamedObject>();
        // The longest name, room49.lamp1999, has 15 characters, which leaves one byte for the
        // terminator. The copy below writes none, so that byte has to come zeroed from heap_new.
        named_objects[i]->name = heap_new<char>(name_size);
        ("room" + std::to_string(i % 50) + ".lamp" + std::to_string(i)).copy(named_objects[i]->name.get(), name_size);
    }
    u32 i = 0;
    for (auto _ : state) {
        // 7 and 300 have no common factor, so all 300 names come up before one repeats.
        i = (i + 7) % 300;  // as many as scripts speak of
        benchmark::DoNotOptimize(named_object_find(named_objects[i]->name));
    }
}
BENCHMARK(FindOneOf2000Objects);

/// The greatest window, with 20 obstacles that stand around its owner. The argument: whether they move.
void WindowWith20Obstacles(benchmark::State& state) {
    start_title();
    constexpr s32 size = 64;
    const auto grid = heap_new<NavGrid>();
    grid->columns = grid->rows = size;
    grid->cell_size = 1;
    grid->placement = identity;
    grid->cells = heap_new<u8>(size * size);
    std::ranges::fill(items(grid->cells, size * size), u8{NavGrid::open});
    for (int i = 0; i < 20; ++i) {
        const auto object = heap_new<NamedObject>();
        object->flags = NamedObject::placed;
        object->volume.half_extents = {1, 1, 1};
        object->frame = scene_frame_create(GuestText("obstacle"), *plain_node_type, sizeof(SceneFrame));
        // Obstacle i stands at x = i - 10, and as 7 and 20 share no factor, each z from -10 to 9
        // occurs once too: obstacle 3 is at (-7, 0, -9).
        scene_frame_move(object->frame, {static_cast<f32>(i - 10), 0, static_cast<f32>(i * 7 % 20 - 10)});
        nav_grid_add_obstacle(grid, object, 0);
    }
    const auto window = heap_new<NavWindow>();
    window->grid = grid;
    window->size = 25;
    window->cells = heap_new<PathGrid>();
    window->cells->cells = heap_new<PathCell>(25 * 25);
    for (auto _ : state) {
        // With argument 0 the range is empty and every obstacle stays put.
        for (GridObstacle& obstacle : items(grid->obstacles, state.range(0) ? grid->obstacle_count : 0)) {
            // Mirrors the obstacle through the origin, so obstacle 3 swaps between (-7, 0, -9) and
            // (7, 0, 9). Obstacle 10 is on the origin and stays there.
            scene_frame_move(obstacle.object->frame, -scene_frame_world(obstacle.object->frame).translation());
        }
        nav_window_refresh(*window, {32, 32});
    }
}
BENCHMARK(WindowWith20Obstacles)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
