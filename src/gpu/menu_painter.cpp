// Dear ImGui gives lists of triangles, each with a texture; ours always take the one with the letters.
#include "gpu/menu_painter.h"

#include <imgui.h>

#include <cstdio>

#include "gpu/hash.h"
#include "gpu/pipelines.h"

namespace gpu {
namespace {

// Draws the menus' triangles over a finished target in a single pipeline, with the font atlas as
// the one texture. The vertex shader turns pixel positions into clip space, and the pixel shader
// multiplies the corner's alpha by the atlas value; plain shapes work too, because Dear ImGui
// points them at a white spot of the atlas. Each draw first lets prepare make or renew the
// pipeline and the letters, then copies each list into scratch memory and issues its commands with
// their own scissor.
constexpr std::string_view shaders = R"(
struct Corner {
    float4 position : SV_Position;
    float2 place : TEXCOORD0;
    float4 colour : COLOR0;
};
cbuffer Size : register(b0) { float2 size; };
Corner corner(float2 position : POSITION, float2 place : TEXCOORD0, float4 colour : COLOR0) {
    Corner corner;
    corner.position = float4(position / size * float2(2, -2) + float2(-1, 1), 0, 1);
    corner.place = place;
    corner.colour = colour;
    return corner;
}

Texture2D letters : register(t0);
SamplerState smooth : register(s0);
float4 pixel(Corner corner) : SV_Target {
    return corner.colour * float4(1, 1, 1, letters.Sample(smooth, corner.place).r);
}
)";

// Order and types follow the parameters of the shader's corner function. The offsets come from
// ImDrawVert itself, and so does the stride in draw, so both follow a change of that struct.
constexpr graphics::VertexElement elements[] = {
    {graphics::Semantic::position, graphics::VertexFormat::float2, 0, offsetof(ImDrawVert, pos)},
    {graphics::Semantic::texcoord, graphics::VertexFormat::float2, 0, offsetof(ImDrawVert, uv)},
    {graphics::Semantic::colour, graphics::VertexFormat::byte4, 0, offsetof(ImDrawVert, col)},
};

}  // namespace

void MenuPainter::draw(graphics::Texture& target, const ImDrawData& shapes) {
    const graphics::TextureOptions& options = graphics::texture_options(target);
    // The pipeline is made for one colour format, so prepare has to know the target's before
    // anything is bound.
    if (!prepare(options.format) || !graphics::set_targets(commands_, {&target})) {
        return;
    }
    graphics::set_pipeline(commands_, *pipeline_);
    graphics::set_primitive(commands_, graphics::Primitive::triangles);
    graphics::set_raster(commands_, {});
    graphics::set_depth_stencil(commands_, {});
    graphics::set_texture(commands_, 0, letters_.get());
    graphics::set_sampler(commands_, 0, {});
    // The shader divides positions by the first two values. On a target 1280 wide, x = 0 lands at
    // -1, 640 at 0 and 1280 at 1; y runs the other way, as clip space points up. The other two
    // stay 0 and are not read.
    const std::array<f32, 4> size{static_cast<f32>(options.width), static_cast<f32>(options.height)};
    graphics::set_constants(commands_, graphics::Stage::vertex, 0, size);

    for (int i = 0; i < shapes.CmdListsCount; ++i) {
        const ImDrawList* const list = shapes.CmdLists[i];
        const u32 vertex_bytes = static_cast<u32>(list->VtxBuffer.size_in_bytes());
        const u32 index_bytes = static_cast<u32>(list->IdxBuffer.size_in_bytes());
        const graphics::Slice vertices = graphics::scratch(commands_, vertex_bytes);
        const graphics::Slice indices = graphics::scratch(commands_, index_bytes);
        // Without scratch memory the remaining lists are left out, but what has been recorded up
        // to here stays in the commands.
        if (!vertices.buffer || !indices.buffer) {
            return;
        }
        std::memcpy(vertices.data, list->VtxBuffer.Data, vertex_bytes);
        std::memcpy(indices.data, list->IdxBuffer.Data, index_bytes);
        graphics::set_vertices(commands_, 0, vertices.buffer, vertices.offset, sizeof(ImDrawVert));
        graphics::set_indices(commands_, indices.buffer, indices.offset);
        for (const ImDrawCmd& command : list->CmdBuffer) {
            // ClipRect holds two corners, while the scissor takes a corner and a size. On
            // 1280x720, a rectangle from (-10, 20) to (300, 900) becomes left 0, top 20, width
            // 300, height 700.
            const s32 left = std::max(0, static_cast<s32>(command.ClipRect.x));
            const s32 top = std::max(0, static_cast<s32>(command.ClipRect.y));
            const s32 right = std::min(static_cast<s32>(options.width), static_cast<s32>(command.ClipRect.z));
            const s32 bottom = std::min(static_cast<s32>(options.height), static_cast<s32>(command.ClipRect.w));
            // Drops rectangles that lie outside the target or are empty. Their differences could
            // be negative and would become huge once cast to unsigned.
            if (left < right && top < bottom && command.ElemCount) {
                graphics::set_scissor(commands_,
                                      {left, top, static_cast<u32>(right - left), static_cast<u32>(bottom - top)});
                // Both offsets count from the start of this list, which fits because its own
                // slices were bound just above.
                graphics::draw_indexed(commands_, command.ElemCount, command.IdxOffset,
                                       static_cast<s32>(command.VtxOffset));
            }
        }
    }
}

