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
    prepared = 0x4,  // the caller has called sprite_batch_begin, or done the same
    in_world = 0x8,  // their places lie in the world, not below a frame
};
}  // namespace SpriteFlags
using SpriteFlags::SpriteFlag;

/// One small sprite: place, colour, half sizes, texture corners and turning step.
struct Sprite {
    Vec3 position;       // of the centre
    u32 colour;          // A8R8G8B8
    Vec2 texture_begin;  // coordinates of one corner
    Vec2 texture_end;    // coordinates of the opposite corner
    f32 half_width;      // 0: the sprite is free and not drawn
    f32 half_height;
    u32 turn;  // a 32nd of a full turn each, 0 to 31

    bool is_free() const;
    void set_size(f64 half);                                   // of both sides
    void set_colour(f64 red, f64 green, f64 blue, f64 alpha);  // each 0 to 1
    void set_colour(const Vec4& full, f64 strength = 1);       // a factor of all four
    void set_alpha(f64 alpha);
};
static_assert(sizeof(Sprite) == 44);

/// A count and a payload from which a sprite list is drawn.
struct BufferRecord {
    u32 count;           // elements of the sprite array that is drawn with it
    Ptr<void> contents;  // the owner's, freed with the record; may be null
};
static_assert(sizeof(BufferRecord) == 8);

/// Corner of a sprite as it is drawn.
struct SpriteVertex {
    Vec3 position;  // in the camera's space
    u32 colour;     // A8R8G8B8
    Vec2 texture;   // coordinates
};
static_assert(sizeof(SpriteVertex) == 24);

/// The sprite buffers exist as long as somebody uses them. Without them nothing is drawn.
void sprite_batch_acquire();
void sprite_batch_release();

/// Draws sprites that lie so many bytes apart. `flags` are SpriteFlags.
void sprite_batch_draw(Ptr<BufferRecord> list, Ptr<void> elements, u32 flags, u32 stride);

/// Draws sprites that lie one behind the other.
void sprite_batch_draw_standard(Ptr<BufferRecord> list, Ptr<void> elements, u32 flags);

/// Prepares Direct3D for sprites, and takes the render lock, which sprite_batch_draw leaves.
void sprite_batch_begin();

/// Changes to the other sprite buffer at the end of a frame.
void sprite_batch_swap();

/// Makes a buffer record without contents; null when there is no memory.
Ptr<BufferRecord> buffer_record_create(u32 count);
void buffer_record_destroy(Ptr<BufferRecord> record);

inline constexpr Ptr<u32> batched_sprite_count{0x369610};                  // in the buffer; 6000 fit
inline constexpr Ptr<Ptr<hle::GraphicsResource>> sprite_buffer{0x36961C};  // the one in use
inline constexpr Number farthest_sprite{0x204480, 10000};  // how far from the camera sorted ones are drawn

}  // namespace title
