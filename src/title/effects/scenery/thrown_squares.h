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

/// Of the last frame to which a square was tied; goes on in the next level.
inline constexpr Ptr<s32> throw_frame_number{0x21AF6C};

inline constexpr Ptr<b8> throw_frames_are_variant{0x35266C};  // chooses the numbers of the frames
inline constexpr Ptr<Ptr<ResourceRecord>> thrown_squares_texture{0x352670};

inline constexpr Ptr<Ptr<ThrownSquare>> thrown_squares{0x352678};  // 60; null while the module is not set up

inline constexpr Ptr<const f32> square_side_spread{0x20C13C};  // range of the sideways speeds, half of it to each side
inline constexpr Ptr<const f32> square_throw_speed{0x20C144};  // least speed upwards
inline constexpr Ptr<const f32> square_fall{0x20C14C};         // speed that is lost with each frame drawn

inline constexpr Ptr<char> thrown_square_texture_name{0x20C15C};

/// Loads the texture and ties up to sixty squares to numbered frames of the level; the variant chooses the numbers.
/// Nothing when already set up.
void thrown_squares_set_up(bool variant);

/// Releases the texture and the squares.
void thrown_squares_release();

/// Draws every square and moves it on; a fallen one is thrown again from its frame.
void thrown_squares_draw();

}  // namespace title
