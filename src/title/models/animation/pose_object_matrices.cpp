// From weighted poses to matrices.
#include "title/models/animation/pose_object_matrices.h"

#include "title/files/resource_cache.h"
#include "title/models/animation/bone_matrix_blend.h"
#include "title/models/animation/pose_blend.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/skeleton_file.h"
#include "title/models/model_renderer.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

// Answers questions about single nodes and fills whole matrix tables from the weighted poses of
// pose_blend_compute. The functions that start from a pose object take its skeleton into use first
// and fall back to identity, -1 or false when it is not loaded. Node numbers are indices into the
// skeleton's nodes, as pose_object_find_node returns them.
Mat4 skinning_matrix(const PoseBlend& blend, u32 node) {
    return bone_matrix_of(blend.poses, node, blend.weights, blend.count);
}

// The cast lets one comparison reject negative numbers too: -1 becomes 4294967295, which is beyond
// any node count.
bool has_node(const ResourceUse<SkeletonData>& skeleton, s32 node) {
    return skeleton && static_cast<u32>(node) < skeleton->node_count;
}

}  // namespace

GUEST_FUNCTION(sub_00171D10, pose_object_find_node);
s32 pose_object_find_node(Ptr<PoseObject> pose, Ptr<char> name) {
    const ResourceUse<SkeletonData> skeleton(pose->skeleton, true);
    for (u32 i = 0; skeleton && i < skeleton->node_count; ++i) {
        if (text_equals(skeleton->nodes[i].name, name)) {
            return static_cast<s32>(i);
        }
    }
    return -1;
}

GUEST_FUNCTION(sub_00171D80, pose_object_get_node_matrix);
void pose_object_get_node_matrix(Ptr<PoseObject> pose, s32 node, Mat4& out) {
    const ResourceUse<SkeletonData> skeleton(pose->skeleton);
    pose_object_get_skinning_matrix(pose, node, out);
    if (has_node(skeleton, node)) {
        // A skinning matrix is the inverse rest matrix times the node's posed matrix. Putting the
        // rest matrix in front cancels the first factor and leaves the posed matrix.
        out = skeleton->nodes[node].bind * out;
    }
}

GUEST_FUNCTION(sub_00171E70, pose_object_get_bind_matrix);
void pose_object_get_bind_matrix(Ptr<PoseObject> pose, s32 node, Mat4& out) {
    const ResourceUse<SkeletonData> skeleton(pose->skeleton);
    out = has_node(skeleton, node) ? skeleton->nodes[node].bind : identity;
}

// Each call computes the blend anew for just one node; for many nodes
// pose_object_fill_skinning_table does it once.
GUEST_FUNCTION(sub_00171E00, pose_object_get_skinning_matrix);
void pose_object_get_skinning_matrix(Ptr<PoseObject> pose, s32 node, Mat4& out) {
    const ResourceUse<SkeletonData> skeleton(pose->skeleton);
    out = identity;
    if (has_node(skeleton, node)) {
        PoseBlend blend;
        pose_blend_compute(pose, skeleton, blend);
        out = skinning_matrix(blend, static_cast<u32>(node));
    }
}

GUEST_FUNCTION(sub_00171A20, pose_object_fill_skinning_table);
void pose_object_fill_skinning_table(Ptr<PoseObject> pose, Ptr<SkeletonData> skeleton, Ptr<Mat4> table, s32 node) {
    PoseBlend blend;
    pose_blend_compute(pose, skeleton, blend);
    // The table is indexed by node even for a single one: node 5 gives the range 5 to 6 and writes
    // table[5]. Any number but -1 must be a valid node, as it is not checked here.
    const u32 first = node == -1 ? 0 : static_cast<u32>(node), end = node == -1 ? skeleton->node_count : first + 1;
    for (u32 i = first; i < end; ++i) {
        table[i] = skinning_matrix(blend, i);
    }
}

GUEST_FUNCTION(sub_00171CA0, pose_object_evaluate);
bool pose_object_evaluate(Ptr<PoseObject> pose, Ptr<PoseWorkRecord> target, const Mat4*) {
    const ResourceUse<SkeletonData> skeleton(pose->skeleton);
    if (!skeleton) {
        return false;
    }
    // The blend sits in guest memory because bone_matrix_blend is handed guest pointers to its
    // arrays.
    const GuestLocal<PoseBlend> blend;
    pose_blend_compute(pose, skeleton, *blend);
    bone_matrix_blend(target->bones, Ptr<Ptr<PoseMatrix>>::of(blend->poses[0]), skeleton->node_count,
                      Ptr<f32>::of(blend->weights[0]), blend->count);
    return true;
}

}  // namespace title
