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

/// Finds the poses between which an animated skeleton stands at this moment, and how much each counts.
void pose_blend_compute(Ptr<PoseObject> pose, Ptr<SkeletonData> skeleton, PoseBlend& blend);

/// Builds the pose of one key. With an animation on top, `top_keys` has its keys with weights that add up to how much
/// it covers. The overrides are arrays with an entry for each node; null: none.
void pose_blend_build_pose(Ptr<SkeletonData> skeleton, Ptr<Ptr<PackedTransformTrack>> tracks, u32 key,
                           Ptr<Ptr<PackedTransformTrack>> top_tracks, const KeyBlend* top_keys,
                           const bool* is_overridden, const Mat4* overrides, PoseMatrix* pose);

// These take kept poses away from what will be freed.

void pose_blend_forget_keys(AnimationData& animation);
void pose_blend_forget_moments(PoseAnimation& animation);

}  // namespace title
