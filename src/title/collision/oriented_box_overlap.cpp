// Two boxes are apart when there is an axis on which they are: one of their own, or one upright on an edge of each.
#include "title/collision/oriented_box_overlap.h"

#include <cmath>

namespace title {

GUEST_FUNCTION(sub_00176330, oriented_box_overlap_test);
bool oriented_box_overlap_test(const Vec3& half_extents, const Mat4& other_in_own, const Vec3& other_half_extents) {
    const f32 *const a = &half_extents.x, *const b = &other_half_extents.x, *const t = &other_in_own.rows[3].x;
    f32 r[3][3], size[3][3];  // along an own axis, of an axis of the other box; and its magnitude
    for (int i = 0; i < 3; ++i) {
        for (int j = 0; j < 3; ++j) {
            r[i][j] = (&other_in_own.rows[j].x)[i];
            size[i][j] = std::fabs(r[i][j]);
        }
    }
    // The sums keep the title's order, on which the last bit depends.
    for (int i = 0; i < 3; ++i) {
        if (std::fabs(t[i]) > size[i][2] * b[2] + size[i][1] * b[1] + size[i][0] * b[0] + a[i]) {
            return false;
        }
    }
    for (int j = 0; j < 3; ++j) {
        const f32 distance = t[1] * r[1][j] + t[2] * r[2][j] + t[0] * r[0][j];
        if (std::fabs(distance) > size[1][j] * a[1] + size[0][j] * a[0] + size[2][j] * a[2] + b[j]) {
            return false;
        }
    }
    constexpr int others[3][2] = {{1, 2}, {0, 2}, {1, 0}};
    for (int i = 0; i < 3; ++i) {
        const auto& [p, q] = others[i];
        const f32 reaches[] = {size[i][2] * b[1] + size[i][1] * b[2] + size[q][0] * a[p] + size[p][0] * a[q],
                               size[i][0] * b[2] + size[q][1] * a[p] + size[p][1] * a[q] + size[i][2] * b[0],
                               size[i][0] * b[1] + size[q][2] * a[p] + size[p][2] * a[q] + size[i][1] * b[0]};
        for (int j = 0; j < 3; ++j) {
            if (std::fabs(t[q] * r[p][j] - t[p] * r[q][j]) > reaches[j]) {
                return false;
            }
        }
    }
    return true;
}

}  // namespace title
