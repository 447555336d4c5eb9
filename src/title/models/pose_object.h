// Animated skeletons: the animations they play and the nodes moved by hand.
#pragma once

#include "guest/guest.h"
#include "title/models/anim_play_record.h"
#include "title/models/model_instance.h"
#include "title/records.h"
#include "title/scene/typed_object.h"
#include "title/system/linked_list.h"

namespace title {

/// Matrix by which gameplay turns one bone.
struct NodeOverride {
    bool is_unused;  // 1 until the node is given a matrix
    u32 stamp;       // tick in which the current matrix was written
    u32 current;     // index of the newest matrix
    u8 unknown_12[4];
    Mat4 matrices[2];  // turn and move the node; drawing blends between both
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
    Ptr<ResourceRecord> skeleton;      // file with a SkeletonData
    Ptr<NodeOverride> overrides;       // one for each node; null before the first one is set
    Ptr<PoseAnimation> top_animation;  // laid over all others; null: none
};
static_assert(sizeof(PoseObject) == 40);

/// Creates an animated skeleton from a skeleton file, loaded now (1), queued (2) or suspended (3).
inline constexpr Original<Ptr<PoseObject>(Ptr<char> file_name, ModelLoading load_kind)> pose_object_create{0x00171EC0};

/// Gives up the need of the skeleton file's data and remembers it.
inline constexpr Original<void(Ptr<PoseObject> pose)> pose_object_suspend{0x00171F30};

/// Asks for the skeleton file's data again, at once or through the loader thread.
inline constexpr Original<void(Ptr<PoseObject> pose, bool queued)> pose_object_resume{0x00171F50};

/// Class handler before an object is freed: frees its node overrides and releases its skeleton file.
inline constexpr Original<void(Ptr<PoseObject> pose)> pose_object_destroy{0x00171F70};

/// Adds an animation file to an object, loaded now (1), queued (2) or suspended (3), and returns its play record.
inline constexpr Original<Ptr<PoseAnimation>(Ptr<PoseObject> owner, Ptr<char> file_name, ModelLoading load_kind)>
    pose_animation_create{0x00171FB0};

/// Tells whether the animation's data is loaded; never waits.
inline constexpr Original<bool(Ptr<PoseAnimation> animation)> pose_animation_is_loaded{0x00172020};

/// Class handler: the animation's last key index, 0xFFFF while it is not loaded or has no track.
inline constexpr Original<u16(Ptr<PoseAnimation> animation)> pose_animation_get_last_key{0x00172050};

/// Class handler before a play record is freed: detaches its cached poses and releases its file.
inline constexpr Original<void(Ptr<PoseAnimation> animation)> pose_animation_destroy{0x001720B0};

/// Turns and moves one node by the given matrix from this tick on; does nothing before the skeleton is loaded.
inline constexpr Original<void(Ptr<PoseObject> pose, s32 node, const Mat4& matrix)> pose_object_set_node_override{
    0x00172130};

/// Removes all node overrides of the object.
inline constexpr Original<void(Ptr<PoseObject> pose)> pose_object_clear_node_overrides{0x00172210};

/// Makes the animation the one layered over all others; the former one goes to the end of the object's list.
inline constexpr Original<void(Ptr<PoseObject> pose, Ptr<PoseAnimation> animation)> pose_object_set_top_animation{
    0x001726C0};

}  // namespace title
