// The 2-D window lies on the screen, and must not cut what goes into a texture.
#include "title/effects/screen/texture_drawing.h"

#include <algorithm>

#include "hle/d3d8_calls.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_device.h"
#include "title/drawing/render_transform.h"

namespace title {

// Sends drawing into a texture for the lifetime of a TextureDrawing, then puts the earlier
// targets, viewport and window back. HeldSurface gives up its reference when it goes out of scope,
// and may hold null.
HeldSurface::~HeldSurface() {
    if (surface_) {
        hle::d3d_resource_release(surface_);
    }
}

hle::SurfaceDescription HeldSurface::description() const {
    hle::SurfaceDescription result{};
    hle::d3d_surface_get_description(surface_, result);
    return result;
}

TextureDrawing::TextureDrawing(Ptr<hle::TextureHeader> texture)
    : colours_before_(hle::d3d_get_render_target()),
      depths_before_(hle::d3d_get_depth_surface()),
      viewport_before_(*current_viewport) {
    const HeldSurface target(hle::d3d_texture_get_surface(texture, 0));
    hle::d3d_set_render_target(target, nullptr);
    hle::d3d_set_scissors(0, false, nullptr);
}

TextureDrawing::~TextureDrawing() {
    // The target goes back first, because setting one resets the viewport and would undo the next
    // call.
    hle::d3d_set_render_target(colours_before_, depths_before_);
    hle::d3d_set_viewport(viewport_before_);
    if (!*texture_target) {
        render_set_window(*draw_window_x, *draw_window_y, *draw_window_width, *draw_window_height);
    }
}

void TextureDrawing::cover(f32 right, f32 bottom) const {
    struct Vertex {
        Vec3 position;  // in texels
        f32 inverse_w;
        Vec2 texture, second_texture;
    };
    constexpr u32 placed_and_textured_twice = 0x204, batch_format = 0x242, quad_strip = 9;
    const hle::SurfaceDescription size = HeldSurface(hle::d3d_get_render_target()).description();
    const f32 width = static_cast<f32>(size.width), height = static_cast<f32>(size.height);
    const auto corner = [&](f32 x, f32 y) {
        // With right and bottom at 1 the whole texture spans the target; at 0.5 its upper left
        // quarter does. Both sets are equal, so two stages sample the same place.
        const Vec2 texture{x * right, y * bottom};
        return Vertex{{x * width, y * height, 1}, 1, texture, texture};
    };
    // A quad strip takes corners in pairs, here the upper edge and then the lower; going round the
    // outline would twist the quad.
    const Vertex corners[] = {corner(0, 0), corner(1, 0), corner(0, 1), corner(1, 1)};
    GuestLocal<Vertex[4]> vertices;
    std::ranges::copy(corners, *vertices);
    hle::d3d_set_vertex_shader(placed_and_textured_twice);
    hle::d3d_draw_vertices_from_memory(quad_strip, 4, vertices.ptr(), sizeof(Vertex));
    // Device and cached format change back together, so that they agree for later batches.
    hle::d3d_set_vertex_shader(batch_format);
    *bound_vertex_format = batch_format;
}

}  // namespace title
