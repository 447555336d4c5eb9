// Keeps texts, icons and panels in shape on wide pictures.
//
// The game lays them out on a screen of 640 x 480. A wide picture shows that screen in its middle, as the cameras do
// with the scene. Only what reaches from side to side, such as a background, a fade or a bar of a cutscene, fills it
// all.
#include <algorithm>
#include <cmath>

#include "gpu/window_overlay.h"
#include "hle/d3d8_calls.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_device.h"
#include "title/levels/loading_screen.h"
#include "title/menus/sparkle_field.h"

namespace title {
namespace {

constexpr f32 screen_width = 640, screen_height = 480;

bool draws_sparkles = false;  // which drift behind whole pages

bool fills_width(std::span<const BatchVertex> shape) {
    const auto place = [](const BatchVertex& corner) { return corner.position.x; };
    const auto [left, right] = std::ranges::minmax(shape, {}, place);
    return place(left) <= 1 && place(right) >= screen_width - 1;
}

/// Whether a shape shows a part of a picture where it lies when that fills the screen.
bool grows_to_screen(std::span<const BatchVertex> shape) {
    constexpr f32 tolerance = 0.001f;
    return std::ranges::all_of(shape, [](const BatchVertex& corner) {
        return std::abs(corner.texture.x - corner.position.x / screen_width) < tolerance &&
               std::abs(corner.texture.y - corner.position.y / screen_height) < tolerance;
    });
}

bool keeps_shape(std::span<const BatchVertex> shape) {
    const bool is_flat = *batch_kind >= PrimitiveKinds::screen_points && !*texture_target;
    const bool is_loading = *loading_screen_thread != nullptr;  // its bar lies on its picture
    return gpu::frame_aspect() == gpu::Aspect::sixteen_to_nine && is_flat && !is_loading && !draws_sparkles &&
           !shape.empty() && !fills_width(shape) && !grows_to_screen(shape);
}

}  // namespace

void sparkles_draw(const SparkleField& field) {
    draws_sparkles = true;
    sparkles_draw_unhooked(field);
    draws_sparkles = false;
}

GUEST_FUNCTION(sub_001655E0, primitive_batch_flush);
void primitive_batch_flush() {
    const u32 count = *batch_vertex_count - *batch_run_begin;
    const bool keeps = keeps_shape(items(*batch_vertex - count + 1, count));
    if (keeps) {
        hle::d3d_keep_shape(true);
    }
    primitive_batch_flush_unhooked();
    if (keeps) {
        hle::d3d_keep_shape(false);
    }
}

}  // namespace title
