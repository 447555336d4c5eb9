// What a frame of 3,000 draws with 300 changes of state costs the title's thread, from its Direct3D calls to the render
// thread.
#include <benchmark/benchmark.h>

#include <bit>

#include "hle/d3d8/device.h"
#include "nv2a/texture_formats.h"

namespace {

using namespace hle;

// Measures the title thread's share of a frame: Direct3D calls update the device's state, and each
// draw passes it to a threaded backend that ends in a Looker, which draws nothing. Every tenth
// draw first goes through change_states, and every draw sets a new world matrix. Presenting and
// waiting for the fence happen while the timer is paused, so neither drawing nor waiting for it
// counts.
constexpr u32 draws = 3000, draws_per_state = 10, textures = 100;

class Looker : public gpu::Backend {
  public:
    bool init(u32, u32) override { return true; }
    void clear(const gpu::State&, const gpu::ClearValues&, std::span<const gpu::Rect>) override {}
    void draw(const gpu::State& state, const gpu::DrawCall& call) override {
        benchmark::DoNotOptimize(state.textures.stamp() + state.object_constants.stamp() + call.indices[0]);
    }
    void copy(const gpu::Surface&, const gpu::Surface&, std::span<const gpu::Rect>,
              std::span<const gpu::Point>) override {}
    void present(const gpu::Surface&) override {}
    void sync(u32) override {}
    void flush() override {}
    void set_gamma(const gpu::GammaRamp&) override {}
};

/// What the title does for another material.
void change_states(u32 number, Ptr<TextureHeader> texture) {
    d3d_set_texture(0, texture);
    d3d_set_simple_render_state(0x40304, number % 2);  // blending
    d3d_set_simple_render_state(0x4035C, number % 2);  // depth is written
    // Written straight into the array of stage states, without a call. The values run 4, 5, 6;
    // together with the switches by number % 2, the combination repeats after six changes.
    d3d_stage_states[stage_colour_operation] = 4 + number % 3;
    d3d_set_material({.diffuse = {1, 1, 1, 1}, .power = static_cast<f32>(number)});
}

void DrawingAFrame(benchmark::State& benchmark_state) {
    guest::memory_create();
    g_esp = 0x3F0'0000;
    // Installed before the device is created, so that the calls from there on meet this backend.
    d3d::g_device.backend = gpu::create_threaded_backend(std::make_unique<Looker>());
    Ptr<void> device;
    d3d_create_device(0, 1, 0, 0, {.width = 640, .height = 480, .format = nv2a::format_a8r8g8b8}, device);
    std::vector<Ptr<TextureHeader>> created;
    for (u32 i = 0; i < textures; ++i) {
        created.push_back(d3d_texture_create(16, 16, 1, 1, 0, nv2a::format_a8r8g8b8, 3));
    }
    // Room for 1000 vertices of 36 bytes: 12 for position, 12 for normal, 4 for colour and 8 for
    // texture coordinates. The stride and the vertex format below must agree with this.
    const Ptr<GraphicsResource> buffer = d3d_vertex_buffer_create(1000 * 36);
    d3d_set_stream_source(0, buffer, 36);
    d3d_set_vertex_shader(0x152);  // position, normal, colour, one texture
    d3d_enable_light(0, 1);
    const GuestLocal<std::array<u16, 60>> indices;

    u32 frame = 0;
    for (auto _ : benchmark_state) {
        ++frame;
        for (u32 i = 0; i < draws; ++i) {
            if (i % draws_per_state == 0) {
                // Divides first, then wraps: draw 1000 is change 100 and takes texture 0 again.
                change_states(i / draws_per_state, created[i / draws_per_state % textures]);
            }
            Mat4 world = identity;
            // The frame number shifts every object, so no matrix equals that of the same draw in
            // the frame before.
            world.rows[3].x = static_cast<f32>(i + frame);
            d3d_set_transform(transform_world, world);
            d3d_draw_indexed_vertices(5, 60, indices.ptr().as<u16>());
        }
        benchmark_state.PauseTiming();
        d3d::g_device.backend->present({});
        // Lets the render thread finish the frame, so that its backlog does not slow the next one.
        d3d_fence_wait(d3d_fence_insert());
        benchmark_state.ResumeTiming();
    }
    // Inverted, the rate becomes the time of a single draw.
    benchmark_state.counters["draw"] =
        benchmark::Counter(draws, benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
    // The textures are released while the backend still exists; the global backend is dropped
    // last.
    for (const Ptr<TextureHeader> texture : created) {
        d3d_resource_release(texture);
    }
    d3d::g_device.backend.reset();
}
BENCHMARK(DrawingAFrame)->Unit(benchmark::kMicrosecond)->UseRealTime()->Iterations(300);

}  // namespace
