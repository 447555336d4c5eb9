// Packs a list of key matrices into the compact track form when a file is loaded.
#pragma once

#include <span>

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Whether the keys turn, scale and move without shear, so that angles and scales say it all.
bool packed_track_is_rigid(std::span<const Mat4> keys);

/// Packs key matrices into one new block; null when there is no memory. A rigid track keeps angles and scales, any
/// other one whole matrices.
Ptr<PackedTransformTrack> packed_track_build(u32 key_count, Ptr<Mat4> matrices, bool rigid);

/// Closes a track section of a text file: packs the keys into the resource and frees the job.
void packed_track_complete_job(Ptr<TrackBuildJob> job);

}  // namespace title
