// Blends several skeleton poses by weight into the bone matrices a model is drawn with.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Writes one matrix per bone, the weighted sum of all poses; without poses identity matrices.
void bone_matrix_blend(Ptr<Mat4> out, Ptr<Ptr<PoseMatrix>> poses, u32 bone_count, Ptr<f32> weights, u32 pose_count);

/// The matrix of one bone.
Mat4 bone_matrix_of(const Ptr<PoseMatrix>* poses, u32 bone, const f32* weights, u32 pose_count);

}  // namespace title
