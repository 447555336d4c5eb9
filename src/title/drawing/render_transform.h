// Sets the camera's view, the world and projection transforms, the viewport, the player's picture offset and the
// clipped 2-D window.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<Mat4> projection_transform{0x35A430};
inline constexpr Ptr<s16> picture_offset_y{0x35A588};  // steps, -15 to 15
inline constexpr Ptr<s16> picture_offset_x{0x35A590};  // steps, -15 to 15
inline constexpr Ptr<Mat4> camera_matrix{0x35A5B0};    // place of the camera in the world
inline constexpr Ptr<Mat4> view_transform{0x35A610};   // from the world into the camera's space
inline constexpr Ptr<u32> draw_window_height{0x35A650};
inline constexpr Ptr<u32> draw_window_width{0x35A6A0};
inline constexpr Ptr<hle::GraphicsViewport> current_viewport{0x35A6A4};

/// To which view_transform belongs; null between frames.
inline constexpr Ptr<Ptr<CameraNode>> transform_camera{0x35A6BC};

inline constexpr Ptr<u32> draw_window_y{0x35A914};
inline constexpr Ptr<u32> draw_window_x{0x35A938};     // the 2-D window lies on a screen of 640 x 480
inline constexpr Ptr<Mat4> world_transform{0x35A940};  // the one that Direct3D has

inline constexpr Ptr<const f32> picture_offset_y_step{0x20F1C8};  // of the picture's half height

/// How much of its height the picture keeps on the display.
inline constexpr Ptr<const f32> viewport_height_scale{0x20F1CC};

inline constexpr Ptr<const f32> screen_height_inverse{0x20F1D0};  // 1 / 480

/// Forwards to render_set_view.
inline constexpr Original<void(Ptr<CameraNode> camera, const Mat4& matrix)> render_set_view_entry{0x0013F800};

/// Makes the camera and its world matrix the current view; the view transform is the matrix's rigid inverse.
inline constexpr Original<void(Ptr<CameraNode> camera, const Mat4& matrix)> render_set_view{0x0015A770};

/// Sets the world transform and keeps a copy of it.
inline constexpr Original<void(const Mat4& matrix)> render_set_world{0x0015A7C0};

/// Sets the viewport from a rectangle in -1 to 1 screen units and the projection from the current camera.
inline constexpr Original<void(f32 x0, f32 x1, f32 y0, f32 y1)> render_set_viewport{0x0015A800};

/// Returns the address of the current camera's world matrix.
inline constexpr Original<Ptr<Mat4>()> render_get_camera_matrix{0x0015AF10};

/// Sets the player's picture offset, each value limited to -15 to 15.
inline constexpr Original<void(s16 x, s16 y)> render_set_picture_offset{0x0015B580};

/// Writes the two picture offset values.
inline constexpr Original<void(s16& x, s16& y)> render_get_picture_offset{0x0015B5E0};

/// Writes the four words of the 2-D window.
inline constexpr Original<void(u32& x, u32& y, u32& width, u32& height)> render_get_window{0x0015B660};

/// Limits the 2-D window to the 640 x 480 screen, stores it and sets the matching scissor rectangle.
inline constexpr Original<void(u32 x, u32 y, u32 width, u32 height)> render_set_window{0x0015B690};

}  // namespace title
