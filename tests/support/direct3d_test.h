// A test that draws as the title does, and looks at what reaches the renderer.
#pragma once

#include <algorithm>

#include "hle/d3d8/device.h"
#include "nv2a/texture_formats.h"
#include "support/guest_test.h"
#include "support/recording_renderer.h"

// Creates a device through the title's own entry points, with a renderer behind it that records
// draws. A test changes state with set_stage and set_render, then calls draw and inspects the
// state that arrived.
class Direct3DTest : public GuestTest {
  protected:
    static constexpr u32 width = 640, height = 480;

    void SetUp() override {
        GuestTest::SetUp();
        auto recorder = std::make_unique<RecordingRenderer>();
        // The device takes ownership in the next line, so this plain pointer is good only while
        // that backend stays in place.
        renderer = recorder.get();
        d3d::g_device.backend = std::move(recorder);
        Ptr<void> device;
        const hle::PresentationParameters parameters{
            .width = width,
            .height = height,
            .format = nv2a::format_a8r8g8b8,
            .buffer_count = 1,
            .has_depth = 1,
            .depth_format = nv2a::format_d24s8,
        };
        ASSERT_EQ(hle::d3d_create_device(0, 1, 0, 0x40, parameters, device), 0);
        ASSERT_TRUE(device);
        hle::d3d_set_vertex_shader(position_and_colour);
    }

    void TearDown() override { end_drawing(); }

    /// Draws a triangle with the title's current states; returns what the renderer got.
    const gpu::State& draw() {
        const GuestLocal<std::array<u8, 3 * 64>> vertices;
        hle::d3d_draw_vertices_from_memory(5, 3, vertices.ptr(), 64);
        // Refers into the renderer's list; copy it if it must outlast another draw.
        return renderer->draws.back().state;
    }

    static void set_stage(u32 stage, hle::StageState state, u32 value) {
        // The states of all stages lie in one array, stage after stage: state 3 of stage 2 is at
        // twice stage_state_count plus 3.
        hle::d3d_stage_states[stage * hle::stage_state_count + state] = value;
    }
    static void set_render(hle::RenderState state, u32 value) { hle::d3d_render_states[state] = value; }

    static constexpr u32 position_and_colour = 0x42;
    RecordingRenderer* renderer = nullptr;
};
