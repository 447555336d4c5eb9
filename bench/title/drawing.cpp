// What the title's thread spends on drawing, with a renderer that only takes note, as the one on its own thread does.
#include <benchmark/benchmark.h>

#include "hle/d3d8/device.h"
#include "start_title.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_device.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/system/engine_config.h"
#include "title/system/heap.h"
#include "title/system/shared_values.h"

using namespace title;

namespace {

class SilentRenderer : public gpu::Backend {
    bool Init(u32, u32) override { return true; }
    void Clear(const gpu::State&, const gpu::ClearValues&, std::span<const gpu::Rect>) override {}
    void Draw(const gpu::State&, const gpu::DrawCall&) override {}
    void Copy(const gpu::Surface&, const gpu::Surface&, std::span<const gpu::Rect>,
              std::span<const gpu::Point>) override {}
    void Present(const gpu::Surface&) override {}
    void Sync(u32) override {}
    void Flush() override {}
    void SetGamma(const gpu::GammaRamp&) override {}
};

void start_drawing() {
    start_title();
    static const bool started = [] {
        d3d::g_device.backend = std::make_unique<SilentRenderer>();
        engine_config->width = 640;
        engine_config->height = 480;
        engine_config->batch_capacity = 6000;
        sprite_batch_acquire();
        const bool is_ready = render_device_create(engine_config);
        render_set_view(nullptr, identity);
        *guest::host<f32>(shared_number_204480.address) = 10'000;  // farther away no sprite is drawn
        return is_ready;
    }();
    benchmark::DoNotOptimize(started);
}

/// 5,000 sprites in ten lists, as effects have them. The argument: SpriteFlags.
void FrameOf5000Sprites(benchmark::State& state) {
    start_drawing();
    constexpr u32 list_count = 10, sprite_count = 500;
    const Ptr<EffectVertex> sprites = heap_new<EffectVertex>(sprite_count);
    for (u32 i = 0; i < sprite_count; ++i) {
        const f32 depth = static_cast<f32>(1 + i * 7919 % sprite_count);
        sprites[i] = {{1, 2, depth}, 0xFFFFFFFF, {0, 0}, {1, 1}, 1, 1, i % 32};
    }
    const Ptr<BufferRecord> list = buffer_record_create(sprite_count);
    for (auto _ : state) {
        for (u32 i = 0; i < list_count; ++i) {
            render_set_world(identity);
            sprite_batch_draw_standard(list, sprites, static_cast<u32>(state.range(0)));
        }
        sprite_batch_swap();
    }
    buffer_record_destroy(list);
    heap_free(sprites);
}
BENCHMARK(FrameOf5000Sprites)->Arg(0)->Arg(SpriteFlags::sorted)->Unit(benchmark::kMicrosecond);

/// The vertices of 1,000 glyphs, in runs of 20.
void FrameOf1000ScreenRectangles(benchmark::State& state) {
    start_drawing();
    for (auto _ : state) {
        for (int run = 0; run < 50; ++run) {
            const PrimitiveRun text(PrimitiveKinds::screen_triangles);
            for (int i = 0; i < 20; ++i) {
                const BatchVertex corner{{1, 2, 1}, 0xFFFFFFFF, {0, 0}};
                text.add_quad(corner, corner, corner, corner);
            }
        }
        primitive_batch_swap();
    }
}
BENCHMARK(FrameOf1000ScreenRectangles)->Unit(benchmark::kMicrosecond);

}  // namespace
