// What keeps models alive and on the ground, each beside the same work in plain C++ over arrays.
#include <benchmark/benchmark.h>

#include <random>

#include "start_title.h"
#include "title/collision/collision_segment.h"
#include "title/collision/collision_tree_build.h"
#include "title/system/heap.h"

using namespace title;

namespace {

/// Starts the title with the numbers that these functions read from the game's image.
void start_models() {
    start_title();
    constexpr std::pair<u32, f32> numbers[] = {
        {0x1FABC8, 0.01f}, {0x203D4C, 1e10f}, {0x205B5C, 0.999f}, {0x20AFF8, 1e-6f}, {0x20FEAC, 0.000095873799f}};
    for (const auto& [address, number] : numbers) {
        *Ptr<f32>{address} = number;
    }
}

/// A hilly landscape of 30,000 triangles, and segments that fall on it.
struct Landscape {
    static constexpr u32 size = 122;

    std::vector<Vec3> vertices;
    std::vector<CollisionTriangle> triangles;
    std::vector<std::pair<Vec3, Vec3>> segments;

    Landscape() {
        for (u32 z = 0; z <= size; ++z) {
            for (u32 x = 0; x <= size; ++x) {
                const f32 height = 5 * std::sin(x * 0.3f) * std::cos(z * 0.2f);
                vertices.push_back({static_cast<f32>(x), height, static_cast<f32>(z)});
            }
        }
        for (u32 z = 0; z < size; ++z) {
            for (u32 x = 0; x < size; ++x) {
                const auto corner = [&](u32 right, u32 up) {
                    return static_cast<u16>((z + up) * (size + 1) + x + right);
                };
                triangles.push_back({{corner(0, 0), corner(0, 1), corner(1, 0)}, 0});
                triangles.push_back({{corner(1, 0), corner(0, 1), corner(1, 1)}, 0});
            }
        }
        std::mt19937 random(1);
        std::uniform_real_distribution<f32> place(0, size);
        for (int i = 0; i < 1000; ++i) {
            const Vec3 start{place(random), 20, place(random)};
            segments.push_back({start, start + Vec3{place(random) / 10, -40, place(random) / 10}});
        }
    }
};

void SegmentThrough30000Triangles(benchmark::State& state) {
    start_models();
    const Landscape landscape;
    const auto count = static_cast<u32>(landscape.triangles.size());
    const auto vertices = heap_new<CollisionSourceVertex>(static_cast<u32>(landscape.vertices.size()));
    for (std::size_t i = 0; i < landscape.vertices.size(); ++i) {
        vertices[i].position = landscape.vertices[i];
    }
    const auto triangles = heap_new<CollisionTriangle>(count);
    std::ranges::copy(landscape.triangles, triangles.get());
    const auto tree = collision_tree_build(count, triangles, static_cast<u32>(landscape.vertices.size()), vertices);
    std::size_t next = 0;
    for (auto _ : state) {
        auto [start, end] = landscape.segments[next++ % landscape.segments.size()];
        Vec3 point;
        benchmark::DoNotOptimize(collision_segment_walk_nearest(start, end, tree, tree->root, point, nullptr, nullptr));
    }
}
BENCHMARK(SegmentThrough30000Triangles);

void SegmentThrough30000TrianglesInAnArray(benchmark::State& state) {
    const Landscape landscape;
    std::size_t next = 0;
    for (auto _ : state) {
        auto [start, end] = landscape.segments[next++ % landscape.segments.size()];
        for (const auto& [corners, surface] : landscape.triangles) {
            collision_segment_hits_triangle(start, landscape.vertices[corners[0]], landscape.vertices[corners[1]], end,
                                            landscape.vertices[corners[2]], &end, nullptr);
        }
        benchmark::DoNotOptimize(end);
    }
}
BENCHMARK(SegmentThrough30000TrianglesInAnArray);

}  // namespace
