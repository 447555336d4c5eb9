// Brings cameras, places and the player's picture offset into the transforms of Direct3D.
#include "title/drawing/render_transform.h"

#include <algorithm>

#include "hle/d3d8_calls.h"
#include "title/drawing/render_device.h"
#include "title/maths/scalar_math.h"
#include "title/system/extras.h"
#include "title/system/title_lock.h"

namespace title {

namespace {

// A camera's matrix is stored and inverted into the view transform, and the viewport later reads
// the lens of that same camera to build the projection. The view therefore has to be set before
// the viewport, and a new camera's lens takes effect only with the next viewport. The picture
// offset is merely stored until then. The 2-D window goes its own way, from 640 x 480 coordinates
// to a scissor rectangle, and the calls into Direct3D are made under the render lock.
constexpr u32 screen_width = 640, screen_height = 480;

/// Pixels from `begin` up to `end`.
struct PixelRange {
    // `end` is the first pixel after the range.
    s32 begin, end;
    s32 size() const { return end - begin; }
};

/// The pixels of a range that is given in parts of the target's half size, at least one.
PixelRange pixel_range(f32 a, f32 b, s32 target_size) {
    // On a target 640 wide, -1 gives pixel 0, 0 gives 320 and 1 gives 640.
    const auto pixel = [target_size](f32 place) { return math_floor_to_int((f64{place} + 1) * target_size * 0.5); };
    // The ends may come in either order. The braces matter: with a list std::minmax returns
    // copies, while with two temporaries it would return references that outlive them.
    const auto [first, last] = std::minmax({pixel(a), pixel(b)});
    // The range begins inside the target and holds at least one pixel, because camera_projection
    // divides by its size. On a target of 640, a range from 700 to 800 becomes 639 to 640.
    const s32 begin = std::clamp(first, 0, std::max(target_size - 1, 0));
    return {begin, std::clamp(last, begin + 1, std::max(target_size, begin + 1))};
}

/// The camera's picture fills the whole target, of which the viewport shows a part.
Mat4 camera_projection(const CameraLens& lens, PixelRange x, PixelRange y, s32 width, s32 height) {
    const f64 depth = f64{lens.far_plane} - lens.near_plane;
    // Scaling up by target over viewport keeps objects the same size when only a part is shown:
    // 320 of 640 columns double the scale.
    const f32 x_scale = f64{lens.x_scale} * width / x.size();
    const f32 y_scale = f64{lens.y_scale} * height / y.size();
    // Moves the target's centre to where it lies as seen from the viewport. For columns 0 to 320
    // of 640 the shift is 1, the viewport's right edge. The vertical shift is negated because rows
    // count downwards.
    const f32 x_shift = static_cast<f64>(width - x.begin - x.end) / x.size();
    const f32 y_shift = -static_cast<f64>(height - y.begin - y.end) / y.size();
    const bool is_parallel = lens.view_flags & CameraLens::is_parallel;
    // Depth comes out as 0 at the near plane and 1 at the far plane after the division by w, which
    // is the distance in perspective and the constant parallel_distance in a parallel view. With
    // planes at 1 and 101 in perspective, the scale is 1.01 and the shift -1.01.
    const f64 range = is_parallel ? lens.parallel_distance : lens.far_plane;
    const f32 z_scale = range / depth, z_shift = -(lens.near_plane * range) / depth;
    return {{{x_scale, 0, 0, 0},
             {0, y_scale, 0, 0},
             {x_shift, y_shift, z_scale, is_parallel ? 0.0f : 1.0f},
             {0, 0, z_shift, is_parallel ? lens.parallel_distance : 0.0f}}};
}

/// The row of the target on which a row of the 640 x 480 screen lies. The window is a little less high than the target.
s32 window_row(u32 y) {
    constexpr Number middle{0x1FAFD4, 240}, height_scale{0x1FB4F0, 0.95};
    constexpr Number screen_height_inverse{0x20F1D0, 0.0020833334};  // 1 / 480
    // Shrinks about the middle row: on a target 480 high, row 0 becomes 12 and row 480 becomes
    // 468.
    const f64 row = (y - middle) * height_scale + middle;
    return static_cast<s32>(row * *frame_target_height * screen_height_inverse);
}

}  // namespace

GUEST_FUNCTION(sub_0015A770, render_set_view);
void render_set_view(Ptr<CameraNode> camera, const Mat4& matrix) {
    const TitleLockScope lock(render_lock);
    *transform_camera = camera;
    *camera_matrix = matrix;
    *view_transform = rigid_inverse(*camera_matrix);
    hle::d3d_set_transform(hle::transform_view, *view_transform);
}

GUEST_FUNCTION(sub_0013F800, render_set_view_entry);
void render_set_view_entry(Ptr<CameraNode> camera, const Mat4& matrix) {
    render_set_view(camera, matrix);
}

GUEST_FUNCTION(sub_0015A7C0, render_set_world);
// Sent on each call without a comparison; the copy is for those who need the current world matrix.
void render_set_world(const Mat4& matrix) {
    const TitleLockScope lock(render_lock);
    hle::d3d_set_transform(hle::transform_world, matrix);
    *world_transform = matrix;
}

constexpr Ptr<s16> picture_offset_x{0x35A590};  // steps, -15 to 15
constexpr Ptr<s16> picture_offset_y{0x35A588};  // steps, -15 to 15

GUEST_FUNCTION(sub_0015A800, render_set_viewport);
void render_set_viewport(f32 left, f32 right, f32 top, f32 bottom) {
    constexpr Number picture_offset_x_step{0x20A984, 0.005};
    // The lens lies inside the camera node. Without a current camera it is null, and the
    // projection becomes the identity.
    const Ptr<const CameraLens> lens =
        *transform_camera ? Ptr<const CameraLens>{transform_camera->address + CameraLens::place} : nullptr;
    if (lens && (lens->unknown_264 != 0 || lens->fade_amount != 0)) {
        // Nobody knows yet what the game makes of these.
        compare_perspectives(left, right, top, bottom);
    }
    // Only the screen's picture is moved and made less high; a texture target is filled as asked.
    // The largest offset of 15 steps shifts by 0.075 of the half width and 0.06 of the half
    // height.
    if (!*texture_target) {
        constexpr Number picture_offset_y_step{0x20F1C8, 0.004};  // of the picture's half height
        const f64 x_shift = *picture_offset_x * picture_offset_x_step;
        const f64 y_shift = *picture_offset_y * picture_offset_y_step;
        left = left + x_shift;
        right = right + x_shift;
        top = top * viewport_height_scale + y_shift;
        bottom = bottom * viewport_height_scale + y_shift;
    }
    // Both sizes must be above 0, or the target's are used for both.
    const bool has_own_size = lens && lens->width > 0 && lens->height > 0;
    const s32 width = has_own_size ? lens->width : static_cast<s32>(*frame_target_width);
    const s32 height = has_own_size ? lens->height : static_cast<s32>(*frame_target_height);
    // The projection is made from these limited ranges, so it fits the pixels really drawn when
    // the asked part reaches beyond the target.
    const PixelRange x = pixel_range(left, right, width), y = pixel_range(top, bottom, height);

    const TitleLockScope lock(render_lock);
    *projection_transform = lens ? camera_projection(*lens, x, y, width, height) : identity;
    hle::d3d_set_transform(hle::transform_projection, *projection_transform);
    *current_viewport = {static_cast<u32>(x.begin),
                         static_cast<u32>(y.begin),
                         static_cast<u32>(x.size()),
                         static_cast<u32>(y.size()),
                         0,
                         1};
    hle::d3d_set_viewport(*current_viewport);
}

GUEST_FUNCTION(sub_0015AF10, render_get_camera_matrix);
// Points at the live matrix, which the next render_set_view overwrites.
Ptr<Mat4> render_get_camera_matrix() {
    return camera_matrix;
}

GUEST_FUNCTION(sub_0015B580, render_set_picture_offset);
void render_set_picture_offset(s16 x, s16 y) {
    constexpr s16 most_steps = 15;
    *picture_offset_x = std::clamp<s16>(x, -most_steps, most_steps);
    *picture_offset_y = std::clamp<s16>(y, -most_steps, most_steps);
}

GUEST_FUNCTION(sub_0015B5E0, render_get_picture_offset);
void render_get_picture_offset(s16& x, s16& y) {
    x = *picture_offset_x;
    y = *picture_offset_y;
}

GUEST_FUNCTION(sub_0015B660, render_get_window);
void render_get_window(u32& x, u32& y, u32& width, u32& height) {
    x = *draw_window_x;
    y = *draw_window_y;
    width = *draw_window_width;
    height = *draw_window_height;
}

GUEST_FUNCTION(sub_0015B690, render_set_window);
void render_set_window(u32 x, u32 y, u32 width, u32 height) {
    // The corner is limited before the size, so that the subtractions below cannot wrap around: x
    // 600 with width 100 leaves a width of 40, and x 700 becomes 640 with width 0.
    x = *draw_window_x = std::min(x, screen_width);
    y = *draw_window_y = std::min(y, screen_height);
    width = *draw_window_width = std::min(width, screen_width - x);
    height = *draw_window_height = std::min(height, screen_height - y);

    const auto column = [](u32 place) { return static_cast<s32>(place * *frame_target_width / screen_width); };
    // Edges are converted rather than sizes, so windows that touch on the screen still touch after
    // rounding.
    const GuestLocal<hle::GraphicsRectangle> rectangle(
        {column(x), window_row(y), column(x + width), window_row(y + height)});
    const TitleLockScope lock(render_lock);
    hle::d3d_set_scissors(1, false, rectangle);
}

}  // namespace title
