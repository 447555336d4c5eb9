// The path leads straight from one of four points to the next, and turns with the camera about the upright axis.
#include "title/effects/ribbons/growing_streak.h"

#include <algorithm>
#include <array>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/crossing_ribbons.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_material.h"
#include "title/effects/facing_matrix.h"

namespace title {

// Draws a streak along a path of 30 points that is worked out anew in each immediate draw. Command
// and update just run the phase; its progress decides how many points are reached and how bright
// they are. The effect stores no path.
static constexpr int point_count = 30;

static Ptr<GrowingStreak> growing_streak_create(Ptr<char> name) {
    const auto effect = effect_create<GrowingStreak>(name, growing_streak_node_type);
    if (effect) {
        effect->update = phased_effect_update_run;
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start;
        effect_material_init(effect->material, ribbon_texture_name, BlendMode::add);
    }
    return effect;
}
GUEST_FUNCTION(sub_0010A9E0, growing_streak_create);

/// A point of the path, which is thin at both ends.
static RibbonPoint path_point(int index) {
    constexpr Ptr<const Vec3> key_points{0x21AF78};
    constexpr Number step{0x20C318, 0.11111111}, growth{0x1FAC38, 0.1};
    constexpr int points_between_keys = 10;
    constexpr f64 half_width = 5;
    // Ten points lead from one key point to the next in steps of a ninth, so index 9 already lies
    // on the second key point, as does index 10. Index 14 is 4/9 of the way from the second to the
    // third.
    const int key = index / points_between_keys;
    // The half width rises from 0 at index 0 to 5 at index 10, stays there up to index 20, and
    // falls to 0.5 at index 29.
    const f64 from_end = index <= 10 ? index * growth : index > 19 ? (point_count - index) * growth : 1;
    return {interpolate(key_points[key], key_points[key + 1], index % points_between_keys * step),
            from_end * half_width};
}

/// How many points of the path the streak has reached.
static int reached_points(f32 progress) {
    constexpr Number all{0x1FBC88, 30};
    // The whole path is reached at a quarter of the phase; at progress 0.125 it is 0.5 * 30 = 15
    // points. The clamp keeps the count within the path array.
    return static_cast<int>(std::clamp(std::min(1.0f, progress * 4) * all, 0.0, f64{point_count}));
}

GUEST_FUNCTION(sub_0010AA00, growing_streak_draw);
void growing_streak_draw(Ptr<GrowingStreak> effect, const Mat4& matrix, bool draw_now) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    std::array<RibbonPoint, point_count> path;
    for (int i = 0; i < point_count; ++i) {
        path[i] = path_point(i);
    }
    const int reached = reached_points(effect->progress);
    // Falls from 2 to 0 over the phase, so it is 1.5 when the streak is complete.
    const f64 bright = (1 - effect->progress) * 2;
    render_reset_draw_state();
    // A copy, so that the shared matrix keeps its translation. Of the effect's own matrix just the
    // place is used, not its turn or size.
    Mat4 place = *facing_matrix;
    place.translation() = matrix.translation();
    render_set_world(place);
    const CurrentMaterial material(effect->material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (int i = 1; i < reached; ++i) {
        crossing_ribbons_draw(run, path, i, reached - 1, effect_colour(bright, bright, bright, 0));
    }
}

}  // namespace title
