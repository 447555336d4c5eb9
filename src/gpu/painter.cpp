// One triangle that is larger than the target carries every effect.
#include "gpu/painter.h"

#include <cstdio>
#include <string>

#include "gpu/hash.h"
#include "gpu/pipelines.h"

namespace gpu {
namespace {

// Draws pixel-shader effects with three vertices that the vertex shader makes itself, so no vertex
// buffer is needed. paint() asks pipeline() for the effect's pipeline, sets the states and draws;
// copy() is paint() with one of the two copy effects below and the part's place as constants.
// Pipelines are kept by a hash of effect text, target format, samples and blend, and share one
// vertex shader. The HLSL pieces here are put before an effect's text, which is how it can use
// Corner, source0 or smooth without declaring them.
constexpr std::string_view corner_hlsl = R"(
struct Corner {
    float4 position : SV_Position;
    float2 place : TEXCOORD0;
};
)";

// Vertices 0, 1 and 2 get the places (0,0), (2,0) and (0,2), thus the positions (-1,1), (3,1) and
// (-1,-3). The visible square from -1 to 1 lies inside that triangle, and place runs from 0 to 1
// over it.
constexpr std::string_view vertex_hlsl = R"(
Corner main(uint index : SV_VertexID) {
    Corner corner;
    corner.place = float2(index << 1 & 2, index & 2);
    corner.position = float4(corner.place * float2(2, -2) + float2(-1, 1), 0, 1);
    return corner;
}
)";

// The registers must agree with paint(): t0 to t3 follow the order of Painting::sources, s0 gets
// the linear filter and s1 the point filter.
constexpr std::string_view sources_hlsl = R"(
Texture2D source0 : register(t0);
Texture2D source1 : register(t1);
Texture2D source2 : register(t2);
Texture2D source3 : register(t3);
SamplerState smooth : register(s0);
SamplerState sharp : register(s1);
)";

// A part's edge pixels must not mix with what lies beside the part.
constexpr std::string_view smooth_copy_effect = R"(
cbuffer Part : register(b0) { float2 start, size, first, last; };
float4 pixel(Corner corner) : SV_Target {
    return source0.Sample(smooth, clamp(start + corner.place * size, first, last));
}
)";

// Declares just the first four of the eight floats that copy() passes. No clamp is needed, as a
// point sample takes one texel and mixes nothing.
constexpr std::string_view sharp_copy_effect = R"(
cbuffer Part : register(b0) { float2 start, size; };
float4 pixel(Corner corner) : SV_Target { return source0.Sample(sharp, start + corner.place * size); }
)";

}  // namespace

// The pipeline is sought before a state is touched, so an effect without one returns early. The
// count has risen by then, also for a painting that fails.
bool Painter::paint(const Painting& painting) {
    ++count_;
    const graphics::Pipeline* const effect = pipeline(painting);
    if (!effect || !graphics::set_targets(commands_, {painting.target})) {
        return false;
    }
    graphics::set_pipeline(commands_, *effect);
    // With an empty area neither viewport nor scissor is set here, and what holds after
    // set_targets() stays.
    if (painting.area.width && painting.area.height) {
        const graphics::Rect& area = painting.area;
        graphics::set_viewport(commands_, {static_cast<f32>(area.x), static_cast<f32>(area.y),
                                           static_cast<f32>(area.width), static_cast<f32>(area.height)});
        graphics::set_scissor(commands_, area);
    }
    // Comes after the area because it replaces the area's scissor; the two are not intersected.
    if (painting.scissor.width && painting.scissor.height) {
        graphics::set_scissor(commands_, painting.scissor);
    }
    graphics::set_primitive(commands_, graphics::Primitive::triangles);
    graphics::set_raster(commands_, {});
    graphics::set_depth_stencil(commands_, {});
    // Sets all four slots, with null for unused ones, so that no texture of an earlier draw stays
    // bound there.
    for (u32 i = 0; i < painting.sources.size(); ++i) {
        graphics::set_texture(commands_, i, painting.sources[i]);
    }
    for (u32 i = 0; i < 2; ++i) {
        const auto filter = i == 0 ? graphics::Filter::linear : graphics::Filter::point;
        graphics::set_sampler(commands_, i,
                              {.magnify = filter,
                               .minify = filter,
                               .u = graphics::Wrap::clamp,
                               .v = graphics::Wrap::clamp,
                               .w = graphics::Wrap::clamp});
    }
    if (!painting.constants.empty()) {
        graphics::set_constants(commands_, graphics::Stage::pixel, 0, painting.constants);
    }
    return graphics::draw(commands_, 3);
}

