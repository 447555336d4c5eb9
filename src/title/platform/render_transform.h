// Sets the camera's view, the world and projection transforms, the viewport, the player's picture offset and the
// clipped 2-D window.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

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
