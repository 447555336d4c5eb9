// Blends poses; runs for every bone of every character.
#include "title/models/bone_matrix_blend.h"

#include "title/models/pose_object_matrices.h"

namespace title {

/// The rows of the matrix are those of the pose without the translations, which stand at their ends.
static void add_weighted(Mat4& matrix, const PoseMatrix& pose, f32 weight) {
    for (int i = 0; i < 3; ++i) {
        matrix.axis(i) += pose.rows[i].xyz() * weight;
    }
    matrix.translation() += Vec3{pose.rows[0].w, pose.rows[1].w, pose.rows[2].w} * weight;
}

GUEST_FUNCTION(sub_0015AF20, bone_matrix_blend)
void bone_matrix_blend(Ptr<Mat4> out, Ptr<Ptr<PoseMatrix>> poses, u32 bone_count, Ptr<f32> weights, u32 pose_count) {
    constexpr Mat4 nothing{{{0, 0, 0, 0}, {0, 0, 0, 0}, {0, 0, 0, 0}, {0, 0, 0, 1}}};
    for (u32 bone = 0; bone < bone_count; ++bone) {
        Mat4 blended = pose_count ? nothing : identity;
        for (u32 i = 0; i < pose_count; ++i) {
            add_weighted(blended, poses[i][bone], weights[i]);
        }
        out[bone] = blended;
    }
}

}  // namespace title
