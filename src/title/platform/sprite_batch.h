// Draws effect particles and sprites as squares that always face the camera.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Counts a user of the sprite buffers and creates them for the first one.
inline constexpr Original<void()> sprite_batch_acquire{0x00166760};

/// Drops a user of the sprite buffers and releases them after the last one.
inline constexpr Original<void()> sprite_batch_release{0x001667E0};

/// Makes a buffer record that holds a count and no payload yet.
inline constexpr Original<Ptr<BufferRecord>(u32 value)> buffer_record_create{0x00166820};

/// Frees a buffer record and its payload.
inline constexpr Original<void(Ptr<BufferRecord> record)> buffer_record_destroy{0x00166840};

/// Enters the render lock, which stays held, and sets the device up for a sprite pass.
inline constexpr Original<void()> sprite_batch_begin{0x00166870};

/// Changes to the other sprite buffer at the end of a frame.
inline constexpr Original<void()> sprite_batch_swap{0x001668E0};

/// Draws an array of sprites as camera-facing quads, sorted by depth when flag 1 is set.
inline constexpr Original<void(Ptr<BufferRecord> list, Ptr<void> elements, u32 flags, u32 stride)> sprite_batch_draw{
    0x00166910};

/// Draws an array of standard 44-byte sprites.
inline constexpr Original<void(Ptr<BufferRecord> list, Ptr<void> elements, u32 flags)> sprite_batch_draw_standard{
    0x00167340};

}  // namespace title
