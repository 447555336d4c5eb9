// A flat ring, and a band that stands in its middle.
#include "title/effects/rings/banded_ring.h"

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/rings/yellow_spark_ring.h"

namespace title {

// Draws a flat ring with an upright band in its middle, fading in while it runs and out after a
// hold. The command handler sets the phase, the update turns the effect idle once the shared fade
// reports its end, and the draw reads alpha from state and progress. A start also raises a flag,
// and the next draw that gets past its checks answers it by storing the matrix's position. From
// then on the ring stays there, even if the effect's matrix moves.
static void banded_ring_command(Ptr<BandedRing> effect, EffectCommand command, f32 value) {
    if (command == EffectCommand::start) {
        phase_begin(*effect, EffectState::running, value);
        effect->wants_anchor = true;
    } else if (command == EffectCommand::hold) {  // this class fades out then
        // The anchor is left alone here, so the ring fades out where it stood.
        phase_begin(*effect, EffectState::holding, value);
    }
}
GUEST_FUNCTION(sub_00128C10, banded_ring_command);

static void banded_ring_update(Ptr<BandedRing> effect) {
    if (phase_fade_two_ways(*effect)) {
        effect->state = EffectState::idle;
    }
}
GUEST_FUNCTION(sub_00128CB0, banded_ring_update);

static Ptr<BandedRing> banded_ring_create(Ptr<char> name) {
    const auto effect = effect_create<BandedRing>(name, banded_ring_node_type);
    if (effect) {
        effect->update = banded_ring_update;
        effect->get_state = phased_effect_get_state;
        effect->command = banded_ring_command;
        // The band's texture coordinate runs past 1 when the scroll nears its end, so the texture
        // has to repeat.
        effect_material_init(effect->material, ring_texture_name, BlendMode::blend,
                             MaterialFlag::usual | MaterialFlag::repeats);
    }
    return effect;
}
GUEST_FUNCTION(sub_00128DD0, banded_ring_create);

static void draw_ring(const BandedRing& effect) {
    constexpr Number band_height{0x1FABB8, 100}, ring_texture_rate{0x1FABC8, 0.01}, foot_alpha{0x1FB5FC, 0.3};
    constexpr Number flat_ring_step{0x20C708, 0.19634955};  // radians of one of 32 segments
    // By which the texture coordinate of the standing band grows with its length; also a factor in
    // light_spell_picture.
    constexpr Number band_texture_rate{0x20AF08, 0.02};
    constexpr Number flat_ring_inner_radius{0x20C704, 110}, flat_ring_outer_radius{0x20C700, 130};
    constexpr int segment_count = 32;
    constexpr f64 height = 2;
    const f64 inner = flat_ring_inner_radius, outer = flat_ring_outer_radius, middle = (inner + outer) / 2;
    // Length of one segment along the inner edge, about 21.6 for radius 110. It gives texture
    // widths of about 0.22 for the flat ring and 0.43 for the band.
    const f64 side = distance(ring_point(inner, 0), ring_point(inner, flat_ring_step));
    const f32 ring_texture = side * ring_texture_rate, band_texture = side * band_texture_rate;
    // Progress counts up in both directions: at 0.25 alpha is 0.25 while running and 0.75 in
    // another state.
    const f64 alpha = effect.state == EffectState::running ? effect.progress : 1 - effect.progress;
    const u32 colour = effect_colour(1, 1, 0.5, alpha), foot_colour = effect_colour(1, 1, 0, alpha * foot_alpha);
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (int i = 0; i < segment_count; ++i) {
        // Both angles come from the index, not from a running sum, so neighbouring segments share
        // the same edge without a gap.
        const f64 begin = i * flat_ring_step, end = (i + 1) * flat_ring_step;
        run.add_quad({ring_point(outer, begin, height), colour, {0, 1}},
                     {ring_point(inner, begin, height), colour, {0, 0}},
                     {ring_point(inner, end, height), colour, {ring_texture, 0}},
                     {ring_point(outer, end, height), colour, {ring_texture, 1}});
        const f64 top = height + band_height;
        // The band stands at radius 120, from height 2 to 102, and uses the upper half of the
        // texture coordinate, 0.5 to 1.
        run.add_quad({ring_point(middle, begin, top), colour, {effect.scroll, 1}},
                     {ring_point(middle, begin, height), foot_colour, {effect.scroll, 0.5}},
                     {ring_point(middle, end, height), foot_colour, {effect.scroll + band_texture, 0.5}},
                     {ring_point(middle, end, top), colour, {effect.scroll + band_texture, 1}});
    }
}

GUEST_FUNCTION(sub_00128DF0, banded_ring_draw);
void banded_ring_draw(Ptr<BandedRing> effect, const Mat4& matrix, bool draw_now) {
    if (effect_parent_is_hidden(effect) || !effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    // Taken after the checks above, so a request made while the effect is hidden waits for the
    // first real draw.
    if (effect->wants_anchor) {
        effect->anchor = matrix.translation();
        effect->wants_anchor = false;
    }
    cycle_advance(effect->scroll, *effect_frame_time);
    render_reset_draw_state();
    // Only the position is kept; a turn or scale in the matrix does not reach the ring.
    Mat4 place = identity;
    place.translation() = effect->anchor;
    render_set_world(place);
    const CurrentMaterial material(effect->material);
    draw_ring(*effect);
}

}  // namespace title
