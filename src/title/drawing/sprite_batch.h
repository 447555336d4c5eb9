// Draws effect particles and sprites as squares that always face the camera.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace SpriteFlags {
/// Bits: how sprites are drawn.
enum SpriteFlag : u32 {
    sorted = 0x1,    // by depth
    turned = 0x2,    // by an index into 32 steps
    in_world = 0x8,  // their places lie in the world, not below a frame
};
}  // namespace SpriteFlags
using SpriteFlags::SpriteFlag;

/// A count and a payload from which a sprite list is drawn.
struct BufferRecord {
    u32 count;  // elements of the sprite array that is drawn with it
    /// Of a sprite list its sort keys, 12 bytes each, made by the first sorted draw; freed with the record.
    Ptr<void> contents;
};
static_assert(sizeof(BufferRecord) == 8);

/// Corner of a sprite as it is drawn.
struct SpriteVertex {
    Vec3 position;  // in the camera's space
    u32 colour;     // A8R8G8B8
    Vec2 texture;   // coordinates
};
static_assert(sizeof(SpriteVertex) == 24);

inline constexpr Ptr<Ptr<hle::GraphicsResource>> first_sprite_buffer{0x35CE00};
inline constexpr Ptr<u32> sprite_buffer_is_new{0x35CE04};  // set at each change of buffers
inline constexpr Ptr<u32> sprite_run_begin{0x35CE08};      // first sprite that is not drawn yet
inline constexpr Ptr<u32> batched_sprite_count{0x369610};  // in the buffer; 6000 fit
inline constexpr Ptr<Ptr<hle::GraphicsResource>> second_sprite_buffer{0x369618};
inline constexpr Ptr<Ptr<hle::GraphicsResource>> sprite_buffer{0x36961C};  // the one in use
inline constexpr Ptr<s32> sprite_buffer_users{0x369620};

inline constexpr Ptr<const Vec2> sprite_turns{0x21CCA8};  // 32 entries; sine and cosine of each turning step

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
