// Lets randomly chosen parts of a cutscene's scenery swing about their pivots.
#pragma once

#include "guest/guest.h"
#include "guest/unhooked.h"
#include "title/records.h"

namespace title {

/// Part of a cutscene's scenery that swings about its pivot.
struct SwingingPoint {
    enum Phase : u8 {
        at_rest = 0,
        swinging = 1,
        fading_out = 2,
    };

    u8 unknown_0[24];
    Ptr<SceneFrame> frame;  // null: none found yet
    u8 number;              // in the frame's name
    Phase phase;
    u32 delay;           // frames until the next step
    s32 fade_frames;     // left in the second phase's present swing
    s32 swing_frames;    // left in the present swing
    f32 fade_angle;      // of the second phase
    f32 fade_step;       // each frame
    u8 fade_direction;   // 0 or 1
    s32 fade_swings;     // left in the second phase
    f32 swing_angle;     // its sine gives the deflection
    f32 swing_step;      // each frame
    u8 swing_direction;  // 0 or 1
    s32 swing_length;    // frames
    u8 unknown_76[4];
};
static_assert(sizeof(SwingingPoint) == 80);

/// How many points swing, and how.
struct SwingingPointSet {
    s32 count;
    f32 rate;
    s32 swing_length;  // frames
    f32 amplitude;
    s32 fade_length;  // frames of a swing in the second phase
    s32 start_mask;   // a point at rest starts when a random number has none of these bits
};
static_assert(sizeof(SwingingPointSet) == 24);

/// Finds the scenery of a point by its number, which has one digit below 10 in short names; null without any.
Ptr<SceneFrame> swinging_point_find(u32 number, bool has_short_name);

/// Makes one of the image's sets of points; keeps a set that exists.
void swinging_point_set_create(u32 set_index, bool variant);
void swinging_point_set_destroy();

/// Moves every point on, once for each frame of the console that has passed. How far they swing only the image knows.
void swinging_point_set_update();
inline constexpr Unhooked<void()> swinging_point_set_update_unhooked{0x00138740};

// The steps of that

/// Gives the point a random part of the scenery that no other point has; it may find none.
void swinging_point_pick_frame(SwingingPoint& point);

/// Turns the point's frame about its pivot.
void swinging_point_place(SwingingPoint& point, f32 angle_x, f32 angle_y, f32 angle_z);

/// Whether the point always swings one way, or always the other.
bool swinging_point_is_in_first_list(Ptr<SwingingPoint> point);
bool swinging_point_is_in_second_list(Ptr<SwingingPoint> point);

inline constexpr Ptr<Ptr<SwingingPoint>> swinging_points{0x3559A4};  // as many as the set says; null: none

inline constexpr Array<const SwingingPointSet, 2> swinging_point_sets{0x21B0C0};

inline constexpr Text swinging_point_name{0x20C150,
                                          "point_00"};  // eight characters; a number takes the place of the last two

}  // namespace title
