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

/// Lowers the distance blend to match how close the camera has come to its anchor.
void camera_distance_blend_lower_to_anchor();

/// Fills the three distance profiles and takes the one that the camera's and the hero's room ask for.
void camera_distance_select_profile();

/// Where the camera stays: how far behind the hero and how high above him.
struct CameraOffset {
    f32 distance, height;
};

/// The offset between near and far that the zoom and the distance blend ask for.
CameraOffset camera_distance_offset();

/// Lowers the distance blend by one step.
void camera_distance_blend_lower();

/// Raises the distance blend by one step once some time has passed since it last fell.
void camera_distance_blend_raise();

inline constexpr Ptr<f32> camera_near_height{0x31FA88};  // at a distance blend of 0; nothing sets it
inline constexpr Ptr<Ptr<CameraProfile>> current_camera_profile{0x320280};
inline constexpr Ptr<f32> blend_fall_time{0x32029C};  // game clock when the distance blend fell last
inline constexpr Ptr<f32> distance_blend{0x3202B4};   // 0: near, 1: far
inline constexpr Array<CameraProfile, 3> camera_profiles{0x3202B8};

}  // namespace title
