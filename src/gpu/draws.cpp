// Passes on what changed between two draws, which the stamps of the state tell, and sends the vertices along that a
// draw names.
#include "gpu/draws.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstring>
#include <utility>

#include "app/settings.h"
#include "guest/memory.h"
#include "nv2a/combiner_evaluation.h"
#include "nv2a/texture_formats.h"

namespace gpu {
namespace {

// Turns the title's draws and clears into commands for the graphics layer. A draw passes on
// targets, pipeline, textures, vertices, tests and constants in this order, because later steps
// use colour_, depth_ and pipeline_key_ from earlier ones. The stamps in passed_on_,
// pipeline_parts_ and uploaded_ tell what the commands already hold, so unchanged state is
// skipped. Passing on targets or textures may paint something, which upsets those states; the draw
// or clear then forgets them and starts over. Rectangles, line widths and point sizes are scaled
// from the title's pixels to those of the images.
graphics::Primitive device_primitive(nv2a::Primitive primitive, nv2a::FillMode fill);
graphics::Shape shape_of(graphics::Primitive primitive);
bool needs_own_indices(nv2a::Primitive primitive);
bool has_alpha(const RenderTarget& target);
std::vector<Rect> visible_areas(const Targets& targets);

struct IndexRange {
    u32 first, last;
};
IndexRange index_range(const u16* indices, u32 count);

}  // namespace

void Draws::draw(const State& state, const DrawCall& call) {
    if (call.primitive == nv2a::Primitive::quad_strip && call.count % 2 != 0) {
        DrawCall pairs = call;  // drawn as triangles, a last, single vertex would make one
        --pairs.count;
        return draw(state, pairs);
    }
    const graphics::Primitive primitive = device_primitive(call.primitive, state.tests->fill);
    const graphics::Shape shape = shape_of(primitive);
    // Compared again behind the textures: a higher count means that passing on targets or textures
    // has painted in between.
    const u64 paintings = painter_.count();
    // An empty draw must end here, since the range below takes count - 1, which would wrap around
    // at 0. A quad strip of one vertex also comes here with a count of 0.
    if (call.count == 0 || !pass_on_targets(state) || !pass_on_pipeline(state, shape)) {
        return;
    }
    pass_on_textures(state);
    if (painter_.count() != paintings) {
        // What the title has written into surfaces was painted, with states of its own.
        forget_states();
        return draw(state, call);
    }
    // Only the vertices between the lowest and the highest index are uploaded. With call.first 100
    // and indices from 4 to 9, these are the six vertices 104 to 109.
    const IndexRange range = call.indices ? index_range(call.indices, call.count) : IndexRange{0, call.count - 1};
    if (!upload_vertices(state, call, call.first + range.first, range.last - range.first + 1)) {
        return;
    }
    pass_on_tests(state);
    pass_on_constants(state, shape);
    graphics::set_primitive(commands_, primitive);

    // Moves the draw's numbering to where the vertices lie in the scratch buffer. If vertex 104
    // was put at place 20 and call.first is 100, this gives 16, and index 4 finds place 20. The
    // result may wrap below 0; as a signed base vertex it is still right once the index is added.
    const u32 first = uploaded_.place + call.first - uploaded_.first;
    const bool is_drawn = call.indices || needs_own_indices(call.primitive)
                              ? draw_indexed(call, static_cast<s32>(first))
                              : for_each_area([&] { return graphics::draw(commands_, call.count, first); });
    if (!is_drawn && !std::exchange(has_complained_, true)) {
        std::fprintf(stderr, "[KDLX] warning: a draw is left out: %s\n", graphics::last_error().text.c_str());
    }
    if (colour_) {
        colour_->changed();
    }
    if (depth_) {
        depth_->changed();
    }
}

void Draws::clear(const State& state, const ClearValues& values, std::span<const Rect> rects) {
    const u64 paintings = painter_.count();
    if (!pass_on_targets(state)) {
        return;
    }
    if (painter_.count() != paintings) {  // as for a draw
        forget_states();
        return clear(state, values, rects);
    }
    graphics::Clear wanted;
    if (colour_ && values.flags & clear_colour) {
        wanted.colour = nv2a::rc_unpack(values.colour);
        // The image has an alpha channel even where the title's format has none. It is set to 1
        // here, and the write mask in pass_on_pipeline keeps draws from changing it.
        if (!has_alpha(*colour_)) {
            wanted.colour->at(3) = 1;
        }
        colour_->changed();
    }
    if (depth_ && values.flags & clear_depth) {
        wanted.depth = values.depth;
    }
    if (depth_ && values.flags & clear_stencil) {
        wanted.stencil = values.stencil;
    }
    if (wanted.depth || wanted.stencil) {
        depth_->changed();
    }

    // Without rectangles the list stays empty, which stands for the whole target.
    std::vector<graphics::Rect> areas;
    for (const Rect& rect : rects) {
        areas.push_back(scaled(rect, targets_.quality().scale_x, targets_.quality().scale_y));
    }
    graphics::clear(commands_, wanted, areas);
}

// ---- States ----

/// Where the title's first column is drawn.
f32 Draws::left_of(const Targets& targets) const {
    const Quality& quality = targets_.quality();
    const f32 width = static_cast<f32>(surface_layout(targets.colour).width);
    // A picture that keeps its shape is scaled by scale_y both ways and centred in the wider
    // image. With a width of 640, scale_x 4 and scale_y 3, the image has 2560 columns and the
    // picture 1920, so it begins at column 320.
    return targets.keeps_shape ? std::floor(width * (quality.scale_x - quality.scale_y) / 2) : 0;
}

// Returns whether there is anything to draw into. On failure both pointers are cleared and the
// stamp is not noted, so the next draw with these targets tries again.
bool Draws::pass_on_targets(const State& state) {
    if (passed_on_.targets == state.targets.stamp()) {
        return colour_ || depth_;
    }
    const Targets& targets = *state.targets;
    colour_ = targets_.draw_into(targets.colour);
    depth_ = targets_.draw_into(targets.depth);
    if ((!colour_ && !depth_) || !graphics::set_targets(commands_, {colour_ ? colour_->image.get() : nullptr},
                                                        {depth_ ? depth_->image.get() : nullptr})) {
        colour_ = depth_ = nullptr;
        return false;
    }
    areas_.clear();
    const f32 scale_x = targets_.quality().scale_x, scale_y = targets_.quality().scale_y;
    for (const Rect& area : visible_areas(targets)) {
        graphics::Rect& part = areas_.emplace_back(scaled(area, targets.keeps_shape ? scale_y : scale_x, scale_y));
        part.x += static_cast<s32>(left_of(targets));
    }
    // A single area needs its scissor only once, here. Several are set one after the other by
    // for_each_area, for every draw.
    if (areas_.size() == 1) {
        graphics::set_scissor(commands_, areas_[0]);
    }
    passed_on_.targets = state.targets.stamp();
    passed_on_.textures = nothing;  // they may be what was drawn into before
    passed_on_.tests = nothing;     // the depths may have other steps
    pipeline_parts_ = {};           // sets the viewport
    return true;
}

bool Draws::pass_on_pipeline(const State& state, graphics::Shape shape) {
    const PipelineParts parts{state.pixel.stamp(), state.vertex.stamp(),  state.vertices.stamp(),
                              state.tests.stamp(), state.targets.stamp(), shape};
    // The pipeline is checked too, because pipeline_parts_ is only noted on success. If state A
    // had a pipeline and state B then found none, a return to A matches the parts while pipeline_
    // is null and pipeline_key_ is that of B.
    if (parts == pipeline_parts_ && pipeline_) {
        return true;
    }

    PipelineKey key = pipeline_key(*state.tests, shape);
    key.pixel = nv2a::pixel_shader_settings(*state.pixel);
    key.vertex_format = state.vertices->format;
    key.vertex = nv2a::fixed_function_settings(*state.vertex, nv2a::vertex_format(state.vertices->format));
    // Colour targets are drawn as bgra8 and depths as depth24_stencil8, whatever format the title
    // gave them; pass_on_tests makes up for the different depth steps.
    key.colour = colour_ ? graphics::Format::bgra8 : graphics::Format::none;
    key.depth = depth_ ? graphics::Format::depth24_stencil8 : graphics::Format::none;
    key.samples = static_cast<u8>(targets_.quality().samples);
    if (colour_ && !has_alpha(*colour_)) {
        key.write_mask &= 7;
    }
    key.depth_clip = !key.vertex.transformed;

    // Different stamps can lead to the same key, and then the pipeline is kept without a search.
    // One that was lacking is looked for again at every draw.
    if (!pipeline_ || !(key == pipeline_key_)) {
        pipeline_key_ = key;
        // A frame may lack what comes with the next one, but would flash up without the shade that lies over all of it.
        // Other pictures may be drawn only once.
        const bool is_shade = !state.tests->depth_test && key.pixel.textures[0] == nv2a::TextureKind::none;
        const bool may_lack = app::settings().async_shaders && colour_ && colour_->is_shown && !is_shade;
        // Where a null result is acceptable, the draw is left out below and a later draw asks
        // again.
        pipeline_ = pipelines_.find(key, !may_lack);
    }
    if (!pipeline_) {
        return false;
    }
    pipeline_parts_ = parts;
    graphics::set_pipeline(commands_, *pipeline_);

    // Vertices that are transformed already lie anywhere in the target.
    const graphics::TextureOptions& target = graphics::texture_options(*(colour_ ? colour_ : depth_)->image);
    const graphics::Viewport& viewport = state.targets->viewport;
    const Quality& quality = targets_.quality();
    if (key.vertex.transformed) {
        graphics::set_viewport(commands_, {0, 0, static_cast<f32>(target.width), static_cast<f32>(target.height)});
    } else {
        // The same scale and shift as for the scissors in pass_on_targets; if they differed, the
        // picture would be cut off in the wrong place.
        const f32 scale_x = state.targets->keeps_shape ? quality.scale_y : quality.scale_x;
        graphics::set_viewport(commands_, {left_of(*state.targets) + viewport.x * scale_x, viewport.y * quality.scale_y,
                                           viewport.width * scale_x, viewport.height * quality.scale_y,
                                           viewport.near_depth, viewport.far_depth});
    }
    return true;
}

void Draws::pass_on_tests(const State& state) {
    if (passed_on_.tests == state.tests.stamp()) {
        return;
    }
    passed_on_.tests = state.tests.stamp();
    const nv2a::DrawState& tests = *state.tests;
    const u32 depth_format = depth_ ? depth_->layout.format : 0;
    const bool has_small_depth = depth_format == nv2a::format_d16 || depth_format == nv2a::format_lin_d16;
    graphics::Raster raster = nv2a::device_raster(tests);
    // The image has 24 bits of depth, so one step of a 16-bit buffer is 2^24 / 2^16 = 256 of its
    // steps. A bias of 2 becomes 512. As this depends on the target, new targets make
    // pass_on_targets forget the stamp of the tests.
    raster.depth_bias *= has_small_depth ? 256.0f : 1.0f;
    // Both count pixels of the console: shadows would sink into the ground that finer pictures show.
    raster.depth_bias_slope *= targets_.quality().scale_y;
    raster.line_width = targets_.quality().scale_y;
    graphics::set_raster(commands_, raster);
    graphics::set_depth_stencil(commands_, nv2a::device_depth_stencil(tests));
    graphics::set_blend_constant(commands_, nv2a::rc_unpack(tests.blend_constant));
}

void Draws::pass_on_textures(const State& state) {
    // The stamp of the pixel state counts as well, since it decides which stages are used: a stage
    // that was skipped before may need its texture now.
    if (passed_on_.textures == state.textures.stamp() && passed_on_.texture_kinds == state.pixel.stamp()) {
        return;
    }
    passed_on_.textures = state.textures.stamp();
    passed_on_.texture_kinds = state.pixel.stamp();
    const u32 wanted_anisotropy = app::settings().anisotropic_filtering;
    for (u32 i = 0; i < nv2a::texture_stages; ++i) {
        const Texture& texture = (*state.textures)[i];
        // Reads the key that pass_on_pipeline has just filled in, so the pipeline must come before
        // the textures.
        if (pipeline_key_.pixel.textures[i] == nv2a::TextureKind::none || !texture.surface.data) {
            continue;
        }
        graphics::Texture* const image = image_of(texture);
        graphics::set_texture(commands_, i, image);

        graphics::Sampler sampler = texture.sampler;
        const bool is_smooth =
            sampler.minify == graphics::Filter::linear && image && graphics::texture_options(*image).levels > 1;
        if (is_smooth) {
            // Raises the filtering to the player's setting, but never below the title's own value
            // or above 16. With 4 from the title, a setting of 2 gives 4, one of 8 gives 8, and
            // one of 32 gives 16. Textures with a single level keep what they have.
            sampler.anisotropy = static_cast<u8>(std::clamp(wanted_anisotropy, u32{sampler.anisotropy}, 16u));
        }
        if (image && sampler.border != 0) {
            sampler.border_format = graphics::texture_options(*image).format;
            sampler.border_channels = graphics::texture_options(*image).channels;
        }
        if (image && graphics::format_is_depth(graphics::texture_options(*image).format)) {  // few cards mix depths
            sampler.magnify = sampler.minify = sampler.between_levels = graphics::Filter::point;
        }
        graphics::set_sampler(commands_, i, sampler);
    }
}

/// The texture as it was drawn, or as it lies in guest memory.
graphics::Texture* Draws::image_of(const Texture& texture) {
    if (graphics::Texture* const assembled = targets_.assembled(texture)) {
        return assembled;
    }
    // What was drawn goes before guest memory, which need not hold the picture yet. The second
    // argument tells that the texture is also a target of the present draw.
    if (RenderTarget* const drawn = targets_.find(texture.surface)) {
        return targets_.readable(*drawn, drawn == colour_ || drawn == depth_);
    }
    return textures_.find(texture);
}

void Draws::pass_on_constants(const State& state, graphics::Shape shape) {
    using graphics::Stage;
    // Notes the new stamp while comparing, so a call that returns true must be followed by the
    // upload.
    const auto is_new = [](u64& passed_on, u64 stamp) { return std::exchange(passed_on, stamp) != stamp; };
    if (is_new(passed_on_.object_constants, state.object_constants.stamp())) {
        graphics::set_constants(commands_, Stage::vertex, 0, *state.object_constants);
    }

    const bool scales_points = shape == graphics::Shape::points;
    // Point sizes are scaled for points only. A change from or to points therefore sends the
    // vertex constants again, even if their stamp is the same.
    if (std::exchange(passed_on_.scaled_points, scales_points) != scales_points) {
        passed_on_.vertex_constants = nothing;
    }
    if (is_new(passed_on_.vertex_constants, state.vertex_constants.stamp())) {
        // A copy, so that the title's state keeps its own size: with scale_y 3, a point of 8 is
        // sent as 24, and the next upload starts from 8 again.
        nv2a::VertexConstants constants = *state.vertex_constants;
        if (scales_points) {
            constants.point_size.x *= targets_.quality().scale_y;
        }
        graphics::set_constants(commands_, Stage::vertex, 1, constants);
    }
    // The order matters: without lighting the stamp is not noted, so the first lit draw still
    // sends lights that changed in the meantime.
    if (pipeline_key_.vertex.lighting && is_new(passed_on_.light_constants, state.light_constants.stamp())) {
        graphics::set_constants(commands_, Stage::vertex, 2, *state.light_constants);
    }
    if (is_new(passed_on_.pixel_constants, state.pixel_constants.stamp())) {
        graphics::set_constants(commands_, Stage::pixel, 0, *state.pixel_constants);
    }
}

// ---- Vertices ----

bool Draws::upload_vertices(const State& state, const DrawCall& call, u32 first, u32 count) {
    const Vertices& vertices = *state.vertices;
    // Computed in 64 bits, since a large first vertex times the stride can pass 32 bits and would
    // slip through the checks below.
    const u64 start = u64{first} * vertices.stride, size = u64{count} * vertices.stride;
    // A stride of 0 would be a division by zero further down, and the limit on the size lets it be
    // cast to u32.
    if (vertices.stride == 0 || size > guest::ram_size) {
        return false;
    }

    const void* from;
    if (!call.vertices.empty()) {
        if (start + size > call.vertices.size()) {
            return false;
        }
        from = call.vertices.data() + start;
    } else {
        // A draw inside the last uploaded range shares it. After vertices 100 to 149 were sent,
        // one that needs 110 to 119 returns here, and draw finds them by uploaded_.first and
        // uploaded_.place.
        if (uploaded_.vertices == state.vertices.stamp() && first >= uploaded_.first &&
            first + count <= uploaded_.first + uploaded_.count) {
            return true;
        }
        const u64 address = vertices.data + start;
        if (address + size > ~0u || !guest::memory_is_mapped(static_cast<u32>(address), static_cast<u32>(size))) {
            return false;
        }
        from = guest::host(static_cast<u32>(address));
    }

    // Whole vertices from the buffer's start: then most draws share one binding.
    const graphics::Slice slice = graphics::scratch(commands_, static_cast<u32>(size) + vertices.stride, 4);
    if (!slice.buffer) {
        return false;
    }
    const u32 place = (slice.offset + vertices.stride - 1) / vertices.stride;
    std::memcpy(slice.data + (u64{place} * vertices.stride - slice.offset), from, size);
    graphics::set_vertices(commands_, 0, slice.buffer, 0, vertices.stride);
    // Vertices that came with the call are noted without a stamp, because a later draw from the
    // state's buffer must not take them for its own.
    uploaded_ = {call.vertices.empty() ? state.vertices.stamp() : nothing, first, count, place};
    return true;
}

// Writes the indices into scratch memory: quads as a list of triangles, a line loop with its first
// index once more at the end, others as they are. Without indices from the title it counts them up
// itself, in 32 bits, as the count may pass what 16 bits hold.
bool Draws::draw_indexed(const DrawCall& call, s32 base_vertex) {
    const bool as_list = call.primitive == nv2a::Primitive::quads;
    const u64 closing = call.primitive == nv2a::Primitive::line_loop ? 1 : 0;
    const u64 count = as_list ? nv2a::triangle_list_size(call.primitive, call.count) : call.count + closing;
    const u32 index_bytes = call.indices ? 2 : 4;
    // The alignment of 4 makes the offset divisible by either index size, as the first index
    // passed to the draw requires.
    const graphics::Slice slice = graphics::scratch(commands_, static_cast<u32>(count * index_bytes), 4);
    if (!slice.buffer) {
        return false;
    }
    if (call.indices) {
        u16* const out = reinterpret_cast<u16*>(slice.data);
        if (as_list) {
            nv2a::triangle_list_make(call.primitive, call.indices, call.count, out);
        } else {
            std::copy_n(call.indices, call.count, out);
        }
        if (closing) {
            out[call.count] = call.indices[0];
        }
    } else {
        u32* const out = reinterpret_cast<u32*>(slice.data);
        if (as_list) {
            nv2a::triangle_list_make(call.primitive, call.count, out);
        } else {
            for (u32 i = 0; i < count; ++i) {
                // The remainder closes a line loop: 4 vertices give the 5 indices 0, 1, 2, 3, 0.
                out[i] = i % call.count;
            }
        }
    }
    graphics::set_indices(commands_, slice.buffer, 0,
                          call.indices ? graphics::IndexSize::two_bytes : graphics::IndexSize::four_bytes);
    return for_each_area([&] {
        return graphics::draw_indexed(commands_, static_cast<u32>(count), slice.offset / index_bytes, base_vertex);
    });
}

// Repeats the draw under the scissor of each area and stops at the first failure. When nothing is
// visible the list is empty; then nothing is drawn and the result is true, so no warning is
// logged.
template <class Function>
bool Draws::for_each_area(Function draw) {
    if (areas_.size() == 1) {
        return draw();
    }
    return std::ranges::all_of(areas_, [&](const graphics::Rect& area) {
        graphics::set_scissor(commands_, area);
        return draw();
    });
}

namespace {

graphics::Primitive device_primitive(nv2a::Primitive primitive, nv2a::FillMode fill) {
    using enum graphics::Primitive;
    switch (primitive) {
        case nv2a::Primitive::points:
            return points;
        case nv2a::Primitive::lines:
            return lines;
        // The strip lacks the line back to the start, which draw_indexed adds as a further index.
        case nv2a::Primitive::line_loop:
        case nv2a::Primitive::line_strip:
            return line_strip;
        default:
            break;
    }
    // Checked only behind points and lines, since the fill mode concerns areas.
    if (fill == nv2a::FillMode::points) {
        return points;
    }
    switch (primitive) {
        case nv2a::Primitive::triangle_strip:
        case nv2a::Primitive::quad_strip:  // covers the same area
            return triangle_strip;
        case nv2a::Primitive::triangle_fan:
        case nv2a::Primitive::polygon:
            return triangle_fan;
        default:
            return triangles;
    }
}

graphics::Shape shape_of(graphics::Primitive primitive) {
    if (primitive == graphics::Primitive::points) {
        return graphics::Shape::points;
    }
    // Relies on the order of the enumerators: those for lines must stand before those for
    // triangles.
    return primitive <= graphics::Primitive::line_strip ? graphics::Shape::lines : graphics::Shape::triangles;
}

/// What no graphics card of today draws.
bool needs_own_indices(nv2a::Primitive primitive) {
    return primitive == nv2a::Primitive::quads || primitive == nv2a::Primitive::line_loop;
}

bool has_alpha(const RenderTarget& target) {
    const nv2a::TextureFormat& format = nv2a::texture_format(target.layout.format);
    // Such a target either reads its alpha as a constant one or, as with rgb565, has no bits for
    // it.
    return format.channels.alpha != nv2a::Channel::one && format.device != nv2a::TexelFormat::rgb565;
}

IndexRange index_range(const u16* indices, u32 count) {
    // Every processor compares signed numbers of this size eight at a time.
    constexpr u16 sign = 0x8000;
    // Flipping the top bit turns the unsigned order into the signed one: 0 becomes -32768, 5
    // becomes -32763 and 0xFFFF becomes 32767. The same flip at the end restores the indices. The
    // start values are the opposite extremes, so the first index replaces both; the count must not
    // be 0, which draw has ruled out.
    s16 first = 0x7FFF, last = -0x8000;
    for (u32 i = 0; i < count; ++i) {
        const s16 index = static_cast<s16>(indices[i] ^ sign);
        first = std::min(first, index);
        last = std::max(last, index);
    }
    return {static_cast<u16>(first ^ sign), static_cast<u16>(last ^ sign)};
}

// ---- Rectangles ----

/// Leaves of each area what lies outside the hole.
void cut_out(std::vector<Rect>& areas, const Rect& hole) {
    std::vector<Rect> rest;
    for (const Rect& area : areas) {
        const Rect cut = common_part(area, hole);
        if (is_empty(cut)) {
            rest.push_back(area);
            continue;
        }
        // The pieces above and below take the full width, those at the sides only the height of
        // the cut, so they don't overlap. A hole from 40 to 60 both ways in an area from 0 to 100
        // leaves two strips of 100 by 40 and two pieces of 40 by 20.
        const Rect pieces[] = {{area.left, area.top, area.right, cut.top},
                               {area.left, cut.bottom, area.right, area.bottom},
                               {area.left, cut.top, cut.left, cut.bottom},
                               {cut.right, cut.top, area.right, cut.bottom}};
        std::ranges::copy_if(pieces, std::back_inserter(rest), [](const Rect& piece) { return !is_empty(piece); });
    }
    areas.swap(rest);
}

/// What viewport and scissors let through, in rectangles that do not overlap, since some draws blend.
std::vector<Rect> visible_areas(const Targets& targets) {
    const graphics::Viewport& viewport = targets.viewport;
    // Rounded outwards, so that pixels which the viewport covers only in part are let through:
    // from 0.5 with a width of 639.2 it reaches from 0 to 640.
    const Rect all{static_cast<s32>(viewport.x), static_cast<s32>(viewport.y),
                   static_cast<s32>(std::ceil(viewport.x + viewport.width)),
                   static_cast<s32>(std::ceil(viewport.y + viewport.height))};
    const auto scissors = std::span(targets.scissors).first(std::min<size_t>(targets.scissor_count, 8));
    if (scissors.empty()) {
        return {all};
    }
    if (targets.scissors_exclude) {
        std::vector<Rect> areas{all};
        for (const Rect& scissor : scissors) {
            cut_out(areas, scissor);
        }
        return areas;
    }
    std::vector<Rect> areas;
    for (const Rect& scissor : scissors) {
        // A scissor adds only what the earlier ones have not covered. Of two with the same height,
        // from 0 to 100 and from 50 to 150, the second adds 100 to 150.
        std::vector<Rect> fresh{common_part(all, scissor)};
        for (const Rect& area : areas) {
            cut_out(fresh, area);
        }
        std::ranges::copy_if(fresh, std::back_inserter(areas), [](const Rect& area) { return !is_empty(area); });
    }
    return areas;
}

}  // namespace
}  // namespace gpu
