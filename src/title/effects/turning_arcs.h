// Arcs that turn around a place, brighter towards one end: flat ones, or bands that wind upwards.
#pragma once

#include <functional>
#include <span>

#include "guest/guest.h"
#include "title/drawing/primitive_batch.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct TurningArc {
    f32 angle;   // at which it begins; radians
    f32 length;  // angle that it covers; radians
    f32 radius;  // half of it for a flat arc
    f32 half_width;
    f32 height;      // of an upright band: at its begin
    f32 end_height;  // of an upright band
    f32 turn_speed;
    Vec4 colour;  // at its end; red, green, blue, alpha
};
static_assert(sizeof(TurningArc) == 44);

/// Its arcs stay where it was started.
struct AnchoredArcsEffect : AnchoredEffect {
    Ptr<TurningArc> arcs;  // owned
    u8 unknown_404[12];
};
static_assert(sizeof(AnchoredArcsEffect) == 416);

enum class ArcColour { blue, green };

/// Gives an effect its material and 75 upright bands. They are as far from the anchor as said, or up to 60 farther.
void anchored_arcs_create(AnchoredArcsEffect& effect, f64 least_radius, ArcColour colour);

/// Prepares drawing around the anchor.
void anchored_draw_begin(const AnchoredEffect& effect);

/// Moves all arcs on by a frame.
void arcs_turn(std::span<TurningArc> arcs, f64 speed);

/// Where an arc's two edges are, the outer one first, and its colour there.
struct ArcBorder {
    f64 radii[2];
    f64 heights[2];
    u32 colour;
};
using ArcBorders = std::function<ArcBorder(f64 along)>;  // from 0 at its begin to 1

/// Draws one arc. The first ten of an effect show only the beginning of the texture; on the others it grows with the
/// effect.
void arc_draw(const PrimitiveRun& run, const PhasedEffect& effect, std::size_t index, f32 angle, f32 length,
              const ArcBorders& borders);

/// The colour of a point on an arc: dark at the begin, full at the end.
u32 arc_colour(const PhasedEffect& effect, const TurningArc& arc, f64 along);

/// Draw the arcs of an effect below the present world transform, as far as the effect has faded in or out.
void flat_arcs_draw(const PhasedEffect& effect, EffectMaterial& material, std::span<const TurningArc> arcs);
void upright_arcs_draw(const PhasedEffect& effect, EffectMaterial& material, std::span<const TurningArc> arcs);

}  // namespace title
