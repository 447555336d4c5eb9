// The sparkles that drift behind the page of saved games.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// 160 drifting squares behind a page; the collectibles screen has one of the same layout at 0x32E97C.
struct SparkleField {
    Vec2 positions[160];   // left upper corner on the screen of 640 x 480
    Vec2 velocities[160];  // units a frame, -1 to 1
    Vec4 colours[160];     // red, green, blue, alpha
    f32 sizes[160];        // length of an edge
};
static_assert(sizeof(SparkleField) == 5760);

/// Gives the sparkles of any page random places, sizes, speeds and colours.
void sparkles_reset(SparkleField& field);

/// Draws the sparkles of any page with the current material.
void sparkles_draw(const SparkleField& field);
void sparkles_draw_unhooked(const SparkleField& field);

/// Moves the sparkles of any page by the console's frames and brings those that left the screen back in.
void sparkles_move(SparkleField& field, f32 frames);

/// Draws the 160 sparkles.
void sparkle_field_draw();

/// Moves every sparkle for the time of the last frame and brings those that left the screen back in.
void sparkle_field_update();

/// Scatters the sparkles at random over the screen.
void sparkle_field_reset();

inline constexpr Ptr<SparkleField> page_sparkles{0x322DD4};

}  // namespace title
