// Throws small textured squares up from marked frames of a level, again and again.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Square that is thrown again and again from a frame of the level.
struct ThrownSquare {
    Vec3 position;          // in the world
    Vec3 velocity;          // for each frame drawn
    Ptr<SceneFrame> frame;  // from which it is thrown
    s32 delay;              // frames until it is thrown for the first time
    f32 launch_speed;       // upwards, of its first throw
    f32 turn;               // degrees about z
};
static_assert(sizeof(ThrownSquare) == 40);

/// Loads the texture and ties up to sixty squares to numbered frames of the level; the variant chooses the numbers.
/// Nothing when already set up.
void thrown_squares_set_up(bool variant);

/// Releases the texture and the squares.
void thrown_squares_release();

/// Draws every square and moves it on; a fallen one is thrown again from its frame.
void thrown_squares_draw();

}  // namespace title