/// Makes what is missing; false when the card cannot do it.
bool MenuPainter::prepare(graphics::Format format) {
    if (format_ != format) {
        const auto shader = [this](graphics::Stage stage, const char* entry) {
            // Both stages share one text, so the stage serves as the hash's seed and gives each
            // its own name in the cache.
            return cached_shader(device_, stage, hash_of(shaders.data(), shaders.size(), static_cast<u64>(stage)),
                                 shaders, entry);
        };
        const auto vertex = shader(graphics::Stage::vertex, "corner");
        const auto pixel = shader(graphics::Stage::pixel, "pixel");
        // An alpha of 0.25 mixes a quarter of the menu's colour with three quarters of the
        // picture. The target's own alpha is kept as it was.
        constexpr graphics::Blend over{.on = true,
                                       .source = graphics::Factor::source_alpha,
                                       .target = graphics::Factor::one_minus_source_alpha,
                                       .source_alpha = graphics::Factor::zero,
                                       .target_alpha = graphics::Factor::one};
        pipeline_ = vertex && pixel ? graphics::pipeline_create(device_, {.vertex = vertex.get(),
                                                                          .pixel = pixel.get(),
                                                                          .elements = elements,
                                                                          .blend = over,
                                                                          .colour = format})
                                    : nullptr;
        // Remembered even after a failure, so the warning appears once and not with each frame;
        // another attempt comes only with another format.
        format_ = format;
        if (!pipeline_) {
            std::fprintf(stderr, "[KDLX] warning: the menus cannot be drawn: %s\n",
                         graphics::last_error().text.c_str());
        }
    }
    ImGuiIO& io = ImGui::GetIO();
    // ImGui's user pointer doubles as a mark that the letters are up to date: while it is null,
    // they are fetched again. If the texture cannot be made it stays null, and the next draw tries
    // once more.
    if (!letters_ || !io.BackendRendererUserData) {  // they come in another size
        u8* pixels;
        int width, height;
        // One byte for each texel, as the r8 texture needs it. The memory belongs to ImGui's atlas
        // and is not freed here.
        io.Fonts->GetTexDataAsAlpha8(&pixels, &width, &height);
        letters_ = graphics::texture_create(
            device_,
            {.format = graphics::Format::r8, .width = static_cast<u32>(width), .height = static_cast<u32>(height)});
        if (letters_) {
            graphics::texture_update(commands_, *letters_, {}, {}, pixels);
        }
        io.BackendRendererUserData = letters_.get();
    }
    return pipeline_ && letters_;
}

}  // namespace gpu
