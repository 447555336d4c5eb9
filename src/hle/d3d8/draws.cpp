// Hands the title's draws to the renderer.
#include "hle/d3d8/device.h"

namespace hle {
namespace {

using d3d::g_device;
using d3d::g_lock;

// Turns the title's draw calls into gpu::DrawCall records and passes them to the backend. The
// setters for stream and vertex format only note their values in g_device, and later draws read
// them. Vertices come by one of two ways: bound_vertices describes the buffer of stream 0, while
// draws from memory put the title's bytes into the call itself. Each entry point holds g_lock to
// its end, so the helpers run under it and must not take it again.
void draw(const gpu::Vertices& vertices, const gpu::DrawCall& call);
gpu::Vertices bound_vertices();

/// An array of the title; empty when it is not in its memory.
template <class T>
std::span<const T> title_array(Ptr<void> begin, u64 count) {
    // Compared in 64 bits before the cast to u32, which could otherwise turn a huge size into a
    // small one that passes as mapped.
    const u64 size = count * sizeof(T);
    const bool is_there = size <= guest::ram_size && guest::memory_is_mapped(begin.address, static_cast<u32>(size));
    return {guest::host<const T>(begin.address), is_there ? count : 0};
}

}  // namespace

GUEST_STDCALL(sub_001944D0, d3d_set_stream_source);
void d3d_set_stream_source(u32 stream, Ptr<GraphicsResource> buffer, u32 stride) {
    const std::lock_guard lock(g_lock);
    if (stream >= g_device.bound.streams.size()) {
        return;
    }
    d3d::bind(g_device.bound.streams[stream], buffer);
    // bound_vertices looks at stream 0 alone, so the strides of other streams are not kept.
    if (stream == 0) {
        g_device.stream_stride = stride;
    }
}

GUEST_STDCALL(sub_001948B0, d3d_set_vertex_shader);
void d3d_set_vertex_shader(u32 format) {
    const std::lock_guard lock(g_lock);
    g_device.vertex_format = format;
}

GUEST_STDCALL(sub_00193EA0, d3d_draw_vertices);
void d3d_draw_vertices(u32 primitive_type, u32 start, u32 count) {
    const std::lock_guard lock(g_lock);
    draw(bound_vertices(),
         {.primitive = static_cast<nv2a::Primitive>(primitive_type), .first = start, .count = count, .vertices = {}});
}

GUEST_STDCALL(sub_00193F40, d3d_draw_indexed_vertices);
void d3d_draw_indexed_vertices(u32 primitive_type, u32 index_count, Ptr<u16> indices) {
    const std::lock_guard lock(g_lock);
    const std::span used_indices = title_array<u16>(indices, index_count);
    if (!used_indices.empty()) {
        draw(bound_vertices(), {.primitive = static_cast<nv2a::Primitive>(primitive_type),
                                .count = index_count,
                                .indices = used_indices.data(),
                                .vertices = {}});
    }
}

GUEST_STDCALL(sub_00193D30, d3d_draw_vertices_from_memory);
void d3d_draw_vertices_from_memory(u32 primitive_type, u32 count, Ptr<void> vertices, u32 stride) {
    const std::lock_guard lock(g_lock);
    // Widened before the product: 0x10000001 vertices of 16 bytes would wrap to 16 bytes in 32
    // bits, and only those would be tested.
    const std::span bytes = title_array<std::byte>(vertices, u64{count} * stride);
    if (!bytes.empty()) {
        draw({.format = g_device.vertex_format, .stride = stride},
             {.primitive = static_cast<nv2a::Primitive>(primitive_type), .count = count, .vertices = bytes});
    }
}

void d3d_draw_indexed_vertices_from_memory(u32 primitive_type, u32 index_count, Ptr<u16> indices, u32 vertex_count,
                                           Ptr<void> vertices, u32 stride) {
    const std::lock_guard lock(g_lock);
    const std::span used_indices = title_array<u16>(indices, index_count);
    const std::span bytes = title_array<std::byte>(vertices, u64{vertex_count} * stride);
    if (!used_indices.empty() && !bytes.empty()) {
        draw({.format = g_device.vertex_format, .stride = stride},
             {.primitive = static_cast<nv2a::Primitive>(primitive_type),
              .count = index_count,
              .indices = used_indices.data(),
              .vertices = bytes});
    }
}

namespace {

void draw(const gpu::Vertices& vertices, const gpu::DrawCall& call) {
    // The primitive is a plain cast of the title's number, so it may lie outside the enumeration.
    const bool is_known = call.primitive >= nv2a::Primitive::points && call.primitive <= nv2a::Primitive::polygon;
    if (!g_device.backend || g_device.skips_drawing() || !call.count || !is_known ||
        (call.vertices.empty() && !vertices.data)) {
        return;
    }
    // Must come before the draw, which is given g_device.state.
    d3d::update_state(vertices);
    g_device.backend->draw(g_device.state, call);
    // Counts only draws that reached the backend; d3d_present takes the number and starts again
    // from 0.
    ++g_device.draws;
}

gpu::Vertices bound_vertices() {
    const Ptr<GraphicsResource> buffer = g_device.bound.streams[0];
    // Without a buffer the data stays null, by which draw knows that there is nothing to read.
    if (!buffer) {
        return {};
    }
    return {g_device.vertex_format, g_device.stream_stride, buffer.address, buffer->data, buffer->version};
}

}  // namespace

}  // namespace hle
