// Animated skeletons: the animations they play and the nodes moved by hand.
#pragma once

#include "guest/guest.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/model_instance.h"
#include "title/records.h"
#include "title/scene/typed_object.h"
#include "title/system/linked_list.h"

namespace title {

/// Matrix by which gameplay turns one bone.
struct NodeOverride {
    b8 is_unused;  // until the node is given a matrix
    u32 stamp;     // tick in which the current matrix was written
    u32 current;
    u8 unknown_12[4];
    Mat4 matrices[2];  // of that tick and of the one before, between which drawing blends
};
static_assert(sizeof(NodeOverride) == 144);

/// Play record of one animation on a skeleton; begins like AnimPlayRecord.
struct PoseAnimation : AnimPlayRecord {
    Ptr<ResourceRecord> file;  // with an AnimationData, or a TrackResource when a NodeAttachment owns it
    ListHead cached_poses;     // PoseCacheEntry records that hold only for one moment of this animation
    u8 unknown_56[8];
};
static_assert(sizeof(PoseAnimation) == 64);

/// Animated skeleton with its running animations; a typed object.
struct PoseObject : TypedObject {
    static constexpr u8 skeleton_is_idle = 0x1;  // a flag: the object does not demand its file

    Ptr<ResourceRecord> skeleton;      // file with a SkeletonData
    Ptr<NodeOverride> overrides;       // one for each node; null before the first one is set
    Ptr<PoseAnimation> top_animation;  // laid over all others; null: none
};
static_assert(sizeof(PoseObject) == 40);

/// Creates an animated skeleton of a skeleton file, and adds an animation file to it, which plays once it is started.
Ptr<PoseObject> pose_object_create(Ptr<char> file_name, ModelLoading loading);
Ptr<PoseAnimation> pose_animation_create(Ptr<PoseObject> owner, Ptr<char> file_name, ModelLoading loading);

/// Gives up the need of the skeleton file, and takes that back.
void pose_object_suspend(Ptr<PoseObject> pose);
void pose_object_resume(Ptr<PoseObject> pose, bool queued);

/// Turns and moves a node from this tick on, after its animations; does nothing while the skeleton is not loaded.
void pose_object_set_node_override(Ptr<PoseObject> pose, s32 node, const Mat4& matrix);
void pose_object_clear_node_overrides(Ptr<PoseObject> pose);

/// Lays an animation over all others. The one that was on top before becomes the oldest one below it.
void pose_object_set_top_animation(Ptr<PoseObject> pose, Ptr<PoseAnimation> animation);

/// Tells whether the animation's file is loaded, even if it could not be read; never waits.
bool pose_animation_is_loaded(Ptr<PoseAnimation> animation);

// Handlers of the object type

/// Returns 0xFFFF while the file is not loaded, and when it moves nothing; 0 for one that could not be read.
u16 pose_animation_get_last_key(Ptr<PoseAnimation> animation);
void pose_animation_destroy(Ptr<PoseAnimation> animation);
void pose_object_destroy(Ptr<PoseObject> pose);

}  // namespace title
