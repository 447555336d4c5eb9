// Has the image work out its perspective once, beside ours.
#include <cstdio>
#include <utility>

#include "guest/dispatch.h"
#include "guest/unhooked.h"
#include "hle/d3d8/graphics_records.h"
#include "title/drawing/render_transform.h"
#include "title/scene/camera_node.h"
#include "title/system/extras.h"

namespace title {

// Sets the same viewport twice, first with the image's function and then with render_set_viewport,
// and prints the matrix and viewport after each for comparison. log_perspective reads shared
// globals, so it has to run straight after the call it reports on.
static void log_perspective(const char* whose) {
    const Mat4& matrix = *projection_transform;
    const hle::GraphicsViewport& viewport = *current_viewport;
    std::fprintf(stderr, "[CAMERA] %s perspective: %u x %u pixels at %u, %u;", whose, viewport.width, viewport.height,
                 viewport.x, viewport.y);
    for (const Vec4& row : matrix.rows) {
        std::fprintf(stderr, " (%g %g %g %g)", row.x, row.y, row.z, row.w);
    }
    std::fputs("\n", stderr);
}

void compare_perspectives(f32 left, f32 right, f32 top, f32 bottom) {
    constexpr Unhooked<void(f32, f32, f32, f32)> set_viewport_of_image{0x0015A800};
    static bool is_compared = false;
    const bool has_image_one = *Ptr<const u8>{set_viewport_of_image.address} != guest::missing_function;
    // The exchange is reached only if the image has the function, so earlier calls don't use up
    // the one comparison.
    if (!has_image_one || std::exchange(is_compared, true)) {
        return;
    }
    const CameraNode& camera = **transform_camera;
    std::fprintf(stderr, "[CAMERA] a camera with %g and %g\n", camera.unknown_264, camera.fade_amount);
    set_viewport_of_image(left, right, top, bottom);
    log_perspective("the game's");
    // Comes second, so its results are the ones that stay in the globals.
    render_set_viewport(left, right, top, bottom);
    log_perspective("our");
}

}  // namespace title
