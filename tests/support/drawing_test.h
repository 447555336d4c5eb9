// A test of title code that draws. What reaches the renderer is noted.
#pragma once

#include "hle/d3d8/device.h"
#include "nv2a/texture_formats.h"
#include "support/heap_test.h"
#include "support/recording_renderer.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_device.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/scene/scene_draw_list.h"
#include "title/system/engine_config.h"

/// `Base` is HeapTest, or a test that has more.
template <class Base>
class DrawingTestOn : public Base {
  protected:
    static constexpr u32 screen_width = 640, screen_height = 480, vertex_capacity = 600;

    /// Also keeps the vertices of the title's batches: those in the world with their places there, sprites as the
    /// camera sees them.
    struct Recorder : RecordingRenderer {
        std::vector<title::BatchVertex> vertices;
        std::vector<title::SpriteVertex> sprites;

        void draw(const gpu::State& state, const gpu::DrawCall& call) override {
            // Comes first, so that sprites, which return early below, are noted as draws too.
            RecordingRenderer::draw(state, call);
            // The renderer is given a host pointer; this turns it back into the guest address from
            // which the title's vertex types can be read.
            const Ptr<void> data{gpu::contiguous_address(state.vertices->data)};
            // Only the stride tells sprites from batch vertices, so the two types must differ in
            // size.
            if (state.vertices->stride == sizeof(title::SpriteVertex)) {
                const auto drawn = items(data.as<title::SpriteVertex>() + call.first, call.count);
                sprites.insert(sprites.end(), drawn.begin(), drawn.end());
                return;
            }
            // Each vertex is a copy, so moving it into the world leaves the title's own buffer as
            // it was.
            for (title::BatchVertex vertex : items(data.as<title::BatchVertex>() + call.first, call.count)) {
                // Kinds before screen_points hold places relative to the world transform of this
                // draw, which must be applied now, before the title sets another. The order of the
                // PrimitiveKind values matters here.
                if (*title::batch_kind < title::PrimitiveKind::screen_points) {
                    vertex.position = transform(vertex.position, *title::world_transform);
                }
                vertices.push_back(vertex);
            }
        }
    };

    void SetUp() override {
        Base::SetUp();
        auto recorder = std::make_unique<Recorder>();
        // Kept before ownership moves to the device, so that tests can still read the noted
        // vertices.
        renderer = recorder.get();
        d3d::g_device.backend = std::move(recorder);
        title::engine_config->width = screen_width;
        title::engine_config->height = screen_height;
        title::engine_config->batch_capacity = vertex_capacity;
        // Reads the engine configuration, so the sizes are set first, and the device is created
        // from the result.
        title::render_device_fill_parameters(title::engine_config);
        ASSERT_EQ(hle::d3d_create_device(0, 1, 0, 0, *title::presentation_parameters, *title::d3d_device), 0);
        title::primitive_batch_create();
        title::draw_list_allocate(100);
        title::render_set_world(identity);
    }

    void TearDown() override {
        // Drawing ends while what Base has set up still exists.
        end_drawing();
        Base::TearDown();
    }

    Recorder* renderer = nullptr;
};

using DrawingTest = DrawingTestOn<HeapTest>;
