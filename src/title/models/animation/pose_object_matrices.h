// Answers where each node of an animated skeleton is at this moment and finds nodes by name.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// The poses between which a skeleton stands.
struct PoseBlend {
    static constexpr u32 limit = 8;

    Ptr<PoseMatrix> poses[limit];  // each has one matrix for each node
    f32 weights[limit];            // sum 1
    u32 count;                     // 0: the skeleton stands at rest
};
static_assert(sizeof(PoseBlend) == 68);

/// Bone matrix of three rows with the translation at their ends.
struct PoseMatrix {
    Vec4 rows[3];  // x, y, z: row of the rotation; w: component of the translation
};
static_assert(sizeof(PoseMatrix) == 48);

/// Returns the number of the node with that name, for which it waits, or -1.
s32 pose_object_find_node(Ptr<PoseObject> pose, Ptr<char> name);

// Where a node is in the model's space: now, and at rest. Skinning matrices lead from one to the other. All are the
// identity while the skeleton is not loaded, and for nodes that it lacks.

void pose_object_get_node_matrix(Ptr<PoseObject> pose, s32 node, Mat4& out);
void pose_object_get_bind_matrix(Ptr<PoseObject> pose, s32 node, Mat4& out);
void pose_object_get_skinning_matrix(Ptr<PoseObject> pose, s32 node, Mat4& out);

/// Writes the skinning matrix of one node, or of all nodes for -1, into a table of all of them.
void pose_object_fill_skinning_table(Ptr<PoseObject> pose, Ptr<SkeletonData> skeleton, Ptr<Mat4> table, s32 node);

/// Handler of the object type: writes the skinning matrices with which the model is drawn.
bool pose_object_evaluate(Ptr<PoseObject> pose, Ptr<PoseWorkRecord> target, const Mat4* world);

}  // namespace title
