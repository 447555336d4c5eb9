// Animated skeletons: their files, and what turns their bones by hand.
#include "title/models/animation/pose_object.h"

#include "title/files/resource_loader.h"
#include "title/models/animation/animation_file.h"
#include "title/models/animation/packed_track.h"
#include "title/models/animation/pose_blend.h"
#include "title/models/animation/skeleton_file.h"
#include "title/models/model_renderer.h"
#include "title/models/model_system.h"
#include "title/system/frame_clock.h"
#include "title/system/heap.h"

namespace title {

// Creates and destroys animated skeletons and their animations, and keeps what gameplay lays on
// them: matrices for single nodes and one animation on top. Both kinds of object hold a file, and
// an idle flag remembers whether that hold is a demand, so that the destroy handlers can pick the
// matching release. Node records are made at the first override, which needs a loaded skeleton;
// pose_blend_compute later reads them along with the top animation.
GUEST_FUNCTION(sub_00171EC0, pose_object_create);
Ptr<PoseObject> pose_object_create(Ptr<char> file_name, ModelLoading loading) {
    const auto pose = typed_object_create(static_cast<u16>(*pose_object_type), sizeof(PoseObject)).as<PoseObject>();
    if (pose) {
        pose->skeleton = model_file_acquire(file_name, loading);
        pose->flags = loading == ModelLoading::suspended ? PoseObject::skeleton_is_idle : 0;
    }
    return pose;
}

GUEST_FUNCTION(sub_00171FB0, pose_animation_create);
Ptr<PoseAnimation> pose_animation_create(Ptr<PoseObject> owner, Ptr<char> file_name, ModelLoading loading) {
    const auto animation = typed_instance_create(owner, sizeof(PoseAnimation)).as<PoseAnimation>();
    if (animation) {
        animation->file = model_file_acquire(file_name, loading);
        animation->flags = loading == ModelLoading::suspended ? AnimPlayRecord::file_is_idle : 0;
    }
    return animation;
}

// The flag has to change together with the demand, because pose_object_destroy chooses the kind of
// release by it. Neither this nor pose_object_resume tests the flag first, so calls should
// alternate.
GUEST_FUNCTION(sub_00171F30, pose_object_suspend);
void pose_object_suspend(Ptr<PoseObject> pose) {
    resource_drop_demand(pose->skeleton);
    pose->flags |= PoseObject::skeleton_is_idle;
}

GUEST_FUNCTION(sub_00171F50, pose_object_resume);
void pose_object_resume(Ptr<PoseObject> pose, bool queued) {
    resource_demand(pose->skeleton, queued);
    pose->flags &= static_cast<u8>(~PoseObject::skeleton_is_idle);
}

/// Makes a record for each node; null while the skeleton is not loaded.
static Ptr<NodeOverride> create_overrides(const PoseObject& pose) {
    const ResourceUse<SkeletonData> skeleton(pose.skeleton);
    const auto overrides = skeleton ? heap_new<NodeOverride>(skeleton->node_count) : nullptr;
    for (NodeOverride& node : items(overrides, skeleton ? skeleton->node_count : 0)) {
        // Every record starts unused, so nodes that gameplay never touches keep their animated
        // pose although the array covers the whole skeleton.
        node = {.is_unused = true, .stamp = 0, .current = 0, .unknown_12 = {}, .matrices = {identity, identity}};
    }
    return overrides;
}

GUEST_FUNCTION(sub_00172130, pose_object_set_node_override);
void pose_object_set_node_override(Ptr<PoseObject> pose, s32 node, const Mat4& matrix) {
    if (!pose) {
        return;  // his model is missing
    }
    if (!pose->overrides) {
        pose->overrides = create_overrides(*pose);
    }
    // The node is checked against the size of the block, which was made for the skeleton's node
    // count; the skeleton need not be in use here. Node 2, for example, needs room for 3 records
    // of 144 bytes, which is 432.
    if (!pose->overrides || node < 0 || !heap_has_room(pose->overrides, (node + 1) * sizeof(NodeOverride))) {
        return;
    }
    NodeOverride& record = pose->overrides[node];
    // The first write in a tick switches slots, so the other slot keeps the former matrix for
    // blending. Further writes in the same tick replace only the current one; switching again
    // would lose the former matrix.
    if (record.stamp != *frame_stamp) {
        record.stamp = *frame_stamp;
        record.current = record.current == 0;
    }
    record.matrices[record.current] = matrix;
    record.is_unused = false;
}

// The pointer must become null, as that is what makes the next override build fresh records and
// the blend see none.
GUEST_FUNCTION(sub_00172210, pose_object_clear_node_overrides);
void pose_object_clear_node_overrides(Ptr<PoseObject> pose) {
    heap_free(pose->overrides);
    pose->overrides = nullptr;
}

GUEST_FUNCTION(sub_001726C0, pose_object_set_top_animation);
void pose_object_set_top_animation(Ptr<PoseObject> pose, Ptr<PoseAnimation> animation) {
    if (!pose) {
        return;
    }
    if (const Ptr<PoseAnimation> former = pose->top_animation) {
        ListNode& link = former->link;
        // Unlinking comes first, so that the tail's previous node cannot be the former animation
        // itself. Placed last, it gets only the share that all others leave.
        list_node_unlink(link);
        list_node_insert(*pose->tail.previous, link, former);
    }
    pose->top_animation = animation;
}

GUEST_FUNCTION(sub_00172020, pose_animation_is_loaded);
bool pose_animation_is_loaded(Ptr<PoseAnimation> animation) {
    return resource_has_arrived(animation->file);
}

GUEST_FUNCTION(sub_00172050, pose_animation_get_last_key);
u16 pose_animation_get_last_key(Ptr<PoseAnimation> animation) {
    const ResourceUse<AnimationData> data(animation->file);
    // The cast matters for a file without keys: 30 keys give 29, while 0 wraps round to 0xFFFF.
    return data ? static_cast<u16>(data->key_count() - 1) : anim_play_unknown_frame;
}

GUEST_FUNCTION(sub_001720B0, pose_animation_destroy);
void pose_animation_destroy(Ptr<PoseAnimation> animation) {
    // Cached poses point to this record and are linked into its list, so they are detached before
    // it goes away. The owner's top pointer is cleared for the same reason.
    pose_blend_forget_moments(*animation);
    const Ptr<PoseObject> owner = animation->object.as<PoseObject>();
    if (owner->top_animation == animation) {
        owner->top_animation = nullptr;
    }
    if (animation->flags & AnimPlayRecord::file_is_idle) {
        resource_release_idle(animation->file);
    } else {
        resource_release(animation->file);
    }
}

GUEST_FUNCTION(sub_00171F70, pose_object_destroy);
void pose_object_destroy(Ptr<PoseObject> pose) {
    pose_object_clear_node_overrides(pose);
    // The renderer's note of the last posed object must not outlive the object.
    if (*last_posed_object == pose) {
        *last_posed_object = nullptr;
    }
    if (pose->flags & PoseObject::skeleton_is_idle) {
        resource_release_idle(pose->skeleton);
    } else {
        resource_release(pose->skeleton);
    }
}

}  // namespace title
