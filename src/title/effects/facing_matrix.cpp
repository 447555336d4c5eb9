// Upright effects turn about the vertical axis only.
#include "title/effects/facing_matrix.h"

#include "title/maths/angles.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/scalar_math.h"
#include "title/scene/scene_draw_list.h"

namespace title {

// Takes the heading of the camera's third axis in the x-z plane, adds half a turn and rotates
// about y alone, so the camera's pitch never tilts upright effects.
GUEST_FUNCTION(sub_000E1490, facing_matrix_update);
void facing_matrix_update() {
    const Vec3& view = scene_camera_world->axis(2);
    const f32 back = static_cast<f32>(math_arctangent_2(view.x, view.z) + half_turn);
    *facing_matrix = identity;
    mat4_set_euler_angles(*facing_matrix, 0, back, 0);
}

}  // namespace title
