// Arcs are strips of ten quads around an upright axis.
#include "title/effects/turning_arcs.h"

#include <cmath>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/rings/arc_whirl.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"

namespace title {

// Builds and draws glowing arcs, each a bent strip whose two borders are joined by quads. arc_draw
// walks along an arc and asks a border function for the radii, heights and colour at each step, so
// flat arcs and upright bands differ only in that function. The phase of the effect drives the
// texture, the light and the shape, while arcs_turn changes the angles separately.
static constexpr int segment_count = 10;
static constexpr Number step{0x1FAC38, 0.1};  // of one segment, along the arc

static void create_arc(TurningArc& arc, f64 least_radius, ArcColour colour) {
    constexpr Number radius_spread{0x205698, 40}, least_width{0x1FBF9C, 20}, width_spread{0x1FAC6C, 10},
        depth{0x204FA8, 80}, speed_spread{0x1FAC3C, 1.5}, least_light{0x1FB5EC, 0.4};
    constexpr f64 least_speed = 0.5;
    arc.angle = random_f32() * effect_half_turn;
    arc.length = 3;
    arc.radius = random_f32() * radius_spread + least_radius;
    arc.half_width = random_f32() * width_spread + least_width;
    // Between -80 and 0; the far end is set 10 to 20 higher.
    arc.height = random_f32() * depth - depth;
    arc.end_height = arc.height + (1 + random_f32()) * width_spread;
    arc.turn_speed = random_f32() * speed_spread + least_speed;
    const f32 light = (1 + random_f32()) * least_light;
    // Two channels share a light of 0.4 to 0.8 and the third is full, which gives a pale green or
    // a pale blue.
    arc.colour = colour == ArcColour::green ? Vec4{light, 1, light, 1} : Vec4{light, light, 1, 1};
}

void anchored_arcs_create(AnchoredArcsEffect& effect, f64 least_radius, ArcColour colour) {
    effect_material_init(effect.material, arc_texture_name, BlendMode::add,
                         MaterialFlag::usual | MaterialFlag::repeats);
    effect.count = effect_records_create(effect.arcs, 75);
    for (TurningArc& arc : items(effect.arcs, effect.count)) {
        create_arc(arc, least_radius, colour);
    }
}

void anchored_draw_begin(const AnchoredEffect& effect) {
    // Only the anchor is taken over, without any rotation, so the arcs stay around an upright axis
    // however the effect is turned.
    Mat4 place = identity;
    place.translation() = effect.anchor;
    render_reset_draw_state();
    render_set_world(place);
}

void arcs_turn(std::span<TurningArc> arcs, f64 speed) {
    for (TurningArc& arc : arcs) {
        turn_on(arc.angle, arc.turn_speed * speed);
    }
}

u32 arc_colour(const PhasedEffect& effect, const TurningArc& arc, f64 along) {
    // The light rises from 0 at the beginning of the arc to full at its end. Alpha is left alone;
    // with additive blending, dark colours are enough to make an arc vanish.
    const f64 light = along * phase_strength(effect);
    return effect_colour(arc.colour.x * light, arc.colour.y * light, arc.colour.z * light, arc.colour.w);
}

void arc_draw(const PrimitiveRun& run, const PhasedEffect& effect, std::size_t index, f32 angle, f32 length,
              const ArcBorders& borders) {
    constexpr std::size_t plain_arc_count = 10;
    const f64 grown = effect.state == EffectState::running ? effect.progress : 1;
    const f64 shown = effect.state == EffectState::holding ? 1 - effect.progress : 1;
    using Corners = std::array<BatchVertex, 2>;
    // An arc of length 3 turns by 0.3 radians in each segment.
    const f64 turn = length * step;  // from one border to the next
    const f64 turn_sine = std::sin(turn), turn_cosine = std::cos(turn);
    f64 sine = std::sin(f64{angle}), cosine = std::cos(f64{angle});
    const auto corners = [&](int segment) -> Corners {
        const f64 along = segment * step;
        const ArcBorder border = borders(along);
        // The first ten arcs use a narrow slice of the texture, from 1 to 0.9. For the others the
        // range follows the phase: running at progress 0.5 it goes from 0.5 to 0, and holding at
        // progress 0.75 from 1 to 0.75.
        const f64 texture = index < plain_arc_count ? 1 - along * step : grown * (1 - along * shown);
        const auto corner = [&](int edge) -> BatchVertex {
            const Vec3 place{border.radii[edge] * sine, border.heights[edge], border.radii[edge] * cosine};
            return {place, border.colour, {texture, edge}};
        };
        return {corner(0), corner(1)};
    };
    Corners from = corners(0);
    for (int segment = 1; segment <= segment_count; ++segment) {
        // Turns the direction by one segment with the angle sum formulas, which saves a sine and
        // cosine for each step. The new sine waits in a variable because the cosine still needs
        // the old one.
        const f64 next_sine = sine * turn_cosine + cosine * turn_sine;
        cosine = cosine * turn_cosine - sine * turn_sine;
        sine = next_sine;
        const Corners to = corners(segment);
        run.add_quad(from[0], to[0], to[1], from[1]);
        // The next quad starts from the very corners where this one ended, so no gap can open
        // between them.
        from = to;
    }
}

/// Where the borders of an arc lie.
using BorderOfArc = ArcBorder(const PhasedEffect& effect, const TurningArc& arc, f64 along);

static void draw_arcs(const PhasedEffect& effect, EffectMaterial& material, std::span<const TurningArc> arcs,
                      BorderOfArc* border) {
    const CurrentMaterial current(material);
    // One run takes the quads of all the arcs; the index passed on below decides which arcs count
    // as plain.
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (std::size_t i = 0; i < arcs.size(); ++i) {
        arc_draw(run, effect, i, arcs[i].angle, arcs[i].length,
                 [&](f64 along) { return border(effect, arcs[i], along); });
    }
}

/// Flat arcs widen while they fade out.
static ArcBorder border_of_flat_arc(const PhasedEffect& effect, const TurningArc& arc, f64 along) {
    // Twice the stored radius, growing to four times while the effect stops: a radius of 50 gives
    // 100, then 150 at progress 0.5 and 200 at 1.
    const f64 radius = arc.radius * 2 * (effect.state == EffectState::stopping ? 1 + effect.progress : 1);
    return {
        {radius + arc.half_width, radius - arc.half_width}, {arc.height, arc.height}, arc_colour(effect, arc, along)};
}

void flat_arcs_draw(const PhasedEffect& effect, EffectMaterial& material, std::span<const TurningArc> arcs) {
    draw_arcs(effect, material, arcs, border_of_flat_arc);
}

/// Bands widen while they rise to their places, and then narrow while they rise on.
static ArcBorder border_of_band(const PhasedEffect& effect, const TurningArc& arc, f64 along) {
    constexpr Number rise{0x204FA8, 80}, added_height{0x1FD058, 40}, widening{0x201130, 0.9};
    const bool fades = effect.state == EffectState::stopping;
    const f64 progress = effect.progress;
    // Grows from 0.1 to 1 and, while stopping, shrinks from 1 to 0.1, so the two phases meet at
    // full width.
    const f64 width = fades ? 1 - progress * widening : progress * widening + step;
    // Starts 80 below the place of the arc, reaches it at progress 1, and ends 80 above it after
    // the stop.
    const f64 begin = arc.height + rise * (fades ? progress : progress - 1);
    // The band also climbs along its length: with the heights from create_arc, its far end lies 50
    // to 60 above its beginning.
    const f64 height = begin + (arc.end_height + added_height - arc.height) * along;
    // Equal radii with different heights make the strip stand upright, whereas flat arcs have
    // equal heights and different radii.
    return {{arc.radius, arc.radius},
            {height + arc.half_width * width, height - arc.half_width * width},
            arc_colour(effect, arc, along)};
}

void upright_arcs_draw(const PhasedEffect& effect, EffectMaterial& material, std::span<const TurningArc> arcs) {
    draw_arcs(effect, material, arcs, border_of_band);
}

}  // namespace title
