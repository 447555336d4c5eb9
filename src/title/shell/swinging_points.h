// Lets randomly chosen parts of a cutscene's scenery swing about their pivots.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Picks a random named scene frame for the point that no other point of the set holds.
inline constexpr Original<void(Ptr<SwingingPoint> point)> swinging_point_pick_frame{0x00138450};

/// Frees the active set of swinging points.
inline constexpr Original<void()> swinging_point_set_destroy{0x00138590};

/// Turns the point's frame about its own pivot by the three angles.
inline constexpr Original<void(Ptr<SwingingPoint> point, f32 angle_x, f32 angle_y, f32 angle_z)> swinging_point_place{
    0x001385B0};

/// Tells whether the point's name number is one of the four of the title's first list.
inline constexpr Original<bool(Ptr<SwingingPoint> point)> swinging_point_is_in_first_list{0x00138630};

/// Tells whether the point's name number is one of the seven of the title's second list.
inline constexpr Original<bool(Ptr<SwingingPoint> point)> swinging_point_is_in_second_list{0x00138660};

/// Makes the chosen set of swinging points and picks a frame for each; keeps a set that exists.
inline constexpr Original<void(u32 set_index, bool variant)> swinging_point_set_create{0x00138690};

/// Moves every swinging point of the active set on by one frame.
inline constexpr Original<void()> swinging_point_set_update{0x00138740};

}  // namespace title
