// Answers where each node of an animated skeleton is at this moment and finds nodes by name.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Up to sixteen poses with their weights.
struct PoseBlend {
    Ptr<PoseMatrix> poses[8];  // each has one matrix for each node
    f32 weights[8];            // sum 1
    u32 count;                 // 0 to 8; 0: the skeleton stands at rest
};
static_assert(sizeof(PoseBlend) == 68);

/// Bone matrix of three rows with the translation at their ends.
struct PoseMatrix {
    Vec4 rows[3];  // x, y, z: row of the rotation; w: component of the translation
};
static_assert(sizeof(PoseMatrix) == 48);

/// Writes the current skinning matrix of one node, or of all nodes for -1, into the table.
inline constexpr Original<void(Ptr<PoseObject> pose, Ptr<SkeletonData> skeleton, Ptr<Mat4> table, s32 node)>
    pose_object_fill_skinning_table{0x00171A20};

/// Class handler: writes the whole skinning palette for the renderer; false while the skeleton is not loaded (the third
/// argument is not used).
inline constexpr Original<bool(Ptr<PoseObject> pose, Ptr<PoseWorkRecord> work, const Mat4* world)> pose_object_evaluate{
    0x00171CA0};

/// Waits for the skeleton and returns the index of the node with that name, ignoring case, or -1.
inline constexpr Original<s32(Ptr<PoseObject> pose, Ptr<char> name)> pose_object_find_node{0x00171D10};

/// Gives a node's current matrix in model space, the identity while the skeleton is not loaded.
inline constexpr Original<void(Ptr<PoseObject> pose, s32 node, Mat4& out)> pose_object_get_node_matrix{0x00171D80};

/// Gives a node's current skinning matrix, the identity while the skeleton is not loaded.
inline constexpr Original<void(Ptr<PoseObject> pose, s32 node, Mat4& out)> pose_object_get_skinning_matrix{0x00171E00};

/// Gives a node's rest matrix in model space, the identity while the skeleton is not loaded.
inline constexpr Original<void(Ptr<PoseObject> pose, s32 node, Mat4& out)> pose_object_get_bind_matrix{0x00171E70};

}  // namespace title