bool Painter::copy(graphics::Texture& target, const graphics::Rect& area, graphics::Texture& source,
                   const graphics::Rect& part, graphics::Filter filter) {
    const graphics::TextureOptions& options = graphics::texture_options(source);
    const f32 width = static_cast<f32>(options.width), height = static_cast<f32>(options.height);
    const f32 left = static_cast<f32>(part.x), top = static_cast<f32>(part.y);
    const f32 columns = static_cast<f32>(part.width), rows = static_cast<f32>(part.height);
    constexpr f32 half = 0.5f;  // the middle of a texel
    // The order is that of the cbuffer in smooth_copy_effect: start, size, first, last. For a part
    // at x 64, 64 wide, in a texture of 256, the x values are 0.25, 0.25, 64.5 / 256 and 127.5 /
    // 256, the middles of the part's outermost texels.
    const std::array<f32, 8> constants{
        left / width,
        top / height,
        columns / width,
        rows / height,
        (left + half) / width,
        (top + half) / height,
        (left + columns - half) / width,
        (top + rows - half) / height,
    };
    return paint({.effect = filter == graphics::Filter::linear ? smooth_copy_effect : sharp_copy_effect,
                  .target = &target,
                  .area = area,
                  .sources = {&source},
                  .constants = std::as_bytes(std::span(constants))});
}

const graphics::Pipeline* Painter::pipeline(const Painting& painting) {
    const graphics::TextureOptions& target = graphics::texture_options(*painting.target);
    // The format takes the low bits of the seed, the samples start at bit 8 (4 samples add 0x400)
    // and the blend's hash at bit 16.
    const u64 key = hash_of(painting.effect.data(), painting.effect.size(),
                            static_cast<u64>(target.format) | target.samples << 8 | hash_of(painting.blend) << 16);
    // The entry exists before the build is tried. If that fails it stays null, and later calls
    // return null at once without building or logging again.
    const auto [place, is_new] = pipelines_.try_emplace(key);
    graphics::Owned<graphics::Pipeline>& made = place->second;
    if (!is_new) {
        return made.get();
    }

    // The hash covers the whole text, so a change to the shared pieces also gives the shader a new
    // key.
    const auto shader = [this](graphics::Stage stage, std::string_view text, const char* entry) {
        std::string whole(corner_hlsl);
        if (stage == graphics::Stage::pixel) {
            whole += sources_hlsl;
        }
        whole += text;
        return cached_shader(device_, stage, hash_of(whole.data(), whole.size(), 0), whole, entry);
    };
    // Built with the first effect and then reused; after a failure the next new effect tries
    // again.
    if (!vertex_shader_) {
        vertex_shader_ = shader(graphics::Stage::vertex, vertex_hlsl, "main");
    }
    const graphics::Owned<graphics::Shader> pixel = shader(graphics::Stage::pixel, painting.effect, "pixel");
    if (vertex_shader_ && pixel) {
        made = graphics::pipeline_create(device_, {.vertex = vertex_shader_.get(),
                                                   .pixel = pixel.get(),
                                                   .blend = painting.blend,
                                                   .colour = target.format,
                                                   .samples = target.samples});
    }
    if (!made) {
        std::fprintf(stderr, "[KDLX] warning: an effect cannot be drawn: %s\n", graphics::last_error().text.c_str());
    }
    return made.get();
}

}  // namespace gpu
