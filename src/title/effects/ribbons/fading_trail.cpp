// A trail through the places where its effect was drawn since the start.
#include "title/effects/ribbons/fading_trail.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/crossing_ribbons.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_material.h"
#include "title/effects/ribbons/growing_streak.h"
#include "title/system/heap.h"

namespace title {

// Gathers the places at which the effect is drawn and lays crossing ribbons through them. A start
// empties the trail and the update runs the phase, but the trail lengthens in the draw, so an
// effect that is not drawn gains no points. The array holds point_limit places, and the drawing's
// fixed buffer relies on the same limit.
static constexpr s32 point_limit = 50;

static void fading_trail_command(Ptr<FadingTrail> effect, EffectCommand command, f32 value) {
    // The phase gets twice the commanded value.
    phased_effect_command_start(effect, command, value * 2);
    if (command == EffectCommand::start) {
        // The length needs no reset here: lengthen_trail sets it to 1 when it finds no points.
        effect->point_count = 0;
    }
}
GUEST_FUNCTION(sub_0010C3F0, fading_trail_command);

static Ptr<FadingTrail> fading_trail_create(Ptr<char> name) {
    const auto effect = effect_create<FadingTrail>(name, fading_trail_node_type);
    if (effect) {
        effect->update = phased_effect_update_run;
        effect->get_state = phased_effect_get_state;
        effect->command = fading_trail_command;
        effect_material_init(effect->material, ribbon_texture_name, BlendMode::add);
        effect->points = heap_new<Vec3>(point_limit);
    }
    return effect;
}
GUEST_FUNCTION(sub_0010C4C0, fading_trail_create);

/// The newest point stays with the effect until the next one has its time.
static void lengthen_trail(FadingTrail& effect, const Vec3& place) {
    // A full trail stays as it is, and its newest point no longer follows the effect.
    if (!effect.points || effect.point_count == point_limit) {
        return;
    }
    const s32 old_count = effect.point_count;
    // The length keeps fractions of a step between draws, and the limit keeps the rounded count
    // inside the array. From 3 points and 2 steps come 5: the fourth lies half way between the
    // third and the present place, the fifth at that place.
    effect.length = old_count == 0 ? 1 : std::min<f64>(effect.length + effect_frame_steps(), point_limit);
    effect.point_count = static_cast<s32>(std::lround(effect.length));
    const Vec3 begin = old_count == 0 ? place : effect.points[old_count - 1];
    for (s32 i = old_count; i < effect.point_count; ++i) {
        effect.points[i] =
            interpolate(begin, place, static_cast<f32>(i + 1 - old_count) / (effect.point_count - old_count));
    }
    // Needed when rounding adds no point: the newest one is then moved along with the effect.
    effect.points[effect.point_count - 1] = place;
}

/// The trail darkens as a whole, and from its begin to the effect.
static void draw_trail(FadingTrail& effect) {
    constexpr f64 half_width = 3;
    const std::span<const Vec3> points = items(effect.points, effect.point_count);
    std::array<RibbonPoint, point_limit> way;
    std::ranges::transform(points, way.begin(), [](const Vec3& place) { return RibbonPoint{place, half_width}; });
    const CurrentMaterial material(effect.material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    const f64 count = static_cast<f64>(points.size());
    // Starts at 1 since a piece joins a point to the one before it; a single point draws nothing.
    for (std::size_t i = 1; i < points.size(); ++i) {
        // With 10 points and progress 0.25, the first piece has light 0.75 * 1 * 2 = 1.5 and the
        // last 0.75 * 0.2 * 2 = 0.3.
        const f64 light = (1 - effect.progress) * (1 - (i - 1) / count) * 2;
        crossing_ribbons_draw(run, way, i, count, effect_colour(light, light, light, 0));
    }
}

GUEST_FUNCTION(sub_0010C510, fading_trail_draw);
void fading_trail_draw(Ptr<FadingTrail> effect, const Mat4& matrix, bool draw_now) {
    // A mirrored pass is left out altogether, so that its matrix adds no place to the trail.
    if (*scene_is_mirrored || !effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    lengthen_trail(*effect, matrix.translation());
    render_reset_draw_state();
    // The points are places in the world already, so the effect's matrix must not move them again.
    render_set_world(identity);
    draw_trail(*effect);
}

}  // namespace title
