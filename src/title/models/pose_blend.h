// Blends a character's running animations into weighted poses and keeps built poses for reuse.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/linked_list.h"

namespace title {

/// Pose of a whole skeleton that is kept for the next time it is needed.
struct PoseCacheEntry {
    ListNode recency_link;           // in the pose cache, the last used entry first
    ListNode shared_link;            // among an AnimationData's poses
    Ptr<AnimationData> animation;    // whose list holds shared_link; null: none
    ListNode private_link;           // among a PoseAnimation's poses
    Ptr<PoseAnimation> play_record;  // whose list holds private_link; null: none
    Ptr<PoseMatrix> pose;            // room for 64 nodes
    u32 key;                         // number of the key that the pose shows
    f32 time;                        // frame time for which a private pose holds
};
static_assert(sizeof(PoseCacheEntry) == 56);

/// Builds one pose of the whole skeleton from a base key, an optional top animation and optional node overrides.
inline constexpr Original<void(Ptr<SkeletonData> skeleton, Ptr<Ptr<PackedTransformTrack>> base_tracks, u32 base_key,
                               Ptr<Ptr<PackedTransformTrack>> top_tracks, Ptr<KeyBlend> top_keys,
                               Ptr<u8> override_flags, Ptr<Mat4> override_matrices, Ptr<PoseMatrix> pose)>
    pose_blend_build_pose{0x00170E10};

/// Reduces an object's animations and overrides to at most eight weighted poses for this moment, using the pose cache.
inline constexpr Original<void(Ptr<PoseObject> pose, Ptr<SkeletonData> skeleton, PoseBlend& blend)> pose_blend_compute{
    0x00171170};

}  // namespace title
