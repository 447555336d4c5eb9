// States and draws.
//
// The set functions only note what they are given; a draw passes on what changed since the last one. That keeps the
// cost of a draw near that of the Vulkan calls it needs.
#include <algorithm>
#include <bit>

#include "platform/graphics/vulkan.h"

namespace graphics {

namespace {

// Checks draws against the state kept in `commands.state` and records them along with the Vulkan
// state they need. Bits in `dirty` name the groups that changed; textures, samplers and streams
// also have a mask with a bit per slot. Both draw functions run `state_flush`, which checks that
// pipeline, targets and streams fit before it passes on the marked groups and clears their bits.
// Indices stay marked until an indexed draw needs them. A failed check leaves the group bits set,
// so the next draw tries again. The limits found while flushing then bound the vertices or indices
// of later draws.
bool state_flush(Commands& commands);

}  // namespace

bool draw(Commands& commands, u32 vertex_count, u32 first_vertex) {
    DrawState& state = commands.state;
    // Changed indices do not matter to this draw, so their bit alone does not cause a flush and
    // stays set for `draw_indexed`.
    if (state.dirty & ~dirty_indices && !state_flush(commands)) {
        return false;
    }
    // `streams_flush` set the limit. The sum needs 64 bits: a first vertex of 0xFFFFFFFF and a
    // count of 2 would wrap to 1 in 32 bits and pass.
    if (u64(first_vertex) + vertex_count > state.vertex_limit) {
        return fail(Failure::invalid, "a draw past the end of its vertices");
    }
    vkCmdDraw(commands.main, vertex_count, 1, first_vertex, 0);
    return true;
}

static bool indices_flush(Commands& commands) {
    DrawState& state = commands.state;
    u32 bytes = state.index_size == IndexSize::two_bytes ? 2 : 4;
    // The offset has to be a multiple of the index size, as Vulkan demands, and must lie inside
    // the buffer, or the subtraction below would wrap.
    if (!state.indices || state.index_offset % bytes || state.index_offset >= state.indices->size) {
        return fail(Failure::invalid, "a draw without proper indices");
    }
    // Counts whole indices from the offset on: 101 bytes with an offset of 10 hold 45 indices of
    // two bytes, and the odd byte is left out.
    state.index_limit = (state.indices->size - state.index_offset) / bytes;
    state.indices->used = commands.serial;
    vkCmdBindIndexBuffer(commands.main, state.indices->handle, state.index_offset,
                         bytes == 2 ? VK_INDEX_TYPE_UINT16 : VK_INDEX_TYPE_UINT32);
    state.dirty &= ~dirty_indices;
    return true;
}

bool draw_indexed(Commands& commands, u32 index_count, u32 first_index, s32 base_vertex) {
    DrawState& state = commands.state;
    if (state.dirty & ~dirty_indices && !state_flush(commands)) {
        return false;
    }
    // After the step above only `dirty_indices` can still be set, so any bit left here means the
    // indices.
    if (state.dirty && !indices_flush(commands)) {
        return false;
    }
    if (u64(first_index) + index_count > state.index_limit) {
        return fail(Failure::invalid, "a draw past the end of its indices");
    }
    vkCmdDrawIndexed(commands.main, index_count, 1, first_index, base_vertex, 0);
    return true;
}

// ---- What the next draws use ----

void state_reset(Commands& commands) {
    DrawState& state = commands.state;
    state = {};
    // Marks everything as changed. The set functions skip values equal to those already there, so
    // without this the defaults would not reach the command buffer.
    state.dirty = dirty_all;
    state.dirty_textures = state.dirty_samplers = state.dirty_streams = ~0u;
    // Matches the default shape of `PipelineOptions`, so such a pipeline can draw without a call
    // of `set_primitive`.
    state.primitive = Primitive::triangles;
}

namespace {

template <class T>
void state_set(DrawState& state, T& field, const T& value, u32 dirty) {
    // Equal values leave the bit alone, which spares the Vulkan call. It may still be set from an
    // earlier change that no draw has passed on yet.
    if (field == value) {
        return;
    }
    field = value;
    state.dirty |= dirty;
}

}  // namespace

void set_pipeline(Commands& commands, const Pipeline& pipeline) {
    DrawState& state = commands.state;
    if (state.pipeline == &pipeline) {
        return;
    }
    // A slot without a texture shows black of the kind that the shader wants.
    for (u32 slot = 0; slot < texture_slots; slot++) {
        // What `textures_flush` writes for a slot depends on the kind the pipeline wants, so a
        // slot has to be written again when its kind differs, even if its texture stays. The first
        // pipeline marks all slots.
        if (!state.pipeline || state.pipeline->kinds[slot] != pipeline.kinds[slot]) {
            state.dirty_textures |= 1u << slot;
        }
    }
    if (state.pipeline && !state.pipeline->streams) {
        state.dirty_streams = ~0u;  // it has put its own, empty, vertex layout in place
    }
    state.pipeline = &pipeline;
    // Textures are looked at again even if no kind differs, because this pipeline may read slots
    // whose changes the last one left pending. Streams are too, since their checks and the vertex
    // limit depend on what the pipeline reads.
    state.dirty |= dirty_pipeline | dirty_textures | dirty_streams;
}

void set_viewport(Commands& commands, const Viewport& viewport) {
    state_set(commands.state, commands.state.viewport, viewport, dirty_viewport);
}

void set_scissor(Commands& commands, const Rect& scissor) {
    state_set(commands.state, commands.state.scissor, scissor, dirty_scissor);
}

void set_primitive(Commands& commands, Primitive primitive) {
    state_set(commands.state, commands.state.primitive, primitive, dirty_primitive);
}

void set_raster(Commands& commands, const Raster& asked) {
    Raster raster = asked;
    // Limited before the comparison, so that on a card whose widest line is 1, going from 5 to 8
    // changes nothing.
    raster.line_width = std::min(asked.line_width, commands.device->widest_line);
    state_set(commands.state, commands.state.raster, raster, dirty_raster);
}

void set_depth_stencil(Commands& commands, const DepthStencil& asked) {
    DrawState& state = commands.state;
    DepthStencil& current = state.depth_stencil;
    // These three have bits of their own and must come before the comparison of the whole. That
    // one copies every field, after which a change in them could no longer be noticed.
    state_set(state, current.depth_test, asked.depth_test, dirty_depth_test);
    state_set(state, current.depth_write, asked.depth_write, dirty_depth_write);
    state_set(state, current.depth_compare, asked.depth_compare, dirty_depth_compare);
    state_set(state, current, asked, dirty_stencil);  // only that can differ now
}

void set_blend_constant(Commands& commands, const std::array<f32, 4>& colour) {
    state_set(commands.state, commands.state.blend_constant, colour, dirty_blend_constant);
}

static void texture_bind(Commands& commands, u32 slot, const BoundTexture& texture) {
    DrawState& state = commands.state;
    // The view alone decides whether the binding changed. Emptying an empty slot therefore does
    // nothing, and neither does a slot out of range.
    if (slot >= texture_slots || state.textures[slot].view == texture.view) {
        return;
    }
    state.textures[slot] = texture;
    state.dirty_textures |= 1u << slot;
    state.dirty |= dirty_textures;
}

void set_texture(Commands& commands, u32 slot, Texture* texture) {
    if (texture) {
        texture_bind(commands, slot, {texture, texture->view, 0, u8(texture->options.levels)});
    } else {
        // An empty binding; `textures_flush` puts a black texture in its place.
        texture_bind(commands, slot, {});
    }
}

void set_texture(Commands& commands, u32 slot, Texture* texture, const TextureView& view) {
    if (!texture) {
        return set_texture(commands, slot, texture);
    }
    // Levels from the first one on, without wrapping below zero: of 5 levels, a first level of 2
    // leaves 3 and one of 7 leaves 0. A view that asks for 0 or for 9 levels from level 2 gets
    // those 3. `is_target` later compares this range with the levels being drawn into.
    u32 rest = texture->options.levels - std::min(texture->options.levels, view.first_level);
    u32 levels = view.levels ? std::min(view.levels, rest) : rest;
    texture_bind(commands, slot, {texture, texture_view(*texture, view), u8(view.first_level), u8(levels)});
}

void set_sampler(Commands& commands, u32 slot, const Sampler& sampler) {
    DrawState& state = commands.state;
    // Equal options only count once a sampler has been found for the slot. After a reset there is
    // none, so even the default options are looked up.
    if (slot >= sampler_slots || (state.samplers[slot] && state.sampler_options[slot] == sampler)) {
        return;
    }
    state.sampler_options[slot] = sampler;
    state.samplers[slot] = sampler_find(*commands.device, sampler);
    state.dirty_samplers |= 1u << slot;
    // Samplers share this bit with textures because `textures_flush` writes both; `dirty_samplers`
    // tells which slots.
    state.dirty |= dirty_textures;
}

void set_vertices(Commands& commands, u32 stream, Buffer* buffer, u32 offset, u32 stride) {
    DrawState& state = commands.state;
    if (stream >= vertex_streams || state.streams[stream] == VertexStream{buffer, offset, stride}) {
        return;
    }
    // Taken unchecked, because whether a stream fits depends on the pipeline of the draw;
    // `streams_flush` decides that.
    state.streams[stream] = {buffer, offset, stride};
    state.dirty_streams |= 1u << stream;
    state.dirty |= dirty_streams;
}

void set_indices(Commands& commands, Buffer* buffer, u32 offset, IndexSize size) {
    DrawState& state = commands.state;
    if (state.indices == buffer && state.index_offset == offset && state.index_size == size) {
        return;
    }
    state.indices = buffer;
    state.index_offset = offset;
    state.index_size = size;
    // Only `draw_indexed` acts on this bit, through `indices_flush`, which also checks the values.
    state.dirty |= dirty_indices;
}

// ---- Passing it on ----

namespace {

// In the order of `Primitive`, whose value is the index.
constexpr VkPrimitiveTopology topologies[] = {
    VK_PRIMITIVE_TOPOLOGY_POINT_LIST,    VK_PRIMITIVE_TOPOLOGY_LINE_LIST,      VK_PRIMITIVE_TOPOLOGY_LINE_STRIP,
    VK_PRIMITIVE_TOPOLOGY_TRIANGLE_LIST, VK_PRIMITIVE_TOPOLOGY_TRIANGLE_STRIP, VK_PRIMITIVE_TOPOLOGY_TRIANGLE_FAN,
};

Shape shape_of(Primitive primitive) {
    if (primitive == Primitive::points) {
        return Shape::points;
    }
    // Relies on the order of `Primitive`, where lines and line_strip come between points and
    // triangles. Vulkan lets a draw change the topology only within the class the pipeline was
    // made for, which is what `pipeline_fits` compares.
    return primitive <= Primitive::line_strip ? Shape::lines : Shape::triangles;
}

bool pipeline_fits(const DrawState& state) {
    // A missing target counts as `Format::none`, which is also what a pipeline without that target
    // was made with.
    auto format = [](const Target& target) { return target.texture ? target.texture->options.format : Format::none; };
    if (!state.pipeline || !state.width) {
        return fail(Failure::invalid, "a draw without pipeline or target");
    }
    if (state.pipeline->colour != format(state.colour) || state.pipeline->depth != format(state.depth) ||
        state.pipeline->samples != state.samples) {
        return fail(Failure::invalid, "the pipeline was made for other targets");
    }
    if (state.pipeline->shape != shape_of(state.primitive)) {
        return fail(Failure::invalid, "the pipeline was made for other primitives");
    }
    // Written as a negated comparison so that NaN is refused too. `viewport_flush` relies on a
    // positive height when it turns it round.
    if (!(state.viewport.width > 0) || !(state.viewport.height > 0)) {
        return fail(Failure::invalid, "an empty viewport");
    }
    return true;
}

/// Binds the streams that the pipeline reads and finds out how many vertices they hold.
bool streams_flush(Commands& commands) {
    DrawState& state = commands.state;
    const Pipeline& pipeline = *state.pipeline;
    u32 limit = ~0u;
    // Visits the set bits from the lowest up, as `rest & (rest - 1)` drops the lowest one: 0b1010
    // gives stream 1, then 3. Unchanged streams are visited too, because each of them can set the
    // limit.
    for (u32 rest = pipeline.streams; rest; rest &= rest - 1) {
        u32 index = u32(std::countr_zero(rest));
        const VertexStream& stream = state.streams[index];
        u64 end = u64(stream.offset) + pipeline.extents[index];  // of the first vertex
        // The first vertex must fit whole. For an alignment that is a power of two, the combined
        // bits are a multiple only if offset and stride both are. Vulkan takes a stride of 0 or
        // one that covers all that is read of a vertex.
        if (!stream.buffer || end > stream.buffer->size ||
            (stream.offset | stream.stride) % pipeline.alignments[index] ||
            (stream.stride && stream.stride < pipeline.extents[index])) {
            return fail(Failure::invalid, "vertex stream " + std::to_string(index) + " does not fit the pipeline");
        }
        // With a stride of 0 all vertices read the same bytes, so the stream sets no limit.
        if (stream.stride) {
            // The last vertex needs only its extent, not a full stride. With 100 bytes, offset 4,
            // extent 12 and stride 16, `end` is 16 and 84 / 16 + 1 gives 6 vertices; the last one
            // takes bytes 84 to 95.
            limit = std::min(limit, u32((stream.buffer->size - end) / stream.stride + 1));
        }
        if (state.dirty_streams & 1u << index) {
            VkDeviceSize offset = stream.offset, stride = stream.stride;
            vkCmdBindVertexBuffers2(commands.main, index, 1, &stream.buffer->handle, &offset, nullptr, &stride);
            stream.buffer->used = commands.serial;
            state.dirty_streams &= ~(1u << index);
        }
    }
    state.vertex_limit = limit;
    return true;
}

bool is_target(const DrawState& state, const BoundTexture& bound) {
    for (const Target* target : {&state.colour, &state.depth}) {
        // One unsigned comparison tests both ends of the range. With a first level of 2 and 3
        // levels, target level 4 gives 2 and matches, 5 gives 3 and does not, and 1 wraps to a
        // huge number and does not. Faces are not compared.
        if (target->texture == bound.texture && target->level.level - bound.first_level < bound.levels) {
            return true;
        }
    }
    return false;
}

void textures_flush(Commands& commands) {
    DrawState& state = commands.state;
    const Pipeline& pipeline = *state.pipeline;
    // The writes point into `images`, so both are arrays of the largest size that stay in place
    // until the push at the end.
    VkWriteDescriptorSet writes[texture_slots + sampler_slots];
    VkDescriptorImageInfo images[texture_slots + sampler_slots];
    u32 count = 0;
    auto write = [&](u32 binding, VkDescriptorType type, const VkDescriptorImageInfo& image) {
        images[count] = image;
        writes[count] = {
            VK_STRUCTURE_TYPE_WRITE_DESCRIPTOR_SET, nullptr, {}, binding, 0, 1, type, &images[count], {}, {}};
        count++;
    };
    for (u32 rest = pipeline.textures & state.dirty_textures; rest; rest &= rest - 1) {
        u32 slot = u32(std::countr_zero(rest));
        // A copy, so that putting black in its place leaves the noted texture alone. It shows
        // again when a later flush finds that it fits.
        BoundTexture bound = state.textures[slot];
        // The missing texture has to be tested first, as the other conditions read from it.
        if (!bound.texture || bound.texture->options.kind != pipeline.kinds[slot] ||
            bound.texture->options.samples > 1 || is_target(state, bound)) {
            Texture* black = commands.device->black[u32(pipeline.kinds[slot])].get();
            bound = {black, black->view, 0, 1};
        }
        bound.texture->used = commands.serial;
        write(slot, VK_DESCRIPTOR_TYPE_SAMPLED_IMAGE, {{}, bound.view, bound.texture->home});
    }
    for (u32 rest = pipeline.samplers & state.dirty_samplers; rest; rest &= rest - 1) {
        u32 slot = u32(std::countr_zero(rest));
        // The pipeline reads a slot that was never set, so it gets a sampler for the options the
        // state holds.
        if (!state.samplers[slot]) {
            state.samplers[slot] = sampler_find(*commands.device, state.sampler_options[slot]);
        }
        // Samplers follow the textures in the same set: s0 has binding 8.
        write(texture_slots + slot, VK_DESCRIPTOR_TYPE_SAMPLER, {state.samplers[slot], {}, {}});
    }
    // Slots that changed but are not read by this pipeline stay marked for one that reads them.
    state.dirty_textures &= ~pipeline.textures;
    state.dirty_samplers &= ~pipeline.samplers;
    // Vulkan does not allow a push without writes. Slots not written keep what was pushed before.
    if (count) {
        commands.device->vkCmdPushDescriptorSetKHR(commands.main, VK_PIPELINE_BIND_POINT_GRAPHICS,
                                                   commands.device->layout, 0, count, writes);
    }
}

void stencil_flush(VkCommandBuffer commands, const DepthStencil& state) {
    constexpr VkStencilFaceFlags both = VK_STENCIL_FACE_FRONT_AND_BACK;
    vkCmdSetStencilTestEnable(commands, state.stencil_test);
    auto face_flush = [&](VkStencilFaceFlags faces, const StencilFace& face) {
        // The casts rely on `StencilAction` and `Compare` having the order and values of Vulkan's
        // enums. Vulkan takes the pass action before the one for failed depth, unlike
        // `StencilFace`.
        vkCmdSetStencilOp(commands, faces, VkStencilOp(face.fail), VkStencilOp(face.pass), VkStencilOp(face.depth_fail),
                          VkCompareOp(face.compare));
    };
    face_flush(VK_STENCIL_FACE_FRONT_BIT, state.front);
    face_flush(VK_STENCIL_FACE_BACK_BIT, state.back);
    vkCmdSetStencilCompareMask(commands, both, state.stencil_read_mask);
    vkCmdSetStencilWriteMask(commands, both, state.stencil_write_mask);
    vkCmdSetStencilReference(commands, both, state.stencil_reference);
}

void raster_flush(VkCommandBuffer commands, const Raster& raster) {
    // Indexed by `Cull`, so the order must stay the same.
    constexpr VkCullModeFlags culls[] = {VK_CULL_MODE_NONE, VK_CULL_MODE_FRONT_BIT, VK_CULL_MODE_BACK_BIT};
    vkCmdSetCullMode(commands, culls[u32(raster.cull)]);
    vkCmdSetFrontFace(commands, raster.front_clockwise ? VK_FRONT_FACE_CLOCKWISE : VK_FRONT_FACE_COUNTER_CLOCKWISE);
    vkCmdSetDepthBias(commands, raster.depth_bias, 0, raster.depth_bias_slope);
    vkCmdSetLineWidth(commands, raster.line_width);
}

/// A viewport of negative height turns Vulkan's y axis up.
void viewport_flush(VkCommandBuffer commands, const Viewport& from) {
    // Starts at the lower edge and goes up: y 10 and height 100 become y 110 and height -100,
    // which puts clip space +1 at row 10 and -1 at row 110. Depths are clamped because core Vulkan
    // only takes 0 to 1.
    VkViewport viewport{from.x,
                        from.y + from.height,
                        from.width,
                        -from.height,
                        std::clamp(from.near_depth, 0.0f, 1.0f),
                        std::clamp(from.far_depth, 0.0f, 1.0f)};
    vkCmdSetViewport(commands, 0, 1, &viewport);
}

void scissor_flush(VkCommandBuffer commands, const Rect& from) {
    // Vulkan takes no negative offset, so the part left of or above the target is cut off: x -10
    // and width 50 become 0 and 40. With x -100 the right edge is raised to the left one, leaving
    // width 0. 64 bits keep the sums from overflowing, and the upper bound keeps offset plus size
    // within a signed 32-bit number.
    s64 left = std::max(0, from.x), top = std::max(0, from.y);
    s64 right = std::clamp<s64>(s64(from.x) + from.width, left, INT32_MAX);
    s64 bottom = std::clamp<s64>(s64(from.y) + from.height, top, INT32_MAX);
    VkRect2D scissor{{s32(left), s32(top)}, {u32(right - left), u32(bottom - top)}};
    vkCmdSetScissor(commands, 0, 1, &scissor);
}

/// Passes on all that changed. False when the draw cannot be done with what is set.
bool state_flush(Commands& commands) {
    DrawState& state = commands.state;
    // The states that `pipeline_fits` looks at. While none of them changed, its last good answer
    // still holds. It runs before the pass begins, so a draw it refuses does not begin one.
    constexpr u32 fitting = dirty_pass | dirty_pipeline | dirty_primitive | dirty_viewport;
    if (state.dirty & fitting && !pipeline_fits(state)) {
        return false;
    }
    if (!state.in_pass) {
        pass_begin(commands);
    }
    if (state.dirty & dirty_streams && !streams_flush(commands)) {
        return false;
    }
    // The constants below are bound from the current chunk. Asking for 0 bytes gets one where
    // there is none yet, and the draw fails if there is no memory for it.
    if (!commands.chunk && !scratch(commands, 0).buffer) {
        return false;
    }

    VkCommandBuffer main = commands.main;
    if (state.dirty & dirty_pipeline) {
        vkCmdBindPipeline(main, VK_PIPELINE_BIND_POINT_GRAPHICS, state.pipeline->handle);
    }
    if (state.dirty & dirty_textures) {
        textures_flush(commands);
    }
    if (state.dirty & dirty_constants) {
        // One offset for each constant slot of both stages. New constants only move these offsets
        // within the chunk's descriptor set, which is set 1; textures and samplers are pushed to
        // set 0.
        u32 offsets[2 * constant_slots];
        for (u32 i = 0; i < std::size(offsets); i++) {
            offsets[i] = state.constants[i].offset;
        }
        vkCmdBindDescriptorSets(main, VK_PIPELINE_BIND_POINT_GRAPHICS, commands.device->layout, 1, 1,
                                &commands.chunk->constants, std::size(offsets), offsets);
    }
    if (state.dirty & dirty_viewport) {
        viewport_flush(main, state.viewport);
    }
    if (state.dirty & dirty_scissor) {
        scissor_flush(main, state.scissor);
    }
    if (state.dirty & dirty_primitive) {
        vkCmdSetPrimitiveTopology(main, topologies[u32(state.primitive)]);
    }
    if (state.dirty & dirty_raster) {
        raster_flush(main, state.raster);
    }
    if (state.dirty & dirty_depth_test) {
        vkCmdSetDepthTestEnable(main, state.depth_stencil.depth_test);
    }
    if (state.dirty & dirty_depth_write) {
        vkCmdSetDepthWriteEnable(main, state.depth_stencil.depth_write);
    }
    if (state.dirty & dirty_depth_compare) {
        vkCmdSetDepthCompareOp(main, VkCompareOp(state.depth_stencil.depth_compare));
    }
    if (state.dirty & dirty_stencil) {
        stencil_flush(main, state.depth_stencil);
    }
    if (state.dirty & dirty_blend_constant) {
        vkCmdSetBlendConstants(main, state.blend_constant.data());
    }
    // All groups but the indices are now up to date; their bit stays for `indices_flush`.
    state.dirty &= dirty_indices;
    return true;
}

}  // namespace

}  // namespace graphics
