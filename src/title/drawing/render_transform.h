// Sets the camera's view, the world and projection transforms, the viewport, the player's picture offset and the
// clipped 2-D window.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// How a camera shows the world: what a CameraNode holds behind its place in the scene.
struct CameraLens {
    static constexpr u32 place = 224;  // in a CameraNode

    enum Flag : u32 { is_parallel = 0x1 };

    u32 view_flags;
    f32 x_scale, y_scale;  // half the picture is as wide as 1 / x_scale at a distance of 1
    f32 near_plane, far_plane;
    s32 width, height;  // texels of a picture of its own size; 0: that of the target
    u32 unknown_252[2];
    f32 parallel_distance;  // a parallel view is as large as others are at this distance
    f32 unknown_264;        // 0 in all cameras
    f32 fade_amount;        // not 0 behind the bars of a cutscene
};
static_assert(sizeof(CameraLens) == 48);

/// Makes the camera, which has its place in the world from the matrix, the one to draw for.
void render_set_view(Ptr<CameraNode> camera, const Mat4& matrix);

/// The same; the title has the function twice.
void render_set_view_entry(Ptr<CameraNode> camera, const Mat4& matrix);

/// Places in the world what is drawn next.
void render_set_world(const Mat4& matrix);

/// Draws into a part of the target from now on, which goes from -1 to 1 in both directions, and takes the projection
/// from the current camera. On the screen the part moves with the player's picture offset.
void render_set_viewport(f32 left, f32 right, f32 top, f32 bottom);

inline void render_use_whole_viewport() {
    render_set_viewport(-1, 1, -1, 1);
}

/// Returns the current camera's place in the world.
Ptr<Mat4> render_get_camera_matrix();

/// The player's picture offset; each value is limited to -15 to 15. It holds from the next viewport on.
void render_set_picture_offset(s16 x, s16 y);
void render_get_picture_offset(s16& x, s16& y);

/// The part of the 640 x 480 screen that pictures and texts are limited to.
void render_get_window(u32& x, u32& y, u32& width, u32& height);
void render_set_window(u32 x, u32 y, u32 width, u32 height);

inline constexpr Ptr<Mat4> projection_transform{0x35A430};
inline constexpr Ptr<Mat4> camera_matrix{0x35A5B0};   // place of the camera in the world
inline constexpr Ptr<Mat4> view_transform{0x35A610};  // from the world into the camera's space
inline constexpr Ptr<u32> draw_window_height{0x35A650};
inline constexpr Ptr<u32> draw_window_width{0x35A6A0};
inline constexpr Ptr<hle::GraphicsViewport> current_viewport{0x35A6A4};

/// To which view_transform belongs; null between frames.
inline constexpr Ptr<Ptr<CameraNode>> transform_camera{0x35A6BC};

inline constexpr Ptr<u32> draw_window_y{0x35A914};
inline constexpr Ptr<u32> draw_window_x{0x35A938};     // the 2-D window lies on a screen of 640 x 480
inline constexpr Ptr<Mat4> world_transform{0x35A940};  // the one that Direct3D has

/// The scene is drawn through mirror_matrix: nothing is left out, most effects draw nothing.
inline constexpr Ptr<u32> scene_is_mirrored{0x36EB40};

/// How much of its height the picture keeps on the display.
inline constexpr Number viewport_height_scale{0x20F1CC, 0.96};

}  // namespace title
