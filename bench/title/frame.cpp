// What a frame of the game runs most: matrices, the heap and the scene, each beside the same work in plain C++.
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <random>

#include "start_title.h"
#include "title/maths/matrix.h"
#include "title/scene/scene_frame_placement.h"

using namespace title;

namespace {

// Times matrix products, point transforms, the heap and a tree of scene frames, where the
// products, the heap and the tree have a plain counterpart doing like work. Results are fed back
// into the next round or handed to DoNotOptimize, so that the work is not dropped. This matrix
// serves as the common operand: its rows (0.8, 0.6) have length 1, so repeated products do not
// blow up the rotation.
const Mat4 turn{{{0.8f, 0.6f, 0, 0}, {-0.6f, 0.8f, 0, 0}, {0, 0, 1, 0}, {1, 2, 3, 1}}};

void MatrixProduct(benchmark::State& state) {
    Mat4 a = identity;
    for (auto _ : state) {
        a = a * turn;
        benchmark::DoNotOptimize(a);
    }
}
BENCHMARK(MatrixProduct);

void MatrixProductInPlainLoops(benchmark::State& state) {
    f32 a[4][4] = {{1}, {0, 1}, {0, 0, 1}, {0, 0, 0, 1}};
    const auto& b = reinterpret_cast<const f32(&)[4][4]>(turn);
    for (auto _ : state) {
        f32 out[4][4];
        for (int i = 0; i < 4; ++i) {
            for (int j = 0; j < 4; ++j) {
                // Needs its own output: written straight into a, the new a[i][0] would spoil the
                // sums for the rest of the row.
                out[i][j] = a[i][0] * b[0][j] + a[i][1] * b[1][j] + a[i][2] * b[2][j] + a[i][3] * b[3][j];
            }
        }
        std::memcpy(a, out, sizeof(a));
        benchmark::DoNotOptimize(a);
    }
}
BENCHMARK(MatrixProductInPlainLoops);

void PointTransform(benchmark::State& state) {
    Vec3 point{1, 2, 3};
    for (auto _ : state) {
        point = transform(point, turn);
        benchmark::DoNotOptimize(point);
    }
}
BENCHMARK(PointTransform);

/// Frees a random block and allocates another, with 20,000 alive.
template <class Allocate, class Free>
void churn(benchmark::State& state, const Allocate& allocate, const Free& free) {
    // A fixed seed, so that runs can be compared.
    std::mt19937 random(1);
    // Seven sizes in eight lie from 16 to 215 bytes, the eighth from 16 to 4015.
    const auto size = [&] { return 16 + random() % (random() % 8 ? 200 : 4000); };
    std::vector<decltype(allocate(1))> blocks(20'000);
    for (auto& block : blocks) {
        block = allocate(size());
    }
    for (auto _ : state) {
        // A reference, so that the new block takes the slot of the freed one and the number alive
        // stays the same.
        auto& block = blocks[random() % blocks.size()];
        free(block);
        block = allocate(size());
    }
    for (auto& block : blocks) {
        free(block);
    }
}

void HeapWith20000Blocks(benchmark::State& state) {
    start_title();
    churn(
        state, [](u32 size) { return heap_allocate_uncleared(size); }, heap_free);
}
BENCHMARK(HeapWith20000Blocks);

void MallocWith20000Blocks(benchmark::State& state) {
    churn(
        state, [](u32 size) { return std::malloc(size); }, std::free);
}
BENCHMARK(MallocWith20000Blocks);

/// A tree of 2,000 frames, each with five children, whose root moves in every frame of the game.
void SceneOf2000Frames(benchmark::State& state) {
    start_title();
    std::vector<Ptr<SceneFrame>> frames;
    for (u32 i = 0; i < 2000; ++i) {
        frames.push_back(scene_frame_create(nullptr, 0, sizeof(SceneFrame)));
        scene_frame_place(frames[i], turn);
        if (i) {
            // Frames 1 to 5 hang on frame 0, 6 to 10 on frame 1. A parent has a lower index than
            // its children, so it already exists here.
            scene_frame_attach(frames[(i - 1) / 5], frames[i], 0);
            scene_frame_set_local_matrix(frames[i], turn);
        }
    }
    for (auto _ : state) {
        ++*frame_stamp;
        scene_frame_place(frames[0], turn);
        for (const Ptr<SceneFrame> frame : frames) {
            Mat4 world = scene_frame_world(frame);
            benchmark::DoNotOptimize(world);
        }
    }
    for (const Ptr<SceneFrame> frame : frames) {
        scene_frame_destroy(frame);
    }
}
BENCHMARK(SceneOf2000Frames);

/// The same products in a plain array, two for each frame.
void SceneOf2000FramesInAnArray(benchmark::State& state) {
    std::vector<Mat4> now(2000, turn), before(2000, turn);
    for (auto _ : state) {
        // The root keeps its matrix. Parents come first, so each product uses a parent from this
        // round: frame 7 takes frame 1.
        for (u32 i = 1; i < 2000; ++i) {
            before[i] = turn * before[(i - 1) / 5];
            now[i] = turn * now[(i - 1) / 5];
        }
        benchmark::DoNotOptimize(now.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(SceneOf2000FramesInAnArray);

}  // namespace
