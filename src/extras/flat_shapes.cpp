// Keeps texts, icons and panels in shape on wide pictures.
//
// The game lays them out on a screen of 640 x 480. A wide picture shows that screen in its middle, as the cameras do
// with the scene. Only what reaches from side to side fills the picture: a background, a fade, a cutscene's bars.
#include "extras/flat_shapes.h"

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

bool are_scattered = false;

/// The first and the last column that a shape reaches.
Vec2 columns_of(std::span<const BatchVertex> shape) {
    const auto column = [](const BatchVertex& corner) { return corner.position.x; };
    const auto [left, right] = std::ranges::minmax(shape, {}, column);
    return {column(left), column(right)};
}

bool fills_width(std::span<const BatchVertex> shape) {
    const Vec2 columns = columns_of(shape);
    return columns.x <= 1 && columns.y >= screen_width - 1;
}

/// Whether a shape shows a part of a picture where it lies when that fills the screen.
bool grows_to_screen(std::span<const BatchVertex> shape) {
    constexpr f32 tolerance = 0.001f;
    return std::ranges::all_of(shape, [](const BatchVertex& corner) {
        return std::abs(corner.texture.x - corner.position.x / screen_width) < tolerance &&
               std::abs(corner.texture.y - corner.position.y / screen_height) < tolerance;
    });
}

/// Whether a shape lies on the screen that a wide picture shows in its middle.
bool lies_on_screen(std::span<const BatchVertex> shape) {
    const bool is_flat = *batch_kind >= PrimitiveKind::screen_points && !*texture_target;
    const bool is_loading = *loading_screen_thread != nullptr;  // its bar lies on its picture
    return gpu::frame_aspect() == gpu::Aspect::sixteen_to_nine && is_flat && !is_loading && !shape.empty() &&
           !fills_width(shape) && !grows_to_screen(shape);
}

/// Gives a shape back the width that the picture takes from it, and leaves its middle where it is.
void narrow(std::span<BatchVertex> shape) {
    const Vec2 columns = columns_of(shape);
    const f32 middle = (columns.x + columns.y) / 2;
    for (BatchVertex& corner : shape) {
        corner.position.x = middle + (corner.position.x - middle) * 3 / 4;
    }
}

}  // namespace

void sparkles_draw(const SparkleField& field) {
    const extras::ScatteredShapes sparkles;  // drift behind the whole page
    sparkles_draw_unhooked(field);
}

GUEST_FUNCTION(sub_001655E0, primitive_batch_flush);
void primitive_batch_flush() {
    const u32 count = *batch_vertex_count - *batch_run_begin;
    const std::span<BatchVertex> shape = items(*batch_vertex - count + 1, count);
    if (!lies_on_screen(shape)) {
        return primitive_batch_flush_unhooked();
    }
    if (are_scattered) {
        narrow(shape);
        return primitive_batch_flush_unhooked();
    }
    hle::d3d_keep_shape(true);
    primitive_batch_flush_unhooked();
    hle::d3d_keep_shape(false);
}

}  // namespace title

extras::ScatteredShapes::ScatteredShapes() {
    title::are_scattered = true;
}
extras::ScatteredShapes::~ScatteredShapes() {
    title::are_scattered = false;
}
