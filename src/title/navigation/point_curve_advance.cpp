// Carries things along a smooth curve at an even speed, however far apart its points are.
#include "title/navigation/point_curve_advance.h"

#include "title/maths/curve_path.h"
#include "title/system/game_state.h"

namespace title {

GUEST_FUNCTION(sub_000A3A60, point_curve_advance_step);
void point_curve_advance_step(Ptr<CurvePath> curve, f32& parameter, Vec3& position, Vec3* direction, f32 speed) {
    constexpr Number least_slope{0x204C64, 0.001};  // below it the curve stands still
    if (!curve) {
        return;  // it has gone with its level: who was on it stays where he is
    }
    Vec4 point, slope;
    curve_path_evaluate(curve, parameter, &point, &slope);
    position = point.xyz();
    const f64 pace = length(slope.xyz());  // units to a point
    if (pace > least_slope) {
        if (direction) {
            *direction = slope.xyz() * static_cast<f32>(1 / pace);
        }
        parameter = static_cast<f32>(parameter + *frame_duration / pace * speed);
    }
    if (const f32 count = static_cast<f32>(curve->point_count); curve->is_closed && parameter >= count) {
        parameter -= count;
    }
}

GUEST_FUNCTION(sub_000A3B60, point_curve_advance);
void point_curve_advance(Ptr<CurvePath> curve, f32& parameter, Vec3& position, Vec3* direction, f32 speed, s32 steps) {
    for (s32 i = 0; i < steps; ++i) {
        point_curve_advance_step(curve, parameter, position, direction, speed / static_cast<f32>(steps));
    }
}

}  // namespace title
