// What a frame of 3,000 draws with 300 changes of state costs the title's thread, until the render thread has it; and
// how fast changed textures are noticed.
#include <benchmark/benchmark.h>

#include "gpu/backend.h"

namespace {

// Measures what a caller pays to hand draws to the threaded backend, and separately how fast
// gpu::hash_of goes through memory. The threaded backend wraps a Looker, so next to nothing is
// spent behind it. Each frame changes state groups through change() and passes the state along
// with every draw; the fence after it is waited for outside the measured time.
constexpr u32 draws = 3000, draws_per_state = 10;

/// Looks at what it gets, and draws nothing.
class Looker : public gpu::Backend {
  public:
    bool init(u32, u32) override { return true; }
    void clear(const gpu::State&, const gpu::ClearValues&, std::span<const gpu::Rect>) override {}
    void draw(const gpu::State& state, const gpu::DrawCall& call) override {
        // Touches the stamps and the first index, so that the state and the indices really have to
        // arrive here.
        benchmark::DoNotOptimize(state.textures.stamp() + state.object_constants.stamp() + call.indices[0]);
    }
    void copy(const gpu::Surface&, const gpu::Surface&, std::span<const gpu::Rect>,
              std::span<const gpu::Point>) override {}
    void present(const gpu::Surface&) override {}
    void sync(u32) override {}
    void flush() override {}
    void set_gamma(const gpu::GammaRamp&) override {}
};

void RecordingAFrame(benchmark::State& benchmark_state) {
    const std::unique_ptr<gpu::Backend> backend = gpu::create_threaded_backend(std::make_unique<Looker>());
    const u16 indices[60]{};
    gpu::State state;
    state.targets.change().colour = {.header = 0x1000, .data = 0x8300'0000};
    // Added to the place of each object, so that a draw never repeats its value from the last
    // frame: draw 5 gets 6, then 7.
    u32 frame = 0;
    for (auto _ : benchmark_state) {
        ++frame;
        for (u32 i = 0; i < draws; ++i) {
            if (i % draws_per_state == 0) {
                const u32 change = i / draws_per_state;
                // Header and data are different for each of the 300 changes, so no two changes in
                // a frame name the same texture.
                state.textures.change()[0].surface = {.header = 0x10'0000 + 32 * change, .data = 0x8000'0000 + change};
                state.vertices.change().buffer = 0x20'0000 + 32 * change;
                state.tests.change().blend = change % 2;
                state.pixel.change().program.texture_modes = 1 + change % 2;
            }
            // Each object stands somewhere else.
            state.object_constants.change().world_view_projection.rows[3].x = static_cast<f32>(i + frame);
            backend->draw(state, {.count = std::size(indices), .indices = indices});
        }
        benchmark_state.PauseTiming();
        backend->present({});
        // Waits until the other thread has caught up, so that the next frame does not start behind
        // a backlog. Paused, because only the handing over is measured.
        backend->wait_for_fence(backend->fence());
        benchmark_state.ResumeTiming();
    }
    // The inverted rate is time per draw: a frame of 1.5 ms shows as 500 ns.
    benchmark_state.counters["draw"] =
        benchmark::Counter(draws, benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}
BENCHMARK(RecordingAFrame)->Unit(benchmark::kMicrosecond)->UseRealTime()->Iterations(300);

void HashingATexture(benchmark::State& benchmark_state) {
    const std::vector<u8> texels(benchmark_state.range(0));
    for (auto _ : benchmark_state) {
        benchmark::DoNotOptimize(gpu::hash_of(texels.data(), texels.size(), 0));
    }
    benchmark_state.SetBytesProcessed(benchmark_state.iterations() * texels.size());
}
// From 64 bytes to 4 MiB, since short and long inputs can differ in speed per byte.
BENCHMARK(HashingATexture)->Arg(64)->Arg(200)->Arg(32 << 10)->Arg(4 << 20);

}  // namespace
