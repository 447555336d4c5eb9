// Blends several skeleton poses by weight into the bone matrices a model is drawn with.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Writes one matrix per bone, the weighted sum of all poses; without poses identity matrices.
inline constexpr Original<void(Ptr<Mat4> out, Ptr<Ptr<PoseMatrix>> poses, u32 bone_count, Ptr<f32> weights,
                               u32 pose_count)>
    bone_matrix_blend{0x0015AF20};

}  // namespace title
