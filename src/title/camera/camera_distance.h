// Holds the three distances from which the camera watches the hero and blends between near and far.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Distances and heights at which the follow camera stays.
struct CameraProfile {
    f32 near_distance;  // from the anchor, at a distance blend of 0
    f32 near_height;
    u8 unknown_8[8];
    f32 middle_distance;  // nothing reads it
    f32 middle_height;    // nothing reads it
    u8 unknown_24[8];
    f32 far_distance;  // at a distance blend of 1
    f32 far_height;
    u8 unknown_40[8];
};
static_assert(sizeof(CameraProfile) == 48);

inline constexpr Ptr<f32> camera_near_height{0x31FA88};  // at a distance blend of 0; nothing sets it
inline constexpr Ptr<Ptr<CameraProfile>> current_camera_profile{0x320280};
inline constexpr Ptr<f32> blend_fall_time{0x32029C};            // game clock when the distance blend fell last
inline constexpr Ptr<f32> distance_blend{0x3202B4};             // 0: near, 1: far
inline constexpr Ptr<CameraProfile> camera_profiles{0x3202B8};  // 3 entries

inline constexpr Ptr<const f32> distance_blend_step{0x1FABDC};  // by which the blend falls in a frame

/// Lowers the distance blend to match how close the camera has come to its anchor.
inline constexpr Original<void()> camera_distance_blend_lower_to_anchor{0x00013380};

/// Fills the three distance profiles and takes the one that the camera's and the hero's room ask for.
inline constexpr Original<void()> camera_distance_select_profile{0x00013E30};

/// Lowers the distance blend by one step.
inline constexpr Original<void()> camera_distance_blend_lower{0x00013FD0};

/// Raises the distance blend by one step once some time has passed since it last fell.
inline constexpr Original<void()> camera_distance_blend_raise{0x00014050};

}  // namespace title
