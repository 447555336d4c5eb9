// Starts the title's drawing for a benchmark, with a renderer that does nothing.
#pragma once

#include "hle/d3d8/device.h"
#include "start_title.h"
#include "title/drawing/render_device.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/system/engine_config.h"

// Lets the title's drawing code run without a picture, so that a benchmark measures the title's
// work and not a renderer's. The class takes the backend's calls and does nothing, except that
// init reports success. start_drawing starts the title first, then puts the class behind the
// device, and only then creates the title's render device.
class SilentRenderer : public gpu::Backend {
    bool init(u32, u32) override { return true; }
    void clear(const gpu::State&, const gpu::ClearValues&, std::span<const gpu::Rect>) override {}
    void draw(const gpu::State&, const gpu::DrawCall&) override {}
    void copy(const gpu::Surface&, const gpu::Surface&, std::span<const gpu::Rect>,
              std::span<const gpu::Point>) override {}
    void present(const gpu::Surface&) override {}
    void sync(u32) override {}
    void flush() override {}
    void set_gamma(const gpu::GammaRamp&) override {}
};

inline void start_drawing() {
    using namespace title;
    start_title();
    // Drops what an earlier benchmark left in the global device. This has to come before the
    // backend is set, or it would drop that too.
    d3d::g_device = {};
    d3d::g_device.backend = std::make_unique<SilentRenderer>();
    engine_config->width = 640;
    engine_config->height = 480;
    engine_config->batch_capacity = 6000;
    sprite_batch_acquire();
    render_device_create(engine_config);
    render_set_view(nullptr, identity);
    *guest::host<f32>(farthest_sprite.address) = 10'000;  // farther away no sprite is drawn
}
