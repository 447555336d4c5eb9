// Packs a list of key matrices into the compact track form when a file is loaded.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Above it all scales of a track are kept as floats.
inline constexpr Ptr<const f32> greatest_packed_scale{0x20FEA8};

/// Below it a key looks straight up or down and its last angle is 0.
inline constexpr Ptr<const f64> least_pitch_cosine{0x20FEB0};

inline constexpr Ptr<const f32> track_units_in_radian{0x20FEB8};  // the inverse of track_angle_unit

/// Above it all translations of a track are kept as floats.
inline constexpr Ptr<const f32> greatest_packed_distance{0x20FEBC};

/// Closes a track section of a text file: tests the key matrices for shear, builds the packed track into the resource
/// and frees the job.
inline constexpr Original<void(Ptr<TrackBuildJob> job)> packed_track_complete_job{0x00181690};

/// Packs an array of key matrices into one new track block; the matrices stay untouched.
inline constexpr Original<Ptr<PackedTransformTrack>(u32 key_count, Ptr<Mat4> matrices, bool rigid)> packed_track_build{
    0x00185680};

}  // namespace title
