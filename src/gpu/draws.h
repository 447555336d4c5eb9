// Turns the title's draws into draws of the graphics device.
#pragma once

#include <vector>

#include "gpu/backend.h"
#include "gpu/pipelines.h"
#include "gpu/render_targets.h"

namespace gpu {

class Draws {
  public:
    Draws(graphics::Device& device, graphics::Commands& commands, Painter& painter, RenderTargets& targets,
          TextureStore& textures)
        : commands_(commands), painter_(painter), targets_(targets), textures_(textures), pipelines_(device) {}

    void draw(const State& state, const DrawCall& call);
    void clear(const State& state, const ClearValues& values, std::span<const Rect> rects);

    /// To be called when others have used the commands.
    void forget_states() {
        passed_on_ = {};
        uploaded_ = {};
    }

  private:
    static constexpr u64 nothing = ~u64{0};  // no part of a state has this stamp

    /// Stamps of the parts of the state that the commands have.
    struct PassedOn {
        u64 targets = nothing, tests = nothing, textures = nothing, texture_kinds = nothing;
        u64 object_constants = nothing, vertex_constants = nothing, light_constants = nothing;
        u64 pixel_constants = nothing;
        bool scaled_points = false;
    };
    /// Stamps of what the pipeline was chosen by.
    struct PipelineParts {
        u64 pixel = nothing, vertex = nothing, vertices = nothing, tests = nothing, targets = nothing;
        graphics::Shape shape = graphics::Shape::triangles;
        bool operator==(const PipelineParts&) const = default;
    };
    /// Vertices of the title's buffer that the card has.
    struct Uploaded {
        u64 vertices = nothing;  // stamp
        u32 first = 0, count = 0;
        u32 place = 0;  // of the first, counted in vertices
    };

    f32 left_of(const Targets& targets) const;
    bool pass_on_targets(const State& state);
    bool pass_on_pipeline(const State& state, graphics::Shape shape);
    void pass_on_tests(const State& state);
    void pass_on_textures(const State& state);
    graphics::Texture* image_of(const Texture& texture);
    void pass_on_constants(const State& state, graphics::Shape shape);
    bool upload_vertices(const State& state, const DrawCall& call, u32 first, u32 count);
    bool draw_indexed(const DrawCall& call, s32 base_vertex);
    template <class Function>
    bool for_each_area(Function draw);

    graphics::Commands& commands_;
    Painter& painter_;
    RenderTargets& targets_;
    TextureStore& textures_;
    Pipelines pipelines_;

    PassedOn passed_on_;
    RenderTarget *colour_ = nullptr, *depth_ = nullptr;
    std::vector<graphics::Rect> areas_;  // that the scissors let through
    PipelineParts pipeline_parts_;
    PipelineKey pipeline_key_;
    const graphics::Pipeline* pipeline_ = nullptr;
    Uploaded uploaded_;
    bool has_complained_ = false;
};

}  // namespace gpu
