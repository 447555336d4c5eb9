// A renderer that draws nothing and remembers what it was asked for.
#pragma once

#include <vector>

#include "gpu/backend.h"
#include "hle/d3d8/device.h"

// Takes the place of a drawing backend and files each request under its kind, in order of arrival.
// Draws, clears, copies, scene ends and frames go into separate vectors, so only scene_ends tells
// how one kind lies between another, by counting draws. A test reads the vectors before
// end_drawing, which lets go of the device's backend.
class RecordingRenderer : public gpu::Backend {
  public:
    struct Draw {
        gpu::State state;
        gpu::DrawCall call;
    };
    struct Clear {
        gpu::ClearValues values;
        std::vector<gpu::Rect> rects;
    };
    struct Copy {
        gpu::Surface source, destination;
        std::vector<gpu::Rect> rects;
        std::vector<gpu::Point> points;
    };
    std::vector<Draw> draws;
    std::vector<Clear> clears;
    std::vector<Copy> copies;
    struct SceneEnd {
        std::size_t draws;  // before
        gpu::Rect part;
    };
    std::vector<SceneEnd> scene_ends;
    std::vector<gpu::Surface> frames;
    std::vector<u32> synced;  // data addresses
    std::vector<u32> waited;  // headers of resources
    // Only the latest ramp is kept; it is all zeros until one is set.
    gpu::GammaRamp gamma{};

    bool init(u32, u32) override { return true; }
    void clear(const gpu::State&, const gpu::ClearValues& values, std::span<const gpu::Rect> rects) override {
        // The spans are views of the caller's memory, so the rectangles are copied to outlast the
        // call.
        clears.push_back({values, {rects.begin(), rects.end()}});
    }
    void draw(const gpu::State& state, const gpu::DrawCall& call) override { draws.push_back({state, call}); }
    void copy(const gpu::Surface& source, const gpu::Surface& destination, std::span<const gpu::Rect> rects,
              std::span<const gpu::Point> points) override {
        copies.push_back({source, destination, {rects.begin(), rects.end()}, {points.begin(), points.end()}});
    }
    // With three draws, an end, two more draws and an end, the counts are 3 and 5, so the second
    // scene has draws 3 and 4.
    void end_scene(const gpu::Surface&, const gpu::Rect& part) override { scene_ends.push_back({draws.size(), part}); }
    void present(const gpu::Surface& surface) override { frames.push_back(surface); }
    void sync(u32 data) override { synced.push_back(data); }
    void flush() override {}
    void set_gamma(const gpu::GammaRamp& ramp) override { gamma = ramp; }
    void wait_for_resource(u32 header) override { waited.push_back(header); }
};

/// Ends the renderer, and unbinds what a test has drawn with.
inline void end_drawing() {
    // Bindings are undone through the device's calls while it still has a backend, which goes
    // last.
    for (u32 i = 0; i < nv2a::texture_stages; ++i) {
        hle::d3d_set_texture(i, nullptr);
        hle::d3d_set_palette(i, nullptr);
    }
    hle::d3d_set_stream_source(0, nullptr, 0);
    hle::d3d_set_pixel_shader(0);
    d3d::g_device.shader_constants = {};
    d3d::g_device.backend.reset();
}
