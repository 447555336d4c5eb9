// Blends poses; runs for every bone of every character.
#include "title/models/animation/bone_matrix_blend.h"

#include "title/models/animation/pose_object_matrices.h"

namespace title {

// Sums each bone's matrix over the poses, scaled by their weights, and moves the w of the three
// rows into the last row as the translation. The weights are not normalised: two of 0.25 halve
// both axes and translation, while the corner element stays 1.
Mat4 bone_matrix_of(const Ptr<PoseMatrix>* poses, u32 bone, const f32* weights, u32 pose_count) {
    if (pose_count == 0) {
        return identity;
    }
    PoseMatrix sum{};
    for (u32 i = 0; i < pose_count; ++i) {
        const PoseMatrix& pose = poses[i].get()[bone];
        for (int row = 0; row < 3; ++row) {
            sum.rows[row] += pose.rows[row] * weights[i];
        }
    }
    const auto& [x, y, z] = sum.rows;
    return {{{x.x, x.y, x.z, 0}, {y.x, y.y, y.z, 0}, {z.x, z.y, z.z, 0}, {x.w, y.w, z.w, 1}}};
}

GUEST_FUNCTION(sub_0015AF20, bone_matrix_blend);
void bone_matrix_blend(Ptr<Mat4> out, Ptr<Ptr<PoseMatrix>> poses, u32 bone_count, Ptr<f32> weights, u32 pose_count) {
    for (u32 bone = 0; bone < bone_count; ++bone) {
        out[bone] = bone_matrix_of(poses.get(), bone, weights.get(), pose_count);
    }
}

}  // namespace title
