// Packs a list of key matrices into the compact track form when a file is loaded.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Closes a track section of a text file: tests the key matrices for shear, builds the packed track into the resource
/// and frees the job.
inline constexpr Original<void(Ptr<TrackBuildJob> job)> packed_track_complete_job{0x00181690};

/// Packs an array of key matrices into one new track block; the matrices stay untouched.
inline constexpr Original<Ptr<PackedTransformTrack>(u32 key_count, Ptr<Mat4> matrices, bool rigid)> packed_track_build{
    0x00185680};

}  // namespace title
