// Puts the vertices of many small runs one behind the other into a vertex buffer, which is emptied when it is full.
#include "title/drawing/primitive_batch.h"

#include <algorithm>
#include <cmath>

#include "hle/d3d8_calls.h"
#include "title/drawing/render_device.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/texcoord_layer.h"
#include "title/system/engine_config.h"
#include "title/system/title_lock.h"

namespace title {

namespace {

constexpr u32 vertex_format = 0x242;    // as BatchVertex
constexpr u32 usual_capacity = 0x1000;  // when the configuration says nothing
constexpr u32 kinds_in_world = 5;       // the same ones follow for the screen

/// How the vertices of a kind form primitives, and share a buffer.
struct KindRules {
    u32 type;     // as Direct3D numbers them
    u32 group;    // vertices for each primitive; a run begins a multiple of them in front of the buffer's end
    u32 carried;  // vertices that a strip has besides, and with which it goes on from a full buffer
    u32 room;     // for so many vertices at least, or the run begins in an empty buffer
};
constexpr KindRules kind_rules[kinds_in_world] = {
    {1, 1, 0, 2},  // points
    {2, 2, 0, 2},  // lines
    {4, 1, 1, 2},  // line_strip
    {5, 3, 0, 4},  // triangles
    {6, 1, 2, 3},  // triangle_strip
};

const KindRules& rules() {
    return kind_rules[static_cast<u32>(*batch_kind) % kinds_in_world];
}

void add(const BatchVertex& vertex) {
    ++*batch_vertex_count;
    *++*batch_vertex = vertex;
}

/// Draws what the full buffer holds and begins again in front, with the vertices that a strip needs to go on.
void empty_full_buffer() {
    const u32 carried = rules().carried, run_length = *batch_vertex_count - *batch_run_begin;
    const BatchVertex last = carried ? **batch_vertex : BatchVertex{};
    const BatchVertex before_last = carried > 1 ? (*batch_vertex)[-1] : BatchVertex{};
    primitive_batch_flush();
    *batch_run_begin = primitive_batch_reserve();
    if (carried > 1) {
        if (run_length % 2 == 1) {
            add(before_last);  // once more, so that the next triangle faces the right way
        }
        add(before_last);
    }
    if (carried) {
        add(last);
    }
}

void set_screen_transforms() {
    constexpr Number screen_x_scale{0x20F460, 0.003125};      // 2 / 640
    constexpr Number screen_y_scale{0x20F45C, -0.004166667};  // -2 / 480
    const Mat4 projection{{{static_cast<f32>(screen_x_scale), 0, 0, 0},
                           {0, static_cast<f32>(screen_y_scale), 0, 0},
                           {0, 0, 1, 0},
                           {-1, 1, 0, 1}}};
    hle::d3d_set_transform(hle::transform_projection, projection);
    hle::d3d_set_transform(hle::transform_view, identity);
    hle::d3d_set_transform(hle::transform_world, identity);
}

}  // namespace

constexpr Ptr<Ptr<hle::GraphicsResource>> bound_vertex_buffer{0x35A4B8};  // last given to the graphics library

void render_bind_vertices(Ptr<hle::GraphicsResource> buffer, u32 stride, u32 format) {
    if (*bound_vertex_buffer != buffer || *bound_vertex_stride != stride) {
        *bound_vertex_buffer = buffer;
        *bound_vertex_stride = stride;
        hle::d3d_set_stream_source(0, buffer, stride);
    }
    if (*bound_vertex_format != format) {
        *bound_vertex_format = format;
        hle::d3d_set_vertex_shader(format);
    }
}

GUEST_FUNCTION(sub_001654D0, primitive_batch_begin);
void primitive_batch_begin(PrimitiveKind kind, u32) {
    const TitleLockScope lock(render_lock);
    if (!*transforms_in_force) {
        texcoord_layers_apply(0, nullptr);
    }
    *batch_kind = kind;
    if (kind >= PrimitiveKind::screen_points) {
        set_screen_transforms();
    }
    *batch_run_begin = primitive_batch_reserve();
}

GUEST_FUNCTION(sub_00165740, primitive_batch_next_vertex);
Ptr<BatchVertex> primitive_batch_next_vertex() {
    if (*batch_vertex_count >= *batch_capacity) {
        empty_full_buffer();
    }
    ++*batch_vertex_count;
    return ++*batch_vertex;
}

GUEST_FUNCTION(sub_001656F0, primitive_batch_end);
void primitive_batch_end() {
    const TitleLockScope lock(render_lock);
    primitive_batch_flush();
    hle::d3d_set_transform(hle::transform_view, *view_transform);
    hle::d3d_set_transform(hle::transform_world, *world_transform);
    hle::d3d_set_transform(hle::transform_projection, *projection_transform);
}

constexpr Ptr<b8> batch_buffer_is_new{0x35CDDC};  // not locked since the change of buffers

GUEST_FUNCTION(sub_00165380, primitive_batch_reserve);
u32 primitive_batch_reserve() {
    const KindRules& rule = rules();
    u32 flags = hle::lock_without_flush | (*batch_buffer_is_new ? 0u : u32{hle::lock_no_overwrite});
    *batch_buffer_is_new = false;

    const u32 rest = *batch_capacity - *batch_vertex_count;
    *batch_vertex_count += rest % rule.group;
    if (rest - rest % rule.group < rule.room) {
        flags = 0;  // waits until the vertices in front are drawn
        *batch_vertex_count = *batch_capacity % rule.group;
    }
    const TitleLockScope lock(render_lock);
    const Ptr<BatchVertex> vertices = hle::d3d_vertex_buffer_lock(*batch_buffer, flags).as<BatchVertex>();
    *batch_vertex = vertices + *batch_vertex_count - 1;
    return *batch_vertex_count;
}

void primitive_batch_flush_unhooked() {
    const KindRules& rule = rules();
    const u32 count = *batch_vertex_count - *batch_run_begin;
    if (count < rule.group + rule.carried || static_cast<u32>(*batch_kind) >= 2 * kinds_in_world) {
        return;
    }
    const u32 primitives = (count - rule.carried) / rule.group;
    *drawn_triangle_count += primitives;
    *drawn_index_count += count;

    const TitleLockScope lock(render_lock);
    render_bind_vertices(*batch_buffer, sizeof(BatchVertex), vertex_format);
    hle::d3d_draw_vertices(rule.type, *batch_run_begin, primitives * rule.group + rule.carried);
}

constexpr Array<Ptr<hle::GraphicsResource>, 2> batch_buffers{0x35CDE4};

GUEST_FUNCTION(sub_00165300, primitive_batch_create);
void primitive_batch_create() {
    *batch_capacity = engine_config->batch_capacity ? engine_config->batch_capacity : usual_capacity;
    for (Ptr<hle::GraphicsResource>& buffer : batch_buffers) {
        buffer = hle::d3d_vertex_buffer_create(*batch_capacity * sizeof(BatchVertex));
    }
    *batch_buffer = batch_buffers[0];
    *batch_vertex_count = 0;
}

GUEST_FUNCTION(sub_00165340, primitive_batch_swap);
void primitive_batch_swap() {
    *batch_buffer = batch_buffers[*batch_buffer == batch_buffers[0] ? 1 : 0];
    *batch_vertex_count = 0;
    *batch_buffer_is_new = true;
}

GUEST_FUNCTION(sub_001658C0, primitive_batch_pack_colour);
u32 primitive_batch_pack_colour(f32 red, f32 green, f32 blue, f32 alpha) {
    const auto byte = [](f32 channel) {
        const f64 value = std::nearbyint(f64{channel} * 255);
        return std::abs(value) < 0x80000000 ? static_cast<u32>(static_cast<s64>(value)) & 0xFF : 0;
    };
    return byte(alpha) << 24 | byte(red) << 16 | byte(green) << 8 | byte(blue);
}

}  // namespace title
