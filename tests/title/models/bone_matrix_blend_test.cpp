// The bones of a character between several poses.
#include "title/models/animation/bone_matrix_blend.h"

#include "support/heap_test.h"
#include "title/models/animation/pose_object_matrices.h"

using namespace title;

namespace {

using BoneMatrixBlendTest = HeapTest;

TEST_F(BoneMatrixBlendTest, AddsPosesByWeight) {
    constexpr u32 bones = 2, pose_count = 5;
    const Ptr<Ptr<PoseMatrix>> poses = heap_new<Ptr<PoseMatrix>>(pose_count);
    const Ptr<f32> weights = heap_new<f32>(pose_count);
    for (u32 i = 0; i < pose_count; ++i) {
        poses[i] = heap_new<PoseMatrix>(bones);
        // Only the last number differs between the poses, which shows that each of them is added:
        // (0 + 1 + 2 + 3 + 4) * 0.5 = 5.
        poses[i][1] = {{{1, 2, 3, 10}, {4, 5, 6, 20}, {7, 8, 9, static_cast<f32>(i)}}};
        weights[i] = 0.5f;
    }
    const Ptr<Mat4> out = heap_new<Mat4>(bones + 1);
    bone_matrix_blend(out, poses, bones, weights, pose_count);
    // The weights add up to 2.5 and are not scaled to 1. The fourth column of a pose becomes the
    // last row, whose w stays 1.
    const Vec4 wanted[] = {{2.5f, 5, 7.5f, 0}, {10, 12.5f, 15, 0}, {17.5f, 20, 22.5f, 0}, {25, 50, 5, 1}};
    for (int i = 0; i < 4; ++i) {
        EXPECT_EQ(distance(out[1].rows[i], wanted[i]), 0) << i;
    }
    EXPECT_EQ(out[0].rows[3].w, 1);
    EXPECT_EQ(out[2].rows[3].w, 0) << "there are two bones";
    // Without poses the bones get the identity, in place of what the first call left there.
    bone_matrix_blend(out, nullptr, bones, nullptr, 0);
    EXPECT_EQ(out[1].rows[0].x, 1);
    EXPECT_EQ(out[1].rows[3].x, 0);
}

}  // namespace
