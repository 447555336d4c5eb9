// Lets objects make the picture behind them waver.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the grabbed picture over a rectangle in bands that are shifted by moving waves.
inline constexpr Original<void(f32 x1, f32 y1, f32 x2, f32 y2)> screen_distortion_draw_waves{0x000E8A90};

/// Takes a use of the first screen grab, sets up the materials and empties both queues at level set-up.
inline constexpr Original<void()> screen_distortion_init{0x000E8E30};

/// Empties both queues and gives the materials and the screen grab back at level tear-down.
inline constexpr Original<void()> screen_distortion_shutdown{0x000E8F10};

/// Queues a batch of elements whose shape will distort the screen in this frame.
inline constexpr Original<void(const Mat4& matrix, Ptr<BufferRecord> list, Ptr<void> elements, u32 flags, u32 stride)>
    screen_distortion_queue_batch{0x000E8F40};

/// Queues a scene frame whose shape will distort the screen in this frame.
inline constexpr Original<void(Ptr<SceneFrame> frame)> screen_distortion_queue_frame{0x000E8FA0};

/// Moves both wave phases on by one of 32 steps.
inline constexpr Original<void()> screen_distortion_update{0x000E8FC0};

/// Marks the shapes of everything queued, draws the waving screen picture inside them and empties both queues.
inline constexpr Original<void()> screen_distortion_draw{0x000E8FF0};

}  // namespace title
