// Draws flickering sprites at fixed places of a level.
#pragma once

#include <span>

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Small flickering light at a fixed place.
struct PlacedSparkle {
    Vec3 position;       // in the world
    u32 colour;          // A8R8G8B8
    Vec2 texture_begin;  // {0, 0}
    Vec2 texture_end;    // {1, 1}
    f32 half_width;
    f32 half_height;
    u32 turn;  // a 32nd of a full turn each, 0 to 31; rises at random 30 times a second or so
};
static_assert(sizeof(PlacedSparkle) == 44);

/// Empties the list of placed points and lets level content add to it.
void placed_sparkle_open_list();

/// Frees the list of placed points, its drawing buffer and its texture.
void placed_sparkle_release();

/// Adds a coloured sprite at a place in the world while the list is open and returns the new count.
u32 placed_sparkle_add(const Vec3& position, const Vec2& half_size, const Vec4& colour);

/// Makes the drawing buffer and loads the texture, and closes the list.
void placed_sparkle_close_list();

/// Draws all placed points as sprites that face the camera.
void placed_sparkle_draw_all();

/// Turns each sprite on by a step at random, so that it flickers.
void placed_sparkle_update_all();
void sparkles_flicker(std::span<PlacedSparkle> sparkles);
void sparkles_draw(std::span<PlacedSparkle> sparkles, const MaterialBlock& material, Ptr<BufferRecord> buffer);

inline constexpr Ptr<Ptr<PlacedSparkle>> placed_sparkles{0x349000};  // owned; null: none
inline constexpr Ptr<u32> placed_sparkle_list_is_open{0x349068};     // 1: points can be added

inline constexpr Text sparkle_name{0x1FBA74, "menus\\sparkle.tga"};  // texture

}  // namespace title
