// Lets objects make the picture behind them waver.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Batch or frame behind which the picture wavers.
struct GrabQueueEntry {
    Mat4 matrix;  // place of the sprites in the world
    Ptr<BufferRecord> list;
    Ptr<void> elements;
    u32 flags;   // bits of SpriteFlag
    u32 stride;  // bytes from one element to the next
};
static_assert(sizeof(GrabQueueEntry) == 80);

/// Prepare the materials at level set-up, and give them back at level end.
void screen_distortion_init();
void screen_distortion_shutdown();

/// Let the picture waver in this frame behind sprites, or behind what a scene frame draws. 32 of each can do so.
void screen_distortion_queue_batch(const Mat4& matrix, Ptr<BufferRecord> list, Ptr<void> elements, u32 flags,
                                   u32 stride);
void screen_distortion_queue_frame(Ptr<SceneFrame> frame);

/// Moves the waves on.
void screen_distortion_update();

/// Marks the shapes of everything queued in the alpha of the screen, and draws its own picture there, in waves.
void screen_distortion_draw();

/// Draws the grabbed picture in waves over a rectangle of the 640 x 480 screen. How the waves run is known to the game
/// alone.
inline constexpr Original<void(f32 x1, f32 y1, f32 x2, f32 y2)> screen_distortion_draw_waves{0x000E8A90};

inline constexpr Ptr<u32> distorting_frame_count{0x3491E0};
inline constexpr Ptr<u32> distorting_batch_count{0x3491E4};
inline constexpr Array<GrabQueueEntry, 32> distorting_batches{0x3491F0};  // queued for this frame
inline constexpr Ptr<s32> wave_phase{0x349CB8};                           // 0 to 31
inline constexpr Ptr<s32> second_wave_phase{0x349CBC};                    // 0 to 31, 16 steps from wave_phase

/// One wave; nobody fills it, so it takes a small sine.
inline constexpr Array<f32, 32> wave_offsets{0x349CC0};

}  // namespace title
