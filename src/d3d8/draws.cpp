// Turns the device's states into those of the graphics device at each draw, and sends the vertices.
#include <algorithm>
#include <bit>
#include <cstring>

#include "d3d8/device.h"
#include "gpu/pipelines.h"
#include "nv2a/combiner_evaluation.h"
#include "nv2a/triangle_lists.h"

namespace d3d8 {
namespace {

/// How a primitive is drawn, and how many vertices so many of them have.
struct Form {
    // Set on the commands at each draw, while `shape` goes into the pipeline's key; strips and
    // lists of the same shape can therefore share a pipeline.
    graphics::Primitive primitive;
    graphics::Shape shape;
    // So many primitives have `each` * primitives + `more` vertices: a strip of 5 triangles has 1
    // * 5 + 2 = 7.
    u32 each, more;
};
// Stands for kinds that `form_of` does not know. Its `each` of 0 makes `vertex_count` return 0,
// which the draws refuse.
constexpr Form none{};

Form form_of(Primitive kind) {
    using graphics::Shape;
    switch (kind) {
        case Primitive::points:
            return {graphics::Primitive::points, Shape::points, 1, 0};
        case Primitive::lines:
            return {graphics::Primitive::lines, Shape::lines, 2, 0};
        case Primitive::line_strip:
            return {graphics::Primitive::line_strip, Shape::lines, 1, 1};
        case Primitive::triangles:
            return {graphics::Primitive::triangles, Shape::triangles, 3, 0};
        case Primitive::triangle_strip:
            return {graphics::Primitive::triangle_strip, Shape::triangles, 1, 2};
        case Primitive::triangle_fan:
            return {graphics::Primitive::triangle_fan, Shape::triangles, 1, 2};
        case Primitive::quads:  // as lists of two triangles
            // The 4 counts the vertices that the caller gives for each quad, not the corners of
            // the two triangles. `draw_indices` makes those later.
            return {graphics::Primitive::triangles, Shape::triangles, 4, 0};
    }
    return none;
}

/// 0 when there is nothing to draw.
u32 vertex_count(Primitive kind, u32 primitives) {
    const Form form = form_of(kind);
    // Made in 64 bits, so that a huge number of primitives cannot wrap round to a small count that
    // passes the later checks. 0x40000000 quads would have 2^32 vertices, one more than a u32
    // holds, and give 0.
    const u64 count = u64{form.each} * primitives + form.more;
    return form.each && primitives && count <= ~0u ? static_cast<u32>(count) : 0;
}

// Declared here because the methods below use them; they are defined in the second unnamed
// namespace, at the end.
nv2a::DrawState draw_state(const std::array<u32, 256>& states);
nv2a::ShadingStates shading_states(const States& states);
nv2a::CombinerSettings combiner_settings(const States& states);
nv2a::TextureKind texture_kind(const Texture* texture);
std::vector<graphics::VertexElement> program_elements(u32 vertex_format);

}  // namespace

// ---- Draws ----

Result Device::draw(Primitive kind, u32 first_vertex, u32 count) {
    // The device holds buffers weakly. Locking gives null once the last owner has let go, and
    // otherwise keeps the buffer alive until the draw has been recorded.
    const std::shared_ptr<Buffer> vertices = vertices_.lock();
    const u32 number = vertex_count(kind, count);
    // The last vertex must end within the buffer: with a stride of 24, 6 vertices from the 10th on
    // need (10 + 6) * 24 = 384 bytes. The sum has 64 bits so that a large `first_vertex` cannot
    // wrap.
    if (!number || !vertices || !stride_ || (u64{first_vertex} + number) * stride_ > vertices->data().size()) {
        return Result::invalid_argument;
    }
    // Bound from its start, since `first_vertex` goes to the draw itself; an offset here as well
    // would count it twice.
    graphics::set_vertices(*commands_, 0, &vertices->buffer(), 0, stride_);
    return draw_vertices(kind, vertices->format(), first_vertex, number);
}

Result Device::draw_indexed(Primitive kind, u32 first_index, u32 count) {
    const std::shared_ptr<Buffer> vertices = vertices_.lock(), indices = indices_.lock();
    // The number of indices here, not of vertices: an indexed list of 2 triangles reads 6 of them.
    const u32 number = vertex_count(kind, count);
    if (!number || !vertices || !indices) {
        return Result::invalid_argument;
    }
    graphics::set_vertices(*commands_, 0, &vertices->buffer(), 0, stride_);
    // The type of the pointer chooses the size of an index, so both sizes go through the same
    // check and the same call.
    const auto draw_part = [&]<class Index>(const Index* all) {
        // Whole indices only; bytes left over at the end do not count.
        const u64 size = indices->data().size() / sizeof(Index);
        // Checked before the span is made, because `draw_indices` reads all of the span on the
        // processor. A range that ends exactly at the end of the buffer is allowed.
        return u64{first_index} + number > size
                   ? Result::invalid_argument
                   : draw_indices(kind, vertices->format(), std::span(all + first_index, number), first_vertex_);
    };
    const u8* const data = indices->data().data();
    // Any format other than the one for four bytes is read as two bytes for each index.
    return indices->format() == index_format_four_bytes ? draw_part(reinterpret_cast<const u32*>(data))
                                                        : draw_part(reinterpret_cast<const u16*>(data));
}

Result Device::draw_from(Primitive kind, u32 count, const void* vertices, u32 stride) {
    const u32 number = vertex_count(kind, count);
    if (!vertices || !stride || !number) {
        return Result::invalid_argument;
    }
    const Result sent = send_vertices(vertices, number, stride);
    // The vertices were copied to the start of their slice, so the first one is 0. The format of
    // the bound buffer matters only when the vertex shader is a handle; a vertex format that was
    // set describes the caller's memory by itself.
    return sent == Result::ok ? draw_vertices(kind, bound_format(), 0, number) : sent;
}

Result Device::draw_indexed_from(Primitive kind, u32 count, const void* indices, graphics::IndexSize size,
                                 const void* vertices, u32 vertex_number, u32 stride) {
    // Counts the indices to read from `indices`. How many vertices are copied is told by
    // `vertex_number` alone.
    const u32 number = vertex_count(kind, count);
    if (!vertices || !indices || !stride || !number) {
        return Result::invalid_argument;
    }
    // Sent before the indices, and a failure ends the call before anything is drawn.
    if (const Result sent = send_vertices(vertices, vertex_number, stride); sent != Result::ok) {
        return sent;
    }
    return size == graphics::IndexSize::four_bytes
               ? draw_indices(kind, bound_format(), std::span(static_cast<const u32*>(indices), number), 0)
               : draw_indices(kind, bound_format(), std::span(static_cast<const u16*>(indices), number), 0);
}

/// Of the vertex buffer: programs do not tell how their vertices lie in memory.
u32 Device::bound_format() const {
    const std::shared_ptr<Buffer> vertices = vertices_.lock();
    // 0 when no buffer is bound or its last owner is gone. `vertex_program` then finds no program,
    // and the fixed function is used.
    return vertices ? vertices->format() : 0;
}

Result Device::send_vertices(const void* vertices, u32 count, u32 stride) {
    // The most that one draw may copy: 4194304 bytes, which is 131072 vertices of 32 bytes.
    constexpr u64 most_bytes = 4 << 20;
    const u64 size = u64{count} * stride;
    // The size is compared in 64 bits before it is narrowed, so the cast loses nothing. Too large
    // a size gives an empty slice and so fails in the same way as scratch memory that cannot be
    // had.
    const graphics::Slice slice =
        size <= most_bytes ? graphics::scratch(*commands_, static_cast<u32>(size)) : graphics::Slice{};
    if (!slice.buffer) {
        return Result::out_of_memory;
    }
    // The card reads this copy, at the slice's offset, and not the caller's memory.
    std::memcpy(slice.data, vertices, size);
    graphics::set_vertices(*commands_, 0, slice.buffer, slice.offset, stride);
    return Result::ok;
}

Result Device::draw_vertices(Primitive kind, u32 buffer_format, u32 first, u32 count) {
    // Quads have no form of their own on the card, so they get the indices 0, 1, 2 and so on and
    // take the indexed way. `first` is then added to each index as the first vertex. This returns
    // before the draw is counted, since `draw_indices` counts it.
    if (kind == Primitive::quads) {
        std::vector<u32> indices(count);
        for (u32 i = 0; i < count; ++i) {
            indices[i] = i;
        }
        return draw_indices<u32>(kind, buffer_format, indices, first);
    }
    ++counts_.draws;
    // The states come first: when they cannot be passed on, nothing is drawn and the graphics
    // device's last result is returned.
    return pass_on_states(kind, buffer_format) && graphics::draw(*commands_, count, first) ? Result::ok : last_result();
}

template <class Index>
Result Device::draw_indices(Primitive kind, u32 buffer_format, std::span<const Index> indices, u32 first_vertex) {
    ++counts_.draws;
    // Indices of both sizes are widened to 32 bits here, so that one kind of index buffer serves
    // all draws.
    std::vector<u32> corners;
    if (kind == Primitive::quads) {
        const u32 count = static_cast<u32>(indices.size());
        corners.resize(nv2a::triangle_list_size(nv2a::Primitive::quads, count));
        // This writes places in the caller's list, not vertices, so they must still be looked up
        // there. With the indices 10, 11, 12, 13, a corner of 2 becomes 12.
        nv2a::triangle_list_make(nv2a::Primitive::quads, count, corners.data());
        std::ranges::transform(corners, corners.begin(), [&](u32 corner) { return indices[corner]; });
    } else {
        corners.assign(indices.begin(), indices.end());
    }
    const u32 size = static_cast<u32>(corners.size() * sizeof(u32));
    const graphics::Slice slice = graphics::scratch(*commands_, size);
    if (!slice.buffer) {
        return Result::out_of_memory;
    }
    std::memcpy(slice.data, corners.data(), size);
    // The slice's offset already leads to the first index, which is why the draw below starts at
    // index 0. `first_vertex` is added to each index by the card, not here.
    graphics::set_indices(*commands_, slice.buffer, slice.offset, graphics::IndexSize::four_bytes);
    return pass_on_states(kind, buffer_format) && graphics::draw_indexed(*commands_, static_cast<u32>(corners.size()),
                                                                         0, static_cast<s32>(first_vertex))
               ? Result::ok
               : last_result();
}

// ---- States ----

bool Device::bind_targets() {
    return graphics::set_targets(*commands_, colour_->target(), depth_->target());
}

bool Device::pass_on_states(Primitive kind, u32 buffer_format) {
    // Asked for first, because this may make a new shader and give the program a new number, which
    // the key below needs.
    const VertexProgram* const program = vertex_program(buffer_format);
    // The subtraction is unsigned, so one comparison tests both ends: 0x10003 gives 3 and is a
    // handle, while the format 0x142 wraps to 0xFFFF0142 and is not. A handle whose program cannot
    // be used still counts as one, and its vertices are then read by the buffer's format.
    const bool is_handle = states_.vertex_shader - first_program_handle < program_handles;
    const u32 vertex_format = is_handle ? buffer_format : states_.vertex_shader;
    constexpr u32 program_results = 0xC2;  // a place and two colours
    const nv2a::DrawState tests = draw_state(states_.render);
    // With a program, the pixel side depends on what the program puts out and not on what lies in
    // the buffer, hence the fixed format.
    const nv2a::Shading shading = shade(program ? program_results : vertex_format, tests);

    const Form form = form_of(kind);
    const graphics::TextureOptions colour = graphics::texture_options(*colour_->target().texture);
    // Whatever is built into a pipeline must be in the key; two draws that differ in something
    // left out would share the wrong one. Constants, textures and samplers are set at each draw
    // instead.
    PipelineKey key{.key = gpu::pipeline_key(tests, form.shape)};
    key.key.pixel = shading.pixel;
    key.key.vertex_format = vertex_format;
    key.key.colour = colour.format;
    key.key.depth = graphics::texture_options(*depth_->target().texture).format;
    key.key.samples = static_cast<u8>(colour.samples);
    if (program) {
        // The number stands for the shader. The fixed function's settings are left as they were,
        // so that changes to lights or matrices do not make more pipelines for a program.
        key.program = program->number;
    } else {
        key.key.vertex = shading.vertex;
        // Vertices that are already transformed are not clipped by depth.
        key.key.depth_clip = !shading.vertex.transformed;
    }
    const graphics::Pipeline* const found = pipeline(key, program);
    // Nothing is bound until there is a pipeline. The targets are bound before the viewport, which
    // `pass_on_fixed_function` sets further down.
    if (!found || !bind_targets()) {
        return false;
    }
    graphics::set_pipeline(*commands_, *found);
    graphics::set_primitive(*commands_, form.primitive);
    graphics::set_raster(*commands_, nv2a::device_raster(tests));
    graphics::set_depth_stencil(*commands_, nv2a::device_depth_stencil(tests));
    graphics::set_constants(*commands_, graphics::Stage::pixel, 0, shading.pixel_constants);
    pass_on_textures();
    if (program) {
        // Scales from pixels to clip space, which is 2 wide: with a width of 640 the factor is
        // 0.003125, so 640 pixels span 2. The height is negative because rows count downwards and
        // clip space upwards. Taken anew at each draw, as the target may have changed.
        program_constants_.surface = {2 / static_cast<f32>(colour_->width()), -2 / static_cast<f32>(colour_->height()),
                                      1, 0};
        graphics::set_constants(*commands_, graphics::Stage::vertex, 0, program_constants_);
    } else {
        pass_on_fixed_function(shading.vertex, vertex_format);
    }
    return true;
}

nv2a::Shading Device::shade(u32 vertex_format, const nv2a::DrawState& tests) const {
    // A local that `asked` points to, so it must live until `shading_from_states` has returned.
    const nv2a::CombinerSettings combiners = combiner_settings(states_);
    nv2a::ShadingStates asked = shading_states(states_);
    asked.vertex_format = vertex_format;
    // Taken from the translated states, where an alpha test that is off has already become a
    // comparison that always passes.
    asked.alpha_compare = tests.alpha_compare;
    asked.alpha_reference = tests.alpha_reference;
    asked.pixel_shader = states_.pixel_shader ? &combiners : nullptr;
    for (u32 i = 0; i < textures_.size(); ++i) {
        // A texture whose last owner is gone locks to null and counts as none, so the shader
        // agrees with what `pass_on_textures` binds.
        asked.stages[i].texture = texture_kind(textures_[i].lock().get());
    }
    return nv2a::shading_from_states(asked);
}

void Device::pass_on_fixed_function(const nv2a::FixedFunctionSettings& settings, u32 vertex_format) {
    if (!settings.transformed) {  // such vertices lie anywhere in the target
        graphics::set_viewport(*commands_, states_.viewport);
    }
    // Gathered anew for each draw from the states as they were set; nothing remembers which of
    // them changed.
    nv2a::FixedFunctionState fixed{
        .world = states_.transforms[transform_world],
        .view = states_.transforms[transform_view],
        .projection = states_.transforms[transform_projection],
        .texture = {},
        .target_width = static_cast<f32>(colour_->width()),
        .target_height = static_cast<f32>(colour_->height()),
        .material = states_.material,
        .ambient = nv2a::rc_unpack(states_.render[render_ambient]),
        .lights = states_.lights,
        .enabled_lights = states_.enabled_lights,
    };
    const nv2a::VertexFormat format = nv2a::vertex_format(vertex_format);
    for (u32 i = 0; i < nv2a::texture_stages; ++i) {
        // Each stage has a transform of its own: stage 1 uses number 16 + 1 = 17. The matrix also
        // depends on where the stage's coordinates come from and on the vertex format.
        fixed.texture[i] =
            nv2a::texture_matrix(states_.transforms[transform_texture0 + i], settings.texcoords[i], format);
    }
    // Slot 0 also holds the constants of vertex programs, so it must be filled again at each draw,
    // whichever way the draw before went.
    graphics::set_constants(*commands_, graphics::Stage::vertex, 0, nv2a::object_constants(fixed));
    graphics::set_constants(*commands_, graphics::Stage::vertex, 1, nv2a::vertex_constants(fixed));
    graphics::set_constants(*commands_, graphics::Stage::vertex, 2, nv2a::light_constants(fixed));
}

void Device::pass_on_textures() {
    for (u32 i = 0; i < textures_.size(); ++i) {
        const std::shared_ptr<Texture> texture = textures_[i].lock();
        const auto& stage = states_.stages[i];
        // Null is passed on too, or the texture of an earlier draw would stay bound to the stage.
        graphics::set_texture(*commands_, i, texture ? &texture->image() : nullptr);
        graphics::set_sampler(*commands_, i,
                              nv2a::sampler_from_states({.address_u = stage[stage_address_u],
                                                         .address_v = stage[stage_address_v],
                                                         .magnify_filter = stage[stage_magnify_filter],
                                                         .minify_filter = stage[stage_minify_filter],
                                                         .level_filter = stage[stage_level_filter],
                                                         .anisotropy = stage[stage_anisotropy]}));
    }
}

const graphics::Pipeline* Device::pipeline(const PipelineKey& key, const VertexProgram* program) {
    // The place is taken before anything is built. If building fails, it stays empty, and later
    // draws with the same key get null at once instead of trying again.
    const auto [place, is_new] = pipelines_.try_emplace(key);
    if (is_new) {
        const auto shader = [&](graphics::Stage stage, const auto& settings, const std::string& text) {
            // The settings determine the text, so their hash is enough to find the shader in the
            // cache.
            return gpu::cached_shader(*device_, stage, gpu::hash_of(settings), text);
        };
        const graphics::Owned<graphics::Shader> pixel =
            shader(graphics::Stage::pixel, key.key.pixel, nv2a::combiner_hlsl(key.key.pixel));
        // Declared outside the condition because `vertex` points into it until the pipeline is
        // built.
        graphics::Owned<graphics::Shader> fixed;
        if (!program) {
            fixed = shader(graphics::Stage::vertex, key.key.vertex, nv2a::fixed_function_hlsl(key.key.vertex));
        }
        const graphics::Shader* const vertex = program ? program->shader.get() : fixed.get();
        if (vertex && pixel) {
            // The layout must match the shader: programs take their inputs numbered as attributes,
            // the fixed function by their own semantics.
            place->second = gpu::pipeline_build(
                *device_, key.key, *vertex, *pixel,
                program ? program_elements(key.key.vertex_format) : gpu::vertex_elements(key.key.vertex_format));
        }
    }
    return place->second.get();
}

/// The program that is set, with a shader for such vertices; null when the fixed function stands in for it.
const Device::VertexProgram* Device::vertex_program(u32 buffer_format) {
    // Vertex formats lie below the first handle and wrap to numbers far beyond the array, so the
    // check of the range refuses them too.
    const u32 index = states_.vertex_shader - first_program_handle;
    if (index >= programs_.size() || programs_[index].instructions.empty() || !buffer_format) {
        return nullptr;
    }
    VertexProgram& program = programs_[index];
    u32 arrays = 0;
    for (const graphics::VertexElement& element : program_elements(buffer_format)) {
        // One bit for each part that the buffer has. The shader's text depends on this set, so the
        // same instructions may need another shader for other vertices.
        arrays |= 1u << static_cast<u32>(element.semantic);
    }
    // A number of 0 means that no shader was asked for yet. One that failed has a number as well,
    // so it is not tried again until the parts change.
    if (program.number == 0 || program.arrays != arrays) {
        const std::string text = nv2a::vertex_program_hlsl(program.instructions, arrays);
        // The key is a hash of the text itself, which covers both the instructions and the parts.
        program.shader =
            gpu::cached_shader(*device_, graphics::Stage::vertex, gpu::hash_of(text.data(), text.size(), 0), text);
        program.arrays = arrays;
        // A new number keeps the program from finding pipelines that were built with its earlier
        // shader.
        program.number = ++last_program_;
    }
    return program.shader ? &program : nullptr;
}

namespace {

f32 number(u32 word) {
    // States are plain words; those for fog hold the bits of a float, so 0x3F800000 is 1.0 and
    // must not be converted as an integer.
    return std::bit_cast<f32>(word);
}

/// Codes count from 1; other ones stand for `otherwise`.
template <class Meaning>
Meaning meaning(u32 code, Meaning last, Meaning otherwise) {
    // Relies on the enumeration having the order of the codes, without gaps, up to `last`. A code
    // of 4 gives the value 3; 0 and codes beyond the last give `otherwise`.
    return code >= 1 && code <= static_cast<u32>(last) + 1 ? static_cast<Meaning>(code - 1) : otherwise;
}

nv2a::DrawState draw_state(const std::array<u32, 256>& states) {
    using graphics::Compare, graphics::Equation, graphics::Factor, graphics::StencilAction;
    // In the order of Direct3D's codes, which start at 1. A table, so that the order of `Factor`
    // does not matter here.
    constexpr Factor factors[] = {Factor::zero,
                                  Factor::one,
                                  Factor::source_colour,
                                  Factor::one_minus_source_colour,
                                  Factor::source_alpha,
                                  Factor::one_minus_source_alpha,
                                  Factor::target_alpha,
                                  Factor::one_minus_target_alpha,
                                  Factor::target_colour,
                                  Factor::one_minus_target_colour,
                                  Factor::source_alpha_saturate};
    const auto factor = [&](RenderState state) {
        // Code 5 gives index 4, the source's alpha. Code 0 wraps to the largest u32 and so fails
        // the same check as codes that are too large; both mean a factor of one.
        const u32 index = states[state] - 1;
        return index < std::size(factors) ? factors[index] : Factor::one;
    };
    const auto compare = [&](RenderState state, Compare otherwise) {
        return meaning(states[state], Compare::always, otherwise);
    };
    const auto action = [&](RenderState state) {
        return meaning(states[state], StencilAction::decrease, StencilAction::keep);
    };
    // Values other than 1 and 2, 0 among them, cull counter-clockwise faces.
    const u32 culling = states[render_culling];
    // Depth is written only while the depth test is on, whatever the write state says. Masks and
    // references keep their low byte, the colour mask its low four bits. Filling with points is
    // drawn as lines.
    return {
        .blend = states[render_blend] != 0,
        .blend_source = factor(render_source_blend),
        .blend_target = factor(render_target_blend),
        .blend_equation = meaning(states[render_blend_equation], Equation::maximum, Equation::add),
        .write_mask = static_cast<u8>(states[render_colour_mask] & 15),
        .alpha_compare = states[render_alpha_test] ? compare(render_alpha_function, Compare::always) : Compare::always,
        .alpha_reference = static_cast<u8>(states[render_alpha_reference]),
        .depth_test = states[render_depth_test] != 0,
        .depth_write = states[render_depth_test] && states[render_depth_write],
        .depth_compare = compare(render_depth_function, Compare::less_equal),
        .stencil_test = states[render_stencil_test] != 0,
        .stencil_compare = compare(render_stencil_function, Compare::less_equal),
        .stencil_reference = static_cast<u8>(states[render_stencil_reference]),
        .stencil_read_mask = static_cast<u8>(states[render_stencil_read_mask]),
        .stencil_write_mask = static_cast<u8>(states[render_stencil_write_mask]),
        .stencil_fail = action(render_stencil_fail),
        .stencil_depth_fail = action(render_stencil_depth_fail),
        .stencil_pass = action(render_stencil_pass),
        .culling = culling == 1   ? nv2a::Culling::none
                   : culling == 2 ? nv2a::Culling::clockwise
                                  : nv2a::Culling::counter_clockwise,
        .fill = states[render_fill_mode] == 1 || states[render_fill_mode] == 2 ? nv2a::FillMode::lines
                                                                               : nv2a::FillMode::solid,
    };
}

nv2a::ShadingStates shading_states(const States& states) {
    const auto& render = states.render;
    // The vertex format, the alpha test, the pixel shader and the kinds of the textures are left
    // for `shade` to fill in.
    nv2a::ShadingStates result{
        .texture_factor = render[render_texture_factor],
        .lighting = render[render_lighting] != 0,
        .specular = render[render_specular] != 0,
        .fog_by_range = !render[render_fog_mode] || render[render_fog_by_range],
        .fog_colour = render[render_fog_colour],
        .fog_start = number(render[render_fog_start]),
        .fog_end = number(render[render_fog_end]),
        .fog_density = number(render[render_fog_density]),
    };
    // The mode for pixels goes before the one for vertices: with 0 and 3 the result is 3, with 1
    // and 3 it is 1.
    const u32 fog = render[render_fog_mode] ? render[render_fog_mode] : render[render_vertex_fog_mode];
    // When fog is off, or the mode is beyond the last one known, `fog` keeps its default.
    if (render[render_fog] && fog <= static_cast<u32>(nv2a::FogMode::linear)) {
        result.fog = static_cast<nv2a::FogMode>(fog);
    }
    for (u32 i = 0; i < result.stages.size(); ++i) {
        const auto byte = [&](StageState state) { return static_cast<u8>(states.stages[i][state]); };
        result.stages[i].operations = {
            .colour_operation = static_cast<nv2a::TextureOperation>(byte(stage_colour_operation)),
            .colour_argument1 = byte(stage_colour_argument1),
            .colour_argument2 = byte(stage_colour_argument2),
            .alpha_operation = static_cast<nv2a::TextureOperation>(byte(stage_alpha_operation)),
            .alpha_argument1 = byte(stage_alpha_argument1),
            .alpha_argument2 = byte(stage_alpha_argument2),
        };
        // Kept whole, unlike the bytes above: in Direct3D 8 the upper half tells whether
        // coordinates are generated, the lower half which set is used.
        result.stages[i].coordinates = states.stages[i][stage_coordinates];
        result.stages[i].transform_flags = 4;  // the matrix always counts
    }
    return result;
}

/// Older programs tell the number of stages and the texture modes in the pixel shader's handle, four bits for each.
/// Their stages have constants of their own.
nv2a::CombinerSettings combiner_settings(const States& states) {
    // A copy, since the words are filled in below and the device's states must stay as they were
    // set. The handle is consulted only for words that are 0.
    std::array<u32, 256> words = states.render;
    const u32 handle = states.pixel_shader;
    if (!words[render_combiner_count]) {
        constexpr u32 mux_by_high_bit = 1 << 8, own_constants = 1 << 12 | 1 << 16;
        words[render_combiner_count] =
            std::clamp(handle & 15, 1u, nv2a::combiner_stages) | mux_by_high_bit | own_constants;
    }
    if (!words[render_texture_modes]) {
        for (u32 i = 0; i < nv2a::texture_stages; ++i) {
            words[render_texture_modes] |= (handle >> 4 * i & 15) << 5 * i;
        }
    }
    return nv2a::combiner_settings_from_render_states(words);
}

nv2a::TextureKind texture_kind(const Texture* texture) {
    constexpr nv2a::TextureKind kinds[] = {nv2a::TextureKind::flat, nv2a::TextureKind::cube, nv2a::TextureKind::volume};
    // The kind is used as an index, so the table must follow the order of the kinds in the
    // texture's options.
    return texture ? kinds[static_cast<u32>(texture->options().kind)] : nv2a::TextureKind::none;
}

/// The parts of such vertices as programs take them: numbered like the chip's attributes.
std::vector<graphics::VertexElement> program_elements(u32 vertex_format) {
    using graphics::Semantic;
    std::vector<graphics::VertexElement> elements = gpu::vertex_elements(vertex_format);
    for (graphics::VertexElement& element : elements) {
        constexpr u32 position = 0, normal = 2, diffuse = 3, specular = 4, first_texcoord = 9;
        // What is none of the four named parts is taken as a set of texture coordinates, so any
        // new part needs a branch of its own before the last.
        const u32 attribute = element.semantic == Semantic::position ? position
                              : element.semantic == Semantic::normal ? normal
                              : element.semantic == Semantic::colour ? diffuse
                              : element.semantic == Semantic::colour + 1
                                  ? specular
                                  : first_texcoord + static_cast<u32>(element.semantic);
        // Each part goes in under a texture coordinate with its attribute's number: a normal
        // becomes number 2, a diffuse colour number 3. `vertex_program` builds its bits from these
        // same semantics, so both change together.
        element.semantic = Semantic::texcoord + attribute;
    }
    return elements;
}

}  // namespace

}  // namespace d3d8
