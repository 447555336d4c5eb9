// Blends a character's running animations into weighted poses and keeps built poses for reuse.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Builds one pose of the whole skeleton from a base key, an optional top animation and optional node overrides.
inline constexpr Original<void(Ptr<SkeletonData> skeleton, Ptr<Ptr<PackedTransformTrack>> base_tracks, u32 base_key,
                               Ptr<Ptr<PackedTransformTrack>> top_tracks, Ptr<KeyBlend> top_keys,
                               Ptr<u8> override_flags, Ptr<Mat4> override_matrices, Ptr<PoseMatrix> pose)>
    pose_blend_build_pose{0x00170E10};

/// Reduces an object's animations and overrides to at most eight weighted poses for this moment, using the pose cache.
inline constexpr Original<void(Ptr<PoseObject> pose, Ptr<SkeletonData> skeleton, PoseBlend& blend)> pose_blend_compute{
    0x00171170};

}  // namespace title
